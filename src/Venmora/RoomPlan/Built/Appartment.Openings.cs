using Engine;

namespace Venmora.RoomPlan;

public sealed partial class Appartment : ILateUpdate
{
    int openedFor;
    Material[]? dressedAs;

    // Whatever put a window up, moved, resized or took it away, and whatever made the walls anew: the walls open for what hangs on them
    // now.
    void ILateUpdate.LateUpdate()
    {
        if (!wallsGO.Exists())
            return;
        var state = new HashCode();
        state.Add(wallsGO.PoseVersion);
        state.Add(wallsGO);
        // They count from a wall's end, which moves with the wall beside it.
        if (GridMode)
            foreach (var corner in Corners)
                state.Add(corner);
        foreach (var item in onWalls)
        {
            if (!item.needHole || gone(item))
                continue;
            state.Add(item);
            state.Add(item.Object.PoseVersion);
            state.Add(item.size);
        }
        var floorLook = floor.Exists() ? floor.Need<MeshRenderer>().SharedMaterials : [];
        if (openedFor == state.ToHashCode() && ReferenceEquals(dressedAs, floorLook))
            return;
        (openedFor, dressedAs) = (state.ToHashCode(), floorLook);
        OpenWalls();
        foreach (var wall in BuiltWalls)
            wall.DressThresholds(floorLook);
    }

    void OpenWalls()
    {
        var holes = BuiltWalls.ToDictionary(wall => wall, _ => new List<WallOpening>());
        foreach (var item in onWalls)
            if (item.needHole && !gone(item) && PlaceOf(item) is { } place)
            {
                var size = item.Extent;
                holes[place.Wall]
                    .Add(new WallOpening(place.X - size.X / 2, place.Y - size.Y / 2, size.X, size.Y) { Indoors = item.leadsIndoors });
            }
        foreach (var (wall, openings) in holes)
            if (!wall.Openings.SequenceEqual(openings))
                wall.Openings = openings;
    }
}
