using Engine;
using Venmora.Backend;
using Venmora.Products;

namespace Venmora.Offers;

/// <summary>A row's line of the offer: what is sold, how many of it and for how much. The row only shows it.</summary>
public sealed class OfferSceneItem(OfferedArticle article) : Component
{
    public const int MostPieces = 9999;
    public const decimal DearestPiece = 999_999_999.99m;

    /// <summary>The price for which it is sold although no discount was typed.</summary>
    decimal? special;

    /// <summary>Somebody has typed the price, or the discount.</summary>
    bool isPriced,
        isReduced;

    /// <summary>The product in the room, or the first of several equal ones; absent where none is there.</summary>
    public ObjectProperties? Product { get; init; }

    public OfferedArticle Article { get; set; } = article;

    public int ProductId => Article.ProductId;
    public string Name => Article.Name;
    public string Code => Article.Code;
    public string Sizes => Article.Sizes;
    public string CurrencyCode => Article.CurrencyCode;

    /// <summary>The fabrics that were put on it, by their Turkish names.</summary>
    public string Fabrics { get; init; } = "";

    LineNotes Notes => new(Article.HasOwnSize ? Sizes : null, Fabrics);

    /// <summary>What tells it from others of the same product: what was chosen for it, or its fabrics.</summary>
    public string Finishes => string.Join(", ", new[] { Choices, Notes.ShownFabrics }.Where(text => text.Length > 0));

    /// <summary>What was chosen for it, and how that is called.</summary>
    public IReadOnlyList<ProposalItemProductSelection> Selections { get; init; } = [];
    public string Choices { get; private set; } = "";

    public int Quantity { get; private set; } = 1;

    /// <summary>The list price of one; absent while nobody knows it.</summary>
    public decimal? Price { get; private set; }

    /// <summary>The typed discount in percent.</summary>
    public decimal Discount { get; private set; }

    /// <summary>What one costs after the discount. Only whole lines are rounded.</summary>
    public decimal SalesPrice => special ?? (Price ?? 0) * (100 - Discount) / 100;

    public decimal ListTotal => (Price ?? 0) * Quantity;
    public decimal TotalPrice => Money.ToCent(SalesPrice * Quantity);

    /// <summary>It can stand in an offer that is stored.</summary>
    public bool CanBeSaved => ProductId > 0 && Price is not null;

    /// <param name="price">Absent when it is not known.</param>
    /// <param name="sale">What the product is sold for now; 0 or the list price where there is no offer.</param>
    public OfferSceneItem At(decimal? price, decimal sale = 0)
    {
        Price = price is { } known ? Money.ToCent(known) : null;
        special = price is not null && sale > 0 && Money.ToCent(sale) != Price ? Money.ToCent(sale) : null;
        return this;
    }

    /// <summary>Brings the line back as it was stored, with the discount that somebody had typed.</summary>
    /// <param name="reduction">What the product is sold for less now, without anybody typing a discount.</param>
    public OfferSceneItem Restore(ProposalItem stored, decimal reduction = 0)
    {
        (Quantity, Price) = (stored.Quantity, stored.Price);
        if (stored.SalesPrice == stored.Price && TotalPrice == stored.TotalPrice)
            return this;
        if (
            reduction > 0
            && stored.Price - stored.SalesPrice == reduction
            && Money.ToCent(stored.SalesPrice * Quantity) == stored.TotalPrice
        )
        {
            special = stored.SalesPrice;
            return this;
        }
        Discount =
            stored.Price > 0 && stored.SalesPrice <= stored.Price
                ? Money.ToCent((stored.Price - stored.SalesPrice) * 100 / stored.Price)
                : 0;
        // A price in whole cents that no typed discount gives is what it was sold for. Near it is not good enough: another quantity would
        // show it.
        var isSpecial =
            SalesPrice != stored.SalesPrice
            && Money.ToCent(stored.SalesPrice) == stored.SalesPrice
            && Money.ToCent(stored.SalesPrice * Quantity) == stored.TotalPrice;
        if (!isSpecial && TotalPrice == stored.TotalPrice)
            return this;
        (Discount, special) = (0, stored.SalesPrice);
        // Others may have stored less of the unit price than the total was made of.
        if (TotalPrice != stored.TotalPrice && Quantity > 0)
            special = stored.TotalPrice / Quantity;
        return this;
    }

    /// <summary>
    /// An equal product at an equal price shares its row, if it is of the same size, covered and made up in the same way. What stands in the
    /// room is not mixed with what was added to it.
    /// </summary>
    public bool IsLike(OfferSceneItem other) =>
        CurrencyCode == other.CurrencyCode
        && (ProductId > 0 ? ProductId == other.ProductId : other.ProductId == 0 && Name == other.Name && Code == other.Code)
        && Price == other.Price
        && (Sizes == other.Sizes || !Article.HasOwnSize && !other.Article.HasOwnSize)
        && Fabrics == other.Fabrics
        && Selections.Select(Key).SequenceEqual(other.Selections.Select(Key))
        && (Product is null) == (other.Product is null);

    /// <summary>Takes over what is known of the product by now. What somebody has typed holds.</summary>
    public void TakeNews(OfferSceneItem now)
    {
        Article = isPriced ? now.Article with { CurrencyCode = CurrencyCode } : now.Article;
        if (!isPriced)
            (Price, special) = (now.Price, now.special);
        if (isReduced)
            special = null;
    }

    /// <summary>Takes in the pieces of an equal row.</summary>
    public void Join(OfferSceneItem other) => Quantity = Math.Min(MostPieces, Quantity + other.Quantity);

    static (int, string?) Key(ProposalItemProductSelection choice) => (choice.CatalogPropertyId, choice.SelectionValue);

    public void Describe(IEnumerable<string> choices)
    {
        Choices = string.Join(", ", choices.Where(text => text.Length > 0).Distinct());
        Get<OfferRow>()?.Refresh();
    }

    public void Count(int pieces) => Quantity = pieces;

    /// <summary>A typed price takes the place of what the product is sold for now; a typed discount stays.</summary>
    public void Cost(decimal price) => (Price, special, isPriced) = (Money.ToCent(price), null, true);

    public void Reduce(decimal percent) => (Discount, special, isReduced) = (Money.ToCent(percent), null, true);

    /// <summary>With what the backend tells of the product when it reads the line back.</summary>
    public ProposalItemDetails ToDetails() =>
        Fill(
            new ProposalItemDetails
            {
                Product = new()
                {
                    Title = Name,
                    Code = Code,
                    Description = Article.Description,
                    Price = Price ?? 0,
                    SalesPrice = special ?? Price,
                    Dimensions = Sizes,
                    PreviewUrl = Article.PreviewURL,
                },
            }
        );

    public ProposalItem ToRecord() => Fill(new ProposalItem());

    T Fill<T>(T item)
        where T : ProposalItem
    {
        (item.ProductId, item.Quantity, item.CurrencyCode) = (ProductId, Quantity, CurrencyCode);
        (item.Price, item.SalesPrice, item.TotalPrice) = (Price ?? 0, SalesPrice, TotalPrice);
        (item.Notes, item.ProposalItemProductSelections) = (Notes.Write(), Selections.Count > 0 ? [.. Selections] : null);
        return item;
    }
}
