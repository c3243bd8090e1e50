using System.Collections;

namespace Engine;

/// <summary>
/// A behaviour or a property of a scene object. Life: created when its object is first shown, enabled, first frame, then every frame
/// whatever of <see cref="IUpdate"/>, <see cref="ILateUpdate"/> and <see cref="IPhysicsStep"/> it implements, disabled, destroyed.
/// </summary>
public abstract class Component
{
    SceneObject? owner;
    bool enabled = true;
    bool created;
    bool running;
    internal bool Started;
    internal List<Routine>? Routines;
    internal long Sequence;

    /// <summary>The object that carries the component; readable until the end even of a destroyed one.</summary>
    public SceneObject Object =>
        owner ?? throw new InvalidOperationException($"This {GetType().Name} has not been added to an object yet.");
    public bool HasObject => owner is not null;
    internal bool Destroyed { get; private set; }

    /// <summary>Switches only the component's own per-frame calls; messages from gestures, the pointer and overlaps still arrive.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            Refresh();
            owner?.World?.RequestDraw();
        }
    }

    /// <summary>
    /// Lower numbers come first in every phase of the frame; components with the same number run in the order they appeared.
    /// </summary>
    public virtual int Order => 0;

    /// <summary>Runs once, when the object is first shown, inside the call that shows, copies or adds it.</summary>
    protected virtual void OnCreated() { }

    protected virtual void OnEnabled() { }

    /// <summary>Runs once, before the first update. Fields set after a copy and before this call are seen here.</summary>
    protected virtual void OnFirstFrame() { }

    protected virtual void OnDisabled() { }

    protected virtual void OnDestroyed() { }

    /// <summary>Runs on a fresh copy, after its fields were copied and before it is created.</summary>
    protected internal virtual void OnCopied() { }

    public T? Get<T>()
        where T : class => Object.Get<T>();

    public T Need<T>()
        where T : class => Object.Need<T>();

    /// <summary>Starts a routine that belongs to this component; its first step runs inside this call.</summary>
    public Routine Run(IEnumerator steps) => Routine.Start(new Routine(this), steps);

    public Routine<T> Run<T>(Steps<T> steps) => Routine.Start(new Routine<T>(this, steps), steps);

    public void StopRoutines()
    {
        if (Routines is null)
            return;
        foreach (var routine in Routines.ToArray())
            routine.Stop();
    }

    /// <summary>Removes the component at the end of the frame; it no longer exists for finds and tests at once.</summary>
    public void Destroy() => Destroy(atOnce: false);

    internal void Destroy(bool atOnce)
    {
        if (!Destroyed)
        {
            Destroyed = true;
            owner?.Components.Take(this);
            if (!atOnce && owner?.World is { } world)
            {
                world.DoomedComponents.Add(this);
                return;
            }
        }
        Refresh();
        StopRoutines();
        if (created)
            Guard(Step.Destroyed);
        created = false;
    }

    internal void Attach(SceneObject to) => owner = to;

    internal void Create()
    {
        if (created || Destroyed)
            return;
        created = true;
        Guard(Step.Created);
    }

    /// <summary>Brings "running" in line with the switches of the component and of its object.</summary>
    internal void Refresh()
    {
        if (owner is null)
            return;
        var now = created && enabled && !Destroyed && owner.ShownInTree;
        if (!owner.ShownInTree)
            StopRoutines();
        // What is on its way out begins nothing any more.
        if (now == running || now && !owner.Exists())
            return;
        running = now;
        if (now)
        {
            owner.World!.Register(this);
            Guard(Step.Enabled);
        }
        else
        {
            owner.World?.Unregister(this);
            Guard(Step.Disabled);
        }
    }

    internal bool Running => running;

    internal void Start()
    {
        if (Started || !running)
            return;
        Started = true;
        Guard(Step.FirstFrame);
    }

    enum Step
    {
        Created,
        Enabled,
        FirstFrame,
        Disabled,
        Destroyed,
    }

    void Guard(Step step)
    {
        try
        {
            switch (step)
            {
                case Step.Created:
                    OnCreated();
                    break;
                case Step.Enabled:
                    OnEnabled();
                    break;
                case Step.FirstFrame:
                    OnFirstFrame();
                    break;
                case Step.Disabled:
                    OnDisabled();
                    break;
                case Step.Destroyed:
                    OnDestroyed();
                    break;
            }
        }
        catch (Exception error)
        {
            Log.Error(this, error);
        }
    }

    /// <summary>The copy starts its own life: it belongs to nobody, has no routines and has not been created.</summary>
    internal Component Clone()
    {
        var copy = (Component)MemberwiseClone();
        copy.owner = null;
        copy.created = copy.running = copy.Started = copy.Destroyed = false;
        copy.Routines = null;
        copy.Sequence = 0;
        return copy;
    }
}
