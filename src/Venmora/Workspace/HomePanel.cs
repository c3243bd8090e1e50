/*
 * Builds the start page as one scrolling column: a welcome area with pictures and buttons, a grid
 * of ways to begin, and the recent projects. Make puts the three together and adds an AdjustScreen
 * whose Arrange callback adapts them to the window's shape. That callback finds its targets by
 * object name, so the names given in Welcome, Ways and Way must match the ones looked up in Make.
 * The page starts hidden and is handed to PanelHandler, as are the two welcome buttons.
 */
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>"VNHomePanel": the ways to begin, and the latest projects.</summary>
static class HomePanel
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        var panels = parts.Panels;
        var content = new SceneObject("HomeContent", new Column { Spacing = 24 })
        {
            Children = { Welcome(parts), Ways(panels), RecentProjects.Make(parts) },
        };
        // Added only after content has its children, since the callback searches them and treats a
        // missing one as impossible.
        content.Add(
            new AdjustScreen
            {
                Arrange = shape =>
                {
                    content.Need<Column>().Padding = shape == WindowShape.Wide ? 32 : 24;
                    // A small window gets 208 instead of 248, which leaves more room for the ways
                    // below.
                    content.Child("Welcome")!.Rect.Height = shape == WindowShape.Small ? 208 : 248;
                    // The count depends on which scenes exist. Four ways in a tall window make two
                    // rows of two; five are odd, so the limit becomes five. With no ways at all,
                    // Math.Max keeps the limit at 1 outside a tall window.
                    var ways = content.Child("Ways")!;
                    // Whole rows look best.
                    ways.Need<Grid>().MostColumns =
                        shape == WindowShape.Tall && ways.Children.Count % 2 == 0 ? 2 : Math.Max(1, ways.Children.Count);
                    // MostColumns is only an upper limit; this width is the other bound on how
                    // many ways stand side by side.
                    ways.Need<Grid>().SmallestCell = shape == WindowShape.Small ? 170 : 210;
                    foreach (var way in ways.Children)
                        way.Child("Words/Line")!.Shown = shape != WindowShape.Small;
                },
            }
        );
        return panels.VNHomePanel = new SceneObject("VNHomePanel", new ScrollView()) { Children = { content } }.Hidden();
    }

    static SceneObject Welcome(WorkspaceParts parts)
    {
        var panels = parts.Panels;
        // Two lines are allowed because the user's name has no fixed length. While somebody is
        // signed in but the user's ID is still empty, the text is a single space, so no general
        // welcome flashes up before the name.
        var greeting = Ui.Label("Greeting", "", TextStyle.Headline, lines: 2);
        greeting.Add(
            new UserText
            {
                Login = parts.Login,
                // The name arrives a moment after the sign-in, and not everybody has one.
                Write = () =>
                    QVSConnectionPool.FirstName is { Length: > 0 } name ? Texts.Of($"Merhaba {name}", $"Hello {name}")
                    : PanelHandler.SignedIn && string.IsNullOrEmpty(QVSConnectionPool.UserID) ? " "
                    : Texts.Of("Hoş geldiniz", "Welcome"),
            }
        );
        panels.VNHomeButton = Ui.Button("VNHomeButton", "", ButtonKind.Primary, "plus", panels.OpenCreateProjectPanel, Ui.Large)
            .Says("Yeni proje oluştur", "Create new project");
        // Starts hidden beside VNHomeButton; PanelHandler holds both and can change which one is
        // seen.
        panels.VNHomeSkipButton = Ui.Button("VNHomeSkipButton", "", ButtonKind.Primary, "sofa", panels.OpenDesignSceneDirectly, Ui.Large)
            .Says("Hızlı dekorasyona başla", "Start quick decoration")
            .Hidden();
        var words = new SceneObject(
            "Words",
            new Image { Colour = Palette.Surface.WithOpacity(0.95f), Radius = 12 },
            new Column
            {
                Padding = 24,
                Spacing = 4,
                Align = Align.Start,
            }
        )
        {
            Rect = { Width = 340 },
            Children =
            {
                greeting,
                Ui.Label("Line", "", TextStyle.Large, Palette.Ink2, lines: 2)
                    .Says("Bugün hangi odayı kuruyoruz?", "Which room shall we build today?"),
                Ui.Gap(12),
                panels.VNHomeButton,
                panels.VNHomeSkipButton,
            },
        };
        words.Rect.Pin(0, 0.5f, 16);
        return new SceneObject(
            "Welcome",
            new Image
            {
                Colour = Palette.Sunken,
                Radius = 18,
                Clips = true,
            }
        )
        {
            // Only the starting height; Arrange sets it anew from the window's shape.
            Rect = { Height = 248 },
            Children = { new SceneObject("VNHomeScreen", new RoomPictures()).Filling(), words },
        };
    }

    /// <summary>Only what exists is offered.</summary>
    static SceneObject Ways(PanelHandler panels)
    {
        var ways = new SceneObject("Ways", new Grid { Spacing = 16 });
        // Leaves out a way whose scene this world does not have, so a click cannot lead to a
        // missing scene. Three of the calls below name the Designer scene and therefore come or go
        // together.
        void Add(string scene, string icon, (string, string) title, (string, string) line, Action clicked)
        {
            if (World.Current.HasScene(scene))
                ways.Children.Add(Way(icon, title, line, clicked));
        }
        Add(
            PanelHandler.Designer,
            "draw",
            ("Serbest plan", "Free plan"),
            ("Duvarları kendiniz çizin", "Draw the walls yourself"),
            panels.OpenDesignSceneDirectly
        );
        Add(
            PanelHandler.Designer,
            "plan",
            ("Hazır oda", "Ready room"),
            ("Dikdörtgen odayla başlayın", "Begin with a rectangular room"),
            panels.OpenDesignSceneDirectly_Basic
        );
        Add(
            PanelHandler.Designer,
            "sofa",
            ("Vitrinler", "Showcases"),
            ("Döşenmiş bir odayla başlayın", "Start from a furnished room"),
            panels.OpenSceneShowCasePanel
        );
        Add(
            PanelHandler.Offer,
            "offer",
            ("Hızlı teklif", "Quick offer"),
            ("Tasarımsız, ürün arayarak", "Products without a design"),
            panels.OpenOfferSceneDirectly
        );
        Add(
            PanelHandler.ARDesigner,
            "camera",
            ("Kamerayla", "With the camera"),
            ("Tasarımı odanızda görün", "See the design in your room"),
            panels.OpenARSceneDirectly
        );
        return ways;
    }

    /// <summary>
    /// The English title also serves as the object's name in either language, while the visible
    /// label follows the translation. The path Words/Line must stay, as Arrange hides that line in
    /// small windows.
    /// </summary>
    static SceneObject Way(string icon, (string Turkish, string English) title, (string Turkish, string English) line, Action clicked)
    {
        var button = new Button { Radius = 12 };
        button.Clicked += clicked;
        return new SceneObject(title.English, button, new Row { Padding = (16, 14), Spacing = 14 })
        {
            Children =
            {
                new SceneObject("Tile", new Image { Colour = Palette.Sunken, Radius = 8 }, new Row { Justify = Align.Centre })
                {
                    Rect = { Width = 40, Height = 40 },
                    Children = { Ui.Icon(icon, 20, Palette.Accent) },
                },
                Ui.Column(
                        "Words",
                        2,
                        Ui.Label("Title", "", TextStyle.Body.Strong).Says(title.Turkish, title.English),
                        Ui.Label("Line", "", TextStyle.Small, Palette.Ink2, lines: 2).Says(line.Turkish, line.English)
                    )
                    .Sized(grow: 1),
            },
        };
    }
}
