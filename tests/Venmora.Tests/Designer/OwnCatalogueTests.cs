/*
 * Checks that prices and names stay right when a company's catalogue is built differently from the
 * demo's: values that differ from their codes, values without codes, two values of one name,
 * surcharges that depend on the door model, hundreds of articles. Each test first edits the JSON
 * files of its catalogue, then starts a DemoServer on that folder, so the server never works from
 * the unedited lists. After that a simulated user places and configures articles, and the price
 * tests compare the open room with what is saved, reopened or offered.
 */
using Engine;
using LocalServer.Http;
using Newtonsoft.Json.Linq;
using UglyToad.PdfPig;
using Venmora.Backend;
using Venmora.Catalog;
using Venmora.Designer;
using Venmora.Offers;
using Venmora.Products;
using Venmora.Tests.Workspace;
using static Venmora.Tests.Designer.ConfiguratorTests;

namespace Venmora.Tests.Designer;

/// <summary>Companies describe what they sell in other ways than the demo does.</summary>
public sealed class OwnCatalogueTests : IDisposable
{
    /// <summary>
    /// FrontColour is the second half of list names such as "1001/23" in sales/values.json. The
    /// same number marks the property on scene parts, in stored selections and in proposals, so all
    /// of these must agree.
    /// </summary>
    const int Doors = 35,
        FrontColour = 23;

    /// <summary>
    /// xUnit creates the class anew for each test case, so a case edits a catalogue object of its
    /// own, and Dispose releases it afterwards.
    /// </summary>
    readonly OwnCatalogue catalogue = new();

    public void Dispose() => catalogue.Dispose();

    /// <summary>
    /// Hands over each list with its name, such as "1001/23", so a callback that means one list has
    /// to compare the name itself. Lists are edited in place; a callback may add entries, since the
    /// loop here runs over the properties and not over the list.
    /// </summary>
    void ChangeValues(Action<string, JArray> change) => catalogue.Change("sales/values.json", values =>
        {
            foreach (var property in ((JObject)values).Properties())
                change(property.Name, (JArray)property.Value);
        });

    /// <summary>
    /// Adds bare amounts whatever their currency, so it only means something for a room priced in
    /// one. The test with a part in EUR therefore asks ProductPrice.InCurrencies instead.
    /// </summary>
    static decimal Sum(Seller seller) => seller.Room.Products.Sum(item => ProductPrice.Of(item).Amount);

    /// <summary>One answer may lead to the next question.</summary>
    static void Rest(Seller seller)
    {
        // Counts checks in a row without a request under way and starts again from 0 as soon as
        // one is seen. Five quiet checks followed by a request count for nothing; the wait ends at
        // the eleventh quiet one, which leaves time for an answer to trigger the next question.
        var still = 0;
        seller.Visitor.Until(() => (still = Network.UnderWay == 0 ? still + 1 : 0) > 10);
    }

    /// <summary>As earlier versions stored it.</summary>
    static void ForgetPrices(DesignObjectDTO record)
    {
        // The record must have an ObjectText, as parsing null throws. Removing a property that is
        // not there does nothing, so records without prices of choices pass through as well.
        var state = JObject.Parse(record.ObjectText!);
        state.Remove("ChoicePrices");
        record.ObjectText = state.ToString();
    }

    /// <summary>The room costs the same in the overview, opened again and in its offer.</summary>
    static OfferSystem AssertCostsEverywhere(decimal sum, Seller seller, Action<DesignObjectDTO>? age = null)
    {
        // The open room is checked before anything is saved, so a wrong sum here points at the
        // configurator and not at storing or loading.
        Assert.Equal(sum, Sum(seller));
        var (room, design) = SavedRoomTests.Saved(seller.Room);
        // The records are aged before the overview and the reopened room read them, so both work
        // from the older form. Without an age callback they stay as saved.
        foreach (var record in design.CustomerRoomProducts!)
            age?.Invoke(record);
        Assert.Equal([Numbers.Amount(sum, "TRY")], EarlierDesignsTests.Overview(seller.Room, room, design));
        SavedRoomTests.Reopen(seller.Room, room, design);
        // The sum is only final once the requests that reopening set off have been answered.
        Rest(seller);
        Assert.Equal(sum, Sum(seller));
        var offer = OfferSystem.instance!;
        offer.ShowOffer();
        // Any() is needed because All() is true for an empty list, which would end the wait before
        // the offer has lines.
        seller.Visitor.Until(() => offer.Lines.Any() && offer.Lines.All(line => line.Choices.Length > 0));
        Assert.Equal(sum, offer.discountedSalePrice);
        return offer;
    }

