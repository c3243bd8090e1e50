using System.Text.RegularExpressions;
using Engine;
using Venmora;
using Venmora.Backend;
using Venmora.Browsing;
using Venmora.Designer.Measure;
using Venmora.Shell;
using Venmora.Workspace;

namespace Pictures;

sealed partial class ScreenCamera(App app, string folder, string language, (string Name, int Width, int Height)[] wanted)
{
    /// <summary>A screen that still waits after this many frames is taken as it is.</summary>
    const int MostFrames = 600;

    /// <summary>
    /// After these frames the scroll bars have gone, and after so many more each new shape is at rest. All end before the next room is
    /// shown beside the sign-in.
    /// </summary>
    const int FirstRest = 80,
        Rest = 45;

    /// <summary>After so many frames light sets out, and a picture of a room has all its layers.</summary>
    const int LightRests = 10,
        LightTries = 120,
        FramesToRefine = 40;

    /// <summary>In them what follows the camera finds its place, and what has faded comes back.</summary>
    const int FramesToArrive = 20;

    const string FirstRoom = "salon_kiyi";

    readonly (string Name, int Width, int Height)[] shapes =
        wanted.Length > 0 ? wanted : [("wide", 1440, 900), ("small", 1024, 640), ("tall", 900, 1440)];

    int moment,
        moved;

    public bool Failed { get; private set; }

    /// <summary>A window as people write it: "640x480".</summary>
    public static (string Name, int Width, int Height)? ShapeOf(string word) =>
        word.Split('x') is [var width, var height] && int.TryParse(width, out var across) && int.TryParse(height, out var down)
            ? (word, across, down)
            : null;

    public void Take(Screen screen)
    {
        // The start screen leaves when the servers are ready and known.
        while (app.World.SceneName is "" or StartScene.Name)
            Step();
        Leave();
        var guide = new Guide();
        var holder = app.World.Add(new SceneObject("Guide", guide));
        app.World.KeepAcrossScenes(holder);
        var way = guide.Run(screen.Open(app));
        for (var frame = 0; !way.Done && frame < 3 * MostFrames; frame++)
            Step();
        foreach (var (shape, width, height) in shapes)
        {
            app.Window.Resize(width, height);
            Settle(shape == shapes[0].Name ? FirstRest : Rest);
            var picture = app.Loop.ReadScreen();
            var file = Path.Combine(folder, $"{screen.Name}-{shape}{(language == "TR" ? "" : $"-{language}")}.png");
            File.WriteAllBytes(file, Engine.Pictures.EncodePng(picture));
            var plain = IsPlain(picture);
            Failed |= plain;
            Console.WriteLine(plain ? $"{file} is empty" : file);
        }
        holder.DestroyNow();
    }

    /// <summary>
    /// Nothing of an earlier screen is left: neither its dialogs, some of which outlive their scene, nor who was signed in, nor the
    /// pointer.
    /// </summary>
    void Leave()
    {
        foreach (var open in app.World.All<ClosesOnEscape>().Reverse().ToArray())
            if (
                open.Object.Exists()
                && (
                    open.Object.Parent == app.World.Interface.Overlay
                    || open.Object.Get<Image>() is { Colour: var colour } && colour == Palette.Scrim
                )
            )
                open.Close();
        Repository.CurrentOrNone?.Select(null, null, null);
        Repository.CurrentOrNone?.SkipScene = false;
        LoginConfiguration.ResetLogin();
        QVSConnectionPool.AccessToken = "";
        PreferenceStore.DeleteAll();
        // What was changed in showrooms.
        app.Data.Values.DeleteAll();
        MainScript.mainScriptInstance?.Forget();
        ProductManagement.FavoriteList = null;
        Translation.Choose(language);
        Reachability.Offline = false;
        // A click outside ends what the keyboard has begun.
        foreach (var kind in (InputKind[])[InputKind.Move, InputKind.Press, InputKind.Release])
            app.World.Input.Add(new InputEvent(kind) { Position = new(-100, -100) });
        // There is room for all steps on the way to a screen.
        app.Window.Resize(1440, 900);
        foreach (var old in app.World.Interface.Overlay.Children.ToArray())
            old.Destroy();
        // The rooms beside the sign-in go on where they were: the next screen begins when the first of them does.
        app.World.OpenScene(QVSLoginScene.Name);
        Step();
        // A showcase leads back to the others.
        if (PanelHandler.Current is { Showcases.SceneShowCasePanel.Shown: true } panels)
            panels.OpenVNHomePanel();
        AwaitFirstRoom();
        // A texture that was seen from near would stay as fine as it was there.
        app.World.Drawer?.ForgetPictures();
    }

