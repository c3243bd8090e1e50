using Venmora.Backend;
using Venmora.Designer;
using Venmora.Products;

namespace Venmora.Offers;

/// <summary>What the texture mail says about one texture. Absent lines are left out.</summary>
public sealed record MailedTexture
{
    /// <summary>The name of its picture, without an ending.</summary>
    public required string Picture { get; init; }

    public string? Brand { get; init; }
    public string? Fabric { get; init; }
    public string? Series { get; init; }
    public string? Name { get; init; }
    public string? Code { get; init; }
    public string? Colour { get; init; }
    public string? Composition { get; init; }
    public string? Weight { get; init; }
    public string? Width { get; init; }
    public string? Washing { get; init; }

    /// <summary>The address of its product page.</summary>
    public string? Page { get; init; }

    /// <summary>What the library knows of a texture.</summary>
    public static MailedTexture Of(Node node)
    {
        var texture = TextureProperties.Of(node);
        return new()
        {
            Picture = node.PreviewURL ?? node.ObjectURL ?? "",
            Code = texture.kodu,
            Name = texture.ShownName,
            Brand = texture.markaAdi,
            Series = texture.In(texture.serisi, words => words.serisi),
            Fabric = texture.In(texture.KumasTipi, words => words.turu),
            Colour = texture.In(texture.rengi, words => words.rengi),
            Composition = texture.In(texture.icerik, words => words.icerik),
            Width = texture.En,
            Washing = texture.In(texture.YikamaBilgisi, words => words.YikamaBilgisi),
            Page = texture.Page,
        };
    }
}
