using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>What can be told of a texture, line by line. What nobody knows is left out.</summary>
public static class TextureLines
{
    static readonly (string Turkish, string English, Func<TextureProperties, string?> Of)[] all =
    [
        ("Marka", "Brand", texture => texture.markaAdi),
        ("Seri", "Series", texture => texture.In(texture.serisi, words => words.serisi)),
        ("Sezon", "Season", texture => texture.Sezon),
        ("Kartela", "Sample card", texture => texture.Kartela),
        ("Malzeme", "Material", texture => texture.Malzeme),
        ("Malzeme adı", "Name of the material", texture => texture.MalzemeKisaMetin),
        ("Kullanım", "Usage", texture => texture.In(texture.Kullanim, words => words.Kullanim)),
        ("Kumaş tipi", "Kind of fabric", texture => texture.In(texture.KumasTipi, words => words.turu)),
        ("Desen", "Pattern", texture => texture.DesenTarzi),
        ("Etiket", "Label", texture => texture.Etiket),
        ("Renk", "Colour", texture => texture.In(texture.rengi, words => words.rengi)),
        ("En", "Width", texture => texture.En),
        ("İçerik", "Composition", texture => texture.In(texture.icerik, words => words.icerik)),
        ("Yıkama", "Washing", texture => texture.In(texture.YikamaBilgisi, words => words.YikamaBilgisi)),
    ];

    public static IEnumerable<(string Label, string Value)> Of(TextureProperties texture) =>
        all.Select(line => (Texts.Of(line.Turkish, line.English), Texts.Known(line.Of(texture)))).Where(line => line.Item2.Length > 0);
}
