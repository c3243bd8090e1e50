/*
 * Checks where products hang on the walls of a room, what they stop at, and which holes the walls
 * get for them. The constructor builds a small world with a stage, a room and a camera, and runs a
 * few frames so that the walls exist. Put then adds a product and runs frames again, after which
 * it has found its first place; Move, Shift and SetWidth change that place at once, while the
 * openings of a wall are read after a further frame. Positions are in metres on the stage, but
 * distances and heights above the floor are in centimetres.
 */
using System.Numerics;
using Engine;
using Venmora.Designer;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Tests.RoomPlan;

/// <summary>A room of 6 × 4 m whose back wall, the one that the camera looks at, lies at z = 2.</summary>
public sealed class HangingTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("walls").FullName;
    readonly DataFolder data;
    readonly World world = new();
    readonly Appartment room;
    readonly SceneObject stage;

    public HangingTests()
    {
        data = new DataFolder(folder);
        var item = RoomObjects.Make();
        room = item.Need<Appartment>();
        stage = new SceneObject("StartScene")
        {
            Tag = "Scene",
            LocalPosition = new(0, RoomSpace.Floor, 0),
            LocalScale = new(RoomSpace.Metre),
            Children = { item },
        };
        world.Add(new SceneObject("SceneObjects") { Children = { stage } });
        world.Add(new SceneObject("Main Camera", new Camera()) { LocalPosition = new(0, 3, -40), LocalAngles = new(10, 0, 0) });
        // The corners are given from 0 to 6 and 0 to 4, but the room is built around its middle,
        // so on the stage x runs from -3 to 3 and z from -2 to 2.
        room.wallSet = [new(0, 0, 0), new(6, 0, 0), new(6, 0, 4), new(0, 0, 4)];
        Frame();
    }

    public void Dispose()
    {
        // The values belong to the DataFolder over this directory, so they are let go before the
        // directory is removed.
        data.Values.Dispose();
        TestFolder.Remove(folder);
    }

    void Frame(int count = 3)
    {
        for (var i = 0; i < count; i++)
            world.Frame(World.StepLength);
    }

    /// <summary>
    /// Takes width and height in metres but above in centimetres. A product with a hole and nothing
    /// below it counts as standing on the floor, which makes a door out of the same call that makes
    /// a window. The frames at the end let it find its place, so the returned product already
    /// hangs.
    /// </summary>
    OnWall Put(string name, float width, float height, float above = 0, bool hole = true, string layer = "")
    {
        var item = new SceneObject(
            name,
            new OnWall
            {
                size = new(width, height, 0.1f),
                needHole = hole,
                fromBot = hole && above == 0,
                UpperKitchenObject_DefaultFloorHeight = above,
                Layer = layer,
            },
            new BoxCollider { Size = new(width, height, 0.1f) }
        )
        {
            Tag = "SceneObject",
        };
        stage.Children.Add(item);
        Frame();
        return item.Need<OnWall>();
    }

    /// <summary>
    /// Puts a box of 2 m width on the floor, 0.3 m in front of the back wall: its depth of 0.6 m
    /// around z = 1.4 ends at 1.7. It runs no frame itself; the Put that follows does.
    /// </summary>
    void Stand(float x, float height) =>
        stage.Children.Add(
            new SceneObject("furniture", new BoxCollider { Size = new(2, height, 0.6f) })
            {
                Tag = "SceneObject",
                LocalPosition = new(x, height / 2, 1.4f),
            }
        );

    /// <summary>
    /// The forward direction of a wall points out of the room, so the back wall is the one that
    /// faces +Z. It is looked up anew at each use, because a new plan may replace the walls.
    /// </summary>
    BuiltWall Back => room.wallsGO!.Children.Single(wall => wall.Forward.Z > 0.9f).Need<BuiltWall>();

    static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 2e-3f, $"{actual} instead of {expected}");

    [Fact]
    public void A_new_window_hangs_before_the_camera_at_its_height_and_the_next_one_beside_it()
    {
        var first = Put("window", 1.4f, 1.3f, above: 90);
        AssertNear(new(0, 1.55f, 2), first.Object.LocalPosition);
        AssertNear(Vector3.UnitZ, first.Object.Forward);
        // Half the wall less half the window is 3 - 0.7 = 2.3 m on either side. With 90 cm below,
        // 130 cm of window and 60 cm above, the room is 280 cm high.
        Assert.Equal(
            (230, 230, 90, 60),
            (first.GetDistenceToLeft(), first.GetDistenceToRight(), first.GetDistenceToDown(), first.GetDistenceToUp())
        );
        var second = Put("window", 1.4f, 1.3f, above: 90);
        Assert.Equal(1.4f, Math.Abs(second.Object.LocalPosition.X), 3);
        Assert.Equal(2, Back.Openings.Count);
        // Distances end at the neighbour, not at the end of the wall, so the side towards the
        // first window reads 0. Which side that is depends on where the second one went.
        Assert.Equal(0, second.Object.LocalPosition.X > 0 ? second.GetDistenceToLeft() : second.GetDistenceToRight());
    }

    [Fact]
    public void A_new_window_hangs_beside_tall_furniture_and_above_low()
    {
        // The tall box covers x from -1 to 1, so the window's centre goes to 1 + 0.7 = 1.7. There
        // it hangs over the low box, whose top at 0.9 m just reaches the sill and does not count
        // as being in the way.
        Stand(0, 2.2f);
        Stand(2, 0.9f);
        AssertNear(new(1.7f, 1.55f, 2), Put("window", 1.4f, 1.3f, above: 90).Object.LocalPosition);
    }

    [Fact]
    public void A_new_curtain_hangs_before_its_window_also_where_a_desk_stands_there()
    {
        var window = Put("window", 1.4f, 1.3f, above: 90);
        Stand(0, 0.75f);
        var curtain = Put("curtain", 2, 2.5f, hole: false, layer: "1");
        Assert.Equal(window.Object.LocalPosition.X, curtain.Object.LocalPosition.X, 3);
    }

    [Fact]
    public void Whoever_points_at_the_foot_of_a_wall_that_he_looks_through_means_that_wall()
    {
        var door = Put("door", 0.9f, 2.1f);
        var eye = Camera.Main!.Object.Position;
        // This point lies on the floor 0.1 m beyond the front wall at z = -2, on the camera's
        // side. The ray therefore comes down just before that wall and would go on to the floor,
        // yet the door must go to the front wall and not to the back one.
        var foot = room.Object.PointToWorld(new(1, 0, -2.1f));
        door.Move(new Ray(eye, Vector3.Normalize(foot - eye)));
        AssertNear(-Vector3.UnitZ, door.Object.Forward);
        Assert.Equal(1, door.Object.LocalPosition.X, 0.05f);
        Assert.False(room.FacesCamera(door));
    }

    [Theory]
    [InlineData(90)]
    [InlineData(45)]
    public void From_above_a_window_finds_a_wall_as_well(float pitch)
    {
        (Camera.Main!.Object.LocalPosition, Camera.Main.Object.LocalAngles) = (new(0, 60, 0), new(pitch, 0, 0));
        Assert.NotNull(room.PlaceOf(Put("window", 1.4f, 1.3f, above: 90)));
    }

    [Fact]
    public void What_needs_no_hole_may_hang_before_a_window_but_not_in_another_product()
    {
        var window = Put("window", 1.4f, 1.3f, above: 90);
        var picture = Put("picture", 0.6f, 0.8f, above: 110, hole: false);
        // The window reaches to 0.7 and the picture is 0.3 to either side of its centre, so a
        // picture that looks for its own place begins at 1.0. A blind of layer "1" goes straight
        // to the window instead.
        Assert.True(Math.Abs(picture.Object.LocalPosition.X) > 0.99f);
        var blind = Put("blind", 1.4f, 1.7f, above: 80, hole: false, layer: "1");
        Assert.Equal(0, blind.Object.LocalPosition.X, 3);
        // Pointed at by hand, the picture may hang in front of the window, and the blind in the
        // other layer does not stop it. The clock shares the picture's layer and is pushed aside
        // to 0.3 + 0.3 = 0.6.
        picture.Move(new Ray(new(0, 3, 0), Vector3.UnitZ));
        Assert.Equal(0, picture.Object.LocalPosition.X, 3);
        var clock = Put("clock", 0.6f, 0.8f, above: 110, hole: false);
        clock.Move(new Ray(new(0.5f, 3, 0), Vector3.UnitZ));
        Assert.Equal(0.6f, clock.Object.LocalPosition.X, 3);
        Assert.Single(Back.Openings);
        Assert.Equal(0, window.Object.LocalPosition.X, 3);
    }

    [Fact]
    public void Where_products_need_not_stop_at_each_other_only_openings_keep_apart()
    {
        var collisions = new ProductCollisions();
        world.Add(new SceneObject("Rules", collisions));
        var (picture, window) = (Put("picture", 0.6f, 0.8f, above: 110, hole: false), Put("window", 1.4f, 1.3f, above: 90));
        var (clock, other) = (Put("clock", 0.6f, 0.8f, above: 110, hole: false), Put("window", 1.4f, 1.3f, above: 90));
        collisions.Set(false);
        // Each entry is moved onto the other product's centre. With collisions off the clock lands
        // exactly on the picture, while the second window still stays a full width of 1.4 m away,
        // since two holes may not overlap.
        foreach (var (moved, to, apart) in new[] { (clock, picture, 0), (other, window, 1.4f) })
        {
            moved.Move(new Ray(to.Object.Position - Vector3.UnitZ, Vector3.UnitZ));
            Assert.Equal(apart, Math.Abs(moved.Object.LocalPosition.X - to.Object.LocalPosition.X), 3);
        }
        collisions.Set(true);
        clock.Move(new Ray(picture.Object.Position - Vector3.UnitZ, Vector3.UnitZ));
        Assert.Equal(0.6f, Math.Abs(clock.Object.LocalPosition.X - picture.Object.LocalPosition.X), 3);
    }

    [Fact]
    public void A_window_stops_at_the_door_and_goes_on_round_the_corner()
    {
        var door = Put("door", 0.9f, 2.1f);
        var window = Put("window", 1, 1, above: 100);
        // GetDistenceToLeft gives centimetres and Shift takes metres, hence the division. The
        // window ends against the corner, at -3 + 0.5 = -2.5.
        window.Shift(-window.GetDistenceToLeft() / 100f, 0);
        AssertNear(new(-2.5f, 1.5f, 2), window.Object.LocalPosition);
        // Towards the door, a little past it, and onto the wall at the right.
        window.Move(new Ray(new(-0.2f * 5, 4, 0), Vector3.UnitZ));
        // Half the door and half the window make 0.45 + 0.5 = 0.95, the nearest centre that keeps
        // them apart. Aiming past the door's middle brings the window to the same distance on the
        // other side.
        Assert.Equal((-0.95f, 0), (MathF.Round(window.Object.LocalPosition.X, 3), window.GetDistenceToRight()));
        window.Move(new Ray(new(0.2f * 5, 4, 0), Vector3.UnitZ));
        Assert.Equal(0.95f, window.Object.LocalPosition.X, 3);
        window.Move(new Ray(new(0, 4, 1), Vector3.UnitX));
        AssertNear(Vector3.UnitX, window.Object.Forward);
        // One frame moves the hole along: the back wall keeps only the door's, and the side wall
        // has the window's.
        Frame(1);
        Assert.Single(Back.Openings);
        Assert.Equal(0.45f, door.Extent.X / 2, 3);
        var side = room.PlaceOf(window)!.Value.Wall.Openings;
        Assert.Equal((1, 1), (Assert.Single(side).Width, side[0].Height));
    }

    [Fact]
    public void Holes_follow_from_what_hangs_there()
    {
        var window = Put("window", 1.4f, 1.3f, above: 90);
        // Hiding a product is not taking it away, so its hole stays.
        window.Object.Shown = false;
        Frame();
        Assert.Single(Back.Openings);
        window.Object.Shown = true;
        window.SetWidth(2);
        window.SetHeight(1);
        // A height of 0 is not taken, and the opening below must still be 1 m high.
        window.SetHeight(0);
        Frame();
        Assert.Equal((2, 1), (Back.Openings[0].Width, Back.Openings[0].Height));
        // Whoever takes it out of the room takes the hole along, and brings it back.
        var shelf = new SceneObject("outside the world");
        window.Object.SetParent(shelf);
        Frame();
        Assert.Empty(Back.Openings);
        window.Object.SetParent(stage);
        Frame();
        Assert.Single(Back.Openings);
        window.Object.Destroy();
        Frame();
        Assert.Empty(Back.Openings);
    }

    [Fact]
    public void After_a_new_plan_what_fits_hangs_again()
    {
        var window = Put("window", 1.4f, 1.3f, above: 90);
        var wide = Put("wide window", 4.5f, 1.3f, above: 90, hole: false);
        // The back wall comes a metre closer, and the room gets narrower.
        room.wallSet = [new(0, 0, 0), new(4, 0, 0), new(4, 0, 3), new(0, 0, 3)];
        Frame();
        Assert.False(room.StillHangs(window) || room.StillHangs(wide));
        // The wide window needs 4.5 m, and the longest wall is now 4 m. The other one fits, but
        // only hangs again once HangAgain is called.
        Assert.Equal((true, false), (window.HangAgain(), wide.HangAgain()));
        Frame();
        // The walls across the depth now stand at z = -1.5 and 1.5, and either will do. On a side
        // wall the centre could not come nearer to a corner than 0.7 m.
        Assert.Equal(1.5f, Math.Abs(window.Object.LocalPosition.Z), 3);
        Assert.Single(room.PlaceOf(window)!.Value.Wall.Openings);
        Assert.Equal(90, window.GetDistenceToDown());
    }

    [Fact]
    public void What_does_not_fit_on_any_wall_goes_back()
    {
        var window = Put("window", 1.4f, 1.3f, above: 90);
        var place = window.Object.LocalPosition;
        // The longest wall has 6 m, so 6.5 m fits nowhere: both the place and the old width come
        // back, and a toast tells the user.
        window.SetWidth(6.5f);
        Assert.Equal((place, 1.4f), (window.Object.LocalPosition, window.size.X));
        Assert.Contains("Duvar", world.Interface.Overlay.Child("Toast")!.FirstBelow<Text>()!.Content);
    }
}
