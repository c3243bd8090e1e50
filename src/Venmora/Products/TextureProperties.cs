using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Products;

/// <summary>What the library knows of a texture: on its card, and wherever a surface is given one.</summary>
public sealed class TextureProperties : Component
{
    /// <summary>The texture's code, or the whole address of its package.</summary>
    public string? MaterialAddress { get; set; }

    public string? PreviewURL { get; set; }

    /// <summary>The surfaces that take it.</summary>
    public DokuEnum Dokular { get; set; }

    /// <summary>The price group of products that have it, from 1 to 5; 0 leaves their price.</summary>
    public int Kategori { get; set; }

    public int Version { get; set; }

    /// <summary>The codes of its finishes, joined by "|". With several the user is asked.</summary>
    public string? SurfaceType { get; set; }

    /// <summary>The user says how large it is shown, and where it begins.</summary>
    public bool useTilingToggle { get; set; }
    public float defaultTilingDegeri
    {
        get;
        set => field = value == 0 ? 1 : Math.Min(value, 40);
    } = 1;
    public float OffsetX { get; set; }
    public float OffsetY { get; set; }

    public string? enAltKategorisi { get; set; }
    public string? dokuAdi { get; set; }
    public string? EnglishName { get; set; }

    /// <summary>Its name in the user's language.</summary>
    public string ShownName => (Texts.InTurkish || string.IsNullOrEmpty(EnglishName) ? dokuAdi : EnglishName) ?? "";

    public string? kodu { get; set; }
    public string? serisi { get; set; }
    public string? turu { get; set; }
    public string? rengi { get; set; }
    public string? aciklamasi { get; set; }
    public string? markaAdi { get; set; }
    public string? Sezon { get; set; }
    public string? Kartela { get; set; }
    public string? KartelaKodu { get; set; }
    public string? Malzeme { get; set; }
    public string? MalzemeKodu { get; set; }
    public string? MalzemeAdi { get; set; }
    public string? MalzemeKisaMetin { get; set; }
    public string? Kullanim { get; set; }
    public string? KumasTipi { get; set; }
    public string? Renk { get; set; }
    public string? En { get; set; }
    public string? icerik { get; set; }
    public string? YikamaBilgisi { get; set; }
    public string? DesenTarzi { get; set; }
    public string? Etiket { get; set; }

    /// <summary>The texture's page on the web. One that begins with "/" lies on the catalogue's server.</summary>
    public string? urunSayfaURL { get; set; }

    public string? Page => urunSayfaURL is { } own && own.StartsWith('/') ? LoginConfiguration.loginURL + own : urunSayfaURL;

    /// <summary>The card's English words.</summary>
    public TextureWords? English { get; set; }

    /// <summary>What the card says in the user's language.</summary>
    public string? In(string? turkish, Func<TextureWords, string?> english) =>
        !Texts.InTurkish && English is { } words && english(words) is { Length: > 0 } text ? text : turkish;

    public string ShownDescription => Texts.Known(In(aciklamasi, words => words.aciklamasi));

    public static TextureProperties Of(Node node)
    {
        var texture = new TextureProperties
        {
            MaterialAddress = node.ObjectURL,
            PreviewURL = node.PreviewURL,
            Dokular = node.Textures,
            Kategori = node.Category,
            Version = node.Version,
            kodu = node.ID,
            dokuAdi = node.Name,
            EnglishName = node.Name_EN,
            KartelaKodu = node.ChardCode,
            enAltKategorisi = node.parent,
        };
        if (node.Card is { } card)
            texture.Take(card);
        texture.FillIn();
        return texture;
    }

    /// <summary>Takes over how a catalogue's card describes it.</summary>
    void Take(TextureProperties card)
    {
        markaAdi = card.markaAdi;
        serisi = card.serisi;
        Sezon = card.Sezon;
        Kartela = card.Kartela;
        Malzeme = card.Malzeme;
        MalzemeKisaMetin = card.MalzemeKisaMetin;
        Kullanim = card.Kullanim;
        KumasTipi = card.KumasTipi;
        DesenTarzi = card.DesenTarzi;
        Etiket = card.Etiket;
        rengi = card.rengi;
        En = card.En;
        icerik = card.icerik;
        YikamaBilgisi = card.YikamaBilgisi;
        (aciklamasi, urunSayfaURL, English) = (card.aciklamasi, card.urunSayfaURL, card.English ?? card.Get<TexturePropertiesEN>());
    }

    protected override void OnCreated() => FillIn();

    /// <summary>Some catalogues know these under other names.</summary>
    void FillIn()
    {
        static string? Or(string? own, string? other) => string.IsNullOrEmpty(own) ? other : own;
        (Kartela, kodu, MalzemeKisaMetin) = (Or(Kartela, KartelaKodu), Or(kodu, MalzemeKodu), Or(MalzemeKisaMetin, MalzemeAdi));
        (rengi, dokuAdi, turu) = (Or(rengi, Renk), Or(dokuAdi, MalzemeAdi), Or(turu, KumasTipi));
    }

    public void GoToURL() => Device.Current.WebPages.Open(Page ?? "");
}

/// <summary>The words of a texture's card in another language.</summary>
public abstract class TextureWords : Component
{
    public string? serisi { get; set; }
    public string? dokuAdi { get; set; }
    public string? kodu { get; set; }
    public string? rengi { get; set; }
    public string? turu { get; set; }
    public string? aciklamasi { get; set; }
    public string? Kullanim { get; set; }
    public string? icerik { get; set; }
    public string? YikamaBilgisi { get; set; }
}

public sealed class TexturePropertiesDE : TextureWords;

public sealed class TexturePropertiesEN : TextureWords;

public sealed class TexturePropertiesRU : TextureWords;
