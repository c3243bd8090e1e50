using Engine;
using Venmora.Backend;
using Venmora.Offers;
using Venmora.Products;

namespace Venmora.Workspace;

/// <summary>Makes the lines of the offer overview.</summary>
public static class OfferMapper
{
    /// <summary>Of the amounts in the overview: they stand below each other.</summary>
    internal const float AmountWidth = 136;

    /// <summary>
    /// A line for each product of the room's first design. Parts of the room itself, as its doors, are no products; a set costs what its
    /// members do.
    /// </summary>
    /// <param name="isOffered">Whether offers take in the product with this code; absent: all.</param>
    public static List<OfferDTO> MapToOfferDTO(CustomerRoomDTO room, Func<string, bool>? isOffered = null)
    {
        var lines = new List<OfferDTO>();
        var products = room.RoomDesigns?.FirstOrDefault()?.CustomerRoomProducts ?? [];
        var sets = products.Where(IsMember).Select(member => member.Owner).ToHashSet();
        foreach (var placed in products)
        {
            if (sets.Contains(placed.ClientObjectId)) continue;
            var state = StateText.Read<tovakDTO>(placed.ObjectText);
            // The record of a product on a wall has the object's name for its code.
            var code = state?.Code ?? placed.ProductCode ?? "";
            if (!IsMember(placed) && isOffered?.Invoke(code) == false) continue;
            var (list, price) = PriceOf(placed, state);
            var line = lines.Find(known => placed.ProductId > 0 ? known.ProductId == placed.ProductId : known.ProductCode == code);
            if (line is null && (placed.ObjectType == 1 || string.IsNullOrEmpty(placed.ClientObjectId))) continue;
            if (line is null) lines.Add(line = new OfferDTO($"{room.Description} {FindByRoomTypeId(room.RoomTypeId)}")
            {
                ProductId = placed.ProductId, ProductCode = code, ObjectName = placed.ProductTitle, ObjectPrice = placed.Price, ObjectIskontoFiyati = price,
                CurrencyCode = OfferSceneItem.CurrencyOf(state?.Currency)
            });
            line.Tane++;
            line.TotalFiyat += price;
            line.ListTotal += list;
        }
        return lines;
    }

    /// <summary>The backend's kinds of rooms have no names in an offer.</summary>
    public static string? FindByRoomTypeId(int roomTypeId) => null;

    static bool IsMember(DesignObjectDTO placed) => placed.ProductUrl?.StartsWith(BaseRoomObject.Member, StringComparison.Ordinal) == true && placed.Owner is not null;

    /// <summary>With the chosen options and the fabric's price group; what is paid for it is without what the product is reduced by.</summary>
    static (decimal List, decimal Paid) PriceOf(DesignObjectDTO placed, tovakDTO? state)
    {
        var options = (state?.ChoicePrices ?? []).Index().Sum(option => (option.Item ?? 0) * (state!.ChoiceCounts?.ElementAtOrDefault(option.Index) ?? 1));
        // The record of a product on a wall has no room for its sales price.
        var (own, sale) = (state?.OwnPriceOf(placed.Price) ?? placed.Price, state?.Prices?[0] ?? placed.SalesPrice);
        var list = placed.Price + options;
        return (list, list - (own > 0 && sale > 0 ? Math.Min(own - sale, list) : 0));
    }

    /// <summary>Shows a line on its card.</summary>
    public static SceneObject MapToOfferCard(OfferDTO line, SceneObject card) => card.With(
        Ui.Label("OfferObjectMarkaText", Repository.NameOf(line.ProductCode, line.ObjectName)).Sized(grow: 1), Ui.Amount("OfferObjectCountText", $"{line.Tane}", colour: Palette.Ink2),
        ListPrice.Make("ListPrice", line.ListTotal, line.TotalFiyat), Ui.Amount("OfferCountyPriceText", Numbers.Amount(line.TotalFiyat, line.CurrencyCode)).Sized(width: AmountWidth));
}
