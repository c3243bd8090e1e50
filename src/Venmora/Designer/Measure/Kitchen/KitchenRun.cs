using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer.Measure;

/// <summary>
/// Puts the units of a kitchen side by side: along the wall, round the corner, up to the last centimetre. Sides are those that somebody
/// sees who stands in the room before the kitchen.
/// </summary>
public sealed class KitchenRun(Workbench bench, KitchenController kitchen)
{
    /// <summary>Metres that a kitchen built by hand may be too long, and how close to a wall's end the first unit goes into it.</summary>
    const float Tolerance = 0.005f,
        NearEnd = 0.15f;

    /// <summary>How far from a corner its cabinet goes into it, and from a wall a unit goes to it, in metres.</summary>
    const float NearCorner = 1.5f,
        NearWall = 0.05f;

    /// <summary>Metres from a stove to a hood that is not made for walls.</summary>
    const float AboveStove = 0.6f;

    /// <summary>World units by which a unit reaches into the point where its neighbour would be.</summary>
    const float Inside = 0.25f;

    /// <summary>There is a run that a card's unit goes on with.</summary>
    public bool GoesOn(ObjectProperties card) =>
        card.ActivateKitchenSystem
        && (
            IsUpper(card)
                ? kitchen.UpperKitchenObjects.Count > 0 || kitchen.UnderKitchenObjects.Count > 0
                : kitchen.UnderKitchenObjects.Count > 0
        );

    static bool IsUpper(ObjectProperties card) => card.kumasAtilabilir9_KumasIsımleri == "D";

    /// <summary>Puts a new unit where its run goes on. False when that place is taken, or the wall ends there.</summary>
    public bool Join(SceneObject unit)
    {
        var record = unit.Need<ObjectProperties>();
        var stands = record is OnWall hanging ? Hang(hanging) : Stand(unit);
        if (stands)
            Dress(unit);
        return stands;
    }

    bool Hang(OnWall item)
    {
        var under = kitchen.UnderKitchenObjects;
        if (StoveFor(item.Object) is { } stove)
            return HangOver(stove, item, exactly: true);
        if (kitchen.UpperKitchenObjects.Any(unit => unit != item.Object))
            return PositionKitchenObject(kitchen.UpperKitchenObjects, item.Object);
        return (
                under.FirstOrDefault(unit => KindOf(unit) == ObjectType.Sink) ?? under.LastOrDefault(unit => KindOf(unit) != ObjectType.Fan)
            )
                is { } below
            && HangOver(below, item, exactly: false);
    }

    /// <summary>Not every hood is made for walls. One over its stove is in nobody's way.</summary>
    bool Stand(SceneObject unit)
    {
        if (StoveFor(unit) is not { } stove)
            return PositionKitchenObject([.. kitchen.UnderKitchenObjects.Where(other => other.LocalPosition.Y < AboveStove)], unit);
        Beside.Put(unit, Designer.Side.Above, stove, AboveStove * RoomSpace.Metre);
        // It may be deeper than the stove.
        return Standing.KeepOffWalls(unit) && Fits(unit, stove);
    }

    SceneObject? StoveFor(SceneObject hood) =>
        KindOf(hood) == ObjectType.Fan
            ? kitchen.UnderKitchenObjects.FirstOrDefault(unit => KindOf(unit) == ObjectType.Stove && !HasHood(unit, except: hood))
            : null;

    bool HasHood(SceneObject stove, SceneObject except) =>
        kitchen
            .UpperKitchenObjects.Concat(kitchen.UnderKitchenObjects)
            .Any(unit =>
                unit != except
                && KindOf(unit) == ObjectType.Fan
                && Vector3.Distance(unit.Position with { Y = 0 }, stove.Position with { Y = 0 }) < 0.5f * RoomSpace.Metre
            );

    /// <summary>Hangs something over a unit, at its usual height.</summary>
    /// <param name="exactly">Else it may go aside, to the nearest free place on that wall.</param>
    bool HangOver(SceneObject below, OnWall item, bool exactly)
    {
        var back = below.Position - below.Forward * (below.Get<BoxCollider>()?.Reach(below.Forward) ?? 0);
        if (
            bench.Room.NearestWall(back with { Y = item.UsualHeight }) is not { } wish
            || bench.Room.FreePlace(item, wish, clear: true) is not { } free
        )
            return false;
        if (exactly && Math.Abs(free.X - wish.X) > Tolerance)
            return false;
        return item.HangAt(free);
    }

