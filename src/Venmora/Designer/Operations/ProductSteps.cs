using System.Numerics;
using Engine;
using Venmora.Catalog;
using Venmora.Designer.Measure;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// Moves, resizes, mirrors and tilts what is selected, by numbers. Whatever has no room ends where a drag would, or stays as it was and the
/// reason is returned.
/// </summary>
public sealed class ProductSteps
{
    const float Tilt = 15;

    readonly Workbench bench;
    readonly ProductGroup group;

    public ProductSteps(Workbench bench, ProductGroup group)
    {
        (this.bench, this.group) = (bench, group);
        MirrorTool = new ProductTool(Ui.IconButton("MirrorButton", "mirror", "", MirrorSelectedObject).Says("Aynala", "Mirror"));
    }

    public ProductTool MirrorTool { get; }

    internal static string NoRoom => Texts.Of("Bu ölçü için yer yok.", "There is no room for this size.");

    /// <summary>In centimetres; 0 leaves a side as it is. Returns why it cannot be.</summary>
    public string? Resize(float width, float height, float depth)
    {
        string? refused = null;
        bench.History.AsOne(() =>
        {
            foreach (var product in group.Targets)
                refused = Resize(product, width, height, depth) ? refused : NoRoom;
        });
        return refused;
    }

    internal bool Resize(SceneObject product, float width, float height, float depth)
    {
        var (before, crowded) = (Pose.Of(product), Standing.Met(product) is not null);
        var held = width > 0 ? KitchenRun.HeldTowards(product, bench.Room) : null;
        var fits = product.Get<OnWall>() is { } item
            ? item.KeepLowerEdge(() => ProductSize.Set(product, width, height, depth), held)
            : Grow(product, width, height, depth, held) && HasRoom(product, crowded);
        if (fits)
            bench.Products.TellMoved(product, before);
        else
        {
            ProductSize.Scale(product, before.Scale);
            before.Give(product);
        }
        return fits;
    }

    /// <param name="crowded">It stood in something else already.</param>
    bool HasRoom(SceneObject product, bool crowded) =>
        crowded ? Standing.IsInside(product, bench.Room) : Standing.IsFree(product, bench.Room) || Standing.StepAside(product, bench.Room);

    bool Grow(SceneObject product, float width, float height, float depth, Vector3? held)
    {
        var box = product.Need<BoxCollider>();
        float End(Vector3 way) => Vector3.Dot(box.Middle, way) + box.Reach(way);
        var end = held is { } before ? End(before) : 0;
        KeepFoot(product, () => ProductSize.Set(product, width, height, depth));
        if (held is { } way)
            product.Position += way * (end - End(way));
        return box.Bounds.Max.Y <= Ceiling + 0.01f
            && box.Bounds.Size.Y <= bench.Room.height * RoomSpace.Metre + 0.01f
            && Standing.KeepOffWalls(product);
    }

    float Ceiling => bench.Room.Object.Position.Y + bench.Room.height * RoomSpace.Metre;

    /// <summary>Centimetres from the floor to the lower edge.</summary>
    public static float HeightOf(SceneObject product, Appartment room) =>
        Fittings.IsOpen(product) ? product.LocalPosition.Y * 100
        : product.Get<OnWall>() is { } item && room.PlaceOf(item) is { } place ? (place.Y - item.Extent.Y / 2) * 100
        : (product.Position.Y - room.Object.Position.Y) / RoomSpace.Metre * 100;

    /// <summary>Sets that height. Returns why it cannot be.</summary>
    public string? Raise(float centimetres)
    {
        if (group.Targets is [var part] && Fittings.IsOpen(part))
            return Fittings.Raise(part, centimetres);
        string? refused = null;
        bench.History.AsOne(() =>
        {
            foreach (var product in group.Targets)
                refused = Raise(product, centimetres) ? refused : Texts.Of("Bu yükseklikte yer yok.", "There is no room at this height.");
        });
        return refused;
    }

    bool Raise(SceneObject product, float centimetres)
    {
        var (before, crowded) = (Pose.Of(product), Standing.Met(product) is not null);
        if (product.Get<OnWall>() is { } item)
        {
            var stood = item.fromBot;
            item.fromBot = stood && centimetres == 0;
            if (!item.HangAbove(centimetres / 100))
            {
                before.Give(product);
                item.fromBot = stood;
                return false;
            }
            if (stood != item.fromBot)
                bench.History.Record(new StandsOnFloorCommand(item));
        }
        else
        {
            product.Position = product.Position with { Y = bench.Room.Object.Position.Y + centimetres / 100 * RoomSpace.Metre };
            if (
                centimetres < 0
                || product.Get<BoxCollider>() is { } box && box.Bounds.Max.Y > Ceiling + 0.01f
                || !HasRoom(product, crowded)
            )
            {
                before.Give(product);
                return false;
            }
        }
        bench.Products.TellMoved(product, before);
        return true;
    }

    /// <summary>
    /// One step in metres, as the user sees it: to the right and away from him. What hangs on a wall goes along it, and up where heights
    /// can be seen.
    /// </summary>
    public void Step(float right, float ahead)
    {
        if (group.Targets is [var part] && Fittings.IsOpen(part))
        {
            Fittings.Move(part, ahead);
            return;
        }
        var away = Ahead();
        var way = away * ahead + new Vector3(away.Z, 0, -away.X) * right;
        if (group.Targets is [var single] && single.Get<OnWall>() is { } item)
        {
            var before = Pose.Of(single);
            if (!bench.Orbit.isTopView)
                item.Shift(right, ahead);
            else if (bench.Room.PlaceOf(item) is { } place)
                item.Shift(Vector3.Dot(way, place.Wall.Object.Right), 0);
            if (before == Pose.Of(single))
                OnWall.SayNoRoom(single.World!);
            else
                bench.Products.TellMoved(single, before);
            return;
        }
        if (!group.Change(thing => Push(thing, way * RoomSpace.Metre)) && group.Targets.Count > 0)
            bench.SayNoRoom();
    }

