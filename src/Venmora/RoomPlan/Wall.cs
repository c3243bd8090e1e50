using System.Numerics;
using Engine;
using Venmora.Backend;

namespace Venmora.RoomPlan;

/// <summary>
/// One straight wall of the floor plan. Plan space is in centimetres, x to the right and y up. A wall begins where its predecessor ends, so
/// that moving an end moves the two walls that meet there.
/// </summary>
public sealed class Wall : Component
{
    /// <summary>Centimetres. Anything shorter is a slip of the hand, anything longer a slip of the keyboard.</summary>
    public const float Shortest = 5,
        Longest = 9999;

    /// <summary>Degrees. In a sharper corner one wall lies on the other.</summary>
    const float Sharpest = 5;

    public required AppBuilder ApB { get; init; }

    /// <summary>The wall whose end is this one's start; absent for the first wall of an open plan.</summary>
    public Wall? prev { get; set; }

    public Vector2 position { get; private set; }
    public Vector2 nextPoint { get; private set; }

    /// <summary>The length.</summary>
    public float Scale { get; private set; }

    /// <summary>The length as people read it, to the centimetre.</summary>
    public string Length => $"{MathF.Round(Scale, MidpointRounding.AwayFromZero):0}";

    /// <summary>Between this wall and the one before it, up to 180 degrees; absent where there is none before it.</summary>
    public float? Angle => prev is null || Scale == 0 || prev.Scale == 0 ? null : 180 - Math.Abs(prev.TurnTo(nextPoint - position));

    /// <summary>How far the plan turns where the next wall begins, counterclockwise, in degrees.</summary>
    float TurnTo(Vector2 along)
    {
        var own = nextPoint - position;
        return float.RadiansToDegrees(MathF.Atan2(own.X * along.Y - own.Y * along.X, Vector2.Dot(own, along)));
    }

    /// <summary>Neither a slip of the hand nor back over the last wall.</summary>
    internal static bool CanFollow(Wall? last, Vector2 along) =>
        along.Length() >= Shortest && (last is null || 180 - Math.Abs(last.TurnTo(along)) >= Sharpest);

    /// <summary>The first corner of a plan.</summary>
    public void Begin(Vector2 at) => (position, nextPoint, Scale) = (at, at, 0);

    /// <summary>Lets the wall end at a point; perpendicular, only as far along its axis as that point lies.</summary>
    public void ToThePlace(Vector2 target, bool perpendicular)
    {
        if (prev is not null)
            position = prev.nextPoint;
        var along = target - position;
        if (perpendicular)
            along = PerpendicularMode(along);
        nextPoint = position + along;
        Scale = along.Length();
    }

    /// <summary>A direction's longer part; the upright one when both are equal.</summary>
    public static Vector2 PerpendicularMode(Vector2 direction) =>
        Math.Abs(direction.X) > Math.Abs(direction.Y) ? new Vector2(direction.X, 0) : new Vector2(0, direction.Y);

    /// <summary>Lengthens or shortens the wall at its end.</summary>
    public void SetSize(float size)
    {
        if (Scale == 0)
            return;
        ApB.MoveEnd(this, Tidy(position + (nextPoint - position) * (size / Scale)));
    }

    /// <summary>A length as somebody typed it. What cannot be one changes nothing.</summary>
    public bool SetSize(string text)
    {
        if (!Numbers.TryRead(text, out float size) || size is < Shortest or > Longest)
            return false;
        SetSize(size);
        return true;
    }

    /// <summary>Turns the wall about its start, to the side on which it lies now.</summary>
    public void SetAngle(float angle)
    {
        if (Angle is null)
            return;
        var turn = MathF.CopySign(180 - angle, prev!.TurnTo(nextPoint - position));
        var before = prev!.nextPoint - prev.position;
        var way = float.DegreesToRadians(turn) + MathF.Atan2(before.Y, before.X);
        nextPoint = Tidy(position + new Vector2(MathF.Cos(way), MathF.Sin(way)) * Scale);
        ApB.CornerMove(this);
    }

    /// <summary>An angle as somebody typed it. What cannot be one changes nothing.</summary>
    public bool SetAngle(string text)
    {
        if (!Numbers.TryRead(text.TrimEnd('°', ' '), out float angle) || angle is < Sharpest or > 180)
            return false;
        SetAngle(angle);
        return true;
    }

    /// <summary>Moves the wall's end to a point of the grid.</summary>
    public void CornerMove(Vector2 to)
    {
        nextPoint = AppBuilder.OnGrid(to);
        ApB.CornerMove(this);
    }

    internal void Shift(Vector2 by) => nextPoint += by;

    internal bool IsSquareTo(Wall other) =>
        Scale > 0
        && other.Scale > 0
        && Math.Abs(Vector2.Dot(nextPoint - position, other.nextPoint - other.position)) < Scale * other.Scale * 1e-3f;

    /// <summary>Takes away what calculating adds far behind the point.</summary>
    internal static Vector2 Tidy(Vector2 point) => new(MathF.Round(point.X, 2), MathF.Round(point.Y, 2));
}
