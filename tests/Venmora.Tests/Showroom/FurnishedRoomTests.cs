using System.Numerics;
using Engine;
using Venmora.Designer;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Showroom;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Showroom;

public sealed class FurnishedRoomTests(DemoServer demo) : IClassFixture<DemoServer>, IDisposable
{
    const string Plan = """
        [{"code": "test", "height": 2.6, "corners": [[0, 0], [0, 4], [5, 4], [5, 0]], "floor": "boya_pamuk", "ceiling": "boya_pamuk",
          "walls": [{"material": "boya_pamuk"}, {"material": "boya_keten"}, {"material": "boya_pamuk"}, {"material": "boya_pamuk"}],
          "products": [
            {"code": "pencere_cift_140", "x": 2, "z": 4, "yaw": 180, "y": 0.9, "wall": 1},
            {"code": "gone", "x": 2, "z": 2, "yaw": 0},
            {"code": "bar_taburesi", "x": 4, "z": 1, "yaw": 90}],
          "camera": {"position": [1, 1.6, 0.5], "target": [2, 1, 3.5], "fieldOfView": 55}}]
        """;

    readonly string folder = Directory.CreateTempSubdirectory("room").FullName;
    readonly World world = new();

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public async Task A_room_is_built_and_furnished_from_its_plan()
    {
        var room = FurnishedRoom.ReadAll(Plan).Single();
        _ = new PackageLoader(folder, PackageTypes.Make());

        world.OpenScene("room", () => FurnishedRoomScene.Make(room, demo.Server.Address + "/Bundles/Android"));
        world.Frame(World.StepLength);
        var furnisher = world.Find("SceneObjects")!.Need<RoomFurnisher>();
        for (var i = 0; i < 3000 && !furnisher.Finished; i++)
        {
            await Task.Delay(10);
            world.Frame(World.StepLength);
        }
        Assert.True(furnisher.Finished);

        var wall = furnisher.Inside.GetWallByIndex(1);
        Assert.Equal("boya_keten", wall.Need<MeshRenderer>().SharedMaterials[0].Name);
        // Seen from the room, the wall's left end is the corner at x = 0.
        var opening = Assert.Single(wall.Need<BuiltWall>().Openings);
        Assert.Equal((1.3f, 0.9f, 1.4f, 1.3f), (MathF.Round(opening.Left, 3), opening.Bottom, opening.Width, opening.Height));
        Assert.Empty(furnisher.Inside.GetWallByIndex(0).Need<BuiltWall>().Openings);

        var stool = world.Find("bar_taburesi")!;
        Assert.True(Vector3.Distance(new(7.5f, -3, -5), stool.Position) < 1e-3f, $"{stool.Position}");
        Assert.True(Vector3.Distance(Vector3.UnitX, stool.Forward) < 1e-3f);
        var window = world.Find("pencere_cift_140")!;
        Assert.True(Vector3.Distance(Vector3.UnitZ, window.Forward) < 1e-3f);
        Assert.True(window.Get<OnWall>()!.rendering && Camera.Main!.ShowsOutside);
        // The sun shines into the room.
        Assert.True(world.Find("Sun")!.Forward is { Y: < 0, Z: < -0.5f });
    }
}
