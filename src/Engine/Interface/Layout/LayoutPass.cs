using System.Numerics;

namespace Engine;

/// <summary>Places what has changed and can be seen. What lies out of sight waits until it is scrolled into view.</summary>
static class LayoutPass
{
    /// <param name="seen">The visible part in the element's own coordinates, y downwards.</param>
    public static void Run(SceneObject item, Box seen, bool mirrored)
    {
        var rect = item.Rect;
        mirrored &= !rect.FixedDirection;
        if (rect.Stale)
        {
            var grouped = false;
            // Placing may change what it depends on, as when a scroll view finds that its content has become shorter.
            rect.ContentsPlaced();
            foreach (var component in item.Components)
                if (component is IArranges arranges)
                {
                    arranges.Arrange(rect.Size, mirrored);
                    grouped = true;
                }
            foreach (var child in item.Children)
                if (child.HasRect && (!grouped || child.Rect.Free)) child.Rect.PlaceByAnchors(rect.Size, mirrored);
        }
        if (item.Get<IClips>() is { Clips: true }) seen = seen.Within(new Box(0, 0, rect.Size.X, rect.Size.Y));

        var deferred = false;
        foreach (var child in item.Children)
        {
            if (!child.HasRect || !child.Shown || !(child.Rect.Stale || child.Rect.Deferred)) continue;
            var turned = child.IsTurned;
            var corner = child.Rect.Corner;
            if (!turned && !seen.Touches(new Box(corner.X, corner.Y, corner.X + child.Rect.Size.X, corner.Y + child.Rect.Size.Y)))
                deferred = true;
            else
            {
                Run(child, turned ? Box.Everything : seen.Moved(-corner.X, -corner.Y), mirrored);
                deferred |= child.Rect.Deferred || child.Rect.Stale;
            }
        }
        rect.Deferred = deferred;
    }
}

/// <summary>A component that can hide what reaches beyond its object's rectangle.</summary>
interface IClips
{
    bool Clips { get; }
    float ClipRadius { get; }
}

readonly record struct Box(float Left, float Top, float Right, float Bottom)
{
    public static readonly Box Everything = new(-1e9f, -1e9f, 1e9f, 1e9f);

    public Box Within(Box other) =>
        new(Math.Max(Left, other.Left), Math.Max(Top, other.Top), Math.Min(Right, other.Right), Math.Min(Bottom, other.Bottom));
    public Box Moved(float x, float y) => new(Left + x, Top + y, Right + x, Bottom + y);
    public bool Touches(Box other) => Left <= other.Right && other.Left <= Right && Top <= other.Bottom && other.Top <= Bottom;
    public bool Holds(Vector2 point) => point.X >= Left && point.X < Right && point.Y >= Top && point.Y < Bottom;
}
