/*
 * Shows what can be chosen in the configurator, as picture cards with a search field or as plain
 * lines of text. A caller starts with Begin, which names the property and clears the panel, and
 * then fills it through one of the two public Show methods. Both turn their input into pairs of a
 * text and a function that makes the scene object, and hand these to the private Show. That one
 * keeps the pairs in "all" and lets Fill build the objects; a search filters the same pairs and
 * fills again.
 */
using Engine;
using Venmora.Backend;
using Venmora.Backend.Sales;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Catalog;

/// <summary>What a property can be, or the fittings that a body takes.</summary>
sealed class ValuesPanel
{
    readonly SceneObject searchRow,
        lines = new("Lines", new Column { Padding = 8, Spacing = 2 }),
        list;
    readonly LibraryList cards = new() { SmallestCard = 96 };
    readonly TextInput search;
    readonly Text title;
    readonly Notice notice;
    readonly Loading loading = new();
    (string Text, Func<SceneObject> Make)[] all = [];

    public ValuesPanel(Action close)
    {
        // Keep sets the search field while this row is built, so the row has to come before the
        // line that listens to its changes.
        searchRow = new SceneObject("SearchRow", new Column { Padding = new Insets(16, 12, 16, 4) })
        {
            Children = { Ui.Input("Search", icon: "search").Says("Ara", "Search").Keep(out search) },
        };
        search.Changed += SearchTexture;
        // The order of the two children counts: the private Show reaches the scroll view as
        // Children[1]. The list also has to exist before the panel's object, whose notice is made
        // for it.
        list = new SceneObject("Values", new Column())
        {
            Rect = { Grow = 1 },
            Children =
            {
                cards.Object,
                new SceneObject("Scroll", new ScrollView()) { Rect = { Grow = 1 }, Children = { lines } },
            },
        };
        Object = new SceneObject("ValuesPanel", new Image { Colour = Palette.Page }, loading, new Column())
        {
            Children =
            {
                new SceneObject("Head", new Row { Padding = new Insets(16, 0, 8, 0), Spacing = 8 })
                {
                    Rect = { Height = 52 },
                    Children =
                    {
                        Ui.Label("Title", "", TextStyle.Body.Strong).Keep(out title).Sized(grow: 1),
                        Ui.IconButton("CloseValues", "close", "", close, Ui.Small).Says("Kapat", "Close"),
                    },
                },
                Ui.Line(),
                searchRow,
                list,
                Notice.Make("Nothing", list, out notice),
            },
        };
    }

    public SceneObject Object { get; }
    public Notice Notice => notice;
    /// <summary>
    /// Can be set but not read here: the value goes straight to the loading component that sits on
    /// the panel's own object.
    /// </summary>
    public bool Busy
    {
        set => loading.Busy = value;
    }

    /// <summary>
    /// Call this before the values of another property are shown. The Show methods do not close the
    /// notice, so one about an empty list would otherwise stay beside the new values.
    /// </summary>
    public void Begin(string name)
    {
        title.Content = name;
        Show([], pictures: false);
        notice.Close();
        searchRow.Shown = false;
    }

    /// <param name="chosen">The value that holds now.</param>
    /// <param name="pieces">So many parts take it, and each costs its price.</param>
    public void Show(
        IReadOnlyList<GetProductPropertySelectionList> values,
        int pieces,
        string? chosen,
        string? currency,
        Action<GetProductPropertySelectionList> choose
    )
    {
        // Runs parallel to the values: textures[i] belongs to values[i], and is null where the
        // value has no texture.
        var textures = values.Select(value => ChosenMaterials.TextureOf(value.SelectionId)).ToArray();
        // One texture is enough to show all values as cards; those without one get a card with no
        // preview. An empty list has none and so ends up as lines.
        var pictures = textures.Any(texture => texture is not null);
        Show(
            [
                .. values.Select(
                    (value, i) =>
                    {
                        // Name and price are worked out once here, while the card or line is made
                        // anew at each fill. The mark compares with the "chosen" passed to this
                        // call, so another choice is marked after another Show.
                        var (name, price) = (NameOf(value, textures[i]), PriceText(value, pieces, currency));
                        return (
                            name,
                            (Func<SceneObject>)(
                                () =>
                                    pictures
                                        ? Card(name, price, textures[i]?.PreviewURL, value.SelectionId == chosen, () => choose(value))
                                        : Line(name, price, value.SelectionId == chosen, () => choose(value))
                            )
                        );
                    }
                ),
            ],
            pictures
        );
        // Comes after the lists are emptied. With no values there is nothing to click, and the
        // notice says why.
        if (values.Count == 0)
            notice.Say(
                "sliders",
                Texts.Of("Seçenek yok", "No choices"),
                Texts.Of("Bu özellik için şu anda bir seçenek sunulmuyor.", "Nothing is offered for this property now.")
            );
    }

