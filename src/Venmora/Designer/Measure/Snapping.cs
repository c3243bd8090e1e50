/*
 * Each frame the selected unit, while it is dragged, turns to a wall and looks for a free place
 * beside a neighbour, whose box corners go to the dimension lines. Land, reached through
 * bench.Products.Landing, makes the same search and leaves the unit at the place found. Find and
 * CornersAt test places by really moving the unit, so the earlier pose has to be given back after
 * them.
 */
using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer.Measure;

/// <summary>
/// While a kitchen unit is dragged it turns to the wall at which the user points. Near another unit a box shows the place beside that one, and
/// there it lands.
/// </summary>
public sealed class Snapping : Component, ILateUpdate
{
    /// <summary>World units from a place at which a unit lands there, and from a wall at which it turns.</summary>
    const float Near = 2, NearWall = 3;

    readonly Workbench bench;
    readonly TouchControl touch;
    readonly KitchenController kitchen;
    readonly KitchenRun run;
    readonly DimensionLines lines;
    int seen;

    public Snapping(Workbench bench, TouchControl touch, KitchenController kitchen, KitchenRun run, DimensionLines lines)
    {
        (this.bench, this.touch, this.kitchen, this.run, this.lines) = (bench, touch, kitchen, run, lines);
        bench.Products.Landing = Land;
    }

    static bool IsDragged(SceneObject unit) => unit.Get<OnWall>() is { } item ? item.dragging : unit.Get<TBDragToMove>() is { dragging: true, Y_Axis_Move: false };

    bool Snaps(SceneObject unit) => kitchen.isSnapActive && unit.Get<ObjectProperties>() is { ActivateKitchenSystem: true };

    void ILateUpdate.LateUpdate()
    {
        if (touch.selectedObject.OrNone() is not { } unit || !IsDragged(unit) || !Snaps(unit))
        {
            lines.Place = null;
            return;
        }
        if (seen == unit.PoseVersion) return;
        TurnToWall(unit);
        seen = unit.PoseVersion;
        var before = Pose.Of(unit);
        lines.Place = Find(unit) is { } place ? CornersAt(unit, place) : null;
        before.Give(unit);
        // Read again once the pose is given back, so that the tries made here do not count as a
        // new movement in the next frame.
        seen = unit.PoseVersion;
    }

    static Vector3[] CornersAt(SceneObject unit, Pose place)
    {
        place.Give(unit);
        var (box, corners) = (unit.Need<BoxCollider>(), new Vector3[8]);
        // The three bits of i choose the side on X, Y and Z: 5 gives (1, -1, 1).
        for (var i = 0; i < 8; i++)
            corners[i] = unit.PointToWorld(box.Centre + box.Size / 2 * new Vector3((i & 1) == 0 ? -1 : 1, (i & 2) == 0 ? -1 : 1, (i & 4) == 0 ? -1 : 1));
        return corners;
    }

    void Land(SceneObject unit)
    {
        if (unit != touch.selectedObject || !Snaps(unit) || unit.Get<TBDragToMove>() is { Y_Axis_Move: true }) return;
        var before = Pose.Of(unit);
        (Find(unit) ?? before).Give(unit);
        lines.Place = null;
    }

    /// <summary>The nearest free place beside another unit, if the unit is nearly there.</summary>
    Pose? Find(SceneObject unit)
    {
        var (before, at) = (Pose.Of(unit), unit.Position);
        Pose? nearest = null;
        // Falls with each better place: after one at 1.5, another at 1.8 is refused, and so is one
        // exactly 2 away.
        var least = Near;
        foreach (var other in KitchenController.RunOf(unit))
        {
            // Spares the tries for units too far off: with reaches of 3 and 4, nothing beyond 2 +
            // 3 + 4 = 9 is tried.
            if (other == unit || Vector3.Distance(other.Position, at) > Near + ReachOf(unit) + ReachOf(other)) continue;
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                KitchenRun.PositionKitchenObject(other, unit, side);
                var away = Vector3.Distance(unit.Position, at);
                // Fits is asked while the unit stands at the tried place, so the pose may only be
                // given back afterwards.
                if (away < least && run.Fits(unit, other)) (nearest, least) = (Pose.Of(unit), away);
                before.Give(unit);
            }
        }
        return nearest;
    }

    static float ReachOf(SceneObject unit) => unit.Get<BoxCollider>() is { } box ? Math.Max(box.Reach(unit.Right), box.Reach(unit.Forward)) : 0;

    void TurnToWall(SceneObject unit)
    {
        if (unit.Get<OnWall>() is not null || unit.Get<BoxCollider>() is not { } box || Camera.Main is not { } camera) return;
        // The wall under the pointer goes before the nearest one, which counts only when the ray
        // meets none.
        var wall = bench.Room.WallOn(camera.ScreenRay(unit.World!.Input.Pointer)) is { } pointed ? pointed.Wall : bench.Room.NearestWall(box.Middle)?.Wall;
        if (wall is null) return;
        var inwards = -wall.Object.Forward;
        // From the wall's plane to the near face of the box: a middle 5 away with a reach of 2
        // leaves 3, which still turns the unit.
        float Gap(Vector3 way, Vector3 onWall) => Vector3.Dot(box.Middle - onWall, way) - box.Reach(way);
        // A cosine above 0.999 is less than about 2.6 degrees off, which counts as facing the room
        // already.
        if (Gap(inwards, wall.Object.Position) > NearWall || Vector3.Dot(unit.Forward, inwards) > 0.999f) return;
        var before = Pose.Of(unit);
        Beside.Face(unit, inwards);
        if (!Standing.KeepOffWalls(unit) || !Standing.IsInside(unit, bench.Room)) before.Give(unit);
    }
}
