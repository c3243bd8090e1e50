/*
 * Checks how flat JSON records become a tree of VenmoraTreeNode, how that tree is searched, and
 * how a session loads, keeps and replaces its libraries. The tree tests call Library.Objects and
 * Library.Textures directly. The loading tests send a Visitor through the client against the one
 * DemoServer of the class and bend its answers with Faults. Their state is in Repository.Current,
 * which a logout replaces, so a session or tree that is needed for a comparison is taken into a
 * local before that step. Loading runs as a Routine, and a test waits with visitor.Until before it
 * looks at the result.
 */
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Products;
using Venmora.Tests.Workspace;
using Venmora.Workspace;

namespace Venmora.Tests.Sessions;

public sealed class LibraryTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Writes a node as its ID followed by its children in parentheses, recursively. The root has
    /// an empty ID, so a root with the single leaf "kept" reads "(kept)", and one string compares
    /// both nesting and order.
    /// </summary>
    static string Written(VenmoraTreeNode node) => node.ID + (node.Count == 0 ? "" : $"({string.Join(' ', node.Select(Written))})");

    [Fact]
    public void Records_become_a_tree_in_the_order_of_their_library()
    {
        // The records are taken in one pass: "early" names Kitchen before Kitchen has been read
        // and is dropped. A category goes under the root whatever its parent says, and so does an
        // item whose parent is the empty string. An item with an unknown parent or with none at
        // all is left out, and so is a type that belongs to the other library.
        var objects = Library.Objects.Build(
            """
            [{"ID": "early", "Type": "subcategory", "parent": "Kitchen"}, {"ID": "Kitchen", "Type": "category", "parent": "ignored"},
             {"ID": "Units", "Type": "subcategory", "parent": "Kitchen"}, {"ID": "b", "Name": "B", "Order": 5, "Type": "item", "parent": "Units"},
             {"ID": "c", "Name": "C", "Order": 2, "Type": "item", "parent": "Units"}, {"ID": "a", "Name": "A", "Order": 5, "Type": "item", "parent": "Units"},
             {"ID": "lost", "Type": "item", "parent": "nowhere"}, {"ID": "loose", "Type": "item"}, {"ID": "top", "Type": "item", "parent": ""},
             {"ID": "odd", "Type": "textureItem", "parent": "Units"}]
            """
        )!;
        // The order a b c follows neither the records (b, c, a) nor their Order values, which
        // would put c with its 2 before the two with 5.
        Assert.Equal("(Kitchen(Units(a b c)) top)", Written(objects));

        // The second record with ID 1 adds no second node, and a plain item has no place among
        // textures. Oak stands before Walnut although it was read after it.
        var textures = Library.Textures.Build(
            """
            [{"ID": "Wood", "Type": "category"}, {"ID": "2", "Name": "Walnut", "Type": "textureItem", "parent": "Wood"},
             {"ID": "1", "Name": "Oak", "Type": "textureItem", "parent": "Wood"}, {"ID": "1", "Name": "Twin", "Type": "textureItem", "parent": "Wood"},
             {"ID": "3", "Type": "item", "parent": "Wood"}]
            """
        )!;
        Assert.Equal("(Wood(1 2))", Written(textures));
    }

    [Fact]
    public void Nodes_are_found_by_id_address_and_words()
    {
        // The address is the ID plus the second ID, so "unit" with "-1" gives "unit-1". That
        // allows several nodes with one ID and different addresses.
        VenmoraTreeNode Item(string id, string second = "", string name = "") =>
            new(
                id,
                new NodeObject
                {
                    ID = id,
                    Type = "item",
                    SecondID = second,
                    Name = name,
                    ObjectURL = id + second,
                }
            );
        var (root, kitchen, bath) = (new VenmoraTreeNode(""), Item("Kitchen"), Item("Bath"));
        root.Add(kitchen);
        root.Add(bath);
        // The last two have the same address, "unit-2", and the nameless one is refused: Kitchen
        // ends with two children, and the one called KAPAK stays.
        foreach (var item in (VenmoraTreeNode[])[Item("unit", "-1"), Item("unit", "-2", "KAPAK"), Item("unit", "-2")])
            kitchen.Add(item);
        bath.Add(Item("unit", "-3"));

        // The search by ID includes the node it starts from. Where an ID occurs more than once the
        // first node wins, here unit-1 in Kitchen.
        Assert.Same(root, root.findNode(""));
        Assert.Equal((2, "unit-1"), (kitchen.Count, root.findNode("unit")!.NodeObject!.ObjectURL));
        Assert.Same(bath, root.findNodeURL("unit-3")!.Parent);
        Assert.Null(root.findTextureNodeURL("unit-3"));
        // Items come out backwards: the last category first, and in it the last child first.
        Assert.Equal(["unit-3", "unit-2", "unit-1"], root.getAllItems().Select(node => node.NodeObject!.ObjectURL));
        Assert.Equal("unit-2", Assert.Single(root.Find("kapak")).NodeObject!.ObjectURL);
        Assert.Empty(root.searchTextureNode(null));
        foreach (var name in (string[])["Built-in oven", "Woven basket"])
            bath.Add(Item(name, name: name));
        Assert.Equal(["Built-in oven", "Woven basket"], root.Find("oven").Select(node => node.ID));
        // Slips of the pen are forgiven word by word: "bakset" has two letters swapped, and
        // "wooven bascket" has one too many in each word.
        foreach (var slip in (string[])["bakset", "wooven bascket"])
            Assert.Equal("Woven basket", Assert.Single(root.Find(slip)).ID);
        foreach (var name in (string[])["Double bed, oak", "Bedside table"])
            bath.Add(Item(name, name: name));
        Assert.Equal(["Double bed, oak", "Bedside table"], root.Find("bed").Select(node => node.ID));

        // By the words that stand on the card of its category.
        var sofas = new VenmoraTreeNode("Kanepeler", new NodeObject { ID_EN = "Sofas and couches", Type = "category" });
        root.Add(sofas);
        sofas.Add(Item("Shore"));
        Assert.Equal("الأرائك والكنب", sofas.NameIn("AR"));
        // Shore has no name, so it can be met only through its category. The words match without
        // their article and in the singular too, not just in the exact form of the card.
        foreach (var typed in (string[])["الأرائك والكنب", "أرائك", "كنبة"])
            Assert.Equal("Shore", Assert.Single(root.Find(typed)).ID);
    }

    [Fact]
    public void The_products_that_the_backend_sells_are_there_when_somebody_asks()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        demo.Server.Faults.Add(new Fault("/api/catalog/products", FaultKind.Fails));
        // The first round runs against the failing address and the second after the fault is
        // cleared. A failure must therefore not be remembered as the answer, or the second request
        // would find nothing either. A list that is null counts as no answer.
        foreach (var answers in (bool[])[false, true])
        {
            var asking = Repository.Current.Run(SceneObjectWebIntegration.RetrieveAllProducts());
            visitor.Until(() => asking.Done);
            Assert.Equal(
                answers,
                Repository.Current.Need<VenmoraObjectRepository>().allProducts?.Exists(product => product.Id > 0) == true
            );
            demo.Server.Faults.Clear();
        }
    }

    static Routine Load() => Repository.Current.Run(Repository.Current.DownloadCategories());

    [Fact]
    public void The_library_is_fetched_when_its_version_changes_and_read_from_this_device_otherwise()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        visitor.Until(() => Repository.Current.KatalogDownloadIsFinished);
        var session = Repository.Current;
        var first = session.VenmoraObjectLibraryTree;
        Assert.True(first.Count > 5 && session.VenmoraTextureLibraryTree.Count > 3 && session.VenmoraOtherObjectLibraryTree.Count > 1);
        // The version has not changed, so a second load must leave the very same tree object in
        // place and not an equal one.
        var again = Load();
        visitor.Until(() => again.Done);
        Assert.Same(first, session.VenmoraObjectLibraryTree);

        // A copy that tells itself from the server's.
        File.WriteAllText(DataFolder.Current.File("nesneler.txt"), """[{"ID": "kept", "Type": "category"}]""");
        PanelHandler.Current!.LogOut();
        // Logging out starts another session, and for a while there may be none, hence
        // CurrentOrNone. Without the comparison with the old session the wait could end at once on
        // its finished flag.
        visitor.Until(() => Repository.CurrentOrNone is { KatalogDownloadIsFinished: true } next && next != session);
        Assert.Equal("(kept)", Written(Repository.Current.VenmoraObjectLibraryTree));

        // The new version cannot be had: what is known stays, also when it comes too late.
        PreferenceStore.SetString("LibraryVersion", "older");
        // The stored version no longer agrees with the server's, which forces a download. Its
        // answer is unreadable and must not displace the tree.
        demo.Server.Faults.Add(new Fault("nesneler.txt", FaultKind.Nonsense));
        var failing = Load();
        visitor.Until(() => failing.Done);
        Assert.Equal("(kept)", Written(Repository.Current.VenmoraObjectLibraryTree));

        demo.Server.Faults.Clear();
        // Once holds back the first request alone. UntilHeld makes sure that it is the older load
        // that hangs before the second one starts and finishes.
        demo.Server.Faults.Add(new Fault("nesneler.txt", FaultKind.Late, Once: true));
        var late = Load();
        visitor.UntilHeld();
        var current = Load();
        visitor.Until(() => current.Done);
        var tree = Repository.Current.VenmoraObjectLibraryTree;
        Assert.Equal(Written(first), Written(tree));
        demo.Server.Faults.Clear();
        visitor.Until(() => late.Done);
        // The older load ends last. Were its result still taken, another tree object would stand
        // here.
        Assert.Same(tree, Repository.Current.VenmoraObjectLibraryTree);

        // A server in trouble had none.
        File.WriteAllText(DataFolder.Current.File("nesneler.txt"), "[{}]");
        session = Repository.Current;
        PanelHandler.Current!.LogOut();
        visitor.Until(() => Repository.CurrentOrNone is { KatalogDownloadIsFinished: true } next && next != session);
        // The stored copy can be parsed but yields no node, so it does not count as a library and
        // the server's is fetched again.
        Assert.Equal(Written(first), Written(Repository.Current.VenmoraObjectLibraryTree));
    }

    [Fact]
    public void A_library_grows_by_single_records()
    {
        var session = Repository.Begin(new World());
        session.Take(
            Library.Objects,
            Library.Objects.Build("""[{"ID":"chairs","Type":"category"},{"ID":"stool","Type":"item","parent":"chairs"}]""")!,
            "given"
        );
        session.ObjectCategoryAnalyserJSON(
            new()
            {
                ID = "armchair",
                Type = "item",
                parent = "chairs",
            }
        );
        // Its parent is not in the tree. Such a record is passed over without an exception and
        // without a new category.
        session.ObjectCategoryAnalyserJSON(
            new()
            {
                ID = "lost",
                Type = "item",
                parent = "lamps",
            }
        );
        Assert.Equal(["stool", "armchair"], session.VenmoraObjectLibraryTree.findNode("chairs")!.Select(node => node.ID));
        Assert.Null(session.VenmoraObjectLibraryTree.findNode("lost"));
    }

    [Fact]
    public void A_designer_without_any_library_says_so_and_still_draws_rooms()
    {
        using var visitor = new Visitor(demo);
        // The fault is set before the first page opens and stays for the whole test, so the first
        // load fails and the retry fails as well.
        demo.Server.Faults.Add(new Fault(".txt", FaultKind.Fails));
        visitor.OpenHome();
        PanelHandler.Current!.OpenDesignSceneDirectly();
        visitor.Until(() => visitor.Sees("Ürün kütüphanesi yüklenemedi"));
        visitor.Click("Yeniden dene");
        visitor.Until(() => visitor.Sees("Ürün kütüphanesi yüklenemedi"));
        visitor.Click("Ürünsüz devam et");
        visitor.Until(() => !visitor.Sees("Ürün kütüphanesi yüklenemedi"));
        visitor.Click("Dikdörtgen oda");
        visitor.Click("Odayı oluştur");
        // The area shows only once a room stands, which proves that drawing does not wait for a
        // library.
        visitor.Until(() => visitor.Sees("m²"));
    }
}
