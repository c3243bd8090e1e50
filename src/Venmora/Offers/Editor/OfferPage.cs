/*
 * Lays out the offer over the whole window: a bar with the actions, the rows with their heads, the
 * summary, and optionally a library drawer and a panel of search results. The constructor builds
 * the fixed parts, while AddLibrary and AddFound add the optional ones. Arrange is the centre: it
 * runs when the screen changes, when the summary changes size and when the library is opened or
 * closed, and it sets places, widths and the flags Narrow and Stacked, which it passes on to the
 * rows. Whoever fills Rows calls ShowRows afterwards, so that list, heads and empty message fit
 * what is there.
 */
using System.Numerics;
using Engine;
using Venmora.Shell;
using Venmora.Workspace;

namespace Venmora.Offers;

/// <summary>"OfferPanel": the offer over the whole window.</summary>
sealed class OfferPage
{
    /// <summary>
    /// The names with Least are widths below which something gives way: the price column, the large
    /// price in the summary, and the words on the buttons. The others are fixed sizes of the
    /// layout.
    /// </summary>
    const float Bar = 60,
        SummaryWide = 352,
        SummarySmall = 304,
        LibraryWide = 300,
        LeastForPrices = 1200,
        ToolsHeight = 60,
        LeastForLargePrice = 900,
        LeastForWords = 600;

    readonly SceneObject body,
        heads,
        list,
        currencies;
    readonly Text title,
        line,
        missing;
    /// <summary>
    /// These stay null until AddLibrary and AddFound are called, so code that lays them out has to
    /// allow for their absence.
    /// </summary>
    SceneObject? library,
        found;
    Toggle? libraryButton;
    /// <summary>
    /// Remembered from ShowRows, because Arrange decides anew about the last head whenever the
    /// width changes.
    /// </summary>
    bool hasMenus;

    public OfferPage(OfferSystem offer)
    {
        Summary = new OfferSummary(offer);
        PDF = Ui.Button("PDF", "PDF", ButtonKind.Quiet, "document", offer.GetProposalPDF);
        PDF.Add(new Tooltip { Text = "PDF", WhyOff = () => Texts.Of("Önce teklifi kaydedin", "Save the offer first") });
        Mail = Ui.Button("SendMailButton", "", ButtonKind.Quiet, "mail", offer.OpenSendProposalPanel);
        // Arrange enables this only while the button has lost its word.
        Mail.Add(new Tooltip());
        Mail.Says("E-posta gönder", "Send by mail");
        Save = Ui.Button("SaveOfferButton", "", ButtonKind.Primary, "save", offer.SaveOffer).Says("Teklifi kaydet", "Save the offer");
        var words = Ui.Column(
                "Words",
                0,
                Ui.Label("Title", "", TextStyle.Body.Strong).Keep(out title),
                Ui.Label("Line", "", TextStyle.Compact, Palette.Ink2).Keep(out line)
            )
            .Sized(grow: 1);
        // Escape belongs to the button alone: what Escape closes is a form, and Enter in a row would save the offer.
        var back = Ui.IconButton("CloseOffer", "back", "", offer.AskClose).Says("Geri", "Back");
        back.Add(new ClosesOnEscape { Close = offer.AskClose });
        var top = new SceneObject(
            "OfferBar",
            new Image { Colour = Palette.Surface, Catches = true },
            new Row { Padding = (12, 0), Spacing = 8 }
        )
        {
            Children = { back, words, PDF, Mail, Save },
        };
        // Stretched along the upper edge of the window, with the pivot on that edge, so the height
        // reaches downwards.
        top.Rect.AnchorMin = new Vector2(0, 1);
        top.Rect.AnchorMax = Vector2.One;
        top.Rect.Pivot = new Vector2(0.5f, 1);
        top.Rect.Height = Bar;

        Rows = new SceneObject(
            "OfferedObjectsContent",
            new Image
            {
                Colour = Palette.Surface,
                Radius = 12,
                Outline = Palette.Line,
                Clips = true,
            },
            new Column()
        );
        heads = Heads();
        // Loading sits on the list itself, which is why ShowRows keeps the list in sight while it
        // is busy. EscapeEndsTyping is here so that Escape in a row's field ends the typing before
        // CloseOffer gets to see it.
        list = new SceneObject("OfferRows", new ScrollView { RoomAtEnd = 24 }, new EscapeEndsTyping(), new Loading())
        {
            Rect = { Grow = 1 },
            Children = { new SceneObject("Content", new Column()) { Children = { Rows } } },
        };
        // Has no content of its own at first; AddLibrary puts the message in, since that speaks of
        // the library.
        Empty = new SceneObject("Empty", new Column { Justify = Align.Centre }) { Rect = { Grow = 1 } }.Hidden();
        Selection = Ui.Button("RemoveSelectedButton", "", icon: "trash", clicked: offer.RemoveSelected)
            .Says("Seçilenleri sil", "Delete the selected rows")
            .Hidden();
        // Stays hidden until a caller shows it, and so does the Selection button inside.
        Tools = new SceneObject("Tools", new Row { Spacing = 8 }) { Children = { Selection } }.Hidden();
        currencies = new SceneObject("Currencies", new Flow { Spacing = 8 }).Hidden();
        // Arrange looks this column up by the name "Rows", so the name must not change. It is not
        // the object in the property Rows, which lies deeper, inside the list.
        var left = new SceneObject("Rows", new Column { Padding = new Insets(24, 16, 24, 0), Spacing = 8 })
        {
            Children =
            {
                Tools,
                currencies,
                Ui.Label("Missing", "", colour: Palette.Warn, lines: 0).Keep(out missing).Hidden(),
                heads,
                list,
                Empty,
            },
        };
        body = new SceneObject("Body") { Children = { left, Summary.Object } };
        body.Rect.Fill(top: Bar);
        var edge = new SceneObject("Edge", new Image { Colour = Palette.Line });
        edge.Rect.AnchorMin = Vector2.UnitY;
        edge.Rect.AnchorMax = Vector2.One;
        edge.Rect.Pivot = new Vector2(0.5f, 1);
        edge.Rect.Height = 1;
        // The line covers the last unit of the bar: its top is at 1 - 60 = -59 and its foot at
        // -60, where the body begins.
        edge.Rect.Position = new Vector2(0, 1 - Bar);
        Object = new SceneObject("OfferPanel", new Image { Colour = Palette.Ground, Catches = true })
        {
            Children = { body, top, edge },
        }.Filling();
        Object.Add(new AdjustScreen { BySize = true, Arrange = Arrange });
        // Below the rows the summary has no set height, and the rows end where it starts. When its
        // content makes it taller, everything is placed again for the same window shape.
        Summary.Object.Rect.SizeChanged += () => Arrange(arranged);
    }

