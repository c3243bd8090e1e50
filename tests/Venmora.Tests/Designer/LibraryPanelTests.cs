/*
 * Drives the library drawer through a Visitor against the demo server and reads back what the user
 * would have: words on screen, scroll offset, focus and the open node. Most tests start with
 * OpenLibrary, which needs a visitor, puts the panel into a scene of its own and waits until the
 * trees are filled. After that they act by clicks, keys or calls on the panel, and let frames pass
 * before they look. xUnit builds a new instance of the class for each test, so the tree fields
 * start fresh, while the DemoServer fixture is shared by the tests of the class.
 */
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Shell;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Designer;

public sealed class LibraryPanelTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// The tree takes its content through a function of the session, because this field is
    /// initialised before a test has created its Visitor. SearchesBelow is set on this tree and not
    /// on the other two.
    /// </summary>
    readonly ProductTree objects = new(session => session.VenmoraObjectLibraryTree)
    {
        Name = "Objects",
        Icon = "cabinet",
        Turkish = "Objeler",
        English = "Objects",
        SearchesBelow = true,
    };
    readonly ProductTree others = new(session => session.VenmoraOtherObjectLibraryTree, other: true)
    {
        Name = "Others",
        Icon = "lamp",
        Turkish = "Dekor",
        English = "Decor",
    };
    readonly TextureTree textures = new()
    {
        Name = "Textures",
        Icon = "swatches",
        Turkish = "Dokular",
        English = "Textures",
    };

    /// <summary>A drawer with the library, for somebody who has signed in.</summary>
    LibraryPanel OpenLibrary(Visitor visitor, string language = "TR")
    {
        // Home is opened first, and the language is stored before the panel is built, so that the
        // panel is constructed with that language already in place.
        visitor.OpenHome();
        PreferenceStore.SetString("Language", language);
        var panel = new LibraryPanel(objects, others, textures);
        panel.Object.Rect.Pin(1, 1);
        (panel.Object.Rect.Width, panel.Object.Rect.Height) = (336, 600);
        // The trees report through Explained and the panel shows details through ShowDetails; here
        // the two are joined by hand. The texture tree gets no such handler.
        objects.Explained += panel.ShowDetails;
        others.Explained += panel.ShowDetails;
        visitor.World.DeclareScene("Library", () => [new SceneObject("Screen", new Canvas()) { Children = { panel.Object } }]);
        visitor.World.OpenScene("Library");
        // The trees fill while frames pass, so the wait covers all three roots as well as the
        // panel itself. A test that clicked earlier could meet an empty list.
        visitor.Until(() => objects.Root.Count > 0 && others.Root.Count > 0 && textures.Root.Count > 0 && panel.Object.ShownInTree);
        visitor.Frames(2);
        return panel;
    }

    /// <summary>
    /// Looks the list up again on each call instead of keeping a reference, so the answer belongs
    /// to the panel as it stands at that moment.
    /// </summary>
    static ScrollView ListOf(LibraryPanel panel) => panel.Object.FirstBelow<ScrollView>()!;

    [Fact]
    public void A_step_back_returns_to_where_the_user_was()
    {
        using var visitor = new Visitor(demo);
        var panel = OpenLibrary(visitor);
        // The offset is read back after being set, so the comparison at the end uses the value
        // that the view really took.
        ListOf(panel).Offset = ListOf(panel).Farthest;
        var end = ListOf(panel).Offset;
        visitor.Frames(1);
        visitor.Click("Duvar dekoru");
        visitor.Click("Aynalar");
        // The filter keeps screen order and repetitions, so this demands each word exactly once,
        // the parent with its slash before the open category.
        Assert.Equal(["Duvar dekoru /", "Aynalar"], visitor.Words.Where(word => word is "Duvar dekoru /" or "Aynalar"));
        Assert.Equal(0, ListOf(panel).Offset);

        // From what was found, back to the category; letters that nothing has are named.
        visitor.Find<TextInput>("Library/Browsing/SearchRow/Search").Text = "zürafa";
        visitor.Frames(2);
        Assert.True(visitor.Sees("“zürafa” bulunamadı"));
        // This first step back drops the search and stays in the category; the two at the end of
        // the test climb from Aynalar to Duvar dekoru and from there to the root.
        panel.GoBack();
        visitor.Frames(2);
        Assert.True(visitor.Sees("Aynalar") && visitor.Sees("2 ürün") && !visitor.Sees("zürafa"));

        // The library is replaced while a category is open.
        var before = panel.Node;
        PreferenceStore.SetString("LibraryVersion", "older");
        Repository.Current.Run(Repository.Current.DownloadCategories());
        // The download puts new nodes in place of the old ones, so the wait ends when the panel
        // holds another node. The ID then shows that it is the same category in the new tree.
        visitor.Until(() => panel.Node != before);
        Assert.Equal("Aynalar", panel.Node.ID);

        panel.GoBack();
        panel.GoBack();
        // The root must come back with the offset it was left at, although the library was
        // replaced in between.
        Assert.Equal((objects.Root, end), (panel.Node, ListOf(panel).Offset));
    }

    /// <summary>
    /// Runs once with no search text and once with a search, since the list has different content
    /// in the two cases and must keep its offset in both.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("dolap")]
    public void The_list_stands_where_it_was_when_the_drawer_comes_back(string typed)
    {
        using var visitor = new Visitor(demo);
        var panel = OpenLibrary(visitor);
        panel.Find(typed);
        visitor.Frames(2);
        ListOf(panel).Offset = 300;
        visitor.Frames(1);
        // Frames pass after hiding and again after showing, so that the panel lives through both
        // states; switching back within one frame would test nothing.
        panel.Object.Shown = false;
        visitor.Frames(2);
        panel.Object.Shown = true;
        visitor.Frames(2);
        Assert.Equal(300, ListOf(panel).Offset);
    }

    /// <summary>
    /// Each row gives the words of one language for the same walk. In the Arabic row the rooms and
    /// buttons are Arabic, while the products carry their English names and are searched in
    /// English.
    /// </summary>
    [Theory]
    [InlineData("TR", "Mutfak", "Alt dolaplar", "Çekmeceli alt dolap 90", "ayna", "Tüm kitaplıkta ara", "Dolunay ayna")]
    [InlineData("EN", "Kitchen", "Base cabinets", "Drawer cabinet 90", "mirror", "Search the whole library", "Dolunay mirror")]
    [InlineData("AR", "مطبخ", "خزائن سفلية", "Drawer cabinet 90", "mirror", "البحث في المكتبة كلها", "Dolunay mirror")]
    public void Products_are_found_by_walking_and_by_typing(
        string language,
        string room,
        string category,
        string product,
        string typed,
        string everywhere,
        string found
    )
    {
        using var visitor = new Visitor(demo);
        var panel = OpenLibrary(visitor, language);
        visitor.Click(room);
        visitor.Click(category);
        // The product is looked for after scrolling by 300, and a frame must pass before the words
        // reflect the new offset.
        ListOf(panel).Offset = 300;
        visitor.Frames(1);
        Assert.Contains(product, visitor.Words);
        visitor.Find<TextInput>("Library/Browsing/SearchRow/Search").Text = typed;
        visitor.Frames(2);
        // The search begins inside the open category of base cabinets, where no mirror is to be
        // had, so the button that widens it to the whole library has to be pressed before the
        // product can be clicked.
        visitor.Click(everywhere);
        visitor.Click(found);
        visitor.Until(() => visitor.Sees(" TRY") && visitor.Sees(" cm"));
        // The article code is the same in all three languages, so it proves that the translated
        // names lead to one product.
        Assert.True(visitor.Sees(Article.RoundMirror));
    }

    /// <summary>
    /// The typed words are everyday ones that need not occur in the product's name, such as couch
    /// for a three-seat sofa, or lack Turkish letters, as "yesil kapi" for "Giriş kapısı, orman
    /// yeşili". Rows with an empty last value name no particular product; for them the card is what
    /// counts.
    /// </summary>
    [Theory]
    [InlineData("EN", "plant", "Fiddle-leaf fig")]
    [InlineData("EN", "carpet", "Kemer rug 200×290")]
    [InlineData("EN", "couch", "Three-seat sofa")]
    [InlineData("EN", "poster", "Hills print")]
    [InlineData("EN", "pillow", "Piped cushion")]
    [InlineData("EN", "wood", "")]
    [InlineData("EN", "kitchen", "")]
    [InlineData("TR", "yesil kapi", "Giriş kapısı, orman yeşili")]
    [InlineData("TR", "saksi", "Sarmaşık saksı")]
    [InlineData("TR", "avize", "Sepet sarkıt")]
    [InlineData("TR", "yastık", "Biyeli kırlent")]
    public void What_people_call_things_leads_to_them_in_one_click(string language, string typed, string found)
    {
        using var visitor = new Visitor(demo);
        var panel = OpenLibrary(visitor, language);
        panel.Find(typed);
        visitor.Frames(2);
        // The one click allowed by the test's name is spent here, if the first search shows no
        // card. First throws when there is no Elsewhere button either, which fails the test.
        if (panel.Object.FirstBelow<LibraryCard>() is null)
            visitor.World.Interface.Click(panel.Object.All<Button>().First(button => button.Object.Name == "Elsewhere").Object);
        visitor.Frames(2);
        Assert.NotNull(panel.Object.FirstBelow<LibraryCard>());
        Assert.True(visitor.Sees(found));
    }

    [Theory]
    [InlineData("TR", "çekmece", "çekmeceler")]
    [InlineData("TR", "dolap", "Dolaplar")]
    [InlineData("EN", "drawer", "drawers")]
    [InlineData("EN", "shelf", "shelves")]
    [InlineData("EN", "bench", "benches")]
    public void A_plural_finds_what_its_singular_finds(string language, string one, string many)
    {
        using var visitor = new Visitor(demo);
        OpenLibrary(visitor, language);
        var library = Repository.Current.VenmoraObjectLibraryTree;
        var wanted = library.Find(one);
        // Without this check a singular that finds nothing would pass, because the empty set is a
        // subset of any other.
        Assert.NotEmpty(wanted);
        // The first argument is the larger set: the plural may find more than the singular, but
        // must not lose anything.
        Assert.Subset(library.Find(many).ToHashSet(), wanted.ToHashSet());
    }

    [Fact]
    public void The_keyboard_alone_is_enough()
    {
        using var visitor = new Visitor(demo);
        var panel = OpenLibrary(visitor);
        void Reach(string name)
        {
            // Tab is pressed until an element of this name has the focus, at most 30 times, and
            // not at all if it is there already. The limit keeps a missing element from looping
            // forever; the assertion then reports where the focus ended.
            for (var i = 0; i < 30 && visitor.Ui.Focus?.Name != name; i++)
                visitor.Press(Key.Tab);
            Assert.Equal(name, visitor.Ui.Focus?.Name);
        }

        Reach("Search");
        visitor.Type("dolunay");
        visitor.Frames(1);
        Reach("ObjectItem");
        visitor.Press(Key.Enter);
        visitor.Until(() => visitor.Sees(" TRY"));
        visitor.Press(Key.Escape);
        // Closing the details must give the focus back to a product in the list, or the next Tab
        // would start from somewhere else.
        Assert.Equal("ObjectItem", visitor.Ui.Focus?.Name);
        Reach("Back");
        visitor.Press(Key.Enter);
        Reach("Category");
        // The focus has to survive a pause before Enter is pressed.
        visitor.Frames(30);
        visitor.Press(Key.Enter);
        visitor.Frames(1);
        // After entering the category the focus must rest on a category again, so that the walk
        // can go on by keyboard.
        Assert.Equal(("Hazır takımlar", "Category"), (panel.Node.ID, visitor.Ui.Focus?.Name));
    }

    [Fact]
    public void Every_product_is_found_by_its_name_and_has_a_price_and_sizes()
    {
        using var visitor = new Visitor(demo);
        var panel = OpenLibrary(visitor);
        foreach (var tree in new[] { objects, others })
        {
            panel.Open(tree);
            foreach (var item in tree.Root.getAllItems())
            {
                panel.Find(item.NodeObject!.Name!);
                visitor.Frames(1);
                visitor.Click(item.NodeObject.Name!);
                // The price arrives with the server's answer, so the test waits for a word ending
                // in a currency before it counts the three measurements and looks for a zero
                // price.
                visitor.Until(() =>
                    visitor.Words.Any(word =>
                        word.EndsWith(" TRY", StringComparison.Ordinal) || word.EndsWith(" EUR", StringComparison.Ordinal)
                    )
                );
                Assert.Equal(3, visitor.Words.Count(word => word.EndsWith(" cm", StringComparison.Ordinal)));
                Assert.DoesNotContain(visitor.Words, word => word.StartsWith("0,00 ", StringComparison.Ordinal));
                // Details left open would still show their price, and the wait for the next
                // product would end at once on the old one.
                panel.CloseDetails();
            }
        }
    }

    [Fact]
    public void Without_an_answer_the_details_say_what_is_missing()
    {
        using var visitor = new Visitor(demo);
        var panel = OpenLibrary(visitor);
        // Hands the panel a product with nothing but code and name, past the lists, so that
        // everything else in the details has to come from the server.
        void Open(string code, string name)
        {
            var product = new ObjectProperties { kodu = code, objeninIsmi = name };
            panel.ShowDetails(product);
        }

        Open("no_such_thing", "Hayalet");
        visitor.Until(() => visitor.Sees("sunucuda yok"));
        // A failed request must read differently from an unknown product, and the name that was
        // already known must stay on screen.
        demo.Server.Faults.Add(new Fault("ProductWCodeDetailOnly", FaultKind.Fails));
        Open(Article.TallMirror, "Kemer boy aynası");
        visitor.Until(() => visitor.Sees("yüklenemedi"));
        Assert.True(visitor.Sees("Kemer boy aynası"));
        // The fault is lifted before the retry, since it would otherwise apply to that request
        // too.
        demo.Server.Faults.Clear();
        visitor.Click("Yeniden dene");
        visitor.Until(() => visitor.Sees(" TRY"));

        // A late reply does not take the place of the product that was opened after it.
        demo.Server.Faults.Add(new Fault("ProductWCodeDetailOnly", FaultKind.Late, Once: true));
        Open(Article.DrawerCabinet90, "Çekmeceli alt dolap 90");
        // The first request must already be held when the second product opens; the fault works
        // once, so the second answer comes through normally.
        visitor.UntilHeld();
        Open(Article.TallMirror, "Kemer boy aynası");
        visitor.Until(() => visitor.Sees(" TRY"));
        var shown = visitor.Words.ToList();
        visitor.LetAnswersCome();
        Assert.Equal(shown, visitor.Words);
    }

    [Fact]
    public void Previews_stay_on_this_device()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        // Each call uses a new Previews and runs it to the end, so nothing kept in an earlier
        // instance can help. The result stays null when the callback brings no picture.
        Texture? Load(string id)
        {
            Texture? picture = null;
            var loading = Repository.Current.Run(new Previews().Load(id, found => picture = found));
            visitor.Until(() => loading.Done);
            return picture;
        }

        // A kept preview consists of two things, a file named by the article code and a preference
        // flag, and the test expects both.
        var kept = Path.Combine(DataFolder.Current.Path, "onizleme", Article.TallMirror);
        Assert.NotNull(Load(Article.TallMirror));
        Assert.True(File.Exists(kept) && PreferenceStore.GetBool("Preview" + Article.TallMirror));
        // A file that is gone or damaged is fetched again.
        File.WriteAllText(kept, "no picture");
        Assert.NotNull(Load(Article.TallMirror));
        File.Delete(kept);
        Assert.NotNull(Load(Article.TallMirror));
        // From here on the picture that was loaded before must come from the disk, while one that
        // was not loaded in this test gives null.
        Reachability.Offline = true;
        Assert.NotNull(Load(Article.TallMirror));
        Assert.Null(Load(Article.RoundMirror));
        Assert.Null(Load("../ayna_boy"));
    }
}