    static ObjectType KindOf(SceneObject unit) => unit.Get<ObjectProperties>()?.objectType ?? default;

    /// <summary>1 for the right and −1 for the left, seen from the room.</summary>
    int Side => kitchen.isPlaceRight ? -1 : 1;

    /// <summary>Goes from the unit that joined last to the free end of the run.</summary>
    bool PositionKitchenObject(IReadOnlyList<SceneObject> run, SceneObject unit)
    {
        var (side, seen) = (Side, new HashSet<SceneObject> { unit });
        if (run.LastOrDefault(other => other != unit) is not { } last)
            return false;
        // A new corner cabinet has its closed side to the left; at the right end it needs the other one.
        if (KindOf(unit) == ObjectType.Corner && side > 0 != unit.LocalScale.X < 0)
            ProductSize.MirrorGivenObject(unit);
        while (seen.Add(last))
        {
            PositionKitchenObject(last, unit, side);
            if (Neighbour(run, unit, last) is not { } next)
                return Fits(unit, last);
            last = next;
        }
        return false;
    }

    /// <summary>To the right of somebody who looks at the unit's front.</summary>
    static Vector3 RightOf(SceneObject unit) =>
        Vector3.Cross(Beside.FrontOf(unit), Vector3.UnitY) is var way && way.LengthSquared() > 0 ? Vector3.Normalize(way) : Vector3.UnitX;

    /// <summary>Puts a unit flush beside another one; past a corner cabinet it goes on along the next wall.</summary>
    public static void PositionKitchenObject(SceneObject other, SceneObject unit, int side)
    {
        var (front, way) = (Beside.FrontOf(other), RightOf(other) * side);
        var round = KindOf(other) == ObjectType.Corner && other.LocalScale.X < 0 == side > 0;
        Beside.Face(unit, round ? -way : front);
        // Flush with the side that it goes on from, and with the wall behind it.
        Beside.Set(unit, other, round ? front : way, 1);
        Beside.Set(unit, other, round ? way : -front, -1);
        if (unit.Get<OnWall>() is not { } hanging)
            return;
        // Upper edges are in line. Hoods have heights of their own.
        if (KindOf(unit) == ObjectType.Fan || KindOf(other) == ObjectType.Fan)
            unit.Position = unit.Position with { Y = hanging.UsualHeight };
        else
            Beside.Set(unit, other, Vector3.UnitY, -1);
    }

    /// <summary>The unit that stands already where a new one would begin.</summary>
    static SceneObject? Neighbour(IReadOnlyList<SceneObject> run, SceneObject unit, SceneObject beside)
    {
        var (box, its) = (unit.Need<BoxCollider>(), beside.Need<BoxCollider>());
        var right = RightOf(unit);
        var back = Vector3.Dot(its.Middle - box.Middle, right) < 0 ? -right : right;
        var at = box.Middle + back * (box.Reach(back) - Inside);
        at.Y = EdgeInLine(unit, box);
        return run.FirstOrDefault(other =>
            other != unit
            && other != beside
            && other.Get<BoxCollider>() is { } taken
            && Vector3.Distance(taken.ClosestPoint(at), at) < 0.01f
        );
    }

    /// <summary>
    /// The way to the neighbour that a unit touches, or to the end of its wall. There it stays when it gets another width.
    /// </summary>
    public static Vector3? HeldTowards(SceneObject unit, Appartment room)
    {
        if (unit.Get<ObjectProperties>() is not { ActivateKitchenSystem: true } || unit.Get<BoxCollider>() is not { } box)
            return null;
        var (right, run) = (RightOf(unit), KitchenController.RunOf(unit));
        Vector3[] ways = [-right, right];
        bool Touches(Vector3 way) =>
            run.Any(other =>
                other != unit && other.Get<BoxCollider>() is { } its && Vector3.Distance(its.ClosestPoint(Beyond(way)), Beyond(way)) < 0.01f
            );
        return ways.Where(Touches).Concat(ways.Where(way => !room.Contains(Beyond(way)))).Cast<Vector3?>().FirstOrDefault();

        Vector3 Beyond(Vector3 way) => (box.Middle + way * (box.Reach(way) + Inside)) with { Y = EdgeInLine(unit, box) };
    }

