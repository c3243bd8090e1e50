using System.Numerics;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>How much of a room's floor its walls leave in sight, and from where.</summary>
/// <param name="outline">Where the walls meet, in metres.</param>
/// <param name="tall">What one cannot look over: its nearer left and its farther right corner, in metres beside the room's middle.</param>
sealed class FloorInSight(IReadOnlyList<Vector3> outline, float height, (Vector2 Near, Vector2 Far)[] tall)
{
    /// <summary>How high such furniture is, in metres.</summary>
    const float Tall = 2.2f;

    readonly Vector2[] corners = [.. outline.Select(Extns.xz)];

    /// <summary>1 or −1: which way the corners run round the floor.</summary>
    readonly int turns = BuildInsideApp.Area([.. outline.Select(Extns.xz)]) > 0 ? 1 : -1;

    /// <summary>Points all over the free floor, which are looked for from each side.</summary>
    Vector2[] Places => field ??= [.. FindPlaces()];

    /// <summary>The share of the floor that may stay hidden before a room is looked at from another side than its plan.</summary>
    const float Unseen = 0.03f;

    /// <summary>
    /// From where walls and tall furniture hide least of the floor. Walls with their back to the camera are not drawn; each of the others
    /// hides a strip behind it, as long as its height throws it.
    /// </summary>
    /// <param name="pitch">How far down one looks.</param>
    public float ClearestYaw(float pitch)
    {
        var (best, found) = (float.MaxValue, 0f);
        // From the front, as the plan is drawn, unless a good part of the floor can be seen from elsewhere only.
        foreach (var yaw in (float[])[-24, 24, -36, 36, 0, -66, 66, -90, 90, 156, -156, 180])
        {
            if (Math.Abs(yaw) > 60 && best <= Unseen)
                break;
            var hidden = HiddenFrom(yaw, pitch);
            if (hidden < best - 0.01f)
                (best, found) = (hidden, yaw);
        }
        return found;
    }

    /// <summary>The share of the floor that cannot be seen from there.</summary>
    public float HiddenFrom(float yaw, float pitch)
    {
        if (corners.Length == 0)
            return 0;
        var (least, most) = (corners.Aggregate(Vector2.Min), corners.Aggregate(Vector2.Max));
        var away = Vector2.Distance(least, most);
        var (down, level) = MathF.SinCos(float.DegreesToRadians(pitch));
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(yaw));
        var (middle, rise) = ((least + most) / 2, away * down + height / 2);
        var eye = middle - new Vector2(sin, cos) * away * level;
        var hidden = 0f;
        foreach (var at in Places)
        {
            var way = (eye - at) / rise;
            // Only the part of the way to the eye counts that lies below their upper edge.
            if (IsHidden(at, way * height) || IsBehind(at - middle, way * Tall))
                hidden++;
        }
        return hidden / Math.Max(Places.Length, 1);
    }

    IEnumerable<Vector2> FindPlaces()
    {
        var (least, most) = (corners.Aggregate(Vector2.Min), corners.Aggregate(Vector2.Max));
        for (var x = 0.5f; x < 24; x++)
        for (var z = 0.5f; z < 24; z++)
        {
            var at = least + (most - least) * new Vector2(x, z) / 24;
            if (Appartment.IsWithin(outline, new Vector3(at.X, 0, at.Y)) && !tall.Any(piece => IsBelow(at - (least + most) / 2, piece)))
                yield return at;
        }
    }

    /// <summary>Whether tall furniture stands in the way.</summary>
    bool IsBehind(Vector2 at, Vector2 way)
    {
        foreach (var piece in tall)
            if (Crosses(at, way, piece))
                return true;
        return false;
    }

    static bool IsBelow(Vector2 at, (Vector2 Near, Vector2 Far) piece) => Vector2.Clamp(at, piece.Near, piece.Far) == at;

    /// <summary>Whether a way that begins outside a piece of furniture leads through it.</summary>
    static bool Crosses(Vector2 at, Vector2 way, (Vector2 Near, Vector2 Far) piece)
    {
        var (one, other) = ((piece.Near - at) / way, (piece.Far - at) / way);
        var (enters, leaves) = (Vector2.Min(one, other), Vector2.Max(one, other));
        var (first, last) = (Math.Max(enters.X, enters.Y), Math.Min(leaves.X, leaves.Y));
        return first > 0 && first < 1 && first < last;
    }

    /// <summary>Whether no wall stands between the eye and points of the room; both lie beside its middle, in world units.</summary>
    public bool IsInSight(Vector3[] points, float x, float z)
    {
        var middle = (corners.Aggregate(Vector2.Min) + corners.Aggregate(Vector2.Max)) / 2;
        Vector2 At(float x, float z) => middle + new Vector2(x, z) / RoomSpace.Metre;
        return !points.Any(point => IsHidden(At(point.X, point.Z), At(x, z) - At(point.X, point.Z)));
    }

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    /// <summary>Whether the room goes on around a corner that juts into it. Pillars and chimneys do not count.</summary>
    public bool TurnsCorners
    {
        get
        {
            const float wall = 1;
            for (var i = 0; i < corners.Length; i++)
            {
                var before = corners[(i + 1) % corners.Length] - corners[i];
                var after = corners[(i + 2) % corners.Length] - corners[(i + 1) % corners.Length];
                if (
                    before.Length() >= wall
                    && after.Length() >= wall
                    && Cross(before, after) * turns < -0.1f * before.Length() * after.Length()
                )
                    return true;
            }
            return false;
        }
    }

    /// <summary>Whether a wall stands in the way that leads from a place on the floor to the eye.</summary>
    bool IsHidden(Vector2 at, Vector2 way)
    {
        for (var i = 0; i < corners.Length; i++)
        {
            var (from, along) = (corners[i], corners[(i + 1) % corners.Length] - corners[i]);
            var turn = Cross(way, along);
            if (Math.Abs(turn) < 1e-5f)
                continue;
            var (far, share) = (Cross(from - at, along) / turn, Cross(from - at, way) / turn);
            // The way out of the room passes the back of a wall last; on its way in again it meets a face.
            if (far is > 0.001f and < 1 && share is >= 0 and <= 1 && turn * turns < 0)
                return true;
        }
        return false;
    }

    /// <summary>
    /// Where the nearest wall does not run from one side to the other, only a look from farther away shows how the room goes on.
    /// </summary>
    public bool IsStraightInFront
    {
        get
        {
            if (corners.Length == 0)
                return false;
            var (least, most) = (corners.Aggregate(Vector2.Min), corners.Aggregate(Vector2.Max));
            bool IsAt(Vector2 corner, float x) => Math.Abs(corner.X - x) + Math.Abs(corner.Y - least.Y) < 0.05f;
            // In one piece: the two arms of a U are no wall.
            for (var i = 0; i < corners.Length; i++)
            {
                var (from, to) = (corners[i], corners[(i + 1) % corners.Length]);
                if (IsAt(from, least.X) && IsAt(to, most.X) || IsAt(from, most.X) && IsAt(to, least.X))
                    return true;
            }
            return false;
        }
    }
}
