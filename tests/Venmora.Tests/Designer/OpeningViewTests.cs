/*
 * Checks where the designer's camera stands after a view is chosen, in empty rooms and furnished
 * ones. Each test sets the wall corners, then calls EditAppartment and CreateApp to build the
 * room, and asks Views for a view. Some tests compare the ideal values of the orbit; those that
 * judge the picture call Arrive and run frames first, because they measure the camera itself. Put
 * furnishes the room, while IsBehindWall and IsCovered tell whether a point can be seen.
 */
using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Tests.Designer;

/// <summary>What one sees of a room before having touched the camera.</summary>
public sealed class OpeningViewTests : IDisposable
{
    /// <summary>
    /// Each array lists x and z by turns, corner after corner around the room: the first begins at
    /// (0, 0), goes to (3, 0) and then (3, 2). The count must be even, because the test cuts it
    /// into pairs.
    /// </summary>
    static readonly Dictionary<string, float[]> rooms = new()
    {
        ["L, open to the front"] = [0, 0, 3, 0, 3, 2, 6, 2, 6, 5, 0, 5],
        ["L, open to the back"] = [0, 0, 6, 0, 6, 3, 3, 3, 3, 5, 0, 5],
        ["long L"] = [0, 0, 10, 0, 10, 2, 2, 2, 2, 7, 0, 7],
        ["T"] = [0, 0, 6, 0, 6, 2.5f, 4, 2.5f, 4, 5, 2, 5, 2, 2.5f, 0, 2.5f],
        ["T on its head"] = [2, 0, 4, 0, 4, 2.5f, 6, 2.5f, 6, 5, 0, 5, 0, 2.5f, 2, 2.5f],
        ["T on its side"] = [0, 0, 2.5f, 0, 2.5f, 2, 5, 2, 5, 4, 2.5f, 4, 2.5f, 6, 0, 6],
        ["U"] = [0, 0, 7, 0, 7, 5, 5, 5, 5, 2.5f, 2, 2.5f, 2, 5, 0, 5],
        ["U, open to the front"] = [0, 0, 2, 0, 2, 2.5f, 5, 2.5f, 5, 0, 7, 0, 7, 5, 0, 5],
    };

    readonly OpenDesigner designer = new();

    public void Dispose() => designer.Dispose();

    [Fact]
    public void A_room_that_turns_corners_shows_nearly_all_of_its_floor_clear_of_the_bars()
    {
        // A plain rectangle brings the designer into its room view once; the loop then only
        // exchanges the corners of that room.
        designer.Room.wallSet = [new(0, 0, 0), new(6, 0, 0), new(6, 0, 4), new(0, 0, 4)];
        designer.Plan.EditAppartment();
        designer.Plan.CreateApp();
        var poor = new List<string>();
        // A wide window, a small one and an upright one, since the space left between the bars
        // differs with the shape.
        foreach (var window in (Vector2[])[new(1440, 900), new(1024, 640), new(800, 1200)])
        {
            designer.World.WindowSize = window;
            designer.Frames(3);
            foreach (var (name, corners) in rooms)
            {
                designer.Room.wallSet = [.. corners.Chunk(2).Select(corner => new Vector3(corner[0], 0, corner[1]))];
                designer.Gui.Views.ShowUsual();
                // ShowUsual sets where the camera should go; Arrive puts it there, so that the
                // points below are not judged from somewhere on the way.
                designer.Gui.Bench.Orbit.Arrive();
                designer.Frames(2);
                var (all, seen, covered) = (0, 0, 0);
                // Samples the floor on a grid 0.8 apart, far wider than the room, and drops the
                // points outside it. The points lie 0.05 above the floor.
                for (var x = -30f; x < 30; x += 0.8f)
                for (var z = -30f; z < 30; z += 0.8f)
                {
                    var place = new Vector3(x, RoomSpace.Floor + 0.05f, z);
                    if (!designer.Room.Contains(place))
                        continue;
                    all++;
                    if (IsBehindWall(place))
                        continue;
                    seen++;
                    // Covered points are counted among the seen ones, so a point hidden by a wall
                    // is not held against the bars as well.
                    if (IsCovered(place))
                        covered++;
                }
                // A room fails if less than nine tenths of its points are seen, or if a single
                // seen point is covered. With 200 points, 180 seen are enough and 179 are not.
                // Failures are collected, so one run names every poor combination.
                if (seen < 0.9f * all || covered > 0)
                    poor.Add($"{name} at {window}: {seen} of {all} seen, {covered} covered");
            }
        }
        Assert.True(poor.Count == 0, string.Join("\n", poor));
    }

