/*
 * Types lengths into the designer's room templates and checks the corners, walls, area, mode and
 * messages that come of it. xUnit makes a new instance of the class for each test case, so the
 * shared designer field starts fresh and Dispose closes it. Tests that need a session without
 * isPro, a terminal in a shop or a stored room open a second designer, and hand it a callback that
 * changes the session. Lengths are typed in centimetres, while the room's corners are in metres.
 */
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Designer.Measure;

namespace Venmora.Tests.Designer;

public sealed class RoomTemplateTests : IDisposable
{
    readonly OpenDesigner designer = new();
    ScaleChange Templates => designer.Templates;

    public void Dispose() => designer.Dispose();

    /// <summary>
    /// Looks at the room from above: X and Z are kept, and the height Y is dropped.
    /// </summary>
    Vector2[] Corners => [.. designer.Room.Corners.Select(corner => new Vector2(corner.X, corner.Z))];

    /// <summary>
    /// Both decimal marks are read: "350,5" passes, and "99.9" is refused as too small, which it
    /// would not be if the point were skipped and 999 read.
    /// </summary>
    [Theory]
    [InlineData("100", "100", "")]
    [InlineData("350,5", "400", "")]
    [InlineData("99.9", "400", "smaller than 100cm")]
    [InlineData("abc", "400", "enter length")]
    [InlineData("", "400", "enter length")]
    [InlineData("1000000", "400", "larger than")]
    public void A_rectangle_needs_two_lengths(string a, string b, string refused)
    {
        Templates.Rectangle.Type(a, b);
        Templates.ChangeKareOdaPanel();
        Assert.Contains(refused, Templates.Rectangle.Error);
        // In these rows just the first length is ever bad, so the second input must stay unmarked.
        Assert.Equal([refused.Length > 0, false], Templates.Rectangle.Object.All<TextInput>(hiddenToo: true).Select(size => size.Wrong));
        Assert.Equal(refused.Length == 0 ? 4 : 0, designer.Room.Corners.Count);
        // What was typed stays in the input after a refusal as well as after success, and design
        // mode begins only when the room was made.
        Assert.Equal((a, refused.Length == 0), (Templates.Rectangle.Texts[0], designer.Modes.DesignMode));
        Assert.Equal(!designer.Modes.DesignMode, designer.Plan.Object.Shown);
    }

    [Fact]
    public void A_room_is_as_large_when_it_is_opened_again()
    {
        Templates.Rectangle.Type("512,5", "380");
        Templates.ChangeKareOdaPanel();
        // 5.125 m × 3.80 m = 19.475 m², compared without any tolerance.
        Assert.Equal(19.475f, designer.Plan.Area);
        // Rounds the corners to what is stored, so that building the walls again shows whether the
        // area drifts.
        designer.Room.SetCorners([.. designer.Room.Corners.Select(Thousandths.Of)]);
        designer.Plan.UpdateWallsOn3DScene();
        Assert.Equal(19.475f, designer.Plan.Area);
        // Half a millimetre that is not stored counts nowhere.
        designer.Plan.CalculateArea([new(0, 0), new(100.05f, 0), new(100.05f, 9000), new(0, 9000)]);
        // 100.05 cm counts as 100 cm, so 100 × 9000 cm² are 90 m²; with the rest it would be
        // 90.045.
        Assert.Equal(90, designer.Plan.Area);
    }

    [Fact]
    public void The_log_tells_where_the_rooms_corners_are()
    {
        Templates.Rectangle.Type("400", "300");
        Templates.ChangeKareOdaPanel();
        var told = "";
        void Note(string line, Exception? error) => told += line;
        // The event belongs to the Log type and not to this designer, so the handler is taken off
        // again after the save.
        Log.Written += Note;
        designer.Session.Need<RoomRepository>().SaveRoomGeometry();
        Log.Written -= Note;
        Assert.All(designer.Room.Corners, corner => Assert.Contains($"{corner}", told));
        // Assert.All passes on an empty list, so the count makes sure that there were corners to
        // look for.
        Assert.Equal(4, designer.Room.Corners.Count);
    }

    /// <summary>
    /// The first two lengths span the whole room, the third is the foot's width and the fourth the
    /// depth of the notch. With 400, 300, 150 and 120 the foot runs from x = 2 to 0.5, and the
    /// notch ends at z = -1.5 + 1.2 = -0.3. Mirroring changes the side of the foot, but the corners
    /// still start at (-2, 1.5) and run the same way round. A third or fourth length that equals
    /// the whole side leaves no short edge and is refused.
    /// </summary>
    [Theory]
    [InlineData("400", "300", "150", "120", false, "")]
    [InlineData("400", "300", "150", "120", true, "")]
    [InlineData("400", "400", "400", "200", false, "Short edge")]
    [InlineData("400", "400", "200", "400", false, "Short edge")]
    [InlineData("400", "400", "200", "50", false, "smaller than")]
    public void An_L_needs_four_that_fit(string a, string b, string c, string d, bool mirror, string refused)
    {
        Templates.L.Type(a, b, c, d);
        Templates.ChangeLOdaPanel(mirror);
        Assert.Contains(refused, Templates.L.Error);
        if (refused.Length > 0)
            Assert.Empty(Corners);
        else if (mirror)
            Assert.Equal([new(-2, 1.5f), new(2, 1.5f), new(2, -0.3f), new(-0.5f, -0.3f), new(-0.5f, -1.5f), new(-2, -1.5f)], Corners);
        else
            Assert.Equal([new(-2, 1.5f), new(2, 1.5f), new(2, -1.5f), new(0.5f, -1.5f), new(0.5f, -0.3f), new(-2, -0.3f)], Corners);
    }

