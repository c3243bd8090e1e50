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
    using var app = new App(options, new Settings(options.SettingsFile));
    app.Run();
    return 0;
}
catch (Exception error) when (error is StartFailed or FormatException)
{
    Console.Error.WriteLine(error.Message);
    return 2;
}
