/*
 * Exercises the change of the product library by catalogue number, the download of the whole
 * library to the device and the reading of its records. Requests run as routines against the demo
 * server, so a test starts one, waits with Until and then looks at the session's library trees or
 * at the Turkish words on the screen. Faults on the server and the Offline switch decide which
 * requests fail. Both, like the package store, lie outside the user's own objects, so a step that
 * needs the network or an empty store has to restore that first.
 */
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Catalog;
using Venmora.Designer;
using Venmora.Offers;
using Venmora.Products;
using Venmora.Tests.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;

namespace Venmora.Tests.Designer;

/// <summary>Numbered catalogues, and the whole library on this device.</summary>
public sealed class CatalogueTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Returns as soon as Enter is pressed. A number has to be looked up on the server, so callers
    /// wait for the words they expect.
    /// </summary>
    static void Look(Furnisher user, string number)
    {
        user.Gui.Need<CatalogActivationSystem>().OpenFirstPanel();
        user.Visitor.Type(number);
        user.Visitor.Press(Key.Enter);
    }

    /// <summary>
    /// Null means that the catalogue's table is not in the library. SingleOrDefault throws on two
    /// matches, so a catalogue added twice would fail here too.
    /// </summary>
    static VenmoraTreeNode? Table(Furnisher user) => user.Session.VenmoraObjectLibraryTree.Find("Atölye masası").SingleOrDefault();

    [Fact]
    public void A_numbered_catalogue_adds_its_selection_until_the_standard_one_is_back()
    {
        using var user = new Furnisher(demo);
        var visitor = user.Visitor;
        // Placed before any catalogue is loaded, so that the test can show further down that the
        // very same object outlives the exchange of the library.
        var chair = user.Place(Article.Armchair, 1, 1);
        Look(user, "999");
        visitor.Until(() => visitor.Sees("999 numaralı bir katalog yok."));
        // This is no number, and the answer is expected without waiting, unlike that for 999,
        // which the server has to give.
        Look(user, "..");
        Assert.True(visitor.Sees("Kataloğun numarasını yazın."));

        Look(user, "100");
        visitor.Until(() => visitor.Sees("Katalog İndirilecek. Emin Misiniz ?"));
        Assert.True(visitor.Sees("100 numaralı katalog: 1 MB."));
        // The fault meets only addresses below this catalogue's folder. The number itself is still
        // found and the question appears; the failure comes after the consent, and the library
        // must then be as it was.
        demo.Server.Faults.Add(new Fault("100/atolye", FaultKind.Fails, 503));
        visitor.Click("İndir");
        visitor.Until(() => visitor.Sees("kitaplık olduğu gibi duruyor"));
        Assert.Null(Table(user));
        demo.Server.Faults.Clear();

        Look(user, "100");
        visitor.Until(() => visitor.Sees("Katalog İndirilecek"));
        visitor.Click("İndir");
        visitor.Until(() => user.Message.Contains("100 numaralı"));
        // What the card leaves out is the library's.
        var known = user.Session.VenmoraObjectLibraryTree.findNode(Article.RoundTable)!.NodeObject!;
        // The new table carries the ID of the library's round table but its own parent.
        // IncludeToProposal and Textures are compared with the library's record because the
        // catalogue's card does not give them.
        Assert.Equal(
            (Article.RoundTable, "Yemek köşesi", known.IncludeToProposal, known.Textures),
            (Table(user)!.ID, Table(user)!.Parent!.ID, Table(user)!.NodeObject!.IncludeToProposal, Table(user)!.NodeObject!.Textures)
        );
        Assert.Equal("Ahşap ve taş", user.Session.VenmoraTextureLibraryTree.searchTextureNode("Atölye cevizi").Single().Parent!.ID);
        Assert.Same(chair, user.Products.Single());

        // It is there after a restart, also without a network.
        Reachability.Offline = true;
        // A restart is played by destroying the repository and beginning a new one. With the
        // network off, the catalogue's table can come only from what the device has kept.
        user.World.Find("Repository")!.DestroyNow();
        var next = Repository.Begin(user.World);
        var loading = next.Run(next.DownloadCategories());
        visitor.Until(() => loading.Done);
        Assert.NotNull(Table(user));
        // The network has to be back before the standard catalogue is asked for, since that one is
        // downloaded again.
        Reachability.Offline = false;

        user.Gui.Need<CatalogActivationSystem>().OpenFirstPanel();
        visitor.Frames(1);
        visitor.Click("Standart kataloğa dön");
        visitor.Until(() => visitor.Sees("Standart katalog: "));
        visitor.Click("İndir");
        visitor.Until(() => user.Message.Contains("Standart katalog"));
        // Going back replaces the library instead of adding to it, so the table from catalogue 100
        // is gone.
        Assert.Null(Table(user));
    }

    [Fact]
    public void The_standard_catalogue_tells_what_fabrics_are()
    {
        using var user = new Furnisher(demo);
        var loading = user.Session.Run(user.Session.DownloadCategories());
        user.Visitor.Until(() => loading.Done);
        var linen = user.Session.VenmoraTextureLibraryTree.findTextureNode(Article.NaturalLinen)!.Node!;
        // Assert.Subset takes the larger set first: the linen must have these five lines and may
        // have more.
        Assert.Subset(
            TextureLines.Of(TextureProperties.Of(linen)).ToHashSet(),
            new HashSet<(string, string)>
            {
                ("Marka", "Venmora"),
                ("Seri", "Keten Kumaş"),
                ("En", "140 cm"),
                ("İçerik", "%100 keten"),
                ("Yıkama", "40 °C’de narin yıkama"),
            }
        );
        // The library node stays the same; only the language preference changes. MailedTexture
        // gives its texts in English where the lines above were Turkish.
        PreferenceStore.SetString("Language", "EN");
        var mailed = MailedTexture.Of(linen);
        Assert.Equal(
            ("Venmora", "Linen Fabrics", "140 cm", "100% linen", "Gentle wash at 40 °C"),
            (mailed.Brand, mailed.Series, mailed.Width, mailed.Composition, mailed.Washing)
        );
        // The address made for the mail is really fetched, so a page that the server doesn't have
        // would fail the test.
        var page = HttpRequest.Get(mailed.Page!);
        user.Visitor.Until(() => page.Done);
        Assert.Contains("Doğal Keten", page.Text);
        // Glass tells less, and no empty lines.
        Assert.All(
            TextureLines.Of(TextureProperties.Of(user.Session.VenmoraTextureLibraryTree.findTextureNode(Article.Mirror)!.Node!)),
            line => Assert.NotEmpty(line.Value)
        );
    }

    /// <summary>
    /// Three small packages take the place of the full library, so that a stop, a failure and a
    /// complete run can each be checked package by package.
    /// </summary>
    [Fact]
    public void The_whole_library_comes_to_this_device_and_what_is_missing_is_named()
    {
        using var user = new Furnisher(demo);
        var visitor = user.Visitor;
        var loading = user.Session.Run(user.Session.DownloadCategories());
        visitor.Until(() => loading.Done);
        // A library that is small enough.
        Take(
            Library.Objects,
            $$"""[{"ID":"c","Type":"category"},{"ID":"{{Article.Pouf}}","Name":"Puf","Type":"item","parent":"c","ObjectURL":"{{Article.Pouf}}","Version":1},{"ID":"{{Article.FloorLamp}}","Name":"Lambader","Type":"item","parent":"c","ObjectURL":"{{Article.FloorLamp}}","Version":1}]"""
        );
        Take(
            Library.Textures,
            $$"""[{"ID":"t","Type":"category"},{"ID":"{{Article.NaturalLinen}}","Name":"Keten","Type":"textureItem","parent":"t","ObjectURL":"{{Article.NaturalLinen}}","Version":1}]"""
        );
        Take(Library.OtherObjects, "[]");
        // Build turns the JSON records into a tree, and the session takes it in place of the one
        // just downloaded. That download has to be over first, or it could replace these records
        // again.
        void Take(Library library, string records) => user.Session.Take(library, library.Build(records)!, "given");
        // Version 1 is the one the records above give. A package kept under another version would
        // not count as being here.
        bool IsHere(string code, DownloadType type = DownloadType.Object) =>
            PackageLoader.Current.IsKept(PreProcessor.AddressOf(code, type), 1);
        var system = user.Gui.Need<CatalogActivationSystem>();

        // Stopped half-way, what has come stays.
        user.Gui.Settings.Open();
        system.DownloadAllItems();
        system.CancelDownloadAllItems();
        visitor.Until(() => !visitor.Sees("durduruluyor"));
        // The stop comes directly after the start, with no frame between, and still one package
        // arrives. Which of the three it is does not matter, hence the count.
        Assert.Equal(
            1,
            ((bool[])[IsHere(Article.Pouf), IsHere(Article.FloorLamp), IsHere(Article.NaturalLinen, DownloadType.Texture)]).Count(here =>
                here
            )
        );
        // Without this the package from the stopped run would still be here, and the next run
        // would not show that it fetches by itself.
        PackageLoader.Current.Clear();

        // One failing package does not stop the others. The message gives the number missing and
        // the name from the library record, not the code.
        demo.Server.Faults.Add(new Fault($"{Article.FloorLamp}.VN", FaultKind.Fails));
        system.DownloadAllItems();
        visitor.Until(() => user.Message.Contains("1 paket eksik kaldı: Lambader"));
        Assert.Equal(
            (true, false, true),
            (IsHere(Article.Pouf), IsHere(Article.FloorLamp), IsHere(Article.NaturalLinen, DownloadType.Texture))
        );
        demo.Server.Faults.Clear();
        system.DownloadAllItems();
        visitor.Until(() => user.Message.Contains("tamamlandı"));

        // With the network off, the lamp can be placed only from the package that the last run has
        // stored.
        Reachability.Offline = true;
        user.Place(Article.FloorLamp, 1, 1);
        Assert.Equal(Article.FloorLamp, user.Products.Single().Need<ObjectProperties>().kodu);
    }

    [Fact]
    public void Cards_of_other_objects_can_be_put_beside_the_library()
    {
        using var user = new Furnisher(demo);
        // The designer has begun to look for a newer library, which would take the place of this one.
        var loading = user.Session.Run(user.Session.DownloadCategories());
        user.Visitor.Until(() => loading.Done);
        var cards = new CatalogueCards();
        // The tag decides what a card is: the first is a category, the second a product that finds
        // its category through the same name, Seçki. The third has neither properties nor a known
        // tag and must not get in the way.
        cards.Add([
            new SceneObject("1", new CategoryProperties { KategorininIsmi = "Seçki" }) { Tag = "CategoryOtherItemObject" },
            new SceneObject(
                "2",
                new ObjectProperties
                {
                    kodu = Article.JugWithBranches,
                    objeninIsmi = "Atölye vazosu",
                    enAltKategorisi = "Seçki",
                }
            )
            {
                Tag = "ContentOtherItemObject",
            },
            new SceneObject("3") { Tag = "Untagged" },
        ]);
        // The cards are added to the tree the session already holds, and that tree is then handed
        // back through Take.
        var tree = user.Session.VenmoraOtherObjectLibraryTree;
        cards.AddTo(Library.OtherObjects, tree);
        user.Session.Take(Library.OtherObjects, tree, "given");
        user.Gui.Library.Panel.Open(user.Gui.Library.OtherObjects);
        user.Visitor.Frames(2);
        user.Visitor.Click("Seçki");
        Assert.True(user.Visitor.Sees("Atölye vazosu"));
        // An empty search leaves the category that was opened and leads back to the root of the
        // same tree.
        user.Gui.Library.Panel.Find("");
        Assert.Equal(
            (user.Gui.Library.OtherObjects, user.Gui.Library.OtherObjects.Root),
            (user.Gui.Library.Panel.Tree, user.Gui.Library.Panel.Node)
        );
    }

    [Fact]
    public void Only_what_can_be_configured_takes_its_name_and_price_from_the_server()
    {
        using var user = new Furnisher(demo);
        // Starts with a record that holds only the code and returns it once the request has ended,
        // so every other value in it came from the server.
        ObjectProperties Ask(string code)
        {
            var record = new ObjectProperties { kodu = code };
            var asking = user.Session.Run(user.Session.getactivatecatalogus(record));
            user.Visitor.Until(() => asking.Done);
            return record;
        }
        Assert.True(Ask(Article.Wardrobe200) is { ProductId: > 0, birimFiyat: > 0, objeninIsmi.Length: > 0 });
        // For a product that can't be configured the request ends normally and leaves the record
        // empty: zero for id and price, null for the name.
        Assert.True(Ask(Article.Armchair) is { ProductId: 0, birimFiyat: 0, objeninIsmi: null });
    }

    /// <summary>
    /// An entry is name-version-megabytes, entries are separated by commas, and a line break at the
    /// end is allowed. So b-404-25 is package b in version 404 with 25 MB.
    /// </summary>
    [Fact]
    public void A_list_of_packages_is_read_whole_or_not_at_all()
    {
        Assert.Equal(
            [("a", 1, 10), ("b", 404, 25)],
            CataloguePackage.ReadList("a-1-10,b-404-25\n")!.Select(package => (package.Name, package.Version, package.Megabytes))
        );
        // Empty text is a valid list without packages. Null is kept for text that can't be read.
        Assert.Empty(CataloguePackage.ReadList("")!);
        // In turn: a part is missing, the version is no number, one bad entry spoils a good one,
        // the size goes beyond 32 bits, and the name is empty.
        foreach (var wrong in (string[])["a-1", "a-x-1", "a-1-10,b", "a-1-99999999999", "-1-1"])
            Assert.Null(CataloguePackage.ReadList(wrong));
        // The slash is escaped to %2F, so the catalogue's number stays one segment of the address
        // and can't lead to another folder.
        Assert.EndsWith("/Android/..%2F7/a.VN", new CataloguePackage("a", 1, 1).AddressIn("../7"));
    }
}
