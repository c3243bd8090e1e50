using System.Numerics;
using Engine;
using Venmora.Shell;

namespace Venmora.RoomPlan;

/// <summary>
/// Moves one wall of the room across itself with the pointer; the walls beside it come along. It lies on the main camera while walls are
/// moved.
/// </summary>
public sealed class WallMovementMainCamera : Component, IUpdate
{
    /// <summary>Pixels that the wall moves at least for each unit of the world: seen head on it would hardly move at all.</summary>
    const float LeastPixels = 15;

    /// <summary>Pixels from a place where the wall has stood before at which it goes there.</summary>
    const float Catches = 6;

    float pulled,
        moved;
    bool inHand;
    Vector3 grip;

    public required Appartment Room { get; init; }

    /// <summary>The corners of earlier plans: no hand brings a wall back to the centimetre.</summary>
    public IReadOnlyList<Vector3[]> Stood { get; init; } = [];

    /// <summary>Hears the number of each wall that has moved.</summary>
    public Action<int>? Moved { get; init; }

    public SceneObject? SelectedWall { get; private set; }

    /// <summary>How far walls have been moved altogether, in metres.</summary>
    public Vector3 TotalPositionChange { get; private set; }

    public void Take(SceneObject wall, Vector3 at) => (SelectedWall, grip, pulled, moved, inHand) = (wall, at, 0, 0, true);

    void IUpdate.Update()
    {
        if (!SelectedWall.Exists())
            return;
        var input = Object.World!.Input;
        // Who presses somewhere else means something else.
        if (inHand && input.Touches is [var finger])
        {
            Pull(finger.Movement);
            inHand = finger.Phase != TouchPhase.Ended;
        }
        var keys = new Vector2(Step(input, Key.Left, Key.Right), Step(input, Key.Down, Key.Up));
        if (keys != Vector2.Zero && !input.Typing)
            Push(5 * MathF.Sign(Vector2.Dot(keys, OnScreen(SelectedWall.Forward))));
    }

    static float Step(Input input, Key less, Key more) => (input.Pressed(more) ? 1 : 0) - (input.Pressed(less) ? 1 : 0);

    void Pull(Vector2 pixels)
    {
        if (pixels == Vector2.Zero)
            return;
        var way = OnScreen(SelectedWall!.Forward);
        const float centimetres = 100 / RoomSpace.Metre;
        pulled += Vector2.Dot(pixels, way) / way.LengthSquared() * centimetres;
        var by = pulled - moved;
        // With nothing near by it goes in whole centimetres.
        var near = EarlierPlaces().Where(place => Math.Abs(place - by) < Catches / way.Length() * centimetres);
        by = near.DefaultIfEmpty(MathF.Round(by)).MinBy(place => Math.Abs(place - by));
        if (Math.Abs(by) > 0.005f)
            Push(by);
    }

    /// <summary>Where the wall has stood, in centimetres outwards from where it is.</summary>
    IEnumerable<float> EarlierPlaces()
    {
        if (!int.TryParse(SelectedWall!.Name, out var index))
            yield break;
        var (count, outwards) = (Room.Corners.Count, SelectedWall.Forward);
        foreach (var corners in Stood)
        {
            if (corners.Length != count)
                continue;
            float Away(int corner) => Vector3.Dot(corners[corner % count] - Room.Corners[corner % count], outwards) * 100;
            if (Math.Abs(Away(index) - Away(index + 1)) < 0.1f)
                yield return Away(index);
        }
    }

    /// <summary>Where a step of one unit goes in the window.</summary>
    Vector2 OnScreen(Vector3 step)
    {
        var camera = Need<Camera>();
        var (from, to) = (camera.WorldToScreen(grip), camera.WorldToScreen(grip + step));
        var way = new Vector2(to.X - from.X, to.Y - from.Y);
        if (way.Length() >= LeastPixels)
            return way;
        return new Vector2(0, Vector3.Dot(step, Object.Forward) >= 0 ? LeastPixels : -LeastPixels);
    }

    /// <summary>Moves the wall outwards by whole centimetres, unless the room would fall into itself.</summary>
    public void Push(float centimetres)
    {
        if (!SelectedWall.Exists() || !int.TryParse(SelectedWall.Name, out var index) || index >= Room.Corners.Count)
            return;
        var by = SelectedWall.Forward * (centimetres / 100);
        by = new Vector3(MathF.Round(by.X, 4), 0, MathF.Round(by.Z, 4));
        var next = (index + 1) % Room.Corners.Count;
        var corners = Room.Corners.Select(corner => corner.xz() * 100).ToArray();
        var area = BuildInsideApp.Area(corners);
        corners[index] += by.xz() * 100;
        corners[next] += by.xz() * 100;
        if (PlanCheck.Of(corners) != PlanFault.None || BuildInsideApp.Area(corners) * area <= 0)
            return;
        Room.SetWallWithVector3D(index, Room.GetWallWithVector3D(index) + by);
        Room.SetWallWithVector3D(next, Room.GetWallWithVector3D(next) + by);
        Room.FollowCorners();
        TotalPositionChange += by;
        moved += centimetres;
        grip += by * RoomSpace.Metre;
        Moved?.Invoke(index);
    }
}
