using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Knows what a picture at rest shows, and finds the things that have changed since. As long as the rest stays as it is, only the picture's
/// parts around them have to be drawn anew.
/// </summary>
sealed class MovingThings
{
    record struct Known(ulong Version, Bounds Bounds, int Time, bool Moves);

    readonly Dictionary<DrawnComponent, Known> known = [];
    int time;
    ulong surroundings;

    /// <summary>What the moving things take up now.</summary>
    public Bounds Now { get; private set; } = Bounds.None;

    /// <summary>Where the kept picture still shows things that have begun to move, or are gone.</summary>
    public Bounds Left { get; private set; } = Bounds.None;

    /// <param name="stamp">Differs when anything changed that a picture depends on as a whole.</param>
    public void Remember(SceneContents contents, ulong stamp)
    {
        known.Clear();
        surroundings = stamp;
        Find(contents);
        foreach (var component in known.Keys) CollectionsMarshal.GetValueRefOrNullRef(known, component).Moves = false;
        Now = Left = Bounds.None;
    }

    public void Forget() => known.Clear();

    /// <summary>Finds out what has changed since. False when that is the picture as a whole.</summary>
    public bool Follow(SceneContents contents, ulong stamp)
    {
        if (known.Count == 0 || stamp != surroundings) return false;
        Find(contents);
        return true;
    }

    /// <summary>The kept picture shows the room without them now.</summary>
    public void Cleaned() => Left = Bounds.None;

    /// <summary>Has them told from the rest in the picture.</summary>
    public void Mark(bool marked)
    {
        foreach (var (component, one) in known)
            if (one.Moves && component is MeshRenderer { Drawn: { } drawn }) drawn.Place.Rules.W = marked ? 4 : 0;
    }

    /// <summary>Has them drawn, or left out.</summary>
    public void LeaveOut(bool out_)
    {
        foreach (var (component, one) in known)
            if (one.Moves) component.IsLeftOut = out_;
    }

    void Find(SceneContents contents)
    {
        time++;
        Now = Bounds.None;
        foreach (var renderer in contents.Meshes)
        {
            if (renderer.Drawn is not { Mesh: not null } drawn) continue;
            var version = new Stamp(drawn.Changes);
            version.Add(renderer.Marks, renderer.Object.Layer);
            version.Add(renderer.Mesh!.Version);
            foreach (var material in renderer.SharedMaterials) version.Add((int)material.Look.Id, material.Look.Arrivals);
            Note(renderer, version, drawn.Bounds);
        }
        foreach (var projector in contents.Projectors)
        {
            var version = VersionOf(projector);
            if (projector.Material is { } material) version.Add(material.Version);
            var half = projector.Size * MathF.Max(1, projector.AspectRatio);
            Note(projector, version, Bounds.Around(projector.Object.Position, Vector3.Abs(projector.Object.WorldScale) * new Vector3(half, 0, half) * 1.5f));
        }
        foreach (var line in contents.Lines)
        {
            var bounds = Bounds.None;
            foreach (var point in line.Points) bounds = bounds.With(Vector3.Transform(point, line.Object.ToWorld));
            if (!bounds.IsNone) Note(line, VersionOf(line), new Bounds(bounds.Min - new Vector3(line.Width), bounds.Max + new Vector3(line.Width)));
        }
        foreach (var text in contents.Texts)
            Note(text, VersionOf(text), Bounds.None.With(new Vector3(text.Corner, 0)).With(new Vector3(text.Corner + text.Size, 0)).Transformed(text.Object.ToWorld));
        foreach (var (component, one) in known)
        {
            if (one.Time == time) continue;
            if (!one.Moves) Left = Left.With(one.Bounds);
            known.Remove(component);
        }
    }

    static Stamp VersionOf(DrawnComponent component)
    {
        var version = new Stamp(component.Version);
        version.Add(component.Object.PoseVersion);
        return version;
    }

    void Note(DrawnComponent component, Stamp version, in Bounds bounds)
    {
        ref var one = ref CollectionsMarshal.GetValueRefOrAddDefault(known, component, out var isKnown);
        if (!one.Moves && (!isKnown || one.Version != version.Value))
        {
            if (isKnown) Left = Left.With(one.Bounds);
            one.Moves = true;
        }
        if (one.Moves) Now = Now.With(bounds);
        (one.Version, one.Bounds, one.Time) = (version.Value, bounds, time);
    }
}