    [Fact]
    public void Whoever_comes_back_from_above_or_from_a_walk_finds_the_view_that_he_left()
    {
        designer.Room.wallSet = [new(0, 0, 0), new(6, 0, 0), new(6, 0, 4), new(0, 0, 4)];
        designer.Plan.EditAppartment();
        designer.Plan.CreateApp();
        designer.Frames(3);
        var (views, orbit) = (designer.Gui.Views, designer.Gui.Bench.Orbit);
        (float, float, float, Vector3) Pose() => (orbit.IdealYaw, orbit.IdealPitch, orbit.IdealDistance, orbit.IdealPanOffset);
        // Presses the real button, so the test covers its wiring along with the camera.
        void ViewOfTheRoom()
        {
            designer.World.Interface.Click(designer.World.All<Button>().First(button => button.Object.Name == "ResetViewButton").Object);
            designer.Frames(3);
        }
        views.ShowUsual();
        var usual = Pose();
        // Three looks times two ways of leaving give six rounds. The last look turns the camera 40
        // degrees by hand, so the button must return to a pose that no view method would produce.
        foreach (var look in (Action[])[views.ShowUsual, views.ShowWhole, () => orbit.IdealYaw += 40])
        foreach (var elsewhere in (Action[])[views.ShowFromAbove, designer.Gui.Walking.Toggle])
        {
            look();
            designer.Frames(3);
            var left = Pose();
            elsewhere();
            // Stays away for 60 frames, long enough for the orbit to be moved by the other view
            // before the return is asked for.
            designer.Frames(60);
            ViewOfTheRoom();
            Assert.Equal(left, Pose());
        }
        // The last round has already brought back the turned view, so a further press, with
        // nothing to return to, must give the usual one.
        ViewOfTheRoom();
        Assert.Equal(usual, Pose());
    }

    [Fact]
    public void A_panel_that_opens_and_closes_moves_no_camera_towards_what_was_placed_meanwhile()
    {
        designer.Room.wallSet = [new(0, 0, 0), new(6, 0, 0), new(6, 0, 4), new(0, 0, 4)];
        designer.Plan.EditAppartment();
        designer.Plan.CreateApp();
        designer.Frames(3);
        var (views, orbit) = (designer.Gui.Views, designer.Gui.Bench.Orbit);
        views.ShowUsual();
        designer.Frames(3);
        (float, Vector3) Pose() => (orbit.IdealDistance, orbit.IdealPanOffset);
        var before = Pose();
        // The stools go straight into the world with the tag of placed products, without any view
        // being asked for.
        for (var i = 0; i < 3; i++)
            designer.World.Add(
                new SceneObject("Stool", new ObjectProperties(), new BoxCollider())
                {
                    Tag = PlacedProducts.Tag,
                    Position = designer.Room.Object.Position + new Vector3(i, 1, 0),
                }
            );
        // Narrowing the window and widening it again changes the space for the picture as a panel
        // would.
        foreach (var width in (int[])[1100, 1440])
        {
            designer.World.WindowSize = new(width, 900);
            designer.Frames(3);
        }
        Assert.Equal(before, Pose());
        views.ShowUsual();
        // Proves that the stools do matter to the usual view; without this the equality above
        // could hold for the wrong reason.
        Assert.NotEqual(before, Pose());
    }

    [Fact]
    public void One_wardrobe_is_no_reason_to_step_closer_whatever_it_holds()
    {
        designer.Room.wallSet = [new(0, 0, 0), new(6, 0, 0), new(6, 0, 4), new(0, 0, 4)];
        designer.Plan.EditAppartment();
        designer.Plan.CreateApp();
        designer.Frames(3);
        var (views, orbit) = (designer.Gui.Views, designer.Gui.Bench.Orbit);
        var wardrobe = Put(new(2, 2.4f, 0.6f), new(0, 0, 1.7f));
        views.ShowUsual();
        var before = orbit.IdealDistance;
        // Four boxes at x -0.6, -0.2, 0.2 and 0.6 become children of the wardrobe. Counted as
        // furniture of their own, they would make the room look fuller and could change the
        // distance.
        for (var i = 0; i < 4; i++)
            wardrobe.Children.Add(Put(new(0.4f, 0.5f, 0.5f), new(i * 0.4f - 0.6f, 0.1f, 1.7f)));
        views.ShowUsual();
        Assert.Equal(before, orbit.IdealDistance);
    }

