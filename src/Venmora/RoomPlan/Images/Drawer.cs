using System.Numerics;
using Engine;

namespace Venmora.RoomPlan;

/// <summary>Paints strokes into a mask. Points and radius count in its pixels, from the upper left.</summary>
public static class Drawer
{
    // A stroke has many pixels and few distances that can be told apart.
    const int Steps = 512;
    static readonly float[] falloff = [.. Enumerable.Range(0, Steps + 1).Select(i => Mathfx.GaussFalloff(MathF.Sqrt(i / (float)Steps), 1))];

    /// <summary>Leads the opacity along a soft stroke towards another one.</summary>
    /// <param name="hardness">Makes the middle of the stroke wider.</param>
    public static void PaintLine(Vector2 from, Vector2 to, float rad, byte opacity, float hardness, PictureMask mask)
    {
        var (left, top, right, bottom) = Around(from, to, rad, mask);
        var (along, length) = (to - from, Vector2.DistanceSquared(from, to));
        var perRadius = Steps / (rad * rad);
        for (var y = top; y < bottom; y++)
        {
            var row = mask.Opacity.AsSpan(y * mask.Width, mask.Width);
            for (var x = left; x < right; x++)
            {
                if (row[x] == opacity)
                    continue;
                var away = new Vector2(x + 0.5f, y + 0.5f) - from;
                if (length > 0)
                    away -= along * Math.Clamp(Vector2.Dot(away, along) / length, 0, 1);
                var place = away.LengthSquared() * perRadius;
                if (place > Steps)
                    continue;
                var weight = Math.Min(1, falloff[(int)place] * hardness);
                var by = (opacity - row[x]) * weight;
                // Small steps must not come to a halt before the end.
                if (weight > 0.02f)
                    row[x] = (byte)(row[x] + (int)(by < 0 ? MathF.Floor(by) : MathF.Ceiling(by)));
            }
        }
        mask.Change(left, top, right - left, bottom - top);
    }

    /// <summary>Brings the whole picture forward along a stroke with a square brush.</summary>
    public static void PaintLine(Vector2 from, Vector2 to, float rad, PictureMask mask)
    {
        // Between the ends of a quick stroke lie many squares, not one large one.
        var steps = Math.Max(1, (int)MathF.Ceiling(Vector2.Distance(from, to) / Math.Max(1, rad / 4)));
        for (var i = 0; i <= steps; i++)
        {
            var at = Vector2.Lerp(from, to, i / (float)steps);
            var (left, top, right, bottom) = Around(at, at, rad, mask);
            for (var y = top; y < bottom; y++)
                mask.Opacity.AsSpan(y * mask.Width + left, Math.Max(0, right - left)).Fill(byte.MaxValue);
            mask.Change(left, top, right - left, bottom - top);
        }
    }

    static (int Left, int Top, int Right, int Bottom) Around(Vector2 from, Vector2 to, float rad, PictureMask mask)
    {
        var size = new Vector2(mask.Width, mask.Height);
        var least = Vector2.Clamp(Vector2.Min(from, to) - new Vector2(rad), Vector2.Zero, size);
        var most = Vector2.Clamp(Vector2.Max(from, to) + new Vector2(rad), Vector2.Zero, size);
        return ((int)least.X, (int)least.Y, (int)most.X, (int)most.Y);
    }
}
