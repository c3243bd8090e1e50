/*
 * Follows a room design through its life: saving, reading back, conflicts, pictures, walls and the
 * showcase made from it. Tests start from Caller.NewDesign, change the returned JSON and post the
 * whole of it again, as the API expects complete designs. ModifyNr in that JSON names the state
 * the save is based on, so a second save must first take over the number from the last answer.
 * Placed supplies products for the designs, and AssertHolds compares what was sent with what was
 * stored.
 */
using System.Globalization;
using System.Net;
using Newtonsoft.Json.Linq;

namespace LocalServer.Tests;

[Collection(RunningServer.Name)]
public class DesignTests(ServerFixture fixture)
{
    Caller Staff => fixture.Staff;

    /// <summary>
    /// The name goes into ClientObjectId and the url into ProductUrl; other members are the same in
    /// each object. They hold negative numbers, decimals, Turkish letters and JSON inside a string,
    /// so a round trip shows whether any of these suffers.
    /// </summary>
    static JObject Placed(string name, string url = Article.Sofa) =>
        new()
        {
            ["ProductCode"] = Article.Sofa,
            ["ProductId"] = 1002,
            ["ProductTitle"] = "Üçlü kanepe",
            ["ProductUrl"] = url,
            ["ClientObjectId"] = name,
            ["Price"] = 48900.5m,
            ["SalesPrice"] = 44000m,
            ["ObjState"] = 1,
            ["IsDirty"] = true,
            ["TextureCode"] = "",
            ["PositionX"] = -1250,
            ["PositionY"] = -3000,
            ["RotationY"] = 270000,
            ["RotationW"] = -707,
            ["ScaleX"] = 1000,
            ["ObjectText"] = """{"doorName":"","isDoorOpen":true,"aksBulColl":"3","olcu":"228|82|96,5"}""",
            ["CustomerRoomProductTextures"] = new JArray(
                new JObject { ["ElementName"] = "minder|kanepe|mat", ["MaterialAddress"] = "00|RGBA(0,100, 0,200, 0,300, 1,000)" }
            ),
            ["CustomerRoomProductSelections"] = new JArray(
                new JObject
                {
                    ["CatalogPropertyId"] = 23,
                    ["SelectionValue"] = Article.WalnutPanel,
                    ["SelectionText"] = "Ceviz",
                }
            ),
        };

    /// <summary>
    /// Members listed here are skipped in the comparison, since the server sets them and they may
    /// differ from what was sent.
    /// </summary>
    static readonly string[] givenByTheServer =
    [
        "Id",
        "RoomDesignId",
        "CustomerRoomProductId",
        "CreateDate",
        "CreatorId",
        "ModifyDate",
        "ModifierId",
        "ModifyNr",
        "RespondJson",
    ];

    /// <summary>What was sent must come back; members that were left out may come back as zero.</summary>
    static void AssertHolds(JToken sent, JToken stored)
    {
        // Walks both trees by the shape of what was sent. Members that exist only in the stored
        // object are therefore not noticed, while a sent member that is gone fails with its path.
        if (sent is JObject record)
        {
            foreach (var member in record.Properties().Where(member => !givenByTheServer.Contains(member.Name)))
                AssertHolds(member.Value, stored[member.Name] ?? throw new Xunit.Sdk.XunitException($"{member.Path} is gone"));
        }
        else if (sent is JArray list)
        {
            // Comparing the counts first keeps the loop from reaching past the end of the stored
            // list, and also reveals added items.
            Assert.Equal(list.Count, stored.Count());
            foreach (var (index, item) in list.Index())
                AssertHolds(item, stored[index]!);
        }
        else
        {
            // DeepEquals tells 1000 from 1000.0 because their token types differ, so equal
            // decimals count as the same. Differing text that is no number fails as well, by an
            // exception from the conversion.
            Assert.True(JToken.DeepEquals(sent, stored) || (decimal?)sent == (decimal?)stored, $"{sent.Path}: {sent} became {stored}");
        }
    }

