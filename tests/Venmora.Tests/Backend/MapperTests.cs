/*
 * Checks how records from the backend become offer lines, project cards, addresses and designs.
 * The offer tests fill a room with products that each stand for one case, map it and compare the
 * lines that remain, first without and then with lookups for catalogue nodes and current products.
 * The other tests start from JSON or from records built in place and look at the fallbacks for
 * missing or unreadable fields.
 */
using Engine;
using Newtonsoft.Json.Linq;
using Venmora.Backend;
using Venmora.Backend.Sales;
using Venmora.Products;
using Venmora.Workspace;

namespace Venmora.Tests.Backend;

public sealed class MapperTests
{
    /// <summary>
    /// The defaults describe an object that gets a line of its own; each case below departs from
    /// them in one respect.
    /// </summary>
    static DesignObjectDTO Placed(string code, decimal price, decimal sale = 0, int type = 0, string id = "x") =>
        new()
        {
            ProductCode = code,
            Price = price,
            SalesPrice = sale,
            ObjectType = type,
            ClientObjectId = id,
            ProductTitle = code,
        };

    [Fact]
    public void The_offer_of_a_room_has_a_line_for_each_product_of_its_first_design()
    {
        // C is only there with type 1 and gets no line, yet the second A, also of type 1, is
        // counted with the first. D is left out for its empty ClientObjectId, and E because it
        // belongs to the second design.
        var room = new CustomerRoomDTO
        {
            Description = "Salon",
            RoomDesigns =
            [
                new()
                {
                    Title = "İlk",
                    CustomerRoomProducts =
                    [
                        Placed("A", 100),
                        Placed("B", 100, sale: 80),
                        Placed("C", 5, type: 1),
                        Placed("A", 100, type: 1),
                        Placed("D", 5, id: ""),
                        Placed("B", 100, sale: 80),
                    ],
                },
                new() { CustomerRoomProducts = [Placed("E", 1)] },
            ],
        };
        // A comes to 2 × 100 = 200, and B to 2 × 80 = 160 because its sales price is used. The
        // room name carries a trailing space.
        Assert.Equal(
            [("Salon ", "İlk", "A", 2, 200m), ("Salon ", "İlk", "B", 2, 160m)],
            OfferMapper.MapToOfferDTO(room).Select(line => (line.RoomName!, line.DesignName, line.ProductCode!, line.Tane, line.TotalFiyat))
        );
        Assert.Empty(OfferMapper.MapToOfferDTO(new CustomerRoomDTO()));
    }

    [Fact]
    public void A_project_without_a_name_has_one_and_without_a_readable_date_none()
    {
        // The code stands in for the missing name. An unreadable creation date becomes empty text,
        // and an empty change date becomes null.
        var project = ProjectDetailCardMapper.MapToProjectDetailDTO(
            RecordJson.ReadAnswer<ProjectSummary>("""{"Id":"4","ProjectCode":"P-4","CreateDate":"dün","ModifyDate":""}""")!
        )!;
        Assert.Equal((4, "P-4", "", null), (project.Id, project.ProjectName, project.CreateDate, project.Changed));
    }

    [Fact]
    public void Sets_cost_what_their_members_do_and_options_are_paid_for()
    {
        // Hides the helper of the same name above. Each object has a sales price of 100, keeps its
        // state as JSON in ObjectText and gets one selection for each choice price, so the two
        // lists match in length.
        static DesignObjectDTO Placed(int id, string name, decimal price, string url = "", tovakDTO? state = null) =>
            new()
            {
                ProductId = id,
                ClientObjectId = name,
                ProductCode = name,
                Price = price,
                SalesPrice = 100,
                ProductUrl = url,
                ObjectText = RecordJson.WritePlain(state ?? new()),
                CustomerRoomProductSelections =
                [
                    .. (state?.ChoicePrices ?? []).Select(_ => new CustomerRoomProductSelection { SelectionValue = "x" }),
                ],
            };
        var room = new CustomerRoomDTO
        {
            Description = "Mutfak",
            RoomDesigns =
            [
                new()
                {
                    // An address of the form NotDownloadable/set/0 ties a chair to the object
                    // whose name stands in the middle. The set's own 500 is dropped in favour of
                    // its two chairs, and chair3 disappears together with the scenery it belongs
                    // to.
                    CustomerRoomProducts =
                    [
                        Placed(1, "set", 500),
                        Placed(2, "chair", 100, "NotDownloadable/set/0"),
                        Placed(2, "chair2", 100, "NotDownloadable/set/1"),
                        Placed(7, "scenery", 500),
                        Placed(2, "chair3", 100, "NotDownloadable/scenery/0"),
                        Placed(3, "cabinet", 100, state: new() { ChoicePrices = [20.5m, null, 7], ChoiceCounts = [2, 1, 1] }),
                        Placed(4, "sofa", 130, state: new() { Prices = [100, 110, 130, 0, 0] }),
                        Placed(5, "lamp0", 70, state: new() { Code = "lamp" }),
                        Placed(6, "vase", 100, state: new() { Currency = "EUR" }),
                        Placed(6, "vase2", 100, state: new() { Currency = "USD" }),
                    ],
                },
            ],
        };
        var lamp = new VenmoraTreeNode("lamp", new NodeObject());
        // Excluding this node from the proposal also has to exclude what hangs on it.
        var scenery = new VenmoraTreeNode("scenery", new NodeObject { IncludeToProposal = false });
        // The first function finds the catalogue node of a placed object, the second the current
        // product for a code. Both may return null, and the saved prices are used then.
        var lines = OfferMapper.MapToOfferDTO(
            room,
            placed =>
                placed.ProductId switch
                {
                    5 => lamp,
                    7 => scenery,
                    _ => null,
                },
            // What it cost when it was saved says nothing without a currency.
            code =>
                code == "cabinet"
                    ? new Product
                    {
                        Price = 110,
                        SalesPrice = 90,
                        CurrencyCode = "USD",
                    }
                    : null
        );
        // The cabinet costs its current sales price and its choices: 90 + 2 × 20.5 + 1 × 7 = 138,
        // where the null price adds nothing. The sofa costs the saved 130 and not its sales price
        // of 100. The two vases share a product but not a currency, so they stay separate lines.
        Assert.Equal(
            [(2, 2, 200m), (3, 1, 138m), (4, 1, 130m), (6, 1, 100m), (6, 1, 100m)],
            lines.Select(line => (line.ProductId, line.Tane, line.TotalFiyat))
        );
        // Amounts are added up within one currency: 138 + 100 = 238 USD. Two lines have no
        // currency, the chairs and the sofa, and are given as a count of 2 + 1 = 3 pieces.
        Assert.Equal("238,00 USD + 100,00 EUR + 3 ürün", OfferDTO.Sum(lines));
        // Without the chairs a single line has no currency, and its amount is shown instead of a
        // count.
        Assert.Equal("238,00 USD + 100,00 EUR + 130,00", OfferDTO.Sum(lines.Skip(1)));
    }

