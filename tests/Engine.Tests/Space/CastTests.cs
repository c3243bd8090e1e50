/*
 * Checks what rays meet among box colliders, and how such a box is sized, turned and fitted to a
 * mesh. Box places a collider, and First casts a ray and gives the name of the nearest hit or
 * null. Apart from the test with the lowered chair, no frame is run, so queries have to see the
 * present state without waiting for a step.
 */
using System.Numerics;

namespace Engine.Tests.Space;

public class CastTests
{
    readonly World world = new();

    /// <summary>
    /// Things are put on layer 8 unless told otherwise, a layer that a cast without layers looks
    /// at.
    /// </summary>
    SceneObject Box(string name, Vector3 at, Vector3 size, int layer = 8) =>
        world.Add(new SceneObject(name, new BoxCollider { Size = size }) { LocalPosition = at, Layer = layer });

    string? First(Vector3 from, Vector3 direction, Layers? layers = null, float reach = float.PositiveInfinity) =>
        world.Space.Cast(new Ray(from, direction), out var hit, layers, reach) ? hit.Object.Name : null;

    [Fact]
    public void The_first_hit_is_the_nearest_that_the_layers_and_the_reach_allow()
    {
        Box("helper", new(0, 0, 2), Vector3.One, Layers.Helpers);
        Box("near", new(0, 0, 5), Vector3.One, 8);
        Box("far", new(0, 0, 9), Vector3.One, 10);
        Assert.Equal("near", First(Vector3.Zero, Vector3.UnitZ));
        Assert.Equal("helper", First(Vector3.Zero, Vector3.UnitZ, Layers.All));
        Assert.Equal("far", First(Vector3.Zero, Vector3.UnitZ, Layers.Of(10)));
        // The front of "near" is at 5 - 0.5 = 4.5, so a reach of 4.6 just meets it and one of 4.4
        // does not.
        Assert.Equal("near", First(Vector3.Zero, Vector3.UnitZ, reach: 4.6f));
        Assert.Null(First(Vector3.Zero, Vector3.UnitZ, reach: 4.4f));
        // CastAll lists the furthest first, the reverse of what one might expect, and like Cast it
        // leaves out the helper layer unless asked for it.
        Assert.Equal(["far", "near"], world.Space.CastAll(new Ray(Vector3.Zero, Vector3.UnitZ)).Select(hit => hit.Object.Name));
    }

    [Fact]
    public void A_hit_tells_point_face_and_distance_on_a_turned_and_stretched_box()
    {
        var box = Box("box", new(0, 0, 10), new(1, 1, 1));
        box.LocalAngles = new(0, 90, 0);
        // After the turn by 90 degrees, the length of 4 lies along the ray, so the front is at 10
        // - 2 = 8. The length of 2 lies across it, from -1 to 1, which is why the ray at 1.1
        // passes by. The negative scale must not turn the normal round.
        box.LocalScale = new(4, 1, -2);
        Assert.True(world.Space.Cast(new Ray(new(0.5f, 0, 0), Vector3.UnitZ), out var hit));
        Assert.Equal(8, hit.Distance, 4);
        Assert.True(Vector3.Distance(new(0.5f, 0, 8), hit.Point) < 1e-4f);
        Assert.True(Vector3.Distance(-Vector3.UnitZ, hit.Normal) < 1e-4f);
        Assert.Null(First(new(1.1f, 0, 0), Vector3.UnitZ));
    }

    [Theory]
    [InlineData(0, "wall")]
    [InlineData(0.5f, "wall")]
    [InlineData(0.6f, "wall")]
    [InlineData(-0.6f, "cabinet")]
    public void A_ray_does_not_meet_the_collider_it_starts_in_or_on(float x, string first)
    {
        // Reaches from -0.5 to 0.5. A start at 0 is inside and one at 0.5 is on its face, so both
        // go on to the wall; only the start at -0.6 has the cabinet still ahead.
        Box("cabinet", Vector3.Zero, Vector3.One);
        Box("wall", new(3, 0, 0), new(1, 5, 5));
        Assert.Equal(first, First(new(x, 0, 0), Vector3.UnitX));
    }

