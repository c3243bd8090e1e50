/*
 * Drives the designer as a user would and checks what happens to placed products: size, height,
 * angle, mirroring, groups, hiding, doors and undo. Each test opens its own user session on the
 * shared demo server and disposes of it at the end. Tests either call the tools directly or queue
 * input events in the world, and then let frames run, since the effect of queued input is read
 * only after that. The product placed last is the selected one, so many tests act on it without
 * selecting it first. Positions are in metres, while typed values and dimensions are in
 * centimetres.
 */
using System.Numerics;
using Engine;
using Venmora.Designer;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Designer;

/// <summary>Somebody sets sizes and heights, groups, hides and opens products in a room of 6 × 4 m.</summary>
public sealed class ProductToolsTests(DemoServer demo) : IClassFixture<DemoServer>
{
    static ObjectFunctionalities ToolsOf(FurnishingTests.Furnisher user) => user.World.Find<ObjectFunctionalities>("SCRIPTS")!;

    /// <summary>Types into a field of the lower bar, as somebody does.</summary>
    static void Enter(FurnishingTests.Furnisher user, string field, string text)
    {
        // A frame runs before the search, so that the bar is looked up as it is after the last
        // action.
        user.Visitor.Frames(1);
        // The panel must exist exactly once. Inside it a matching name is not enough: the object
        // also needs a text input below it, and the first such one is taken.
        var input = user
            .World.Find("InGameUI")!
            .Tree()
            .Single(item => item.Name == "howToUsePanel")
            .Tree()
            .First(item => item.Name == field && item.FirstBelow<TextInput>() is not null)
            .FirstBelow<TextInput>()!;
        user.World.Interface.Focus = input.Object;
        // Control and A select the old text, so that the typed text replaces it instead of being
        // added. Control must be let go before typing, or the letters would arrive with it held
        // down.
        user.World.Input.Add(new InputEvent(InputKind.KeyDown) { Key = Key.LeftControl });
        user.Visitor.Press(Key.A);
        user.World.Input.Add(new InputEvent(InputKind.KeyUp) { Key = Key.LeftControl });
        user.Visitor.Type(text);
        // Enter hands the text over; the frames after it let the result reach the product and the
        // messages.
        user.Visitor.Press(Key.Enter);
        user.Visitor.Frames(2);
    }

    /// <summary>
    /// The two numbers are only a direction for the ray, as their length is lost in normalizing:
    /// (0, 2) looks along Z and (3, 0) along X.
    /// </summary>
    [Theory]
    [InlineData(0, 2)]
    [InlineData(3, 0)]
    public void A_window_is_as_wide_and_as_high_above_the_floor_as_somebody_types(float x, float z)
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var window = user.Place(Article.DoubleWindow, 0, 0);
        // On the wall behind, or on the one at the side.
        window.Need<OnWall>().Move(new Ray(user.Room.Object.PointToWorld(new(0, 1.5f, 0)), Vector3.Normalize(new(x, 0, z))));
        Enter(user, "Width", "120");
        Enter(user, "AboveFloor", "95,5");
        var record = window.Need<OnWall>();
        // Reads the opening anew at each call, after two frames in which the wall can follow the
        // record. It also fails if the wall has more than one opening, such as an old one left
        // behind.
        WallOpening Hole()
        {
            user.Visitor.Frames(2);
            return Assert.Single(user.Room.PlaceOf(record)!.Value.Wall.Openings);
        }
        // 120 cm become 1.2 m, and "95,5" with a decimal comma becomes 0.955 m. The height of 1.3
        // m was not typed and must stay. Rounding removes the noise of float arithmetic.
        Assert.Equal((1.2f, 0.955f, 1.3f), (MathF.Round(Hole().Width, 4), MathF.Round(Hole().Bottom, 4), MathF.Round(Hole().Height, 4)));
        Assert.Equal(new Vector3(120, 130, 13), record.Dimensions);
        // The first two distances are skipped; the next one is the typed 95.5 cm, shown in whole
        // centimetres.
        Assert.Equal(["96 cm", "54 cm"], user.WallDistances.Skip(2));

        // A quarter turn: its width now goes up, and a new one is still its width.
        user.Gui.Hand.Turn(45);
        user.Gui.Hand.Turn(45);
        Enter(user, "Width", "100");
        // After the quarter turn the opening's sides are swapped: the window's height of 130 cm
        // lies across, and its new width of 100 cm goes up.
        Assert.Equal((1.3f, 1), (MathF.Round(Hole().Width, 4), MathF.Round(Hole().Height, 4)));

