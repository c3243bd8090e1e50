/*
 * Checks when the basic designer lays out a room of its own. Each case opens a designer with a
 * prepared session, lets 30 frames pass and measures the room with SizeOf. A saved room must stay
 * as it is, a showcase must stay without one, and otherwise a room of 4 by 4 appears.
 */
using Venmora.Backend;
using Venmora.RoomPlan;
using Venmora.Tests.Designer;

namespace Venmora.Tests.Browsing;

public class ProjectManagementTests
{
    static CustomerRoomDTO Room()
    {
        var room = new CustomerRoomDTO { CustomerRoomWalls = [] };
        // Corners in order round a room of 3 by 2. DisplayOrder is the count before adding, so it
        // runs from 0 to 3.
        foreach (var (x, z) in new[] { (0f, 0f), (0f, 2f), (3f, 2f), (3f, 0f) })
        {
            var wall = new RoomWallDTO { Height = 2600, DisplayOrder = room.CustomerRoomWalls.Count };
            wall.MapPosition(x, 0, z);
            room.CustomerRoomWalls.Add(wall);
        }
        return room;
    }

    /// <summary>
    /// Width and depth of the box round all corners. Without corners it gives (0, 0), since Max and
    /// Min would throw on an empty list.
    /// </summary>
    static (double, double) SizeOf(OpenDesigner designer)
    {
        var corners = designer.Room.Corners;
        return corners.Count == 0
            ? (0, 0)
            : (
                Math.Round(corners.Max(at => at.X) - corners.Min(at => at.X), 2),
                Math.Round(corners.Max(at => at.Z) - corners.Min(at => at.Z), 2)
            );
    }

    [Fact]
    public void The_basic_designer_begins_with_a_square_room_only_where_there_is_none()
    {
        using (var saved = new OpenDesigner(session => (session.isPro, session.SelectedRoom) = (false, Room())))
        {
            saved.Frames(30);
            Assert.False(saved.World.Find<BasicProController>("SCRIPTS")!.roomCreatePanel_Basic.ShownInTree);
            Assert.Equal((3, 2), SizeOf(saved));
        }
        using (var showcase = new OpenDesigner(session => (session.isPro, session.ShowCase) = (false, true)))
        {
            showcase.Frames(30);
            Assert.Equal((0, 0), SizeOf(showcase));
        }
        using var empty = new OpenDesigner(session => session.isPro = false);
        empty.Frames(30);
        Assert.Equal((4, 4), SizeOf(empty));
    }
}