    public SceneObject Object { get; }
    public SceneObject PDF { get; }
    public SceneObject Mail { get; }
    public SceneObject Save { get; }
    public SceneObject Selection { get; }

    /// <summary>The rows of the offer, in its order.</summary>
    public SceneObject Rows { get; }

    /// <summary>Stands above the rows: ways to add to them.</summary>
    public SceneObject Tools { get; }

    /// <summary>Shown in place of the rows while there are none.</summary>
    public SceneObject Empty { get; }

    public OfferSummary Summary { get; }

    /// <summary>The rows are being put together.</summary>
    public Loading Waiting => list.Need<Loading>();

    /// <summary>
    /// Set by Arrange. Rows that are added later can read it here, as Arrange reaches only those
    /// already present.
    /// </summary>
    public bool Narrow { get; private set; }

    /// <summary>Names stand above their amounts.</summary>
    public bool Stacked { get; private set; }

    /// <summary>
    /// Puts the library beside the rows, with a button to open and close it. Where there is little room it takes their place.
    /// </summary>
    public void AddLibrary(SceneObject content)
    {
        // To be called once: another call would add a second message, drawer and button.
        Empty.Children.Add(
            Ui.Empty(
                "EmptyOffer",
                "offer",
                Texts.Of("Teklifte ürün yok", "No products yet"),
                Texts.Of("Ürün arayın ya da kitaplıktan seçin.", "Search for products or choose them in the library.")
            )
        );
        library = new SceneObject(
            "LibraryDrawer",
            new Image
            {
                Colour = Palette.Surface,
                Outline = Palette.Line,
                Catches = true,
            }
        )
        {
            Children = { content },
        };
        body.Children.Add(library);
        Tools.Children.Add(Ui.Space());
        Tools.Children.Add(
            Ui.Toggle(
                    "LibraryButton",
                    ToggleKind.Chip,
                    " ",
                    on =>
                    {
                        // The drawer is switched first, because Arrange reads its Shown to share
                        // out the width.
                        library.Shown = on;
                        Arrange(Object.World!.Interface.Shape);
                    },
                    on: true,
                    icon: "cabinet"
                )
                .Says("Kitaplık", "Library")
                .Keep(out Toggle button)
        );
        // UncoverRows closes the drawer through this button, so that the chip and the drawer never
        // disagree.
        libraryButton = button;
    }

