/*
 * Runs the designer scene in a World of its own over a temporary data folder and turns plan
 * coordinates into input events. The constructor prepares folder, preferences and session before
 * it opens the scene, because the scene starts from them. Drawing goes from Draw through Drag to
 * Press, Move and Release, which all end in Do, where one event is queued and one frame run. The
 * properties fetch the scene's components for tests that call them directly, and Dispose must be
 * called to remove the folder and report what the watch has found.
 */
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Browsing;
using Venmora.Designer;
using Venmora.Designer.Measure;
using Venmora.RoomPlan;

namespace Venmora.Tests.Designer;

/// <summary>The designer as the user has it, with a hand that draws. Places are in centimetres of the plan.</summary>
sealed class OpenDesigner : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("designer").FullName;
    readonly DataFolder data;
    readonly ErrorWatch watch = new();

    public OpenDesigner(Action<Repository>? prepare = null, string language = "EN")
    {
        // The folder comes first because the library file below is written into it. The Device is
        // created for its effect alone and not kept.
        data = new DataFolder(folder);
        _ = new Device(data);
        // Without any library the program asks whether to go back, and that question would lie over the plan.
        File.WriteAllText(data.File(Library.Objects.KeptAs), "[]");
        PreferenceStore.SetString("Language", language);
        World.DeclareScene("Non_AR_Venmora", DesignerSceneTree.Make);
        World.Add(new SceneObject("ProjectManagement", new ProjectManagement()));
        Session = Repository.Begin(World);
        (Session.isPro, Session.Project, Session.SkipScene) = (true, false, true);
        // The callback runs after the defaults are set and before the scene opens, so a test can
        // overrule them and the scene starts with its values.
        prepare?.Invoke(Session);
        Open();
    }

    public World World { get; } = new();
    public Repository Session { get; }
    /// <summary>
    /// These properties search the world on each call, so they still fit after Open has loaded the
    /// scene again. They need an open scene; before that the search has nothing to return.
    /// </summary>
    public AppBuilder Plan => Part<AppBuilder>("InGameUI", "SketchAppartment");
    public Appartment Room => Plan.Apartment;
    public GUIScript Gui => World.Find<GUIScript>("SCRIPTS")!;
    public KitchenController Kitchen => World.Find<KitchenController>("SCRIPTS")!;
    public AppartmentGUIScript Modes => World.Find<AppartmentGUIScript>("InGameUI")!;
    public ScaleChange Templates => World.Find<ScaleChange>("Main Camera")!;

    public T Part<T>(string root, string path)
        where T : class => World.Find(root)!.Child(path)!.Need<T>();

    public void Open()
    {
        World.OpenScene("Non_AR_Venmora");
        Frames(3);
    }

    public void Frames(int count = 1)
    {
        for (var i = 0; i < count; i++)
        {
            // Layout comes before the frame, so that input handled in the frame meets elements at
            // their present places.
            World.Interface.Arrange();
            World.Frame(World.StepLength);
        }
    }

    /// <summary>
    /// The paper's corner and the point on it are measured from the top, the pointer from the
    /// bottom, so the height is turned round: in a window 900 high, 200 from the top becomes 700.
    /// </summary>
    Vector2 Pixels(Vector2 plan)
    {
        var (corner, _) = World.Interface.PlaceOf(Plan.Paper);
        var at = corner + Plan.View.ToPaper(plan);
        return new Vector2(at.X, World.WindowSize.Y - at.Y);
    }

    /// <summary>
    /// Runs a frame after each event, so a press, a move and a release are not handled together in
    /// one frame.
    /// </summary>
    void Do(InputKind kind, Vector2 plan, MouseButton button = MouseButton.Left)
    {
        World.Input.Add(new InputEvent(kind) { Position = Pixels(plan), Button = button });
        Frames();
    }

    public void Press(float x, float y) => Do(InputKind.Press, new(x, y));

    public void Move(float x, float y) => Do(InputKind.Move, new(x, y));

    public void Release(float x, float y) => Do(InputKind.Release, new(x, y));

    public void Drag(float fromX, float fromY, float toX, float toY)
    {
        Press(fromX, fromY);
        // A stop halfway gives the drag two moves: from 0 to 300 it passes through 150 before
        // reaching the end.
        Move((fromX + toX) / 2, (fromY + toY) / 2);
        Move(toX, toY);
        Release(toX, toY);
    }

    public void Click(float x, float y)
    {
        Press(x, y);
        Release(x, y);
    }

    /// <summary>Draws a closed plan, each wall with a stroke of its own.</summary>
    public void Draw(params ReadOnlySpan<(float X, float Y)> corners)
    {
        for (var i = 0; i < corners.Length; i++)
        {
            // The remainder closes the outline: with four corners the last stroke runs from corner
            // 3 back to corner 0.
            var (from, to) = (corners[i], corners[(i + 1) % corners.Length]);
            Drag(from.X, from.Y, to.X, to.Y);
        }
    }

    public void Key(Key key)
    {
        // Key down and key up are queued together and handled within a single frame.
        World.Input.Add(new InputEvent(InputKind.KeyDown) { Key = key });
        World.Input.Add(new InputEvent(InputKind.KeyUp) { Key = key });
        Frames();
    }

    public void Type(string text)
    {
        World.Input.Add(new InputEvent(InputKind.Text) { Text = text });
        Frames();
        // Enter confirms the text, one frame after it was typed. The name is qualified because Key
        // alone means the method above.
        Key(Engine.Key.Enter);
    }

    /// <summary>What the last message said.</summary>
    public string Message => World.Interface.Overlay.Child("Toast")?.FirstBelow<Text>()?.Content ?? "";

    public void Dispose()
    {
        // The watch is ended while the world and its files still exist, and the stored values are
        // closed before their folder is deleted. Check comes last, so the cleaning up is done even
        // if it throws.
        watch.End(World);
        data.Values.Dispose();
        TestFolder.Remove(folder);
        watch.Check();
    }
}
