/*
 * Checks that undo and redo bring a room back as it was: products, what stands on them, sets,
 * walls and ceiling. A test records the room through Picture, SavedRoomTests.Seen or single
 * positions, acts through the user's tools and compares again after Undo or Redo. Walls change
 * either by Push, which moves them in the room, or by new corners followed by
 * UpdateWallsOn3DScene. The number of steps matters as much as the poses, since one step too many
 * or too few shifts what the next Undo reaches.
 */
using System.Numerics;
using Engine;
using LocalServer.Http;
using Venmora.Designer;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Designer;

/// <summary>Somebody works on the products of a room, and takes it back.</summary>
public sealed class HistoryTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>All that can be seen of the room, to a tenth of a millimetre.</summary>
    static string Picture(FurnishingTests.Furnisher user) =>
        string.Join(
            "\n",
            user.World.Tagged(PlacedProducts.Tag)
                .OrderBy(item => item.Name)
                .Select(item =>
                {
                    // Products are sorted by name, so that one which was deleted and brought back
                    // does not change the text merely by its new place in the world's list. The
                    // parent is part of the line, so a product that comes back outside its set is
                    // noticed.
                    var record = item.Need<ObjectProperties>();
                    // The third part of the format is used for whatever rounds to zero. So
                    // -0.00003 becomes "0" and not "-0.0000", and rounding noise around zero does
                    // not make two equal rooms differ.
                    static string Round(Vector3 value) =>
                        $"{value.X:0.0000;-0.0000;0} {value.Y:0.0000;-0.0000;0} {value.Z:0.0000;-0.0000;0}";
                    // Things on a wall also show their opening and their height above the floor,
                    // as these could go wrong while the position is right.
                    var hole = record is OnWall wall ? $" opening {Round(wall.size)}, {wall.GetDistenceToDown()} up" : "";
                    return $"{item.Name} in {item.Parent!.Name}: {Round(item.LocalPosition)}, faces {Round(item.Forward)}, up {Round(item.Up)}, scale {Round(item.LocalScale)}, {record.Dimensions}, {string.Join(",", record.GroupedObjects)}{hole}";
                })
        );

    [Fact]
    public void What_stands_on_a_table_moves_turns_and_comes_back_with_it()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var rug = user.Place(Article.Kilim, 0, 0);
        var table = user.Place(Article.ExtendingTable, 0, 0);
        var vase = user.Place(Article.JugWithBranches, 2, -1);
        vase.LocalPosition = new(0.5f, ProductSize.Of(table).Y / 100, 0.1f);
        // The vase's place as seen from the table. It stays the same as long as both move and turn
        // together, whatever happens to the world position.
        Vector3 Place() => table.PointToLocal(vase.Position);
        var (pictures, place) = (new List<string> { Picture(user) }, Place());
        // Selects the table, takes one step, records the room and checks that the vase has kept
        // its place on the table. Each call must add exactly one step to the history, because the
        // loop below pairs every picture with one Undo.
        void Do(Action step)
        {
            user.Touch.Select(table);
            step();
            pictures.Add(Picture(user));
            Assert.True(Vector3.Distance(place, Place()) < 0.001f, $"{Place()} instead of {place}");
        }
        Do(() => user.World.Find<ObjectFunctionalities>("SCRIPTS")!.Left());
        Do(() => user.Gui.Hand.Turn(-45));
        user.Touch.Select(table);
        user.Gui.Hand.DeleteObject();
        // Without its table the vase comes down to the floor or the kilim, hence the 3 cm of play.
        // The deletion is not put into pictures, as it is taken back at once and must lead to the
        // last picture, vase included.
        Assert.InRange(vase.LocalPosition.Y, 0, 0.03f);
        user.Gui.Bench.History.Undo();
        Assert.Equal(pictures[^1], Picture(user));
        Do(() => user.Drag(user.OnScreen(table), user.OnScreen(table) + new Vector2(60, 20)));
        // Compares before each Undo: pictures[i] is the room after i steps. The start,
        // pictures[0], is compared after the loop.
        for (var i = pictures.Count - 1; i > 0; i--)
        {
            Assert.Equal(pictures[i], Picture(user));
            user.Gui.Bench.History.Undo();
        }
        Assert.Equal(pictures[0], Picture(user));

        // A rug is pulled out from under things.
        vase.LocalPosition = rug.LocalPosition + new Vector3(0, 0.01f, 0.7f);
        var stood = vase.LocalPosition;
        user.Touch.Select(rug);
        user.World.Find<ObjectFunctionalities>("SCRIPTS")!.Left();
        Assert.Equal(stood, vase.LocalPosition);

        // Of two in one place neither bears the other for ever.
        var twin = user.Place(Article.JugWithBranches, -2, 1);
        twin.LocalPosition = stood;
        // The twin is still selected from being placed. Were each of the two taken to stand on the
        // other, moving one could go round in circles; here it simply has to move.
        user.World.Find<ObjectFunctionalities>("SCRIPTS")!.Left();
        Assert.NotEqual(stood, twin.LocalPosition);
    }

    [Fact]
    public void A_new_step_ends_what_could_be_done_again()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var history = user.Gui.Bench.History;
        user.Place(Article.Armchair, 2, 0);
        history.Undo();
        user.Place(Article.Pouf, -1, 0);
        var picture = Picture(user);
        // Placing the pouf has thrown away the undone armchair, so Redo finds nothing and the
        // picture stays as it is.
        history.Redo();
        Assert.Equal(picture, Picture(user));
    }

    [Fact]
    public void Steps_that_count_as_one_are_taken_back_from_the_last_to_the_first()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        user.Touch.Select(user.Place(Article.Pouf, 0, 0));
        var picture = Picture(user);
        // One Undo has to take back both moves, the second one first. Steps that put back the
        // place they began at would otherwise leave the pouf at (0.5, 0), where the second move
        // started, and not at (0, 0).
        user.Gui.Bench.History.AsOne(() =>
        {
            user.Gui.Steps.Step(0.5f, 0);
            user.Gui.Steps.Step(0, 0.5f);
        });
        Assert.NotEqual(picture, Picture(user));
        user.Gui.Bench.History.Undo();
        Assert.Equal(picture, Picture(user));
    }

    [Fact]
    public void What_hangs_keeps_its_lower_edge_when_its_height_changes()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var window = user.Place(Article.DoubleWindow, 0, 0).Need<OnWall>();
        user.Touch.Select(window.Object);
        var (low, height) = (window.GetDistenceToDown(), ProductSize.Of(window.Object).Y);
        // Makes the window 40 cm lower in height. If it shrank about its middle, the lower edge
        // would rise by 20 cm, so the distance to the floor is compared and not the position.
        Assert.Null(user.Gui.Steps.Resize(0, height - 40, 0));
        Assert.Equal(low, window.GetDistenceToDown());
    }

    [Fact]
    public void Forty_mixed_steps_are_taken_back_to_the_empty_room_and_done_again()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var (gui, world) = (user.Gui, user.World);
        var tools = world.Find<ObjectFunctionalities>("SCRIPTS")!;
        List<string> pictures = [Picture(user)];
        var steps = 0;
        // Runs a step, lets it settle and demands that the picture has changed. A step that does
        // nothing would add a picture without a change, and the way back could no longer tell
        // whether Undo had worked. The steps are counted from zero, so pictures[steps] is the room
        // before the next one.
        void Do(Action step)
        {
            step();
            user.Visitor.Frames(3);
            var now = Picture(user);
            Assert.True(now != pictures[^1], $"Step {steps} changed nothing: {user.Message}");
            pictures.Add(now);
            steps++;
        }

        // These are assigned inside lambdas, which the compiler does not count as assigned, so
        // they need a value first.
        SceneObject window = null!,
            cabinet = null!,
            chair = null!,
            table = null!,
            set = null!,
            wardrobe = null!,
            lamp = null!;
        Do(() => window = user.Place(Article.DoubleWindow, 0, 0));
        Do(() => Assert.Null(tools.WidthMode("120")));
        Do(() => Assert.Null(tools.GroundHeightMode("100")));
        Do(() => Assert.Null(tools.HeightMode("110,5")));
        Do(() => tools.Left());
        Do(() => tools.Forward());
        Do(() => cabinet = user.Place(Article.WallCabinet80, 0, 0));
        Do(() => gui.Hand.Turn(45));
        Do(() => tools.Right());
        Do(() => set = user.Place(Article.DiningSet, 0, -0.5f));
        Do(() => gui.Hand.Turn(45));
        Do(() => tools.Left());
        Do(() => wardrobe = user.Place(Article.Wardrobe200, -2.9f, 1));
        Do(() => gui.Steps.MirrorSelectedObject());
        Do(() => tools.Back());
        Do(() => chair = user.Place(Article.Armchair, 2, 0));
        Do(() => gui.Steps.Lean());
        Do(() => gui.Hand.Turn(-45));
        Do(() => tools.Increment());
        Do(() => gui.Hand.DeleteObject());
        Do(() => chair = user.Place(Article.Armchair, 2, 0.5f));
        Do(() => table = user.Place(Article.BedsideTable, 2, -1.5f));
        Do(() => Assert.Null(tools.GroundHeightMode("20")));
        // A group, mirrored, turned and moved as one.
        Do(() =>
        {
            // Opening the group and clicking the chair may not enter the history; mirroring the
            // two is the one step of this Do.
            gui.Group.Toggle();
            user.Click(user.OnScreen(chair));
            Assert.Equal(2, tools.Grouped.Count);
            gui.Steps.MirrorSelectedObject();
        });
        Do(() => gui.Hand.Turn(45));
        Do(() => tools.Left());
        Do(() => user.Drag(user.OnScreen(chair), user.OnScreen(chair) + new Vector2(-40, 0)));
        // Closing the group and dropping the selection stay outside Do, as they are no steps. If
        // they entered the history, all later pictures would be off by one on the way back.
        gui.Group.Toggle();
        user.Touch.DeselectObject();
        // A member of the set, and then all of it.
        gui.Hand.LockUnlockSetObjects();
        Do(() => gui.Hand.DeleteObject(set.Children.First(member => member.Name.StartsWith("sandalye"))));
        Do(() => gui.Hand.DeleteObject(set.Children.First(member => member.Name.StartsWith("sandalye"))));
        Do(() => gui.Hand.DeleteObject(set));
        Do(() => gui.Hand.DeleteObject(window));
        user.Touch.Select(cabinet);
        Do(() => tools.Left());
        Do(() => tools.Left());
        Do(() => tools.Back());
        user.Touch.Select(wardrobe);
        Do(() => tools.Forward());
        Do(() => gui.Hand.DeleteObject());
        Do(() => lamp = user.Place(Article.ThreeMoonsPendant, 0, 0));
        Do(() => tools.Right());
        Do(() => gui.Hand.Turn(45));
        Do(() => gui.Hand.DeleteObject());
        // There are exactly forty calls of Do above, so whoever removes one has to add another.
        Assert.True(steps >= 40, $"{steps} steps");

        // The server is not asked for anything.
        demo.Server.Faults.Add(new Fault("/", FaultKind.Fails));
        // Goes from the last step to the first. pictures[i] is the room before step i, so after
        // the first Undo of forty steps it is pictures[39] that must match.
        for (var i = steps - 1; i >= 0; i--)
        {
            gui.Bench.History.Undo();
            user.Visitor.Frames(2);
            Assert.True(pictures[i] == Picture(user), $"After taking back step {i}:\n{Picture(user)}\n\ninstead of\n{pictures[i]}");
        }
        Assert.Empty(user.Products);
        Assert.False(gui.Bench.History.CanUndo);
        // Redo counts the other way: after i repeated steps the room must match pictures[i].
        for (var i = 1; i <= steps; i++)
        {
            gui.Bench.History.Redo();
            user.Visitor.Frames(2);
            Assert.True(pictures[i] == Picture(user), $"After doing step {i} again:\n{Picture(user)}\n\ninstead of\n{pictures[i]}");
        }
        demo.Server.Faults.Clear();
    }

    [Fact]
    public void Empty_paper_becomes_a_room_and_the_old_one_comes_back()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var (plan, history) = (user.Gui.Bench.Plan, user.Gui.Bench.History);
        user.Place(Article.Sofa, 0, 1);
        var window = user.Place(Article.DoubleWindow, 0, 0);
        var paper = new Material("leaves");
        user.Room.GetWallByIndex(2).Need<MeshRenderer>().SharedMaterials = [paper];
        // Copied into an array of its own, so that the comparison after Undo does not depend on
        // what becomes of the room's own list.
        Vector3[] old = [.. user.Room.Corners];
        plan.StartNew();
        user.Visitor.Frames(20);
        // The paper is still empty, so there is no room to save, and the user is asked to finish
        // the drawing.
        user.Gui.Saving.Save();
        Assert.Contains("çizimini tamamlayın", user.Message);
        plan.Apartment.SetCorners([new(0, 0, 0), new(3, 0, 0), new(3, 0, 4), new(0, 0, 4)]);
        plan.UpdateWallsOn3DScene();
        user.Visitor.Frames(20);
        Assert.Equal(4, user.Room.walls3D!.Length);
        Assert.Single(user.Products);
        // A single Undo brings back the corners, the window on its wall and the material of wall
        // 2, although the walls were built anew in between.
        history.Undo();
        Assert.Equal(old, user.Room.Corners);
        Assert.NotNull(user.Room.PlaceOf(window.Need<OnWall>()));
        Assert.Equal(paper, user.Room.GetWallByIndex(2).Need<MeshRenderer>().SharedMaterials[0]);
    }

    [Theory]
    [InlineData("keys")]
    [InlineData("switch")]
    [InlineData("way out")]
    public void Whoever_thinks_better_of_a_new_plan_has_the_old_room_as_it_was(string way)
    {
        using var user = new FurnishingTests.Furnisher(demo);
        user.Place(Article.Sofa, 0, 1);
        user.Place(Article.DoubleWindow, 0, 0);
        user.Touch.DeselectObject();
        Surfaces.Paint(user.Room.GetWallByIndex(2), Colour.Hex(0x0780FF));
        user.Visitor.Frames(2);
        // The number of steps is kept beside the look of the room. Giving up a plan may neither
        // add a step nor use one up, and Ctrl+Z must not take back the placed window instead.
        var (seen, steps) = (SavedRoomTests.Seen(user), user.Gui.Bench.History.Done.Count());
        user.World.All<TopBar>().Single().ToPlan.On = true;
        user.Visitor.Frames(2);
        user.Gui.Templates.BackToRoomCreate();
        // The height is changed as well, so that bringing back the corners alone is not enough.
        user.Gui.Room.height = 3.5f;
        user.Visitor.Frames(20);
        if (way == "switch")
            user.World.All<TopBar>().Single().ToRoom.On = true;
        else if (way == "way out")
            user.Gui.Saving.Save(close: true);
        else
        {
            user.World.Input.Add(new InputEvent(InputKind.KeyDown) { Key = Key.LeftControl });
            user.Visitor.Press(Key.Z);
        }
        user.Visitor.Frames(20);
        // The pattern asks for both: drawing has ended and the plan has its four walls again.
        Assert.True(user.Gui.Bench.Plan is { building: false, Walls.Count: 4 });
        SavedRoomTests.AssertSame(seen, SavedRoomTests.Seen(user));
        Assert.Equal(steps, user.Gui.Bench.History.Done.Count());
    }

    [Fact]
    public void A_hand_brings_a_wall_back_to_where_it_stood_and_lets_it_go()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        Vector3[] stood = [.. user.Room.Corners];
        user.Gui.WallMoving.Toggle();
        user.Visitor.Frames(2);
        var grip = user.OnScreen(0, 2.2f, 2);
        user.Do(InputKind.Press, grip);
        user.Do(InputKind.Move, grip + new Vector2(0, -60));
        Assert.NotEqual(stood, user.Room.Corners);
        // The pointer returns to within a few pixels of where it took the wall. The corners must
        // then be exactly the old ones, with no small remainder that would count as a change.
        user.Do(InputKind.Move, grip + new Vector2(2, 3));
        Assert.Equal(stood, user.Room.Corners);
        user.Do(InputKind.Release, grip + new Vector2(2, 3));
        // In a slow frame the pointer is elsewhere and pressed at once.
        var floor = user.OnScreen(0, 0, 0);
        // The move is queued but no frame runs before the press, so both arrive together. The
        // press must be judged by the new place on the floor; judged by the old one, it would take
        // hold of the wall again.
        user.World.Input.Add(new InputEvent(InputKind.Move) { Position = floor });
        user.Do(InputKind.Press, floor);
        user.Do(InputKind.Move, floor + new Vector2(0, -60));
        Assert.Equal(stood, user.Room.Corners);
    }

    [Fact]
    public void Several_plans_are_taken_back_wherever_on_the_paper_they_were_drawn()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var (plan, history) = (user.Gui.Bench.Plan, user.Gui.Bench.History);
        // Draws a rectangle 4 m deep that begins at a chosen x on the paper. The room is the same
        // wherever it is drawn; the width alone makes it another one.
        void Draw(float from, float width)
        {
            plan.StartNew();
            user.Visitor.Frames(20);
            plan.Apartment.SetCorners([new(from, 0, 0), new(from + width, 0, 0), new(from + width, 0, 4), new(from, 0, 4)]);
            plan.UpdateWallsOn3DScene();
            user.Visitor.Frames(20);
        }
        // Nothing else has been done in the room.
        Draw(0, 8);
        // With no earlier step to lean on, Undo must still know the first room, which is 6 m wide.
        history.Undo();
        Assert.Equal(6, user.Room.Corners[1].X - user.Room.Corners[0].X, 3);
        user.Place(Article.Sofa, 0, 1.5f);
        user.Touch.DeselectObject();
        user.Visitor.Frames(2);
        var (seen, steps) = (SavedRoomTests.Seen(user), history.Done.Count());
        Draw(0, 5);
        user.Place(Article.DoubleWindow, 0, 0);
        // The same room at another place is no step, and loses nothing.
        Surfaces.Paint(user.Room.GetWallByIndex(2), Colour.Hex(0x0780FF));
        // Same width and depth, 10 m further along the paper. So the count below is two, for the 5
        // m plan and the window, and the painted wall keeps its colour.
        Draw(10, 5);
        Assert.Equal(Colour.Hex(0x0780FF), user.Room.GetWallByIndex(2).Get<MaterialChanged>()?.Paint);
        Assert.Equal((2, steps + 2), (user.Products.Length, history.Done.Count()));
        foreach (var product in user.Products)
            user.Gui.Hand.DeleteObject(product);
        Draw(0, 7);
        // Two deletions and the 7 m plan make five steps in all.
        Assert.Equal(steps + 5, history.Done.Count());
        while (history.Done.Count() > steps)
            history.Undo();
        user.Visitor.Frames(20);
        SavedRoomTests.AssertSame(seen, SavedRoomTests.Seen(user));
    }

    [Fact]
    public void A_lamp_stays_below_the_ceiling_however_it_grows_or_leans_or_the_ceiling_comes_down()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var lamp = user.Place(Article.ThreeMoonsPendant, 0, 0);
        user.Touch.Select(lamp);
        // The gap between the ceiling and the top of the lamp, in world units. The room's height
        // is in metres and is multiplied by 5 to match Bounds.
        float Below() => user.Room.Object.Position.Y + user.Room.height * 5 - lamp.Need<BoxCollider>().Bounds.Max.Y;
        var hung = Below();
        Assert.Null(user.Gui.Steps.Resize(0, 60, 0));
        // The lamp has to grow downwards: growing about its middle or from its lower end would
        // close part of the gap.
        Assert.Equal(hung, Below(), 3);
        user.Gui.Steps.Lean();
        Assert.Equal(hung, Below(), 3);
        // Raising must stop short of the ceiling, with more than 0.2 world units left, which is 4
        // cm.
        Assert.Null(user.Gui.Steps.Raise(150));
        Assert.True(Below() > 0.2f, $"{Below()}");
        for (var turns = 0; turns < 3; turns++)
        {
            user.Gui.Steps.Lean();
            Assert.True(Below() > 0, $"{Below()} after {turns}");
        }
        user.Room.height = 2;
        user.Gui.Bench.Plan.UpdateWallsOn3DScene();
        // At 2 m the ceiling comes down onto the lamp and pushes it along until the two just
        // touch. One Undo then lifts the ceiling and the lamp together.
        Assert.Equal(0, Below(), 3);
        user.Gui.Bench.History.Undo();
        Assert.True(Below() > 0, $"{Below()}");
    }

    [Fact]
    public void What_fell_with_a_wall_cabinet_comes_back_when_the_new_plan_is_taken_back()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var (plan, history) = (user.Gui.Bench.Plan, user.Gui.Bench.History);
        var (cabinet, vase) = (user.Place(Article.WallCabinet80, 0, 0), user.Place(Article.JugWithBranches, 0, -1));
        // The middle of the cabinet is just a starting point; PutOnto settles the vase on it, and
        // the height is read after that.
        vase.Position = cabinet.Need<BoxCollider>().Middle;
        Standing.PutOnto(vase, cabinet);
        var stood = vase.LocalPosition;
        plan.StartNew();
        plan.Apartment.SetCorners([new(0, 0, 0), new(5, 0, 0), new(5, 0, 5), new(0, 0, 5)]);
        plan.UpdateWallsOn3DScene();
        user.Visitor.Frames(20);
        var fallen = vase.LocalPosition;
        // The new plan takes away the wall and with it the vase's support. A drop of more than a
        // metre shows that it really fell and did not just shift with the room.
        Assert.True(fallen.Y < stood.Y - 1, $"{fallen} {stood}");
        history.Undo();
        Near(stood, vase.LocalPosition);
        // The fall belongs to the same step as the plan, so Redo must repeat it and end at the
        // same spot.
        history.Redo();
        Near(fallen, vase.LocalPosition);
    }

    [Fact]
    public void Who_walks_where_a_taken_back_wall_leaves_no_room_looks_into_the_room_again()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var chair = user.Place(Article.Armchair, -2, 1);
        user.Touch.DeselectObject();
        // The chair's place on the screen stands for the whole camera: if the view returns, the
        // chair is at the same pixel again.
        var seen = Camera.Main!.WorldToScreen(chair.Position);
        // Pushes the rightmost wall 4 m outwards. Undo brings it back while somebody is walking in
        // the added space, so walking has to end and the camera has to return.
        Push(user, user.Room.walls3D!.MaxBy(wall => wall.Position.X)!, 400);
        user.Gui.Walking.Toggle();
        user.Visitor.Frames(60);
        user.Gui.Bench.History.Undo();
        user.Visitor.Frames(200);
        Assert.False(user.Gui.Walking.On);
        Assert.True(
            Vector3.Distance(seen, Camera.Main!.WorldToScreen(chair.Position)) < 0.5f,
            $"{seen} {Camera.Main.WorldToScreen(chair.Position)}"
        );
    }

    [Fact]
    public void A_window_goes_with_its_wall_however_little_this_is_moved()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var window = user.Place(Article.DoubleWindow, 0, 0).Need<OnWall>();
        var stood = window.Object.Position;
        Push(user, user.Room.PlaceOf(window)!.Value.Wall.Object, 1);
        // One centimetre is 0.05 world units, so a window that stayed behind would miss the limit
        // of 0.001 by far.
        Assert.True(Vector3.Distance(user.Room.PlaceOf(window)!.Value.Point, window.Object.Position) < 1e-3f);
        user.Gui.Bench.History.Undo();
        Assert.True(Vector3.Distance(stood, window.Object.Position) < 1e-3f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_hidden_window_stays_on_its_wall(bool byHand)
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var window = user.Place(Article.DoubleWindow, 0, 0).Need<OnWall>();
        // Hides the window's layer before the wall moves. Both ways of moving walls must still
        // take along what cannot be seen.
        user.Gui.Layers.Toggle("0");
        if (byHand)
            Push(user, user.Room.PlaceOf(window)!.Value.Wall.Object, 80);
        else
        {
            user.Room.SetCorners([new(0, 0, 0), new(6, 0, 0), new(6, 0, 4.8f), new(0, 0, 4.8f)]);
            user.Gui.Bench.Plan.UpdateWallsOn3DScene();
        }
        Assert.NotNull(user.Room.PlaceOf(window));
    }

    /// <param name="next">A second wall that is moved before both are let go; as far as the first one, if nothing else is said.</param>
    internal static void Push(
        FurnishingTests.Furnisher user,
        SceneObject wall,
        float centimetres,
        SceneObject? next = null,
        float? nextBy = null
    )
    {
        // Turns wall moving on, lets a hand take and push one or two walls, and turns it off
        // again, which lets them go. Two walls pushed between the toggles make one step. A
        // positive distance makes the room larger, a negative one smaller. The frames give the
        // products time to follow.
        user.Gui.WallMoving.Toggle();
        var hand = user.World.Find("Main Camera")!.Add(new WallMovementMainCamera { Room = user.Room });
        hand.Take(wall, wall.Position);
        hand.Push(centimetres);
        if (next is not null)
        {
            hand.Take(next, next.Position);
            hand.Push(nextBy ?? centimetres);
        }
        user.Gui.WallMoving.Toggle();
        user.Visitor.Frames(20);
    }

    [Fact]
    public void What_has_its_back_to_a_wall_goes_with_it_and_the_rest_is_seen_where_it_was()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var (chair, sofa) = (user.Place(Article.Armchair, 1, -0.5f), user.Place(Article.Sofa, 0, 1.5f));
        user.Touch.DeselectObject();
        // Turns the view a little and waits until the camera has come to rest, so that the screen
        // position read below no longer changes by itself.
        user.Gui.Bench.Orbit.IdealYaw += 10;
        user.Visitor.Frames(200);
        // Looked up anew at every call, because the walls may have been replaced since the last
        // step. Opposite finds the wall whose direction is most contrary to this one.
        SceneObject Wall() => user.Room.walls3D!.MinBy(wall => Vector3.Distance(wall.Position, sofa.Position))!;
        SceneObject Opposite() => user.Room.walls3D!.MinBy(wall => Vector3.Dot(wall.Forward, Wall().Forward))!;
        // Distance at right angles to the wall, so sliding along it would not count.
        float Apart() => Math.Abs(Vector3.Dot(sofa.Position - Wall().Position, Wall().Forward));
        var (apart, seen) = (Apart(), Camera.Main!.WorldToScreen(chair.Position));
        // After each step the sofa must be as far from its wall as before, and the chair within
        // half a pixel of where it was seen. The room's middle moves with the walls, so the camera
        // has to make up for that.
        void Check(Action step)
        {
            step();
            user.Visitor.Frames(20);
            Assert.Equal(apart, Apart(), 0.01f);
            Assert.True(Vector3.Distance(seen, Camera.Main!.WorldToScreen(chair.Position)) < 0.5f);
        }
        Check(() => Push(user, Wall(), 80));
        Check(() => Push(user, Wall(), -120));
        // Moved as far as each other, they have not moved on the whole.
        Check(() => Push(user, Wall(), 60, Opposite()));
        Check(() => Push(user, Wall(), 50, Opposite(), 30));
        // Four times for the four pushes, each checked, and one Redo to see that the way forward
        // holds as well.
        Check(user.Gui.Bench.History.Undo);
        Check(user.Gui.Bench.History.Undo);
        Check(user.Gui.Bench.History.Undo);
        Check(user.Gui.Bench.History.Undo);
        Check(user.Gui.Bench.History.Redo);
    }

    /// <summary>No corner is left where it was, and still it is no other room.</summary>
    [Theory]
    [InlineData(60, 60)]
    [InlineData(60, -60)]
    [InlineData(40, -30)]
    [InlineData(-50, 80)]
    public void Opposite_walls_that_are_moved_on_the_plan_take_their_furniture_along(int by, int oppositeBy)
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var (sofa, window) = (user.Place(Article.Sofa, 0, 1.5f), user.Place(Article.DoubleWindow, 0, 0));
        user.Touch.DeselectObject();
        user.Visitor.Frames(2);
        var wall = user.Room.walls3D!.MinBy(wall => Vector3.Distance(wall.Position, sofa.Position))!;
        // The names of the walls are their indexes. The index is kept and not the object, so that
        // the wall can be found again after the plan has been rebuilt.
        var (behind, hung) = (int.Parse(wall.Name), int.Parse(user.Room.PlaceOf(window.Need<OnWall>())!.Value.Wall.Object.Name));
        float Apart() => Vector3.Dot(sofa.Position - user.Room.GetWallByIndex(behind).Position, user.Room.GetWallByIndex(behind).Forward);
        var (apart, seen) = (Apart(), SavedRoomTests.Seen(user));

        user.Visitor.Click("Plan");
        var plan = user.Gui.Bench.Plan;
        // In a room of four walls the opposite one is two further on, counted round: for wall 3 it
        // is (3 + 2) % 4 = 1.
        foreach (var (i, way) in (ReadOnlySpan<(int, int)>)[(behind, by), ((behind + 2) % 4, oppositeBy)])
        {
            var (from, to) = (plan.Walls[i].position, plan.Walls[i].nextPoint);
            // Swapping the differences and turning one sign gives a direction at right angles to
            // the wall: from (0, 0) to (4, 0) it is (0, -4). Scale and the wanted distance then
            // set how far the wall goes along it.
            plan.MoveAcross(plan.Walls[i], from + new Vector2(to.Y - from.Y, from.X - to.X) / plan.Walls[i].Scale * way);
        }
        user.Visitor.Click("3B");
        user.Visitor.Frames(20);
        Assert.Equal(apart, Apart(), 0.01f);
        Assert.Equal($"{hung}", user.Room.PlaceOf(window.Need<OnWall>())?.Wall.Object.Name);
        // As far as each other they leave the room as it was, and that is no step.
        if (by != -oppositeBy)
            user.Gui.Bench.History.Undo();
        user.Visitor.Frames(20);
        SavedRoomTests.AssertSame(seen, SavedRoomTests.Seen(user));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Furniture_is_where_it_was_when_a_wall_comes_back(bool inTheSameHand)
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var sofa = user.Place(Article.Sofa, 0, 1.5f);
        var stood = sofa.LocalPosition;
        var wall = user.Room.walls3D!.MinBy(wall => Vector3.Distance(wall.Position, sofa.Position))!;
        user.Gui.WallMoving.Toggle();
        var hand = user.World.Find("Main Camera")!.Add(new WallMovementMainCamera { Room = user.Room });
        hand.Take(wall, wall.Position);
        // Pushes the wall 75 cm inwards, so the sofa has to give way before the wall returns.
        hand.Push(-75);
        user.Visitor.Frames(20);
        if (inTheSameHand)
        {
            // Pushed back before it was let go, the wall has gone nowhere in the end, and the sofa
            // must return without any Undo.
            hand.Push(75);
            user.Gui.WallMoving.Toggle();
        }
        else
        {
            // Whoever saves or takes a step back lets the wall go first.
            user.Gui.Saving.Save();
            Assert.False(user.Gui.WallMoving.On);
            // The smaller room is a finished state by now, so the sofa has to be properly inside
            // it and not just on its way.
            Assert.True(Standing.IsInside(sofa, user.Room));
            user.Gui.Bench.History.Undo();
        }
        user.Visitor.Frames(20);
        Assert.Equal(0, Vector3.Distance(stood, sofa.LocalPosition), 0.01);
    }

    /// <summary>Its drawers stay in their wardrobe, and nothing moves by itself when the wall is back.</summary>
    [Fact]
    public void A_set_that_was_taken_apart_goes_with_a_moved_wall_as_a_whole()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var set = user.Place(Article.DressingSet, 0, 1.5f);
        user.Gui.Hand.LockUnlockSetObjects();
        user.Visitor.Frames(2);
        var (seen, members) = (SavedRoomTests.Seen(user), set.Children.Select(Pose.Of).ToArray());
        // The room is made 3.5 m deep, half a metre less than before. The set has to move as one:
        // its members' poses must be exactly what they were.
        user.Gui.Bench.Plan.Apartment.SetCorners([new(0, 0, 0), new(6, 0, 0), new(6, 0, 3.5f), new(0, 0, 3.5f)]);
        user.Gui.Bench.Plan.UpdateWallsOn3DScene();
        user.Visitor.Frames(20);
        Assert.Equal(members, set.Children.Select(Pose.Of));
        Assert.DoesNotContain(set.Children, part => part.Tag == PlacedProducts.Tag && !Standing.IsInside(part, user.Room));
        user.Gui.Bench.History.Undo();
        user.Visitor.Frames(20);
        SavedRoomTests.AssertSame(seen, SavedRoomTests.Seen(user));
    }

    [Fact]
    public void A_set_that_was_taken_apart_looks_for_a_new_place_as_a_whole()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var set = user.Place(Article.DiningSet, 0, 0);
        user.Gui.Hand.LockUnlockSetObjects();
        user.Visitor.Frames(2);
        var seen = SavedRoomTests.Seen(user);
        var members = set.Children.Where(part => part.Tag == PlacedProducts.Tag).ToArray();
        // With a depth of 1.6 m the opened set has no place, and the user is asked where it should
        // go.
        user.Gui.Bench.Plan.Apartment.SetCorners([new(0, 0, 0), new(6, 0, 0), new(6, 0, 1.6f), new(0, 0, 1.6f)]);
        user.Gui.Bench.Plan.UpdateWallsOn3DScene();
        user.Visitor.Frames(20);
        Assert.True(user.Visitor.Sees("yeni planda yeri yok"));
        for (var x = -3f; x <= 3; x += 0.5f)
        {
            user.Do(InputKind.Move, user.OnScreen(x, 0, x / 4));
            user.Visitor.Frames(3);
            // Wherever the pointer is, the set is either out of the world or has all its members
            // inside the room. A set that fits with some of its chairs is no answer.
            Assert.True(set.World is null || members.All(member => Standing.IsInside(member, user.Room)));
        }
        user.Gui.Bench.History.Undo();
        user.Visitor.Frames(20);
        SavedRoomTests.AssertSame(seen, SavedRoomTests.Seen(user));
        // The collider of an opened set is off, since its members are picked one by one. Coming
        // back must not turn it on again.
        Assert.False(set.Need<BoxCollider>().Enabled);
    }

    [Fact]
    public void A_member_is_back_at_its_place_also_when_its_set_comes_back_after_it()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var (set, bench) = (user.Place(Article.DiningSet, -1.5f, 0), user.Gui.Bench);
        user.Gui.Hand.LockUnlockSetObjects();
        user.Visitor.Frames(2);
        var chair = set.Children.First(part => part.Tag == PlacedProducts.Tag);
        // Moves a product directly and reports the pose it had, which makes a step without any
        // tool correcting the place.
        void Move(SceneObject product, float x)
        {
            var stood = Pose.Of(product);
            product.Position = product.Position with { X = x };
            bench.Products.TellMoved(product, stood);
        }
        Move(chair, 5);
        // The set carries the chair along, and the second move brings the chair back to 5. Undo
        // puts the chair where the set had carried it and then moves the set, which has to bring
        // the chair to 5 again.
        bench.History.AsOne(() =>
        {
            Move(set, 7.5f);
            Move(chair, 5);
        });
        var seen = chair.Position;
        bench.History.Undo();
        Assert.True(Vector3.Distance(seen, chair.Position) < 0.01f, $"{seen} {chair.Position}");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_stands_on_turned_furniture_does_not_reach_into_the_wall(bool inGroup)
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var (table, vase) = (user.Place(Article.BedsideTable, 0, 1.6f), user.Place(Article.JugWithBranches, 0, 0));
        // Makes the vase a metre wide, much larger than its table, so that a quarter turn near the
        // wall can push part of it outside.
        ProductSize.Set(vase, 100, 0, 0);
        vase.Position = table.Position with { Y = table.Need<BoxCollider>().Bounds.Max.Y };
        // Makes sure that the vase is inside before the turn; otherwise the last check would prove
        // nothing about turning.
        Assert.True(Standing.IsInside(vase, user.Room));
        user.Touch.Select(table);
        if (inGroup)
            user.Gui.Group.Toggle();
        user.Gui.Hand.Turn(90);
        user.Gui.Bench.Modes.End();
        Assert.True(Standing.IsInside(vase, user.Room), $"{vase.Position}");
    }

    [Fact]
    public void What_is_taken_back_after_a_new_plan_follows_the_room()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var (gui, history) = (user.Gui, user.Gui.Bench.History);
        var chair = user.Place(Article.Armchair, 0, 0);
        user.World.Find<ObjectFunctionalities>("SCRIPTS")!.Left();
        var window = user.Place(Article.DoubleWindow, 0, 0);
        // The tuple is evaluated from left to right, so the window's place is read before the
        // curtains are hung.
        var (hung, wide) = (window.LocalPosition, user.Place(Article.CurtainsWithSheer, 0, 0));
        gui.Hand.DeleteObject(window);
        var stool = user.Place(Article.Pouf, 2, 0);
        gui.Hand.DeleteObject();

        // The back wall comes half a metre closer: the room's middle moves by a quarter.
        void Build(float width, float depth)
        {
            gui.Bench.Plan.Apartment.SetCorners([new(0, 0, 0), new(width, 0, 0), new(width, 0, depth), new(0, 0, depth)]);
            gui.Bench.Plan.UpdateWallsOn3DScene();
            user.Visitor.Frames(20);
        }
        Build(6, 3.5f);
        // The chair does not move in the world, but positions count from the room's middle, which
        // has moved by 0.25 m.
        Near(new(-0.05f, 0, 0.25f), chair.LocalPosition);
        // The walls come back first, and go again.
        history.Undo();
        Near(new(-0.05f, 0, 0), chair.LocalPosition);
        // Takes back the deletion of the stool. It was recorded before the plan changed, and its
        // place must fit the room that stands now.
        history.Undo();
        Near(new(2, 0, 0), stool.LocalPosition);
        history.Redo();
        history.Redo();
        user.Visitor.Frames(2);
        Near(new(-0.05f, 0, 0.25f), chair.LocalPosition);
        // Takes back the 3.5 m plan, both steps of the stool and the deletion of the window.
        for (var i = 0; i < 4; i++)
            history.Undo();
        user.Visitor.Frames(2);
        Near(hung, window.LocalPosition);
        // The window must have its hole in the wall again, and just one, so the openings wider
        // than 1 m are counted.
        Assert.Single(user.Room.PlaceOf(window.Need<OnWall>())!.Value.Wall.Openings, opening => opening.Width > 1);
        // Takes back the curtains, the window and the 5 cm step to the left, which leaves the
        // chair at the middle of the room.
        for (var i = 0; i < 3; i++)
            history.Undo();
        Near(new(0, 0, 0), chair.LocalPosition);

        // A wall that is too short for the curtain takes it away, and brings it back.
        for (var i = 0; i < 3; i++)
            history.Redo();
        Assert.Contains(wide, user.Products);
        Build(2.5f, 2.5f);
        Assert.DoesNotContain(wide, user.Products);
        history.Undo();
        Assert.Contains(wide, user.Products);
        // Being among the products is not enough, as the curtains could come back in the air; they
        // have to hang on a wall of the restored room.
        Assert.True(user.Room.StillHangs(wide.Need<OnWall>()));
    }

    /// <summary>
    /// Allows a millimetre, as the positions compared are in metres.
    /// </summary>
    static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-3f, $"{actual} instead of {expected}");

    [Fact]
    public void The_keys_belong_to_whoever_types()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var chair = user.Place(Article.Armchair, 0, 0);
        // Holds a control key while another is pressed. The optional third key is queued before it
        // without a frame in between, so both arrive at once.
        void Press(Key control, Key key, Key? inOneFrame = null)
        {
            user.World.Input.Add(new InputEvent(InputKind.KeyDown) { Key = control });
            if (inOneFrame is { } first)
                user.World.Input.Add(new InputEvent(InputKind.KeyDown) { Key = first });
            user.Visitor.Press(key);
            user.World.Input.Add(new InputEvent(InputKind.KeyUp) { Key = control });
            user.Visitor.Frames(2);
        }
        // While a text field has the focus, Ctrl+Z belongs to the text and the armchair has to
        // stay.
        user.World.Interface.Focus = user.World.All<TextInput>().First().Object;
        user.Visitor.Frames(1);
        Press(Key.LeftControl, Key.Z);
        Assert.Single(user.Products);
        user.World.Interface.Focus = null;
        user.Visitor.Frames(1);
        // Also before the new product is final.
        Press(Key.RightControl, Key.Z);
        Assert.Equal((0, false), (user.Products.Length, user.Touch.IsObjectSelected));
        Press(Key.LeftControl, Key.Y);
        Assert.Equal([chair], user.Products);
        // Taken in their order, Z removes the chair and Y brings it back. The other way round Y
        // would find nothing to do again, and Z would leave the room empty.
        Press(Key.LeftControl, Key.Y, inOneFrame: Key.Z);
        Assert.Equal([chair], user.Products);
        Press(Key.LeftControl, Key.Z);
        Assert.Empty(user.Products);
        user.World.Input.Add(new InputEvent(InputKind.KeyDown) { Key = Key.LeftShift });
        Press(Key.LeftControl, Key.Z);
        user.World.Input.Add(new InputEvent(InputKind.KeyUp) { Key = Key.LeftShift });
        Assert.Equal([chair], user.Products);
        // A product becomes final some time after it was placed. The chair that was taken back and
        // done again before that must still get there.
        user.Visitor.Frames(110);
        Assert.True(chair.Need<ObjectProperties>().positioned);
    }
}
