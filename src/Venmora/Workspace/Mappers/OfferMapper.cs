using Engine;
using Venmora.Backend;
using Venmora.Backend.Sales;
using Venmora.Catalog;
using Venmora.Designer;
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
    /// <param name="articleOf">What the library knows of a product. What it does not know is not left out: it may not have arrived
    /// yet.</param>
    /// <param name="asked">What the backend says of an article, by its code: a product costs what it will when its design is opened. Where
    /// nobody knows the currency, none is claimed.</param>
    /// <param name="offered">The same for what was chosen for it.</param>
    internal static List<OfferDTO> MapToOfferDTO(
        CustomerRoomDTO room,
        Func<DesignObjectDTO, VenmoraTreeNode?>? articleOf = null,
        Func<string, Product?>? asked = null,
        OfferedChoices? offered = null
    )
    {
        var lines = new List<OfferDTO>();
        var design = room.RoomDesigns?.FirstOrDefault();
        foreach (var (placed, article) in Sold(design?.CustomerRoomProducts ?? [], articleOf))
        {
            var state = StateText.Read<tovakDTO>(placed.ObjectText);
            // The record of a product on a wall has the object's name for its code.
            var code = article?.ID ?? state?.Code ?? placed.ProductCode ?? "";
            var (currency, price) = PriceOf(placed, state, asked?.Invoke(code), offered);
            var line = lines.Find(known =>
                known.CurrencyCode == currency && (placed.ProductId > 0 ? known.ProductId == placed.ProductId : known.ProductCode == code)
            );
            if (line is null && (placed.ObjectType == 1 || string.IsNullOrEmpty(placed.ClientObjectId)))
                continue;
            if (line is null)
                lines.Add(
                    line = new OfferDTO($"{room.Description} {FindByRoomTypeId(room.RoomTypeId)}")
                    {
                        DesignName = room.RoomDesigns!.Count > 1 ? DesignName.Shown(design) : "",
                        ProductId = placed.ProductId,
                        ProductCode = code,
                        ObjectName = placed.ProductTitle,
                        ObjectPrice = placed.Price,
                        ObjectIskontoFiyati = price.Amount,
                        CurrencyCode = currency,
                    }
                );
            line.Tane++;
            line.TotalFiyat += price.Amount;
            line.ListTotal += price.List;
        }
        return lines;
    }

    /// <summary>What offers take in of a design's records, with what the library knows of it: of a set its members.</summary>
    internal static IEnumerable<(DesignObjectDTO Placed, VenmoraTreeNode? Article)> Sold(
        List<DesignObjectDTO> products,
        Func<DesignObjectDTO, VenmoraTreeNode?>? articleOf
    )
    {
        var sets = products.Where(IsMember).Select(member => member.Owner).ToHashSet();
        var known = products.ConvertAll(placed =>
        {
            var article = articleOf?.Invoke(placed);
            return (placed, article, IsSold: IsMember(placed) || (article?.NodeObject?.IncludeToProposal ?? placed.WasForSale(products)));
        });
        var unsold = known.Where(one => !one.IsSold).Select(one => one.placed.ClientObjectId).ToHashSet();
        // What belongs to a product that nobody sells is not sold either.
        return from one in known
            where one.IsSold && !sets.Contains(one.placed.ClientObjectId)
            where one.placed.Owner is not { } owner || !unsold.Contains(owner)
            select (one.placed, one.article);
    }

    /// <summary>The backend's kinds of rooms have no names in an offer.</summary>
    public static string? FindByRoomTypeId(int roomTypeId) => null;

    static bool IsMember(DesignObjectDTO placed) =>
        placed.ProductUrl?.StartsWith(BaseRoomObject.Member, StringComparison.Ordinal) == true && placed.Owner is not null;

    /// <summary>What the product costs in its room.</summary>
    static (string Currency, ProductPrice Price) PriceOf(DesignObjectDTO placed, tovakDTO? state, Product? told, OfferedChoices? offered)
    {
        // What can be configured has a price for each choice. Fittings are only given a place, and in the room their fabric has told the price.
        var hasChoices = told?.IsConfigurable() == true && !(state?.Own < placed.Price);
        var product = new ObjectProperties { ActivateCatalogBus = hasChoices };
        product.TakePrice(placed, state);
        var saved = product.currencyCode;
        if (told is not null)
            product.Take(told);
        if (told is not null && !hasChoices)
            product.TakePriceOfGroups((placed.CustomerRoomProductTextures ?? []).Select(GroupOf));
        var stored = placed.CustomerRoomProductSelections ?? [];
        var choices = stored.Select(
            (one, i) =>
            {
                var choice = one.Copy();
                choice.price =
                    string.IsNullOrEmpty(saved) || saved == product.currencyCode ? state?.ChoicePrices?.ElementAtOrDefault(i) : null;
                if (
                    told is not null
                    && !string.IsNullOrEmpty(choice.SelectionValue)
                    && offered?.Properties(told.Id) is { Done: true } properties
                )
                    ChoicePrices.TakeAnswer(
                        choice,
                        offered.Values(told.Id, choice.SelectionId, properties, first =>
                            stored.Find(other => other.SelectionId == first)?.SelectionValue
                        )
                    );
                return (Choice: choice, Count: state?.ChoiceCounts?.ElementAtOrDefault(i) ?? 1);
            }
        );
        var options = choices.Where(one => !string.IsNullOrEmpty(one.Choice.SelectionValue)).Select(one => (one.Choice.price, one.Count));
        return (product.currencyCode ?? "", ProductPrice.Of(product.birimFiyat, product.OwnPrice, product.fiyat1, options));
    }

    static int GroupOf(CustomerRoomProductTexture worn) =>
        Repository.CurrentOrNone?.VenmoraTextureLibraryTree.findTextureNodeURL(PartTextures.CodeOf(worn))?.Node?.Category ?? 0;

    /// <summary>Shows a line on its card.</summary>
    public static SceneObject MapToOfferCard(OfferDTO line, SceneObject card) =>
        card.With(
            Ui.Label("OfferObjectMarkaText", Repository.NameOf(line.ProductCode, line.ObjectName)).Sized(grow: 1),
            Ui.Amount("OfferObjectCountText", $"{line.Tane}", colour: Palette.Ink2),
            ListPrice.Make("ListPrice", line.ListTotal, line.TotalFiyat, line.CurrencyCode),
            Ui.Amount("OfferCountyPriceText", Numbers.Amount(line.TotalFiyat, line.CurrencyCode)).Sized(width: AmountWidth)
        );
}
