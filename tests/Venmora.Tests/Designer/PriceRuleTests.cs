/*
 * Drives a furnishing session against a demo server and compares the prices it reports at
 * different places. The theory dresses and configures one product, points the backend address at a
 * server with a fixed reply, then reads the price from the offer, the placed object, the details
 * panel, the mapped room and the reopened room. The two facts stay on the demo server and follow a
 * repriced finish into a reopened kitchen and into a project overview. Prices arrive
 * asynchronously, so each test waits for them before it takes a baseline or changes a finish.
 */
using Engine;
using Engine.Tests.Net;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Offers;
using Venmora.Products;
using Venmora.Tests.Workspace;
using Venmora.Workspace;

namespace Venmora.Tests.Designer;

/// <summary>
/// One product, whatever its backend says of it, costs the same in the room, in the configurator, in the offer and in the project's
/// overview.
/// </summary>
public sealed class PriceRuleTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// The leather rows add 300 to both figures: 1000 and 800 become 1300 and 1100. Leather on both
    /// sofa parts still adds 300 once. Linen applied over leather on the first part brings 1300
    /// back to 1000, and leather on only the armchair's second part adds nothing. The cabinet's
    /// option adds 10 to both, giving 1010 and 810.
    /// </summary>
    [Theory]
    [InlineData(Article.Sofa, 1000, 800, null, null, 0, 1000, 800)]
    [InlineData(Article.Sofa, 1000, null, null, null, 0, 1000, 1000)]
    [InlineData(Article.Sofa, 1000, 800, Article.TanLeather, null, 0, 1300, 1100)]
    [InlineData(Article.Sofa, 1000, 800, Article.TanLeather, Article.NaturalLinen, 0, 1300, 1100)]
    [InlineData(Article.Sofa, 1000, null, Article.TanLeather, Article.TanLeather, 0, 1300, 1300)]
    [InlineData(Article.Sofa, 1000, null, $"{Article.TanLeather}, {Article.NaturalLinen}", null, 0, 1000, 1000)]
    [InlineData(Article.Armchair, 1000, null, null, Article.TanLeather, 0, 1000, 1000)]
    [InlineData(Article.BaseCabinet80, 1000, 800, null, null, 10, 1010, 810)]
    public void A_product_costs_the_same_everywhere(
        string code,
        int price,
        int? sale,
        string? first,
        string? second,
        int option,
        int list,
        int paid
    )
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var item = user.Place(code, 0, 0);
        var record = item.Need<ObjectProperties>();
        // A positive price shows that the demo server's data has reached the record before
        // finishes and options build on it.
        user.Visitor.Until(() => record.OwnPrice > 0);
        // Keeps mesh parts on layers 9 to 16. The order matters, since finishes go to the parts by
        // index.
        var parts = item.All<MeshRenderer>().Select(part => part.Object).Where(part => part.Layer is >= 9 and < 17).ToArray();
        // One after the other on the first part, another one on the second.
        void Dress(SceneObject part, string? finish)
        {
            // A null finish leaves no history step, which the step count further down relies on.
            if (finish is null)
                return;
            var texture = TextureProperties.Of(user.Session.VenmoraTextureLibraryTree.findTextureNode(finish)!.Node!);
            user.Gui.Finishing.ApplySelectedTexture([part], SurfaceTests.Fetch(user, finish), texture);
        }
        foreach (var finish in first?.Split(", ") ?? [])
            Dress(parts[0], finish);
        // The index is evaluated even when the second finish is null, so every product in the rows
        // needs at least two matching parts.
        Dress(parts[1], second);
        // Property 37 and value "x" match the PropertyId and SelectionValue in the reply below,
        // whose price value is the same option amount.
        if (option > 0)
            (item.Get<CatalogSelection>() ?? item.Add(new CatalogSelection())).Choose(
                item,
                37,
                new CustomerRoomProductSelection
                {
                    CustomerRoomProductId = record.ProductId,
                    CatalogPropertyId = 37,
                    SelectionId = 37,
                    SelectionValue = "x",
                    price = option,
                    GOName = item.Name,
                }
            );
        var kind = record.ActivateCatalogBus ? "C" : "";
        // The handler ignores the request, so every call gets this one product. With two dollar
        // signs, single braces are literal JSON and double braces insert values; a missing sale
        // price is written as JSON null.
        using var backend = new TestServer(_ =>
            TestServer.Reply(
                200,
                $$"""{"Result":[{"Id":{{record.ProductId}},"Code":"{{code}}","Title":"{{code}}","Price":{{price}},"SalesPrice":{{sale?.ToString() ?? "null"}},"UStr1":"1000","USrt2":"1060","UStr3":"1120","UStr4":"1200","UlStr5":"1300","UlStr7":"{{kind}}","PropertyId":37,"SelectionValue":"x","PriceCalcualtionValue":{{option}}}]}"""
            )
        );
        QVS_URL.Configure(backend.Address, backend.Address);
        try
        {
            user.Touch.DeselectObject();
            user.Visitor.Frames(2);
            var offer = OfferSystem.instance!;
            offer.ShowOffer();
            user.Visitor.Until(() => offer.Lines.Any());
            // Single also demands exactly one offer line. The casts drop fractions, so whole
            // amounts are compared.
            Assert.Equal((list, paid), ((int)offer.Lines.Single().Price!, (int)offer.discountedSalePrice));
            offer.CloseOfferPanel();
            AssertCosts(item);
            // Counts one history step per finish applied: "leather, linen" on the first part and
            // nothing on the second gives 2.
            var steps = (first?.Split(", ").Length ?? 0) + (second is null ? 0 : 1);
            for (var i = 0; i < steps; i++)
                user.Gui.Bench.History.Undo();
            // Undo takes back the finishes only. The option was chosen directly on the component,
            // so its amount stays in the list price.
            Assert.Equal(price + option, ProductPrice.Of(item).List);
            for (var i = 0; i < steps; i++)
                user.Gui.Bench.History.Redo();
            AssertCosts(item);
            user.Gui.Library.ShowDetails(record);
            user.Visitor.Until(() => user.Visitor.Words.Contains(Numbers.Amount(paid, "TRY")));
            // With a reduction the paid amount comes first and the list amount second; without
            // one, a single amount may appear.
            Assert.Equal(
                paid < list ? [Numbers.Amount(paid, "TRY"), Numbers.Amount(list, "TRY")] : [Numbers.Amount(paid, "TRY")],
                user.Visitor.Words.Where(word => word.EndsWith(" TRY", StringComparison.Ordinal))
            );
            var (room, design) = SavedRoomTests.Saved(user);
            room.RoomDesigns = [design];
            // Any number of lines other than one yields (0, 0), which no row expects, so the
            // assertion fails.
            Assert.Equal(
                (list, paid),
                OfferMapper.MapToOfferDTO(room) is [var line] ? ((int)line.ListTotal, (int)line.TotalFiyat) : default
            );
            SavedRoomTests.Reopen(user, room, design);
            // The reopened product is a new object whose details must be answered before its price
            // is compared.
            user.Visitor.Until(() => user.Products.Single().Need<ObjectProperties>().Answer == DetailsAnswer.Known);
            AssertCosts(user.Products.Single());
        }
        finally
        {
            // The address is shared beyond this test, so it is restored even after a failed
            // assertion, and before the reply server is disposed at the end of the method.
            QVS_URL.Configure(demo.Server.Address, demo.Server.Address);
        }

        void AssertCosts(SceneObject product) =>
            Assert.Equal((list, paid), ((int)ProductPrice.Of(product).List, (int)ProductPrice.Of(product).Amount));
    }

    [Fact]
    public void A_kitchen_without_stored_choices_costs_in_its_room_what_it_is_offered_for()
    {
        const int FrontColour = 23;
        using var user = new FurnishingTests.Furnisher(demo);
        var cabinet = user.Place(Article.BaseCabinet80, 0, 0);
        user.Visitor.Until(() => cabinet.Need<ObjectProperties>().OwnPrice > 0);
        var plain = ProductPrice.Of(cabinet).Amount;
        user.Gui.Finishing.ApplySelectedTexture(
            [.. Surfaces.Alike(cabinet.All<CatologProperties>().First(part => part.CatalogProp == FrontColour).Object)],
            SurfaceTests.Fetch(user, Article.WalnutPanel),
            TextureProperties.Of(user.Session.VenmoraTextureLibraryTree.findTextureNode(Article.WalnutPanel)!.Node!)
        );
        user.Visitor.Until(() => ProductPrice.Of(cabinet).Amount > plain);
        user.Touch.DeselectObject();
        user.Visitor.Frames(2);
        var offer = OfferSystem.instance!;
        offer.ShowOffer();
        user.Visitor.Until(() => offer.Lines.Any());
        var offered = offer.discountedSalePrice;
        offer.CloseOfferPanel();
        var (room, design) = SavedRoomTests.Saved(user);
        // Clearing the selections leaves the reopened room to reach the offered price without
        // them.
        foreach (var record in design.CustomerRoomProducts!)
            record.CustomerRoomProductSelections = null;
        SavedRoomTests.Reopen(user, room, design);
        // This wait carries the check itself. Requiring a complete price keeps a partial sum from
        // matching by chance.
        user.Visitor.Until(() => ProductPrice.Of(user.Products.Single()) is { Complete: true } price && price.Amount == offered);
    }

    [Fact]
    public void A_dearer_fabric_on_a_basket_in_a_wardrobe_is_in_the_overview_too()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var set = user.Place(Article.DressingSet, 0, 0);
        // Waiting for completeness matters here: a part's price arriving late could otherwise
        // raise the sum and pass for the fabric's surcharge.
        user.Visitor.Until(() => ProductPrice.Of(set) is { Complete: true, Amount: > 0 });
        var plain = ProductPrice.Of(set).Amount;
        var basket = ProductPrice.PartsOf(set).First(part => part.Need<ObjectProperties>().kodu == Article.WovenBasket);
        user.Gui.Finishing.ApplySelectedTexture(
            [basket.All<MeshRenderer>().First().Object],
            SurfaceTests.Fetch(user, Article.PetrolVelvet),
            TextureProperties.Of(user.Session.VenmoraTextureLibraryTree.findTextureNode(Article.PetrolVelvet)!.Node!)
        );
        var price = ProductPrice.Of(set).Amount;
        Assert.True(price > plain);
        var (room, design) = SavedRoomTests.Saved(user);
        // The overview must show exactly one amount, the set's price including the dearer basket.
        Assert.Equal([Numbers.Amount(price, "TRY")], EarlierDesignsTests.Overview(user, room, design));
    }
}
