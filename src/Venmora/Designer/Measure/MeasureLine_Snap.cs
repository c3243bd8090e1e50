using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer.Measure;

/// <summary>
/// While a kitchen unit is dragged it turns to the wall at which the user points. Near another unit, or near the end of the wall, a box
/// shows the place there, and there it lands.
/// </summary>
public sealed class MeasureLine_Snap : Component, ILateUpdate
{
    /// <summary>World units from a place at which a unit lands there, and from a wall at which it turns.</summary>
    const float Near = 2,
        NearWall = 3;

    readonly Workbench bench;
    readonly TouchControl touch;
    readonly KitchenController kitchen;
    readonly KitchenRun run;
    readonly DimensionLines lines;
    readonly List<(float Away, Pose Place, SceneObject? Beside)> offers = [];
    int seen;

    public MeasureLine_Snap(Workbench bench, TouchControl touch, KitchenController kitchen, KitchenRun run, DimensionLines lines)
    {
        (this.bench, this.touch, this.kitchen, this.run, this.lines) = (bench, touch, kitchen, run, lines);
        bench.Products.Landing = Land;
    }

    static bool IsDragged(SceneObject unit) => unit.Get<OnWall>()?.dragging ?? unit.Get<TBDragToMove>() is { dragging: true };

    static bool GoesUpright(SceneObject unit) => unit.Get<TBDragToMove>() is { Y_Axis_Move: true };

    bool Snaps(SceneObject unit) => kitchen.isSnapActive && unit.Get<ObjectProperties>() is { ActivateKitchenSystem: true };

    void ILateUpdate.LateUpdate()
    {
        if (touch.selectedObject.OrNone() is not { } unit || !IsDragged(unit) || !Snaps(unit))
        {
            lines.Place = null;
            return;
        }
        if (seen == unit.PoseVersion)
            return;
        if (!GoesUpright(unit))
            TurnToWall(unit);
        seen = unit.PoseVersion;
        var before = Pose.Of(unit);
        lines.Place = Find(unit) is { } place ? CornersAt(unit, place) : null;
        before.Give(unit);
        seen = unit.PoseVersion;
    }

    static Vector3[] CornersAt(SceneObject unit, Pose place)
    {
        place.Give(unit);
        var (box, corners) = (unit.Need<BoxCollider>(), new Vector3[8]);
        for (var i = 0; i < 8; i++)
            corners[i] = unit.PointToWorld(
                box.Centre + box.Size / 2 * new Vector3((i & 1) == 0 ? -1 : 1, (i & 2) == 0 ? -1 : 1, (i & 4) == 0 ? -1 : 1)
            );
        return corners;
    }

    void Land(SceneObject unit)
    {
        if (unit != touch.selectedObject || !Snaps(unit))
            return;
        var before = Pose.Of(unit);
        (Find(unit) ?? before).Give(unit);
        lines.Place = null;
    }

    /// <summary>A new unit stands or hangs beside others as soon as it is near them.</summary>
    internal void Attract(SceneObject unit)
    {
        if (Snaps(unit) && Find(unit) is { } place)
            place.Give(unit);
    }

    static readonly Side[] stacked = [Side.Above, Side.Below],
        aroundFloorUnits = [Side.Front, Side.Back];

