/*
 * Follows the way to a language, a country and its catalogue, with the server at hand, late,
 * failing or out of reach. Most tests open the language scene, click as a visitor would and wait
 * for the catalogue scene or for a message with a way out. Two go below the screen: one writes
 * kept files and reads country names from them, the other hands a small tree to ProductManagement.
 * The product list is static and outlives a visitor, so a test must replace it before it can prove
 * a reload.
 */
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;
using Venmora.Shell;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Browsing;

public sealed class LanguageOptionsTests(DemoServer demo) : IClassFixture<DemoServer>
{
    static Visitor Arrive(DemoServer demo, string? folder = null, bool leaves = false) => new(demo, folder, leaves);

    [Fact]
    public void Language_and_country_are_chosen_once_and_work_without_a_network_afterwards()
    {
        // Both visitors get this folder, so the second finds what the first has left on the
        // device.
        var folder = Directory.CreateTempSubdirectory("venmora-").FullName;
        using (var first = Arrive(demo, folder, leaves: true))
        {
            first.Open(LanguageOptions.SceneName);
            first.Until(() => first.Sees("ENGLISH"));
            first.Click("ENGLISH");
            // The language leads straight to the catalogue or to a panel of catalogues, depending
            // on what the server offers. Both ways are accepted.
            first.Until(() => first.World.SceneName == SceneNames.Catalogue || first.World.Find("CatalogSelectionPanel") is not null);
            if (first.World.Find("CatalogSelectionContent") is { } catalogues)
                first.Ui.Click(catalogues.Children[0]);
            first.Until(() => first.World.SceneName == SceneNames.Catalogue);
            Assert.Equal("EN", PreferenceStore.GetString("Language"));
        }
        var online = ProductManagement.ProductList.Select(product => product.Code).ToList();
        Assert.NotEmpty(online);
        // The list in memory is overwritten with a foreign product. If the codes match again at
        // the end, they were read from the folder, since the second visitor has no network.
        ProductManagement.Take([new() { Products = [new() { Code = "other" }] }]);

        using var next = Arrive(demo, folder);
        Reachability.Offline = true;
        next.Open(LanguageOptions.SceneName);
        next.Until(() => next.World.SceneName == SceneNames.Catalogue);
        Assert.Equal(online, ProductManagement.ProductList.Select(product => product.Code));
    }

    [Fact]
    public void A_country_has_its_name_also_after_the_language_was_changed_without_the_server()
    {
        using var visitor = Arrive(demo);
        // The same country, 231, is kept under two languages in two files, one of them without a
        // language in its name. NameOf has to find the name in the language asked for, and gives
        // an empty string for country 90, which neither file has.
        KeptFile.Write("LastCatalogs", """{"Result": [{"LangId": "AR", "CountryId": 231, "CatalogName": "دولي"}]}""");
        KeptFile.Write("LastCatalogs.EN", """{"Result": [{"LangId": "EN", "CountryId": 231, "CatalogName": "International"}]}""");
        Assert.Equal(
            ("دولي", "International", ""),
            (KnownCatalogs.NameOf("AR", 231), KnownCatalogs.NameOf("EN", 231), KnownCatalogs.NameOf("EN", 90))
        );
    }

    [Fact]
    public void A_long_wait_for_the_catalogue_can_be_ended()
    {
        using var visitor = Arrive(demo);
        visitor.Open(LanguageOptions.SceneName);
        visitor.Until(() => visitor.Sees("TÜRKÇE"));
        demo.Server.Faults.Add(new Fault("CatalogsByLangId", FaultKind.Late));
        visitor.Click("TÜRKÇE");
        // The way out is not offered at once, only after the wait has lasted a while.
        Assert.False(visitor.Sees("Vazgeç"));
        visitor.Until(() => visitor.Sees("Vazgeç"));
        visitor.Click("Vazgeç");
        Assert.True(visitor.Sees("Sunucu geç yanıt veriyor. Biraz sonra"));
        demo.Server.Faults.Clear();
        visitor.Click("Yeniden dene");
        visitor.Until(() => visitor.Sees("Katalog seçin"));
    }

    [Fact]
    public void Without_texts_and_without_a_catalogue_the_screen_says_so_and_tries_again()
    {
        using var visitor = Arrive(demo);
        demo.Server.Faults.Add(new Fault("Translation.txt", FaultKind.Fails));
        visitor.Open(LanguageOptions.SceneName);
        visitor.Until(() => visitor.Sees("Bağlantı yok"));
        demo.Server.Faults.Clear();
        // Set before the next try, so that the texts arrive now but the list of catalogues is
        // unreadable. That must end in another offer to try again, just like an answer that fails.
        demo.Server.Faults.Add(new Fault("CatalogsByLangId", FaultKind.Nonsense));
        visitor.Click("Yeniden dene");
        visitor.Until(() => visitor.Sees("TÜRKÇE"));
        visitor.Click("TÜRKÇE");
        visitor.Until(() => visitor.Sees("Yeniden dene"));
        demo.Server.Faults.Clear();
        visitor.Click("Yeniden dene");
        visitor.Until(() => !visitor.Sees("Yeniden dene"));
        visitor.Until(() => visitor.World.SceneName == SceneNames.Catalogue || visitor.World.Find("CatalogSelectionPanel") is not null);
    }

    [Fact]
    public void Without_a_network_the_visitor_leaves_the_languages_as_he_came()
    {
        using var visitor = Arrive(demo);
        Reachability.Offline = true;
        visitor.Open(SceneNames.Catalogue);
        // The languages cannot be loaded without a network, so giving up has to lead back to the
        // catalogue he came from.
        ProjectManagement.projectInstance!.OpenLanguages();
        visitor.Until(() => visitor.Sees("Bağlantı yok"));
        visitor.Click("Vazgeç");
        visitor.Until(() => visitor.World.SceneName == SceneNames.Catalogue);
    }

    [Fact]
    public void Empty_branches_are_cut_and_a_code_counts_once_in_the_order_of_the_tree()
    {
        static Product Product(string code, int id) => new() { Code = code, Id = id };
        // Branch 4 and root 5 hold no products at all, and the code "twice" stands in branches 2
        // and 3 under the ids 3 and 4.
        var tree = new List<ProductCategory>
        {
            new()
            {
                Id = 1,
                Products = [Product("r", 1)],
                ProductCategories =
                [
                    new()
                    {
                        Id = 2,
                        ParentCategoryId = 1,
                        Products = [Product("a", 2), Product("twice", 3)],
                    },
                    new()
                    {
                        Id = 3,
                        ParentCategoryId = 1,
                        Products = [Product("twice", 4)],
                    },
                    new() { Id = 4, ParentCategoryId = 1 },
                ],
            },
            new() { Id = 5 },
            new() { Id = 6, Products = [Product("s", 5)] },
        };
        Assert.True(ProductManagement.Take(tree));
        // The root's own product comes first, then branch 3 before branch 2. So "twice" is met
        // first with id 4, and id 3 is left out as a repeat.
        Assert.Equal([1, 4, 2, 5], ProductManagement.ProductList.Select(product => product.Id));
        Assert.Equal([1, 6], ProductManagement.ProductCategories.Select(category => category.Id));
        // Only empty branches are cut, and the rest keep their order; a repeated code does not
        // cost branch 2 or 3 its place.
        Assert.Equal([2, 3], ProductManagement.ProductCategories[0].ProductCategories!.Select(category => category.Id));
        // A tree without any product is refused, and the four products taken before stay.
        Assert.False(ProductManagement.Take([new() { Id = 7 }]));
        Assert.Equal(4, ProductManagement.ProductList.Count);
    }
}
