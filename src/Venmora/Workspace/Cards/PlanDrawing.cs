using System.Numerics;
using Engine;

namespace Venmora.Workspace;

/// <summary>A room's outline, as large as there is room for.</summary>
public sealed class PlanDrawing : Graphic
{
    /// <summary>A plan on a large card does not become a poster.</summary>
    const float Largest = 280;

    IReadOnlyList<Vector2> corners = [];
    bool chosen,
        grid;

    /// <summary>In metres, y upwards.</summary>
    public IReadOnlyList<Vector2> Corners
    {
        get => corners;
        set => Change(ref corners, value);
    }

    /// <summary>The walls stand out, as those of the room in use.</summary>
    public bool Chosen
    {
        get => chosen;
        set => Change(ref chosen, value);
    }

    /// <summary>Whether the plan lies on squared paper.</summary>
    public bool Squared
    {
        get => grid;
        set => Change(ref grid, value);
    }

    public float Margin { get; init; } = 8;
    public float WallThickness { get; init; } = 2;

    protected override void Draw(Painter painter, Vector2 size)
    {
        if (grid)
        {
            painter.Rectangle(0, 0, size.X, size.Y, 0, Palette.Ground);
            for (var x = 12f; x < size.X; x += 12)
                painter.Rectangle(x, 0, 1, size.Y, 0, Palette.Sunken);
            for (var y = 12f; y < size.Y; y += 12)
                painter.Rectangle(0, y, size.X, 1, 0, Palette.Sunken);
        }
        if (corners.Count < 3)
            return;
        var (least, most) = (corners.Aggregate(Vector2.Min), corners.Aggregate(Vector2.Max));
        var extent = Vector2.Max(most - least, new Vector2(0.01f));
        var room = size - new Vector2(2 * Margin);
        var scale = Math.Min(Math.Min(room.X, Largest) / extent.X, Math.Min(room.Y, Largest) / extent.Y);
        var middle = (least + most) / 2;
        Span<Vector2> points = stackalloc Vector2[Math.Min(corners.Count, 200)];
        for (var i = 0; i < points.Length; i++)
        {
            var from = (corners[i] - middle) * scale;
            points[i] = size / 2 + new Vector2(from.X, -from.Y);
        }
        painter.Polygon(points, Palette.Surface, chosen ? Palette.Accent : Palette.Ink2, WallThickness);
    }
}