    /// <summary>
    /// Takes the texture's name in the user's language if it is not empty, else the selection's
    /// text, and its id where there is no text.
    /// </summary>
    public static string NameOf(GetProductPropertySelectionList value, Node? texture) =>
        texture?.DisplayName(Texts.Language) is { Length: > 0 } name ? name : Texts.Known(value.SelectionText ?? value.SelectionId);

    /// <summary>
    /// The sign is written apart and the amount taken without it, so that a minus does not appear
    /// twice. A price of 25 for 4 pieces gives "+" and the amount 100, and -10 for 2 pieces gives
    /// "−" and 20. Null and 0 both read as included.
    /// </summary>
    static string PriceText(GetProductPropertySelectionList value, int pieces, string? currency) =>
        value.PriceCalcualtionValue is not (null or 0) and var price
            ? (price > 0 ? "+\u00a0" : "−\u00a0") + Numbers.Amount(Math.Abs((decimal)price) * pieces, currency)
            : Texts.Of("Dahil", "Included");

    /// <summary>Fittings, as cards of the library.</summary>
    public void Show(IReadOnlyList<(string Name, string? Preview, Action Choose, Action<SceneObject> Drag)> products) =>
        Show(
            [
                .. products.Select(product =>
                    (product.Name, (Func<SceneObject>)(() => Card(product.Name, "", product.Preview, false, product.Choose, product.Drag)))
                ),
            ],
            pictures: true
        );

    /// <summary>
    /// Both public forms end here. Which of the two lists is visible has to be set before Fill,
    /// because Fill reads it from the cards' object to know where the items go.
    /// </summary>
    void Show((string, Func<SceneObject>)[] items, bool pictures)
    {
        all = items;
        // The field is emptied along with the new items, so that an old search text does not stand
        // above a full list.
        search.SetQuietly("");
        // Seven cards or more bring the search field; six cards, or lines of any number, go
        // without.
        searchRow.Shown = pictures && items.Length > 6;
        (cards.Object.Shown, list.Children[1].Shown) = (pictures, !pictures);
        Fill(items);
    }

    /// <summary>
    /// Empties both lists and fills the visible one. It leaves "all" alone, so a search can call it
    /// with a part of the items.
    /// </summary>
    void Fill((string Text, Func<SceneObject> Make)[] items)
    {
        // Copied first, so that the loop does not run over a collection that changes while its
        // objects are destroyed.
        foreach (var old in lines.Children.ToArray())
            old.Destroy();
        // With lines in use the cards get a count of 0 and no items, which clears those of the
        // property before.
        cards.Show(cards.Object.Shown ? items.Length : 0, cards.Object.Shown ? items.Select(item => item.Make()) : []);
        if (!cards.Object.Shown)
            foreach (var item in items)
                lines.Children.Add(item.Make());
    }

    /// <summary>Only values whose name has the text are shown.</summary>
    public void SearchTexture(string searchCriteria)
    {
        // Filters "all" and not what is visible, so that a shorter text brings values back. Blanks
        // alone count as no search.
        var wanted = searchCriteria.Trim();
        Fill(wanted.Length == 0 ? all : [.. all.Where(item => wanted.Finds(item.Text))]);
    }

    static SceneObject Card(string name, string price, string? preview, bool chosen, Action choose, Action<SceneObject>? drag = null)
    {
        var card = new LibraryCard
        {
            Title = name,
            Line = price,
            Preview = preview,
            Chosen = choose,
            Dragged = drag,
        }.Make("Value");
        // Selected belongs to the Card component, which is there once Make has built the object.
        // The card's Chosen, in contrast, is the action for a click.
        card.Need<Card>().Selected = chosen;
        return card;
    }

    static SceneObject Line(string name, string price, bool chosen, Action choose)
    {
        var button = new Button { Kind = ButtonKind.Row, Active = chosen };
        button.Clicked += choose;
        var line = new SceneObject("Value", button, new Row { Padding = (10, 0), Spacing = 8 })
        {
            Rect = { Height = 44 },
            Children =
            {
                Ui.Label("Text", name, TextStyle.Body.Medium).Sized(grow: 1),
                Ui.Amount("Price", price, TextStyle.Compact, Palette.Ink2),
            },
        };
        // Added last, so the tick stands behind the price at the end of the row.
        if (chosen)
            line.Children.Add(Ui.Icon("check", 18));
        return line;
    }
}
