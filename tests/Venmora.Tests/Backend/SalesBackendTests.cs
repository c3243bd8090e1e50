/*
 * Sends project records through the HTTP client to a demo server started for each test, then reads
 * them back to see that nothing was changed on the way. The constructor sets up the data folder
 * and points the addresses at the server, and SignIn must run before project calls because it
 * stores the access token they share. After each save, the locally edited project is compared with
 * a fresh read, with the members the server assigns taken out on both sides.
 */
using Engine;
using Engine.Tests.Net;
using LocalServer;
using Newtonsoft.Json.Linq;
using Venmora.Backend;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Backend;

/// <summary>The records on their way to the local server and back.</summary>
public sealed class SalesBackendTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("venmora-").FullName;
    readonly DemoServer demo = new();

    public SalesBackendTests()
    {
        _ = new DataFolder(folder);
        QVS_URL.Configure(demo.Server.Address, demo.Server.Address);
    }

    public void Dispose()
    {
        // The token is static and would otherwise carry over into the next test.
        QVSConnectionPool.AccessToken = "";
        demo.Dispose();
        TestFolder.Remove(folder);
    }

    /// <summary>
    /// Ends the request and asserts that it reported no error, so a failure shows at the call and
    /// not later as a missing result.
    /// </summary>
    static HttpRequest Finished(HttpRequest request)
    {
        request.Finished();
        Assert.Equal("", request.Error);
        return request;
    }

    static void SignIn()
    {
        var account = Server.DemoAccounts.First(account => account.IsStaff);
        QVSConnectionPool.AccessToken = Finished(QVSConnectionPool.Client.SignIn(account.User, account.Password)).AccessToken()!;
    }

    static Project Read(int id) => Finished(QVSConnectionPool.Client.Get(QVS_URL.GET_PROJECT_BY_ID, $"?Id={id}")).Result<Project>()!;

    [Fact]
    public void A_changed_project_comes_back_as_it_was_sent()
    {
        SignIn();
        var client = QVSConnectionPool.Client;
        // The list serves to find a project that has a designed room. The project itself is then
        // read by id, the same way AssertStored reads it later.
        var designed = Finished(client.Get(QVS_URL.PROJECT_LIST))
            .Result<List<Project>>()!
            .First(project => project.CustomerRooms!.Any(room => room.RoomDesigns!.Count > 0));

        var project = Read(designed.Id);
        var room = project.CustomerRooms!.First(room => room.RoomDesigns!.Count > 0);
        var design = room.RoomDesigns![0];

        room.CustomerRoomWalls![0].MapPosition(-1.25f, 0, 2.5f);
        // The wall's state is JSON inside a JSON string, so its quotes have to survive being
        // escaped a second time.
        room.CustomerRoomWalls[0].ObjectText = RecordJson.WritePlain(
            new ObjectText_RoomWall
            {
                WClrR = "12",
                WClrG = "0",
                WClrB = "255",
            }
        );
        Finished(client.PostJson(QVS_URL.UpdateWalls, room.ToJSON()));

        // Quotes, an ampersand and Turkish letters test the escaping on the way out and back.
        design.Title = "Işıklı \"mutfak\" & salon";
        design.SetArea(16.25f);
        design.CustomerRoomProducts!.Add(PlacedObject("dolap"));
        design.CustomerRoomProducts.Add(PlacedObject("dolap2"));
        // The next save begins with what the server has now.
        design.ModifyNr = Finished(client.PostJson(QVS_URL.EDIT_ROOMDESIGN, design.ToJSON())).Result<RoomDesignDTO>()!.ModifyNr;
        AssertStored(project);

        // Moves one of the objects added before and saves again. Since the whole project is
        // compared, an object lost or doubled by the second save would show.
        design.CustomerRoomProducts[^1].MapPosition(1, -3, 0.5f);
        Finished(client.PostJson(QVS_URL.EDIT_ROOMDESIGN, design.ToJSON()));
        AssertStored(project);
    }

    static void AssertStored(Project project) => Assert.Equal(Comparable(project), Comparable(Read(project.Id)), JToken.DeepEquals);

    /// <summary>
    /// Fills the nested lists too, and the material text contains commas and bars that must come
    /// back untouched.
    /// </summary>
    static DesignObjectDTO PlacedObject(string name) =>
        new()
        {
            ProductCode = name,
            ClientObjectId = name,
            ProductUrl = "mutfak/" + name,
            ProductId = 5,
            Quantity = 2,
            Price = 99.95m,
            RotationY = 270000,
            ObjectText = RecordJson.WritePlain(new tovakDTO { isDoorOpen = true }),
            CustomerRoomProductTextures =
            [
                new() { ElementName = $"Kapak|{name}|", MaterialAddress = "Mese|RGBA(1,000, 0,500, 0,000, 1,000)" },
            ],
            CustomerRoomProductSelections =
            [
                new()
                {
                    CatalogPropertyId = 22,
                    SelectionId = 22,
                    SelectionValue = "1",
                    SelectionText = "Sağ",
                },
            ],
        };

    [Fact]
    public void A_refused_sign_in_gives_no_token()
    {
        // Calls the request's own Finished, because the helper of that name would fail on the
        // error expected here.
        var request = QVSConnectionPool.Client.SignIn("nobody@example.com", "x").Finished();
        Assert.True(request.Failed);
        Assert.Null(request.AccessToken());
    }

    /// <summary>Without what only the server decides: ids, dates with their authors, and pictures.</summary>
    static JToken Comparable(Project project)
    {
        var json = RecordJson.Read<JObject>(project.ToJSON())!;
        // ToList ends the walk through the tree before anything is removed from it. A member
        // inside one already removed still has its parent, so removing it works too.
        foreach (var member in json.Descendants().OfType<JProperty>().Where(member => IsTheServers(member.Name)).ToList())
            member.Remove();
        return json;
    }

    /// <summary>
    /// Names are matched whole and at any depth, so a name added here is no longer compared
    /// anywhere in the project. ProductId, for example, still is.
    /// </summary>
    static bool IsTheServers(string member) =>
        member
            is "Id"
                or "WallId"
                or "RoomDesignId"
                or "CustomerRoomProductId"
                or "CreateDate"
                or "ModifyDate"
                or "ModifyNr"
                or "ModifierId"
                or "RoomDesignImages"
                or "ImageUrl";
}
