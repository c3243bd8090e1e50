using System.Numerics;

namespace Engine;

/// <summary>
/// Everything that lives in the program: the objects of the current scene, those kept across scenes, and the order of a frame.
/// </summary>
public sealed partial class World
{
    public const float StepLength = 1f / 60;

    static World? current;

    readonly List<SceneObject> roots = [];
    readonly List<SceneObject> keptRoots = [];
    readonly ComponentPhase<IUpdate> updates = new(component => component.Update());
    readonly ComponentPhase<ILateUpdate> lateUpdates = new(component => component.LateUpdate());
    readonly ComponentPhase<IPhysicsStep> steps = new(component => component.PhysicsStep());
    readonly List<Component> arrivals = [];
    readonly List<Component> starting = [];
    readonly Action handleInterface;
    double stepsDue;
    long lastSequence;

    public World()
    {
        current = this;
        Interface = new Interface(this);
        handleInterface = Interface.HandleInput;
        Space = new Space(this);
        Gestures = new Gestures(this);
    }

    /// <summary>The world the program runs; a test makes its own.</summary>
    public static World Current => current ?? throw new InvalidOperationException("No world has been made yet.");

    internal NameIndex Index { get; } = new();
    internal RoutineList Routines { get; } = new();
    internal HashSet<SceneObject> Doomed { get; } = [];
    internal HashSet<Component> DoomedComponents { get; } = [];

    public Clock Clock { get; } = new();
    public Input Input { get; } = new();
    public Interface Interface { get; }
    public Space Space { get; }
    public Gestures Gestures { get; }

    /// <summary>Raised when the user has asked for the program's end.</summary>
    public event Action? Ending;

    public void End() => Ending?.Invoke();

    /// <summary>Whoever would lose something adds a question of his own; false keeps the window open.</summary>
    public Func<bool>? MayClose { get; set; }

    /// <summary>Ends the program when the user closes the window, unless somebody keeps it open.</summary>
    /// <param name="answered">The question to which the user has said that he insists. Only those behind it follow.</param>
    public void Close(Func<bool>? answered = null)
    {
        var all = MayClose?.GetInvocationList() ?? [];
        if (Array.TrueForAll(all[(Array.IndexOf(all, answered) + 1)..], ask => ((Func<bool>)ask)()))
            End();
    }

    int returns;

    /// <summary>
    /// The user has come back to the window, or has to read something there: what he closed before does not end any more.
    /// </summary>
    public void Stay() => returns++;

    /// <summary>Closes the window later on, when something is done that has to come first.</summary>
    /// <param name="answered">As in <see cref="Close"/>.</param>
    public Action ClosingLater(Func<bool>? answered = null)
    {
        var before = returns;
        return () =>
        {
            if (returns == before)
                Close(answered);
        };
    }

    /// <summary>The window's size in pixels.</summary>
    public Vector2 WindowSize { get; set; } = new(1440, 900);

    /// <summary>Moves bodies and reports overlaps, once for each physics step.</summary>
    public event Action? Stepping;

    /// <summary>Input, gestures and interface events are handed out here.</summary>
    public event Action? HandlingInput;

    /// <summary>Layout and drawing, after everything in the frame has moved.</summary>
    public event Action? Drawing;

    /// <summary>Whether something that can be seen has changed since the last picture.</summary>
    public bool NeedsDrawing { get; private set; } = true;

    /// <summary>Asked for while a picture is being made, as by what moves by itself, it means the next one.</summary>
    public void RequestDraw() => NeedsDrawing = true;

    /// <summary>A picture is being made; whatever changes from now on needs another one.</summary>
    public void BeginDrawing() => NeedsDrawing = false;

    public IReadOnlyList<SceneObject> Roots => roots;
    public IReadOnlyList<SceneObject> KeptRoots => keptRoots;

    /// <summary>Adds a tree to the current scene.</summary>
    public SceneObject Add(SceneObject root)
    {
        PutRoot(root);
        root.Enter(this);
        return root;
    }

    internal void PutRoot(SceneObject item)
    {
        var list = item.Kept ? keptRoots : roots;
        if (!item.Destroyed && !list.Contains(item))
            list.Add(item);
    }

    internal void TakeRoot(SceneObject item)
    {
        roots.Remove(item);
        keptRoots.Remove(item);
    }

    /// <summary>Lets an object with all below it outlive the scene that made it.</summary>
    public void KeepAcrossScenes(SceneObject item)
    {
        item.SetParent(null, keepWorldPose: true);
        TakeRoot(item);
        item.Kept = true;
        PutRoot(item);
    }

