/*
 * Drives the plan editor, the room built from it and the modes of the designer through an
 * OpenDesigner, which is new for each test case because xUnit makes the class anew. CreateApp
 * turns the plan into a room and EditAppartment brings the room back into the plan, so many tests
 * draw corners, go one way and look at the other side. A hundred on the plan is one in the room,
 * and Y of the plan is Z of the room. Tests about stored rooms open another designer and fill its
 * session through a callback.
 */
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.RoomPlan;

namespace Venmora.Tests.Designer;

public sealed class RoomAndPlanTests : IDisposable
{
    readonly OpenDesigner designer = new();

    AppBuilder Plan => designer.Plan;
    Appartment Room => designer.Room;

    public void Dispose() => designer.Dispose();

    /// <summary>
    /// Three slanted sides and a corner that turns inward, at (50, -150), so that more than a
    /// rectangle has to survive.
    /// </summary>
    static readonly (float, float)[] flat =
    [
        (-300, 250),
        (200, 250),
        (300, 100),
        (300, -150),
        (50, -150),
        (50, -300),
        (-300, -300),
        (-385, 50),
    ];

    /// <summary>
    /// Perpendicular mode is switched off first, since slanted sides are to stay as they are given.
    /// </summary>
    void Draw(params ReadOnlySpan<(float, float)> corners)
    {
        Plan.PerpendicularMode = false;
        designer.Draw(corners);
    }

    /// <summary>
    /// The corner (300, 100) on the plan becomes (3, 0, 1) in the room. On the way back the corners
    /// are compared exactly, so no rounding may creep in, and the walls on the plan must not be
    /// doubled.
    /// </summary>
    [Fact]
    public void The_way_to_the_room_and_back_keeps_every_corner()
    {
        Draw(flat);
        var drawn = Plan.Corners;
        Assert.Equal(flat.Length, drawn.Length);
        Plan.CreateApp();
        Assert.Equal((true, false, 8), (designer.Modes.DesignMode, Plan.Object.Shown, Room.walls3D!.Length));
        Assert.Equal(new Vector3(3, 0, 1), Room.Corners[2]);
        Plan.EditAppartment();
        Assert.Equal(drawn, Plan.Corners);
        Assert.Equal(flat.Length, Plan.Object.Children.Count(item => item.Name == "Wall"));
    }

    /// <summary>
    /// The material is put on wall 2, while wall 1 is the one resized. After the rebuild the same
    /// material object must be at index 2 and nowhere else.
    /// </summary>
    [Fact]
    public void Walls_keep_their_looks_when_the_plan_changes()
    {
        Draw((0, 0), (400, 0), (400, -300), (0, -300));
        Plan.CreateApp();
        var paper = new Material("leaves");
        Room.GetWallByIndex(2).Need<MeshRenderer>().SharedMaterials = [paper];
        Plan.EditAppartment();
        Plan.Walls[1].SetSize("350");
        Plan.CreateApp();
        Assert.Equal([false, false, true, false], Room.walls3D!.Select(wall => wall.Need<MeshRenderer>().SharedMaterials[0] == paper));
    }

    [Fact]
    public void An_open_plan_and_one_that_crosses_itself_are_refused()
    {
        designer.Drag(0, 0, 400, 0);
        Plan.CreateApp();
        Assert.Equal("Please complete the room drawing.", designer.Message);
        Plan.StartNew();
        // The second side and the closing one cross at (200, -150). The refusal builds nothing and
        // leaves the four walls on the plan.
        Draw((0, 0), (400, 0), (0, -300), (400, -300));
        Assert.Equal(PlanFault.Crossing, Plan.Fault);
        Plan.CreateApp();
        Assert.Contains("cross", designer.Message);
        Assert.False(designer.Modes.DesignMode);
        Assert.Empty(Room.Corners);
        Assert.Equal(4, Plan.Walls.Count);
    }

    /// <summary>
    /// Numbers are x and y in turn, in metres. The two valid outlines run round in opposite
    /// directions. None of the three crossing ones cuts clean through a side: one runs back along
    /// its only line, one touches the first side with its corner (2, 0), one returns along x = 4.
    /// </summary>
    public static TheoryData<PlanFault, float[]> Outlines =>
        new()
        {
            { PlanFault.None, [0, 0, 4, 0, 4, 3, 0, 3] },
            { PlanFault.None, [0, 0, 0, 3, 2, 3, 2, 1, 4, 1, 4, 0] },
            { PlanFault.Flat, [0, 0, 4, 0] },
            { PlanFault.Crossing, [0, 0, 4, 0, 2, 0] },
            { PlanFault.Crossing, [0, 0, 4, 0, 4, 3, 2, 0, 0, 3] },
            { PlanFault.Crossing, [0, 0, 4, 0, 4, 3, 4, 1, 0, 1] },
        };

