/*
 * Shows a library panel with two tabs, one of objects and one of the company's products, and
 * checks searching, filtering, placing and scrolling in the second. Open builds both trees into a
 * scene of their own, waits for the objects and then switches to the company's tab. The company
 * tree is given the object tree, and a door chosen in either tab is reported by the object tree's
 * Chosen. The tests count cards through Tiles, which sees the cards made so far and not the
 * products found.
 */
using Engine;
using LocalServer.Http;
using Venmora.Browsing;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Shell;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Browsing;

public sealed class CompanyTabTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Test classes are created anew for each test, so this tree starts empty every time, while the
    /// demo server is shared.
    /// </summary>
    readonly ProductTree objects = new(session => session.VenmoraObjectLibraryTree)
    {
        Name = "Objects",
        Icon = "cabinet",
        Turkish = "Objeler",
        English = "Objects",
    };
    /// <summary>
    /// Set by Open, so it must not be used before that.
    /// </summary>
    CompanyTree company = null!;

    LibraryPanel Open(Visitor visitor, string language = "TR", bool waits = true)
    {
        // A test may have opened the home page itself, to sign in as a customer or to add a fault
        // afterwards. It is not opened a second time then.
        if (!visitor.Sees("Merhaba"))
            visitor.OpenHome();
        // The language is chosen after the translations have loaded, since Choose needs them
        // there.
        visitor.Until(() => Translation.TranslationInstance is { Loading: false });
        Translation.Choose(language);
        company = new CompanyTree(
            objects,
            new TextureTree
            {
                Name = "Textures",
                Icon = "swatches",
                Turkish = "Dokular",
                English = "Textures",
            }
        )
        {
            Name = "Company",
            Icon = "swatches",
            Turkish = "Ürünler",
            English = "Products",
            SearchesBelow = true,
            KeepsPlace = true,
        };
        var panel = new LibraryPanel(objects, company);
        panel.Object.Rect.Pin(1, 1);
        (panel.Object.Rect.Width, panel.Object.Rect.Height) = (336, 1400);
        visitor.World.DeclareScene("Library", () => [new SceneObject("Screen", new Canvas()) { Children = { panel.Object } }]);
        visitor.World.OpenScene("Library");
        // The objects are awaited before the tab is changed, because the company's tree is built
        // upon them.
        visitor.Until(() => objects.Root.Count > 0 && panel.Object.ShownInTree);
        panel.Open(company);
        // Without the server this list stays empty, so a test of that case passes waits as false.
        if (waits)
            visitor.Until(() => company.Root.Count > 0);
        visitor.Frames(2);
        return panel;
    }

    static int Tiles(LibraryPanel panel) => panel.Object.All<LibraryCard>().Count();

    [Theory]
    [InlineData("TR", "Parkeler", "BALIKSIRTI", "Renk tonu", "Açık ahşap")]
    [InlineData("EN", "Wood Floors", "HERRINGBONE", "Colour tone", "Light wood")]
    [InlineData("AR", "أرضيات خشبية", "عظم السمكة", "درجة اللون", "خشب فاتح")]
    public void Letters_and_filters_narrow_a_series_together(string language, string series, string typed, string group, string tone)
    {
        using var visitor = new Visitor(demo);
        var panel = Open(visitor, language);
        visitor.Click(series);
        Assert.Equal(13, Tiles(panel));
        panel.Find(typed);
        visitor.Frames(2);
        Assert.Equal(3, Tiles(panel));
        visitor.Click(group);
        visitor.Click(tone);
        Assert.Equal(2, Tiles(panel));
        // Escape closes the list of tones and keeps the choice, which is then shown as group and
        // tone together.
        visitor.Press(Key.Escape);
        Assert.True(visitor.Sees($"{group}: {tone}"));
        panel.Find("");
        visitor.Frames(2);
        Assert.Equal(7, Tiles(panel));
        // What the series has not in any tone is not the filter's fault; what the filter hides is.
        panel.Find("zürafa");
        visitor.Frames(2);
        Assert.True(Tiles(panel) == 0 && visitor.Sees("“zürafa”") && company.Missing is null);
        panel.Find("füme");
        visitor.Frames(2);
        // In Turkish two products match the word but have another tone, so the offer to remove the
        // filters appears and leads to them. In the other two languages nothing matches and no
        // offer is clicked.
        if (language == "TR")
            visitor.Click("Filtreleri kaldır");
        Assert.Equal(language == "TR" ? 2 : 0, Tiles(panel));
    }

    [Fact]
    public void A_door_is_placed_as_from_the_library_and_materials_say_which_surface_takes_them()
    {
        using var visitor = new Visitor(demo);
        var panel = Open(visitor);
        var chosen = new List<ObjectProperties>();
        // Both clicks are heard here: first the tile in the company's tab, then the same door in
        // the library. The two records can therefore be compared side by side.
        objects.Chosen += chosen.Add;
        panel.Find("çerçeveli beyaz");
        visitor.Frames(2);
        visitor.Click("Çerçeveli beyaz kapı");
        panel.Open(objects);
        panel.Find("çerçeveli beyaz");
        visitor.Frames(2);
        visitor.Click("Çerçeveli beyaz kapı");
        var (tile, own) = (chosen[0], chosen[1]);
        Assert.Equal(
            (own.kodu, own.objeninIsmi, own.Layer, own.Version, true),
            (tile.kodu, tile.objeninIsmi, tile.Layer, tile.Version, tile.teklifeDahilEdilecekMi)
        );
        // The page address is made of a prefix and the code in small letters. It must also be
        // found again in the object tree, where the node keeps the code as it was written.
        Assert.Equal((13400m, "Designer_" + Article.PanelledDoor.ToLowerInvariant()), (tile.fiyat1, tile.urunSayfaURL));
        Assert.Equal(Article.PanelledDoor, objects.Root.findNodeURL(tile.urunSayfaURL)!.ID);

        var product = (string code) => ProductManagement.ProductList.First(product => product.Code == code);
        var floor = TileRecords.TextureOf(product(Article.LightOakPlanks));
        Assert.Equal(
            (Venmora.Backend.DokuEnum.Zemin, "Designer_" + Article.LightOakPlanks.ToLowerInvariant()),
            (floor.Textures, floor.ObjectURL)
        );
        var panelling = TileRecords.TextureOf(product(Article.WalnutPanel));
        // The surface follows from the kind of product: Zemin for planks, Nesne with category 3
        // for a panel, and Hepsi for paint.
        Assert.Equal((Venmora.Backend.DokuEnum.Nesne, 3), (panelling.Textures, panelling.Category));
        Assert.Equal(Venmora.Backend.DokuEnum.Hepsi, TileRecords.TextureOf(product(Article.SagePaint)).Textures);
    }

    [Fact]
    public void Without_the_server_the_tab_says_so_and_the_others_work_on()
    {
        using var visitor = new Visitor(demo);
        // The home page is opened before the fault is added, so the failure meets the tab and not
        // the start.
        visitor.OpenHome();
        demo.Server.Faults.Add(new Fault("CatalogsByLangId", FaultKind.Fails));
        var panel = Open(visitor, waits: false);
        visitor.Until(() => visitor.Sees("Ürünler yüklenemedi"));
        panel.Open(objects);
        visitor.Frames(2);
        Assert.True(visitor.Sees("Mutfak"));
        demo.Server.Faults.Clear();
        // Coming back to the tab is not enough to load again; the visitor has to ask for it.
        panel.Open(company);
        visitor.Frames(2);
        visitor.Click("Yeniden dene");
        visitor.Until(() => visitor.Sees("Parkeler"));
    }

    [Fact]
    public void A_long_list_makes_its_cards_on_the_way()
    {
        using var visitor = new Visitor(demo);
        var panel = Open(visitor);
        visitor.Click("Tüm Koleksiyon");
        var view = panel.Object.FirstBelow<ScrollView>()!;
        var length = view.Farthest;
        // The collection has 136 products, but at the top of the list no more than 100 cards may
        // exist yet.
        Assert.InRange(Tiles(panel), 20, 100);
        view.Offset = view.Farthest;
        visitor.Frames(2);
        Assert.Equal(136, Tiles(panel));
        // The length was taken before the remaining cards were made. It must not grow with them,
        // or the scroll bar would jump while scrolling.
        Assert.Equal(length, view.Farthest, 0.1);
        // The list reaches below the window here: its last rows stay out of sight.
        Assert.Contains(company.Finder.Found[^8].Title, visitor.Words);
    }

    [Fact]
    public void Favourites_are_a_filter_for_who_is_known_to_the_catalogue()
    {
        using var visitor = new Visitor(demo);
        // Signing in comes before Open, which finds the home page there and leaves it as it is.
        visitor.OpenHome(asCustomer: true);
        var panel = Open(visitor);
        // The favourites arrive separately from the products, and the filter is offered once they
        // are known.
        visitor.Until(() => ProductManagement.FavoriteList is not null && visitor.Sees("Favoriler"));
        company.Favourites.Choose(true);
        visitor.Frames(2);
        Assert.Equal(6, Tiles(panel));
        panel.Find("ceviz");
        visitor.Frames(2);
        Assert.Equal(1, Tiles(panel));
        company.Finder.ResetFilters();
        visitor.Frames(2);
        // ResetFilters takes away the favourites but not the typed word, so more walnut products
        // than the one favourite appear.
        Assert.True(Tiles(panel) > 1);
    }
}
