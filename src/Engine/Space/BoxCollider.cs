using System.Numerics;

namespace Engine;

/// <summary>
/// The box that an object takes up in space, turned and scaled with it. Without a size of its own it fits itself to the object's mesh when
/// it is first shown.
/// </summary>
public sealed class BoxCollider : Component
{
    Vector3? size;
    Vector3? centre;
    bool trigger,
        exact;
    bool? blocks;
    Space? space;

    /// <summary>Its place in the lists of <see cref="Space"/>.</summary>
    internal int Slot = -1;
    internal bool Stale;
    internal bool Reporting;
    internal Matrix4x4 ToLocal;

    /// <summary>In the object's own units.</summary>
    public Vector3 Size
    {
        get => size ?? MeshBounds?.Size ?? Vector3.One;
        set
        {
            size = value;
            MarkStale();
        }
    }

    public Vector3 Centre
    {
        get => centre ?? (size is null ? MeshBounds?.Centre : null) ?? Vector3.Zero;
        set
        {
            centre = value;
            MarkStale();
        }
    }

    /// <summary>Others may stay inside it, and overlaps with it are reported.</summary>
    public bool Trigger
    {
        get => trigger;
        set
        {
            trigger = value;
            space?.FollowReports(this);
        }
    }

    /// <summary>
    /// Whether moving bodies stop at it. Triggers let them pass unless this is set as well: a wall stops them and still reports what was
    /// put into it.
    /// </summary>
    public bool Blocks
    {
        get => !exact && (blocks ?? !trigger);
        set => blocks = value;
    }

    /// <summary>
    /// Set for what can be seen from one side only: the way that side faces, in the object's own axes. Rays that come from behind pass.
    /// </summary>
    public Vector3? Facing { get; set; }

    /// <summary>
    /// Rays meet the box only where they meet the object's own mesh: an L-shaped floor has nothing in its missing corner.
    /// </summary>
    public bool Outlined { get; set; }

    /// <summary>
    /// For rays alone, and these meet the box only where they meet the object's own mesh: so a cushion can be touched inside the box of its
    /// sofa. It takes up no space itself.
    /// </summary>
    public bool Exact
    {
        get => exact;
        set
        {
            exact = value;
            space?.FollowReports(this);
        }
    }

    internal bool MeetsMesh => exact || Outlined;
    internal bool Reports => trigger && !exact;

    Bounds? MeshBounds => HasObject && Object.Get<MeshRenderer>()?.Mesh is { Bounds.IsNone: false } mesh ? mesh.Bounds : null;

    /// <summary>Along the world's axes. A collider that is switched off has none.</summary>
    public Bounds Bounds => Enabled && this.Exists() ? Engine.Bounds.Around(Centre, Size).Transformed(Object.ToWorld) : Engine.Bounds.None;

    /// <summary>The object with the body that this collider belongs to, or its own object.</summary>
    public SceneObject Owner => Object.Nearest<Body>()?.Object ?? Object;

    /// <summary>The point of the box nearest to a point in the world; the point itself when it lies inside.</summary>
    public Vector3 ClosestPoint(Vector3 world)
    {
        var box = Box;
        var apart = world - box.Centre;
        var nearest = box.Centre;
        for (var i = 0; i < 3; i++)
            nearest += box.Axis(i) * Math.Clamp(Vector3.Dot(apart, box.Axis(i)), -box.Half[i], box.Half[i]);
        return nearest;
    }

    /// <summary>The middle of the box in the world.</summary>
    public Vector3 Middle => Object.PointToWorld(Centre);

    /// <summary>How far the box reaches from its middle in a direction of length 1.</summary>
    public float Reach(Vector3 way) => Box.Reach(way);

    internal OrientedBox Box => new(Object.ToWorld, Centre, Size);

    protected override void OnCreated()
    {
        if (size is not null || MeshBounds is not { } fit)
            return;
        centre ??= fit.Centre;
        size = fit.Size;
    }

    protected override void OnEnabled()
    {
        space = Object.World!.Space;
        space.Add(this);
        Object.Displaced += MarkStale;
    }

    protected override void OnDisabled()
    {
        Object.Displaced -= MarkStale;
        space?.Remove(this);
        space = null;
    }

    protected internal override void OnCopied()
    {
        space = null;
        Slot = -1;
        Stale = Reporting = false;
    }

    void MarkStale()
    {
        if (Stale || space is null)
            return;
        Stale = true;
        space.Moved(this);
    }
}
