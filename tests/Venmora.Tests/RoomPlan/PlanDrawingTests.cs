/*
 * Checks how walls are drawn on the plan with mouse, keyboard and fingers, and how a finished plan
 * is changed. OpenDesigner feeds input to a running designer, and the tests read the result from
 * Plan, in centimetres. A plan stays open, with building set, while each new wall goes on from the
 * end of the last; reaching the first corner closes it. Only then does a drag take hold of walls
 * and corners, and the room can be opened in 3D.
 */
using System.Numerics;
using Engine;
using Venmora.RoomPlan;
using Venmora.Tests.Designer;

namespace Venmora.Tests.RoomPlan;

public sealed class PlanDrawingTests : IDisposable
{
    readonly OpenDesigner designer = new();

    AppBuilder Plan => designer.Plan;

    public void Dispose() => designer.Dispose();

    [Fact]
    public void Walls_begin_on_the_grid_and_then_where_the_last_one_ended()
    {
        // Multiples of 5 towards zero fit the numbers here: -7 becomes -5, 12 becomes 10, 153
        // becomes 150 and -101 becomes -100. The right angle then keeps the first wall at y = 10
        // although the pointer ends at 14.
        designer.Press(-7, 12);
        designer.Move(150, 14);
        designer.Release(153, 14);
        // The press at (300, 300) is far from any corner, but the wall still begins at (150, 10),
        // where the last one ended.
        designer.Press(300, 300);
        designer.Release(160, -101);
        Assert.Equal([new(-5, 10), new(150, 10)], Plan.Walls.Select(wall => wall.position));
        Assert.Equal(new Vector2(150, -100), Plan.Walls[1].nextPoint);
    }

    [Fact]
    public void A_tap_adds_no_wall_but_marks_the_first_corner()
    {
        designer.Click(0, 0);
        Assert.Empty(Plan.Walls);
        designer.Click(200, 0);
        Assert.Equal((Vector2.Zero, new Vector2(200, 0)), (Plan.Walls[0].position, Plan.Walls[0].nextPoint));
        // A second click on the corner just reached would make a wall without length, so nothing
        // is added.
        designer.Click(200, 0);
        Assert.Single(Plan.Walls);
    }

    [Fact]
    public void Whoever_clicks_from_corner_to_corner_sees_the_next_wall()
    {
        designer.Click(0, 0);
        designer.Move(203, 4);
        // Next holds the start, the end and whether this wall would close the plan. Further down,
        // (15, -15) is near enough to the first corner to be drawn to it, even though that wall is
        // slanted.
        Assert.Equal((Vector2.Zero, new Vector2(200, 0), false), Plan.Next);
        designer.Click(203, 4);
        Assert.Equal(new Vector2(200, 0), Plan.Walls[0].nextPoint);
        designer.Click(200, -200);
        designer.Move(15, -15);
        Assert.Equal((new Vector2(200, -200), Vector2.Zero, true), Plan.Next);
    }

    [Fact]
    public void No_wall_leads_back_over_the_last_one()
    {
        designer.Click(0, 0);
        designer.Click(400, 0);
        // From (400, 0) the right angle would lead level back over the only wall. Neither the
        // preview, a click nor a drag gives a wall there, and the refused tries leave the chain
        // intact for the next click.
        designer.Move(10, 5);
        Assert.Null(Plan.Next);
        designer.Click(10, 5);
        designer.Drag(400, 0, 100, 0);
        Assert.Single(Plan.Walls);
        designer.Click(400, -200);
        Assert.Equal(new Vector2(400, -200), Plan.Walls[1].nextPoint);
    }

    [Fact]
    public void A_length_that_is_typed_while_a_wall_follows_the_pointer_is_that_walls()
    {
        designer.Press(0, 0);
        designer.Move(203, 4);
        Type("350");
        // The release still comes at 203, but must not change the wall that Enter has already
        // ended at 350.
        designer.Release(203, 4);
        Assert.Equal(new Vector2(350, 0), Plan.Walls.Single().nextPoint);

        // From corner to corner no button is held.
        designer.Move(352, -90);
        Type("120");
        Assert.Equal([new(350, 0), new(350, -120)], Plan.Walls.Select(wall => wall.nextPoint));

        designer.Move(200, -118);
        // These are Arabic-Indic digits for 240. The pointer lies to the left of (350, -120), so
        // the wall ends at 350 - 240 = 110.
        Type("٢٤٠", frames: 0);
        Assert.Equal(new Vector2(110, -120), Plan.Walls[^1].nextPoint);

        // Sends bare text events to the world, with no field opened first, unlike designer.Type.
        // With no frames between them the digits wait and are all read together in the frames
        // below.
        void Type(string digits, int frames = 1)
        {
            foreach (var digit in digits)
            {
                designer.World.Input.Add(new InputEvent(InputKind.Text) { Text = $"{digit}" });
                designer.Frames(frames);
            }
            // Whoever types fast has all digits in one slow frame.
            designer.Frames(2);
            designer.Key(Key.Enter);
        }
    }

