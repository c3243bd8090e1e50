/*
 * Builds a panel with one head and one scrolling list, which shows either the parts or the
 * property rows of a single part. ShowParts, BeginProperties and ShowProperties each empty it
 * through Clear, then set the title and which containers are visible. Clicks change nothing here
 * by themselves: they go out through the constructor's callbacks and the Collapsed event, and the
 * panel shows something else once its owner calls one of those methods again.
 */
using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Catalog;

/// <summary>The products that a set or a body consists of, and the properties of the one that was chosen among them.</summary>
sealed class PartsPanel
{
    readonly SceneObject back,
        together,
        parts = new("Parts", new Column { Padding = (8, 4) }),
        rows = new("Properties", new Column());
    readonly Text title;
    readonly Loading loading = new();
    readonly Notice notice;
    readonly Toggle collapse;
    readonly Action<SceneObject> chosen;
    readonly Action<PartProperty> opened;

    public PartsPanel(Action<SceneObject> chosen, Action<PartProperty> opened, Action goBack)
    {
        (this.chosen, this.opened) = (chosen, opened);
        back = Ui.IconButton("BackToObjectsButton", "back", "", goBack, Ui.Small).Says("Parçalara dön", "Back to the parts");
        together = new SceneObject("Together", new Row { Padding = new Insets(16, 4, 16, 8) })
        {
            // Collapsed is read when the switch is used, not now, so handlers that are added after
            // construction are reached as well.
            Children = { Ui.Toggle("CollapseEqual", ToggleKind.Switch, "-", _ => Collapsed?.Invoke()).Keep(out SceneObject equal) },
        };
        collapse = together.FirstBelow<Toggle>(hiddenToo: true)!;
        equal.Child("Text")!.Says("Aynı parçalar birlikte", "Equal parts together");
        var content = new SceneObject("Content", new Column()) { Children = { together, parts, rows } };
        var list = new SceneObject("List", new ScrollView()) { Rect = { Grow = 1 }, Children = { content } };
        Object = new SceneObject("PartsPanel", loading, new Column())
        {
            Children =
            {
                new SceneObject("Head", new Row { Padding = (16, 0), Spacing = 8 })
                {
                    Rect = { Height = 52 },
                    Children = { back, Ui.Label("Title", "", TextStyle.Body.Strong).Keep(out title).Sized(grow: 1) },
                },
                Ui.Line(),
                list,
                Notice.Make("Nothing", list, out notice),
            },
        };
    }

    public SceneObject Object { get; }

    /// <summary>Equal parts count as one: what is chosen for one of them holds for all.</summary>
    public bool Collapses
    {
        get => collapse.On;
        set => collapse.On = value;
    }
    /// <summary>
    /// The list is not rebuilt when the switch changes; a listener has to call ShowParts again for
    /// the new setting to be seen.
    /// </summary>
    public event Action? Collapsed;

    public bool Busy
    {
        get => loading.Busy;
        set => loading.Busy = value;
    }

    /// <summary>Those of the part that is open.</summary>
    public List<PropertyRow> Rows { get; } = [];

    /// <param name="selected">The one that was touched on the stage.</param>
    public void ShowParts(IReadOnlyList<SceneObject> items, SceneObject? selected)
    {
        Clear();
        title.Content = Texts.Of("Parçalar", "Parts");
        (back.Shown, parts.Shown, rows.Shown) = (false, true, false);
        // Names met so far. Adding one returns false for a repeat, which is how equal parts are
        // left out.
        var seen = new HashSet<string?>();
        // The switch is offered only where it makes a difference, that is when at least two items
        // share a name.
        var repeated = items.GroupBy(NameOf).Any(alike => alike.Count() > 1);
        together.Shown = repeated;
        // The first part of each name is listed in any case, later ones only when not collapsing:
        // A, A, B gives the lines A and B, or all three. The order of the items is kept.
        foreach (var item in items)
            if (seen.Add(NameOf(item)) || !Collapses)
                parts.Children.Add(Line(item, item == selected));
    }

