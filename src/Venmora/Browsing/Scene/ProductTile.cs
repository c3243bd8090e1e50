using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>A product as the pages show it: its material, its name, whether it is new, and the heart.</summary>
static class ProductTile
{
    /// <summary>The picture's height as a part of its width, where products of all sizes stand together.</summary>
    public const float Share = 0.85f;

    /// <summary>A plank or a curtain would make a strip: the proportions of pictures stay within these.</summary>
    const float LeastShare = 0.6f,
        MostShare = 1.4f;

    /// <summary>The proportions of a product's own face.</summary>
    public static float ShareOf(Product product) =>
        FaceSize.Of(product) is { } size ? Math.Clamp(size.Height / size.Width, LeastShare, MostShare) : Share;

    /// <param name="line">Stands below the name.</param>
    /// <param name="chosen">Left out: the tile is only looked at.</param>
    /// <param name="share">For a picture that is lower than the others beside it.</param>
    public static SceneObject Make(Product product, string line, Action<MaterialProperties>? chosen, float share = 0)
    {
        var preview = ProductManagement.PreviewOf(product);
        if (preview is not null)
            Previews.Of(World.Current).Follow(product.Code ?? "", product.UInt2 ?? 0, preview);
        return new LibraryCard
        {
            Title = product.Title ?? "",
            Line = line,
            Look = CardLook.Page,
            Share = share,
            Code = product.Code,
            Preview = preview ?? "",
            Chosen = chosen is null ? null : () => chosen(MaterialProperties.Of(product)),
            Marked = picture => Mark(picture, product),
        }.Make("Material");
    }

    static void Mark(SceneObject picture, Product product)
    {
        if (ProductManagement.IsNew(product))
            picture.Children.Add(NewBadge());
        var heart = Heart.Make(product);
        heart.Rect.Pin(1, 1, -8, -8);
        picture.Children.Add(heart);
    }

    public static SceneObject NewBadge()
    {
        var badge = Ui.Badge("New", Texts.Of("Yeni", "New"), Colour.White, Palette.Accent);
        badge.Rect.Pin(0, 1, 10, -10);
        return badge;
    }
}
