/*
 * Writes a line into one static list for each lifecycle callback, so that the order across several
 * probes can be read from it. The delegates run only after their line is written, which lets a
 * test act from inside creation or the first frame.
 */
namespace Engine.Tests.Scenes;

/// <summary>Writes down what happens to it.</summary>
class Probe(string name) : Component, IUpdate
{
    /// <summary>
    /// Shared by all probes and not emptied here, so lines of earlier probes stay in it.
    /// </summary>
    public static readonly List<string> Calls = [];

    public string Name = name;
    public Action<Probe>? WhenCreated,
        WhenStarted;
    public string Field = "";
    public SceneObject? Other;
    public Probe? Friend;
    public event Action? Happened;

    public void Raise() => Happened?.Invoke();

    protected override void OnCreated()
    {
        Calls.Add(Name + " created");
        WhenCreated?.Invoke(this);
    }

    protected override void OnEnabled() => Calls.Add(Name + " enabled");

    protected override void OnFirstFrame()
    {
        Calls.Add($"{Name} first {Field}");
        WhenStarted?.Invoke(this);
    }

    protected override void OnDisabled() => Calls.Add(Name + " disabled");

    protected override void OnDestroyed() => Calls.Add(Name + " destroyed");

    public void Update() => Calls.Add(Name + " update");
}