    [Fact]
    public void Nobody_begins_behind_a_wardrobe()
    {
        designer.Room.wallSet = [new(0, 0, 0), new(4, 0, 0), new(4, 0, 3), new(0, 0, 3)];
        designer.Plan.EditAppartment();
        designer.Plan.CreateApp();
        designer.Frames(3);
        // Three low cabinets at x -1, 0 and 1 stand on one side, the tall wardrobe on the other.
        // The camera must end up on the room's side of the wardrobe's front face.
        for (var x = -1; x < 2; x++)
            Put(new(0.8f, 0.9f, 0.6f), new(x, 0, 1.2f));
        var wardrobe = Put(new(1.5f, 2.2f, 0.6f), new(0, 0, -1.2f));
        designer.Gui.Views.ShowUsual();
        designer.Gui.Bench.Orbit.Arrive();
        designer.Frames(2);
        Assert.True(Camera.Main!.Object.Position.Z > wardrobe.Need<BoxCollider>().Bounds.Max.Z);
        // Whoever wants to see all of the room sees it from the other side.
        designer.Gui.Views.ShowWhole();
        designer.Gui.Bench.Orbit.Arrive();
        designer.Frames(2);
        // Measured against the wardrobe's middle, a looser limit than the front face used above.
        Assert.True(Camera.Main.Object.Position.Z > wardrobe.Position.Z);
    }

    [Fact]
    public void A_long_kitchen_behind_the_viewer_does_not_push_him_into_the_sofa()
    {
        designer.Room.wallSet = [new(0, 0, 0), new(5.5f, 0, 0), new(5.5f, 0, 3), new(0, 0, 3)];
        designer.Plan.EditAppartment();
        designer.Plan.CreateApp();
        designer.Frames(3);
        // With the room 5.5 wide and 3 deep, this kitchen reaches from x -1.25 to the side wall at
        // 2.75 and touches the wall at z -1.5. The cupboard after it fills the opposite corner.
        Put(new(4, 2.2f, 0.6f), new(0.75f, 0, -1.2f));
        Put(new(1.5f, 2.2f, 0.6f), new(-2, 0, 1.2f));
        var sofa = Put(new(2.3f, 0.8f, 1), new(0, 0, 0.1f)).Need<BoxCollider>().Bounds;
        designer.Gui.Views.ShowUsual();
        designer.Gui.Bench.Orbit.Arrive();
        designer.Frames(2);
        // Two opposite corners of the sofa's box stand for the whole: both must lie within the
        // picture and clear of the interface.
        Assert.False(IsCovered(sofa.Min));
        Assert.False(IsCovered(sofa.Max));
    }

    /// <summary>A cabinet of a size in metres, on the floor beside the room's middle.</summary>
    SceneObject Put(Vector3 size, Vector3 at) =>
        designer.World.Add(
            new SceneObject("Cabinet", new ObjectProperties(), new BoxCollider { Size = size * RoomSpace.Metre })
            {
                // The position is that of the box's middle, so half the height is added: a cabinet
                // 2.2 high placed at y 0 has its middle at 1.1 and stands on the floor. A larger y
                // lifts it by that much.
                Tag = PlacedProducts.Tag,
                Position = designer.Room.Object.Position + (at + new Vector3(0, size.Y / 2, 0)) * RoomSpace.Metre,
            }
        );

    /// <summary>
    /// Whoever looks along leaves the room by the back of a wall, which is not drawn. Coming in again he meets a wall's face.
    /// </summary>
    bool IsBehindWall(Vector3 place)
    {
        var way = Camera.Main!.Object.Position - place;
        // Cuts the line of sight just below the top of the walls, since above them nothing can
        // block it. With walls 25 high and a camera 49.8 above the place, the factor is 24.9 /
        // 49.8 = 0.5. The camera has to be higher than the place.
        way *= Math.Min(1, (designer.Room.height * RoomSpace.Metre - 0.1f) / way.Y);
        var left = false;
        // Walks from the place towards the camera in 300 steps. Leaving the room once is allowed;
        // being inside again after that means a wall's face lies between.
        for (var step = 0; step < 300; step++)
        {
            var inside = designer.Room.Contains(place + way * (step / 300f));
            if (left && inside)
                return true;
            left |= !inside;
        }
        return false;
    }

    bool IsCovered(Vector3 place)
    {
        var camera = Camera.Main!;
        var (at, view) = (camera.WorldToScreen(place), camera.PixelRect);
        // A point outside the camera's rectangle counts as covered too. The rectangle holds a
        // corner in X and Y and its size in Z and W, so one of (300, 0, 1000, 900) reaches from x
        // 300 to 1300.
        return at.X < view.X
            || at.Y < view.Y
            || at.X > view.X + view.Z
            || at.Y > view.Y + view.W
            || designer.World.Interface.Covers(new(at.X, at.Y));
    }
}