    [Fact]
    public void A_saved_design_is_read_back_as_it_was_sent()
    {
        var design = Staff.NewDesign();
        design["Description"] = "Koyu renk, \"sıcak\" ışık";
        design["FloorTextureCode"] = Article.HerringboneWalnut;
        design["ObjectText"] = "20,75";
        // Two objects share the name "b"; both must be kept, which the comparison of the counts
        // ensures.
        design["CustomerRoomProducts"] = new JArray(Placed("a"), Placed("b"), Placed("b"));

        var saved = Staff.Post("/api/Projects/UpdateRoomDesign", design).Result;
        AssertHolds(design, saved);
        var listed = Staff
            .Post("/RoomDesigns/GetRoomDesignList", new { CustomerRoomId = design["CustomerRoomId"], ProjectId = design["ProjectId"] })
            .Expect();
        // The list must hold this one design, equal in all members to the answer of the save,
        // including those the server sets.
        Assert.True(JToken.DeepEquals(saved, Assert.Single(listed)));
    }

    [Fact]
    public void Objects_keep_their_ids_when_they_are_saved_again()
    {
        var design = Staff.NewDesign();
        // The last two objects share a name and differ only in ProductUrl, so the name alone
        // cannot tell which is which.
        design["CustomerRoomProducts"] = new JArray(
            Placed("a"),
            Placed("b"),
            Placed("üye", "NotDownloadable/grup/0"),
            Placed("üye", "NotDownloadable/grup/1")
        );
        var saved = Staff.Post("/api/Projects/UpdateRoomDesign", design).Result;
        var first = Ids(saved);

        // Without the new number this save would be refused as based on an older state.
        design["ModifyNr"] = saved["ModifyNr"];
        // One object keeps its place at the end, one is new, and "a" and the first "üye" are left
        // out. The order differs from the first save, so ids given by position would be found out.
        design["CustomerRoomProducts"] = new JArray(Placed("üye", "NotDownloadable/grup/1"), Placed("yeni"), Placed("b"));
        var second = Ids(Staff.Post("/api/Projects/UpdateRoomDesign", design).Result);

        Assert.Equal(4, first.Distinct().Count());
        // The second "üye" moves from index 3 to 0 and "b" from 1 to 2, each with its id.
        Assert.Equal((first[3], first[1]), (second[0], second[2]));
        // The new object must not take over an id that the left-out objects had.
        Assert.DoesNotContain(second[1], first);

        static int[] Ids(JToken design) => [.. design["CustomerRoomProducts"]!.Select(placed => (int)placed["Id"]!)];
    }

    [Fact]
    public void A_save_that_names_an_older_state_is_refused_and_changes_nothing()
    {
        var design = Staff.NewDesign();
        design["FloorTextureCode"] = "mine";
        Staff.Post("/api/Projects/UpdateRoomDesign", design).Expect();
        design["FloorTextureCode"] = "theirs";
        // The design still carries the ModifyNr from its creation, which the save before has made
        // outdated, hence the conflict.
        Staff.Post("/api/Projects/UpdateRoomDesign", design).Expect(HttpStatusCode.Conflict);
        // Reading the project again shows that the refused save left the first value in place.
        Assert.Equal(
            "mine",
            (string?)
                Staff
                    .Get($"/api/Projects/Detail/Id?Id={design["ProjectId"]}")
                    .Result.SelectToken("CustomerRooms[0].RoomDesigns[0].FloorTextureCode")
        );
    }

