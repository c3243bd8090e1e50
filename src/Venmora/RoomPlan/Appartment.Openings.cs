using Engine;

namespace Venmora.RoomPlan;

public sealed partial class Appartment : ILateUpdate
{
    int openedFor;

    // Whatever put a window up, moved, resized or took it away, and whatever made the walls anew: the walls open for what hangs on them now.
    void ILateUpdate.LateUpdate()
    {
        if (GridMode || !wallsGO.Exists()) return;
        var state = new HashCode();
        state.Add(wallsGO.PoseVersion);
        state.Add(wallsGO);
        foreach (var item in onWalls)
        {
            if (!item.needHole || gone(item)) continue;
            state.Add(item);
            state.Add(item.Object.PoseVersion);
            state.Add(item.size);
        }
        if (openedFor == state.ToHashCode()) return;
        openedFor = state.ToHashCode();
        OpenWalls();
    }

    void OpenWalls()
    {
        var holes = BuiltWalls.ToDictionary(wall => wall, _ => new List<WallOpening>());
        foreach (var item in onWalls)
            if (item.needHole && !gone(item) && PlaceOf(item) is { } place)
            {
                var size = item.Extent;
                holes[place.Wall].Add(new WallOpening(place.X - size.X / 2, place.Y - size.Y / 2, size.X, size.Y));
            }
        foreach (var (wall, openings) in holes)
            if (!wall.Openings.SequenceEqual(openings)) wall.Openings = openings;
    }
}