    /// <summary>Lays over the rows what a search finds.</summary>
    public void AddFound(SceneObject panel)
    {
        found = panel;
        // The top margin leaves the tools uncovered. Being in the same column as the tools, the
        // panel moves along when the library takes room on the left.
        panel.Rect.Fill(24, ToolsHeight, 24, 16);
        Tools.Parent!.Children.Add(panel);
    }

    /// <summary>Gives the rows their place back where the library lies over them.</summary>
    public void UncoverRows()
    {
        // In a wide window the library stands beside the rows and covers nothing, so it is left
        // open.
        if (libraryButton is not null && Object.World!.Interface.Shape != WindowShape.Wide)
            libraryButton.On = false;
    }

    static SceneObject Heads()
    {
        // A width of 0 means that the column takes whatever the others leave.
        static SceneObject Head(string name, string turkish, string english, float width, TextAlign align = TextAlign.Right)
        {
            var label = Ui.Label(name, "", TextStyle.Compact, Palette.Ink3, align).Says(turkish, english);
            return width > 0 ? label.Sized(width: width) : label.Sized(grow: 1);
        }
        return new SceneObject("Heads", new Row { Padding = (12, 4), Spacing = 12 })
        {
            Children =
            {
                Head("Product", "Ürün", "Product", 0, TextAlign.Start),
                Head("Count", "Adet", "Quantity", OfferColumns.Count, TextAlign.Centre),
                Head("Price", "Birim fiyat", "Unit price", OfferColumns.Price),
                Head("Discount", "İskonto", "Discount", OfferColumns.Discount),
                Head("Total", "Tutar", "Amount", OfferColumns.Total),
                new SceneObject("More") { Rect = { Width = OfferColumns.More } },
            },
        };
    }

    /// <summary>
    /// The shape of the last layout, needed to notice a window that stops being wide and to repeat
    /// the layout when only the summary has changed.
    /// </summary>
    WindowShape arranged;

    void Arrange(WindowShape shape)
    {
        // The new shape is stored before UncoverRows is called. That closes the library, whose
        // button calls Arrange again; the inner call then sees no change from wide and does not
        // come back here.
        var before = arranged;
        arranged = shape;
        // A window that has become small shows the products that were beside the library, or those that are being searched.
        if (before == WindowShape.Wide && shape != before && (Rows.Children.Count > 0 || found is { Shown: true }))
            UncoverRows();
        var (summary, left) = (Summary.Object.Rect, body.Child("Rows")!.Rect);
        var below = AdjustScreen.IsNarrow(Object.World!.Interface);
        // The summary is arranged before it is placed, since its form affects the height that the
        // rows must leave free. It is tight only when it lies below and the window is under 900
        // wide.
        Summary.Arrange(below, tight: below && Object.World.Interface.Size.X < LeastForLargePrice);
        if (below)
        {
            (summary.AnchorMin, summary.AnchorMax, summary.Pivot) = (Vector2.Zero, Vector2.UnitX, new Vector2(0.5f, 0));
            (summary.Width, summary.Height, summary.RelativeSize) = (null, null, Vector2.Zero);
            // A summary 140 high leaves the rows ending 140 above the lower edge. If its height
            // changes after this, SizeChanged brings Arrange round again.
            left.Fill(bottom: summary.Size.Y);
            // Over the rows the library starts beneath the tools, so its button can still be
            // reached to close it.
            library?.Rect.Fill(top: ToolsHeight, bottom: summary.Size.Y);
        }
        else
        {
            var width = shape == WindowShape.Wide ? SummaryWide : SummarySmall;
            (summary.AnchorMin, summary.AnchorMax, summary.Pivot) = (Vector2.UnitX, Vector2.One, new Vector2(1, 0.5f));
            (summary.Width, summary.Height, summary.RelativeSize) = (width, null, Vector2.Zero);
            // Only a wide window gives the library a column of its own. At 1600 the rows then keep
            // 1600 - 300 - 352 = 948; in other shapes the drawer lies over them.
            var beside = library is { Shown: true } && shape == WindowShape.Wide;
            left.Fill(left: beside ? LibraryWide : 0, right: width);
            if (beside)
            {
                (library!.Rect.AnchorMin, library.Rect.AnchorMax, library.Rect.Pivot) = (Vector2.Zero, Vector2.UnitY, new Vector2(0, 0.5f));
                (library.Rect.Position, library.Rect.RelativeSize, library.Rect.Width) = (Vector2.Zero, Vector2.Zero, LibraryWide);
            }
            else
                library?.Rect.Fill(top: ToolsHeight, right: width);
        }
        // Goes by the real width of the page and not by the window shape; Stacked follows from it
        // too.
        var words = Object.Rect.Size.X >= LeastForWords;
        foreach (var button in (SceneObject[])[PDF, Mail])
            button.Child("Text")!.Shown = words;
        Mail.Need<Tooltip>().Enabled = !words;
        // An open library can make even a wide window narrow: at 1450 there remain 1450 - 300 =
        // 1150, less than 1200. With the library closed the same window is not narrow.
        Narrow = shape != WindowShape.Wide || library is { Shown: true } && Object.Rect.Size.X - LibraryWide < LeastForPrices;
        Stacked = !words;
        // Three cases: with enough room both heads show, when narrow only the product, and when
        // stacked only the price. In the last case the price grows into the space that the product
        // gave up.
        var (product, price) = (heads.Child("Product")!, heads.Child("Price")!);
        (product.Shown, price.Shown) = (!Stacked, !Narrow || Stacked);
        (price.Rect.Width, price.Rect.Grow) = (Stacked ? 10 : OfferColumns.Price, Stacked ? 1 : 0);
        heads.Need<Row>().Spacing = OfferColumns.Spacing(Narrow);
        // Must come after Stacked has been set, which it reads.
        ShowMoreHead();
        // Children without an OfferRow are passed over.
        foreach (var row in Rows.Children)
            row.Get<OfferRow>()?.Arrange(Narrow, Stacked);
    }

