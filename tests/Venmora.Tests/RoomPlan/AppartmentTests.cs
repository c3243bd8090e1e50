/*
 * Checks how a list of floor corners becomes a room with walls, floor and ceiling, and what the
 * room does with rays, looks and things that hang on its walls. The constructor puts an Appartment
 * under a StartScene that is lowered by 3 and scaled by 5, so a metre of the plan is 5 units of
 * the world and the floor lies at -3. Assigning wallSet builds the walls at once, while
 * announcements and whatever depends on the camera need a Frame. A test therefore sets the
 * corners, moves the camera, runs frames and only then looks.
 */
using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Tests.RoomPlan;

public class AppartmentTests
{
    static readonly List<Vector3> rectangle = [new(0, 0, 0), new(4, 0, 0), new(4, 0, 3), new(0, 0, 3)];
    /// <summary>
    /// An L of 6 by 5 metres: the part where both x and z exceed 2 is cut out. A test by the outer
    /// box alone would take that part for floor.
    /// </summary>
    static readonly List<Vector3> angle = [new(0, 0, 0), new(6, 0, 0), new(6, 0, 2), new(2, 0, 2), new(2, 0, 5), new(0, 0, 5)];

    readonly World world = new();
    readonly Appartment room;
    readonly SceneObject camera = new("Main Camera", new Camera());

    public AppartmentTests()
    {
        var item = RoomObjects.Make();
        room = item.Need<Appartment>();
        world.Add(
            new SceneObject("StartScene")
            {
                LocalPosition = new(0, -3, 0),
                LocalScale = new(5),
                Children = { item },
            }
        );
        world.Add(camera);
        // One frame passes before any test begins, so the parts of the scene have had their first
        // update.
        Frame();
    }

    void Frame(int count = 1)
    {
        for (var i = 0; i < count; i++)
            world.Frame(World.StepLength);
    }

    /// <summary>From metres of the plan to the world: the middle of the corners stands at the origin.</summary>
    Vector3 InWorld(float x, float y, float z) => room.wallsGO!.PointToWorld(new(x, y - room.height / 2, z));

