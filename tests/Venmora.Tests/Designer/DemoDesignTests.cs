using System.Numerics;
using System.Text.RegularExpressions;
using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.Tests.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;

namespace Venmora.Tests.Designer;

/// <summary>The demo's furnished rooms: whoever opens and saves one changes nothing in it.</summary>
public sealed class DemoDesignTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>The first save marks all that stands there as stored, and textures and choices as those of their products.</summary>
    static string Written((CustomerRoomDTO, RoomDesignDTO) saved) =>
        Regex.Replace(SavedRoomTests.Written(saved), "\"(ObjState|IsDirty|ProductId|CustomerRoomProductId)\":[^,]+,", "");

    [Fact]
    public void An_opened_design_is_saved_to_the_last_digit_as_it_was()
    {
        using var user = new Furnisher(demo);
        var opened = 0;
        foreach (var design in Designs(user))
        {
            opened++;
            var stored = design;
            var before = Written(stored);
            for (var round = 0; round < 2; round++)
            {
                SavedRoomTests.Reopen(user, stored.Room, stored.Design);
                Assert.NotEmpty(user.Products);
                stored = SavedRoomTests.Saved(user, stored.Room, stored.Design);
                Assert.Equal(before, Written(stored));
            }
        }
        Assert.Equal(12, opened);
    }

    [Fact]
    public void A_furnished_room_opens_with_all_its_furniture_large_in_the_picture()
    {
        using var user = new Furnisher(demo);
        var poor = new List<string>();
        foreach (var (room, design) in Designs(user))
        {
            SavedRoomTests.Reopen(user, room, design);
            var (camera, low, high) = (Camera.Main!, new Vector2(float.MaxValue), new Vector2(float.MinValue));
            var view = camera.PixelRect;
            foreach (var product in user.Products.Where(product => product.Get<ObjectProperties>() is not OnWall))
            {
                var shape = product.Need<BoxCollider>();
                for (var corner = 0; corner < 8; corner++)
                {
                    var at = camera.WorldToScreen(
                        product.PointToWorld(
                            shape.Centre + shape.Size * new Vector3((corner & 1) - 0.5f, (corner >> 1 & 1) - 0.5f, (corner >> 2) - 0.5f)
                        )
                    );
                    var place = (new Vector2(at.X, at.Y) - new Vector2(view.X, view.Y)) / new Vector2(view.Z, view.W);
                    (low, high) = (Vector2.Min(low, place), Vector2.Max(high, place));
                }
            }
            var size = high - low;
            if (low.X < 0 || low.Y < 0 || high.X > 1 || high.Y > 1 || Math.Max(size.X, size.Y) < 0.66f)
                poor.Add($"{design.Title ?? room.Description}: from {low} to {high}");
        }
        Assert.True(poor.Count == 0, string.Join("\n", poor));
    }

    static IEnumerable<(CustomerRoomDTO Room, RoomDesignDTO Design)> Designs(Furnisher user)
    {
        var list = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        user.Visitor.Until(() => list.Done);
        var seen = new HashSet<string>();
        foreach (var project in list.Result<List<ProjectSummary>>()!)
        foreach (var room in SavingTests.Ask(user, int.Parse(project.Id!)).CustomerRooms!)
        foreach (var design in room.RoomDesigns!.Where(design => seen.Add(design.ImageUrl!)))
            yield return (room, design);
    }
}
