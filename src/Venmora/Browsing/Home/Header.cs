/*
 * Builds the navigation bar around a page and offers the same destinations as menu lines. The
 * table of places drives both: Above keeps the places whose scene exists and makes two sets of
 * buttons from them, one for the top bar and one for the lower bar, and Arrange decides by the
 * window which set is seen. Small components at the end keep the texts, the counter and the active
 * mark up to date through events or once a frame. Pressing a button or asking whether a place is
 * open needs a living MainScript instance.
 */
using System.Numerics;
using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>
/// The bar above the catalogue's pages: its places, language and country, the way to the design studio, and who is signed in. In narrow
/// windows the places stand in a bar of their own at the lower edge.
/// </summary>
static class Header
{
    /// <param name="Scene">The place is there when its scene exists.</param>
    sealed record Place(
        string Name,
        string Icon,
        (string Turkish, string English) Text,
        string Scene,
        Action<MainScript> Open,
        Func<bool> IsOpen
    )
    {
        /// <summary>Stands beside the name unless it is 0.</summary>
        public Func<int>? Count { get; init; }
    }

    /// <summary>
    /// The order here is the order of the buttons. Two pairs share a scene and are told apart by a
    /// flag: Discover and Showrooms by ShowsShowrooms, Products and Favourites by ShowsFavourites.
    /// The scene of Showrooms decides merely whether the place exists; it counts as open in the
    /// catalogue scene.
    /// </summary>
    static readonly Place[] places =
    [
        new(
            "Discover",
            "home",
            ("Keşfet", "Discover"),
            SceneNames.Catalogue,
            main => main.ShowHome(),
            () => World.Current.SceneName == SceneNames.Catalogue && !Main.ShowsShowrooms
        ),
        new(
            "Products",
            "swatches",
            ("Ürünler", "Products"),
            SceneNames.Products,
            main => main.OpenProductInfoScene(),
            () => World.Current.SceneName == SceneNames.Products && !ProjectManagement.ShowsFavourites
        ),
        new(
            "Showrooms",
            "cube",
            ("Showroom", "Showroom"),
            SceneNames.Loading,
            main => main.OpenImgMapSceneList(),
            () => World.Current.SceneName == SceneNames.Catalogue && Main.ShowsShowrooms
        ),
        new(
            "Favourites",
            "heart",
            ("Favoriler", "Favourites"),
            SceneNames.Products,
            main => main.OpenFavourites(),
            () => ProjectManagement.ShowsFavourites
        )
        {
            Count = () => ProductManagement.FavoriteProducts().Count,
        },
    ];

    /// <summary>
    /// The top bar is High in wide windows and Low in others; the lower bar is High whatever the
    /// shape.
    /// </summary>
    const float High = 72,
        Low = 64;

    /// <summary>
    /// Looked up at each use, so a button reaches the instance that exists when it is pressed, not
    /// the one from when it was built.
    /// </summary>
    static MainScript Main => MainScript.mainScriptInstance!;

    /// <summary>Puts the header above a page, which gets the rest of the window.</summary>
    public static SceneObject Above(string name, SceneObject page)
    {
        // Checked once, when the header is built; both bars then hold the same places.
        var shown = places.Where(place => World.Current.HasScene(place.Scene)).ToArray();
        var top = new SceneObject("Header", new Image { Colour = Palette.Page, Catches = true }, new Row { Spacing = 8 })
        {
            Children =
            {
                new SceneObject("Logo", new Row { Spacing = 10 })
                {
                    Children = { new SceneObject("Mark", new Mark()), Ui.Label("Name", "Venmora", TextStyle.Title) },
                },
                Ui.Gap(24),
                Places(shown),
                Ui.Space(),
                CodeScan(),
                Language(),
                Studio(),
                Account(),
            },
        };
        var line = Ui.Line();
        // Free of the row, so that it takes no place among the buttons; the anchors then stretch
        // it along the bar's lower edge.
        line.Rect.Free = true;
        (line.Rect.AnchorMin, line.Rect.AnchorMax, line.Rect.Pivot) = (Vector2.Zero, Vector2.UnitX, new Vector2(0.5f, 0));
        top.Children.Add(line);
        // An own set of buttons rather than the top bar's moved over, so switching between the
        // bars is just a matter of showing and hiding.
        var lower = new SceneObject(
            "LowerBar",
            new Image
            {
                Colour = Palette.Surface,
                Outline = Palette.Line,
                Catches = true,
            },
            new Row
            {
                Padding = (16, 0),
                Spacing = 8,
                Justify = Align.Centre,
            }
        )
        {
            Children = { Places(shown) },
        };
        // Arrange looks the bars up by their names "Header" and "LowerBar", so these must stay as
        // they are.
        var frame = new SceneObject(name, new Image { Colour = Palette.Page, Catches = true }) { Children = { page, top, lower } };
        frame.Rect.Fill();
        // A single place leaves nothing to choose between, so neither bar shows its places then.
        void ArrangeAs(WindowShape shape) => Arrange(shape, frame, page, several: shown.Length > 1);
        frame.Add(new AdjustScreen { BySize = true, Arrange = ArrangeAs });
        // In another language more or fewer words fit. It comes after the words before it have changed.
        line.Add(new FollowsLanguage(() => ArrangeAs(frame.World!.Interface.Shape)));
        return frame;
    }

