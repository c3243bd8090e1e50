using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>The small things that stand on a product. They go where it goes: a moved table leaves no vase in the air.</summary>
sealed class Borne
{
    /// <summary>World units. What is lower carries nothing: a rug can be pulled out from under things.</summary>
    const float Flat = 0.15f;

    /// <summary>How far a thing's foot may be above what bears it.</summary>
    const float Foothold = 0.1f;

    const float OutOfSight = 1000;

    readonly SceneObject product;
    readonly Pose from;
    readonly List<(SceneObject Item, Pose Before)> items = [];

    /// <param name="from">Where the product stood while it bore them.</param>
    public Borne(SceneObject product, Pose from)
    {
        (this.product, this.from) = (product, from);
        var now = Pose.Of(product);
        from.Give(product);
        Find(product);
        now.Give(product);
    }

    public IEnumerable<SceneObject> Items => items.Select(entry => entry.Item);

    /// <summary>Also what stands on a tray that stands there.</summary>
    void Find(SceneObject bearer)
    {
        if (bearer.World is not { } world || bearer.Get<BoxCollider>() is not { } box || 2 * box.Reach(Vector3.UnitY) <= Flat)
            return;
        foreach (var item in world.Tagged(PlacedProducts.Tag))
        {
            if (
                item == product
                || item.Parent != product.Parent
                || items.Exists(entry => entry.Item == item)
                || !Standing.IsSmall(item)
                || !IsBorne(item, bearer, box)
            )
                continue;
            items.Add((item, Pose.Of(item)));
            Find(item);
        }
    }

    static bool IsBorne(SceneObject item, SceneObject bearer, BoxCollider its)
    {
        if (item.Get<BoxCollider>() is not { } own)
            return false;
        var aside = (own.Middle - its.Middle) with { Y = 0 };
        if (aside.Length() > its.Reach(Vector3.UnitX) + its.Reach(Vector3.UnitZ))
            return false;
        // From its middle, as a cushion sinks in.
        return Sight.Meet(item.World!, new Ray(own.Middle, -Vector3.UnitY), except: item) is { } below
            && below.Object.IsIn(bearer)
            && own.Middle.Y - own.Reach(Vector3.UnitY) - below.Point.Y < Foothold;
    }

    /// <summary>To the same places on the product where it stands now.</summary>
    public void Follow()
    {
        var (now, back) = (Pose.Of(product), Quaternion.Inverse(from.Rotation));
        foreach (var (item, before) in items)
        {
            item.LocalPosition =
                now.Position
                + Vector3.Transform(Vector3.Transform(before.Position - from.Position, back) * (now.Scale / from.Scale), now.Rotation);
            item.LocalRotation = now.Rotation * back * before.Rotation;
        }
    }

    /// <summary>The product leaves the room.</summary>
    public void Fall(PlacedProducts products)
    {
        if (items.Count == 0)
            return;
        product.LocalPosition += Vector3.UnitY * OutOfSight;
        foreach (var (item, before) in items)
        {
            Standing.Drop(item);
            products.TellMoved(item, before);
        }
        from.Give(product);
    }

    public void PutBack()
    {
        foreach (var (item, before) in items)
            before.Give(item);
    }

    static bool KeepInRoom(SceneObject item, Appartment room) => Standing.KeepOffWalls(item) && Standing.IsInside(item, room);

    public void TellMoved(PlacedProducts products, Appartment room)
    {
        foreach (var (item, before) in items)
        {
            KeepInRoom(item, product, room);
            products.TellMoved(item, before);
        }
    }

    /// <summary>A turned table can bring the vase at its edge into the wall, or beyond it.</summary>
    public static void KeepInRoom(SceneObject item, SceneObject bearer, Appartment room)
    {
        if (KeepInRoom(item, room) || bearer.Get<BoxCollider>() is not { Middle: var middle })
            return;
        item.Position = middle with { Y = item.Position.Y };
        // What is wider than its bearer has no place there either.
        if (!KeepInRoom(item, room) && NearestPlace.Take(item, room))
            Standing.Drop(item);
    }
}
