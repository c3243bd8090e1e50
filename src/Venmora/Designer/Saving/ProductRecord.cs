using System.Globalization;
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Catalog;
using Venmora.Designer.Measure;
using Venmora.Products;

namespace Venmora.Designer;

/// <summary>
/// A product of the room as a record, and a product that takes its record back. Each rule of one has its counterpart in the other.
/// </summary>
static class ProductRecord
{
    const string UpperKitchen = "UpperKitchenObject",
        UnderKitchen = "UnderKitchenObject";

    /// <param name="known">The record that the product came from or was saved as. What has not changed stays as it says, to the last
    /// digit.</param>
    /// <param name="middle">The middle of the room's corners.</param>
    public static DesignObjectDTO Write(SceneObject product, DesignObjectDTO? known, Vector3 middle)
    {
        var item = product.Need<ObjectProperties>();
        var holder = CatalogSelection.HolderOf(product);
        holder?.Rename(product);
        var record = new DesignObjectDTO(product, holder)
        {
            ClientObjectId = product.Name,
            ProductUrl = AddressOf(product, item),
            Id = item.StoredId,
        };
        var state = new tovakDTO
        {
            isDoorOpen = item.isDoorOpen,
            aksBulColl = item.Version.ToString(CultureInfo.InvariantCulture),
            Middle = [Thousandths.From(middle.X), Thousandths.From(middle.Z)],
            Door = Text(item.doorName),
            Compartment = Text(item.aksesuarinBulunduguCollider),
            Prices = [item.fiyat1, item.fiyat2, item.fiyat3, item.fiyat4, item.fiyat5],
            Currency = Text(item.currencyCode),
            Unit = Text(item.SalesType),
        };
        if (item.OwnPrice > 0 && item.OwnPrice != state.OwnPriceOf(item.birimFiyat))
            state.Own = item.OwnPrice;
        if (item.ActivateKitchenSystem)
        {
            (state.Kind, state.Side) = (item.objectType, item.objectDirection);
            if (KitchenController.HandleIsMoved(product))
                state.HandleMoved = true;
        }
        var sizes = InOrderOfRecords(item, item.Dimensions);
        state.SetSizes(sizes.X, sizes.Y, sizes.Z);
        if (record.CustomerRoomProductSelections is { Count: > 0 } choices)
        {
            state.ChoicePrices = [.. choices.Select(choice => choice.price)];
            int[] counts = [.. choices.Select(choice => ProductPrice.CountOf(product, choice.CatalogPropertyId))];
            if (counts.Any(count => count > 1))
                state.ChoiceCounts = counts;
        }

        if (item is OnWall)
        {
            if (item.ActivateKitchenSystem)
                state.doorName = UpperKitchen;
            (state.Code, state.Texture) = (Text(item.kodu), Text(item.rengi));
            (record.IsDirty, record.ObjState) = record.Id > 0 ? (true, 2) : (false, 1);
        }
        else
        {
            if (item.ActivateKitchenSystem)
                state.doorName = UnderKitchen;
            (record.ProductCode, record.SalesPrice, record.TextureCode) = (
                Text(item.kodu) ?? BaseRoomObject.NoCode,
                item.fiyat1,
                item.rengi
            );
            (record.IsDirty, record.ObjState) = (true, record.Id > 0 ? 2 : 1);
            if (product.Parent?.Get<OnWall>() is { } host)
            {
                state.Scale = [record.ScaleX, record.ScaleY, record.ScaleZ];
                var scale = host.Object.LocalScale;
                record.ScaleX = Thousandths.From(scale.X);
                record.ScaleY = Thousandths.From(scale.Y);
                record.ScaleZ = Thousandths.From(scale.Z);
            }
        }
        PartTextures.Complete(record, state);
        if (known is not null)
            Keep(record, known);
        record.ObjectText = RecordJson.WritePlain(state);
        return record;
    }

    /// <summary>Records begin with the width, but with the depth of what hangs on a wall.</summary>
    static Vector3 InOrderOfRecords(ObjectProperties item, Vector3 size) => item is OnWall ? new(size.Z, size.Y, size.X) : size;

    /// <summary>Members and inner parts are found again by the product that holds them, whatever it is called now.</summary>
    static string? AddressOf(SceneObject product, ObjectProperties item)
    {
        if (product.Parent is not { } parent || parent.Get<ObjectProperties>() is not { } owner)
            return item.urunSayfaURL;
        if (owner.GroupedObject)
            return $"{BaseRoomObject.Member}/{parent.Name}/{item.GroupedObjectIndex}";
        return owner.ActivateCatalogBus
            ? $"{BaseRoomObject.InnerPart}/{parent.Name}/{item.urunSayfaURL}/{product.Name}"
            : item.urunSayfaURL;
    }

