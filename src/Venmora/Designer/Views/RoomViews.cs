using System.Numerics;
using Engine;
using Venmora.Designer.Measure;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>Views that show the whole room, whatever shape the window has.</summary>
public sealed class RoomViews(TBOrbit orbit, Appartment room)
{
    /// <summary>Room left around what is shown whole.</summary>
    const float Margin = 1.12f;

    /// <summary>Pixels that the bars take from the view's lower edge.</summary>
    const float LowerEdge = 76;

    Action? last;
    (float, float, float, float, Vector3, float?) standpointThen;

    (float, float, float, float, Vector3, float?) Standpoint =>
        (orbit.IdealDistance, orbit.OrthographicDistance, orbit.IdealYaw, orbit.IdealPitch, orbit.IdealPanOffset, orbit.zoomSlider?.Value);

    /// <summary>The window has another shape: whoever has not moved since sees the same again.</summary>
    public void FitAgain()
    {
        if (Standpoint == standpointThen) last?.Invoke();
    }

    void Remember(Action view) => (last, standpointThen) = (view, Standpoint);

    /// <summary>As one sees a room on entering it: it fills the picture.</summary>
    public void ShowUsual() => Show(whole: false);

    /// <summary>From a little above, with all of the room in sight. Before a photo that is where fitting it begins.</summary>
    public void ShowWhole()
    {
        if (orbit is { backgroundActive: true, isTopView: false, Locked: false }) orbit.BackgroundView();
        else Show(whole: true);
    }

    void Show(bool whole)
    {
        orbit.ResetView();
        if (orbit.Locked || orbit.backgroundActive) return;
        var enters = !whole && IsStraightInFront;
        if (enters) orbit.IdealPitch = 10;
        var (middle, size, reach) = RoomInView();
        // Whoever enters stands a little inside.
        var (aside, distance) = enters ? Framed(Edges([new(-size.X / 2, -0.35f * size.Z), new(size.X / 2, -0.35f * size.Z)], size.Y), reach, orbit.IdealPitch, whole: false)
            : Framed(Edges(OuterCorners(size), size.Y), reach / new Vector2(Margin, Margin * Margin), orbit.IdealPitch, whole: true);
        orbit.IdealPanOffset = middle + FromTarget + aside;
        orbit.IdealDistance = distance;
        Remember(whole ? ShowWhole : ShowUsual);
    }

    /// <summary>Where the nearest wall does not run from one side to the other, only a look from farther away shows how the room goes on.</summary>
    bool IsStraightInFront
    {
        get
        {
            if (room.walls.Count == 0) return false;
            var (least, most) = (room.walls.Aggregate(Vector3.Min), room.walls.Aggregate(Vector3.Max));
            bool HasCorner(float x) => room.walls.Any(corner => Math.Abs(corner.X - x) + Math.Abs(corner.Z - least.Z) < 0.05f);
            return HasCorner(least.X) && HasCorner(most.X);
        }
    }

    /// <summary>Where the walls meet outside, beside the room's middle.</summary>
    List<Vector2> OuterCorners(Vector3 size)
    {
        if (room.walls.Count == 0) return [new(-size.X / 2, -size.Z / 2), new(size.X / 2, size.Z / 2)];
        var middle = (room.walls.Aggregate(Vector3.Min) + room.walls.Aggregate(Vector3.Max)) / 2;
        static float Outside(float inside) => (inside + MathF.CopySign(BuiltWall.Thickness, inside)) * RoomSpace.Metre;
        return [.. room.walls.Select(corner => corner - middle).Select(corner => new Vector2(Outside(corner.X), Outside(corner.Z)))];
    }

    static Vector3[] Edges(List<Vector2> corners, float height) =>
        [.. corners.SelectMany(corner => (Vector3[])[new(corner.X, -height / 2, corner.Y), new(corner.X, height / 2, corner.Y)])];

    /// <summary>
    /// Where beside the middle a camera that looks down must aim, and from how far away, to have all points in the middle of the picture, or to
    /// have what lies between them fill the picture without losing much of it.
    /// </summary>
    static (Vector3 Aside, float Distance) Framed(Vector3[] points, Vector2 reach, float pitch, bool whole)
    {
        const float leastWidth = 0.4f, leastHeight = 0.8f;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(pitch));
        var (shift, distance) = (Vector2.Zero, 2 * points.Max(point => point.Length()));
        // What is near looks larger, so that every step changes a little for the next one.
        for (var step = 0; step < 8; step++)
        {
            var (low, high, nearest) = (new Vector2(float.MaxValue), new Vector2(float.MinValue), float.MaxValue);
            foreach (var point in points)
            {
                var depth = distance - point.Y * sin + point.Z * cos;
                var seen = (new Vector2(point.X, point.Y * cos + point.Z * sin) - shift) / depth;
                (low, high, nearest) = (Vector2.Min(low, seen), Vector2.Max(high, seen), Math.Min(nearest, depth));
            }
            shift += (low + high) / 2 * nearest;
            var share = (high - low) / 2 / reach;
            distance += nearest * ((whole ? Math.Max(share.X, share.Y) : Math.Max(Math.Min(share.X, share.Y), Math.Max(share.X * leastWidth, share.Y * leastHeight))) - 1);
        }
        return (new Vector3(shift.X, cos * shift.Y, sin * shift.Y), distance);
    }

    /// <summary>The room from above, all of it.</summary>
    public void ShowFromAbove()
    {
        orbit.TopView();
        if (orbit.Locked) return;
        var (middle, size, reach) = RoomInView();
        // What hangs on the near wall must not lie under the bars at the lower edge.
        var covered = Math.Min(0.3f, LowerEdge / orbit.Need<Camera>().PixelRect.W);
        orbit.OrthographicDistance = Math.Max(size.Z / 2 / (1 - covered), size.X / 2 * reach.Y / reach.X) * Margin;
        orbit.IdealPanOffset = middle with { X = middle.X + FromTarget.X, Z = middle.Z + FromTarget.Z - orbit.OrthographicDistance * covered };
        Remember(ShowFromAbove);
    }

    /// <summary>From what the camera turns about to the middle of a room that stands at the origin.</summary>
    Vector3 FromTarget => orbit.target.Exists() ? room.Object.Position + new Vector3(0, room.height * RoomSpace.Metre / 2, 0) - orbit.target.Position : default;

    /// <summary>The middle of the room beside its origin, its size, and half of what the camera sees at the distance 1, in world units.</summary>
    (Vector3 Middle, Vector3 Size, Vector2 Reach) RoomInView()
    {
        var camera = orbit.Need<Camera>();
        var half = MathF.Tan(float.DegreesToRadians(camera.FieldOfView) / 2);
        var reach = new Vector2(half * camera.PixelRect.Z / camera.PixelRect.W, half);
        if (room.walls.Count == 0) return (default, new Vector3(20, room.height * RoomSpace.Metre, 20), reach);
        var (least, most) = (room.walls.Aggregate(Vector3.Min), room.walls.Aggregate(Vector3.Max));
        var mean = room.walls.Aggregate(Vector3.Add) / room.walls.Count;
        return (((least + most) / 2 - mean) * RoomSpace.Metre, (most - least + new Vector3(2 * BuiltWall.Thickness, room.height, 2 * BuiltWall.Thickness)) * RoomSpace.Metre, reach);
    }
}
