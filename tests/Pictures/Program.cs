using Pictures;
using Venmora;

// Without a display every screen is opened, waited for and written down as a picture; "show NAME" opens one in a window and keeps it up to date.
var data = Directory.CreateTempSubdirectory("venmora-pictures").FullName;
try
{
    if (args is ["show", .. var rest])
    {
        if (Screens.All.FirstOrDefault(screen => rest is [var name] && screen.Name == name) is not { } wanted)
        {
            Console.Error.WriteLine($"These screens can be shown: {string.Join(", ", Screens.All.Select(screen => screen.Name))}");
            return 2;
        }
        using var live = new App(new StartOptions { DataFolder = data }, new Settings());
        new LiveScreen(live, wanted).Run();
        return 0;
    }
    var folder = args.Length > 0 ? args[0] : "pictures";
    // "pictures AR room" shows the rooms in Arabic.
    var language = args.Skip(1).FirstOrDefault(word => word is "EN" or "AR") ?? "TR";
    var only = args.Skip(1).Where(word => word != language).DefaultIfEmpty("").ToArray();
    Directory.CreateDirectory(folder);
    // Without a display the window cannot grow beyond its first size.
    using var app = new App(new StartOptions { DataFolder = data, Offscreen = true, Size = (1440, 1440) }, new Settings());
    var camera = new ScreenCamera(app, folder, language);
    foreach (var screen in Screens.All)
        if (only.Any(screen.Name.Contains)) camera.Take(screen);
    return camera.Failed ? 1 : 0;
}
catch (OperationCanceledException)
{
    return 130;
}
finally
{
    Directory.Delete(data, recursive: true);
}