    /// <summary>A height at which units that are side by side have something, however high they are.</summary>
    static float EdgeInLine(SceneObject unit, BoxCollider box) =>
        unit.Get<OnWall>() is null ? unit.Position.Y + Inside : box.Middle.Y + box.Reach(Vector3.UnitY) - Inside;

    /// <summary>Whether a unit that was put beside another one has room there.</summary>
    public bool Fits(SceneObject unit, SceneObject beside)
    {
        var room = bench.Room;
        if (unit.Get<OnWall>() is { } item)
            return room.PlaceOf(item) is { } place && item.HangExactly(place, clear: true, Tolerance);
        if (Standing.Met(unit) is not null || Standing.MeetsCabinet(unit) || room.IsBeforeOpening(unit))
            return false;
        if (Standing.IsInside(unit, room))
            return true;
        // Millimetres that a unit moved by hand has left open are made up for here.
        var back = Vector3.Dot(beside.Position - unit.Position, RightOf(unit)) < 0 ? -RightOf(unit) : RightOf(unit);
        for (var moved = 0f; moved < Tolerance; moved += 0.001f)
        {
            unit.Position += back * 0.001f * RoomSpace.Metre;
            if (Standing.IsInside(unit, room))
                return true;
        }
        return false;
    }

    /// <summary>
    /// The first unit, or one that was dropped, stands flush at its wall, and in the corner or at the wall's end when it was put near
    /// there.
    /// </summary>
    public void Settle(SceneObject unit)
    {
        if (unit.Get<ObjectProperties>() is not { ActivateKitchenSystem: true })
            return;
        Dress(unit);
        if (
            unit.Get<OnWall>() is { objectType: ObjectType.Corner } item
            && bench.Room.PlaceOf(item) is { } hangs
            && EndNear(hangs, item.Extent.X / 2) is { } end
            && IsRight(hangs, end) != unit.LocalScale.X < 0
        )
            ProductSize.MirrorGivenObject(unit);
        GoToEnd(unit, along: unit.Get<OnWall>() is null);
    }

    /// <summary>Puts a unit flush in the corner, or at the end of its wall, if it is nearly there.</summary>
    /// <param name="along">Where no end is near, it stands flush at the wall all the same.</param>
    public bool GoToEnd(SceneObject unit, bool along = false)
    {
        if (unit.Get<BoxCollider>() is not { } box)
            return false;
        var (room, before, corner) = (bench.Room, Pose.Of(unit), KindOf(unit) == ObjectType.Corner);
        bool? free = null;
        if (unit.Get<OnWall>() is { } item)
            return room.PlaceOf(item) is { } hangs
                && (corner ? InCorner(unit, hangs.Wall).X : EndNear(hangs, item.Extent.X / 2)) is { } place
                && Math.Abs(place - hangs.X) < NearEnd
                && item.HangExactly(hangs with { X = place }, clear: true);
        if (corner)
            return CornersFor(unit, room).Any(Stand);
        var front = Beside.FrontOf(unit);
        if (
            room.NearestWall(box.Middle - front * box.Reach(front)) is not { } back
            || Vector3.Dot(-back.Wall.Object.Forward, front) < 0.999f
        )
            return false;
        if (
            Math.Abs(Vector3.Dot(box.Middle - back.Wall.Object.Position, front) - box.Reach(front))
            > (along ? NearWall : NearEnd) * RoomSpace.Metre
        )
            return false;
        var near = EndNear(back, box.Reach(RightOf(unit)) / RoomSpace.Metre);
        return (near is not null || along) && Stand(back with { X = near ?? back.X });

        bool Stand(WallPlace place)
        {
            var inwards = -place.Wall.Object.Forward;
            free ??= Standing.Met(unit) is null;
            Beside.Face(unit, inwards);
            var wanted = place.Point + inwards * box.Reach(inwards);
            unit.Position += (wanted - box.Middle) with { Y = 0 };
            if (Standing.IsInside(unit, room) && (free == false || Standing.Met(unit) is null))
                return true;
            before.Give(unit);
            return false;
        }
    }

