/*
 * Pins down the JSON that RecordJson and the records' ToJSON produce, and how much disorder in a
 * server's reply the reading side accepts. Writing tests compare exact text, passing it through
 * Sorted where member order does not matter. Reading tests feed replies with odd types, gaps,
 * doubles or damage, and check which part is lost: a member, a row or the whole answer. The
 * general rule is that a damaged part may cost itself, but must not pass for a complete or empty
 * result.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Backend.Showcases;
using Venmora.Backend.Tasks;

namespace Venmora.Tests.Backend;

public class RecordJsonTests
{
    /// <summary>
    /// RespondJson goes out as true although it was set to false, and the empty ObjectText is kept.
    /// The creator's address, the modification number, the date and the attached state object are
    /// left out.
    /// </summary>
    [Fact]
    public void A_new_design_object_is_sent_without_defaults_and_without_its_history()
    {
        var sent = new DesignObjectDTO
        {
            RespondJson = false,
            ObjectText = "",
            CreatorId = "7",
            CreatorIp = "10.0.0.1",
            ModifyNr = 3,
            CreateDate = DateTime.Now,
            _tovakDTO = new(),
        };
        Assert.Equal("""{"CreatorId":"7","ObjectText":"","RespondJson":true}""", Sorted(sent.ToJSON()));
    }

    [Fact]
    public void States_are_written_whole_and_in_order()
    {
        using var turkish = new Culture("tr-TR");
        var cabinet = new tovakDTO { doorName = "UpperKitchenObject", aksBulColl = "3" };
        cabinet.SetSizes(0.6f, 0.72f, 0.35f);
        // Compared without sorting, so the member order counts too. The sizes take the decimal
        // comma of the current culture, and isDoorOpen is written although it is false.
        Assert.Equal(
            """{"doorName":"UpperKitchenObject","isDoorOpen":false,"aksBulColl":"3","olcu":"0,6|0,72|0,35"}""",
            RecordJson.WritePlain(cabinet)
        );
        // Strings that were not set are written as empty text here, not as null and not left out.
        Assert.Equal(
            """{"WClrR":"","WClrG":"","WClrB":"","WImgFileServerId":"","WImgBgMode":false,"NormalMapName":""}""",
            RecordJson.WritePlain(new ObjectText_RoomWall())
        );
    }

    [Fact]
    public void Rooms_are_made_without_walls_and_open_projects_are_written_whole()
    {
        // The wall given here must not be sent: the list goes out empty.
        var room = new AddRoomViewModel { CustomerRoomWalls = [new RoomWallDTO { WallId = 4 }] };
        Assert.Contains("\"CustomerRoomWalls\":[]", room.ToJSON());

        var project = new ProjectVM { CustomerName = "Ayşe", SelectedRooms = [1, 2] }.ToJSON();
        Assert.Contains("\"SelectedRooms\":[]", project);
        Assert.Contains("\"ProjectCode\":null", project);
        // Splitting at the member name gives two pieces exactly when it occurs once.
        Assert.Equal(2, project.Split("\"CustomerName\":").Length);

        Assert.Contains("\"CustomerRooms\":[]", new ProjectDTO().ToJSON());
    }

    [Fact]
    public void A_card_with_its_summary_has_one_date_of_its_own()
    {
        var json = new ProjectSummaryDTO { CreateDate = new DateTime(2024, 2, 3), ProjectOwnerType = 2 }.ToJSON();
        Assert.Equal("""{"CreateDate":"2024-02-03T00:00:00","CustomerRooms":[],"ProjectOwnerType":2,"RespondJson":true}""", Sorted(json));
    }

    [Fact]
    public void Requests_leave_out_what_is_not_set()
    {
        Assert.Equal("""{"RoomDesignId":57,"Title":"Vitrin"}""", new SceneCreate { RoomDesignId = 57, Title = "Vitrin" }.ToJSON());
        Assert.Equal("{}", new SceneCreate().ToJSON());
        // A zero that was set is sent, in contrast to a member that was not set.
        Assert.Equal("""{"TaskTypeId":0,"Title":"Ölçü al"}""", Sorted(new AddUpdateTask { Title = "Ölçü al", TaskTypeId = 0 }.ToJSON()));
        Assert.Equal(
            """{"ProposalItems":[{"Price":12.5}],"Title":"Mutfak"}""",
            Sorted(new AddUpdateProposal { Title = "Mutfak", ProposalItems = [new() { Price = 12.5m }] }.ToJSON())
        );
        Assert.Equal(
            """{"Error":"","IsSucceed":true}""",
            Sorted(RecordJson.WriteCompact(new LogAccountActivity { Error = "", IsSucceed = true }))
        );
    }

    [Fact]
    public void A_loop_is_left_out_but_equal_neighbours_are_not()
    {
        // The task contains itself, and its child points back to it. Both references are dropped,
        // while the child itself stays.
        var task = new Venmora.Backend.Tasks.Task { Title = "a" };
        task.Tasks = [task, new() { Title = "b", Task_ParentTask = task }];
        Assert.Equal("""{"Tasks":[{"Title":"b"}],"Title":"a"}""", Sorted(task.ToJSON()));

        // Two products sharing a ProductCode are no loop, so both must be written and read back.
        var design = new RoomDesignDTO
        {
            CustomerRoomProducts = [new() { ProductCode = "K1", Id = 1 }, new() { ProductCode = "K1", Id = 2 }],
        };
        Assert.Equal(2, RecordJson.Read<RoomDesignDTO>(design.ToJSON())!.CustomerRoomProducts!.Count);
    }

    [Fact]
    public void Replies_with_other_members_and_other_types_are_read()
    {
        // Member names match without regard to case, a number read into text keeps its digits
        // ("45.50"), "1.234,50" becomes 1234.5, and the unknown member "New" is skipped.
        var product = RecordJson.Read<Venmora.Backend.Sales.Product>(
            """
            {"id":"12","Title":45.50,"Price":"1.234,50","SalesPrice":"","Weight":null,"Layer":"3","Lang":true,"UStr1":12,"New":{"a":[1]}}
            """
        )!;
        Assert.Equal((12, "45.50", 1234.5m), (product.Id, product.Title, product.Price));
        Assert.Equal((null, null, 3), (product.SalesPrice, product.Weight, product.Layer));
        Assert.Equal(12m, product.PriceOfGroup(1));

        // Members that cannot be null fall back to 0 for null and for empty text, and 7.0 is
        // accepted as a whole number.
        var wall = RecordJson.Read<RoomWallDTO>("""{"WallId":7.0,"PositionX":null,"Width":"","ModifyDate":"2024-05-06T07:08:09"}""")!;
        Assert.Equal((7, 0, 0, new DateTime(2024, 5, 6, 7, 8, 9)), (wall.WallId, wall.PositionX, wall.Width, wall.ModifyDate));

        var shown = RecordJson.Read<Venmora.Backend.Catalogue.Product>(
            """
            {"Published":"1","IsDeleted":"False","IncludeInGroup":1,"IncludeInProposal":""}
            """
        )!;
        Assert.Equal((true, false, true, null), (shown.Published, shown.IsDeleted, shown.IncludeInGroup, shown.IncludeInProposal));

        // Text that looks like a date stays exactly as sent in a text member, including its Z.
        Assert.Equal("2024-05-06T07:08:09Z", RecordJson.Read<RoomDesignDTO>("""{"Title":"2024-05-06T07:08:09Z"}""")!.Title);
        Assert.Empty(RecordJson.Read<ProjectDTO>("""{"CustomerRooms":null}""")!.CustomerRooms);
    }

    [Fact]
    public void A_gap_in_a_list_costs_a_row_and_too_many_rows_the_answer()
    {
        Assert.Equal(
            [1, 2],
            RecordJson.ReadMember<List<ProjectDTO>>("""{"Result":[null,{"Id":1},null,{"Id":2}]}""", "Result")!.Select(project => project.Id)
        );
        // Too long a list throws instead of being cut short, so a caller cannot mistake a part for
        // the whole.
        Assert.ThrowsAny<JsonException>(() => RecordJson.Read<List<ProjectDTO>>($"[{string.Join(',', Enumerable.Repeat("{}", 600_000))}]"));
    }

    [Fact]
    public void Walls_in_any_order_and_records_that_come_twice_make_the_room_that_was_saved()
    {
        // Places 0 to 3 give WallId 9 to 6 and four different positions: (0, 0), (4000, 0), (8000,
        // 3000) and (0, 3000). The ids run against the order, so sorting by id would show.
        static RoomWallDTO Wall(int place) =>
            new()
            {
                WallId = 9 - place,
                DisplayOrder = place,
                PositionX = place % 3 * 4000,
                PositionZ = place / 2 * 3000,
            };
        // The walls are out of order and come twice. Reading drops the doubles and sorts by
        // DisplayOrder, which gives 9, 8, 7, 6.
        var room = new CustomerRoomDTO { CustomerRoomWalls = [.. new[] { 2, 0, 1, 3, 2, 0, 1, 3 }.Select(Wall)] };
        Assert.Equal([9, 8, 7, 6], RecordJson.Read<CustomerRoomDTO>(room.ToJSON())!.CustomerRoomWalls!.Select(wall => wall.WallId));

        // Without numbers the list tells the order.
        foreach (var wall in room.CustomerRoomWalls)
            wall.DisplayOrder = 0;
        // With equal numbers the first appearance decides: places 2, 0, 1, 3 are the ids 7, 9, 8,
        // 6.
        Assert.Equal([7, 9, 8, 6], RecordJson.Read<CustomerRoomDTO>(room.ToJSON())!.CustomerRoomWalls!.Select(wall => wall.WallId));

        DesignObjectDTO sofa = new() { Id = 4, ClientObjectId = "ObjectItem1" },
            unsent = new() { ClientObjectId = "ObjectItem2" };
        var design = new RoomDesignDTO { CustomerRoomProducts = [sofa, unsent, sofa, unsent] };
        // The saved sofa with Id 4 is merged into one. The object with Id 0 stays twice, even
        // though its ClientObjectId is the same.
        Assert.Equal([4, 0, 0], RecordJson.Read<RoomDesignDTO>(design.ToJSON())!.CustomerRoomProducts!.Select(product => product.Id));
    }

    /// <summary>
    /// In a title, a run of line breaks and tabs becomes one space and the end is trimmed. A
    /// description keeps its line breaks.
    /// </summary>
    [Fact]
    public void A_name_stays_on_its_line_and_a_description_keeps_its_own()
    {
        var product = RecordJson.Read<Venmora.Backend.Sales.Product>(
            """{"Title":"Köşe koltuk\r\n\t(sol)\r\n","Description":"Meşe\nCeviz"}"""
        )!;
        Assert.Equal(("Köşe koltuk (sol)", "Meşe\nCeviz"), (product.Title, product.Description));
    }

    /// <summary>
    /// Known tags are removed, list items become lines with a bullet, and the content of script and
    /// style is dropped, even without a closing tag. Entities are decoded even when escaped twice.
    /// Text without real tags, such as "&lt;açık&gt;", passes unchanged, blank lines included.
    /// </summary>
    [Theory]
    [InlineData(
        "<p><b>Kalın</b> &amp; <i>ince</i></p><script>alert(1)</script><ul><li>bir</li><li>iki</li></ul>",
        "Kalın & ince\n• bir\n• iki"
    )]
    [InlineData("&lt;p&gt;Me&#351;e&lt;/p&gt;", "Meşe")]
    [InlineData("Me&amp;#351;e<br/>Ceviz <style>a{}", "Meşe\nCeviz")]
    [InlineData("< 5 mm & > 2 mm", "< 5 mm & > 2 mm")]
    [InlineData("Meşe <açık>\n\n  Ceviz", "Meşe <açık>\n\n  Ceviz")]
    public void A_text_for_web_pages_is_read_as_words(string sent, string read)
    {
        Assert.Equal(
            read,
            RecordJson.Read<Venmora.Backend.Catalogue.Product>(new JObject { ["Description"] = sent }.ToString())!.Description
        );
        // What people have typed means what it says.
        Assert.Equal(sent, RecordJson.Read<RoomDesignDTO>(new JObject { ["Description"] = sent }.ToString())!.Description);
    }

    [Fact]
    public void Marks_without_end_are_read_in_no_time()
    {
        // The processor's time: on a busy machine the clock runs on.
        var before = Environment.CpuUsage.TotalTime;
        foreach (var mark in (string[])["<script>", "<!--", "<p ", "&amp", "<li> ", "  "])
            RecordJson.Read<Venmora.Backend.Catalogue.Product>(
                new JObject { ["Description"] = "<b>" + string.Concat(Enumerable.Repeat(mark, 200_000)) }.ToString()
            );
        // The limit covers the six texts together. A search that starts again at each mark would
        // take about 200,000 times 200,000 steps and go far past it. CpuUsage counts the whole
        // process, so tests running in parallel add to it.
        Assert.InRange((Environment.CpuUsage.TotalTime - before).TotalSeconds, 0, 10);
    }

    /// <summary>
    /// In a single record, an unreadable value for a required number is an error, and the message
    /// has to name the member.
    /// </summary>
    [Fact]
    public void A_value_that_fits_in_no_way_is_reported_with_its_place()
    {
        var error = Assert.ThrowsAny<JsonException>(() => RecordJson.Read<RoomWallDTO>("""{"WallId":"north"}"""));
        Assert.Contains("WallId", error.Message);
    }

    /// <summary>
    /// Where one of the first two numbers exceeds 12, it is the day; "02.12.2026" is read day
    /// first. The offset in the /Date form does not move the moment. Day 0 stands for a value
    /// naming no possible day, such as 31 February, which gives the default date and leaves
    /// ProjectName readable.
    /// </summary>
    [Theory]
    [InlineData("\"2026-12-26T14:05:00\"", 26, 14)]
    [InlineData("\"26.12.2026\"", 26, 0)]
    [InlineData("\"26.12.2026 14:05\"", 26, 14)]
    [InlineData("\"٢٦.١٢.٢٠٢٦ 14.05\"", 26, 14)]
    [InlineData("\"26/12/2026 2:05 PM\"", 26, 14)]
    [InlineData("\"12/26/2026 14:05:00\"", 26, 14)]
    [InlineData("\"02.12.2026\"", 2, 0)]
    [InlineData("20261226", 26, 0)]
    [InlineData("\"20261226\"", 26, 0)]
    [InlineData("1798293900", 26, 14)]
    [InlineData("1798293900000", 26, 14)]
    [InlineData("\"/Date(1798293900000+0300)/\"", 26, 14)]
    [InlineData("\"dün\"", 0, 0)]
    [InlineData("\"31.02.2026\"", 0, 0)]
    [InlineData("7", 0, 0)]
    [InlineData("12.5", 0, 0)]
    [InlineData("{\"$date\":1}", 0, 0)]
    [InlineData("\"\"", 0, 0)]
    public void A_date_is_read_in_any_form_that_says_which_day_it_is(string written, int day, int hour)
    {
        var project = RecordJson.Read<ProjectSummary>($$"""{"CreateDate":{{written}},"ProjectName":"Ev"}""")!;
        // The time since 1970 is the same everywhere, and the hour is not.
        var shift = written.Contains("17982939") ? TimeZoneInfo.Local.GetUtcOffset(new DateTime(2026, 12, 26)).Hours : 0;
        // The minutes are taken off the value read, so 14:05 is compared as 14:00. The forms
        // counted from 1970 come out in local time: at UTC+3 the expected hour is 17.
        Assert.Equal(
            ("Ev", day == 0 ? default : new DateTime(2026, 12, day, hour, 0, 0).AddHours(shift)),
            (project.ProjectName, project.CreateDate.AddMinutes(-project.CreateDate.Minute))
        );
        // StartDate keeps just the day, so the expected value is midnight whatever hour was
        // written.
        Assert.Equal(
            day == 0 ? default : new DateTime(2026, 12, day),
            RecordJson.Read<Venmora.Backend.Tasks.Task>($$"""{"StartDate":{{written}}}""")!.StartDate
        );
    }

    /// <summary>
    /// An unreadable price or title costs that member, but an unreadable Id costs the row, as does
    /// an element that is no object. Null means that reading must throw: for text that is cut off,
    /// for something other than a list, and for a list in which no element could be read. An empty
    /// list is a valid answer.
    /// </summary>
    [Theory]
    [InlineData(
        """[{"Id":1,"Price":"Fiyat sorunuz"},{"Id":2,"Title":{"tr":"Ad"}},{"Id":"x"},"x",7,[],{"Id":3,"ProductTextures":{}}]""",
        new[] { 1, 2, 3 }
    )]
    [InlineData("""[{"Id":1,"Price":3.4028234663852886e38,"Title":"Ad"},{"Id":1e40},{"Id":2}]""", new[] { 1, 2 })]
    [InlineData("""[{"Id":{"a":[1]}},{"Id":1}]""", new[] { 1 })]
    [InlineData("""[{"Id":1},{"Id":""", null)]
    [InlineData("""["a","b"]""", null)]
    [InlineData("""{"Id":1}""", null)]
    [InlineData("<html>", null)]
    [InlineData("[]", new int[0])]
    public void What_cannot_be_read_in_an_answer_does_not_cost_the_rest(string answer, int[]? found)
    {
        int[] Ids() =>
            [
                .. RecordJson
                    .ReadMember<List<Venmora.Backend.Catalogue.Product>>($$"""{"Result":{{answer}}}""", "Result")!
                    .Select(product => product.Id),
            ];
        if (found is null)
            Assert.ThrowsAny<JsonException>(Ids);
        else
            Assert.Equal(found, Ids());
    }

    /// <summary>
    /// In a sales record an unreadable price costs the whole row, while an unreadable weight costs
    /// just the weight. If no row is left, reading throws, so "no readable price" is not taken for
    /// "no products".
    /// </summary>
    [Fact]
    public void A_price_that_cannot_be_read_is_not_nothing()
    {
        Assert.Equal(
            [2],
            RecordJson
                .ReadAnswer<List<Venmora.Backend.Sales.Product>>(
                    """[{"Id":1,"Price":"Fiyat sorunuz"},{"Id":2,"Price":"1.250,00","Weight":"beş yıl"}]"""
                )!
                .Select(product => product.Id)
        );
        Assert.ThrowsAny<JsonException>(() =>
            RecordJson.ReadAnswer<List<Venmora.Backend.Sales.Product>>("""[{"Id":1,"Price":"Fiyat sorunuz"}]""")
        );
        Assert.Equal(
            12.5,
            RecordJson
                .ReadAnswer<List<Venmora.Backend.Sales.GetProductPropertySelectionList>>(
                    """[{"PropertyId":1,"PriceCalcualtionValue":"Fiyat sorunuz"},{"PropertyId":1,"PriceCalcualtionValue":"12,50"}]"""
                )!
                .Single()
                .PriceCalcualtionValue
        );
    }

    /// <summary>
    /// A bad wall costs its room, and a bad product or product list costs its design. A room that
    /// stays therefore has fewer designs, but none with parts missing.
    /// </summary>
    [Theory]
    [InlineData("""{"Id":1,"CustomerRoomWalls":[{"WallId":1,"PositionX":"north"}]}""")]
    [InlineData("""{"Id":1,"RoomDesigns":[{"Id":5,"CustomerRoomProducts":[{"Id":2,"PositionX":"north"}]},{"Id":6}]}""")]
    [InlineData("""{"Id":1,"RoomDesigns":[{"Id":5,"CustomerRoomProducts":{"Id":2}},{"Id":6}]}""")]
    public void Half_a_room_is_never_read_as_a_whole_one(string room)
    {
        var rooms = RecordJson.ReadAnswer<List<CustomerRoomDTO>>($$"""[{{room}},{"Id":2}]""")!;
        Assert.Equal(2, rooms[^1].Id);
        // In the first case room 1 is gone and the slice is empty, which Assert.All accepts. In
        // the others room 1 remains with design 6 alone.
        Assert.All(rooms[..^1], left => Assert.Equal([6], left.RoomDesigns!.Select(design => design.Id)));
        // A project whose only room cannot be read is not one without rooms.
        if (rooms.Count == 1)
            Assert.ThrowsAny<JsonException>(() => RecordJson.ReadAnswer<Project>($$"""{"CustomerRooms":[{{room}}]}"""));
    }

    [Fact]
    public void A_design_comes_back_as_it_was_written()
    {
        // The milliseconds and floats such as 269.99997 show whether writing rounds anything away.
        var design = new RoomDesignDTO
        {
            Id = 3,
            Title = "Salon",
            CreateDate = new DateTime(2024, 1, 2, 3, 4, 5, 678),
            RoomDesignImages =
            [
                new()
                {
                    Notes = "R3D",
                    PositionX = 0.1f,
                    RotateY = 269.99997f,
                },
            ],
            CustomerRoomProducts =
            [
                new()
                {
                    ProductCode = "K1",
                    PositionX = -3000,
                    Quantity = 2,
                    Price = 99.95m,
                    CustomerRoomProductSelections = [new() { SelectionId = 22, SelectionText = "Sağ" }],
                },
            ],
        };
        var json = design.ToJSON();
        // Compared as trees, so that the order of members has no say.
        Assert.Equal(Tree(json), Tree(RecordJson.Read<RoomDesignDTO>(json)!.ToJSON()), JToken.DeepEquals);
        // ExtendedPrice is not set above; it follows from 2 times 99.95.
        Assert.Contains("\"ExtendedPrice\":199.9", json);
    }

    static JObject Tree(string json) => RecordJson.Read<JObject>(json)!;

    /// <summary>
    /// Sorts the outermost members by ordinal order, independent of culture. Nested objects keep
    /// the order in which they were written.
    /// </summary>
    static string Sorted(string json) =>
        new JObject(Tree(json).Properties().OrderBy(member => member.Name, StringComparer.Ordinal)).ToString(Formatting.None);
}