    /// <summary>Moves the product so that a distance from it is as long as that, in metres. Returns why it cannot be.</summary>
    internal string? SetDistance(Dimension distance, float metres)
    {
        var way = distance.Towards!.Value * (Vector3.Distance(distance.From, distance.To) - metres * RoomSpace.Metre);
        return group.Change(thing => MoveExactly(thing, way))
            ? null
            : Texts.Of("Bu uzaklık için yer yok.", "There is no room for this distance.");
    }

    bool MoveExactly(SceneObject thing, Vector3 way)
    {
        thing.Position += way;
        return thing.Get<OnWall>() is { } item ? bench.Room.PlaceOf(item) is { } place && item.HangExactly(place) : group.IsFree(thing);
    }

    static bool Push(SceneObject thing, Vector3 way)
    {
        var (body, from) = (thing.Get<Body>(), thing.Position);
        var free = body?.Freeze ?? Freeze.None;
        // A product that the pointer moves up and down steps aside all the same.
        if (body is not null)
            body.Freeze = Freeze.Rotation;
        thing.World!.Space.Push(thing, way);
        if (body is not null)
            body.Freeze = free;
        return Vector3.Distance(from, thing.Position) > 1e-3f;
    }

    /// <summary>The room's axis along which the user looks.</summary>
    static Vector3 Ahead()
    {
        if (Camera.Main?.Object is not { } camera)
            return Vector3.UnitZ;
        var way = Math.Abs(camera.Forward.Y) > 0.9f ? camera.Up : camera.Forward;
        return Math.Abs(way.X) > Math.Abs(way.Z) ? new Vector3(MathF.Sign(way.X), 0, 0) : new Vector3(0, 0, way.Z < 0 ? -1 : 1);
    }

    /// <summary>A group is mirrored as a whole, so that each member stands on the other side.</summary>
    public void MirrorSelectedObject()
    {
        if (group.Targets.Count == 0)
            return;
        if (!group.Change(thing => thing == group.Object ? MirrorAll(thing) : MirrorOne(thing)))
            bench.SayNoRoom();
    }

    bool MirrorOne(SceneObject product)
    {
        ProductSize.MirrorGivenObject(product);
        return product.Get<OnWall>() is { } item ? item.Settle() : group.Fits(product);
    }

    bool MirrorAll(SceneObject whole)
    {
        foreach (var member in whole.Children)
        {
            var (place, turn) = (member.LocalPosition, member.LocalRotation);
            member.LocalPosition = place with { X = -place.X };
            member.LocalRotation = new Quaternion(turn.X, -turn.Y, -turn.Z, turn.W);
            ProductSize.MirrorGivenObject(member);
        }
        return group.Fits(whole);
    }

    /// <summary>Turns by just so many degrees, to the right where they are more than 0. Returns why it cannot be.</summary>
    public string? Turn(float degrees) =>
        group.Targets.Count == 0 || group.Change(thing => Turn(thing, degrees))
            ? null
            : Texts.Of("Bu açı için yer yok.", "There is no room for this angle.");

    /// <summary>On its feet, or on its wall. False where it does not fit.</summary>
    public bool Turn(SceneObject thing, float degrees)
    {
        if (thing.Get<OnWall>() is { } hanging)
        {
            thing.Turn(new Vector3(0, 0, degrees));
            return hanging.Settle();
        }
        KeepFoot(thing, () => thing.Turn(new Vector3(0, degrees, 0)));
        return group.Fits(thing);
    }

    /// <summary>Leans it to the side by 15 degrees.</summary>
    public void Lean()
    {
        if (group.Targets is not [var product])
            return;
        if (!group.Change(_ => product.Get<OnWall>() is not null ? Turn(product, Tilt) : LeanOnFloor(product)))
            bench.SayNoRoom();
    }

    bool LeanOnFloor(SceneObject product)
    {
        var reached = Standing.MeetsCeiling(product, bench.Room);
        KeepFoot(product, () => product.Turn(new Vector3(0, 0, Tilt)));
        return (reached || !Standing.MeetsCeiling(product, bench.Room)) && group.Fits(product);
    }

    /// <summary>
    /// What leans stands on its lowest edge, whichever that is afterwards, and what hangs from the ceiling goes on doing so.
    /// </summary>
    void KeepFoot(SceneObject product, Action change)
    {
        var box = product.Get<BoxCollider>();
        var hangs = Standing.HangsFromCeiling(product, bench.Room, bench.Room.height);
        float Held() => (hangs ? box?.Bounds.Max.Y : box?.Bounds.Min.Y) ?? 0;
        var before = Held();
        change();
        if (before - Held() is var off && Math.Abs(off) > 1e-4f)
            product.Position += Vector3.UnitY * off;
    }
}

/// <summary>A door has been lifted off the floor, or put back on it.</summary>
sealed class StandsOnFloorCommand(OnWall item) : Command
{
    public bool Undo() => Swap();

    public bool Redo() => Swap();

    bool Swap()
    {
        item.fromBot = !item.fromBot;
        return true;
    }
}