    [Fact]
    public void What_was_chosen_costs_the_same_where_its_value_differs_from_its_code()
    {
        ChangeValues(
            (_, values) =>
            {
                // Gives each entry a value that can't be taken for its code: code X gets "value of
                // X". Code that mixes up the two finds no entry and loses the surcharge.
                foreach (var value in values)
                    value["SelectionValue"] = $"value of {value["SelectionId"]}";
            }
        );
        catalogue.Change("sales/properties.json", products =>
        {
            // Defaults name a value, so they need the same change, or they would match no entry of
            // the lists edited above.
            foreach (var about in products.Values().SelectMany(properties => properties))
                about["DefaultValue"] = $"value of {about["DefaultValue"]}";
        });
        using var demo = new DemoServer(catalogue.Folder);
        using var seller = new Seller(demo);
        var wardrobe = seller.Place(Article.Wardrobe200);
        var cabinet = seller.Place(Article.BaseCabinet80, -1);
        seller.Configure(cabinet);
        seller.Choose("Kapak rengi", "Ceviz");
        seller.Visitor.Click("Odaya uygula");
        seller.Configure(wardrobe);
        // The colour is chosen while one door model is on and the model is changed afterwards, so
        // the 40440 expected for the wardrobe must hold for a choice made before its neighbour
        // changed.
        seller.Choose("Kapak modeli", "Düz");
        seller.Choose("Kapak rengi", "Ceviz");
        seller.Choose("Kapak modeli", "Çerçeveli");
        Rest(seller);
        seller.Visitor.Click("Odaya uygula");
        // An earlier version has stored no prices of choices, and the defaults by their values.
        var offer = AssertCostsEverywhere(10070 + 40440, seller, record =>
        {
            ForgetPrices(record);
            // Turns a stored code X into "value of X", the text that the edited lists and defaults
            // use. The front colour keeps its code, so one record holds both forms.
            foreach (var choice in record.CustomerRoomProductSelections!)
                if (choice.SelectionId != FrontColour)
                    choice.SelectionValue = $"value of {choice.SelectionValue}";
        });
        Assert.All(offer.Lines, line => Assert.Contains("Kapak rengi: Ceviz", line.Choices));
    }

    /// <param name="dropped">The texture is put on the doors that the wardrobe comes with; they cost nothing and are in no record.</param>
    [Theory]
    [InlineData(true, 38900 + 7000)]
    [InlineData(false, 38900 + 9000)]
    public void A_colour_that_costs_more_on_some_doors_costs_that_everywhere(bool dropped, int sum)
    {
        ChangeValues(
            (name, values) =>
            {
                if (!name.EndsWith($"/{FrontColour}", StringComparison.Ordinal))
                    return;
                // Splits each colour that is valid for several door models into one entry per
                // model. ToArray takes the matches first, because inserting into the list while
                // enumerating it would fail.
                foreach (var value in values.Where(value => value["For"] is JArray { Count: > 1 }).ToArray())
                {
                    // A deep copy, so that the door model and price of one entry can be set
                    // without touching the other.
                    var flat = value.DeepClone();
                    (value["For"], flat["For"]) = (new JArray("kapak_cerceveli"), new JArray("kapak_duz"));
                    (value["PriceCalcualtionValue"], flat["PriceCalcualtionValue"]) = (7000, 9000);
                    // The flat entry at 9000 goes to the front. Code that takes the first entry of
                    // the right colour without looking at "For" would charge 47900 for framed
                    // doors instead of 38900 + 7000 = 45900.
                    values.Insert(0, flat);
                }
            }
        );
        using var demo = new DemoServer(catalogue.Folder);
        using var seller = new Seller(demo);
        var wardrobe = seller.Place(Article.Wardrobe200);
        if (dropped)
            seller.Room.Gui.Finishing.ApplySelectedTexture(
                Surfaces.Alike(wardrobe.All<CatologProperties>().First(part => part.CatalogProp == FrontColour).Object),
                SurfaceTests.Fetch(seller.Room, Article.WalnutPanel),
                TextureProperties.Of(seller.Room.Session.VenmoraTextureLibraryTree.findTextureNode(Article.WalnutPanel)!.Node!)
            );
        else
        {
            seller.Configure(wardrobe);
            seller.Choose("Kapak modeli", "Düz");
            seller.Choose("Kapak rengi", "Ceviz");
            Rest(seller);
            seller.Visitor.Click("Odaya uygula");
        }
        Rest(seller);
        // Without the stored prices the reopened room has to find the surcharge in the catalogue
        // again, by colour and door model.
        AssertCostsEverywhere(sum, seller, ForgetPrices);
    }

