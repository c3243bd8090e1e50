using System.Numerics;
using Engine;

namespace Venmora.Designer.Measure;

// One side of the selected unit at a time.
public sealed partial class MeasureLine_Snap
{
    // The neighbour at that side by which the unit would land.
    public SceneObject? LineRight() => NeighbourAt(Side.Right);
    public SceneObject? LineLeft() => NeighbourAt(Side.Left);
    public SceneObject? LineUp() => NeighbourAt(Side.Above);
    public SceneObject? LineForward() => NeighbourAt(Side.Front);

    SceneObject? NeighbourAt(Side side)
    {
        if (touch.selectedObject.OrNone() is not { } unit || !Snaps(unit) || unit.Get<BoxCollider>() is not { } box) return null;
        Find(unit);
        return offers.Select(offer => offer.Beside).FirstOrDefault(other => other?.Get<BoxCollider>() is { } its && Vector3.Dot(Vector3.Normalize(its.Middle - box.Middle), Beside.WayTo(unit, side)) > 0.7f);
    }

    // Turns the unit to the wall at which the user points, if that wall is on this side of it.
    public bool LineBack_WallAutoRotate() => TurnAt(Side.Back);
    public bool LineLeft_WallAutoRotate() => TurnAt(Side.Left);
    public bool LineRight_WallAutoRotate() => TurnAt(Side.Right);

    bool TurnAt(Side side) => touch.selectedObject.OrNone() is { } unit && Snaps(unit) && TurnToWall(unit, side);
}
