/*
 * Builds a panel for one product and fills it in two passes. Show stores the product, puts up
 * whatever picture is at hand and calls Ask, which writes the known fields at once and starts
 * Load. Load waits for the details, writes again through the same Write method, and then sees to
 * the picture. Ask is also the way in for the retry button, a change of language and the panel
 * being enabled. Show has to come first, since Write and the button that places the product rely
 * on the product field being set.
 */
using System.Collections;
using System.Globalization;
using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// "ObjectsDetailPanel": what a product looks like, what it costs and how large it is. What the library knows is there at once, the rest
/// follows.
/// </summary>
public sealed class ProductDetails : Component
{
    readonly Image picture;
    readonly PreviewPicture preview = new();
    readonly Text name,
        code,
        price,
        listPrice,
        unit,
        description,
        missing;
    /// <summary>
    /// Width, height and depth in this order; Write pairs them by position with Dimensions X, Y and
    /// Z.
    /// </summary>
    readonly Text[] sizes;
    readonly SceneObject amounts,
        waiting,
        problem,
        again;
    /// <summary>
    /// Paired by position in Write: the first goes with Link, the second with URL2. A new link
    /// needs its address at the same place there.
    /// </summary>
    readonly SceneObject[] links;
    /// <summary>
    /// Null until Show is called. The link buttons and Ask allow for that; Write and the placing
    /// button do not.
    /// </summary>
    ObjectProperties? product;
    /// <summary>
    /// The language of the last Ask that got as far as writing. OnEnabled compares it, because a
    /// change of language is not heard while the panel is disabled.
    /// </summary>
    string? told;

    public ProductDetails(Action close, Action<ObjectProperties> place)
    {
        var shown = new SceneObject("ObjectImageDetail", new Image { Colour = Palette.Sunken, Radius = 12 }, preview).Keep(out picture);
        // The f matters: 4 / 3 in whole numbers would be 1 and make the place square.
        shown.Rect.Aspect = 4 / 3f;
        var (sizeRows, sizeTexts) = Sizes();
        sizes = sizeTexts;
        amounts = Ui.Column(
            "Amounts",
            12,
            new SceneObject("Price", new Flow { Spacing = 6 }).With(
                Ui.Label("ObjectPrice", "", TextStyle.Title.Amount).Keep(out price),
                // So high, it stands on the price's base line.
                Ui.Label("Unit", "", TextStyle.Compact, Palette.Ink3).Sized(height: 33).Keep(out unit),
                ListPrice.Make("ListPrice", out listPrice)
            ),
            sizeRows
        );
        waiting = new SceneObject("Waiting", new Loading { Busy = true }) { Rect = { Height = 96 } };
        again = Ui.Button("Again", "", icon: "refresh", clicked: Ask, height: Ui.Small).Says("Yeniden dene", "Try again");
        problem = new SceneObject(
            "Problem",
            new Image { Colour = Palette.WarnTint, Radius = 8 },
            new Column
            {
                Padding = 12,
                Spacing = 8,
                Align = Align.Start,
            }
        )
        {
            Children = { Ui.Label("Missing", "", TextStyle.Compact, Palette.Warn, lines: 0).Keep(out missing), again },
        };
        links =
        [
            Ui.Button("LinkToURLOBJECT", "", icon: "external", clicked: () => product?.GoToURL()).Says("Ürün sayfası", "Product page"),
            Ui.Button("LinkToURLOBJECT2", "", icon: "external", clicked: () => product?.GoToURL2())
                .Says("Ayrıntılı bilgi", "More about it"),
        ];
        // The words stand below the picture, or beside it where there is room.
        var content = new SceneObject(
            "Content",
            new Grid
            {
                SmallestCell = 250,
                MostColumns = 2,
                Spacing = 20,
                RowSpacing = 12,
                Padding = new Insets(16, 12, 16, 16),
            }
        )
        {
            Children =
            {
                shown,
                Ui.Column(
                    "Words",
                    12,
                    Ui.Column(
                        "Names",
                        2,
                        Ui.Label("BrandNameObjectText", "", TextStyle.Title, lines: 0).Keep(out name),
                        Ui.Label("KoduObjectText", "", TextStyle.Small, Palette.Ink3).Keep(out code)
                    ),
                    amounts,
                    waiting,
                    problem,
                    Ui.Label("AciklamaObjectText", "", TextStyle.Body, Palette.Ink2, lines: 0).Keep(out description),
                    links[0],
                    links[1]
                ),
            },
        };
        // The result is discarded because the new object takes this component along, and it is
        // reached through Object from then on.
        _ = new SceneObject("ObjectsDetailPanel", this, new Column(), new ClosesOnEscape { Close = close })
        {
            Children =
            {
                new SceneObject("Head", new Row { Padding = (8, 10), Spacing = 4 })
                {
                    Children =
                    {
                        Ui.IconButton("CloseDetails", "back", "", close).Says("Kitaplığa dön", "Back to the library"),
                        Ui.Label("Title", "", TextStyle.Heading).Says("Ürün bilgisi", "About this product"),
                    },
                },
                Ui.Line(),
                new SceneObject("View", new ScrollView()) { Rect = { Grow = 1 }, Children = { content } },
                Ui.Line(),
                new SceneObject("Buttons", new Row { Padding = 12, Justify = Align.End })
                {
                    Children =
                    {
                        Ui.Button("Download", "", ButtonKind.Soft, "plus", () => place(product!)).Says("Odaya koy", "Place in the room"),
                    },
                },
            },
        };
    }

