using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Knows what a kept picture shows of each thing, and which things have changed since.</summary>
sealed class ShownThings
{
    // Between two steps of the hand a thing still moves.
    const double Patience = 0.3;

    /// <param name="Shown">What the picture shows takes up this space; none where it shows nothing of the thing.</param>
    /// <param name="Clear">One can see something else through it.</param>
    /// <param name="Shades">The shape that keeps the sun out; 0 for what doesn't.</param>
    record struct Known(
        uint Shades,
        ulong Shape,
        ulong Look,
        bool IsComplete,
        Bounds Shown,
        Bounds Bounds,
        int Seen,
        double ChangedAt,
        bool Moves,
        bool Clear
    );

    /// <param name="Own">What it takes up in its own space.</param>
    public readonly record struct Thing(Bounds Bounds, Bounds Own, Matrix4x4 ToWorld);

    readonly Dictionary<DrawnComponent, Known> known = [];
    int time;

    public List<Thing> Moving { get; } = [];

    /// <summary>Those that have another look in the same place, or whose textures have come.</summary>
    public List<Thing> Restyled { get; } = [];

    /// <summary>Where the picture is not as it would be without the moving things, in spaces that don't touch.</summary>
    public List<Bounds> Stale { get; } = [];

    /// <summary>The picture shows everything as it is now.</summary>
    public void Remember(SceneContents contents)
    {
        known.Clear();
        Find(contents, 0);
        foreach (var component in known.Keys)
        {
            ref var one = ref CollectionsMarshal.GetValueRefOrNullRef(known, component);
            (one.Moves, one.Shown, one.ChangedAt) = (false, one.Bounds, double.NegativeInfinity);
        }
        Moving.Clear();
        Stale.Clear();
    }

    /// <summary>Where things stood that have gone since the last time.</summary>
    public List<Bounds> Left { get; } = [];

    /// <summary>
    /// Something that keeps the sun out has got another shape: a wall that opens for a window changes the light everywhere.
    /// </summary>
    public bool AreReshaped { get; private set; }

    public bool AreKnown => known.Count > 0;

    public void Forget() => known.Clear();

    /// <summary>Finds out what has changed since the last time. False when nothing has, except by itself.</summary>
    public bool Follow(SceneContents contents, double now)
    {
        Moving.Clear();
        Restyled.Clear();
        Stale.Clear();
        Left.Clear();
        AreReshaped = false;
        var changes = Find(contents, now);
        foreach (var component in known.Keys)
        {
            ref var one = ref CollectionsMarshal.GetValueRefOrNullRef(known, component);
            if (one.Seen != time)
            {
                AddTo(Stale, one.Shown);
                if (!one.Shown.IsNone)
                    Left.Add(one.Shown);
                known.Remove(component);
                changes = true;
                continue;
            }
            var moves = now - one.ChangedAt < Patience;
            if (moves && !one.Bounds.IsNone)
                Moving.Add(ThingOf(component, one.Bounds));
            if (moves == one.Moves)
                continue;
            // It leaves the picture, or comes to stand in it.
            AddTo(Stale, moves ? one.Shown : one.Bounds);
            if (moves && !one.Shown.IsNone)
                Left.Add(one.Shown);
            (one.Moves, one.Shown) = (moves, moves ? Bounds.None : one.Bounds);
        }
        return changes;
    }

    /// <summary>Has only those drawn that move, or only those that stand.</summary>
    public void DrawOnly(bool moving)
    {
        foreach (var (component, one) in known)
            component.IsLeftOut = one.Moves != moving;
    }

    public void DrawAll()
    {
        foreach (var component in known.Keys)
            component.IsLeftOut = false;
    }

    /// <summary>The spaces of the things that stand and can be seen through.</summary>
    public IEnumerable<Bounds> SeenThrough => known.Values.Where(one => one is { Clear: true, Moves: false }).Select(one => one.Bounds);