    [Fact]
    public void A_background_photo_outlives_saving_and_is_newer_than_the_save_before_it()
    {
        var design = Staff.NewDesign();
        var saved = Staff.Post("/api/Projects/UpdateRoomDesign", design).Result;
        // This format drops the fraction of a second, so the title may lie slightly before the
        // real time.
        var title = DateTime.Now.ToString("s", CultureInfo.InvariantCulture);

        // The answer is the name of the file, which the upload then uses; the picture is announced
        // first and filled afterwards.
        var file = (string)
            Staff
                .Post(
                    "/api/Projects/AddDesignImage/",
                    new
                    {
                        RoomDesignId = design["Id"],
                        Title = title,
                        Notes = "R3D",
                        PositionY = 1.5,
                    }
                )
                .Result!;
        Staff.Post($"/api/File/UploadContent/{file}", [0xFF, 0xD8, 1, 2, 3]).Expect();

        var opened = Staff.Get($"/api/Projects/Detail/Id?Id={design["ProjectId"]}").Result.SelectToken("CustomerRooms[0].RoomDesigns[0]")!;
        // Announcing and uploading a picture must not move the design's ModifyDate.
        Assert.Equal((DateTime?)saved["ModifyDate"], (DateTime?)opened["ModifyDate"]);
        // Must hold although the title is cut to whole seconds. With a save at 10:00:05.3 and a
        // title of 10:00:05, a ModifyDate of 10:00:05.3 would fail.
        Assert.True(DateTime.Parse(title, CultureInfo.InvariantCulture) > (DateTime)opened["ModifyDate"]!);

        // An empty list in the request must not delete the picture: the answer still has it, with
        // its position, and its bytes can be downloaded without an account.
        opened["RoomDesignImages"] = new JArray();
        var image = Assert.Single(Staff.Post("/api/Projects/UpdateRoomDesign", opened).Result["RoomDesignImages"]!);
        Assert.Equal(1.5, (double?)image["PositionY"]);
        Assert.Equal([0xFF, 0xD8, 1, 2, 3], fixture.Nobody.Download((string)image["ImageUrl"]!));
    }

    [Fact]
    public void A_picture_is_filled_only_by_whoever_announced_it()
    {
        var file = (string)
            Staff.Post("/api/Projects/AddDesignPreviewImage", new { RoomDesignId = Staff.NewDesign()["Id"], Title = "Vitrin" }).Result!;
        // Another account gets 404, as for a file that does not exist, and the file announced by
        // staff stays unfilled, so it cannot be downloaded either.
        fixture.Customer.Post($"/api/File/UploadContent/{file}", [1]).Refused(404);
        fixture.Nobody.Get($"/File/download/{file}").Refused(404);
    }

    [Fact]
    public void A_new_picture_makes_its_project_newer()
    {
        var design = Staff.NewDesign();
        // Reads ModifyNr of the design's project afresh on each call; ids are compared as text
        // because tokens would be compared by reference.
        int Changes() =>
            (int)
                Staff.Get("/api/Projects/ListSummary").Result.Single(project => (string?)project["Id"] == (string?)design["ProjectId"])[
                    "ModifyNr"
                ]!;
        var before = Changes();
        Staff.Post("/api/Projects/AddDesignPreviewImage", new { RoomDesignId = design["Id"], Title = "Vitrin" }).Expect();
        // One new picture counts as exactly one change.
        Assert.Equal(before + 1, Changes());
    }

    [Fact]
    public void Walls_keep_order_and_ids_and_old_designs_in_the_request_change_nothing()
    {
        var design = Staff.NewDesign();
        var room = design["CustomerRoomId"];
        // Replaces the room's walls and returns them as stored. Each request also carries the
        // design with the title "eski", which must have no effect.
        JToken Save(params object[] walls) =>
            Staff
                .Post(
                    "/api/Projects/UpdateCustomerRoom",
                    new
                    {
                        Id = room,
                        CustomerRoomWalls = walls,
                        RoomDesigns = new[] { new { Id = design["Id"], Title = "eski" } },
                    }
                )
                .Result["CustomerRoomWalls"]!;

        // The second wall has no DisplayOrder and comes before the one with 1, so the positions
        // return as 0 and 10, not in the order sent.
        var first = Save(new { DisplayOrder = 1, PositionX = 10 }, new { PositionX = 0, ObjectText = "{}" });
        Assert.Equal([0, 10], first.Select(wall => (int)wall["PositionX"]!));

        // A wall without an id is put between the two known ones. These must keep their ids at
        // index 0 and 2, and the new one must get an id of its own.
        var second = Save(
            new { WallId = first[0]!["WallId"], PositionX = 5 },
            new { DisplayOrder = 1 },
            new { DisplayOrder = 2, WallId = first[1]!["WallId"] }
        );
        Assert.Equal((first[0]!["WallId"], first[1]!["WallId"]), (second[0]!["WallId"], second[2]!["WallId"]));
        Assert.Equal(3, second.Select(wall => wall["WallId"]).Distinct().Count());
        // The title is still the one given by NewDesign.
        Assert.Equal("01", (string?)Staff.Post("/RoomDesigns/GetRoomDesignList", new { CustomerRoomId = room }).Expect()[0]!["Title"]);
    }

