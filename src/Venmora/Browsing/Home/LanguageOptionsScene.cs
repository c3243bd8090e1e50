/*
 * Builds the canvas on which a visitor picks a language and then a catalogue, with a waiting panel
 * and a warning panel that can cover both pages. Make lays everything out and hands the parts to
 * one LanguageOptions, whose methods answer the buttons. Page fits the height of the tiles to the
 * window whenever its size changes. Tile makes a picture card, and Mark frames the chosen one.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>The screen of <see cref="LanguageOptions"/>: a picture for each language, then for each catalogue.</summary>
static class LanguageOptionsScene
{
    public static IEnumerable<SceneObject> Make()
    {
        var languages = Tiles("LanguageSelectionContent");
        var catalogues = Tiles("CatalogSelectionContent");
        // The lambdas below hold this variable, not its present value, so it may stay null until
        // the panels that LanguageOptions needs are built. They run only on a press or a call,
        // after it is set.
        LanguageOptions? options = null;
        var back = Link.Make("Back", "Dile dön", "Back to languages", () => options!.BackToLanguageSelection());
        back.Children.Add(Ui.Icon("back", 18, Palette.Accent));
        back.Children[^1].Index = 0;
        back.Need<Row>().Spacing = 6;
        var selection = Page(
                "CatalogSelectionPanel",
                Ui.Row("BackRow", 0, back),
                Ui.Label("Title", "", TextStyle.Headline).Keep(out Text title),
                catalogues
            )
            .Hidden();
        selection.Add(new ClosesOnEscape { Close = () => options!.BackToLanguageSelection() });
        var ways = Ui.Row(
            "Ways",
            12,
            Ui.Button("TryAgain", "", ButtonKind.Primary, "refresh", () => options!.TryAgain(), Ui.Large).Says("Yeniden dene", "Try again"),
            Ui.Button("Workspace", "", icon: "cube", clicked: () => options!.OpenWorkspace(), height: Ui.Large)
                .Says("Tasarım stüdyosu", "Design studio"),
            Ui.Button("OtherLanguage", "", ButtonKind.Quiet, clicked: () => options!.CloseWarningMessage(), height: Ui.Large)
                .Says("Dile dön", "Back to languages")
        );
        var warning = Ui.Empty("Warning", "cloud-off", "", "", ways);
        var warningPanel = Over("WarningMessagePanel", warning);
        var patience = LoadingOverlay.Patience(() => options!.GiveUp());
        var loading = Over(
            "LoadingPanel",
            new SceneObject("Wait", new Column { Align = Align.Centre, Spacing = 16 })
            {
                Rect = { Width = 360 },
                Children = { new SceneObject("Ring", new Spinner()), patience },
            },
            0.9f
        );
        // Child finds parts by name, so "Title" and "OtherLanguage" must stay the names used
        // inside the warning and its row of buttons.
        options = new LanguageOptions
        {
            LoadingPanel = loading,
            Patience = patience,
            LanguageSelectionContent = languages,
            CatalogSelectionPanel = selection,
            CatalogSelectionContent = catalogues,
            CatalogSelectionTitle = title,
            WarningMessagePanel = warningPanel,
            WarningMessageText = warning.Child("Title")!.Need<Text>(),
            OtherLanguage = ways.Child("OtherLanguage")!,
        };
        var head = Ui.Row("Head", 16, new SceneObject("Mark", new Mark { Size = 40 }), Ui.Space());
        var first = Page("LanguageSelectionPanel", head, Ui.Label("Title", "Dil · Language · اللغة", TextStyle.Headline), languages);
        // Asked only now because it needs the finished options. The rows already sit in their
        // panels, but they are the same objects, so buttons added here still appear there.
        if (options.CanLeave)
        {
            head.Children.Add(Ui.IconButton("Close", "close", " ", options.Leave, Ui.Large).Says("Vazgeç", "Cancel"));
            first.Add(new ClosesOnEscape { Close = options.Leave });
            ways.Children.Add(Ui.Button("Leave", "", ButtonKind.Quiet, clicked: options.Leave, height: Ui.Large).Says("Vazgeç", "Cancel"));
        }
        yield return new SceneObject("Canvas", new Canvas(), new Image { Colour = Palette.Page }, options)
        {
            Children = { first, selection, loading, warningPanel },
        };
    }

    /// <summary>
    /// AboveTiles is a fixed allowance for all the height that is neither tile nor gap between
    /// rows, so a taller head or title calls for a new value.
    /// </summary>
    const float TileHeight = 376,
        LeastTileHeight = 200,
        LeastTileWidth = 170,
        Gap = 20,
        Margin = 32,
        AboveTiles = 184;

    const int MostColumns = 3;

    /// <summary>
    /// Page counts columns from the same width, gap and column limit. Other values here alone would
    /// make its row count differ from what the grid shows.
    /// </summary>
    static SceneObject Tiles(string name) =>
        new(
            name,
            new Grid
            {
                SmallestCell = LeastTileWidth,
                MostColumns = MostColumns,
                CellHeight = TileHeight,
                Spacing = Gap,
            }
        );

    /// <summary>
    /// The last item of the content must be the object with the Grid, since the size handler takes
    /// content[^1] as the tiles.
    /// </summary>
    static SceneObject Page(string name, params SceneObject[] content)
    {
        var column = new SceneObject("Column", new Column { Spacing = 20 }) { Rect = { MinWidth = 960 } }.With(content);
        var middle = new SceneObject(
            "Middle",
            new Column
            {
                Justify = Align.Centre,
                Align = Align.Centre,
                Padding = Margin,
            }
        )
        {
            Children = { column },
        };
        var page = new SceneObject(name, new Image { Colour = Palette.Page, Catches = true }, new ScrollView()) { Children = { middle } };
        page.Rect.Fill();
        // In a low or narrow window too all names can be read at once.
        page.Rect.SizeChanged += () =>
        {
            var (size, tiles) = (page.Rect.Size, content[^1]);
            // One gap is added because n columns have only n - 1 gaps. A width of 1000 gives 956 /
            // 190, so 5, held to 3; a width of 400 gives 356 / 190, so 1.
            var columns = Math.Clamp((int)((size.X - 2 * Margin + Gap) / (LeastTileWidth + Gap)), 1, MostColumns);
            // Rounds up: 5 tiles in 3 columns need 2 rows. With no tiles Max still gives 1, which
            // keeps the next line from dividing by zero.
            var rows = Math.Max(1, (tiles.Children.Count + columns - 1) / columns);
            // At a height of 800, 2 rows get (800 - 184 - 20) / 2 = 298 each. Below 200 the clamp
            // holds and the page scrolls instead.
            var height = (size.Y - AboveTiles - (rows - 1) * Gap) / rows;
            tiles.Need<Grid>().CellHeight = Math.Clamp(height, LeastTileHeight, TileHeight);
        };
        return page;
    }

    static SceneObject Over(string name, SceneObject content, float opacity = 1)
    {
        var panel = new SceneObject(name, new Image { Colour = Palette.Page.WithOpacity(opacity), Catches = true })
        {
            Children = { content },
        }.Hidden();
        content.Rect.Pin(0.5f, 0.5f);
        panel.Rect.Fill();
        return panel;
    }

    public static SceneObject Tile(string name, string? picture, Action clicked)
    {
        var button = new Button { Kind = ButtonKind.Bare, Radius = 12 };
        button.Clicked += clicked;
        var tile = Ui.Card(
            name,
            new SceneObject("Picture", new Image { Colour = Palette.Sunken }, new FetchedPicture(picture) { Otherwise = picture })
            {
                // The words keep their fixed height and the picture grows into the rest, so it is
                // the picture that gives way when Page lowers the cells.
                Rect = { Grow = 1 },
            },
            new SceneObject("Words", new Row { Padding = (16, 0) })
            {
                Rect = { Height = 56 },
                Children = { Ui.Label("Name", name, TextStyle.Heading).Sized(grow: 1), Ui.Icon("forward", 18) },
            }
        );
        tile.Add(button);
        return tile;
    }

    /// <summary>
    /// Nothing here remembers the tile chosen before; the caller has to unmark it with false.
    /// </summary>
    public static void Mark(SceneObject tile, bool chosen)
    {
        var frame = tile.Need<Image>();
        (frame.Outline, frame.OutlineWidth) = chosen ? (Palette.Accent, 2) : (Palette.Line, 1);
    }
}
