using System.Numerics;
using Engine;

namespace Venmora.Designer.Measure;

// Lines between chosen objects, or between points that were marked on them.
public sealed partial class MeasureLine_WorldCanvas
{
    static readonly List<(SceneObject One, SceneObject Other)> surfaceLinks = [];
    static SceneObject? staticTarget;

    /// <summary>Those that a line leads to.</summary>
    public IReadOnlyList<SceneObject> targetObjects { get; private set; } = [];

    public bool ShowTargetLine { get; set; } = true;

    /// <summary>Lines to others end at the first thing in their way.</summary>
    public bool canBeBlock { get; set; } = true;

    /// <summary>Where lines to others begin, from the object's origin in its own units.</summary>
    public Vector3 pivotBias { get; set; }

    void MeasureTargets(Layers layers, List<Dimension> into)
    {
        foreach (var target in targetObjects)
        {
            if (!target.Exists() || target.World is null)
                continue;
            var (from, to) = (Object.PointToWorld(pivotBias), target.Position);
            if (from == to)
                continue;
            if (canBeBlock)
            {
                var way = Vector3.Normalize(to - from);
                if (Nearest(new Ray(from, way), layers) is not { } met)
                    continue;
                // Back from there it ends at the object's own surface.
                from =
                    Object.World!.Space.Cast(new Ray(met - way * 0.01f, -way), out var own, layers) && own.Object.IsIn(Object)
                        ? own.Point
                        : from;
                to = met;
            }
            into.Add(Between(from, to));
        }
    }

    /// <summary>One pick after the other: lines lead from the first to all that follow, until <see cref="EndDrawLine"/>.</summary>
    /// <param name="onSurface">What is picked are marks on objects.</param>
    public static void DrawLine(SceneObject newTarget, bool canBeBlock = true, bool onSurface = false)
    {
        if (staticTarget.OrNone() is not { } first)
        {
            staticTarget = newTarget;
            _ = newTarget.Get<MeasureLine_WorldCanvas>() ?? newTarget.Add(ForTargets(canBeBlock));
        }
        else if (!onSurface && first != newTarget || onSurface && first.Parent != newTarget.Parent)
            AddLine(first, newTarget, canBeBlock, onSurface);
        else if (onSurface && first != newTarget)
            newTarget.Destroy();
    }

    public static void EndDrawLine() => staticTarget = null;

    static MeasureLine_WorldCanvas ForTargets(bool canBeBlock) =>
        new()
        {
            AxisX_P = false,
            AxisX_N = false,
            AxisY_P = false,
            AxisY_N = false,
            AxisZ_P = false,
            AxisZ_N = false,
            canBeBlock = canBeBlock,
        };

    public static void AddLine(SceneObject obj1, SceneObject obj2, bool canBeBlock = true, bool onSurface = false)
    {
        var (one, other) = (obj1.Get<MeasureLine_WorldCanvas>(), obj2.Get<MeasureLine_WorldCanvas>());
        if (IsExistTarget(one, obj2) || IsExistTarget(other, obj1))
            return;
        if (one is null && other is not null)
            AddTarget(other, obj1);
        else
            AddTarget(one ?? obj1.Add(ForTargets(canBeBlock)), obj2);
        if (onSurface)
            AddSurfaceLinks(obj1, obj2);
    }

    static void AddTarget(MeasureLine_WorldCanvas lines, SceneObject target)
    {
        lines.targetObjects = [.. lines.targetObjects.Where(other => other != target), target];
        lines.Enabled = true;
        lines.TellChanged();
    }

    static bool IsExistTarget(MeasureLine_WorldCanvas? lines, SceneObject target) => lines?.targetObjects.Contains(target) == true;

    /// <summary>Two marks belong together: they go when the line between their objects is deleted.</summary>
    public static void AddSurfaceLinks(SceneObject child0, SceneObject child1) => surfaceLinks.Add((child0, child1));

    /// <param name="onSurface">The line is one between marks on the two objects.</param>
    public static void DeleteLine(SceneObject obj1, SceneObject obj2, bool onSurface = false)
    {
        if (onSurface)
        {
            DelSurfaceLinks(obj1, obj2);
            return;
        }
        DelTarget(obj1.Get<MeasureLine_WorldCanvas>(), obj2);
        DelTarget(obj2.Get<MeasureLine_WorldCanvas>(), obj1);
    }

    static void DelTarget(MeasureLine_WorldCanvas? lines, SceneObject target)
    {
        if (lines is null)
            return;
        lines.targetObjects = [.. lines.targetObjects.Where(other => other != target)];
        lines.TellChanged();
    }

    public static void DelSurfaceLinks(SceneObject obj0, SceneObject obj1)
    {
        surfaceLinks.RemoveAll(link => !link.One.Exists() || !link.Other.Exists());
        foreach (var link in surfaceLinks.ToArray())
        {
            if ((link.One.Parent, link.Other.Parent) != (obj0, obj1) && (link.One.Parent, link.Other.Parent) != (obj1, obj0))
                continue;
            surfaceLinks.Remove(link);
            link.One.Destroy();
            link.Other.Destroy();
        }
    }
}
