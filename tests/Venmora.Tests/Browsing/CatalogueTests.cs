/*
 * Loads the catalogue through ProductManagement against a shared demo server and checks what is
 * held afterwards, then gives small hand-made lists to Take and checks the lookups on them. A load
 * needs a component to run on, which Anyone supplies from the visitor's world. ProductManagement
 * is static, so its list and answer are shared state that a load or Take replaces. Faults on the
 * server stay until cleared, so a retry has to come after Faults.Clear().
 */
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Browsing;

public sealed class CatalogueTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// The kept objects must be in the world first, because the load runs on one of them.
    /// FiltrationManagement is the one taken, and it also holds the filters that are checked later.
    /// </summary>
    static Component Anyone(Visitor visitor)
    {
        Scenes.AddKeptObjects(visitor.World);
        return visitor.World.Find("FiltrationManagement")!.Need<FiltrationManagement>();
    }

    [Fact]
    public void A_language_is_fetched_once_for_all_who_ask_and_a_kept_copy_serves_without_the_server()
    {
        // Both visitors get this same folder, so what the first one stores is what the second
        // finds when the server fails.
        var folder = Directory.CreateTempSubdirectory("venmora-").FullName;
        using (var first = new Visitor(demo, folder, leaves: true))
        {
            var anyone = Anyone(first);
            // The second load starts before a frame has passed, so it meets the first one still
            // under way. Both have to finish.
            var asked = new[] { anyone.Run(ProductManagement.Load()), anyone.Run(ProductManagement.Load()) };
            first.Until(() => asked.All(load => load.Done));
            Assert.True(ProductManagement.IsCurrent);
            Assert.Equal((136, 90), (ProductManagement.ProductList.Count, ProductManagement.Country));
            // Nothing is asked again: the faulty server goes unnoticed.
            demo.Server.Faults.Add(new Fault("CategoriesByCatalog", FaultKind.Fails));
            // Done is read straight after Run with no frames between, so a load of a current
            // catalogue must finish in its first step.
            Assert.True(anyone.Run(ProductManagement.Load()).Done);

            // Changing the language makes the held list outdated at once, but does not empty it.
            // After the failed load series 11 still has its Turkish title, so there is something
            // to show.
            PreferenceStore.SetString("Language", "EN");
            Assert.False(ProductManagement.IsCurrent);
            var failing = anyone.Run(ProductManagement.Load());
            first.Until(() => failing.Done);
            Assert.Equal("Parkeler", ProductManagement.ProductCategories.First(series => series.Id == 11).Title);
            demo.Server.Faults.Clear();
            var again = anyone.Run(ProductManagement.Load());
            // The filters arrive by themselves.
            first.Until(() => again.Done);
            // The load is done before the filters are. Leaving without this wait could leave them
            // out of the folder, and the second visitor needs them there.
            first.UntilAnswered();
            Assert.Equal("Wood Floors", ProductManagement.ProductCategories.First(series => series.Id == 11).Title);
            PreferenceStore.Flush();
        }
        using var next = new Visitor(demo, folder);
        // The network is there, and still nothing comes.
        foreach (var part in (string[])["Filtration_Imaged", "CatalogsByLangId", "CategoriesByCatalog"])
            demo.Server.Faults.Add(new Fault(part, FaultKind.Fails));
        var offline = Anyone(next).Run(ProductManagement.Load());
        // Filtration is awaited beside the load because it comes separately, here from the kept
        // copy.
        next.Until(() => offline.Done && FiltrationManagement.Instance!.Filtration is not null);
        Assert.True(ProductManagement.IsCurrent);
        Assert.Equal(5, FiltrationManagement.GroupsOf(11).Count());

        // The language before is there too.
        PreferenceStore.SetString("Language", "TR");
        // Turkish was fetched by the first visitor before the change to English, so its copy must
        // have outlived the later one.
        var other = Anyone(next).Run(ProductManagement.Load());
        next.Until(() => other.Done);
        Assert.True(ProductManagement.IsCurrent);
        Assert.Equal("Parkeler", ProductManagement.ProductCategories.First(series => series.Id == 11).Title);
    }

    [Theory]
    [InlineData(FaultKind.Fails)]
    [InlineData(FaultKind.Nonsense)]
    public void Without_server_and_copy_there_is_an_answer_to_show_and_the_next_try_works(FaultKind trouble)
    {
        using var visitor = new Visitor(demo);
        demo.Server.Faults.Add(new Fault("CatalogsByLangId", trouble));
        var anyone = Anyone(visitor);
        var load = anyone.Run(ProductManagement.Load());
        visitor.Until(() => load.Done);
        // A failing server gives ServerTrouble, while an unreadable answer counts as NoConnection.
        // In both cases the catalogue is not current, so the next Load asks again.
        Assert.Equal(
            (trouble == FaultKind.Fails ? CatalogueAnswer.ServerTrouble : CatalogueAnswer.NoConnection, false),
            (ProductManagement.Answer, ProductManagement.IsCurrent)
        );
        demo.Server.Faults.Clear();
        load = anyone.Run(ProductManagement.Load());
        visitor.Until(() => load.Done);
        Assert.Equal((CatalogueAnswer.Found, true), (ProductManagement.Answer, ProductManagement.IsCurrent));
    }

    [Fact]
    public void A_product_s_own_series_is_never_the_whole_collection()
    {
        Product floor = new() { Code = "floor" },
            door = new() { Code = "door" };
        ProductManagement.Take([
            new() { Id = 1, Products = [floor, door] },
            new() { Id = 11, Products = [floor] },
            new() { Id = 12, Products = [door] },
        ]);
        // The floor is in categories 1 and 11 and the door in 1 and 12. Category 1 is the whole
        // collection and is passed over although it comes first, which leaves 11 and 12.
        Assert.Equal([11, 12], new[] { floor, door }.Select(product => ProductManagement.FindParentCategory(product)!.Id));
        Assert.Null(ProductManagement.FindParentCategory(new() { Code = "other" }));
        // An id that no category has gives null, not an empty list.
        Assert.Null(ProductManagement.GetProducts("7"));

        // The collection is there even where no category stands for it.
        ProductManagement.Take([new() { Id = 12, Products = [door] }, new() { Id = 11, Products = [floor] }]);
        // With no category 1 in the list, its products are gathered from the others in their
        // order: the door from 12, then the floor from 11.
        Assert.Equal(["door", "floor"], ProductManagement.GetProducts("1")!.Select(product => product.Code));
    }

    [Fact]
    public void Products_without_code_name_or_picture_are_all_there()
    {
        ProductManagement.Take([
            new()
            {
                Id = 7,
                ParentCategoryId = 0,
                Products = [new() { Id = 1, Title = "Oak" }, new() { Id = 2, Code = "" }, new() { Id = 3, Code = "VN-3" }, new()],
            },
        ]);
        // A missing title is filled from the code, and without a code by a set text. The fourth
        // product has neither id, title nor code and is left out, so four go in and three come
        // out.
        Assert.Equal(["Oak", "Adsız ürün", "VN-3"], ProductManagement.ProductList.Select(product => product.Title));
        // The category was given no title either and gets a set one.
        Assert.Equal("Diğer", ProductManagement.FindParentCategory(ProductManagement.ProductList[1])!.Title);
        // The second product does have an empty code, yet an empty code must not find it.
        Assert.Null(ProductManagement.WithCode(""));
    }
}