    [Theory, MemberData(nameof(Outlines))]
    public void Outlines_are_checked(PlanFault fault, float[] metres) =>
        Assert.Equal(fault, PlanCheck.Of([.. metres.Chunk(2).Select(point => new Vector2(point[0], point[1]) * 100)]));

    [Fact]
    public void Products_stay_in_front_of_the_walls_that_nobody_has_touched()
    {
        Draw((0, 0), (400, 0), (400, -300), (0, -300));
        Plan.CreateApp();
        var product = new SceneObject("cupboard") { LocalPosition = new(-1.5f, 0, 1) };
        designer.World.Find("StartScene")!.Children.Add(product);
        // A function and not a value, since the wall has to be looked up again after the rebuild.
        Vector3 FromFirstWall() => product.Position - Room.GetWallByIndex(3).Position;
        var before = FromFirstWall();
        Plan.EditAppartment();
        Plan.Walls[0].SetSize("600");
        Plan.CreateApp();
        // The product goes along from -1.5 to -2, so that its distance to wall 3, which was not
        // resized, stays the same.
        Assert.Equal(new(-2, 0, 1), product.LocalPosition);
        Assert.True(Vector3.Distance(before, FromFirstWall()) < 1e-3f);

        // A new room has nothing to do with the old one.
        Room.wallSet = [new(10, 0, 10), new(13, 0, 10), new(13, 0, 12), new(10, 0, 13)];
        Assert.Equal(new(-2, 0, 1), product.LocalPosition);
    }

    [Fact]
    public void A_wall_that_is_moved_in_the_room_takes_its_neighbours_and_the_plan_along()
    {
        Draw((0, 0), (400, 0), (400, -300), (0, -300));
        Plan.CreateApp();
        designer.Frames(60);
        designer.Gui.WallMoving.Toggle();
        var hand = designer.World.Find("Main Camera")!.Add(new WallMovementMainCamera { Room = Room });
        // Wall 1 stands at x = 4. A push of 50 is 0.5 in the room, so its two corners go to 4.5
        // and wall 0 grows to that length.
        hand.Take(Room.GetWallByIndex(1), Room.GetWallByIndex(1).Position);
        hand.Push(50);
        Assert.Equal([new(0, 0, 0), new(4.5f, 0, 0), new(4.5f, 0, -3), new(0, 0, -3)], Room.Corners);
        Assert.Equal(4.5f, Room.GetWallByIndex(0).LocalScale.X, 0.001f);
        Assert.Equal(new Vector3(0.5f, 0, 0), hand.TotalPositionChange);
        // Five units back would put the wall at -0.5, beyond the one opposite at 0, so the corners
        // must stay.
        hand.Push(-500);
        Assert.Equal(4.5f, Room.Corners[1].X);

        designer.Gui.WallMoving.Toggle();
        Assert.False(designer.Gui.WallMoving.On || Room.GridMode);
        Assert.Equal([new(0, 0), new(450, 0), new(450, -300), new(0, -300)], Plan.Corners);
        designer.Frames();
        Assert.Null(designer.World.Find<WallMovementMainCamera>("Main Camera"));
        // Nothing is left to take back the second time.
        designer.Gui.WallMoving.Toggle();
        designer.Gui.WallMoving.Toggle();
        Assert.Equal(4.5f, Room.Corners[1].X);
    }

    [Fact]
    public void Hidden_walls_come_back_with_the_next_room()
    {
        Draw((0, 0), (400, 0), (400, -300), (0, -300));
        Plan.CreateApp();
        designer.Gui.HiddenWalls.Toggle();
        // A surface can be out of sight in two ways, so both flags are asked.
        bool IsSeen(SceneObject? surface) => surface!.Need<MeshRenderer>() is { Enabled: true, Unseen: false };
        Assert.False(IsSeen(Room.ceiling) || IsSeen(Room.GetWallByIndex(0)));
        Plan.UpdateWallsOn3DScene();
        Assert.True(
            IsSeen(Room.ceiling)
                && IsSeen(Room.GetWallByIndex(0))
                && !designer.Gui.HiddenWalls.On
                && !designer.Gui.HiddenWalls.Tool.Need<Button>().Active
        );
    }