    /// <summary>The same ways as lines of a menu, for where there is no room for the bar. What is counted has a button there.</summary>
    public static IEnumerable<MenuItem> Ways()
    {
        // Runs while the caller enumerates, so the scenes and the language are those of that
        // moment. A list kept over a change of language would hold old words.
        foreach (var place in places.Where(place => place.Count is null && World.Current.HasScene(place.Scene)))
            yield return new(Texts.Of(place.Text.Turkish, place.Text.English), () => place.Open(Main)) { Icon = place.Icon };
        if (World.Current.HasScene(SceneNames.CodeScan))
            yield return new(Texts.Of("Kod okut", "Scan a code"), Main.OpenQRScene) { Icon = "qr" };
        yield return new(Texts.Of("Dil ve ülke", "Language and country"), Main.BackToLanguage) { Icon = "globe" };
        yield return new(Texts.Of("Tasarım stüdyosu", "Design studio"), Main.OpenDesignerScene) { Icon = "cabinet" };
    }

    /// <summary>
    /// Goes from the shape to the names and then to the measuring: the row's wanted width is right
    /// only after visibility and padding are set, and the page's margins depend on whether the
    /// lower bar is shown.
    /// </summary>
    static void Arrange(WindowShape shape, SceneObject frame, SceneObject page, bool several)
    {
        var (top, lower) = (frame.Child("Header")!, frame.Child("LowerBar")!);
        // The two are asked separately: a window that is not wide may still have room for the
        // places in the top bar.
        var (wide, apart) = (shape == WindowShape.Wide, AdjustScreen.IsNarrow(frame.World!.Interface));
        var height = wide ? High : Low;
        lower.Shown = apart && several;
        top.Child("Places")!.Shown = !apart && several;
        top.Child("Logo/Name")!.Shown = wide;
        var row = top.Need<Row>();
        row.Padding = (wide ? 32 : 24, 0);
        // A button without its text gets its tooltip instead, so that the icon can still be
        // understood.
        void Name(string button, bool named)
        {
            top.Child(button + "/Text")!.Shown = named;
            top.Child(button)!.Need<Tooltip>().Enabled = !named;
        }
        Name("Account", wide);
        // When the places have moved to the lower bar, the top bar has room again for the
        // language.
        Name("Language", wide || apart);
        // Starts named and loses the name below if need be. The width is measured anew for each
        // button, so Studio keeps its name when hiding that of Language was enough.
        Name("Studio", true);
        // A globe says enough by itself, the studio's cube only where there is no other way.
        foreach (var button in (string[])["Language", "Studio"])
            if (!wide && row.WantedWidth() > frame.Rect.Size.X)
                Name(button, false);
        // The edge serves as anchor and as pivot: 1 hangs the bar from the top, 0 stands it on the
        // bottom, and it grows inwards from there.
        foreach (var (bar, edge, size) in new[] { (top, 1f, height), (lower, 0f, High) })
        {
            bar.Rect.AnchorMin = new Vector2(0, edge);
            bar.Rect.AnchorMax = new Vector2(1, edge);
            bar.Rect.Pivot = new Vector2(0.5f, edge);
            (bar.Rect.Position, bar.Rect.RelativeSize, bar.Rect.Height) = (Vector2.Zero, Vector2.Zero, size);
        }
        // In a wide window with no lower bar the page loses 72 above and nothing below; with the
        // lower bar in a window that is not wide, 64 above and 72 below.
        page.Rect.Fill(top: height, bottom: lower.Shown ? High : 0);
    }

    static SceneObject Places(Place[] shown)
    {
        var row = new SceneObject("Places", new Row { Spacing = 4 });
        foreach (var place in shown)
        {
            var button = Ui.Button(place.Name, "", ButtonKind.Row, clicked: () => place.Open(Main), height: Ui.Large)
                .Says(place.Text.Turkish, place.Text.English);
            button.Need<Row>().Padding = (16, 0);
            button.Add(new MarksPlace { IsOpen = place.IsOpen });
            // Among the places in the table, Favourites alone has a count.
            if (place.Count is not null)
                button.Children.Add(Counter(place.Count));
            row.Children.Add(button);
        }
        return row;
    }