    [Fact]
    public void A_first_corner_that_was_marked_by_mistake_is_given_up()
    {
        designer.Click(0, 0);
        // A drag that begins elsewhere starts its wall there and drops the marked corner, where a
        // click would have drawn a wall from it.
        designer.Drag(100, 100, 300, 100);
        Assert.Equal(new Vector2(100, 100), Plan.Walls[0].position);
        Plan.StartNew();

        designer.Click(0, 0);
        designer.Key(Key.Escape);
        Assert.Null(Plan.Begun);
        // Once the corner is given up, Escape has to be free again for whatever else uses it.
        Assert.False(designer.World.Interface.TakesEscape);

        designer.Click(0, 0);
        Plan.DeleteLastWall();
        Assert.Null(Plan.Begun);
    }

    [Fact]
    public void Letting_go_near_the_first_corner_closes_the_plan_and_measures_it()
    {
        // The area is written in the form of the current culture, so the comma in "12,00 m²"
        // depends on this one.
        using var culture = new Culture("tr-TR");
        var open = designer.Part<Button>("InGameUI", "RoomCreatePanel/PlanPage/Foot/ThreeDButton");
        designer.Drag(0, 0, 400, 0);
        designer.Drag(400, 0, 400, -300);
        designer.Drag(400, -300, 0, -300);
        Assert.False(open.Interactable);
        designer.Press(0, -300);
        designer.Move(10, -20);
        // The pointer is about 22 cm from the first corner, which is near enough: the closing end
        // is the corner itself and not the place of the pointer.
        Assert.Equal(Vector2.Zero, Plan.ClosingAt);
        designer.Release(10, -20);
        Assert.False(Plan.building);
        Assert.True(open.Interactable);
        Assert.Equal([new(0, 0), new(400, 0), new(400, -300), new(0, -300)], Plan.Corners);
        // 400 × 300 cm are 12 m².
        Assert.Equal((12, "12,00 m²"), (designer.Kitchen.odaMetrajValue, designer.Kitchen.odaMetrajText!.Content));

        Plan.DeleteLastWall();
        // Taking the closing wall away opens the plan again; the frame lets the button follow.
        designer.Frames();
        Assert.True(Plan.building);
        Assert.False(open.Interactable);
        Assert.Equal(3, Plan.Walls.Count);
    }

    [Fact]
    public void Control_Z_takes_the_last_wall_back_only_where_that_was_drawn_last()
    {
        designer.Draw((0, 0), (400, 0), (400, -300), (0, -300));
        AssertAsks(true);
        Plan.MoveAcross(Plan.Walls[0], new Vector2(0, 50));
        AssertAsks(false);
        // Going to the room and back to the plan also ends the time in which Control Z applies, as
        // moving a wall does.
        Plan.CreateApp_Basic();
        Plan.EditAppartment();
        AssertAsks(false);

        // Control Z does not delete at once but covers the interface with a question. Escape
        // declines it, so the plan stays as it was for the next check.
        void AssertAsks(bool asks)
        {
            designer.World.Input.Add(new InputEvent(InputKind.KeyDown) { Key = Key.LeftControl });
            designer.Key(Key.Z);
            designer.World.Input.Add(new InputEvent(InputKind.KeyUp) { Key = Key.LeftControl });
            designer.Frames();
            Assert.Equal(asks, designer.World.Interface.IsCovered);
            if (asks)
                designer.Key(Key.Escape);
        }
    }

    [Fact]
    public void The_closing_wall_may_be_slanted_and_right_angles_come_back_after_it()
    {
        Assert.True(Plan.PerpendicularMode);
        designer.Draw((0, 0), (400, 0), (400, -300), (150, -300));
        Assert.False(Plan.building);
        Assert.Equal(new Vector2(150, -300), Plan.Walls[^1].position);
        Assert.True(Plan.PerpendicularMode);
        // The angle lies between the wall before, seen back towards (400, -300), and this one
        // towards (0, 0). For a step of -150 across and 300 along y, that is 180° less atan(300 /
        // 150), or 116.6°.
        Assert.Equal(116.6f, Plan.Walls[3].Angle!.Value, 0.1f);
    }