    static Thing ThingOf(DrawnComponent component, in Bounds bounds) =>
        component switch
        {
            MeshRenderer { Mesh: { } mesh } => new Thing(bounds, mesh.Bounds, component.Object.ToWorld),
            ShadowProjector projector => new Thing(bounds, SpaceOf(projector), component.Object.ToWorld),
            _ => new Thing(bounds, bounds, Matrix4x4.Identity),
        };

    /// <summary>The patch in its own space: it lies level, also under one that looks straight down.</summary>
    static Bounds SpaceOf(ShadowProjector projector)
    {
        var (width, depth) = (projector.Size * projector.AspectRatio, projector.Size);
        return Bounds.Around(
            Vector3.Zero,
            MathF.Abs(projector.Object.Forward.Y) > 0.99f ? new Vector3(width, depth, 0) : new Vector3(width, 0, depth)
        );
    }

    static void AddTo(List<Bounds> spaces, Bounds one)
    {
        if (one.IsNone)
            return;
        for (var i = spaces.Count - 1; i >= 0; i--)
        {
            if (!spaces[i].Touches(one))
                continue;
            one = one.With(spaces[i]);
            spaces.RemoveAt(i);
            i = spaces.Count;
        }
        spaces.Add(one);
    }

    bool Find(SceneContents contents, double now)
    {
        time++;
        var changes = false;
        foreach (var renderer in contents.Meshes)
        {
            if (renderer.Drawn is not { Mesh: not null } drawn)
                continue;
            var shape = new Stamp(renderer.Object.PoseVersion);
            shape.Add(renderer.Mesh!.Version, (int)drawn.Mesh.Id);
            var look = new Stamp(renderer.Version);
            look.Add(renderer.Marks, renderer.Object.Layer);
            var (isComplete, isClear) = (true, false);
            foreach (var material in renderer.SharedMaterials)
            {
                look.Add((int)material.Look.Id, material.Look.PicturesVersion);
                isComplete &= material.Look.IsComplete;
                isClear |= material.Look.Coat == Coat.SeeThrough;
            }
            changes |= Note(
                renderer,
                shape,
                drawn.Bounds,
                now,
                look.Value,
                isComplete,
                isClear,
                renderer.StopsSun && SunShadow.Casts(renderer) ? drawn.Mesh.Id : 0
            );
        }
        foreach (var projector in contents.Projectors)
        {
            var version = VersionOf(projector);
            if (projector.Material is { } material)
                version.Add(material.Version);
            changes |= Note(projector, version, SpaceOf(projector).Transformed(projector.Object.ToWorld), now, isClear: false);
        }
        foreach (var text in contents.Texts)
            changes |= Note(
                text,
                VersionOf(text),
                Bounds
                    .None.With(new Vector3(text.Corner, 0))
                    .With(new Vector3(text.Corner + text.Size, 0))
                    .Transformed(text.Object.ToWorld),
                now
            );
        return changes;
    }

    static Stamp VersionOf(DrawnComponent component)
    {
        var version = new Stamp(component.Version);
        version.Add(component.Object.PoseVersion, component.Object.Layer);
        return version;
    }

    bool Note(
        DrawnComponent component,
        Stamp shape,
        in Bounds bounds,
        double now,
        ulong look = 0,
        bool isComplete = true,
        bool isClear = true,
        uint shades = 0
    )
    {
        ref var one = ref CollectionsMarshal.GetValueRefOrAddDefault(known, component, out var isKnown);
        var (moves, restyled) = (!isKnown || one.Shape != shape.Value, isKnown && one.Look != look);
        if (!isKnown)
            one.Shown = Bounds.None;
        AreReshaped |= isKnown && one.Shades != shades;
        if (moves)
            one.ChangedAt = now;
        else if ((restyled || isComplete && !one.IsComplete) && !one.Moves && !bounds.IsNone)
            Restyled.Add(ThingOf(component, bounds));
        one.Shades = shades;
        one.Shape = shape.Value;
        one.Look = look;
        one.IsComplete = isComplete;
        one.Bounds = bounds;
        one.Seen = time;
        one.Clear = isClear;
        return moves || restyled;
    }
}
