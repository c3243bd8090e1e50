/*
 * Tests the news cards on the catalogue's home and the grid that lays them out. Arrive brings a
 * guest to the home in a given language, with faults and a recording browser in place beforehand,
 * and the tests then count cards, click them or wait for the spinner to go. The last test needs no
 * server: it builds cards in a bare world and compares their places with numbers worked out by
 * hand.
 */
using System.Numerics;
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;
using Venmora.Shell;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Browsing;

/// <summary>What is new, on the catalogue's home.</summary>
public sealed class NewsTests(DemoServer demo) : IClassFixture<DemoServer>
{
    Visitor Arrive(string language, Browser? browser = null, params ReadOnlySpan<Fault> faults)
    {
        var visitor = new Visitor(demo);
        // Faults, browser and language have to be set before the scene opens, because the loading
        // starts from there.
        foreach (var fault in faults)
            demo.Server.Faults.Add(fault);
        if (browser is not null)
            Device.Current.WebPages = browser;
        PreferenceStore.SetString("Language", language);
        visitor.Open(SceneNames.Catalogue);
        visitor.Until(() => Translation.TranslationInstance is { Loading: false });
        MainScript.mainScriptInstance!.GuestEntry();
        return visitor;
    }

    static IEnumerable<NewsCard> Cards(Visitor visitor) => visitor.World.All<NewsCard>();

    [Fact]
    public void All_news_of_the_language_open_their_pages()
    {
        var browser = new Browser();
        using var visitor = Arrive("TR", browser);
        foreach (var (language, title) in new[] { ("TR", "Trendler"), ("EN", "Trends") })
        {
            // Arrive has already chosen TR; for the second round the language changes while the
            // home is open, and the cards have to follow.
            if (language != "TR")
                Translation.Choose(language);
            visitor.Until(() => Cards(visitor).Count() == 14);
            Assert.True(visitor.Sees(title));
            browser.Opened.Clear();
            // A copy of the cards, since clicks and frames change the world that is being
            // searched.
            foreach (var card in Cards(visitor).ToList())
            {
                visitor.Ui.Click(card.Object);
                visitor.Frames(1);
                Assert.True(visitor.Sees(language == "TR" ? "Sayfa tarayıcınızda açıldı" : "The page is open in your browser"));
                // Closes the message, so that the next card is free and its own message can be
                // told from this one.
                visitor.Press(Key.Escape);
            }
            // Fourteen different addresses, so no two cards lead to the same page.
            Assert.Equal(14, browser.Opened.Distinct().Count());
            Assert.All(browser.Opened, address => Assert.StartsWith($"{demo.Server.Address}/{language.ToLowerInvariant()}/", address));
        }
        // For this language there are no news: cards and title go, and no spinner may be left
        // turning.
        Translation.Choose("AR");
        visitor.Frames(5);
        Assert.Empty(Cards(visitor));
        Assert.False(visitor.Sees("Trends"));
        Assert.Empty(visitor.World.All<Spinner>());
    }

    /// <summary>
    /// An answer that cannot be read counts like one that fails: the home shows no title and no
    /// spinner, and coming back to it loads the news afresh.
    /// </summary>
    [Theory, InlineData(FaultKind.Fails), InlineData(FaultKind.Nonsense)]
    public void Without_news_the_home_does_without_them_until_the_next_visit(FaultKind fault)
    {
        using var visitor = Arrive("EN", null, new Fault("/en", fault));
        visitor.Until(() => !visitor.World.All<Spinner>().Any());
        Assert.False(visitor.Sees("Trends"));
        demo.Server.Faults.Clear();
        visitor.Click("Showroom");
        visitor.Click("Discover");
        visitor.Until(() => Cards(visitor).Count() == 14);
    }

    [Fact]
    public void Nobody_waits_for_late_news()
    {
        using var visitor = Arrive("EN", null, new Fault("/en", FaultKind.Late));
        visitor.Click("Visit the showrooms");
        visitor.Until(() => visitor.Sees("Sage Kitchen"));
    }

    [Fact]
    public void Two_coloured_trends_in_a_row_share_a_cell()
    {
        var world = new World();
        var grid = new StaggeredGrid
        {
            Settings = new LandscapeSettings
            {
                CellSize = new Vector2(100, 50),
                CellSpace = new Vector2(20, 10),
                ColumnCount = 3,
            },
            Offsets = [40, 0, 20],
        };
        // Three cells of 100 and two spaces of 20 make exactly 340, so three columns fit.
        var cards = new SceneObject("Cards", grid) { Rect = { Width = 340 } };
        foreach (var colour in (string[])["#b0694c", "#a7b29f", "#B0694C", "#ffffff", "#FFFFFF"])
            cards.Children.Add(NewsCard.Make(new WebJson.Trend { title = colour, color = colour }, 16, _ => { }));
        world.Add(new SceneObject("Canvas", new Canvas()) { Children = { cards } });
        world.Frame(1 / 60.0);

        (float Left, float Top, float Width)[] Places()
        {
            world.Interface.Arrange();
            return
            [
                .. cards
                    .Children.Select(card => card.Rect)
                    .Select(rect => (rect.Position.X - rect.Size.X / 2, -rect.Position.Y - rect.Size.Y / 2, rect.Size.X)),
            ];
        }
        // Capitals mean a colour too. Height: 50 for the picture, 56 for the words, 10 between.
        Assert.Equal([(0, 20, 40), (60, 20, 40), (120, 0, 100), (240, 10, 100), (0, 136, 100)], Places());

        // Two columns would need 220. At 200 there is one, as wide as the grid, and the coloured
        // pair no longer shares a row: five cards, five tops.
        cards.Rect.Width = 200;
        var column = Places();
        Assert.All(column, place => Assert.Equal((0, 200), (place.Left, place.Width)));
        Assert.Equal(5, column.Select(place => place.Top).Distinct().Count());
    }
}
