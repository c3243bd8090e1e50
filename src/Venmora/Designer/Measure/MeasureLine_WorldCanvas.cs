using System.Numerics;
using Engine;

namespace Venmora.Designer.Measure;

/// <summary>
/// Measures from the sides of its object to whatever comes next, and to chosen other objects. While it is enabled, the lengths are drawn.
/// </summary>
public sealed partial class MeasureLine_WorldCanvas : Component
{
    /// <summary>World units above the lower edge at which it measures.</summary>
    const float Height = 1;

    // Which sides: right, left, above, below, front and back, in the object's own directions.
    public bool AxisX_P { get; set; } = true;
    public bool AxisX_N { get; set; } = true;
    public bool AxisY_P { get; set; } = true;
    public bool AxisY_N { get; set; } = true;
    public bool AxisZ_P { get; set; } = true;
    public bool AxisZ_N { get; set; } = true;

    /// <summary>World units.</summary>
    public float maxDistance { get; set; } = 100;

    /// <summary>Where nothing is met, it measures to the inner faces of this box.</summary>
    public BoxCollider? Within { get; set; }

    Measurements? shown;

    protected override void OnEnabled()
    {
        shown = TouchControl.instance?.Measurements;
        shown?.Add(this);
    }

    protected override void OnDisabled()
    {
        shown?.Remove(this);
        shown = null;
    }

    void TellChanged() => shown?.TellChanged();

    public void Measure(List<Dimension> into)
    {
        var layers = TouchControl.instance?.MeasureLayers ?? Layers.Usual;
        if (Get<BoxCollider>() is { } box && (box.Enabled || Within is not null))
            MeasureSides(box, layers, into);
        if (ShowTargetLine)
            MeasureTargets(layers, into);
    }

    void MeasureSides(BoxCollider box, Layers layers, List<Dimension> into)
    {
        (bool On, Vector3 Way)[] sides =
        [
            (AxisX_P, Object.Right),
            (AxisX_N, -Object.Right),
            (AxisY_P, Object.Up),
            (AxisY_N, -Object.Up),
            (AxisZ_P, Object.Forward),
            (AxisZ_N, -Object.Forward),
        ];
        var moves = Within is null && Get<ObjectSelected>() is not null;
        foreach (var (on, way) in sides)
        {
            if (!on)
                continue;
            // Level lines lie low, where they also meet what is lower than the product.
            var reach = box.Reach(Object.Up);
            var level = Math.Abs(Vector3.Dot(way, Object.Up)) > 0.5f ? Vector3.Zero : Object.Up * (Math.Min(Height, reach) - reach);
            var from = box.Middle + level + way * box.Reach(way);
            if ((Nearest(new Ray(from - way * 0.01f, way), layers) ?? InnerFace(from, way)) is { } to)
                into.Add(Between(from, to) with { Towards = moves ? way : null });
        }
    }

    Vector3? Nearest(Ray ray, Layers layers)
    {
        // The farthest comes first.
        var hits = Object.World!.Space.CastAll(ray, layers);
        for (var i = hits.Count - 1; i >= 0; i--)
            if (!hits[i].Object.IsIn(Object) && !Object.IsIn(hits[i].Object) && Vector3.Distance(hits[i].Point, ray.Origin) < maxDistance)
                return hits[i].Point;
        return null;
    }

    Vector3? InnerFace(Vector3 from, Vector3 way) =>
        Within is { } room && Vector3.Dot(room.Middle - from, way) + room.Reach(way) is > 0 and var distance ? from + way * distance : null;
}