    static (SceneObject, Text[]) Sizes()
    {
        var texts = new Text[3];
        var rows = Ui.Column("Sizes", 6);
        foreach (
            var (i, name, turkish, english) in ((int, string, string, string)[])
                [(0, "WidthValue", "Genişlik", "Width"), (1, "HeightValue", "Yükseklik", "Height"), (2, "DepthValue", "Derinlik", "Depth")]
        )
            rows.Children.Add(
                Ui.Row(
                    name + "Row",
                    8,
                    Ui.Label("Label", "", colour: Palette.Ink2).Says(turkish, english).Sized(grow: 1),
                    Ui.Amount(name, "").Keep(out texts[i])
                )
            );
        return (rows, texts);
    }

    public void Show(ObjectProperties shown)
    {
        product = shown;
        preview.Path = null;
        // The product's own picture goes first. Only without one does the preview get a path to
        // fetch from, as both would draw on the same image.
        ShowPicture(shown.onizlemesi);
        if (shown.onizlemesi is null)
            preview.Path = shown.PreviewURL;
        Ask();
    }

    void ShowPicture(Texture? own) => (picture.Picture, picture.Colour) = (own, own is null ? Palette.Sunken : Colour.White);

    // A panel that was closed meanwhile asks again.
    protected override void OnEnabled()
    {
        Translation.Changed += Ask;
        if (told != Texts.Language && product is { Answer: not DetailsAnswer.NotAsked })
            Ask();
        if (product is { Answer: DetailsAnswer.NotAsked })
            Ask();
    }

    protected override void OnDisabled() => Translation.Changed -= Ask;

    void Ask()
    {
        // Stops before the check below, so that a Load begun for an earlier product ends even when
        // the panel is hidden. Load writes through the product field, which by now may hold
        // another product.
        StopRoutines();
        // A hidden panel leaves here with told unchanged and nothing requested. A product whose
        // answer is still NotAsked is then picked up by OnEnabled.
        if (product is null || !Object.ShownInTree)
            return;
        told = Texts.Language;
        Write(asking: true);
        Run(Load(product));
    }

    IEnumerator Load(ObjectProperties wanted)
    {
        yield return wanted.AskDetails();
        // Written before the picture is fetched, so that price and sizes do not wait for it.
        Write(asking: false);
        yield return wanted.GetPreviewImage(wanted.Details?.PreviewUrl);
        if (wanted.onizlemesi is { } own)
            ShowPicture(own);
        // The backend expects this call after a look at a product; nothing of the reply is shown.
        if (wanted.Answer == DetailsAnswer.Known)
            yield return QVSConnectionPool.Client.Get(QVS_URL.GET_CATEGORY_PROPERTIES, $"{wanted.ProductId}");
    }

    void Write(bool asking)
    {
        var shown = product!;
        name.Content = shown.ShownName;
        code.Content = shown.kodu ?? "";
        ListPrice.Show(ProductPrice.InCurrencies(shown), price, listPrice);
        unit.Content = string.IsNullOrEmpty(shown.SalesType) ? "" : $"/ {Texts.Known(shown.SalesType)}";
        // A size of 60.5 reads "60.5 cm", or "60,5 cm" where the culture writes a comma. The
        // parent is the whole row, so a size of 0 hides its label too.
        foreach (var (text, size) in sizes.Zip([shown.Dimensions.X, shown.Dimensions.Y, shown.Dimensions.Z]))
        {
            text.Content = $"{size.ToString("0.##", CultureInfo.CurrentCulture)} cm";
            text.Object.Parent!.Shown = size > 0;
        }
        // The long description wins, the short one stands in when it is null or empty, and with
        // neither the label is hidden.
        description.Content = (string.IsNullOrEmpty(shown.aciklamasi) ? shown.kisaAciklama : shown.aciklamasi) ?? "";
        description.Object.Shown = description.Content.Length > 0;
        foreach (var (link, address) in links.Zip([shown.Link, shown.URL2]))
            link.Shown = !string.IsNullOrEmpty(address);

        // One of the three is shown at a time. Known details show the amounts even while asking
        // again. After a failure, a retry shows the waiting sign (asking, not known), and a second
        // failure brings the problem box back.
        var known = shown.Answer == DetailsAnswer.Known;
        (waiting.Shown, amounts.Shown, problem.Shown) = (asking && !known, known, !asking && !known);
        // Only a failed request can be repeated from here; for SignedOut and NotFound the box has
        // words alone.
        again.Shown = shown.Answer == DetailsAnswer.Failed;
        // Set on each pass, even while the box is hidden. The last case therefore also takes
        // NotAsked and Known, whose words stay unseen once the details are known or while they are
        // awaited.
        missing.Content = shown.Answer switch
        {
            DetailsAnswer.SignedOut => Texts.Of("Fiyat ve ölçüler için oturum açın.", "Sign in to see its price and sizes."),
            DetailsAnswer.NotFound => Texts.Of(
                "Bu ürünün fiyatı ve ölçüleri sunucuda yok.",
                "The server has no price and no sizes for this product."
            ),
            _ => Texts.Of("Fiyat ve ölçüler yüklenemedi.", "Its price and sizes could not be loaded.")
                + " "
                + FailedRequest.Advice(reached: !shown.NotReached),
        };
    }
}
