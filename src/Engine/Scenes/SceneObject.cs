using System.Diagnostics;

namespace Engine;

/// <summary>
/// A named node of the scene: it carries components and children, a place in space and, for interface elements, a rectangle.
/// </summary>
[DebuggerDisplay("{Path}")]
public sealed partial class SceneObject
{
    static long lastId;

    internal readonly long Id = Interlocked.Increment(ref lastId);
    string name;
    string tag = "";
    int layer;
    bool shown = true;
    SceneObject? parent;

    public SceneObject(string name, params ReadOnlySpan<Component> components)
    {
        this.name = name;
        Children = new ChildList(this);
        Components = new ComponentList(this);
        foreach (var component in components)
            Components.Add(component);
    }

    public ChildList Children { get; }
    public ComponentList Components { get; }

    /// <summary>The world this object lives in; absent for templates and for trees that are still being built.</summary>
    public World? World { get; private set; }

    internal bool Destroyed { get; private set; }
    internal bool Kept { get; set; }

    public string Name
    {
        get => name;
        set
        {
            if (name == value)
                return;
            World?.Index.Remove(this);
            name = value;
            World?.Index.Add(this);
        }
    }

    /// <summary>Empty for an object without a tag.</summary>
    public string Tag
    {
        get => tag;
        set
        {
            if (tag == value)
                return;
            World?.Index.Remove(this);
            tag = value;
            World?.Index.Add(this);
        }
    }

    /// <summary>0 to 31; queries, cameras and the rules for overlaps select by it.</summary>
    public int Layer
    {
        get => layer;
        set
        {
            ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)value, 31u, nameof(Layer));
            if (layer == value)
                return;
            layer = value;
            World?.RequestDraw();
        }
    }

    /// <summary>The object's own switch. It is seen only when all its ancestors are shown too: <see cref="ShownInTree"/>.</summary>
    public bool Shown
    {
        get => shown;
        set
        {
            if (shown == value)
                return;
            shown = value;
            UpdateShownInTree();
            parent?.rect?.ContentChanged();
        }
    }

    public bool ShownInTree { get; private set; }

    public SceneObject? Parent
    {
        get => parent;
        set => SetParent(value);
    }

    /// <summary>The position among the parent's children.</summary>
    public int Index
    {
        get => parent?.Children.IndexOf(this) ?? 0;
        set => parent?.Children.Move(this, value);
    }

    public SceneObject Root => parent is null ? this : parent.Root;

    /// <summary>The names from the root down, for messages.</summary>
    public string Path => parent is null ? name : parent.Path + "/" + name;

    /// <summary>Moves the object under another one, at the end of its children.</summary>
    /// <param name="keepWorldPose">Whether it stays where it stands in the world, or keeps its place relative to its parent.</param>
    public void SetParent(SceneObject? newParent, bool keepWorldPose = false)
    {
        if (newParent == parent || Destroyed)
            return;
        for (var ancestor = newParent; ancestor is not null; ancestor = ancestor.parent)
            if (ancestor == this)
                throw new InvalidOperationException($"{Path} cannot become a child of its own part {newParent!.Path}.");

        var pose = keepWorldPose ? (Position, Rotation, WorldScale) : default;
        var oldWorld = World;
        parent?.Children.Take(this);
        parent?.rect?.ContentChanged();
        if (parent is null)
            oldWorld?.TakeRoot(this);
        parent = newParent;
        newParent?.Children.Put(this);
        if (newParent is null)
            oldWorld?.PutRoot(this);
        PoseChanged();
        if (keepWorldPose)
            (Position, Rotation, WorldScale) = pose;
        // A group makes an element of every child when it places them.
        if (rect is null)
            newParent?.rect?.ContentChanged();
        else
            rect.ParentChanged();
        Enter(newParent is null ? oldWorld : newParent.World);
    }

    /// <summary>Puts the whole tree into a world, or takes it out, and lets its components know.</summary>
    internal void Enter(World? world)
    {
        if (world != World)
        {
            // Components leave a world while they still know it.
            if (ShownInTree)
                Withdraw();
            SetWorld(world);
        }
        UpdateShownInTree();
    }

    void SetWorld(World? world)
    {
        World?.Index.Remove(this);
        World = world;
        World?.Index.Add(this);
        foreach (var child in Children)
            child.SetWorld(world);
    }

    void UpdateShownInTree()
    {
        var changed = new List<SceneObject>();
        CollectShownChanges(changed);
        if (changed.Count == 0)
            return;
        World?.RequestDraw();
        if (World is { Arriving: { } later })
            later.AddRange(changed);
        else
            TellComponents(changed);
    }

    /// <summary>Brings components in line with what is shown now: all of them are created before the first is enabled.</summary>
    internal static void TellComponents(List<SceneObject> changed)
    {
        foreach (var item in changed)
            if (item.ShownInTree)
                foreach (var component in item.Components)
                    component.Create();
        foreach (var item in changed)
        foreach (var component in item.Components)
            component.Refresh();
    }

    void CollectShownChanges(List<SceneObject> changed)
    {
        var now = shown && World is not null && !Destroyed && (parent is null || parent.ShownInTree);
        if (now == ShownInTree)
            return;
        ShownInTree = now;
        changed.Add(this);
        foreach (var child in Children)
            child.CollectShownChanges(changed);
    }

    /// <summary>
    /// Removes the object at the end of the frame. Until then whoever holds it can read it, but it no longer exists for anybody else.
    /// </summary>
    public void Destroy()
    {
        if (Destroyed)
            return;
        var world = World;
        Leave();
        if (world is null)
            Die();
        else
            world.Doomed.Add(this);
    }

    /// <summary>Removes the object inside this call.</summary>
    public void DestroyNow()
    {
        if (!Destroyed)
            Leave();
        World?.Doomed.Remove(this);
        Die();
    }

    void Leave()
    {
        parent?.Children.Take(this);
        parent?.rect?.ContentChanged();
        if (parent is null)
            World?.TakeRoot(this);
        MarkDestroyed();
        World?.RequestDraw();
    }

    void MarkDestroyed()
    {
        Destroyed = true;
        World?.Index.Remove(this);
        foreach (var child in Children)
            child.MarkDestroyed();
    }

    internal void Die()
    {
        // What was put under an object that was destroyed already goes with it.
        if (!Destroyed)
            MarkDestroyed();
        if (ShownInTree)
            Withdraw();
        foreach (var child in Children)
            child.Die();
        foreach (var component in Components)
            component.Destroy(atOnce: true);
        World = null;
    }

    void Withdraw()
    {
        ShownInTree = false;
        foreach (var component in Components)
            component.Refresh();
        foreach (var child in Children)
            if (child.ShownInTree)
                child.Withdraw();
    }
}