    [Fact]
    public void Choices_without_a_code_cost_what_their_list_says_in_the_currency_of_their_part()
    {
        // Both language files get the currency, so the result does not depend on the language in
        // which the list is asked for.
        foreach (var language in (string[])["TR", "EN"])
            catalogue.Change($"sales/products.{language}.json", products =>
                products.First(product => (string?)product["Code"] == Article.DrawerCabinet80)["CurrencyCode"] = "EUR"
            );
        ChangeValues(
            (name, values) =>
            {
                if (name != "1023/37")
                    return;
                // With the code gone, the value repeats the visible text and is the only thing
                // left to recognise a choice by.
                foreach (var value in values)
                    (value["SelectionId"], value["SelectionValue"]) = (null, value["SelectionText"]);
                values.First(value => (string?)value["SelectionText"] == "Nero")["PriceCalcualtionValue"] = 60;
            }
        );
        using var demo = new DemoServer(catalogue.Folder);
        using var seller = new Seller(demo);
        var kitchen = seller.Place(Article.KitchenSet);
        // The kitchen is one product whose parts are priced in two currencies. Single() also
        // checks that there is just one product and one total in EUR.
        decimal Drawers() => ProductPrice.InCurrencies(seller.Room.Products.Single()).Single(one => one.Currency == "EUR").Price.Amount;
        seller.Configure(kitchen);
        seller.Visitor.Click("Çekmeceli alt dolap 80");
        seller.Choose("Tezgâh", "Nero");
        Assert.True(seller.Visitor.Sees("+\u00a060,00 EUR"));
        seller.Visitor.Click("Odaya uygula");
        Rest(seller);
        // 14260 is 14200 for the drawers plus the 60 that the button announced, in the currency of
        // the part and not in TRY.
        Assert.Equal(14260, Drawers());
        var (room, design) = SavedRoomTests.Saved(seller.Room);
        SavedRoomTests.Reopen(seller.Room, room, design);
        Rest(seller);
        Assert.Equal(14260, Drawers());
    }

    [Fact]
    public void Of_two_values_with_one_name_the_one_at_the_chosen_price_is_sold()
    {
        ChangeValues(
            (name, values) =>
            {
                if (name != $"1001/{FrontColour}")
                    return;
                // The copy keeps name and code and differs only in its price, so neither can tell
                // the two entries apart.
                var dearer = values.First(value => (string?)value["SelectionText"] == "Ceviz").DeepClone();
                dearer["PriceCalcualtionValue"] = 200.5;
                values.Add(dearer);
                // Another one costs less than what the cabinet comes with.
                values[0]["PriceCalcualtionValue"] = -75;
            }
        );
        using var demo = new DemoServer(catalogue.Folder);
        using var seller = new Seller(demo);
        var cabinet = seller.Place(Article.BaseCabinet80);
        seller.Configure(cabinet);
        seller.Choose("Kapak rengi", "Ceviz");
        Assert.True(seller.Visitor.Sees("−\u00a0150,00 TRY"));
        seller.Visitor.Click("Odaya uygula");
        Rest(seller);
        // The surcharge counts twice for this cabinet: 9850 + 2 × 200.5 = 10251. In the same way
        // the −75 above is shown as −150,00.
        AssertCostsEverywhere(9850 + 2 * 200.5m, seller);
    }

