/*
 * Checks that the demo data fits together: textures named by rooms exist in the texture library,
 * project images can be downloaded, and the customer's favourites appear in the showrooms. Both
 * tests only read, and they join answers of the API with text files from the content routes.
 */
using Newtonsoft.Json.Linq;

namespace LocalServer.Tests;

[Collection(RunningServer.Name)]
public class DemoTests(ServerFixture fixture)
{
    [Fact]
    public void Every_demo_room_can_be_built_and_shown()
    {
        var library = JArray
            .Parse(fixture.Nobody.Get("/Bundles/Android/dokular.txt").Text)
            .Select(node => (string?)node["ObjectURL"])
            .ToHashSet();
        // Other tests add projects to the same server, so only ids up to 24 are taken as the
        // demo's.
        var rooms = fixture
            .Staff.Get("/api/Projects/list")
            .Result.Where(project => (int)project["Id"]! <= 24)
            .SelectMany(project => project["CustomerRooms"]!)
            .ToList();

        // More rooms than the highest id means that some project has several.
        Assert.True(rooms.Count > 24);
        foreach (var room in rooms)
        {
            Assert.True(room["CustomerRoomWalls"]!.Count() >= 4);
            Assert.All(room["CustomerRoomWalls"]!, wall => Assert.Contains((string?)wall["TextureCode"], library));
            Assert.Contains((string?)room["FloorTextureCode"], library);
            // Download throws on a failed request; the length also rules out empty or stunted
            // pictures.
            Assert.All(room["ProjectImages"]!, image => Assert.True(fixture.Nobody.Download((string)image["ImageUrl"]!).Length > 1000));
        }
    }

    [Fact]
    public void The_demo_customer_finds_some_of_his_favourites_in_every_showroom()
    {
        // The inner request finds the customer's own id, which the address of the favourites
        // needs.
        var favourites = fixture
            .Customer.Get($"/api/customer/favorites/{fixture.Customer.Get("/api/account/current").Result["Id"]}")
            .Result.Select(product => (string)product["Code"]!)
            .ToList();
        var showrooms = JArray.Parse(fixture.Nobody.Get("/Bundles/Android/NewImgMapSceneList.txt").Text);

        Assert.Equal(6, favourites.Count);
        // The intersection keeps codes found in both lists, so one shared code per showroom is
        // enough. Only the first entry of ApplicableMaterials is looked at.
        Assert.All(showrooms, showroom =>
            Assert.NotEmpty(showroom["ApplicableMaterials"]![0]!["IncludedMaterials"]!.Select(code => (string)code!).Intersect(favourites))
        );
    }
}