    /// <summary>
    /// Going into the room and back costs the last digits of a place. One that nobody has moved keeps its numbers; so do members that only
    /// others use.
    /// </summary>
    static void Keep(DesignObjectDTO record, DesignObjectDTO known)
    {
        const float least = 0.0005f;
        if (Vector3.Distance(record.SceneObject!.Position, known.PositionToVector()) < least)
            (record.PositionX, record.PositionY, record.PositionZ) = (known.PositionX, known.PositionY, known.PositionZ);
        // Angles close to the vertical are known less exactly than the turn that they make together.
        var (now, before) = (record.SceneObject.Rotation, known.GetLocalRotaion());
        if (Math.Min((now - before).Length(), (now + before).Length()) < 1e-5f)
        {
            record.RotationX = known.RotationX;
            record.RotationY = known.RotationY;
            record.RotationZ = known.RotationZ;
            record.RotationW = known.RotationW;
        }
        record.ObjectType = known.ObjectType;
        record.SalesType = known.SalesType;
        record.Quantity = known.Quantity;
        record.ProductUnit = known.ProductUnit;
        record.CreatorId = known.CreatorId;
    }

    /// <summary>The state that a record carries as text; nothing when it has none or what is there cannot be read.</summary>
    public static tovakDTO? StateOf(BaseRoomObject record) => StateText.Read<tovakDTO>(record.ObjectText);

    /// <summary>Gives a product back what its record says. Its place is left to <see cref="Place"/>.</summary>
    public static void Read(SceneObject product, DesignObjectDTO record)
    {
        var item = product.Need<ObjectProperties>();
        record.SceneObject = product;
        item.positioned = true;
        item.StoredId = record.Id;
        var state = StateOf(record);
        item.TakePrice(record, state);
        if (item is not OnWall)
        {
            item.rengi = record.TextureCode;
            if (Text(record.ProductCode) is { } code and not BaseRoomObject.NoCode)
                item.kodu = code;
        }
        if (state is not null)
            Read(item, state);
        // The library may have given it another code since.
        item.kodu = Repository.ArticleOf(record)?.ID ?? item.kodu;
        TakeChoices(product, record);
    }

    static void Read(ObjectProperties item, tovakDTO state)
    {
        item.ActivateKitchenSystem = state.doorName is UpperKitchen or UnderKitchen;
        item.isDoorOpen = state.isDoorOpen;
        if (int.TryParse(state.aksBulColl, NumberStyles.Integer, CultureInfo.InvariantCulture, out var version))
            item.Version = version;
        if (state.TryGetSizes(out var x, out var y, out var z))
        {
            item.Dimensions = InOrderOfRecords(item, new(x, y, z));
            ProductSize.Refine(item.Object, item.Dimensions);
        }
        (item.objectType, item.objectDirection) = (state.Kind ?? item.objectType, state.Side ?? item.objectDirection);
        if (state.HandleMoved == true)
            KitchenController.MirrorObjectPart(item.Object, KitchenController.Handles);
        (item.kodu, item.rengi) = (state.Code ?? item.kodu, state.Texture ?? item.rengi);
        item.doorName = state.Door ?? item.doorName;
        item.aksesuarinBulunduguCollider = state.Compartment ?? item.aksesuarinBulunduguCollider;
        if (state.Door is not null && ProductShape.DoorOf(item.Object) is { } door)
            door.Shown = state.isDoorOpen;
    }

    /// <summary>The choices of a product and of all that it consists of are held by the product.</summary>
    static void TakeChoices(SceneObject product, DesignObjectDTO record)
    {
        if (record.CustomerRoomProductSelections is not { Count: > 0 } stored)
            return;
        var prices = StateOf(record)?.ChoicePrices;
        var holder = CatalogSelection.HolderOf(product) ?? product.Add(new CatalogSelection());
        holder.SelectionList.RemoveAll(part => part.selectionObject == product);
        holder.SelectionList.Add(
            new CatalogSelection.SelectionHoldList
            {
                selectionObject = product,
                Selections =
                [
                    .. stored.Select(
                        (choice, i) =>
                        {
                            var own = choice.Copy();
                            own.GOName = product.Name;
                            own.CustomerRoomProductId = record.ProductId;
                            own.CatalogPropertyId = own.SelectionId;
                            own.price = prices?.ElementAtOrDefault(i);
                            return own;
                        }
                    ),
                ],
            }
        );
    }

    /// <summary>Puts a product where its record says.</summary>
    /// <param name="middle">The middle of the room's corners now.</param>
    public static void Place(SceneObject product, DesignObjectDTO record, Vector3 middle)
    {
        var state = StateOf(record);
        var moved = state?.Middle is [var x, var z] ? Thousandths.ToVector(x, 0, z) - middle with { Y = 0 } : Vector3.Zero;
        product.Position = record.PositionToVector() + (moved.Length() < 0.002f ? Vector3.Zero : moved * RoomPlan.RoomSpace.Metre);
        product.Rotation = record.GetLocalRotaion();
        if (state?.Scale is [var width, var height, var depth])
            product.LocalScale = Thousandths.ToVector(width, height, depth);
        else if (product.Parent?.Get<OnWall>() is null && record.GetLocalScale() is var scale && scale.X * scale.Y * scale.Z != 0)
            product.LocalScale = scale;
    }

    static string? Text(string? text) => string.IsNullOrEmpty(text) ? null : text;
}