    [Fact]
    public void A_room_with_hundreds_of_articles_leaves_the_server_time_for_its_user()
    {
        const int articles = 200;
        // An article needs an entry in both lists, which name its code differently: "ID" in one,
        // "Code" in the other.
        foreach (var (list, key) in ((string, string)[])[("Bundles/Android/nesneler.txt", "ID"), ("sales/products.TR.json", "Code")])
            catalogue.Change(list, items =>
            {
                var first = items.First(item => (string?)item[key] == Article.Pouf);
                for (var i = 0; i < articles; i++)
                {
                    // Codes run from VN-9000 to VN-9199 and prices from 100 to 299. SalesPrice is
                    // emptied so that the copied one can't stand in for Price.
                    var item = first.DeepClone();
                    (item[key], item["Price"], item["SalesPrice"]) = ($"VN-{9000 + i}", 100 + i, null);
                    if (key == "Code")
                        item["Id"] = 9000 + i;
                    ((JArray)items).Add(item);
                }
            });
        using var demo = new DemoServer(catalogue.Folder);
        using var user = new FurnishingTests.Furnisher(demo);
        user.Place(Article.Pouf, 0, 0);
        var (room, design) = SavedRoomTests.Saved(user);
        var stored = design.CustomerRoomProducts!.Single();
        design.CustomerRoomProducts =
        [
            .. Enumerable
                .Range(9000, articles)
                .Select(number =>
                {
                    // Writing and reading the record as JSON gives a separate object each time;
                    // otherwise all 200 would share the last number.
                    var record = RecordJson.Read<DesignObjectDTO>(RecordJson.WritePlain(stored))!;
                    (record.ProductCode, record.ProductId, record.ClientObjectId) = ($"VN-{number}", number, $"ObjectItem{number}");
                    return record;
                }),
        ];
        void AssertAsksInTurn(Action open)
        {
            // Holds the answers back, so that requests sent at once pile up where they can be
            // counted. After half a second at most 20 of the 200 may be waiting; clearing the
            // faults lets the rest of the test go on.
            demo.Server.Faults.Add(new Fault("ProductWCodeDetailOnly", FaultKind.Late));
            open();
            user.Visitor.UntilHeld();
            user.Visitor.Stay(0.5);
            Assert.InRange(demo.Server.Faults.Held, 1, 20);
            demo.Server.Faults.Clear();
        }
        AssertAsksInTurn(() => EarlierDesignsTests.Tick(user, room, design));
        // The prices 100 to 299 add up to 200 × 399 / 2 = 39900.
        user.Visitor.Until(() => user.Visitor.Sees("Toplam 39.900,00 TRY"));
        AssertAsksInTurn(() => SavedRoomTests.Reopen(user, room, design));
        user.Visitor.Until(() => user.Products.Sum(item => ProductPrice.Of(item).Amount) == Enumerable.Range(100, articles).Sum());
    }

    [Fact]
    public void A_long_name_stands_whole_in_the_offers_document()
    {
        // The texts are long enough to be wrapped and contain quotes, angle brackets, an
        // ampersand, a percent sign and a line break, which break a document that is put together
        // without escaping.
        const string name = "Elde dokunmuş keçi kılı örtüsüyle gelen, ayakları çevrilen \"Büyük Anadolu\" <özel seri> koltuğu & sehpası",
            colour = "Ceviz,\n\"mat\" ve %60 parlak, damarları boyuna duran kapaklar için";
        catalogue.Change("sales/products.TR.json", products =>
            products.First(product => (string?)product["Code"] == Article.BaseCabinet80)["Title"] = name
        );
        ChangeValues(
            (property, values) =>
            {
                if (property == $"1001/{FrontColour}")
                    values[0]["SelectionText"] = colour;
            }
        );
        using var demo = new DemoServer(catalogue.Folder);
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        var customer = QVSConnectionPool.Client.Get(QVS_URL.GET_CUSTOMER, $"?id={"ayse@demirtas.example"}");
        visitor.Until(() => customer.Done);
        var sent = new AddUpdateProposal
        {
            CustomerId = customer.Result<CustomerFR>()!.Id,
            ProposalItems =
            [
                new()
                {
                    ProductId = 1001,
                    Quantity = 1,
                    Price = 100,
                    TotalPrice = 100,
                    ProposalItemProductSelections = [new() { CatalogPropertyId = FrontColour, SelectionValue = "VN-2001" }],
                },
            ],
        };
        var saving = QVSConnectionPool.Client.PostJson(QVS_URL.ADD_PROPOSAL, sent.ToJSON());
        visitor.Until(() => saving.Done);
        // The answer is only the address of the document, hence the second request that fetches
        // its bytes.
        var asking = QVSConnectionPool.Client.Get(QVS_URL.GET_PROPOSALPDF, $"?id={saving.Result<Proposal>()!.Id}");
        visitor.Until(() => asking.Done);
        var fetching = HttpRequest.Get(asking.Result<string>()!);
        visitor.Until(() => fetching.Done);
        using var document = PdfDocument.Open(fetching.Bytes);
        // Joins the letters of all pages without white space, so it does not matter where a line
        // was wrapped. The expected texts are stripped in the same way below.
        var read = string.Concat(document.GetPages().SelectMany(page => page.Letters).Select(letter => letter.Value.Trim()));
        Assert.All([name, colour], text => Assert.Contains(text.Replace(" ", "").Replace("\n", ""), read));
    }
}
