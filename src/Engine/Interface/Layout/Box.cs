using System.Numerics;

namespace Engine;

/// <summary>A rectangle from its upper left to its lower right corner, y downwards. One without a surface is empty.</summary>
public readonly record struct Box(float Left, float Top, float Right, float Bottom)
{
    public static readonly Box Everything = new(-1e9f, -1e9f, 1e9f, 1e9f);

    public static Box Of(Vector2 corner, Vector2 size) => new(corner.X, corner.Y, corner.X + size.X, corner.Y + size.Y);

    public bool IsEmpty => Right <= Left || Bottom <= Top;
    public float Area => IsEmpty ? 0 : (Right - Left) * (Bottom - Top);

    public Box Within(Box other) =>
        new(Math.Max(Left, other.Left), Math.Max(Top, other.Top), Math.Min(Right, other.Right), Math.Min(Bottom, other.Bottom));

    /// <summary>The smallest box around both.</summary>
    public Box With(Box other) =>
        IsEmpty ? other
        : other.IsEmpty ? this
        : new(Math.Min(Left, other.Left), Math.Min(Top, other.Top), Math.Max(Right, other.Right), Math.Max(Bottom, other.Bottom));

    public Box Moved(float x, float y) => new(Left + x, Top + y, Right + x, Bottom + y);

    public bool Touches(Box other) => Left <= other.Right && other.Left <= Right && Top <= other.Bottom && other.Top <= Bottom;
}