    [Fact]
    public void Without_free_plans_every_wall_is_level_or_upright()
    {
        // The strokes are those of the test above, but without isPro the slanted closing wall is
        // not allowed.
        designer.Session.isPro = false;
        designer.Draw((0, 0), (400, 0), (400, -300), (150, -300));
        Assert.All(Plan.Walls, wall => Assert.True(wall.position.X == wall.nextPoint.X || wall.position.Y == wall.nextPoint.Y));
    }

    [Fact]
    public void A_wall_comes_level_with_the_first_corner_and_only_once()
    {
        designer.Drag(0, 0, 400, 0);
        designer.Drag(400, 0, 400, -300);
        designer.Press(400, -300);
        designer.Move(3, -290);
        Assert.Equal(new Vector2(0, -300), Plan.currentWall!.nextPoint);
        // The guide joins the wall's end to the first corner, with which it shares x = 0. The next
        // wall runs along that very line, so its ends would be level with the corner all the way
        // and no guide is shown.
        Assert.Equal((new Vector2(0, -300), Vector2.Zero), Plan.Guide);
        designer.Release(3, -290);
        designer.Press(0, -300);
        designer.Move(4, -150);
        Assert.Equal(new Vector2(0, -150), Plan.currentWall!.nextPoint);
        Assert.Null(Plan.Guide);
    }

    /// <summary>
    /// The shorter of the two parts becomes 0. When both are equal, as in (100, 100), the wall goes
    /// along y.
    /// </summary>
    [Theory]
    [InlineData(300, 40, 300, 0)]
    [InlineData(40, 300, 0, 300)]
    [InlineData(100, 100, 0, 100)]
    [InlineData(-90, 20, -90, 0)]
    public void Right_angles_take_the_longer_way(float x, float y, float endX, float endY) =>
        Assert.Equal(new Vector2(endX, endY), Wall.PerpendicularMode(new Vector2(x, y)));

    [Fact]
    public void A_new_length_is_typed_beside_the_wall_that_was_just_drawn()
    {
        designer.Drag(0, 0, 455, 0);
        // The field for the length appears after the wall is drawn, and needs these frames before
        // it can take text.
        designer.Frames(2);
        designer.Type("460,5");
        Assert.Equal(new Vector2(460.5f, 0), Plan.Walls[0].nextPoint);
        // The point keeps the half centimetre, while the label shows whole ones, with 460.5
        // rounded up.
        Assert.Equal("461", Plan.Walls[0].Length);
    }

    [Theory]
    [InlineData("0")]
    [InlineData("1000000")]
    [InlineData("abc")]
    [InlineData("-200")]
    public void A_length_that_cannot_be_is_refused_with_a_reason(string text)
    {
        designer.Drag(0, 0, 455, 0);
        designer.Frames(2);
        designer.Type(text);
        Assert.Equal("455", Plan.Walls[0].Length);
        Assert.Contains("between 5 and 9999 cm", designer.Message);
        // The refusal leaves the old length in place and the field ready, so a good value can be
        // typed straight after it.
        designer.Type("300");
        Assert.Equal("300", Plan.Walls[0].Length);
    }

    [Theory]
    [InlineData(true, 500, -300)]
    [InlineData(false, 400, -300)]
    public void A_typed_length_keeps_right_angles_while_they_are_wanted(bool wanted, float x, float y)
    {
        designer.Draw((0, 0), (400, 0), (400, -300), (0, -300));
        Plan.PerpendicularMode = wanted;
        Assert.True(Plan.Walls[0].SetSize("500"));
        // With right angles the far corner moves along to x = 500 and the plan stays a rectangle.
        // Without them only the wall's own end moves, and the next wall becomes slanted.
        Assert.Equal([new(0, 0), new(500, 0), new(x, y), new(0, -300)], Plan.Corners);
    }

    [Fact]
    public void Lengths_typed_while_the_plan_is_open_are_those_of_the_room()
    {
        // Each wall is drawn 50 cm too short and then typed to its true length. The next one must
        // begin at the corrected end, or the last would not come back to the first corner.
        designer.Drag(0, 0, 350, 0);
        Assert.True(Plan.Walls[0].SetSize("400"));
        designer.Drag(400, 0, 400, -250);
        Assert.True(Plan.Walls[1].SetSize("300"));
        designer.Drag(400, -300, 50, -300);
        Assert.True(Plan.Walls[2].SetSize("400"));
        designer.Drag(0, -300, 0, 0);
        Assert.False(Plan.building);
        Assert.Equal([new(0, 0), new(400, 0), new(400, -300), new(0, -300)], Plan.Corners);
    }

