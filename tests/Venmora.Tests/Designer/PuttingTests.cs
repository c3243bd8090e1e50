/*
 * Checks where products end up when they are put into a room, which of them touch, and how they
 * are lined up with each other. The constructor builds a world with the room below a scaled stage,
 * and Thing adds simple boxes to that stage. InWorld and OnPlan convert between metres on the plan
 * and world coordinates, so that expected places can be written as plan numbers. Putting moves a
 * product along a ray, Standing tells what it reaches into, and Beside and AxisChoices place it
 * relative to another product.
 */
using System.Numerics;
using Engine;
using Venmora.Designer;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Tests.Designer;

/// <summary>An L-shaped room: 6 × 5 m without the corner from (3, 2) on. Places are in metres of its plan.</summary>
public class PuttingTests
{
    /// <summary>
    /// xUnit makes a new instance for each test and each row of data, so nothing placed here
    /// reaches another test.
    /// </summary>
    readonly World world = new();
    readonly Appartment room;
    /// <summary>
    /// Parent of the products. It carries the scale, so their sizes and local positions are in
    /// metres.
    /// </summary>
    readonly SceneObject stage;

    public PuttingTests()
    {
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
        ContactRules.Set(world.Space);
        // The corners go round the outline, with the inner corner at (3, 2). The walls that the
        // tests use come from this assignment; buildWalls is not called here.
        room.wallSet = [new(0, 0, 0), new(6, 0, 0), new(6, 0, 2), new(3, 0, 2), new(3, 0, 5), new(0, 0, 5)];
    }

    /// <summary>
    /// The walls' origin lies at half the room's height, while y counts from the floor. In a room
    /// 2.5 m high, y = 0 becomes -1.25.
    /// </summary>
    Vector3 InWorld(float x, float y, float z) => room.wallsGO!.PointToWorld(new(x, y - room.height / 2, z));

    /// <summary>
    /// The reverse of InWorld: the floor is at y = 0 again.
    /// </summary>
    Vector3 OnPlan(SceneObject item) => room.wallsGO!.PointToLocal(item.Position) + new Vector3(0, room.height / 2, 0);

    /// <summary>
    /// Makes a box whose origin is in the middle of its bottom, so a product on the floor has y =
    /// 0. A box collider encloses the whole; the part below it has an exact collider, and its mesh
    /// is only the top face.
    /// </summary>
    SceneObject Thing(float width, float height, float depth, int layer = ContactRules.Usual, string above = "", bool toPoint = false)
    {
        var mesh = new Mesh
        {
            Positions =
            [
                new(-width / 2, height, -depth / 2),
                new(-width / 2, height, depth / 2),
                new(width / 2, height, depth / 2),
                new(width / 2, height, -depth / 2),
            ],
            Parts =
            [
                [0, 1, 2, 0, 2, 3],
            ],
        };
        var product = new SceneObject(
            "thing",
            new ObjectProperties { kumasAtilabilir8_KumasIsımleri = above, PlaceToPoint = toPoint },
            new BoxCollider { Size = new(width, height, depth), Centre = new(0, height / 2, 0) }
        )
        {
            Tag = "SceneObject",
            Layer = layer,
            Children = { new SceneObject("part", new MeshRenderer { Mesh = mesh }, new BoxCollider { Exact = true }) { Layer = 9 } },
        };
        stage.Children.Add(product);
        return product;
    }

    /// <summary>As somebody points who looks straight down.</summary>
    bool Put(SceneObject item, float x, float z) => Putting.Put(item, new Ray(InWorld(x, 9, z), -Vector3.UnitY), room);

