/*
 * Runs the app with the options read from the arguments and turns the expected exceptions into
 * exit codes: 0 for OpenAlready, 2 for the other two.
 */
using Engine;
using Venmora;

try
{
    var options = StartOptions.Read(args);
    if (options.ShowHelp)
    {
        Console.WriteLine(StartOptions.Help);
        return 0;
    }
    // When Run throws, the app is disposed before a catch below reports the error.
    using var app = new App(options, new Settings(options.SettingsFile));
    app.Run();
    return 0;
}
catch (OpenAlready)
{
    return 0;
}
catch (FormatException error)
{
    Console.Error.WriteLine(error.Message);
    return 2;
}
catch (StartFailed error)
{
    Console.Error.WriteLine(error.Message);
    // Who starts the program from the desktop sees no console.
    Window.Tell("Venmora", $"Venmora açılamadı. / Venmora could not start.\n\n{error.Message}");
    return 2;
}
