using System.Numerics;

namespace Engine;

/// <summary>A component that can hide what reaches beyond its object's rectangle.</summary>
interface IClips
{
    bool Clips { get; }
    float ClipRadius { get; }

    /// <summary>How far the rings and shadows of what lies inside may reach out.</summary>
    float Overhang => 0;
}

static class Clipping
{
    /// <summary>What hides the element's overhanging content; of its graphics any one may do so.</summary>
    public static IClips? Clip(this SceneObject item)
    {
        foreach (var component in item.Components)
            if (component is IClips { Clips: true } found)
                return found;
        return null;
    }
}

/// <summary>A component with parts that lie over its object's children and take the pointer from them, as a scroll bar does.</summary>
interface ICatchesOver
{
    bool CatchesOver(Vector2 point, Vector2 size);
}

public sealed partial class Interface
{
    /// <summary>Whether an element that catches the pointer lies at this point, in pixels from the lower left corner.</summary>
    public bool Covers(Vector2 position) => ElementAt(position) is not null;

    /// <summary>The topmost element that catches the pointer at this point.</summary>
    public SceneObject? ElementAt(Vector2 position)
    {
        var found = FirstAt(position, generous: false);
        if (found is { Children.Count: 0 } && found.Get<Control>() is not null)
            return found;
        // Small controls react a little beyond their edges, on what they lie on.
        var near = FirstAt(position, generous: true);
        return near?.Get<Control>() is not null && (found is null || LiesIn(near, found)) ? near : found;
    }

    public static bool LiesIn(SceneObject item, SceneObject outer)
    {
        for (var at = item.Parent; at is not null; at = at.Parent)
            if (at == outer)
                return true;
        return false;
    }

    SceneObject? FirstAt(Vector2 position, bool generous)
    {
        var point = ToCanvas(position);
        for (var i = canvases.Count - 1; i >= 0; i--)
            if (Hit(canvases[i].Object, point, null, generous) is { } found)
                return found;
        return null;
    }

    /// <summary>All elements that catch the pointer at this point, the topmost first.</summary>
    public List<SceneObject> ElementsAt(Vector2 position)
    {
        var found = new List<SceneObject>();
        var point = ToCanvas(position);
        for (var i = canvases.Count - 1; i >= 0; i--)
            Hit(canvases[i].Object, point, found, false);
        return found;
    }

    /// <summary>From pixels, y upwards, to the interface's units, y downwards.</summary>
    Vector2 ToCanvas(Vector2 position) => new Vector2(position.X, world.WindowSize.Y - position.Y) / scale;

    /// <summary>From pixels as the pointer gives them to an element's own units, from its upper left corner, y downwards.</summary>
    public Vector2 ToElement(SceneObject item, Vector2 position)
    {
        var point = item.Parent is { HasRect: true } parent ? ToElement(parent, position) : ToCanvas(position);
        return Inside(item, point);
    }

    static Vector2 Inside(SceneObject item, Vector2 point)
    {
        point -= item.Rect.Corner;
        if (item.IsTurned && Matrix3x2.Invert(InterfacePicture.TurnOf(item), out var back))
            point = Vector2.Transform(point, back);
        return point;
    }

    /// <summary>The topmost element at a point; with a list, all of them are put into it.</summary>
    static SceneObject? Hit(SceneObject item, Vector2 point, List<SceneObject>? all, bool generous)
    {
        if (!item.Shown || !item.HasRect || item.Rect.Opacity <= 0)
            return null;
        point = Inside(item, point);
        var size = item.Rect.Size;
        var inside = point.X >= 0 && point.Y >= 0 && point.X < size.X && point.Y < size.Y;
        if (!inside && item.Clip() is not null)
            return null;
        if (inside && item.Get<ICatchesOver>() is { } over && over.CatchesOver(point, size))
            return Add(item, all);

        var children = item.Children;
        var (from, to) = item.Rect.InOrder ? children.Between(point.Y - 100, point.Y + 100) : (0, children.Count);
        for (var i = to - 1; i >= from; i--)
            if (Hit(children[i], point, all, generous) is { } found)
                return found;

        foreach (var component in item.Components)
            if (
                component is Graphic { Catches: true, Enabled: true } graphic
                && (inside || generous && graphic is Control control && Near(control, point, size))
            )
                return Add(item, all);
        return null;
    }

    static SceneObject? Add(SceneObject item, List<SceneObject>? all)
    {
        all?.Add(item);
        return all is null ? item : null;
    }

    static bool Near(Control control, Vector2 point, Vector2 size)
    {
        var more = Vector2.Max(Vector2.Zero, new Vector2(control.LeastTarget) - size) / 2;
        return point.X >= -more.X && point.Y >= -more.Y && point.X < size.X + more.X && point.Y < size.Y + more.Y;
    }
}