    /// <summary>
    /// Where a is as long as x there is no notch left, so 300, 300, 300, 100 gives a rectangle with
    /// four corners instead of a refusal.
    /// </summary>
    [Theory]
    [InlineData("300", "300", "300", "100", 4, "")]
    [InlineData("400", "500", "220", "250", 6, "")]
    [InlineData("300", "300", "250", "350", 0, "less than x, y")]
    [InlineData("300", "dört", "250", "200", 0, "Under 100cm")]
    [InlineData("300", "", "250", "200", 0, "Not Available")]
    public void A_template_takes_the_old_rooms_place_in_the_same_scene(string x, string y, string a, string b, int corners, string refused)
    {
        var stage = designer.World.Find("StartScene");
        Templates.OpenPage(l: true);
        Templates.LInstead.Type(x, y, a, b);
        Templates.CreateLRoom();
        Assert.Contains(refused, Templates.warningText);
        Assert.Equal(corners, designer.Room.Corners.Count);
        Assert.Same(stage, designer.World.Find("StartScene"));
        // The inputs are emptied after success and after the other refusals; what was typed stays
        // when a length is missing.
        Assert.Equal(refused.Contains("Available") ? x : "", Templates.LInstead.Texts[0]);
    }

    [Fact]
    public void The_designer_without_free_plans_begins_with_a_square_room()
    {
        using var basic = new OpenDesigner(session => session.isPro = false);
        Assert.Equal([new(-2, 0, 2), new(2, 0, 2), new(2, 0, -2), new(-2, 0, -2)], basic.Room.Corners);
        Assert.True(basic.World.Find("RoomCreatePanelBasic") is not null && basic.Plan.Object.Shown);
        basic.Templates.ChangeLOdaPanel_Basic();
        Assert.Equal(6, basic.Plan.Walls.Count);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_terminal_in_a_shop_begins_in_its_own_room(bool free)
    {
        // The switch is static, so it is set before the terminal opens and set back in the finally
        // block, or later tests would open as terminals too.
        ModuleConfiguration.KIOSK_Mod = true;
        try
        {
            using var terminal = new OpenDesigner(session => session.isPro = free);
            Assert.Equal(
                [new(7, 5), new(2, 5), new(2, 2), new(7, 2)],
                terminal.Room.Corners.Select(corner => new Vector2(corner.X, corner.Z))
            );
            Assert.Equal(
                (free, true, false, !free),
                (
                    terminal.Modes.DesignMode,
                    terminal.Gui.HiddenWalls.On,
                    terminal.Templates.Creation.Object.Shown,
                    terminal.Templates.Basic.Shown
                )
            );
        }
        finally
        {
            ModuleConfiguration.KIOSK_Mod = false;
        }
    }

    [Fact]
    public void A_terminal_in_a_shop_puts_no_room_of_its_own_in_the_place_of_a_stored_one()
    {
        ModuleConfiguration.KIOSK_Mod = true;
        try
        {
            RoomWallDTO[] walls = [new(), new() { PositionX = 4000 }, new() { PositionX = 4000, PositionZ = 3000 }];
            using var terminal = new OpenDesigner(session =>
                session.Select(new(), new() { CustomerRoomWalls = [.. walls] }, new(), local: true)
            );
            // An X of 7 occurs in the terminal's own room and in none of the stored walls.
            Assert.DoesNotContain(terminal.Room.Corners, corner => corner.X == 7);
        }
        finally
        {
            ModuleConfiguration.KIOSK_Mod = false;
        }
    }

    [Fact]
    public void Without_free_plans_the_room_opens_as_soon_as_there_is_one()
    {
        using var basic = new OpenDesigner(session => session.isPro = false);
        basic.Gui.Templates.RectengularPanel.Shown = true;
        basic.Modes._3DButton.On = true;
        Assert.True(basic.Modes.DesignMode && !basic.Templates.RectengularPanel.Shown);
        basic.Modes._2DButton.On = true;
        basic.Plan.StartNew();
        // One wall is no closed room, so the 3D button must be refused and the 2D button come on
        // again.
        basic.Drag(0, 0, 200, 0);
        basic.Modes._3DButton.On = true;
        Assert.Equal((false, true, "Please complete the room drawing."), (basic.Modes.DesignMode, basic.Modes._2DButton.On, basic.Message));
    }

    [Fact]
    public void Without_free_plans_a_drawn_room_has_right_angles_however_it_is_closed()
    {
        using var basic = new OpenDesigner(session => session.isPro = false);
        basic.Plan.StartNew();
        // The last point lies at x = 30, but the corner is expected at x = 0, right below the
        // first one, and the room closes without a click on its start.
        basic.Draw((0, 0), (200, 0), (200, -150), (30, -150));
        Assert.False(basic.Plan.building);
        Assert.Equal([new(0, 0), new(200, 0), new(200, -150), new(0, -150)], basic.Plan.Corners);
        Assert.Equal(basic.Plan.Corners[0], basic.Plan.Walls[^1].nextPoint);
    }
}
