using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// What stands in the room, as the records of its design. A save starts from the records that are known: what never reached the room goes
/// out as it came in.
/// </summary>
static class DesignRecords
{
    /// <summary>The middle of the room's corners, which stands at the origin.</summary>
    public static Vector3 MiddleOf(Appartment room) =>
        room.Corners.Count == 0 ? Vector3.Zero : room.Corners.Aggregate(Vector3.Zero, (sum, corner) => sum + corner) / room.Corners.Count;

    /// <summary>Everything in the room that a design keeps, sets before their members.</summary>
    static List<SceneObject> Placed(Appartment room) =>
        [
            .. room
                .Object.World!.Tagged(PlacedProducts.Tag, hiddenToo: true)
                .Where(item =>
                    item.Get<ObjectProperties>() is not null
                    && Product(item) is { } product
                    && (product.Get<AwayFromRoom>() is not null || product.Get<ObjectProperties>() is { positioned: true })
                ),
        ];

    /// <summary>The product that something stands in, or that it is itself. A group holds its products while they move together.</summary>
    static SceneObject? Product(SceneObject item) =>
        item.Get<AwayFromRoom>() is not null || item.Parent is { Tag: "Scene" } || item.Parent?.Get<ProductGroup>() is not null ? item
        : item.Parent is { } parent ? Product(parent)
        : null;

    /// <summary>Every product has its place for good.</summary>
    public static bool IsSettled(Appartment room) =>
        room.Object.Parent!.Children.All(item =>
            item.Tag != PlacedProducts.Tag || item.Get<ObjectProperties>() is not { positioned: false }
        );

    /// <summary>Brings the design up to date with the room.</summary>
    public static void Write(Appartment room, RoomDesignDTO design)
    {
        var middle = MiddleOf(room);
        var left = new OrderedDictionary<SceneObject, bool>(Placed(room).Select(item => KeyValuePair.Create(item, true)));
        var (known, objects) = (design.CustomerRoomProducts ?? [], new List<DesignObjectDTO>());
        NameApart(left.Keys, known);
        DesignObjectDTO Record(SceneObject item, DesignObjectDTO? before)
        {
            var record = Product(item)!.Get<AwayFromRoom>() is { } away
                ? away.AtHome(() => ProductRecord.Write(item, before, middle))
                : ProductRecord.Write(item, before, middle);
            record.RoomDesignId = design.Id;
            return record;
        }
        foreach (var record in known)
        {
            if (IsMissing(record, known))
                objects.Add(record);
            else if (record.SceneObject is { } item && left.Remove(item))
                objects.Add(Record(item, record));
        }
        objects.AddRange(left.Keys.Select(item => Record(item, null)));
        FloorRecords.Write(room, design, objects);
        design.CustomerRoomProducts = objects;
        // Of the corners as they are stored: when the design is opened, another area means that another design has moved the walls.
        var area = MathF.Round(AppBuilder.AreaOf(room.Corners), 2);
        if (!design.TryGetArea(out var before) || area != MathF.Round(before, 2))
            design.SetArea(area);
    }

    /// <summary>What could not be fetched stays in the design until the user deletes the product that it belongs to.</summary>
    public static bool IsMissing(DesignObjectDTO record, List<DesignObjectDTO> known) =>
        record.SceneObject is null && !FloorRecords.IsOne(record) && !IsOrphan(record, known);

    static bool IsOrphan(DesignObjectDTO record, List<DesignObjectDTO> known) =>
        record.Owner is { } owner
        && known.Find(other => other.ClientObjectId == owner)?.SceneObject is { } product
        && (!product.Exists() || product.World is null);

    /// <summary>A new product may have drawn the name of one that has not arrived.</summary>
    static void NameApart(IEnumerable<SceneObject> placed, List<DesignObjectDTO> known)
    {
        var missing = known.Where(record => record.SceneObject is null).Select(record => record.ClientObjectId).ToHashSet();
        if (missing.Count == 0)
            return;
        foreach (var item in placed)
            while (missing.Contains(item.Name))
                item.Name += "0";
    }
}
