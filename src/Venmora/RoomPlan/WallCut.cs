using System.Numerics;
using Engine;

namespace Venmora.RoomPlan;

/// <summary>
/// Shows how thick the walls are: a flat band above them, and their ends beside a wall that the eye passes from behind. From below, the band
/// would look like a brim, so it is seen from above only.
/// </summary>
public sealed class WallCut : Component, ILateUpdate
{
    Vector2[] outline = [];
    float height;
    ulong seen;

    /// <summary>Takes the walls' inner faces in metres, x to the right and z ahead. This object lies at their upper edge.</summary>
    public void Follow(Vector2[] outline, float height)
    {
        (this.outline, this.height) = (outline, height);
        seen = WallsInSight();
        Need<MeshRenderer>().Mesh = Make(outline, BuiltWall.Thickness, height, seen);
    }

    void ILateUpdate.LateUpdate()
    {
        if (outline.Length < 3 || WallsInSight() is var now && now == seen) return;
        seen = now;
        Need<MeshRenderer>().Mesh = Make(outline, BuiltWall.Thickness, height, seen);
    }

    /// <summary>The walls whose inner face is turned to the camera, a bit for each.</summary>
    ulong WallsInSight()
    {
        if (Camera.Main is not { Parallel: false } camera) return 0;
        var at = Object.PointToLocal(camera.Object.Position);
        var side = Side(outline);
        var walls = 0ul;
        for (var i = 0; i < Math.Min(outline.Length, 64); i++)
            if (Vector2.Dot(new Vector2(at.X, at.Z) - outline[i], Outwards(outline, i, side)) < 0) walls |= 1ul << i;
        return walls;
    }

    // Outwards is to the right of a wall's direction in outlines that run counterclockwise.
    static int Side(Vector2[] outline) => BuildInsideApp.Area(outline) > 0 ? 1 : -1;

    static Vector2 Way(Vector2[] outline, int wall)
    {
        var way = outline[(wall + 1) % outline.Length] - outline[wall];
        return way == Vector2.Zero ? way : Vector2.Normalize(way);
    }

    static Vector2 Outwards(Vector2[] outline, int wall, int side) => Way(outline, wall) is var way ? new Vector2(way.Y, -way.X) * side : default;

    static Mesh Make(Vector2[] outline, float thickness, float height, ulong seen)
    {
        var count = outline.Length;
        if (count < 3) return new Mesh();
        var side = Side(outline);
        List<Vector3> positions = [], normals = [];
        List<int> triangles = [];
        for (var i = 0; i < count; i++)
        {
            var (before, after) = (Outwards(outline, (i + count - 1) % count, side), Outwards(outline, i, side));
            // Sharp corners would reach far out.
            var corner = outline[i] + (before + after) / Math.Max(1 + Vector2.Dot(before, after), 0.4f) * thickness;
            positions.AddRange([new Vector3(outline[i].X, 0, outline[i].Y), new Vector3(corner.X, 0, corner.Y)]);
            normals.AddRange([Vector3.UnitY, Vector3.UnitY]);
            var (inner, outer, nextInner, nextOuter) = (2 * i, 2 * i + 1, 2 * ((i + 1) % count), 2 * ((i + 1) % count) + 1);
            triangles.AddRange(side > 0 ? [inner, nextOuter, outer, inner, nextInner, nextOuter] : [inner, outer, nextOuter, inner, nextOuter, nextInner]);
        }
        for (var i = 0; i < count; i++)
        {
            var last = (i + count - 1) % count;
            bool IsSeen(int wall) => (seen >> wall & 1) == 1;
            if (IsSeen(last) == IsSeen(i)) continue;
            var (kept, passed, away) = IsSeen(i) ? (i, last, Way(outline, last)) : (last, i, -Way(outline, i));
            // Where the room turns around a corner, the end lies inside the next wall.
            if (Vector2.Dot(away, Outwards(outline, kept, side)) is var sine && sine > 0.4f) AddEnd(outline[i], away * thickness / sine, Outwards(outline, passed, side));
        }
        return new Mesh { Positions = [.. positions], Normals = [.. normals], Uvs = [.. positions.Select(at => new Vector2(at.X, at.Z))], Parts = [[.. triangles]] };

        void AddEnd(Vector2 from, Vector2 aside, Vector2 towards)
        {
            if (Vector2.Dot(new Vector2(aside.Y, -aside.X), towards) < 0) (from, aside) = (from + aside, -aside);
            var first = positions.Count;
            var to = from + aside;
            positions.AddRange([new(from.X, -height, from.Y), new(from.X, 0, from.Y), new(to.X, 0, to.Y), new(to.X, -height, to.Y)]);
            for (var i = 0; i < 4; i++) normals.Add(new Vector3(towards.X, 0, towards.Y));
            triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
    }
}
