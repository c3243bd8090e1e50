using Engine;
using Pictures;
using Venmora;

// The real program without a display: every screen is opened, waited for and written down as a picture.
var folder = args.Length > 0 ? args[0] : "pictures";
var only = args.Length > 1 ? args[1] : "";
Directory.CreateDirectory(folder);
var data = Directory.CreateTempSubdirectory("venmora-pictures").FullName;
try
{
    // Without a display the window cannot grow beyond its first size.
    using var app = new App(new StartOptions { DataFolder = data, Offscreen = true, Size = (1440, 1440) }, new Settings());
    var camera = new ScreenCamera(app, folder);
    foreach (var screen in Screens.All)
        if (screen.Name.Contains(only)) camera.Take(screen);
    return camera.Failed ? 1 : 0;
}
finally
{
    Directory.Delete(data, recursive: true);
}