    static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-3f, $"{actual} instead of {expected}");

    /// <summary>
    /// Each face has two triangles: a band for each wall, at the floor where one looks through it, and the ends beside those that one looks
    /// through.
    /// </summary>
    [Theory]
    [InlineData(0, 2, -40, 0, 4, 2)]
    [InlineData(-40, 2, -40, 0, 4, 2)]
    [InlineData(0, 0, 0, 0, 4, 0)]
    [InlineData(0, 40, -10, 80, 4, 2)]
    public void Walls_show_how_thick_they_are(float x, float y, float z, float pitch, int bands, int ends)
    {
        room.wallSet = rectangle;
        (camera.LocalPosition, camera.LocalAngles) = (new Vector3(x, y, z), new Vector3(pitch, 0, 0));
        // The mesh depends on where the camera stands, so it is looked at only after a frame with
        // the new position.
        Frame();
        var mesh = room.cut!.Need<MeshRenderer>().Mesh!;
        // A face has four corners with a normal each. Bands look upwards and ends sideways: 16
        // upward normals make 4 bands, and 8 others make 2 ends.
        var upwards = mesh.Normals.Count(normal => normal.Y > 0.5f);
        Assert.Equal((bands, ends), (upwards / 4, (mesh.Positions.Length - upwards) / 4));
    }

    [Fact]
    public void Corners_become_numbered_walls_between_floor_and_ceiling()
    {
        room.wallSet = rectangle;
        Assert.Equal(["0", "1", "2", "3"], room.wallsGO!.Children.Select(wall => wall.Name));
        Assert.Same(room.GetWallByIndex(1), room.wallsGO.Children[1]);
        // The walls are moved by half of 4 and half of 3 metres, so that the room's middle lies at
        // the origin, and raised by half of 2.8.
        AssertNear(new(-2, 1.4f, -1.5f), room.wallsGO.LocalPosition);
        // Wall 1 runs from (4, 0, 0) to (4, 0, 3). Its scale holds its length of 3 and the height,
        // and its position is the middle between the two corners.
        AssertNear(new(3, 2.8f, 1), room.GetWallByIndex(1).LocalScale);
        AssertNear(new(4, 0, 1.5f), room.GetWallByIndex(1).LocalPosition);
        Assert.Equal((0, 2.8f), (room.floor!.LocalPosition.Y, room.ceiling!.LocalPosition.Y));
        // 4 by 3 metres, times the scale of 5.
        AssertNear(new(20, 0, 15), room.floor.Need<BoxCollider>().Bounds.Size);
        AssertNear(new(0, -3, 0), room.floor.Need<BoxCollider>().Bounds.Centre);
        // Two corners enclose nothing. The assignment is passed over and the four earlier corners
        // stay.
        room.wallSet = [new(0, 0, 0), new(9, 0, 0)];
        Assert.Equal(4, room.wallSet!.Count);
    }

    [Fact]
    public void Walls_are_painted_in_one_of_three_colours()
    {
        room.WallMaterial = new Material("paint", "Standard");
        // Colour 2 is the last valid index. 3 and -1 lie just outside the range and must change
        // neither the index nor the material.
        foreach (var colour in (int[])[2, 3, -1])
            room.SetColor(colour);
        Assert.Equal((2, new Colour(0, 1, 0)), (room.curColor, room.WallMaterial.Colour));
    }

    public static TheoryData<bool, bool> Ways =>
        new()
        {
            { false, false },
            { false, true },
            { true, false },
            { true, true },
        };

    [Theory, MemberData(nameof(Ways))]
    public void Every_wall_faces_the_room_whichever_way_it_was_drawn(bool angled, bool reversed)
    {
        // A copy, because Reverse works in place and would turn round the static list that other
        // tests share.
        List<Vector3> corners = [.. angled ? angle : rectangle];
        if (reversed)
            corners.Reverse();
        room.wallSet = corners;
        foreach (var wall in room.walls3D!)
        {
            // Just in front of the middle of the inner face, there is room on the floor; behind the wall there is none.
            var inside = wall.PointToWorld(new(0, 0, -0.1f)) - InWorld(0, room.height / 2, 0);
            // Subtracting the world position of the plan's corner and dividing by the scale gives
            // metres of the plan again.
            var (x, z) = (inside.X / 5, inside.Z / 5);
            // For the L the outer box is not enough: the point must also lie in one of the two
            // legs, with x or z below 2.
            Assert.True(
                angled ? x is > 0 and < 6 && z is > 0 and < 5 && (x < 2 || z < 2) : x is > 0 and < 4 && z is > 0 and < 3,
                $"wall {wall.Name}: {x} {z}"
            );
            // A wall's forward direction leads out of the room. From 0.1 metres before its face
            // the ray must meet this very wall after 0.5 units, with a normal that points back
            // into the room.
            Assert.True(
                world.Space.Cast(new Ray(wall.PointToWorld(new(0, 0, -0.1f)), wall.Forward), out var hit, Layers.Of(RoomObjects.WallLayer))
            );
            Assert.Equal((wall, 0.5f), (hit.Object, MathF.Round(hit.Distance, 3)));
            AssertNear(-wall.Forward, hit.Normal);
        }
    }

    /// <summary>
    /// In turn: the long leg, the short leg, the cut-out part, beside the room, above the ceiling
    /// at 2.8 and just below the floor.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 4, true)]
    [InlineData(5, 1, 1, true)]
    [InlineData(5, 1, 4, false)]
    [InlineData(-1, 1, 1, false)]
    [InlineData(1, 3, 1, false)]
    [InlineData(1, -0.1f, 1, false)]
    public void A_room_knows_what_lies_in_it(float x, float y, float z, bool inside)
    {
        room.wallSet = angle;
        Assert.Equal(inside, room.Contains(InWorld(x, y, z)));
    }

    [Fact]
    public void The_ceiling_is_met_from_the_room_only()
    {
        room.wallSet = rectangle;
        Assert.True(world.Space.Cast(new Ray(InWorld(1, 1, 1), Vector3.UnitY), out var up));
        // From 1 metre up to 2.8 there are 1.8 metres, which are 9 units.
        Assert.Equal((room.ceiling, 9), (up.Object, MathF.Round(up.Distance, 3)));
        // This ray starts above the ceiling and reaches the floor, so the ceiling is no obstacle
        // from outside, where a camera may stand.
        Assert.True(world.Space.Cast(new Ray(InWorld(1, 9, 1), -Vector3.UnitY), out var down));
        Assert.Equal((room.floor, RoomObjects.FloorLayer), (down.Object, down.Object.Layer));
    }

    [Fact]
    public void The_new_room_is_announced_after_the_next_physics_step()
    {
        var heard = 0;
        room.onWallsRebuilded += () => heard++;
        room.wallSet = rectangle;
        // Assigning the corners has already built once, so this is the second build. Each build is
        // announced by itself, not at once but in the next frame, and then not again.
        room.buildWalls();
        Assert.Equal(0, heard);
        Frame();
        Assert.Equal(2, heard);
        Frame(3);
        Assert.Equal(2, heard);
    }

    [Fact]
    public void Walls_keep_their_looks_by_index_when_the_room_is_built_anew()
    {
        room.wallSet = rectangle;
        var wood = new Material("oak", "Custom/LayeredPBR");
        var wall = room.GetWallByIndex(3);
        wall.Need<MeshRenderer>().SharedMaterials = [wood];
        wall.Add(
            new MaterialChanged
            {
                normalMapName = "mat",
                colorStringRed = "12",
                WallImageCode = [1, 2],
            }
        );
        // The getter is read for its effect: after the rebuild wall 1 has a MaterialChanged
        // although none was added to it.
        _ = room.GetWallByIndex(1).Need<MeshRenderer>().Material;

        // A fifth corner moves the end of wall 3, which now runs from (0, 0, 3) to (-1, 0, 1). It
        // still keeps its look, because looks are carried over by index and not by place.
        room.wallSet = [.. rectangle, new(-1, 0, 1)];
        var look = room.GetWallByIndex(3).Need<MaterialChanged>();
        Assert.Same(wood, room.GetWallByIndex(3).Need<MeshRenderer>().SharedMaterials[0]);
        Assert.Equal(
            ("Designer_oak", "mat", "12", 2),
            (look.materialURL, look.normalMapName, look.colorStringRed, look.WallImageCode!.Length)
        );
        Assert.Equal("Yatak04", room.GetWallByIndex(1).Need<MaterialChanged>().materialURL);
        // There was no wall 4 before, so it has nothing to inherit.
        Assert.Null(room.GetWallByIndex(4).Get<MaterialChanged>());

        // A reset forgets the looks but not the corners: the walls can be built again at once and
        // come out plain.
        room.Reset();
        room.buildWalls();
        Assert.Single(room.Object.Children, child => child.Name == "Walls");
        Assert.Null(room.GetWallByIndex(3).Get<MaterialChanged>());
    }

    [Fact]
    public void Walls_that_came_with_the_scene_pass_on_what_was_changed()
    {
        var painted = new Material("paint");
        foreach (var code in (string[])["Yatak04", "boya"])
            room.Object.Child("Walls")!
                .Children.Add(
                    new SceneObject(code, new MeshRenderer { SharedMaterials = [painted] }, new ObjectProperties { rengi = code })
                );
        room.wallSet = rectangle;
        // Both walls of the scene had the painted material, but the code "Yatak04" counts as
        // unchanged. So only the second passes its paint on, to the wall with the same index.
        Assert.Equal([false, true, false, false], room.walls3D!.Select(wall => wall.Need<MeshRenderer>().SharedMaterials[0] == painted));
    }

    /// <summary>
    /// Makes a thing with a renderer of its own and a collider in a child, turned by yaw, and hands
    /// it to the room. Hiding has to reach both parts.
    /// </summary>
    OnWall Hang(float yaw)
    {
        var item = new OnWall();
        world.Add(
            new SceneObject($"at {yaw}", item, new MeshRenderer())
            {
                LocalAngles = new(0, yaw, 0),
                Children = { new SceneObject("part", new BoxCollider()) },
            }
        );
        room.AddOnWall(item);
        return item;
    }

    [Fact]
    public void What_hangs_on_walls_is_shown_unless_the_camera_looks_at_its_back()
    {
        var (ahead, aside, back) = (Hang(0), Hang(90), Hang(180));
        Frame(2);
        Assert.Equal((true, true, false), (ahead.rendering, aside.rendering, back.rendering));
        // The collider goes with the picture, otherwise a ray would still meet something that
        // nobody sees.
        Assert.False(back.Need<MeshRenderer>().Enabled || back.Object.Child("part")!.Need<BoxCollider>().Enabled);

        // In grid mode the choice is frozen: the camera now looks the way this thing faces, yet
        // five frames do not bring it back.
        room.GridMode = true;
        camera.LocalAngles = new(0, 180, 0);
        Frame(5);
        Assert.False(back.rendering);
        room.GridMode = false;
        // Destroyed while the room still has it on its list, so the next frame must pass over it
        // without an exception.
        ahead.Object.Destroy();
        Frame();
        Assert.Equal((true, true), (aside.rendering, back.rendering));
        // Looking straight down, the camera sees no thing from behind, and both stay visible.
        camera.LocalAngles = new(90, 0, 0);
        Frame();
        Assert.True(aside.rendering && back.rendering);
        // From this direction it would be hidden again. Outside the room it is no longer looked
        // after and keeps the state it had.
        new SceneObject("Taken out").Children.Add(back.Object);
        camera.LocalAngles = Vector3.Zero;
        Frame();
        Assert.True(back.rendering);
    }

    [Fact]
    public void A_reset_removes_what_hung_on_the_walls_even_when_the_room_is_hidden_meanwhile()
    {
        room.wallSet = rectangle;
        var window = Hang(0);
        room.Reset();
        Frame();
        // The walls are gone after one frame, while the window is removed later. Hiding the room
        // must complete that removal immediately, as no further frame is run before the check.
        Assert.True(window.Exists());
        Assert.Empty(room.wallsGO!.Children);
        room.Object.Shown = false;
        Assert.False(window.Exists());
    }

    [Fact]
    public void Rays_for_new_objects_run_level_and_start_beside_the_camera_or_above_the_last_unit()
    {
        camera.LocalPosition = new(0, 2, 0);
        camera.LocalAngles = new(0, 90, 0);
        var place = room.findPlace();
        // The camera is 2 units up, but the ray starts at height 0 and runs level in the direction
        // of the view.
        AssertNear(Vector3.Zero, place.Origin);
        AssertNear(Vector3.UnitX, place.Direction);

        var lower = world.Add(new SceneObject("lower") { LocalPosition = new(1, -3, 1) });
        var upper = new ObjectProperties { UpperKitchenObject_DefaultFloorHeight = 140 };
        world.Add(new SceneObject("upper", upper, new BoxCollider { Size = new(0.6f, 0.8f, 0.3f) }));
        var ray = room.findPlace_KitchenUpperObjects(lower, upper);
        // The start lies over the lower unit, 9 units above it, and the direction is no longer
        // that of the camera, which looks along x.
        AssertNear(new(1, -3 + 9, 1), ray.Origin);
        AssertNear(-Vector3.UnitZ, ray.Direction);
        upper.UpperKitchenObject_DefaultFloorHeight = 250;
        // With 250 the start would come too near the ceiling. It lies 0.8 units, the height given
        // to the collider, below the 14 units that 2.8 metres make.
        AssertNear(new(1, -3 + 14 - 0.8f, 1), room.findPlace_KitchenUpperObjects(lower, upper).Origin);
        camera.Destroy();
        // Without a camera there is still a ray, with a fixed diagonal direction, and no
        // exception.
        AssertNear(Vector3.Normalize(Vector3.One), room.findPlace().Direction);
    }
}