    /// <summary>
    /// Stored walls count in thousandths: 4000 becomes 4 in the room and 400 on the plan. The area
    /// must come out as 4 times 3, which is 12, although the design's text says 11,5. Going back to
    /// the plan, editing and opening again must leave four walls standing.
    /// </summary>
    [Fact]
    public void A_stored_room_is_put_up_and_never_wiped_by_the_plan()
    {
        using var opened = new OpenDesigner(session =>
        {
            session.SelectedRoom = new CustomerRoomDTO { CustomerRoomWalls = [.. Walls((0, 0), (4, 0), (4, 3), (0, 3))] };
            session.SelectedDesign = new RoomDesignDTO { ObjectText = "11,5" };
            session.isBasicProProjLoad = true;
        });
        opened.Frames(3);
        Assert.Equal(4, opened.Room.walls3D!.Length);
        Assert.True(opened.Modes.DesignMode && !opened.Plan.Object.Shown && !opened.Session.IsLoadProject);
        // The veil still fades away, but the room can be clicked.
        var veil = opened.World.Find<Veil>("InGameUI/UploadPanel")!;
        Assert.False(veil.IsUp || opened.World.Interface.Covers(opened.World.WindowSize / 2));
        // The design was stored before another one has moved a wall.
        Assert.Equal(12, opened.Kitchen.odaMetrajValue);
        opened.Modes.ChangeMode(false);
        opened.Plan.EditAppartment();
        opened.Frames(3);
        Assert.Equal([new(0, 0), new(400, 0), new(400, 300), new(0, 300)], opened.Plan.Corners);
        Assert.Equal(4, opened.Room.walls3D.Length);
        opened.Open();
        Assert.Equal(4, opened.Room.walls3D!.Length);

        static IEnumerable<RoomWallDTO> Walls(params (int X, int Z)[] corners) =>
            corners.Select(corner => new RoomWallDTO { PositionX = corner.X * 1000, PositionZ = corner.Z * 1000 });
    }

    /// <summary>
    /// Two walls give two corners, which enclose nothing, so the plan is shown for drawing instead
    /// of a room.
    /// </summary>
    [Fact]
    public void A_stored_room_with_too_few_corners_is_drawn_anew()
    {
        using var opened = new OpenDesigner(session =>
            session.SelectedRoom = new CustomerRoomDTO { CustomerRoomWalls = [new RoomWallDTO(), new RoomWallDTO { PositionX = 4000 }] }
        );
        Assert.True(opened.Plan.Object.ShownInTree && opened.Plan.building && !opened.Modes.DesignMode);
    }

    /// <summary>
    /// One of the two buttons is shown and the other is not. A project with the status Offline is
    /// treated like no project.
    /// </summary>
    [Theory]
    [InlineData(true, "", true, false)]
    [InlineData(true, "Offline", false, true)]
    [InlineData(false, "", false, true)]
    public void The_button_to_save_with_follows_the_project(bool project, string status, bool online, bool offline)
    {
        var modes = designer.Modes;
        (modes.SaveRoom, modes.SaveRoomNonProject) = (new SceneObject("a").Hidden(), new SceneObject("b").Hidden());
        (designer.Session.Project, designer.Session.SkipScene) = (project, false);
        designer.Session.SelectedProject = new ProjectVM { ProjectStatusDescription = status };
        modes.ChangeMode(true);
        Assert.Equal((online, offline), (modes.SaveRoom.Shown, modes.SaveRoomNonProject.Shown));
    }

    /// <summary>
    /// With nothing drawn the window closes at once. After one line the first attempt is held back
    /// with a question, which takes Escape, and only the second raises Ending again.
    /// </summary>
    [Fact]
    public void A_room_is_not_lost_with_the_window_unless_the_user_insists()
    {
        var ended = 0;
        designer.World.Ending += () => ended++;
        designer.World.Close();
        designer.Drag(0, 0, 300, 0);
        designer.World.Close();
        Assert.Equal(1, ended);
        designer.Frames();
        Assert.True(designer.World.Interface.TakesEscape);
        designer.World.Close();
        Assert.Equal(2, ended);
    }

    /// <summary>
    /// One key press ends one thing: first the moving of walls, then the walking, each without a
    /// question. The question to leave comes only when neither is on.
    /// </summary>
    [Fact]
    public void Escape_ends_a_mode_before_it_asks_to_leave()
    {
        Draw((0, 0), (400, 0), (400, -300), (0, -300));
        Plan.CreateApp();
        designer.Gui.WallMoving.Toggle();
        designer.Key(Key.Escape);
        Assert.Equal((false, false), (designer.Gui.WallMoving.On, designer.World.Interface.TakesEscape));
        designer.Gui.Walking.Toggle();
        designer.Key(Key.Escape);
        Assert.Equal((false, false), (designer.Gui.Walking.On, designer.World.Interface.TakesEscape));
        designer.Key(Key.Escape);
        Assert.True(designer.World.Interface.TakesEscape);
    }
}