        // Zero, a negative number, a word and a width beyond the room are each refused with a
        // message, and the opening must keep its size.
        foreach (
            var (text, why) in ((string, string)[])[("0", "0'dan büyük"), ("-20", "0'dan büyük"), ("geniş", "Bir sayı"), ("900", "yer yok")]
        )
        {
            Enter(user, "Width", text);
            Assert.True(user.Visitor.Sees(why), text);
            Assert.Equal((1.3f, 1), (MathF.Round(Hole().Width, 4), MathF.Round(Hole().Height, 4)));
        }
        // One undo leads from 100 back to 120 although four refused entries came in between, so a
        // refused entry must not add a step to the history.
        user.Gui.Bench.History.Undo();
        Assert.Equal(120, record.Dimensions.X);
    }

    [Fact]
    public void A_product_turns_by_the_typed_angle_where_it_has_room()
    {
        // Less deep than the wardrobe is wide.
        using var user = new FurnishingTests.Furnisher(demo, [new(0, 0, 0), new(6, 0, 0), new(6, 0, 1.8f), new(0, 0, 1.8f)]);
        var (wardrobe, history) = (user.Place(Article.Wardrobe200, 0, 0), user.Gui.Bench.History);
        // Both are noted before anything turns: the whole pose for the undo, the yaw alone for
        // measuring the angle.
        var (stood, faced) = (Pose.Of(wardrobe), wardrobe.WorldAngles.Y);
        user.Visitor.Click("Taşı");
        Enter(user, "Angle", "30");
        Assert.Equal(30, Angles.Difference(faced, wardrobe.WorldAngles.Y), 2);
        history.Undo();
        Assert.Equal(stood, Pose.Of(wardrobe));
        // "90°" is refused for want of room and not as a bad number, so the degree sign is
        // accepted in the text.
        foreach (var (text, why) in ((string, string)[])[("90°", "yer yok"), ("çok", "Bir sayı")])
        {
            Enter(user, "Angle", text);
            Assert.True(user.Visitor.Sees(why), text);
            Assert.Equal(stood, Pose.Of(wardrobe));
        }
    }

    /// <summary>
    /// The same keys have two meanings: with the focus in a text field they act on its letters,
    /// without it they act on the history of the design.
    /// </summary>
    [Fact]
    public void Control_Z_takes_back_letters_while_somebody_types_and_the_step_once_it_is_done()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var wardrobe = user.Place(Article.Wardrobe200, 0, 0);
        var faced = wardrobe.WorldAngles.Y;
        user.Visitor.Click("Taşı");
        Enter(user, "Angle", "30");
        // Nothing that was done goes back while there are letters to take back.
        user.World.Interface.Focus = user.World.All<TextInput>().Single(field => field.Object.Name == "Angle").Object;
        user.Visitor.Type("45");
        // The field has the focus here, so the wardrobe must keep its 30 degrees.
        TakeBack();
        Assert.Equal(30, Angles.Difference(faced, wardrobe.WorldAngles.Y), 2);
        // Giving up the focus ends the typing. The next undo leads straight to 0 degrees; had
        // leaving the field added a step of its own, the wardrobe would still stand at 30.
        user.World.Interface.Focus = null;
        user.Visitor.Frames(2);
        TakeBack();
        Assert.Equal(0, Angles.Difference(faced, wardrobe.WorldAngles.Y), 2);

        // Control is sent as separate down and up events around the Z, so that it is held while Z
        // is pressed.
        void TakeBack()
        {
            user.World.Input.Add(new InputEvent(InputKind.KeyDown) { Key = Key.LeftControl });
            user.Visitor.Press(Key.Z);
            user.World.Input.Add(new InputEvent(InputKind.KeyUp) { Key = Key.LeftControl });
            user.Visitor.Frames(2);
        }
    }

    [Fact]
    public void A_mirrored_window_stays_mirrored_and_its_texture_keeps_its_size()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var panel = user.Place(Article.DoubleWindow, 0, 0);
        var part = panel.All<MeshRenderer>().First();
        // The part is marked as having a changed material and gets a picture scale of (2, 3), two
        // different numbers, so that a change along the wrong axis would show.
        part.Object.Add(new MaterialChanged { Changed = true, materialURL = Article.WalnutPanel });
        part.Material = new Material(Article.WalnutPanel)
        {
            Picture = new Texture(1, 1, new byte[4], Article.WalnutPanel),
            PictureScale = new(2, 3),
        };
        user.Gui.Steps.MirrorSelectedObject();
        // The width is set after mirroring, when the scale along X is already negative. Null means
        // that the value was accepted.
        Assert.Null(ToolsOf(user).WidthMode("70"));
        // 70 of 140 cm is a factor of 0.5, and the minus sign of the mirroring has to survive it.
        Assert.Equal((-0.5f, 70), (panel.LocalScale.X, panel.Need<OnWall>().Dimensions.X));
        // Half the width needs half the repeats, 2 × 0.5 = 1, without the minus sign; the scale
        // along the height stays 3.
        Assert.Equal(new Vector2(1, 3), part.Material!.PictureScale);
        user.Gui.Bench.History.Undo();
        Assert.Equal(new Vector2(2, 3), part.Material!.PictureScale);
    }

    [Fact]
    public void The_wheel_makes_a_window_wider_as_one_step()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var (window, history) = (user.Place(Article.DoubleWindow, 0, 0), user.Gui.Bench.History);
        // The wheel also belongs to the camera, so its distance is noted to show that it does not
        // zoom meanwhile.
        var distance = user.Gui.Bench.Orbit.IdealDistance;
        user.Gui.ByWheel.Toggle(false);
        // Three notches, each with frames of its own, so that they arrive as separate changes and
        // still have to end up as one step.
        for (var i = 0; i < 3; i++)
        {
            user.World.Input.Add(new InputEvent(InputKind.Wheel) { Position = user.OnScreen(0, 0, 0), Wheel = new(0, 1) });
            user.Visitor.Frames(2);
        }
        var wider = window.Need<OnWall>().Dimensions.X;
        Assert.True(wider > 140 && user.Visitor.Sees($"{wider:0} cm"), $"{wider} cm");
        Assert.Equal(distance, user.Gui.Bench.Orbit.IdealDistance);
        // In the middle of it: what was done so far is the step that is taken back.
        history.Undo();
        // The undo also ends the wheel mode, and the width is back at 140 cm at once, not one
        // notch narrower.
        Assert.Equal((140, false), (window.Need<OnWall>().Dimensions.X, user.Gui.ByWheel.On));
        history.Redo();
        Assert.Equal(wider, window.Need<OnWall>().Dimensions.X);
        // The first undo takes back the widening as a whole, the second the placing. A room
        // without products shows that the notches left no further steps.
        history.Undo();
        history.Undo();
        Assert.Empty(user.Products);
    }

    [Fact]
    public void What_the_wheel_has_done_stays_with_its_product()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        // The sofa is placed last, so it is the selected product when the wheel mode starts.
        var (chair, sofa) = (user.Place(Article.Armchair, 1, 0), user.Place(Article.Sofa, -1, 0));
        var width = ProductSize.Of(chair).X;
        user.Gui.ByWheel.Toggle(false);
        user.Visitor.Frames(2);
        // Turned meanwhile, it would turn back in the end.
        Assert.Null(user.World.Find("ObjectTools"));
        // The sofa is scaled directly, in place of a turn of the wheel.
        ProductSize.Scale(sofa, new Vector3(0.9f, 1, 1));
        // Selecting another product ends the mode. The sofa must keep its factor of 0.9, and the
        // chair must not take over any of it.
        user.Touch.Select(chair);
        Assert.Equal((false, width, 0.9f), (user.Gui.ByWheel.On, ProductSize.Of(chair).X, MathF.Round(sofa.LocalScale.X, 3)));
    }

    /// <summary>
    /// Steps are typed as text in centimetres. Too long a step must not carry the chair through a
    /// product or a wall, and the directions follow the camera.
    /// </summary>
    [Fact]
    public void Steps_end_at_walls_and_products()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var tools = ToolsOf(user);
        var cabinet = user.Place(Article.BedsideTable, 1, 0);
        // Placed after the cabinet, so the chair is what the tools move.
        var chair = user.Place(Article.Armchair, 0, 0);
        tools.DegisimMiktari = "12";
        tools.Forward();
        Assert.Equal(0.12f, chair.LocalPosition.Z, 4);
        tools.Back();
        // 300 cm would lead past the cabinet at 1 m and, forwards, past the wall 2 m from the
        // middle.
        tools.DegisimMiktari = "300";
        tools.Right();
        Assert.True(chair.LocalPosition.X < cabinet.LocalPosition.X, $"{chair.LocalPosition}");
        tools.Forward();
        Assert.True(Standing.IsInside(chair, user.Room));
        // From the other side of the room, left is where the user sees it.
        user.Gui.Bench.Orbit.IdealYaw += 180;
        // The camera moves towards its new yaw over many frames, and the steps depend on where it
        // looks from, so it gets time to arrive.
        user.Visitor.Frames(200);
        // Compared on the screen and not in the room, because left for the user is now the other
        // way along X.
        var before = Camera.Main!.WorldToScreen(chair.Position).X;
        // An empty amount must still move the chair, while a word is answered with something other
        // than null.
        tools.DegisimMiktari = "";
        tools.Left();
        Assert.True(Camera.Main!.WorldToScreen(chair.Position).X < before);
        tools.DegisimMiktari = "beş";
        Assert.NotNull(tools.Left());
    }

    [Fact]
    public void A_table_with_six_chairs_is_moved_turned_and_mirrored_as_one()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var tools = ToolsOf(user);
        // The table has index 0. The chairs follow with x in the outer loop and z in the inner
        // one: 1 is (-1.2, -1), 2 is (-1.2, 1), 3 is (0, -1).
        SceneObject[] things =
        [
            user.Place(Article.RoundTable, 0, 0),
            .. from x in (float[])[-1.2f, 0, 1.2f] from z in (float[])[-1, 1] select user.Place(Article.Chair, x, z),
        ];
        // One chair is turned, because mirrored positions alone would not show whether the facing
        // is mirrored too.
        things[1].Turn(new Vector3(0, 30, 0));
        var apart = things.Select(thing => thing.LocalPosition - things[0].LocalPosition).ToArray();
        user.Gui.Group.Toggle();
        // The last chair is left out: placed last, it is selected already and so belongs to the
        // group. Clicking the other six makes seven.
        foreach (var thing in things[..^1])
            user.Click(user.OnScreen(thing));
        Assert.Equal(7, tools.Grouped.Count);

        // Mirroring flips the offsets from the table along X, so a chair at -1.2 goes to 1.2.
        // Chair 1, turned by 30 degrees, then has to stand at -30 compared with the unturned chair
        // 2.
        user.Gui.Steps.MirrorSelectedObject();
        for (var i = 0; i < things.Length; i++)
            AssertNear(apart[i] with { X = -apart[i].X }, things[i].LocalPosition - things[0].LocalPosition);
        AssertNear(
            Vector3.Transform(things[2].Forward, Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(-30))),
            things[1].Forward
        );
        user.Gui.Hand.Turn(45);
        var grip = user.OnScreen(things[3]);
        // Dragging any member moves the group. How far is left open; only the offsets from the
        // table are compared.
        user.Drag(grip, grip + new Vector2(40, 0));
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(45));
        for (var i = 0; i < things.Length; i++)
            AssertNear(Vector3.Transform(apart[i] with { X = -apart[i].X }, turn), things[i].LocalPosition - things[0].LocalPosition);

        var seen = things.Select(Pose.Of).ToArray();
        // Escape leaves the group mode and must not take back what was done in it.
        user.Visitor.Press(Key.Escape);
        Assert.False(user.Gui.Group.On);
        Assert.Equal(seen, things.Select(Pose.Of));
        // Three steps, whatever the number of products.
        for (var i = 0; i < 3; i++)
            user.Gui.Bench.History.Undo();
        for (var i = 0; i < things.Length; i++)
            AssertNear(apart[i], things[i].LocalPosition - things[0].LocalPosition);
    }

    [Fact]
    public void A_hand_turns_a_group_to_any_angle_and_its_bar_works_on_all_members()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var (tools, turning) = (ToolsOf(user), user.World.Find<FreeTurning>("SCRIPTS")!);
        var table = user.Place(Article.ExtendingTable, 0, 0);
        var vase = user.Place(Article.JugWithBranches, 2.5f, -1.5f);
        var chair = user.Place(Article.Armchair, 1.5f, 0);
        // The vase is set on the table top: the table's height is given in centimetres, hence the
        // division by 100.
        vase.LocalPosition = new(0.3f, ProductSize.Of(table).Y / 100, 0);
        user.Touch.Select(table);
        user.Gui.Group.Toggle();
        user.Click(user.OnScreen(chair));
        // The bar counts 2 products, the table and the chair. The vase is no member but has to go
        // along, since it stands on the table.
        Assert.True(user.Gui.ProductBar.Object.ShownInTree && user.Visitor.Sees("2 ürün.") && user.Visitor.Sees("Grubu dağıt"));
        Assert.False(tools.PositioningTool.Button.Shown);
        // The members' widths differ, so there is no common number to show, and NaN stands for
        // that.
        Assert.True(float.IsNaN(tools.ValueOf("W")) && user.Visitor.Sees("Boyutları farklı"));

        var (places, yaw) = (new[] { table, vase, chair }.Select(thing => thing.LocalPosition).ToArray(), table.WorldAngles.Y);
        // Begin and End enclose the small turns, which makes them one step for the undo. 34 times
        // 0.5 is 17 degrees.
        turning.Begin();
        for (var i = 0; i < 34; i++)
            turning.By(0.5f);
        Assert.Equal(17, turning.Degrees % 90, 0.1);
        turning.End();
        // Adding 360 before the remainder brings a negative difference into range: -343 becomes
        // 17.
        Assert.Equal(17, (table.WorldAngles.Y - yaw + 360) % 360, 0.1);
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(17));
        AssertNear(Vector3.Transform(places[2] - places[0], turn), chair.LocalPosition - table.LocalPosition);
        AssertNear(Vector3.Transform(places[1] - places[0], turn), vase.LocalPosition - table.LocalPosition);
        user.Gui.Bench.History.Undo();
        foreach (var (thing, place) in new[] { table, vase, chair }.Zip(places))
            AssertNear(place, thing.LocalPosition);
    }

    [Fact]
    public void The_mouse_twists_a_group_and_no_member_is_dragged_through_a_wall()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var (one, other) = (user.Place(Article.Pouf, -1.5f, 0), user.Place(Article.Pouf, 1.5f, 0));
        user.Gui.Group.Toggle();
        user.Click(user.OnScreen(one));
        var grip = user.OnScreen(one);
        // The mouse goes 2.4 m to the right. The other pouf at 1.5 would come to 3.9, behind the
        // wall at 3, so the group has to stop early and keep its 3 m between the two.
        user.Drag(grip, grip + user.OnScreen(0.9f, 0, 0) - user.OnScreen(-1.5f, 0, 0));
        user.Visitor.Frames(20);
        Assert.All([one, other], pouf => Assert.True(Standing.IsInside(pouf, user.Room), $"{pouf.LocalPosition}"));
        AssertNear(new(3, 0, 0), other.LocalPosition - one.LocalPosition);

        // Escape in the middle of a drag: all stand where they stood, and the next drag begins there.
        var (stood, free) = (one.LocalPosition, user.OnScreen(one));
        // Press and moves are sent one by one, because the drag has to be still under way when
        // Escape comes.
        user.World.Input.Add(new InputEvent(InputKind.Press) { Position = free });
        for (var i = 1; i < 10; i++)
        {
            user.World.Input.Add(new InputEvent(InputKind.Move) { Position = free - new Vector2(10 * i, 0) });
            user.Visitor.Frames(2);
        }
        // The pouf's place is taken through the world into the space of the room's parent, so the
        // comparison does not depend on what it hangs under during the drag.
        Assert.True(Vector3.Distance(stood, user.Room.Object.Parent!.PointToLocal(one.Position)) > 0.2f);
        // Escape comes before the release, which then must not put anything down at the pointer.
        user.Visitor.Press(Key.Escape);
        user.World.Input.Add(new InputEvent(InputKind.Release) { Position = free });
        user.Visitor.Frames(2);
        AssertNear(stood, one.LocalPosition);
        user.Drag(free, free - new Vector2(30, 0));
        // How many metres 30 pixels make depends on the view, hence a range and not a number.
        Assert.InRange(stood.X - one.LocalPosition.X, 0.05f, 0.5f);
        AssertNear(new(3, 0, 0), other.LocalPosition - one.LocalPosition);

        // With Control held, the right button turns the group, and the camera's yaw must stay as
        // it was.
        user.World.Input.Add(new InputEvent(InputKind.KeyDown) { Key = Key.LeftControl });
        var (before, yaw) = (one.LocalPosition + other.LocalPosition, user.Gui.Bench.Orbit.IdealYaw);
        user.Drag(user.OnScreen(one), user.OnScreen(one) + new Vector2(60, 0), MouseButton.Right);
        user.World.Input.Add(new InputEvent(InputKind.KeyUp) { Key = Key.LeftControl });
        user.Visitor.Frames(2);
        var way = other.LocalPosition - one.LocalPosition;
        // 60 pixels make 30 degrees. The absolute value of Z leaves open which way it turns; the
        // length shows that the two poufs stay 3 m apart.
        Assert.Equal((30, 3), (MathF.Round(float.RadiansToDegrees(MathF.Atan2(MathF.Abs(way.Z), way.X))), MathF.Round(way.Length(), 3)));
        Assert.Equal(yaw, user.Gui.Bench.Orbit.IdealYaw);
    }

    [Fact]
    public void What_is_let_down_ends_in_nothing_else()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var pouf = user.Place(Article.Pouf, 0, 0);
        user.Visitor.Frames(2);
        // The pouf hangs at 120 cm, so the coffee table finds its place free below it and is not
        // moved aside.
        Assert.Null(user.Gui.Steps.Raise(120));
        var table = user.Place(Article.CoffeeTable, 0, 0);
        Assert.Equal(0, table.LocalPosition.X, 0.01);
        user.Touch.Select(pouf);
        // Going down to 0 would end inside the table. Whatever the call answers, the pouf must not
        // reach into anything afterwards.
        user.Gui.Steps.Raise(0);
        Assert.Null(Standing.Met(pouf));
    }

    [Fact]
    public void Chairs_and_tables_stand_in_each_other_when_products_need_not_stop()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var (table, chair) = (user.Place(Article.RoundTable, 0, 0), user.Place(Article.Chair, 1.5f, 0));
        user.Gui.Settings.Collision.On = false;
        var grip = user.OnScreen(chair);
        // The way is the difference of two floor points on the screen, added to the place where
        // the chair was gripped.
        user.Drag(grip, grip + user.OnScreen(0, 0, 0) - user.OnScreen(1.5f, 0, 0));
        Assert.InRange(chair.LocalPosition.Length(), 0, 0.1f);
        // Switching collision on again does not push the chair away: it stays in the table, and
        // the contact is reported.
        user.Gui.Settings.Collision.On = true;
        Assert.Equal(table, Standing.Met(chair));
    }

    [Fact]
    public void The_tools_stay_under_the_pointer_and_rest_during_a_drag()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var sofa = user.Place(Article.TwoSeatSofa, 0, 0);
        user.Visitor.Frames(3);
        var (bar, ui) = (user.World.All<ObjectTools>().Single().Object, user.World.Interface);
        var (corner, size) = ui.PlaceOf(bar.Child("RotateRight")!);
        // The interface counts Y from the opposite edge of the window than the pointer does, so Y
        // is turned round. Half the size is added to hit the middle of the button.
        var at = new Vector2(corner.X + size.X / 2, user.World.WindowSize.Y - corner.Y - size.Y / 2);
        var front = sofa.Forward;
        // Four clicks at the same point make half a turn, 45 degrees each. If the bar moved along
        // with the turning sofa, later clicks would miss the button.
        for (var i = 0; i < 4; i++)
        {
            user.Click(at);
            user.Visitor.Frames(2);
        }
        AssertNear(-front, sofa.Forward);

        var grip = user.OnScreen(sofa);
        user.World.Input.Add(new InputEvent(InputKind.Press) { Position = grip });
        for (var i = 1; i < 5; i++)
        {
            user.World.Input.Add(new InputEvent(InputKind.Move) { Position = grip + new Vector2(10 * i, 0) });
            user.Visitor.Frames(1);
        }
        // Read while the button is still held; after the release the bar has to be fully visible
        // again.
        Assert.Equal(0, bar.Rect.Opacity);
        user.World.Input.Add(new InputEvent(InputKind.Release) { Position = grip + new Vector2(50, 0) });
        user.Visitor.Frames(2);
        Assert.Equal(1, bar.Rect.Opacity);
    }

    /// <summary>
    /// Compares the distance between the two ends and not each coordinate: 1 mm for places. It
    /// serves for directions of length 1 as well.
    /// </summary>
    static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-3f, $"{actual} instead of {expected}");

    [Fact]
    public void What_is_hidden_stays_in_the_design_and_comes_back_as_it_was()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var (tools, window, cabinet) = (ToolsOf(user), user.Place(Article.DoubleWindow, 0, 0), user.Place(Article.WallCabinet80, 0, 0));
        user.Touch.DeselectObject();
        // One part of the cabinet is hidden beforehand. Showing the cabinet again must not show
        // this part too.
        cabinet.Children[1].Shown = false;
        var inner = cabinet.Children.Select(part => part.Shown).ToArray();
        user.Touch.Select(cabinet);
        user.Gui.Layers.Toggle("4");
        // Layer "4" takes the cabinet and leaves the window. A hidden product must not stay
        // selected.
        Assert.Equal((true, false, false), (window.Shown, cabinet.Shown, user.Touch.IsObjectSelected));
        user.Gui.Layers.Toggle("0");
        // Hidden products are still in the scene. Only objects directly below it are counted, not
        // tagged ones further inside.
        Assert.Equal(2, user.World.Tagged(PlacedProducts.Tag, hiddenToo: true).Count(item => item.Parent?.Tag == "Scene"));
        // The picture on the design's card has it, and the walls.
        var walls = user.Gui.HiddenWalls;
        walls.Toggle();
        (bool, bool, bool) Seen() => (window.Shown, cabinet.Shown, !walls.On);
        // Whole shows everything, calls Seen meanwhile and returns its answer; right after it,
        // everything has to be hidden as before.
        Assert.Equal((true, true, true), new DesignPicture(user.Gui.Bench, walls, user.Gui.Layers).Whole(Seen));
        Assert.Equal((false, false, false), Seen());
        user.Gui.Layers.Toggle("4");
        Assert.Equal((false, true), (window.Shown, cabinet.Shown));
        user.Gui.Layers.ShowAll();
        Assert.True(window.Shown);
        Assert.Equal(inner, cabinet.Children.Select(part => part.Shown));
    }

    [Fact]
    public void From_above_a_window_goes_along_its_wall_where_the_arrow_points()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var window = user.Place(Article.DoubleWindow, 0, 0).Need<OnWall>();
        // The window goes to the side wall at positive X, which runs along Z, so the arrow
        // pointing up on the screen runs along the wall.
        window.Move(new Ray(user.Room.Object.PointToWorld(new(0, 1.5f, 0)), Vector3.UnitX));
        user.Touch.Select(window.Object);
        user.Gui.Views.ShowFromAbove();
        // Puts the camera at its goal at once, so that the step is already judged from above.
        user.Gui.Bench.Orbit.Arrive();
        var stood = window.Object.LocalPosition;
        user.Gui.Steps.Step(0, 0.5f);
        Assert.True(Vector3.Distance(stood + new Vector3(0, 0, 0.5f), window.Object.LocalPosition) < 1e-3f);
    }

    [Fact]
    public void All_doors_of_the_library_open_and_close()
    {
        using var user = new FurnishingTests.Furnisher(demo, [new(0, 0, 0), new(7, 0, 0), new(7, 0, 7), new(0, 0, 7)]);
        // Failures are gathered, so that one run names each product and movement that does
        // nothing.
        List<string> wrong = [];
        var count = 0;
        foreach (
            var node in user.Session.VenmoraObjectLibraryTree.getAllItems().Concat(user.Session.VenmoraOtherObjectLibraryTree.getAllItems())
        )
        {
            var product = user.Place(node.ID!, 0, 0);
            if (product.Get<MovingParts>() is { Movements.Length: > 0 } parts)
            {
                count++;
                foreach (var movement in parts.Movements)
                {
                    var moved = movement.Tracks.Select(track => parts.Parts[track.Part]).ToArray();
                    // Poses are noted before each movement and not once per product, since a
                    // movement starts from where the one before it left the parts.
                    var before = moved.Select(Pose.Of).ToArray();
                    ProductMovements.Play(parts, movement);
                    // In large steps: there are hundreds of them.
                    for (var step = 0; parts.Playing && step < 100; step++)
                        user.World.Frame(0.2);
                    if (moved.Select(Pose.Of).SequenceEqual(before))
                        wrong.Add($"{node.ID}: {movement.Name}");
                }
            }
            // Each product is placed at the same spot, so the last one has to go first.
            user.Gui.Hand.DeleteObject();
            user.Visitor.Frames(1);
        }
        Assert.True(wrong.Count == 0, string.Join("\n", wrong));
        // Without this lower limit the test would also pass if no product had movements at all.
        Assert.True(count >= 46, $"{count} products have doors");
    }
}