    [Fact]
    public void Every_change_is_seen_by_the_next_query()
    {
        var parent = world.Add(new SceneObject("parent"));
        var box = Box("box", new(0, 0, 5), Vector3.One);
        var collider = box.Need<BoxCollider>();
        box.SetParent(parent);
        void Expect(bool met) => Assert.Equal(met, First(Vector3.Zero, Vector3.UnitZ) is not null);

        Expect(true);
        // The box now covers x from 2.5 to 3.5, beside the ray at 0. With a width of 7 it reaches
        // from -0.5 to 6.5 and is met again, until the centre moves it away to 8.5 and beyond.
        parent.LocalPosition = new(3, 0, 0);
        Expect(false);
        collider.Size = new(7, 1, 1);
        Expect(true);
        collider.Centre = new(9, 0, 0);
        Expect(false);
        collider.Centre = Vector3.Zero;
        collider.Enabled = false;
        Expect(false);
        Assert.True(collider.Bounds.IsNone);
        collider.Enabled = true;
        parent.Shown = false;
        Expect(false);
        parent.Shown = true;
        Expect(true);
        // Shrinks the box to a point, which no ray may meet.
        parent.LocalScale = Vector3.Zero;
        Expect(false);
        parent.LocalScale = Vector3.One;
        // Copied while the original still exists. After the original is destroyed, the copy alone
        // must be met, and once it is destroyed too, nothing is, with no frame in between.
        var copy = box.Copy(parent);
        box.Destroy();
        Expect(true);
        copy.Destroy();
        Expect(false);
    }

    [Fact]
    public void What_faces_away_is_met_from_its_front_only()
    {
        // A height of 0 makes it a flat sheet that faces down, so the ray from below meets it and
        // the one from above goes through.
        Box("ceiling", new(0, 3, 0), new(5, 0, 5)).Need<BoxCollider>().Facing = -Vector3.UnitY;
        Assert.Equal("ceiling", First(Vector3.Zero, Vector3.UnitY));
        Assert.Null(First(new(0, 9, 0), -Vector3.UnitY));
    }

    [Fact]
    public void Many_askew_boxes_are_found_as_if_each_were_asked_alone()
    {
        // The fixed seed gives the same boxes and rays at each run, so a failure can be repeated.
        var random = new Random(5);
        float Next(float from, float to) => from + random.NextSingle() * (to - from);
        Vector3 Somewhere(float reach) => new(Next(-reach, reach), Next(-reach, reach), Next(-reach, reach));
        // Sizes are drawn from -8 to 8 on each axis, so negative ones are covered too.
        var boxes = Enumerable.Range(0, 203).Select(i => Box($"{i}", Somewhere(10), Somewhere(8))).ToList();
        foreach (var box in boxes)
            box.LocalAngles = Somewhere(180);
        // Removes 29 of the 203 boxes, so that the search is also tried after removals. The list
        // is made first because boxes changes inside the loop.
        foreach (var gone in boxes.Where((_, i) => i % 7 == 0).ToList())
        {
            gone.DestroyNow();
            boxes.Remove(gone);
        }

        var met = 0;
        for (var i = 0; i < 200; i++)
        {
            // One ray in three runs exactly along an axis, with two components of zero, which
            // random directions would hardly ever give.
            var ray = new Ray(Somewhere(12), i % 3 == 0 ? Vector3.UnitX : Vector3.Normalize(Somewhere(1)));
            // The yardstick: each box is asked by itself, without a search among many. CastAll has
            // to find the same ones.
            var alone = boxes.Where(box => world.Space.Cast(ray, box.Need<BoxCollider>(), out _)).Select(box => box.Name).Order().ToList();
            Assert.Equal(alone, world.Space.CastAll(ray).Select(hit => hit.Object.Name).Order());
            // The last of CastAll is the nearest, so it has to be the hit that Cast gives. With no
            // hit both sides are null.
            Assert.Equal(world.Space.CastAll(ray).LastOrDefault().Collider, world.Space.Cast(ray, out var first) ? first.Collider : null);
            met += alone.Count;
        }
        // Guards the test itself: if the rays hardly met anything, the comparisons above would
        // prove little.
        Assert.InRange(met, 300, 20000);
    }

