using Engine;
using Venmora;
using Venmora.Shell;
using Venmora.Workspace;

namespace Pictures;

sealed class ScreenCamera(App app, string folder)
{
    /// <summary>A screen that is still busy after this many frames is taken as it is.</summary>
    const int MostFrames = 600, Still = 8;

    static readonly (string Name, int Width, int Height)[] shapes = [("wide", 1440, 900), ("small", 1024, 640), ("tall", 900, 1440)];

    public bool Failed { get; private set; }

    public void Take(Screen screen)
    {
        // The start screen leaves when the servers are ready and known.
        while (app.World.SceneName is "" or StartScene.Name) Step();
        CloseDialogs();
        var guide = new Guide();
        var holder = app.World.Add(new SceneObject("Guide", guide));
        app.World.KeepAcrossScenes(holder);
        var way = guide.Run(screen.Open(app));
        for (var frame = 0; !way.Done && frame < 3 * MostFrames; frame++) Step();
        foreach (var (shape, width, height) in shapes)
        {
            app.Window.Resize(width, height);
            Settle();
            var picture = app.Loop.ReadScreen();
            var file = Path.Combine(folder, $"{screen.Name}-{shape}.png");
            File.WriteAllBytes(file, Engine.Pictures.EncodePng(picture));
            var plain = IsPlain(picture);
            Failed |= plain;
            Console.WriteLine(plain ? $"{file} is empty" : file);
        }
        holder.DestroyNow();
    }

    /// <summary>What an earlier screen has opened over the whole window: some of it belongs to objects that outlive their scene.</summary>
    void CloseDialogs()
    {
        foreach (var open in app.World.All<ClosesOnEscape>().Reverse().ToArray())
            if (open.Object.Exists() && (open.Object.Parent == app.World.Interface.Overlay || open.Object.Get<Image>() is { Colour: var colour } && colour == Palette.Scrim)) open.Close();
        Step();
    }

    void Step()
    {
        app.Loop.Step(1 / 60.0);
        Thread.Sleep(2);
    }

    /// <summary>Goes on until the picture has stood still for a while.</summary>
    void Settle()
    {
        var still = 0;
        for (var frame = 0; frame < MostFrames && still < Still; frame++)
        {
            var before = app.Loop.Pictures;
            Step();
            still = app.Loop.Pictures == before && !Waits() ? still + 1 : 0;
        }
    }

    /// <summary>Something is still on its way: from the server, or to a better 3D picture.</summary>
    bool Waits() => app.World.AwaitsBetterPicture || app.World.All<Placeholder>().Any() || app.World.All<RoomPicture>().Any(picture => !picture.Arrived);

    static bool IsPlain(Texture picture)
    {
        var pixels = picture.Pixels.AsSpan();
        for (var i = 4; i < pixels.Length; i += 4)
            if (!pixels.Slice(i, 3).SequenceEqual(pixels[..3])) return false;
        return true;
    }

    sealed class Guide : Component;
}
