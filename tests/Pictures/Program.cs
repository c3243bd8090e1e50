using Pictures;
using Venmora;

// Without a display every screen is opened, waited for and written down as a picture; "show NAME" opens one in a window and keeps it up to
// date.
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
    // "pictures FOLDER 640x480 520x900 TR AR room" shows the rooms in two small windows and two languages.
    var shapes = args.Skip(1).Select(ScreenCamera.ShapeOf).OfType<(string, int, int)>().ToArray();
    var languages = args.Skip(1).Where(word => word is "TR" or "EN" or "AR").DefaultIfEmpty("TR").ToArray();
    var only = args.Skip(1).Where(word => ScreenCamera.ShapeOf(word) is null && !languages.Contains(word)).DefaultIfEmpty("").ToArray();
    Directory.CreateDirectory(folder);
    // Without a display the window cannot grow beyond its first size.
    using var app = new App(
        new StartOptions
        {
            DataFolder = data,
            Offscreen = true,
            Size = (1440, 1440),
        },
        new Settings()
    );
    var failed = false;
    foreach (var language in languages)
    {
        var camera = new ScreenCamera(app, folder, language, shapes);
        foreach (var screen in Screens.All)
            if (only.Any(screen.Name.Contains))
                camera.Take(screen);
        failed |= camera.Failed;
    }
    return failed ? 1 : 0;
}
catch (OperationCanceledException)
{
    return 130;
}
finally
{
    Directory.Delete(data, recursive: true);
}
