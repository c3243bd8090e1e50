using System.Text.RegularExpressions;
using Venmora.Backend;
using Venmora.Tests.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;

namespace Venmora.Tests.Designer;

/// <summary>The demo's furnished rooms: whoever opens and saves one changes nothing in it.</summary>
public sealed class DemoDesignTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>The first save marks all that stands there as stored, and textures and choices as those of their products.</summary>
    static string Written((CustomerRoomDTO, RoomDesignDTO) saved) => Regex.Replace(SavedRoomTests.Written(saved), "\"(ObjState|IsDirty|ProductId|CustomerRoomProductId)\":[^,]+,", "");

    [Fact]
    public void An_opened_design_is_saved_to_the_last_digit_as_it_was()
    {
        using var user = new Furnisher(demo);
        var list = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        user.Visitor.Until(() => list.Done);
        var seen = new HashSet<string>();
        foreach (var project in list.Result<List<ProjectSummary>>()!)
            foreach (var room in SavingTests.Ask(user, int.Parse(project.Id!)).CustomerRooms!)
                foreach (var design in room.RoomDesigns!.Where(design => seen.Add(design.ImageUrl!)))
                {
                    var stored = (Room: room, Design: design);
                    var before = Written(stored);
                    for (var round = 0; round < 2; round++)
                    {
                        SavedRoomTests.Reopen(user, stored.Room, stored.Design);
                        Assert.NotEmpty(user.Products);
                        stored = SavedRoomTests.Saved(user, stored.Room, stored.Design);
                        Assert.Equal(before, Written(stored));
                    }
                }
        Assert.Equal(12, seen.Count);
    }
}