    /// <summary>
    /// Where a corner cabinet that stands on the floor goes, on the wall to which it has its back: the nearest corner first.
    /// </summary>
    public static IEnumerable<WallPlace> CornersFor(SceneObject unit, Appartment room)
    {
        var (at, mirrored) = (unit.Position, unit.LocalScale.X < 0);
        var ends =
            from wall in room.Walls
            let end = new WallPlace(wall, mirrored ? wall.Length : 0, 0)
            orderby Vector3.Distance(end.Point, at)
            select end;
        return ends.TakeWhile(end => Vector3.Distance(end.Point with { Y = at.Y }, at) < NearCorner * RoomSpace.Metre)
            .Select(end => InCorner(unit, end.Wall));
    }

    /// <summary>Where a corner cabinet is flush in its corner: at the left end of a wall, a mirrored one at the right.</summary>
    public static WallPlace InCorner(SceneObject unit, BuiltWall wall)
    {
        var half = (unit.Get<OnWall>()?.Extent.X ?? unit.Need<BoxCollider>().Size.X * Math.Abs(unit.LocalScale.X)) / 2;
        return new WallPlace(wall, unit.LocalScale.X < 0 ? wall.Length - half : half, 0);
    }

    /// <summary>Where a unit is flush with the end of its wall, if it is nearly there.</summary>
    static float? EndNear(WallPlace place, float half) =>
        place.X - half < NearEnd ? half
        : place.Wall.Length - place.X - half < NearEnd ? place.Wall.Length - half
        : null;

    static bool IsRight(WallPlace place, float end) => end > place.Wall.Length / 2;

    /// <summary>A unit has come with a texture of its run.</summary>
    public event Action<IReadOnlyList<SceneObject>, TextureProperties>? Dressed;

    /// <summary>Now that it is known what a new unit costs: it costs so with the look of its run.</summary>
    public void TakePrices(SceneObject unit)
    {
        if (
            unit.Get<ObjectProperties>() is not { ActivateKitchenSystem: true } record
            || Repository.CurrentOrNone?.VenmoraTextureLibraryTree is not { } textures
        )
            return;
        var parts = unit.All<MeshRenderer>(hiddenToo: true)
            .Select(part => part.Object)
            .Where(part => KitchenController.SharesLook(part) && part.Get<MaterialChanged>() is { Changed: true });
        record.TakePriceOfParts();
        foreach (var worn in parts.GroupBy(part => part.Need<MaterialChanged>().materialURL))
        {
            if (textures.findTextureNodeURL(worn.Key)?.Node is not { } node)
                continue;
            var texture = TextureProperties.Of(node);
            Dressed?.Invoke([.. worn], texture);
        }
    }

    /// <summary>A new unit wears what its run does.</summary>
    void Dress(SceneObject unit)
    {
        var others = KitchenController.RunOf(unit).Where(other => other != unit).Reverse().ToArray();
        var alike = unit.All<MeshRenderer>(hiddenToo: true)
            .Where(part => KitchenController.SharesLook(part.Object))
            .GroupBy(part => Surfaces.KindOf(part.Object));
        foreach (var kind in alike)
        {
            var worn = others
                .SelectMany(other => other.All<MeshRenderer>(hiddenToo: true))
                .FirstOrDefault(part => Surfaces.KindOf(part.Object) == kind.Key && part.Get<MaterialChanged>() is { Changed: true });
            if (worn is null)
                continue;
            var look = new SurfaceState(worn.Object);
            var larger = unit.LocalScale / worn.Object.Nearest<ObjectProperties>()!.Object.LocalScale;
            foreach (var part in kind)
            {
                look.Give(part.Object);
                if (
                    unit.Get<OnWall>() is not null
                    && larger != Vector3.One
                    && part.Need<MaterialChanged>().materialURL != SurfacePicture.Code
                )
                    ProductSize.KeepTexture(part, larger);
            }
        }
    }
}
