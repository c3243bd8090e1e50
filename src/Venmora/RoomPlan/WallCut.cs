using System.Numerics;
using Engine;

namespace Venmora.RoomPlan;

/// <summary>The cut through the walls: a flat band around the room's outline. From below it would look like a brim, so it is seen from above only. Where two walls meet it has one edge.</summary>
static class WallCut
{
    /// <param name="outline">The walls' inner faces in metres, x to the right and z ahead.</param>
    public static Mesh Make(IReadOnlyList<Vector2> outline, float thickness)
    {
        var count = outline.Count;
        if (count < 3) return new Mesh();
        // Outwards is to the right of a wall's direction in outlines that run counterclockwise.
        var side = BuildInsideApp.Area(outline) > 0 ? 1 : -1;
        Vector2 Outwards(int wall)
        {
            var way = outline[(wall + 1) % count] - outline[wall];
            return way == Vector2.Zero ? Vector2.Zero : Vector2.Normalize(new Vector2(way.Y, -way.X)) * side;
        }
        var positions = new Vector3[count * 2];
        var triangles = new List<int>();
        for (var i = 0; i < count; i++)
        {
            var (before, after) = (Outwards((i + count - 1) % count), Outwards(i));
            // Sharp corners would reach far out.
            var corner = outline[i] + (before + after) / Math.Max(1 + Vector2.Dot(before, after), 0.4f) * thickness;
            (positions[2 * i], positions[2 * i + 1]) = (new Vector3(outline[i].X, 0, outline[i].Y), new Vector3(corner.X, 0, corner.Y));
            var (inner, outer, nextInner, nextOuter) = (2 * i, 2 * i + 1, 2 * ((i + 1) % count), 2 * ((i + 1) % count) + 1);
            triangles.AddRange(side > 0 ? [inner, nextOuter, outer, inner, nextInner, nextOuter] : [inner, outer, nextOuter, inner, nextOuter, nextInner]);
        }
        return new Mesh
        {
            Positions = positions, Normals = [.. positions.Select(_ => Vector3.UnitY)], Uvs = [.. positions.Select(at => new Vector2(at.X, at.Z))], Parts = [[.. triangles]]
        };
    }
}
