/*
 * Drives the products scene as a visitor would, against a demo server that the tests of the class
 * share. Most tests call Open, which goes from the start scene through sign-in or guest entry to a
 * page that already shows cards, then click, type or press keys and compare card titles, page
 * title, scene or scroll offset. Faults added to the server make answers late or let them fail.
 * The preferences, managers and product lists are reached through static members, so the order of
 * steps matters: language first, then the scene, then waiting for what it loads.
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

/// <summary>Visitors who look through the products.</summary>
public sealed class ProductSceneTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Leaves the visitor on a filled products page. Without a user name it enters as a guest; with
    /// one it signs in and waits until that has succeeded. The projection tests begin here too.
    /// </summary>
    internal static ProductScene Open(Visitor visitor, string language = "TR", string user = "", string password = "")
    {
        PreferenceStore.SetString("Language", language);
        visitor.Open(SceneNames.Catalogue);
        visitor.Until(() => Translation.TranslationInstance is { Loading: false });
        var main = MainScript.mainScriptInstance!;
        if (user.Length > 0)
        {
            (main.SignInPanel.SignIn.UserName.Text, main.SignInPanel.SignIn.Password.Text) = (user, password);
            main.Login();
            visitor.Until(() => LoginConfiguration.LoggedIn);
        }
        else
            main.GuestEntry();
        main.OpenProductInfoScene();
        // The scene and its page come into being over several frames, so each link of the chain
        // may still be null. Once grids exist, two more frames pass before a test looks at them.
        visitor.Until(() => ProjectManagement.projectInstance?.productSceneScript?.Page.Content.Grids.Any() ?? false);
        visitor.Frames(2);
        return ProjectManagement.projectInstance!.productSceneScript!;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_is_faster_than_the_products_finds_what_he_wanted(bool favourites)
    {
        using var visitor = new Visitor(demo);
        PreferenceStore.SetString("Language", "TR");
        // Stands before the scene opens, so that the products are still on their way while the
        // visitor already acts.
        demo.Server.Faults.Add(new Fault(LoginConfiguration.GET_PRODUCTS_BY_CATALOG, FaultKind.Late));
        visitor.Open(SceneNames.Catalogue);
        visitor.Until(() => Translation.TranslationInstance is { Loading: false });
        var main = MainScript.mainScriptInstance!;
        if (favourites)
        {
            (main.SignInPanel.SignIn.UserName.Text, main.SignInPanel.SignIn.Password.Text) = ("mert@venmora.example", "mavi-kanepe");
            main.Login();
            // Being signed in is not enough: the favourites must have come as well before the
            // scene opens.
            visitor.Until(() => LoginConfiguration.LoggedIn && ProductManagement.FavoriteList is not null);
        }
        else
            main.GuestEntry();
        main.OpenProductInfoScene();
        // Waits for the scene alone. Open cannot serve here, since it waits for grids, and those
        // come with the products that are held back.
        visitor.Until(() => ProjectManagement.projectInstance?.productSceneScript is not null);
        visitor.UntilHeld();
        visitor.Frames(2);
        var scene = ProjectManagement.projectInstance!.productSceneScript!;
        if (favourites)
            visitor.Click("Favoriler");
        else
        {
            visitor.Ui.Focus = scene.Page.Object.All<TextInput>().First().Object;
            visitor.Type("balıksırtı doğal");
        }
        visitor.LetAnswersCome();
        visitor.Until(() => scene.Page.Content.Grids.Any());
        // The wish from before must have outlived the loading: six favourites, or the one floor
        // that has both words.
        Assert.Equal((favourites, favourites ? 6 : 1), (scene.Page.ShowsFavourites, Cards(scene).Length));
    }

    [Fact]
    public void Who_has_left_a_series_is_not_taken_to_its_showrooms()
    {
        using var visitor = new Visitor(demo);
        var scene = Open(visitor);
        scene.Page.Object.All<LibraryCard>().First(card => card.Title == "Parkeler").Chosen!();
        visitor.Frames(2);
        // Added once the page is filled, so that it meets the request for the showrooms which the
        // next line sends.
        demo.Server.Faults.Add(new Fault("SceneList", FaultKind.Late));
        scene.OpenImgMapSceneList_Serie();
        visitor.UntilHeld();
        // Leaves the series while the answer is still held. When it comes at last it must not
        // change the scene any more.
        visitor.Press(Key.Escape);
        visitor.LetAnswersCome();
        visitor.UntilAnswered();
        Assert.Equal(SceneNames.Products, visitor.World.SceneName);
    }

    static string[] Cards(ProductScene scene) => [.. scene.Page.Object.All<LibraryCard>().Select(card => card.Title)];

    [Theory]
    [InlineData("TR", "Parkeler", "balıksırtı doğal", "Balıksırtı Doğal Meşe", "Renk tonu", "Açık ahşap", "Ölçü", "9 × 60 cm")]
    [InlineData("EN", "Wood Floors", "natural herringbone", "Herringbone Natural Oak", "Colour tone", "Light wood", "Size", "9 × 60 cm")]
    public void A_floor_is_found_by_its_series_by_words_and_by_filters(
        string language,
        string series,
        string words,
        string floor,
        string tones,
        string tone,
        string sizes,
        string size
    )
    {
        using var visitor = new Visitor(demo);
        var scene = Open(visitor, language);
        Assert.Equal(3, visitor.World.SceneNumber);
        scene.Page.Object.All<LibraryCard>().First(card => card.Title == series).Chosen!();
        visitor.Frames(2);
        Assert.Contains(floor, Cards(scene));
        // Back to the whole collection first, so that the words are not searched within the opened
        // series alone.
        visitor.Press(Key.Escape);
        scene.Page.Find(words);
        visitor.Frames(1);
        Assert.Equal([floor], Cards(scene));
        // This Escape takes the words away, and the page shows 136 again. Those below close the
        // list of a filter after a choice.
        visitor.Press(Key.Escape);
        Assert.True(visitor.Sees("136"));
        visitor.Click(tones);
        visitor.Click(tone);
        visitor.Press(Key.Escape);
        visitor.Click(sizes);
        visitor.Click(size);
        visitor.Press(Key.Escape);
        // Filters alone show the series that hold some; they stay when one is opened.
        Assert.Equal([series], Cards(scene));
        scene.Page.Object.All<LibraryCard>().First().Chosen!();
        visitor.Frames(2);
        // The opened series must still hold the floor that was looked for, with the chosen tone
        // and size in force.
        Assert.True(Cards(scene).Length is > 0 and < 13 && Cards(scene).Contains(floor));
    }

    /// <summary>
    /// "yesil kapi" lacks the marks of the Turkish spelling and must lead to a single door. The
    /// kitchen words name a category, in singular and plural and in three languages, and must find
    /// the same 34 products each time.
    /// </summary>
    [Theory]
    [InlineData("TR", "yesil kapi", 1)]
    [InlineData("TR", "mutfak", 34)]
    [InlineData("TR", "mutfaklar", 34)]
    [InlineData("EN", "kitchen", 34)]
    [InlineData("EN", "Kitchens", 34)]
    [InlineData("AR", "مطبخ", 34)]
    public void Products_are_found_without_marks_and_by_the_categories_that_hold_them(string language, string words, int products)
    {
        using var visitor = new Visitor(demo);
        var scene = Open(visitor, language);
        scene.Page.Find(words);
        // Asks the finder and not the cards, so the number does not hang on how much of the page
        // has been built.
        Assert.Equal(products, scene.Page.Finder.Found.Count);
        if (products == 1)
            Assert.Equal(Article.EntranceDoor, scene.Page.Finder.Found[0].Code);
    }

    [Fact]
    public void On_a_very_large_display_the_whole_page_is_full()
    {
        using var visitor = new Visitor(demo);
        // Set before the scene opens, so the page is laid out for this size from the beginning.
        visitor.World.WindowSize = new Vector2(3840, 2160);
        var scene = Open(visitor);
        scene.Page.Find("v");
        visitor.Frames(2);
        // Arranges once more before counting, so that the cards are counted in a finished layout.
        // A card is expected for each of the 136 hits, with no scrolling.
        visitor.World.Interface.Arrange();
        Assert.Equal(136, Cards(scene).Length);
    }

    [Fact]
    public void Back_leads_one_step_up_to_the_same_place_and_in_the_end_home()
    {
        using var visitor = new Visitor(demo);
        var scene = Open(visitor);
        var view = visitor.Find<ScrollView>("MaterialScrollView");
        // Any place but the top will do. The series opens at 0 in this same view, so the 300 must
        // be remembered elsewhere and put back on the way up.
        view.Offset = 300;
        scene.OpenMaterialPanel("11");
        visitor.Frames(2);
        Assert.Equal(("Parkeler", 0f), (scene.Page.Title, view.Offset));
        visitor.Press(Key.Escape);
        visitor.Frames(2);
        Assert.Equal(("Tüm Koleksiyon", 300f), (scene.Page.Title, view.Offset));
        // Nothing lies above the whole collection, so this Escape leaves the scene.
        visitor.Press(Key.Escape);
        visitor.Until(() => visitor.World.SceneName == SceneNames.Catalogue);
    }

    [Fact]
    public void A_window_that_changes_its_shape_keeps_series_words_filters_and_place()
    {
        using var visitor = new Visitor(demo);
        var scene = Open(visitor);
        // The filters may come later than the cards, and Groups[0] below needs them.
        visitor.Until(() => scene.Page.Finder.Groups.Count > 0);
        scene.Page.Find("a");
        scene.Page.Finder.Toggle(scene.Page.Finder.Groups[0].Options.First(option => option.Key == "Açık ahşap"));
        // Takes the choice back at once, so what has to last is the word "a" and a set of filters
        // without a choice.
        scene.Page.Finder.ResetFilters();
        visitor.Frames(2);
        var view = visitor.Find<ScrollView>("MaterialScrollView");
        view.Offset = 1400;
        visitor.Frames(2);
        // Title of the first card whose lower edge lies below the upper edge of the view. With the
        // view at 100, a card from 40 to 120 counts, though it is partly hidden, and one that ends
        // at 90 does not.
        string Top() =>
            scene
                .Page.Object.All<LibraryCard>()
                .First(card =>
                    visitor.Ui.PlaceOf(card.Object).Corner.Y + visitor.Ui.PlaceOf(card.Object).Size.Y
                    > visitor.Ui.PlaceOf(view.Object).Corner.Y
                )
                .Title;
        // Taken once, before the first change. All three sizes are compared with this, so small
        // shifts that add up from one window to the next would show.
        var (top, found) = (Top(), scene.Page.Finder.Found.Count);
        foreach (var size in (Vector2[])[new(900, 1440), new(1024, 640), new(520, 900)])
        {
            visitor.World.WindowSize = size;
            visitor.Frames(4);
            // Another width puts the cards into other rows, so the same offset cannot be asked
            // for. It is enough that the card begins less than 400 from the top of the view.
            Assert.Contains(
                top,
                scene
                    .Page.Object.All<LibraryCard>()
                    .Where(card => Math.Abs(visitor.Ui.PlaceOf(card.Object).Corner.Y - visitor.Ui.PlaceOf(view.Object).Corner.Y) < 400)
                    .Select(card => card.Title)
            );
            Assert.Equal(("a", found), (scene.Page.Finder.Words, scene.Page.Finder.Found.Count));
            visitor.ReadsWhole("CategoryNameText", "Header");
        }
    }

    [Fact]
    public void Nothing_in_the_header_is_cut_off_in_narrow_windows()
    {
        using var visitor = new Visitor(demo);
        Open(visitor);
        var language = visitor.Find<Text>("Header/Language/Text");
        // The country's name comes later, and would take the place of the longer one.
        visitor.Until(() => language.Content.Contains(','));
        language.Content = "English, International";
        foreach (var width in (int[])[480, 540, 640, 900])
        {
            visitor.World.WindowSize = new Vector2(width, 960);
            visitor.Frames(4);
            visitor.ReadsWhole("Header");
            // Both limits are exclusive. At 480 neither text is seen, at 540 and 640 just the
            // studio's name, at 900 both.
            Assert.Equal((width > 640, width > 500), (visitor.Sees("English, International"), visitor.Sees("Tasarım stüdyosu")));
        }
        // At this width the long language text was left out above. The short "English" must fit
        // beside the studio's name, and the change of language must lay out the header again.
        visitor.World.WindowSize = new Vector2(560, 960);
        Translation.Choose("EN");
        visitor.Frames(4);
        Assert.True(visitor.Sees("English") && visitor.Sees("Design studio"));
        Translation.Choose("TR");
        visitor.Frames(4);
        visitor.ReadsWhole("Header");
    }

    [Fact]
    public void What_lies_in_sub_series_is_counted_found_and_reached()
    {
        using var visitor = new Visitor(demo);
        var scene = Open(visitor);
        // The Id is the number of the code's letter, 97 for "a", and so keeps clear of the
        // categories' 2 to 5. Just "c" gets the SubClass "1", and it is the product that makes
        // "Yeni" appear below.
        static Product Of(string code, string title, string tone) =>
            new()
            {
                Id = code[0],
                Code = code,
                Title = title,
                UlStr5 = tone,
                Class = "Pano",
                Department = "60x120",
                SubClass = code == "c" ? "1" : "0",
            };
        // Puts a small tree in place of the loaded products: "Duvar" holds "Keten" with two
        // products and "Boş" with none, "Zemin" holds one itself. The page does not follow by
        // itself, so the tree is built and the panel opened again below.
        ProductManagement.Take([
            new()
            {
                Id = 2,
                Code = "2",
                Title = "Duvar",
                ProductCategories =
                [
                    new()
                    {
                        Id = 3,
                        Code = "3",
                        Title = "Keten",
                        ParentCategoryId = 2,
                        Products = [Of("a", "Ak Keten", "Beyaz tonlar"), Of("c", "Taş Keten", "Gri tonlar")],
                    },
                    new() { Id = 4, Title = "Boş" },
                ],
            },
            new()
            {
                Id = 5,
                Code = "5",
                Title = "Zemin",
                Products = [Of("z", "Taş Zemin", "Gri tonlar")],
            },
        ]);
        scene.CreateLeftPanelCategories();
        scene.OpenMaterialPanel("1");
        visitor.Frames(2);
        // No category stands for the whole collection here. The new product lies two levels down.
        Assert.Equal(["Duvar", "Zemin"], Cards(scene));
        // Two products in "Keten" and one in "Zemin" make three, so the count must go down through
        // the sub-series.
        Assert.True(visitor.Sees("3 ürün") && visitor.Sees("Yeni"));
        scene.Page.Find("ak");
        visitor.Frames(1);
        Assert.Equal(["Ak Keten"], Cards(scene));
        scene.Page.ClearSearch();
        var rows = scene.Tree.Object.All<LeftPanelCategoryProperties>().ToList();
        rows.First(row => row.CategoryProperties.Id == 2).SelectCategory();
        visitor.Frames(2);
        // "Boş" lies in "Duvar" too but has no products, so it gets no card.
        Assert.Equal(["Keten"], Cards(scene));
        // Asks the tree anew instead of using the rows from before, as choosing "Duvar" may have
        // changed which rows there are.
        scene.Tree.Object.All<LeftPanelCategoryProperties>().First(row => row.CategoryProperties.Id == 3).SelectCategory();
        visitor.Frames(2);
        Assert.Equal(2, Cards(scene).Length);
        // Closing goes one step up, to the series that holds "Keten", and not to the whole
        // collection.
        scene.CloseMaterialPanel();
        Assert.Equal("Duvar", scene.Page.Title);
        // The list is static and outlives this visitor, so the made-up products are taken out
        // again.
        ProductManagement.Take([]);
    }

    [Fact]
    public void Without_the_server_the_kept_catalogue_is_shown_and_an_empty_page_says_what_helps()
    {
        var folder = Directory.CreateTempSubdirectory("venmora-").FullName;
        // The first visitor fills the folder and is gone before the second opens the same one.
        // Flush writes the preferences out while he is still there.
        using (var first = new Visitor(demo, folder, leaves: true))
        {
            Open(first);
            PreferenceStore.Flush();
        }
        using var away = new Visitor(demo, folder);
        // From here on the server's answers fail, so whatever Open shows must come from the
        // folder.
        demo.Server.Faults.Add(new Fault("/", FaultKind.Fails));
        var scene = Open(away);
        Assert.Equal(12, Cards(scene).Length);
        scene.Page.Find("zürafa");
        away.Frames(2);
        Assert.True(away.Sees("“zürafa” bulunamadı"));
        away.Click("Aramayı temizle");
        Assert.Equal(12, Cards(scene).Length);
        // Series 12 has nothing for "parke". The page then offers to look in the whole collection,
        // with the word kept, which gives 13 cards.
        scene.OpenMaterialPanel("12");
        scene.Page.Find("parke");
        away.Frames(2);
        away.Click("Tüm koleksiyonda ara");
        Assert.Equal(13, Cards(scene).Length);
    }

    [Fact]
    public void Pictures_of_a_series_go_on_from_where_a_swipe_has_led()
    {
        using var visitor = new Visitor(demo);
        var scene = Open(visitor);
        scene.OpenMaterialPanel("11");
        visitor.Frames(3);
        var carousel = scene.Page.Object.FirstBelow<ContentScroll>()!;
        var width = carousel.Object.Rect.Size.X;
        Assert.Equal((0, 3), (carousel.page, carousel.tabList.Count));
        // Lets go between two pictures. 1.7 widths lie nearer to the third picture, page 2 counted
        // from 0, so it must come to rest at exactly two widths.
        carousel.scrollRect.Offset = width * 1.7f;
        visitor.Frames(60);
        Assert.Equal(2, carousel.page);
        Assert.Equal(width * 2, carousel.scrollRect.Offset, 1f);
        // At the last picture it turns round.
        visitor.Frames(3 * 60 + 30);
        // From the last page it goes back to 1 and does not jump to 0.
        Assert.Equal(1, carousel.page);
    }

    [Fact]
    public void In_a_tall_window_the_categories_open_as_a_sheet()
    {
        using var visitor = new Visitor(demo);
        visitor.World.WindowSize = new Vector2(900, 1440);
        var scene = Open(visitor);
        // There is no lasting column of categories in this shape: their names and their rows must
        // not be there together.
        Assert.False(visitor.Sees("Metal, Cam ve Ayna") && scene.Tree.Object.All<LeftPanelCategoryProperties>().Any());
        visitor.Click("Kategoriler");
        scene.Tree.Object.All<LeftPanelCategoryProperties>().First(row => row.CategoryProperties.Id == 12).SelectCategory();
        visitor.Frames(2);
        // No rows are left in the tree, so the choice has opened the series and closed the sheet
        // in one step.
        Assert.Equal(("Kapılar", 0), (scene.Page.Title, scene.Tree.Object.All<LeftPanelCategoryProperties>().Count()));
        // Escape takes the sheet away before it leads up.
        visitor.Click("Kategoriler");
        visitor.Press(Key.Escape);
        Assert.Equal(("Kapılar", 0), (scene.Page.Title, scene.Tree.Object.All<LeftPanelCategoryProperties>().Count()));
    }

    /// <summary>
    /// Which side is longer does not matter: 1080 by 1920 is 16:9. The nearest ratio is not the
    /// rule: 2280 by 1080 is 2.11 and still counts as 18:9, while 2220 by 1080, 2.06, is 18.5:9. A
    /// square falls to 4:3, the least oblong shape here.
    /// </summary>
    [Theory]
    [InlineData(1080, 1920, ProductManagement.AspectRatio.m_16__9)]
    [InlineData(2340, 1080, ProductManagement.AspectRatio.m_18__9)]
    [InlineData(2220, 1080, ProductManagement.AspectRatio.m_18_5__9)]
    [InlineData(2280, 1080, ProductManagement.AspectRatio.m_18__9)]
    [InlineData(1024, 600, ProductManagement.AspectRatio.m_5__3)]
    [InlineData(1000, 1000, ProductManagement.AspectRatio.m_4__3)]
    public void Every_screen_has_a_shape(int width, int height, ProductManagement.AspectRatio shape) =>
        Assert.Equal(shape, ProductManagement.GetAspectRatio(width, height));
}