    [Fact]
    public void A_corner_can_lie_close_to_the_first_one()
    {
        // The last three corners lie 40, 50 and 30 cm from the first one. None may be drawn into
        // it, or the plan would close too early and lose the corners after it.
        designer.Draw((0, 0), (0, 300), (400, 300), (400, 0), (40, 0), (40, -30), (0, -30));
        Assert.False(Plan.building);
        Assert.Equal([new(0, 0), new(0, 300), new(400, 300), new(400, 0), new(40, 0), new(40, -30), new(0, -30)], Plan.Corners);
    }

    [Fact]
    public void A_short_last_wall_can_be_drawn()
    {
        designer.Drag(0, 0, 400, 0);
        designer.Drag(400, 0, 400, -300);
        designer.Drag(400, -300, 0, -300);
        designer.Drag(0, -300, 0, -200);
        // From -300, a length of 270 ends at -30. The last wall then runs on in the same line for
        // 30 cm, and the corner between the two is kept.
        Assert.True(Plan.Walls[3].SetSize("270"));
        designer.Drag(0, -30, 0, 0);
        Assert.False(Plan.building);
        Assert.Equal([new(0, 0), new(400, 0), new(400, -300), new(0, -300), new(0, -30)], Plan.Corners);
    }

    [Fact]
    public void A_typed_angle_turns_the_wall_and_keeps_its_length()
    {
        designer.Drag(0, 0, 400, 0);
        designer.Drag(400, 0, 400, -200);
        Assert.True(Plan.Walls[1].SetAngle("135"));
        Assert.Equal((135, "200"), (MathF.Round(Plan.Walls[1].Angle!.Value, 1), Plan.Walls[1].Length));
        // The start (400, 0) stays and 200 cm at 45° are about 141 cm each way, which gives
        // roughly (541, -141).
        Assert.True(Plan.Walls[1].nextPoint is { X: > 540, Y: < -140 });
        Assert.False(Plan.Walls[1].SetAngle("right"));
        // The first wall of an open plan has no wall before it, so there is no angle to measure.
        Assert.False(Plan.Walls[0].Angle.HasValue);
    }

    [Fact]
    public void A_wall_moves_across_itself_and_its_neighbours_stretch()
    {
        designer.Draw((0, 0), (400, 0), (400, -300), (0, -300));
        // Only the 50 cm across the wall count; the 80 cm along it are ignored. The drag further
        // down begins at a corner, which moves freely both ways, again to multiples of 5.
        designer.Drag(400, -100, 450, -180);
        Assert.Equal([new(0, 0), new(450, 0), new(450, -300), new(0, -300)], Plan.Corners);
        Assert.Equal(13.5f, Plan.Area, 0.001f);
        designer.Drag(0, -300, -52, -333);
        Assert.Equal(new Vector2(-50, -330), Plan.Corners[3]);
    }

    [Fact]
    public void A_press_on_a_wall_of_an_open_plan_goes_on_drawing()
    {
        designer.Drag(0, 0, 400, 0);
        // On an open plan this press does not take hold of the wall beneath it. The new wall goes
        // from (400, 0), and as y is the longer way it ends at x = 400.
        designer.Drag(200, 0, 300, -250);
        Assert.Equal([new(400, 0), new(400, -250)], [Plan.Walls[0].nextPoint, Plan.Walls[1].nextPoint]);
        Assert.Null(Plan.Dragged);
    }

    [Fact]
    public void Two_fingers_move_and_zoom_only_while_they_cannot_draw()
    {
        void Fingers(params ReadOnlySpan<(float X, float Y)> places)
        {
            for (var i = 0; i < places.Length; i++)
                designer.World.Input.Add(
                    new InputEvent(InputKind.Touch) { Touch = new Touch(i, new(places[i].X, places[i].Y), default, TouchPhase.Moved) }
                );
            designer.Frames();
        }
        Fingers((500, 400), (600, 400));
        Fingers((480, 400), (640, 400));
        Assert.Equal(1, Plan.View.Scale);
        Plan.SetDrawMode();
        Fingers((460, 400), (680, 400));
        // The fingers are 220 pixels apart after 160, and the scale becomes 1.3 where their ratio
        // would give 1.375.
        Assert.Equal(1.3f, Plan.View.Scale, 0.001f);
        Fingers((100, 400), (1000, 400));
        Assert.Equal(PlanView.Largest, Plan.View.Scale);
        Assert.Empty(Plan.Walls);
    }
}