    [Fact]
    public void An_exact_collider_is_met_where_its_mesh_is()
    {
        // A ramp: at the front it lies on the ground, at the back it is as high as its box.
        var ramp = new Mesh
        {
            Positions = [new(-1, 0, 0), new(-1, 2, 2), new(1, 2, 2), new(1, 0, 0)],
            Parts =
            [
                [0, 1, 2],
                [0, 2, 3],
            ],
        };
        var item = world.Add(
            new SceneObject("ramp", new MeshRenderer { Mesh = ramp }, new BoxCollider { Exact = true })
            {
                LocalPosition = new(0, 0, 5),
                LocalScale = new(2, 1, 1),
            }
        );
        // Stretched to twice its width, the ramp reaches x 1.5. Its height is z - 5, so a ray at
        // height 1 meets it at z 6, inside the box that starts at z 5.
        Assert.True(world.Space.Cast(new Ray(new(1.5f, 1, 0), Vector3.UnitZ), out var hit));
        Assert.Equal(6, hit.Distance, 4);
        Assert.True(Vector3.Distance(Vector3.Normalize(new(0, 1, -1)), hit.Normal) < 1e-4f);
        // Rises by 0.05 for each unit, so it is at 2.15 when it gets to z 5, above the ramp and
        // its box.
        Assert.Null(First(new(0, 1.9f, 0), Vector3.Normalize(new(0, 0.05f, 1))));
        item.Need<BoxCollider>().Exact = false;
        // Gets to z 5 at a height of 1.95, just below the top of the box at 2, so the plain box is
        // met at its front.
        Assert.Equal("ramp", First(new(0, 1.7f, 0), Vector3.Normalize(new(0, 0.05f, 1))));
    }

    [Fact]
    public void An_outlined_floor_has_no_missing_corner_and_still_carries_what_is_lowered()
    {
        // An L: a square of 4 by 4 without the quarter where x and y are both above 2. The turn by
        // 90 degrees lays it flat, and y becomes z.
        var outline = new Mesh
        {
            Positions = [new(0, 0, 0), new(0, 4, 0), new(2, 4, 0), new(2, 2, 0), new(4, 2, 0), new(4, 0, 0)],
            Parts =
            [
                [0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5],
            ],
        };
        world.Add(
            new SceneObject("floor", new MeshRenderer { Mesh = outline }, new BoxCollider { Outlined = true })
            {
                LocalAngles = new(90, 0, 0),
            }
        );
        Assert.Equal("floor", First(new(1, 3, 3), -Vector3.UnitY));
        Assert.Null(First(new(3, 3, 3), -Vector3.UnitY));
        var chair = Box("chair", new(1, 2, 1), Vector3.One);
        for (var i = 0; i < 60; i++)
        {
            (chair.Get<Body>() ?? chair.Add(new Body())).Velocity = new(0, -5, 0);
            world.Frame(World.StepLength);
        }
        // Half the chair's height above the floor: it was lowered from 2 and came to rest on the
        // outline instead of passing through.
        Assert.Equal(0.5f, chair.Position.Y, 0.01f);
    }

    [Fact]
    public void A_new_collider_fits_the_mesh_and_keeps_that_size()
    {
        var mesh = new Mesh { Positions = [new(-1, 0, 0), new(3, 2, 1)] };
        var item = world.Add(new SceneObject("sofa", new MeshRenderer { Mesh = mesh }) { LocalScale = new(5) });
        var collider = item.Add(new BoxCollider());
        // The mesh spans (-1, 0, 0) to (3, 2, 1), which gives the size and the middle. Both are in
        // the object's own measure; the scale of 5 shows only in Bounds.
        Assert.Equal((new Vector3(4, 2, 1), new Vector3(1, 1, 0.5f)), (collider.Size, collider.Centre));
        Assert.Equal(new Vector3(20, 10, 5), collider.Bounds.Size);
        // The fit is made once, when the collider is added. A later mesh must not change it.
        item.Need<MeshRenderer>().Mesh = new Mesh();
        Assert.Equal(new Vector3(4, 2, 1), collider.Size);
    }

    [Theory]
    [InlineData(9, 0, 0, 5, 0, 0)]
    [InlineData(9, 9, 9, 5, 1, 0.5f)]
    [InlineData(1, 0.5f, 0, 1, 0.5f, 0)]
    public void The_closest_point_lies_on_the_box_or_is_the_point_itself(float x, float y, float z, float cx, float cy, float cz)
    {
        var item = Box("box", Vector3.Zero, new(1, 2, 10));
        // Turned, the box reaches 5 along x, 1 along y and 0.5 along z to either side. So (9, 9,
        // 9) is held to (5, 1, 0.5), while (1, 0.5, 0) is inside and stays as it is.
        item.LocalAngles = new(0, 90, 0);
        Assert.True(Vector3.Distance(new(cx, cy, cz), item.Need<BoxCollider>().ClosestPoint(new(x, y, z))) < 1e-4f);
    }
}