    [Fact]
    public void A_project_without_a_summary_has_no_customer_and_the_real_owner()
    {
        var project = new Project
        {
            Id = 5,
            ProjectCode = "VN-5",
            Employee = new() { FirstName = "Elif", LastName = "Karaca" },
            CustomerRooms = [new() { Id = 1, Description = "Salon" }],
        };
        // Summaries are keyed by their id as a number. One whose id is no number is left out, and
        // the first of two with the same id is kept.
        var known = ProjectDetailCardMapper.ById([
            new()
            {
                Id = "5",
                CustomerName = "Ayşe",
                ProjectOwner = "Nişantaşı",
            },
            new() { Id = "none" },
            new() { Id = "5" },
        ]);
        Assert.Equal(
            ("Ayşe", "Nişantaşı"),
            (
                ProjectCardMapper.MapToProjectDTO(project, known[5]).CustomerName,
                ProjectCardMapper.MapToProjectDTO(project, known[5]).StoreName
            )
        );
        // With no summary the owner is put together from the employee's first and last name, and
        // the customer stays null.
        var alone = ProjectDetailCardMapper.MapToProjectDetailDTO(project, null);
        Assert.Equal((null, "Elif Karaca", 1), (alone.CustomerName, alone.ProjectOwner, alone.CustomerRooms.Count));
    }

    [Fact]
    public void Addresses_and_designs_are_read_from_answers()
    {
        // An empty CityCountyId reads as 0, and a field that is absent, like Address2, as null.
        var address = CustomerAddressMapper.MapToCustomerAddress(
            JObject.Parse("""{ "Id": 12, "Address1": "Bağdat Cad. 5", "Phone": "0532", "CityCountyId": "" }""")
        );
        Assert.Equal(
            (12, "Bağdat Cad. 5", null, "0532", 0),
            (address.Id, address.Address1, address.Address2, address.Phone, address.CityCountyId)
        );
        Assert.Equal(34, CustomerAddressMapper.MapToCustomerAddress(JObject.Parse("""{ "Id": 1, "CityCountyId": 34 }""")).CityCountyId);
        address.CityId = 34;
        // The scene object starts without children, so the named texts read below are put there by
        // the mapper. The city appears as its number.
        var card = CustomerAddressMapper.MapFromCustomerRoom(address, new SceneObject("Address"));
        Assert.Equal(
            ("Bağdat Cad. 5", "34", "0532"),
            (
                card.Child("Address1")!.Need<Text>().Content,
                card.Child("AddressCity")!.Need<Text>().Content,
                card.Child("AddressPhone")!.Need<Text>().Content
            )
        );

        // The answer has a CreateDate only, and ModifyDate is filled from it.
        var design = CustomerRoomDesignMapper.MapToCustomerRoomDesign(
            JObject.Parse(
                """{ "Id": 3, "ProjectId": 4, "Title": "Salon", "CreateDate": "2026-03-09T10:20:30", "CustomerRoomProducts": [{ "ProductCode": "sofa", "Price": 99.9 }] }"""
            )
        );
        Assert.Equal(
            (3, 4, "Salon", new DateTime(2026, 3, 9, 10, 20, 30), 99.9m),
            (design.Id, design.ProjectId, design.Title, design.ModifyDate, design.CustomerRoomProducts!.Single().Price)
        );
    }
}