    /// <summary>The nearest free place against another unit or at the wall's end, if the unit is nearly there.</summary>
    Pose? Find(SceneObject unit)
    {
        if (unit.Get<BoxCollider>() is not { } box)
            return null;
        var (before, at, middle) = (Pose.Of(unit), unit.Position, box.Middle);
        var (hangs, upright) = (unit.Get<OnWall>() is not null, GoesUpright(unit));
        var half = box.Size * Vector3.Abs(unit.WorldScale) / 2;
        offers.Clear();
        void Offer(SceneObject? other)
        {
            var away = Vector3.Distance(unit.Position, at);
            if (away < Near)
                offers.Add((away, Pose.Of(unit), other));
        }

        // Most of a large kitchen is left out by this alone.
        bool IsFar(SceneObject other)
        {
            if (other.Get<BoxCollider>() is not { } its)
                return true;
            var (size, apart) = (its.Size * other.LocalScale, (other.LocalPosition - before.Position) with { Y = 0 });
            return apart.Length() * RoomSpace.Metre > Near + half.X + half.Z + (Math.Abs(size.X) + Math.Abs(size.Z)) / 2 * RoomSpace.Metre;
        }

        // Moving the unit, with all its parts, costs more than all else: it goes only to places that are near.
        bool IsNear(SceneObject other, Vector3 way, Vector3 front)
        {
            var its = other.Need<BoxCollider>();
            var ahead = Math.Abs(Vector3.Dot(way, front)) > 0.5f;
            var place =
                its.Middle
                + way
                    * (
                        its.Reach(way)
                        + (
                            ahead ? half.Z
                            : way.Y != 0 ? half.Y
                            : half.X
                        )
                    );
            if (!ahead)
                place += front * (half.Z - its.Reach(front));
            var apart = place - middle;
            // Those that are side by side are in line at one edge, some of them at none.
            if (way.Y == 0)
                apart.Y = 0;
            return apart.LengthSquared() < Near * Near;
        }

        foreach (var other in KitchenController.RunOf(unit))
        {
            if (other == unit || IsFar(other))
                continue;
            var (front, right) = (Beside.FrontOf(other), Beside.WayTo(other, Side.Right));
            var corner = other.Get<ObjectProperties>()!.objectType == ObjectType.Corner;
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                if (upright || !corner && !IsNear(other, right * side * (hangs ? 1 : -1), front))
                    continue;
                KitchenRun.PositionKitchenObject(other, unit, side);
                Offer(other);
            }
            foreach (var side in hangs || upright ? stacked : aroundFloorUnits)
                Try(side, other, front);
        }
        // Cabinets on the wall go beside tall units too, in line at the upper edge.
        if (hangs)
            foreach (var other in kitchen.UnderKitchenObjects.Where(other => !IsFar(other)))
            foreach (var side in (ReadOnlySpan<Side>)[Side.Left, Side.Right])
                Try(side, other, Beside.FrontOf(other));
        before.Give(unit);
        if (!upright && run.GoToEnd(unit))
            Offer(null);

        // Whether there is room is asked of the nearest ones first.
        offers.Sort(static (one, other) => one.Away.CompareTo(other.Away));
        Pose? found = null;
        foreach (var (_, place, other) in offers)
        {
            place.Give(unit);
            if (other is not null && !run.Fits(unit, other))
                continue;
            found = Pose.Of(unit);
            break;
        }
        before.Give(unit);
        return found;

        void Try(Side side, SceneObject other, Vector3 front)
        {
            if (!IsNear(other, Beside.WayTo(other, side), front))
                return;
            Beside.Put(unit, side, other);
            Offer(other);
        }
    }

    internal bool TurnToWall(SceneObject unit)
    {
        if (unit.Get<OnWall>() is not null || unit.Get<BoxCollider>() is not { } box || Camera.Main is not { } camera)
            return false;
        var wall = bench.Room.WallOn(camera.ScreenRay(unit.World!.Input.Pointer)) is { } pointed
            ? pointed.Wall
            : bench.Room.NearestWall(box.Middle)?.Wall;
        if (wall is null)
            return false;
        var inwards = -wall.Object.Forward;
        float Gap(Vector3 way, Vector3 onWall) => Vector3.Dot(box.Middle - onWall, way) - box.Reach(way);
        if (Gap(inwards, wall.Object.Position) > NearWall || Vector3.Dot(unit.Forward, inwards) > 0.999f)
            return false;
        var before = Pose.Of(unit);
        Beside.Face(unit, inwards);
        if (Standing.KeepOffWalls(unit) && Standing.IsInside(unit, bench.Room))
            return true;
        before.Give(unit);
        return false;
    }
}
