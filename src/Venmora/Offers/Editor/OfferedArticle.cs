using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Products;

namespace Venmora.Offers;

/// <summary>What an offer knows of the article in a row, wherever the row comes from.</summary>
public sealed record OfferedArticle
{
    /// <summary>The backend's id; 0 for what it does not know.</summary>
    public required int ProductId { get; init; }
    public required string Code { get; init; }
    public required string Name { get; init; }

    /// <summary>What the catalogue says of it.</summary>
    public required string Description { get; init; }
    public required string Sizes { get; init; }

    /// <summary>It has another size than the catalogue's.</summary>
    public required bool HasOwnSize { get; init; }

    /// <summary>Its picture: where that is known already, by its name in the library, or by its address.</summary>
    public required Texture? Picture { get; init; }
    public required string? LibraryPreview { get; init; }
    public required string? PreviewURL { get; init; }

    public required string CurrencyCode { get; init; }

    public static OfferedArticle Of(ObjectProperties product)
    {
        // The catalogue knows the usual size only. What was made wider or lower in the room is offered as it stands there.
        var own =
            product is { HasObject: true, Object.Tag: PlacedProducts.Tag }
            && Vector3.Distance(Vector3.Abs(product.Object.LocalScale), Vector3.One) >= 1e-3f;
        return new()
        {
            ProductId = product.ProductId,
            Code = product.kodu ?? "",
            Name = product.Details?.Title ?? product.ShownName,
            Description = product.aciklamasi ?? "",
            Sizes = SizesOf(own || product.Details is not { } told ? product.Dimensions : told.Sizes(product.Dimensions)),
            HasOwnSize = own,
            Picture = product.onizlemesi,
            LibraryPreview = product.PreviewURL,
            PreviewURL = product.Details?.PreviewUrl,
            CurrencyCode = Money.CurrencyOf(product.currencyCode),
        };
    }

    public static OfferedArticle Of(ProposalItemDetails stored)
    {
        var (product, size) = (stored.Product, LineNotes.Read(stored.Notes).Sizes);
        return new()
        {
            ProductId = stored.ProductId,
            Code = product?.Code ?? "",
            Name = product?.Title ?? $"{stored.ProductId}",
            Description = product?.Description ?? "",
            Sizes = size ?? Written(product?.Dimensions ?? ""),
            HasOwnSize = size is not null,
            Picture = null,
            LibraryPreview = null,
            PreviewURL = product?.PreviewUrl,
            CurrencyCode = Money.CurrencyOf(stored.CurrencyCode),
        };
    }

    /// <summary>The catalogue's "160x1.2x230" as sizes are written on this device.</summary>
    static string Written(string sizes) =>
        string.Join(
            " × ",
            sizes.ToLowerInvariant().Split('x').Select(size => Numbers.TryRead(size, out float length) ? Numbers.Write(length) : size)
        );

    public static string SizesOf(Vector3 product) =>
        string.Join(" × ", ((float[])[product.X, product.Y, product.Z]).Where(size => size > 0).Select(Numbers.Write));
}