    static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 3e-3f, $"{actual} instead of {expected}");

    /// <summary>
    /// A gap of 1 mm is kept to the wall, so half the depth of 0.5 m gives 0.501.
    /// </summary>
    [Fact]
    public void A_sofa_stands_with_its_back_to_the_wall_that_it_was_put_against()
    {
        var sofa = Thing(2, 0.8f, 1);
        Assert.True(Put(sofa, 1.5f, 3));
        AssertNear(new(1.5f, 0, 3), OnPlan(sofa));
        AssertNear(Vector3.UnitZ, sofa.Forward);
        Assert.True(Put(sofa, 0.3f, 3));
        AssertNear(new(0.501f, 0, 3), OnPlan(sofa));
        AssertNear(Vector3.UnitX, sofa.Forward);
        // Into the corner, nearer to the back wall: that one says where it looks.
        Assert.True(Put(sofa, 0.3f, 4.8f));
        AssertNear(new(1.001f, 0, 4.499f), OnPlan(sofa));
        AssertNear(-Vector3.UnitZ, sofa.Forward);
        // Against the wall of the missing corner.
        Assert.True(Put(sofa, 4.5f, 1.9f));
        AssertNear(new(4.5f, 0, 1.499f), OnPlan(sofa));
    }

    [Fact]
    public void Nothing_is_put_outside_the_room_or_where_the_walls_leave_no_place()
    {
        var sofa = Thing(2, 0.8f, 1);
        Put(sofa, 1.5f, 2);
        // These points are in the missing corner, to the left of the room and to its right.
        foreach (var (x, z) in ((float, float)[])[(4.5f, 3.5f), (-1, 2), (7, 1)])
            Assert.False(Put(sofa, x, z));
        // A refused attempt must leave the sofa where it stood before.
        AssertNear(new(1.5f, 0, 2), OnPlan(sofa));
        // This arm of the room is 3 m wide, so a thing of 3.2 m fits nowhere across it.
        Assert.False(Put(Thing(3.2f, 1, 3.2f), 1.5f, 3.5f));
    }

    [Fact]
    public void Rays_look_through_walls_seen_from_behind_and_through_hidden_ones()
    {
        var chair = Thing(0.5f, 0.8f, 0.5f);
        // From before the room, over the front wall, to the floor.
        var eye = InWorld(1.5f, 1.5f, -2);
        // The ray crosses the front wall's plane at z = 0, 0.75 m above the floor. It reaches the
        // floor only because that wall is seen from behind.
        var way = Vector3.Normalize(InWorld(1.5f, 0, 2) - eye);
        Assert.True(Putting.Put(chair, new Ray(eye, way), room));
        AssertNear(new(1.5f, 0, 2), OnPlan(chair));
        // At the back wall; hidden, it lets the look pass, and behind it there is nothing.
        way = Vector3.Normalize(InWorld(1.5f, 1.4f, 5) - eye);
        Assert.True(Putting.Put(chair, new Ray(eye, way), room));
        // Pointing at the wall 1.4 m up still puts the chair on the floor, with its back 1 mm from
        // the wall: 5 - 0.25 - 0.001.
        AssertNear(new(1.5f, 0, 4.749f), OnPlan(chair));
        // Only the renderers are switched off, and that alone has to be enough for the ray to
        // pass.
        foreach (var wall in room.wallsGO!.Children)
            wall.Need<MeshRenderer>().Enabled = false;
        Assert.False(Putting.Put(chair, new Ray(eye, way), room));
    }

    [Fact]
    public void Vases_stand_on_tables_and_lamps_hang_from_the_ceiling()
    {
        var board = Thing(1.6f, 0.8f, 0.4f);
        // The wall pushes the board to z = 4.799, so its top reaches from about 4.6 to 5.
        Put(board, 1.5f, 4.9f);
        var vase = Thing(0.2f, 0.4f, 0.2f, ContactRules.Loose);
        Assert.True(Put(vase, 1.2f, 4.95f));
        // It keeps its height when the wall pushes it forward.
        AssertNear(new(1.2f, 0.8f, 4.899f), OnPlan(vase));
        var eye = InWorld(1.5f, 1.5f, 1);
        // The ray rises and meets the back wall above the board, not the board itself. The vase
        // still has to come down on the board's top.
        Assert.True(Putting.Put(vase, new Ray(eye, Vector3.Normalize(InWorld(1.5f, 1.8f, 5) - eye)), room));
        Assert.Equal(0.8f, OnPlan(vase).Y, 3);

        // The height is set before the walls are built again, so the ceiling is at 2.5 m for what
        // follows.
        room.height = 2.5f;
        room.buildWalls();
        var lamp = Thing(0.5f, 0.7f, 0.5f, above: "210", toPoint: true);
        Put(lamp, 1.5f, 2);
        // Put to the point, the lamp hangs with its top at the ceiling: 2.5 - 0.7 = 1.8. Its "210"
        // does not count here.
        AssertNear(new(1.5f, 1.8f, 2), OnPlan(lamp));
        var shelf = Thing(0.5f, 0.7f, 0.5f, above: "150");
        Put(shelf, 1.5f, 2);
        // Without that flag the text is the height of the bottom in centimetres, 150 for 1.5 m.
        Assert.Equal(1.5f, OnPlan(shelf).Y, 3);
    }

    [Fact]
    public void A_product_knows_which_one_it_reaches_into()
    {
        var table = Thing(1.6f, 0.75f, 0.9f, ContactRules.Tables);
        var chair = Thing(0.5f, 0.8f, 0.5f, ContactRules.Seats);
        var rug = Thing(2, 0.01f, 3, ContactRules.Loose);
        // Table and chair overlap by 10 cm: the table ends at 2.45 and the chair begins at 2.35. A
        // seat may do that, and the rug lies under both without touching either.
        foreach (var item in (SceneObject[])[table, chair, rug])
            Put(item, 1.5f, item == chair ? 2.6f : 2);
        Assert.All((SceneObject[])[table, chair, rug], item => Assert.Null(Standing.Met(item)));
        var sofa = Thing(2, 0.8f, 1);
        Assert.True(Put(sofa, 1.5f, 2.9f));
        Assert.Null(Standing.Met(sofa));
        // Setting the position directly goes past the checks of Putting, so the sofa really stands
        // in both. Which of the two is reported is left open.
        sofa.Position = InWorld(1.5f, 0, 2.5f);
        Assert.Contains(Standing.Met(sofa), (SceneObject[])[table, chair]);
        chair.Destroy();
        // The rug also lies under the sofa but must not be reported.
        Assert.Equal(table, Standing.Met(sofa));
    }

    /// <summary>A chair goes under a table up to its middle, a stool wholly, and neither goes into a leg.</summary>
    [Theory]
    [InlineData(0.8f, 0, 0.6f, false)]
    [InlineData(0.8f, 0, 0.4f, true)]
    [InlineData(0.4f, 0, 0, false)]
    [InlineData(0.4f, 0.75f, 0.4f, true)]
    public void Seats_go_under_tables_but_not_into_their_legs(float height, float x, float z, bool meets)
    {
        // The table's edge is 0.45 m from its middle. The high chair is 5 cm above the table top:
        // at 0.6 its middle is still outside the edge, at 0.4 it is inside and they meet. The low
        // stool fits below.
        var (table, seat) = (Thing(1.6f, 0.75f, 0.9f, ContactRules.Tables), Thing(0.4f, height, 0.4f, ContactRules.Seats));
        Vector3[] legs = [new(-0.7f, 0, -0.4f), new(0.7f, 0, -0.4f), new(-0.7f, 0, 0.4f), new(0.7f, 0, 0.4f)];
        table.Children.Add(
            new SceneObject(
                "legs",
                new MeshRenderer
                {
                    // Each is a blade; all four are one mesh.
                    Mesh = new Mesh
                    {
                        Positions =
                        [
                            .. legs.SelectMany(at => (Vector3[])[at, at + new Vector3(0.05f, 0, 0.05f), at + new Vector3(0, 0.7f, 0)]),
                        ],
                        Parts =
                        [
                            [.. Enumerable.Range(0, 12)],
                        ],
                    },
                }
            )
        );
        seat.LocalPosition = table.LocalPosition + new Vector3(x, 0, z);
        // The answer must be the same from both sides.
        Assert.Equal((meets, meets), (Standing.Met(seat) == table, Standing.Met(table) == seat));
        // Without the rule in Nests the pair is not reported, even in the rows where they met just
        // before.
        world.Space.Nests = null;
        Assert.Null(Standing.Met(seat));
    }

    [Theory]
    [InlineData(0, Side.Right, 1.3002f, 0, 0.05f)]
    [InlineData(0, Side.Back, 0, 0, -0.5502f)]
    [InlineData(90, Side.Right, 0.05f, 0, -1.3002f)]
    [InlineData(0, Side.Above, 0, 0.8002f, 0)]
    public void Beside_another_product_is_flush_whatever_its_size_and_turn(float yaw, Side side, float x, float y, float z)
    {
        // The chair is scaled by 1.2, so its half width is 0.3 m. On the right that gives 1 + 0.3
        // and a gap of 0.0002. The 0.05 along the other axis brings the backs into line: 0.3 -
        // 0.25.
        var (sofa, chair) = (Thing(2, 0.8f, 0.5f), Thing(0.5f, 0.8f, 0.5f));
        (sofa.LocalScale, chair.LocalScale) = (new(1, 1, 1), new(1.2f, 1, 1.2f));
        sofa.LocalAngles = new(0, yaw, 0);
        Beside.Put(chair, side, sofa);
        AssertNear(new(x, y, z), chair.LocalPosition - sofa.LocalPosition);
        AssertNear(sofa.Forward, chair.Forward);
        Assert.Null(Standing.Met(chair));
    }

    /// <summary>
    /// The table reaches 2 m from its middle and the box 1 m. Outside the face that makes 3, with
    /// the middle on the face 2, and inside it 1; the sign tells the side.
    /// </summary>
    [Theory]
    [InlineData(2, 3, 0)]
    [InlineData(6, 2, 0)]
    [InlineData(10, 1, 0)]
    [InlineData(1, -3, 0)]
    [InlineData(4, 0, 3)]
    [InlineData(11, 0, -1)]
    public void A_place_along_an_axis_is_measured_from_the_other_products_faces(int number, float aside, float ahead)
    {
        var (table, box) = (Thing(4, 1, 4), Thing(2, 0.5f, 2));
        // Both are turned by 30 degrees, so the distances have to follow the table's own axes and
        // not those of the room.
        table.LocalAngles = box.LocalAngles = new(0, 30, 0);
        var axes = new AxisChoices();
        axes.Choose(number, 0);
        axes.Put(box, table);
        AssertNear(table.Right * aside + table.Forward * ahead, box.LocalPosition - table.LocalPosition);
        // What is chosen for the other axis leaves this one alone, until it is given up.
        var other = aside != 0 ? 4 : 2;
        axes.Choose(other, 0.5f * RoomSpace.Metre);
        axes.Put(box, table);
        AssertNear(
            table.Right * (aside != 0 ? aside : 3.5f) + table.Forward * (aside != 0 ? 3.5f : ahead),
            box.LocalPosition - table.LocalPosition
        );
        // 13 gives up the choice ahead and 14 the one aside, and the box goes back to the middle
        // of that axis.
        axes.Choose(aside != 0 ? 13 : 14, 0);
        axes.Put(box, table);
        AssertNear(table.Right * aside + table.Forward * ahead, box.LocalPosition - table.LocalPosition);
    }

    /// <summary>
    /// The table is 1 m high and the box 0.5 m. Tops level gives 0.5, the box's middle at the
    /// table's top 0.75, standing on it 1, and hanging below its bottom -0.5.
    /// </summary>
    [Theory]
    [InlineData(1, 0.5f)]
    [InlineData(4, 0.75f)]
    [InlineData(7, 1)]
    [InlineData(2, -0.5f)]
    [InlineData(8, 0)]
    [InlineData(3, 0.25f)]
    [InlineData(9, 0.5f)]
    public void A_height_is_measured_from_the_other_products_edges(int number, float height)
    {
        var (table, box) = (Thing(4, 1, 4), Thing(2, 0.5f, 2));
        var axes = new AxisChoices();
        // The distance is added upwards in each row, even below the table: -0.5 becomes -0.4. It
        // is given in world units, hence the factor, while the result is read in metres.
        axes.ChooseHeight(number, 0.1f * RoomSpace.Metre);
        axes.Put(box, table);
        AssertNear(new(0, height + 0.1f, 0), box.LocalPosition);
    }
}
