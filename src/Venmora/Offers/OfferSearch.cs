/*
 * Searches the catalogue for what is typed and puts the ticked products into the offer. Typing,
 * Enter and a retry lead to Begin, which stops the search under way and starts GetObjects; that
 * fills the list through AddRow and has ShowSelection renew the count and the button. The rows
 * themselves hold the selection, as a record and a toggle each. Two fields tie Enter to the
 * answer: one keeps the text the rows belong to, the other that Enter is waiting for them.
 * AddSelected closes the panel and hands the records to OfferSystem.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Backend.Sales;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Offers;

/// <summary>"OfferSearchPanel": finds products of the catalogue by name or code, several of which can be added at once.</summary>
sealed class OfferSearch
{
    /// <summary>
    /// Counted without blanks at the ends; a shorter text gets a hint instead of a request.
    /// </summary>
    const int LeastLetters = 4;
    /// <summary>
    /// Seconds without typing before a request goes out, as each change starts the wait again.
    /// </summary>
    const double Pause = 0.4;

    readonly OfferSystem offer;
    readonly OfferPage page;
    readonly SceneObject panel,
        results,
        add;
    readonly TextInput field;
    readonly Text found;
    readonly Notice notice;
    /// <summary>
    /// Null until the first search. It is stopped before another starts, so that two searches do
    /// not fill the same list.
    /// </summary>
    Routine? searching;

    /// <summary>For what the products stand there.</summary>
    string answered = "";

    /// <summary>Enter was pressed before they did.</summary>
    bool goesIn;

    public OfferSearch(OfferSystem offer, OfferPage page)
    {
        (this.offer, this.page) = (offer, page);
        var input = Ui.Input("SearchField", icon: "search").Says("Ürün adı veya koduyla ekle", "Add by name or code").Keep(out field);
        // Before the gap that follows becomes wider, its words are read whole.
        input.Rect.Grow = 10;
        input.Rect.MaxWidth = 420;
        // A changed text takes back an Enter that is still waiting, so the focus stays with
        // whoever goes on typing.
        field.Changed += _ =>
        {
            goesIn = false;
            Begin(Pause);
        };
        field.Submitted += Enter;
        // The list below gets the same keys, so the arrows work from the field and from the rows.
        input.Add(new ListKeys(Go));
        page.Tools.Children.Add(input);
        input.Index = 0;

        results = new SceneObject("FoundObjectsContent", new Column { Padding = 4 }, new ListKeys(Go));
        var list = new SceneObject("Results", new ScrollView()) { Rect = { Grow = 1 }, Children = { results } };
        panel = new SceneObject(
            "OfferSearchPanel",
            new Image
            {
                Colour = Palette.Surface,
                Radius = 12,
                Elevation = 2,
                Outline = Palette.Line,
                Catches = true,
                Clips = true,
            },
            new Column(),
            new ClosesOnEscape { Close = Close }
        )
        {
            Rect = { Free = true },
            Children =
            {
                list,
                Notice.Make("SearchMessagePanel", list, out notice),
                Ui.Line(),
                new SceneObject("Buttons", new Row { Padding = 12, Spacing = 8 })
                {
                    Children =
                    {
                        Ui.Label("Found", "", TextStyle.Compact, Palette.Ink2).Keep(out found).Sized(grow: 1),
                        Ui.Button("CloseSearch", "", clicked: Close).Says("Kapat", "Close"),
                        Ui.Button("AddSelectedButton", "", ButtonKind.Soft, "plus", AddSelected).Keep(out add),
                    },
                },
            },
        }.Hidden();
        page.AddFound(panel);
    }

    public void TakeFocus() => field.Object.World!.Interface.Focus = field.Object;

    /// <summary>
    /// The search is stopped first, since it would otherwise show the panel again and fill it after
    /// closing.
    /// </summary>
    public void Close()
    {
        searching?.Stop();
        field.SetQuietly("");
        Empty();
        panel.Shown = false;
    }

    /// <summary>
    /// Takes away the rows and the notice together, then renews the count and disables the button,
    /// as nothing is ticked any more.
    /// </summary>
    void Empty()
    {
        foreach (var old in results.Children)
            old.Destroy();
        notice.Close();
        ShowSelection();
    }

    /// <summary>
    /// Searches without a pause for what the field holds now; the notice gets it as its retry.
    /// </summary>
    public void SearchObjects() => Begin(0);

    /// <summary>
    /// Rows for "walnut" while the field still says "walnut" are entered at once. If the text has
    /// changed since, they belong to an older search, so a new one starts without a pause and the
    /// focus follows when its answer comes.
    /// </summary>
    void Enter()
    {
        if (results.Children.Count > 0 && answered == field.Text.Trim())
            Go(1);
        else
        {
            goesIn = true;
            SearchObjects();
        }
    }

    /// <summary>From the field into what was found, through that, and back.</summary>
    bool Go(int direction)
    {
        var ui = field.Object.World!.Interface;
        // The order of the stops is the order on the screen: field, rows, button.
        SceneObject[] stops = [field.Object, .. results.Children, add];
        // FindIndex gives -1 where none of them has the focus; Down then leads to the field and Up
        // to nothing.
        var to = Array.FindIndex(stops, ui.HasFocus) + direction;
        // With three rows there are five stops, 0 to 4. Down from the last row reaches 4, the
        // button, only while something is ticked. False means that the focus has not moved.
        if (results.Children.Count == 0 || to < 0 || to == stops.Length || to == stops.Length - 1 && !add.Need<Button>().Interactable)
            return false;
        ui.FocusByKey(stops[to]);
        return true;
    }

    /// <summary>
    /// Stopping comes before the look at the length, so a text cut down to three letters also ends
    /// the search for the longer one.
    /// </summary>
    void Begin(double pause)
    {
        page.UncoverRows();
        searching?.Stop();
        if (field.Text.Trim().Length < LeastLetters)
        {
            // Has to come before the hint, because it closes the notice. An empty field then hides
            // the panel altogether.
            Empty();
            panel.Shown = field.Text.Trim().Length > 0;
            notice.Say(
                "search",
                Texts.Of("Aramak için yazmaya devam edin", "Go on typing to search"),
                Texts.Of($"En az {LeastLetters} harf gerekir.", $"It takes at least {LeastLetters} letters.")
            );
        }
        else
            searching = offer.Run(GetObjects(field.Text.Trim(), pause));
    }

    /// <summary>
    /// Runs as a routine that Begin or Close can stop at each wait: during the pause no request has
    /// been sent yet, and after it a stopped search no longer touches the rows.
    /// </summary>
    IEnumerator GetObjects(string wanted, double pause)
    {
        if (pause > 0)
            yield return Wait.Seconds(pause);
        if (!Reachability.IsReachable)
        {
            Empty();
            offer.NoInternetConnection();
            yield break;
        }
        panel.Shown = true;
        found.Content = Texts.Of("Ürünler Aranıyor...", "Searching Products...");
        var request = QVSConnectionPool.Client.Get(QVS_URL.GET_PRODUCTS, $"?SearchTerm={wanted}&lang={Texts.Language}");
        yield return notice.WaitFor(request, SearchObjects);
        // Older rows are kept until the answer is there, then they go together with the waiting
        // notice.
        Empty();
        // Set after a failure too; Enter still searches again then, because it also asks for rows.
        answered = wanted;
        // No list at all counts as a failure and offers a retry, an empty list as a search that
        // found nothing.
        if (request.Result<List<Product>>() is not { } products)
            notice.SayFailed("Bir hata ile karşılaşıldı.", "An Error has occurred.", request.Reason(), SearchObjects);
        else if (products.Count == 0)
            notice.Say(
                "search",
                Texts.Of("Herhangi bir ürün bulunamadı.", "No products were found."),
                Texts.Of($"“{wanted}” yerine başka bir ad ya da kod deneyin.", $"Try another name or code than “{wanted}”.")
            );
        else
            foreach (var product in products)
                AddRow(RecordOf(product));
        ShowSelection();
        // The focus moves to the first row only if it is still in the field, so it is not taken
        // from somebody who has gone elsewhere meanwhile.
        if (goesIn && field.Object.World!.Interface.HasFocus(field.Object))
            Go(1);
        // Used up with this answer, so a later one does not move the focus without a new Enter.
        goesIn = false;
    }

    static ObjectProperties RecordOf(Product product)
    {
        var record = new ObjectProperties { objeninIsmi = product.Title, kodu = product.Code };
        record.Take(product);
        return record;
    }

    /// <summary>
    /// The row carries its record and toggle from the start, so it can be counted and chosen before
    /// its picture and words are made. These are left to WhenSeen, and the fixed height keeps the
    /// row's place until then.
    /// </summary>
    public SceneObject AddRow(ObjectProperties record)
    {
        var toggle = new Toggle { Kind = ToggleKind.Row };
        toggle.Changed += _ => ShowSelection();
        toggle.Submitted += () => AddAlso(toggle);
        // A double click does the same as submitting the toggle: it adds this row and the others
        // that are ticked.
        var handlers = new PointerHandlers { Entries = { (PointerKind.DoubleClick, _ => AddAlso(toggle)) } };
        var row = new SceneObject("FoundObject", record, toggle, handlers, new Row { Padding = (12, 0), Spacing = 12 })
        {
            Rect = { Height = 56 },
        };
        row.Add(
            new WhenSeen(() =>
                row.With(
                    new SceneObject(
                        "Picture",
                        new Image
                        {
                            Colour = Palette.Sunken,
                            Radius = 8,
                            Clips = true,
                        },
                        new FetchedPicture(record.Details?.PreviewUrl) { Otherwise = Repository.ProductOf(record.kodu)?.PreviewURL }
                    )
                    {
                        Rect = { Width = 48, Height = 40 },
                    },
                    Ui.Column(
                            "Words",
                            0,
                            Ui.Label("Name", record.objeninIsmi ?? "", TextStyle.Body.Medium),
                            Ui.Label(
                                "Line",
                                string.Join(
                                    " · ",
                                    new[] { record.kodu, OfferedArticle.SizesOf(record.Dimensions) }.Where(text =>
                                        !string.IsNullOrEmpty(text)
                                    )
                                ),
                                TextStyle.Compact,
                                Palette.Ink2
                            )
                        )
                        .Sized(grow: 1),
                    ListPrice.Make("ListPrice", record.PlainPrice.List, record.PlainPrice.Amount),
                    Ui.Amount(
                        "Price",
                        Numbers.Amount(record.PlainPrice.Amount, Money.CurrencyOf(record.currencyCode)),
                        TextStyle.Body.Strong
                    )
                )
            )
        );
        results.Children.Add(row);
        return row;
    }

    /// <summary>
    /// A new list in the order of the rows, which stays usable when the rows are destroyed.
    /// </summary>
    List<ObjectProperties> Selected =>
        [.. results.Children.Where(row => row.Need<Toggle>().On).Select(row => row.Need<ObjectProperties>())];

    /// <summary>
    /// With 12 rows and 2 ticked it says "12 products found" and "Add 2 products". The button's
    /// state also decides whether the arrow keys can reach it.
    /// </summary>
    void ShowSelection()
    {
        var (count, all) = (Selected.Count, results.Children.Count);
        found.Content = all == 0 ? "" : Texts.Of($"{all} ürün bulundu", all == 1 ? "1 product found" : $"{all} products found");
        add.Need<Button>().Interactable = count > 0;
        add.Child("Text")!.Need<Text>().Content =
            count > 1 ? Texts.Of($"{count} ürünü ekle", $"Add {count} products") : Texts.Of("Teklife ekle", "Add to the offer");
    }

    /// <summary>
    /// Ticked first, because AddSelected takes only rows that are on.
    /// </summary>
    void AddAlso(Toggle found)
    {
        found.On = true;
        AddSelected();
    }

    public void AddSelected()
    {
        // Read before closing, which destroys the rows that hold the selection.
        var chosen = Selected;
        Close();
        foreach (var product in chosen)
            offer.AddObject(product);
        offer.Run(offer.GoToNewRows());
    }

    /// <summary>The arrows lead through a list.</summary>
    sealed class ListKeys(Func<int, bool> go) : Component, IKeys
    {
        /// <summary>
        /// Keys other than Up and Down give false without moving anything; Down goes one stop on,
        /// Up one back.
        /// </summary>
        bool IKeys.OnKey(Key key, Input input) => key is Key.Up or Key.Down && go(key == Key.Down ? 1 : -1);
    }
}
