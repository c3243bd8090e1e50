/*
 * Drives the project calls of the shared running server, as staff and as a customer: listing,
 * quick creation, copying, deleting and who may do what. The tests share one database, so those
 * that change a project make it themselves first. Some then pick up the newest entry, which is the
 * first in the project list and the last in ListSummary; that works because xUnit runs the tests
 * of one collection one after another.
 */
using Newtonsoft.Json.Linq;

namespace LocalServer.Tests;

[Collection(RunningServer.Name)]
public class ProjectTests(ServerFixture fixture)
{
    Caller Staff => fixture.Staff;

    [Fact]
    public void Every_listed_project_has_its_summary_and_opens_whole()
    {
        // The unusual case and the closing slash still have to reach the list.
        var projects = Staff.Get("/api/projects/LIST/").Result;
        var summaries = Staff.Get("/api/Projects/ListSummary").Result;
        // The newest comes first.
        Assert.Equal(
            summaries.OrderByDescending(summary => (DateTime)summary["CreateDate"]!).Select(summary => (string?)summary["Id"]),
            projects.Select(project => (string?)project["Id"])
        );

        // The last project is the oldest; asked for alone, it must equal its entry in the list
        // down to the last nested value.
        var detail = Staff.Get($"/api/Projects/Detail/Id?Id={projects.Last!["Id"]}").Result;
        Assert.True(JToken.DeepEquals(projects.Last, detail));
    }

    [Fact]
    public void A_quick_project_brings_its_customer_and_address()
    {
        var project = Staff
            .Post(
                "/api/Projects/AddQuick",
                new
                {
                    CustomerName = "Su Nehir Akın",
                    CustomerPhone = "0532",
                    CustomerMail = "su@akin.example",
                    ProjectName = "Kır Evi",
                    Address = "Dere Yolu 3",
                }
            )
            .Result;

        Assert.Equal("Dere Yolu 3", (string?)Staff.Get($"/api/customer/AdressDetail/{project["CustomerAddressId"]}").Result["Address1"]);
        // Asked with capitals although the address was given in lower case, so the search has to
        // ignore case. The last word of the typed name becomes LastName and the rest FirstName.
        var customer = Staff.Get("/api/customer/FindByEmail/?id=SU@akin.example").Result;
        Assert.Equal(
            (project["CustomerId"], "Su Nehir", "Akın"),
            (customer["Id"], (string?)customer["FirstName"], (string?)customer["LastName"])
        );

        // The same customer again, under a name typed for this project.
        var second = Staff
            .Post(
                "/api/Projects/AddQuick",
                new
                {
                    CustomerName = "Akın Ailesi",
                    CustomerMail = "su@akin.example",
                    ProjectName = "Kış Evi",
                }
            )
            .Result;
        // The mail address decides who the customer is; the name typed this time shows in the
        // project's summary and makes no second customer.
        Assert.Equal((string?)project["CustomerId"], (string?)second["CustomerId"]);
        Assert.Equal("Akın Ailesi", (string?)Staff.Get("/api/Projects/ListSummary").Result.Last!["CustomerName"]);
    }

    [Fact]
    public void Somebody_elses_project_is_closed_in_every_way()
    {
        var design = Staff.NewDesign();
        var (project, room) = (design["ProjectId"], design["CustomerRoomId"]);
        // Compared with the same answer at the end, so that a call which is refused but has
        // changed something still shows.
        var before = Staff.Get($"/api/Projects/Detail/Id?Id={project}").Text;

        // The Remove calls and SaveAs change data although they are GET requests, so they need the
        // check as much as the POST calls below.
        foreach (
            var path in new[]
            {
                $"Detail/Id?Id={project}",
                $"RemoveProject/{project}",
                $"RemoveRoom/{room}",
                $"RemoveRoomDesign/{design["Id"]}",
                $"SaveAs/{Staff.Get($"/api/Projects/Detail/Id?Id={project}").Result["ProjectCode"]}",
            }
        )
            fixture.Customer.Get("/api/Projects/" + path).Refused(403);
        fixture.Customer.Post("/api/Projects/AddRoom", new { ProjectId = project, RoomTypeId = 1 }).Refused(403);
        fixture.Customer.Post("/api/Projects/AddRoomDesign", new { CustomerRoomId = room }).Refused(403);
        fixture.Customer.Post("/api/Projects/UpdateRoomDesign", new { Id = design["Id"] }).Refused(403);
        fixture.Customer.Post("/api/Projects/UpdateCustomerRoom", new { Id = room }).Refused(403);
        fixture.Customer.Post("/RoomDesigns/GetRoomDesignList", new { CustomerRoomId = room }).Refused(403);
        fixture.Customer.Post("/api/Projects/AddDesignImage/", new { RoomDesignId = design["Id"] }).Refused(403);
        fixture.Customer.Post("/api/scene/CreateShowCaseFromRoom/", new { RoomDesignId = design["Id"] }).Refused(403);

        Assert.Equal(before, Staff.Get($"/api/Projects/Detail/Id?Id={project}").Text);
    }