    void AwaitFirstRoom()
    {
        string before;
        do
        {
            before = RoomPictures.Current;
            Step(1 / 10.0);
        } while (before == FirstRoom || RoomPictures.Current != FirstRoom);
    }

    void Step(double elapsed = 1 / 60.0)
    {
        app.Loop.Step(elapsed);
        Thread.Sleep(2);
    }

    /// <summary>
    /// Goes on until everything has come. Meanwhile the program's time stands still, so that the picture is the same however long it takes.
    /// </summary>
    void Settle(int rest)
    {
        for (var (rested, waited) = (0, 0); rested < rest; )
        {
            // A cover leaves in its own time.
            var covered = app.World.ViewCover is { } cover && cover.Exists() && cover.ShownInTree;
            var waits = waited < MostFrames && (covered || Waits());
            Step(waits && !covered ? Pause() : 1 / 60.0);
            if (waits)
                waited++;
            // The points in showrooms fade when nobody moves, and a cover may have taken its time.
            else if (rested++ == 0)
                app.World.Input.Add(new InputEvent(InputKind.Move) { Position = new(-100, -100 - ++moved) });
        }
        // The camera takes long for its last hair's breadth, and how far it has come depends on what was waited for.
        app.World.Input.Add(new InputEvent(InputKind.Move) { Position = new(-101, -101) });
        for (var arrived = 0; arrived < FramesToArrive; arrived++)
        {
            foreach (var orbit in app.World.All<TBOrbit>().Where(orbit => orbit is { Enabled: true, Locked: false }))
                orbit.Arrive();
            Step();
        }
        // The demo's records are as old as its server, its addresses and folders have names of their own each time, and some cards are
        // strewn by chance.
        foreach (var text in app.World.All<Text>())
            text.Content = TimeOfDay().Replace(text.Content.Replace(app.Data.Path, "/home/elif/venmora"), "10${1}10");
        foreach (var field in app.World.All<TextInput>())
            field.Text = Shared().Replace(field.Text, "https://venmora.example/");
        foreach (var grid in app.World.All<StaggeredGrid>())
            grid.Offsets = [30, 0, 20, 40, 10, 30];
        for (var (refined, waited) = (0, 0); refined < FramesToRefine && waited < 5 * MostFrames; refined++, waited++)
        {
            Step(Pause());
            if (app.World.AwaitsBetterPicture)
                refined = 0;
        }
        if (app.World.All<RoomPictures>().Any(rooms => rooms.Object.ShownInTree))
        {
            AwaitFirstRoom();
            // It has taken the place of the last one by then.
            for (var tenth = 0; tenth < 10; tenth++)
                Step(1 / 10.0);
        }
        // A caret is seen right after a key.
        if (app.World.Interface.Focus?.Get<TextInput>() is not null)
        {
            foreach (var key in (Key[])[Key.LeftControl, Key.C])
                app.World.Input.Add(new InputEvent(InputKind.KeyDown) { Key = key });
            foreach (var key in (Key[])[Key.C, Key.LeftControl])
                app.World.Input.Add(new InputEvent(InputKind.KeyUp) { Key = key });
            Step(0);
        }
        // What was drawn part by part has corners that differ by a shade.
        var sheet = new SceneObject("Sheet", new Image { Colour = Palette.Surface }).Filling();
        app.World.Interface.Overlay.Children.Add(sheet);
        Step(0);
        sheet.DestroyNow();
        Step(0);
    }

    /// <summary>Time stands still for what is on its way. Light alone sets out only when its room has been the same for a moment.</summary>
    double Pause()
    {
        if (!app.World.AwaitsBetterView)
            moment = 0;
        // Where the room has changed once more, it does so again.
        else if (moment++ % LightTries < LightRests)
            return 1 / 60.0;
        return 0;
    }

    [GeneratedRegex(@"\b\d\d([.:])\d\d\b(?![.\d]| m²)")]
    private static partial Regex TimeOfDay();

    [GeneratedRegex(@"^http://127\.0\.0\.1:\d+/\S*")]
    private static partial Regex Shared();

    /// <summary>Something is still on its way: from the server, or to a better 3D picture.</summary>
    bool Waits() =>
        app.World.AwaitsBetterPicture
        || app.World.All<Placeholder>().Any()
        || app.World.All<Spinner>().Any()
        || app.World.All<RoomPicture>().Any(picture => !picture.Arrived);

    static bool IsPlain(Texture picture)
    {
        var pixels = picture.Pixels.AsSpan();
        for (var i = 4; i < pixels.Length; i += 4)
            if (!pixels.Slice(i, 3).SequenceEqual(pixels[..3]))
                return false;
        return true;
    }

    sealed class Guide : Component;
}