    /// <summary>
    /// The least width equals the height and is twice the radius, so one digit sits in a circle and
    /// longer numbers stretch it sideways.
    /// </summary>
    static SceneObject Counter(Func<int> count) =>
        new(
            "Counter",
            new Image { Colour = Palette.Accent, Radius = 10 },
            new Row { Padding = (6, 0), Justify = Align.Centre },
            new Counts { Count = count }
        )
        {
            Rect = { Height = 20, MinWidth = 20 },
            Children = { Ui.Label("Text", "", TextStyle.Micro, Colour.White, TextAlign.Centre) },
        };

    static SceneObject CodeScan()
    {
        var button = Ui.IconButton("CodeScan", "qr", " ", () => Main.OpenQRScene(), Ui.Large).Says("Kod okut", "Scan a code");
        // Hidden rather than left out when there is no such scene.
        button.Shown = World.Current.HasScene(SceneNames.CodeScan);
        return button;
    }

    /// <summary>Says which language and country are chosen, and leads back to the choice.</summary>
    public static SceneObject Language()
    {
        var button = Ui.Button("Language", "", ButtonKind.Quiet, "globe", () => Main.BackToLanguage(), Ui.Large);
        button.Add(new Tooltip());
        button.Children.Add(Ui.Icon("chevron-down", 16));
        // Language and catalogue name are joined as in "English, World", with the Arabic comma for
        // languages written from right to left. Without a known catalogue name the language stands
        // alone, and without a language the word for it.
        return Written(button, () =>
        {
            var language = Translation.TranslationInstance?.CurrentTranslationList;
            var country = KnownCatalogs.NameOf(language?.LanguageId ?? "", ProductManagement.Country);
            return country.Length > 0
                ? $"{language?.LanguageName}{(language?.AlignToRight == true ? '،' : ',')} {country}"
                : language?.LanguageName ?? Texts.Of("Dil", "Language");
        });
    }

    static SceneObject Studio()
    {
        var button = Ui.Button("Studio", "", icon: "cube", clicked: () => Main.OpenDesignerScene(), height: Ui.Large);
        button.Add(new Tooltip());
        return button.Says("Tasarım stüdyosu", "Design studio");
    }

    static SceneObject Account()
    {
        // Declared before it is made because the click handler hands the button itself to the
        // menu; it is assigned long before anyone can press it.
        SceneObject? button = null;
        button = Ui.Button("Account", "", ButtonKind.Quiet, "user", () => Main.OpenGameMenu(button!), Ui.Large);
        button.Add(new Tooltip());
        button.Children.Add(Ui.Icon("chevron-down", 16));
        return Written(button, () => MainScript.FullName);
    }

    /// <summary>A button whose text follows the language and the user.</summary>
    static SceneObject Written(SceneObject button, Func<string> write)
    {
        button.Need<Row>().Padding = (12, 0);
        // A long name becomes shorter before anything else does.
        (button.Rect.Yields, button.Rect.MinWidth) = (true, Ui.Large);
        // Writes the text as soon as it is enabled, which is why the buttons are made with empty
        // labels.
        button.Add(new Follower { Write = write });
        return button;
    }

    /// <summary>
    /// Listens only while enabled; the refresh on enabling makes up for changes missed in between.
    /// </summary>
    sealed class Follower : Component
    {
        public required Func<string> Write { get; init; }

        protected override void OnEnabled()
        {
            Translation.Changed += Refresh;
            MainScript.UserChanged += Refresh;
            Refresh();
        }

        protected override void OnDisabled()
        {
            Translation.Changed -= Refresh;
            MainScript.UserChanged -= Refresh;
        }

        void Refresh() => Texts.Place(Object, Write());
    }

    /// <summary>
    /// Listens from creation to destruction, unlike Follower, because it hides its own object at
    /// zero. If it stopped listening while hidden, the first new favourite would not bring the
    /// counter back.
    /// </summary>
    sealed class Counts : Component
    {
        public required Func<int> Count { get; init; }

        protected override void OnCreated()
        {
            ProductManagement.FavoritesChanged += Refresh;
            MainScript.UserChanged += Refresh;
            Refresh();
        }

        /// <summary>
        /// The events are static and would otherwise keep calling a counter that is gone.
        /// </summary>
        protected override void OnDestroyed()
        {
            ProductManagement.FavoritesChanged -= Refresh;
            MainScript.UserChanged -= Refresh;
        }

        void Refresh()
        {
            Object.Children[0].Need<Text>().Content = $"{Count()}";
            Object.Shown = Count() > 0;
        }
    }

    /// <summary>Marks a place while its page is open.</summary>
    sealed class MarksPlace : Component, IUpdate
    {
        public required Func<bool> IsOpen { get; init; }

        /// <summary>
        /// Asked in each frame, as the scene and the flags behind the answer are read directly and
        /// no event for them is used here.
        /// </summary>
        public void Update() => Need<Button>().Active = IsOpen();
    }
}