    [Fact]
    public void A_customer_sees_the_projects_made_for_him()
    {
        var room = Staff.NewRoom("mert@venmora.example");

        var his = fixture.Customer.Get("/api/Projects/list").Result;

        Assert.Contains((int)room["ProjectId"]!, his.Select(project => (int)project["Id"]!));
        var id = (string?)fixture.Customer.Get("/api/account/current").Result["Id"];
        // Contains above has made sure that the list isn't empty, as All would pass on an empty
        // one.
        Assert.All(his, project => Assert.Equal(id, (string?)project["CustomerId"]));
    }

    [Fact]
    public void A_copy_has_everything_under_ids_of_its_own()
    {
        var design = Staff.NewDesign();
        // A wall and a product are added first, so that the copied tree has a record at each path
        // compared below.
        Staff.Post(
            "/api/Projects/UpdateCustomerRoom",
            new { Id = design["CustomerRoomId"], CustomerRoomWalls = new[] { new { PositionX = 2500 } } }
        );
        design["CustomerRoomProducts"] = new JArray(new JObject { ["ProductCode"] = Article.Sofa, ["ClientObjectId"] = "a" });
        Staff.Post("/api/Projects/UpdateRoomDesign", design);
        var original = Staff.Get($"/api/Projects/Detail/Id?Id={design["ProjectId"]}").Result;

        Staff.Get($"/api/Projects/SaveAs/{original["ProjectCode"]}").Expect();
        // The list begins with the newest project, which is the copy just made.
        var copy = Staff.Get("/api/Projects/list").Result.First!;

        // errorWhenNoMatch matters: a record missing from the copy would otherwise read as null
        // and pass as different.
        foreach (
            var path in new[]
            {
                "Id",
                "ProjectCode",
                "CustomerRooms[0].Id",
                "CustomerRooms[0].CustomerRoomWalls[0].WallId",
                "CustomerRooms[0].RoomDesigns[0].Id",
                "CustomerRooms[0].RoomDesigns[0].CustomerRoomProducts[0].Id",
            }
        )
            Assert.NotEqual(
                (string?)original.SelectToken(path, errorWhenNoMatch: true),
                (string?)copy.SelectToken(path, errorWhenNoMatch: true)
            );
        // The design names its project too, and that reference has to point to the copy.
        Assert.Equal((int?)copy["Id"], (int?)copy.SelectToken("CustomerRooms[0].RoomDesigns[0].ProjectId"));
        Assert.Equal(2500, (int?)copy.SelectToken("CustomerRooms[0].CustomerRoomWalls[0].PositionX"));
    }

    [Fact]
    public void What_staff_have_made_for_a_customer_only_they_delete()
    {
        // This project is made for the customer himself, so he is refused although it is his.
        var design = Staff.NewDesign(Staff.NewRoom(Server.DemoAccounts.First(account => !account.IsStaff).User));
        foreach (
            var path in (string[])
                [$"RemoveProject/{design["ProjectId"]}", $"RemoveRoom/{design["CustomerRoomId"]}", $"RemoveRoomDesign/{design["Id"]}"]
        )
            fixture.Customer.Get("/api/Projects/" + path).Refused(403);
        Staff.Get($"/api/Projects/RemoveProject/{design["ProjectId"]}").Expect();
    }

    [Fact]
    public void A_room_goes_only_when_it_is_empty_and_a_project_with_all_in_it()
    {
        var design = Staff.NewDesign();
        var (project, room) = (design["ProjectId"], design["CustomerRoomId"]);

        // The room is refused while the design is in it, so the order of the next calls matters:
        // design first, then room.
        Staff.Get($"/api/Projects/RemoveRoom/{room}").Refused(409);
        Staff.Get($"/api/Projects/RemoveRoomDesign/{design["Id"]}").Expect();
        Staff.Get($"/api/Projects/RemoveRoom/{room}").Expect();
        Assert.Empty(Staff.Get($"/api/Projects/Detail/Id?Id={project}").Result["CustomerRooms"]!);

        Staff.Get($"/api/Projects/RemoveProject/{project}").Expect();
        Staff.Get($"/api/Projects/Detail/Id?Id={project}").Refused(404);
    }
}