    [Fact]
    public void A_showcase_stands_without_its_project()
    {
        var design = Staff.NewDesign();
        Staff.Post(
            "/api/Projects/UpdateCustomerRoom",
            new { Id = design["CustomerRoomId"], CustomerRoomWalls = new[] { new { TextureCode = Article.NightPaint } } }
        );
        // The cabinet's ClientObjectId "dolap" appears again in the ProductUrl of the shelf below,
        // which ties the shelf to it.
        var cabinet = Placed("dolap", "gardirop");
        cabinet["ScaleX"] = 500;
        // Placed gives this sofa one texture already; the second names a real material, and only
        // that one is expected in the scene.
        var fabric = Placed("kanepe");
        fabric["CustomerRoomProductTextures"]!.Last!.AddAfterSelf(
            new JObject { ["ElementName"] = "govde|kanepe|", ["MaterialAddress"] = $"{Article.GreyLinen}|RGBA(1.000, 1.000, 1.000, 1.000)" }
        );
        // Prices are hidden in the text beside the measurements, so clearing the price members
        // alone would not be enough.
        fabric["ObjectText"] = """{"olcu":"228|82|96,5","Prices":[44000.0,51000.0,0.0,0.0,0.0],"Own":48000.5,"ChoicePrices":[540.0]}""";
        design["CustomerRoomProducts"] = new JArray(
            cabinet,
            Placed("raf", "ConfigObject/dolap/raf_45/raf"),
            Placed("üye", "NotDownloadable/grup/0"),
            fabric
        );
        Staff.Post("/api/Projects/UpdateRoomDesign", design);

        var id = Staff.Post("/api/scene/CreateShowCaseFromRoom/", new { RoomDesignId = design["Id"], Title = "Vitrin" }).Result["Id"];
        // The project is removed before the scene is read, so the showcase must hold its own copy
        // of the walls and products.
        Staff.Get($"/api/Projects/RemoveProject/{design["ProjectId"]}").Expect();

        Assert.Equal((int?)id, (int?)fixture.Nobody.Get("/api/scene/GetShowCaseList").Result.Last!["Id"]);
        var scene = fixture.Nobody.Get($"/api/scene/get/{id}").Result;
        // The scene carries the title of the design, not the "Vitrin" sent in the request.
        Assert.Equal("01", (string?)scene["Title"]);
        // Its customer's prices go to nobody else; the sizes belong to the room.
        Assert.Equal("""{"olcu":"228|82|96,5"}""", (string?)scene.SelectToken("SceneProducts[2].Placed.ObjectText"));
        Assert.All(scene.SelectTokens("$..Price").Concat(scene.SelectTokens("$..SalesPrice")), price => Assert.Equal(0, (decimal)price));
        Assert.Equal(Article.NightPaint, (string?)Assert.Single(scene["SceneWalls"]!)["TextureCode"]);
        // Four objects give three products: "ConfigObject/dolap/raf_45/raf" becomes "raf_45", and
        // the "NotDownloadable" member is left out.
        Assert.Equal(["gardirop", "raf_45", Article.Sofa], scene["SceneProducts"]!.Select(product => (string)product["ProductUrl"]!));
        // The shelf was sent with 1000 and its cabinet with 500; the scene must show 500 for the
        // shelf.
        Assert.Equal(500, (int?)scene.SelectToken("SceneProducts[1].ScaleX"));
        // The texture whose address starts with "00" is dropped. In the other, "govde|kanepe|" is
        // cut to its first part, and the bar in the address becomes a space.
        var texture = Assert.Single(scene.SelectToken("SceneProducts[2].SceneProductTextures")!);
        Assert.Equal(
            ("govde", $"{Article.GreyLinen} RGBA(1.000, 1.000, 1.000, 1.000)"),
            ((string?)texture["ElementName"], (string?)texture["MaterialAddress"])
        );
    }

    /// <summary>
    /// The design belongs to the customer who asks, so the refusal concerns the right to make
    /// showcases and not ownership.
    /// </summary>
    [Fact]
    public void Customers_show_their_designs_to_nobody_else() =>
        fixture.Customer.Post("/api/scene/CreateShowCaseFromRoom/", new { RoomDesignId = fixture.Customer.NewDesign()["Id"] }).Refused(403);
}