    /// <summary>The same for something of which there is only one. Another one's object goes, and the answer is false.</summary>
    /// <param name="only">Where it is found from now on.</param>
    public bool KeepOnly<T>(T component, ref T? only)
        where T : Component
    {
        if (only.Exists() && only != component && only.Object.World == this)
        {
            Log.Info($"Deleting duplicate object {component.Object.Name}");
            component.Object.Destroy();
            return false;
        }
        only = component;
        KeepAcrossScenes(component.Object);
        return true;
    }

    /// <summary>One frame. <paramref name="elapsed"/> is the real time in seconds since the last one.</summary>
    public void Frame(double elapsed)
    {
        if (requested is not null)
            TakeRequestedScene();
        Clock.Advance(elapsed);
        RunPhysics();
        StartArrivals();
        Input.BeginFrame();
        Guard(handleInterface);
        Guard(HandlingInput);
        StartArrivals();
        updates.Run();
        Routines.Resume(RoutineMoment.Frame, Clock);
        lateUpdates.Run();
        Bury();
        Guard(Drawing);
        Routines.Resume(RoutineMoment.FrameEnd, Clock);
    }

    void RunPhysics()
    {
        // After a long pause the missed steps are dropped: catching up would only make the next frame late as well.
        stepsDue = Math.Min(stepsDue + Clock.Delta / StepLength, 5);
        while (stepsDue >= 1 - 1e-6)
        {
            stepsDue = Math.Max(0, stepsDue - 1);
            StartArrivals();
            steps.Run();
            Guard(Stepping);
            Routines.Resume(RoutineMoment.PhysicsStep, Clock);
        }
    }

    internal void Register(Component component)
    {
        if (component.Sequence == 0)
            component.Sequence = ++lastSequence;
        if (!component.Started)
            arrivals.Add(component);
        updates.Add(component);
        lateUpdates.Add(component);
        steps.Add(component);
    }

    internal void Unregister(Component component)
    {
        updates.Remove(component);
        lateUpdates.Remove(component);
        steps.Remove(component);
    }

    void StartArrivals()
    {
        if (arrivals.Count == 0)
            return;
        starting.AddRange(arrivals);
        arrivals.Clear();
        starting.Sort(ByOrder);
        foreach (var component in starting)
            if (component.Exists())
                component.Start();
        starting.Clear();
    }

    internal static readonly Comparison<Component> ByOrder = (a, b) =>
        a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.Sequence.CompareTo(b.Sequence);

    void Bury()
    {
        while (DoomedComponents.Count > 0 || Doomed.Count > 0)
        {
            var components = DoomedComponents.ToArray();
            DoomedComponents.Clear();
            foreach (var component in components)
                component.Destroy(atOnce: true);
            var objects = Doomed.ToArray();
            Doomed.Clear();
            foreach (var item in objects)
                item.Die();
        }
    }

    static bool Guard(Action? work, string where = "frame")
    {
        try
        {
            work?.Invoke();
            return true;
        }
        catch (Exception error)
        {
            Log.Error(where, error);
            return false;
        }
    }

    /// <summary>
    /// The first shown object with this name, or with a path "A/B" that starts at any object named A. The current scene comes before what
    /// is kept.
    /// </summary>
    public SceneObject? Find(string path)
    {
        var cut = path.IndexOf('/');
        var head = cut < 0 ? path : path[..cut];
        SceneObject? kept = null;
        foreach (var candidate in Index.Named(head))
        {
            if (!candidate.ShownInTree)
                continue;
            var found = cut < 0 ? candidate : candidate.Child(path[(cut + 1)..]);
            if (found is not { ShownInTree: true })
                continue;
            if (!found.Root.Kept)
                return found;
            kept ??= found;
        }
        return kept;
    }

    public T? Find<T>(string path)
        where T : class => Find(path)?.Get<T>();

    /// <summary>Objects with a tag in the order they were made; hidden ones on request.</summary>
    public List<SceneObject> Tagged(string tag, bool hiddenToo = false)
    {
        var found = new List<SceneObject>();
        foreach (var item in Index.Tagged(tag))
            if (hiddenToo || item.ShownInTree)
                found.Add(item);
        return found;
    }

    public IEnumerable<T> All<T>(bool hiddenToo = false)
        where T : class => roots.Concat(keptRoots).ToArray().SelectMany(root => root.All<T>(hiddenToo));
}
