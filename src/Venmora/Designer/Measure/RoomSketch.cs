using System.Numerics;
using Engine;

namespace Venmora.Designer.Measure;

/// <summary>A small drawing beside fields for sizes: it says which letter means which wall, and takes the shape that is typed.</summary>
public sealed class RoomSketch : Graphic, IMeasured
{
    /// <summary>The outline in metres as the fields give it now.</summary>
    public required Func<List<Vector3>> Outline { get; init; }

    /// <summary>The letters of the walls by their numbers.</summary>
    public required Func<IReadOnlyList<(int Wall, string Letter)>> Letters { get; init; }

    public void Refresh() => Redraw();

    float IMeasured.WantedWidth() => 200;

    float IMeasured.WantedHeight(float width) => 150;

    protected override void Draw(Painter painter, Vector2 size)
    {
        painter.Rectangle(0, 0, size.X, size.Y, 8, Palette.Ground);
        var corners = Outline().Select(corner => new Vector2(corner.X, -corner.Z)).ToArray();
        var (least, most) = (corners.Aggregate(Vector2.Min), corners.Aggregate(Vector2.Max));
        var scale = Math.Min((size.X - 64) / Math.Max(most.X - least.X, 0.1f), (size.Y - 56) / Math.Max(most.Y - least.Y, 0.1f));
        var points = corners.Select(corner => (corner - (least + most) / 2) * scale + size / 2).ToArray();
        painter.Polygon(points, Palette.Surface, Palette.Ink, 3);
        var side = RoomPlan.BuildInsideApp.Area(points) > 0 ? 1 : -1;
        foreach (var (wall, letter) in Letters())
        {
            var (from, to) = (points[wall], points[(wall + 1) % points.Length]);
            var way = Vector2.Normalize(to - from);
            var text = painter.SizeOf(letter, TextStyle.Body.Strong);
            var at = (from + to) / 2 + new Vector2(way.Y, -way.X) * (14 * side) - text / 2;
            painter.Text(letter, at.X, at.Y, TextStyle.Body.Strong, Palette.Accent);
        }
    }
}