    /// <summary>
    /// An empty second text hides its line, so the title does not stand above a gap.
    /// </summary>
    public void Name(string what, string about) => (title.Content, line.Content, line.Object.Shown) = (what, about, about.Length > 0);

    /// <summary>Says above the rows what the offer lacks, for as long as it is open.</summary>
    public void SayMissing(string what) => (missing.Content, missing.Object.Shown) = (what, what.Length > 0);

    /// <param name="maySave">Customers read their offer.</param>
    /// <param name="hasMenus">There is something to do with a row.</param>
    public void ShowRows(bool maySave, bool hasMenus)
    {
        (Save.Shown, this.hasMenus) = (maySave, hasMenus);
        // Reads the hasMenus that has just been stored.
        ShowMoreHead();
        // With rows, list and heads show; while loading without rows, the bare list shows;
        // otherwise the empty message does. Nothing here watches the rows, so call this again
        // after they or the loading have changed.
        var any = Rows.Children.Count > 0;
        (list.Shown, heads.Shown, Empty.Shown) = (any || Waiting.Busy, any, !any && !Waiting.Busy);
    }

    /// <summary>Where there are several currencies, each is one press away: "EUR · 5 products".</summary>
    public void ShowCurrencies(IReadOnlyList<(string Code, int Pieces)> known, string open, Action<string> chosen)
    {
        // Whoever reads the rows sees bare amounts.
        heads.Child("Total")!.Need<Text>().Content = Texts.Of("Tutar", "Amount") + $" ({open})";
        // With a single currency there is nothing to choose, and the code in the head of the
        // amounts is enough.
        currencies.Shown = known.Count > 1;
        // Chips are made anew only when the codes or their order differ. When just the counts or
        // the open currency change, the present ones are kept and relabelled below.
        if (!currencies.Children.Select(chip => chip.Name).SequenceEqual(known.Select(one => one.Code)))
        {
            foreach (var old in currencies.Children)
                old.Destroy();
            var group = new ToggleGroup();
            foreach (var (code, _) in known)
            {
                currencies.Children.Add(
                    Ui.Toggle(code, ToggleKind.Chip, " ", on =>
                        {
                            // Choosing one chip switches another off, and that must not count as a
                            // choice.
                            if (on)
                                chosen(code);
                        })
                        .Keep(out Toggle made)
                );
                made.Group = group;
            }
        }
        foreach (var (chip, (code, pieces)) in currencies.Children.Zip(known))
        {
            // Set quietly, so that showing the open currency does not call chosen as a press
            // would.
            chip.Need<Toggle>().SetQuietly(code == open);
            // One piece reads "EUR · 1 product", two read "EUR · 2 products"; the Turkish text is
            // the same for both.
            chip.Child("Text")!.Need<Text>().Content =
                $"{code} · " + Texts.Of($"{pieces} ürün", pieces == 1 ? "1 product" : $"{pieces} products");
        }
    }

    /// <summary>
    /// This head has no text and only holds the width above the menus, so it goes when rows have
    /// none or are stacked.
    /// </summary>
    void ShowMoreHead() => heads.Child("More")!.Shown = hasMenus && !Stacked;

    /// <summary>
    /// Asks for a position past any content, so the length of the list need not be known.
    /// </summary>
    public void GoToEnd() => list.Need<ScrollView>().GoSmoothly(float.MaxValue);
}
