using System.Reflection.Metadata;
using Engine;
using Venmora;
using Venmora.Shell;

[assembly: MetadataUpdateHandler(typeof(Pictures.LiveScreen))]

namespace Pictures;

/// <summary>One screen in a window, to be used and worked on: it is opened anew whenever its code has changed.</summary>
sealed class LiveScreen(App app, Screen screen)
{
    sealed class Guide : Component;

    static volatile bool changed;
    SceneObject? guide;

    public static void UpdateApplication(Type[]? types) => changed = true;

    public void Run()
    {
        while (app.World.SceneName is "" or StartScene.Name)
            app.Loop.Step(1 / 60.0);
        Translation.Choose("TR");
        Open();
        app.World.HandlingInput += () =>
        {
            if (app.World.Input.Pressed(Key.F12))
                TellWhatIsHere();
            if (!changed)
                return;
            changed = false;
            Open();
        };
        app.Run();
    }

    void Open()
    {
        guide?.DestroyNow();
        // The workspace outlives its scene; here it has to be made anew as well.
        foreach (var kept in app.World.KeptRoots.Where(root => root.Name is "RepoCanvas" or "Repository").ToArray())
            kept.DestroyNow();
        var steps = new Guide();
        app.World.KeepAcrossScenes(guide = app.World.Add(new SceneObject("Guide", steps)));
        steps.Run(screen.Open(app));
        Console.WriteLine($"{screen.Name} is open");
    }

    /// <summary>F12 says what lies under the pointer, the topmost first: its path, its place, and the classes to look for.</summary>
    void TellWhatIsHere()
    {
        var ui = app.World.Interface;
        foreach (var item in ui.ElementsAt(app.World.Input.Pointer))
            Console.WriteLine($"{item.Path}  {ui.PlaceOf(item)}  {string.Join(", ", item.Components.Select(part => part.GetType().Name))}");
    }
}