    /// <summary>
    /// A click hands over this very part; in a collapsed list that is the first one of its name.
    /// </summary>
    SceneObject Line(SceneObject part, bool selected)
    {
        var button = new Button { Kind = ButtonKind.Row, Active = selected };
        button.Clicked += () => chosen(part);
        // The picture's path comes from the library node with the part's code. Without a
        // repository or a matching node it is null, and the line still has its name.
        var preview = Repository.CurrentOrNone?.VenmoraObjectLibraryTree.findNode(part.Get<ObjectProperties>()?.kodu)?.PreviewURL;
        return new SceneObject("GroupObjectItem", button, new Row { Padding = (8, 6), Spacing = 10 })
        {
            Children =
            {
                new SceneObject("Picture", new Image { Colour = Palette.Sunken, Radius = 6 }, new PreviewPicture { Path = preview })
                {
                    Rect = { Width = 48, Height = 40 },
                },
                Ui.Label("Title", NameOf(part), TextStyle.Body.Medium, lines: 2).Sized(grow: 1),
                Ui.Icon("chevron-right", 16, Palette.Ink3),
            },
        };
    }

    /// <summary>
    /// This is also the key by which parts count as equal, so those without properties or a shown
    /// name share the empty one and collapse into a single line.
    /// </summary>
    public static string NameOf(SceneObject part) => part.Get<ObjectProperties>()?.ShownName ?? "";

    /// <summary>The properties of a single product are still on their way.</summary>
    public void BeginProperties()
    {
        // The container for rows is shown empty and without a way back, until ShowProperties fills
        // it and decides about the back button.
        Clear();
        title.Content = Texts.Of("Özellikler", "Properties");
        (back.Shown, parts.Shown, rows.Shown, together.Shown) = (false, false, true, false);
    }

    /// <param name="alone">There are no other parts to go back to.</param>
    public void ShowProperties(SceneObject part, IReadOnlyList<PartProperty> properties, bool alone)
    {
        Clear();
        title.Content = alone ? Texts.Of("Özellikler", "Properties") : NameOf(part);
        (back.Shown, parts.Shown, rows.Shown, together.Shown) = (!alone, false, true, false);
        // Rows and the visible children are filled together, in the order given. Each click
        // handler keeps the property of its own turn of the loop.
        foreach (var property in properties)
        {
            var row = new PropertyRow(property, () => opened(property));
            Rows.Add(row);
            rows.Children.Add(row.Object);
        }
        if (properties.Count == 0)
            notice.Say(
                "sliders",
                Texts.Of("Seçilecek özellik yok", "Nothing to choose"),
                Texts.Of("Bu parça olduğu gibi gelir.", "This part comes as it is.")
            );
    }

    /// <summary>
    /// Parts and rows are not destroyed by this; the notice is closed by the Clear of whichever
    /// list is shown next.
    /// </summary>
    public void SaySignedOut(Action signIn) =>
        notice.Say(
            "user",
            Texts.Of("Oturum açık değil", "Nobody is signed in"),
            Texts.Of("Özellikler ve fiyatlar için oturum açın.", "Sign in to see properties and prices."),
            Ui.Button("SignIn", Texts.Of("Giriş yap", "Sign in"), clicked: signIn)
        );

    public void SayFailed(string why, Action again) =>
        notice.SayFailed("Özellikler alınamadı", "The properties could not be fetched", why, again);

    /// <summary>
    /// Has to run before anything new is added, or old lines would stay among the new ones and Rows
    /// would hold rows of another part.
    /// </summary>
    void Clear()
    {
        notice.Close();
        Rows.Clear();
        // Copied to an array first, as destroying an object may change the child lists that are
        // being walked.
        foreach (var old in parts.Children.Concat(rows.Children).ToArray())
            old.Destroy();
    }
}
