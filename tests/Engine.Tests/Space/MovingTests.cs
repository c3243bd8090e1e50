/*
 * Checks how bodies are stopped, slide, get free and move as sets or groups, and how room is found
 * for them. Thing places a collider; Push sees to it that the item has a Body, drives it for a
 * time and gives its last position. A further push starts from where the one before ended, so the
 * order of pushes within a test matters.
 */
using System.Numerics;

namespace Engine.Tests.Space;

public class MovingTests
{
    readonly World world = new();

    SceneObject Thing(string name, Vector3 at, Vector3 size, float yaw = 0) =>
        world.Add(new SceneObject(name, new BoxCollider { Size = size }) { LocalPosition = at, LocalAngles = new(0, yaw, 0) });

    /// <summary>Pushes a cube of size 1 for some seconds and tells where it ends.</summary>
    Vector3 Push(SceneObject item, Vector3 velocity, float seconds = 1, Freeze freeze = Freeze.Rotation)
    {
        // The freeze counts only when the body is made here; a later push keeps the body and its
        // freeze as they are.
        var body = item.Get<Body>() ?? item.Add(new Body { Freeze = freeze });
        for (var i = 0; i < seconds / World.StepLength; i++)
        {
            // Set anew before each step, so the push does not depend on what the last step left of
            // the velocity.
            body.Velocity = velocity;
            world.Frame(World.StepLength);
        }
        return item.Position;
    }

    static void AssertAt(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 2e-3f, $"{actual} instead of {expected}");

    [Fact]
    public void A_body_stops_at_a_wall_and_slides_along_it_into_the_corner()
    {
        var sofa = Thing("sofa", Vector3.Zero, Vector3.One);
        Thing("east", new(3, 0, 0), new(1, 1, 20));
        Thing("north", new(0, 0, 6), new(20, 1, 1));
        // The east wall begins at 2.5, and half the sofa is 0.5, so x ends at 2 while z goes its
        // full 1. The next push adds the north wall, which begins at 5.5 and gives z 5. The last
        // one leads away from both and must not be held.
        AssertAt(new(2, 0, 1), Push(sofa, new(10, 0, 1)));
        AssertAt(new(2, 0, 5), Push(sofa, new(10, 0, 10)));
        AssertAt(new(1, 0, 4), Push(sofa, new(-1, 0, -1)));
    }

    [Fact]
    public void No_speed_is_high_enough_to_pass_through_a_thin_wall()
    {
        var sofa = Thing("sofa", Vector3.Zero, Vector3.One);
        // Has no thickness at all, and at this speed a single step goes far beyond it. The sofa
        // must still stop in front, at 2.5 - 0.5.
        Thing("pane", new(2.5f, 0, 0), new(0, 5, 5));
        AssertAt(new(2, 0, 0), Push(sofa, new(6000, 0, 0)));
    }

    [Fact]
    public void Along_a_slanted_wall_the_rest_of_the_motion_goes_on()
    {
        var sofa = Thing("sofa", Vector3.Zero, Vector3.One, yaw: 45);
        Thing("slant", new(3, 0, 3), new(1, 1, 50), yaw: -45);
        var end = Push(sofa, new(0, 0, 10));
        Assert.InRange(end.X, -4, -1);
        // The wall's middle line is x + z = 6, which is √18 from the origin. Half the wall and
        // half the sofa, 0.5 each, are taken off, as the sofa is turned to lie flat against it.
        // The range for x shows that it also slid sideways.
        Assert.Equal((end.X + end.Z) / MathF.Sqrt(2), MathF.Sqrt(18) - 1, 0.01f);
    }

    [Fact]
    public void Neighbours_that_stand_flush_and_floors_do_not_hold_a_body()
    {
        var unit = Thing("unit", Vector3.Zero, Vector3.One);
        Thing("left", new(-1, 0, 0), Vector3.One);
        // Leaves a gap of only 0.0005, while the left neighbour and the floor touch exactly. None
        // of the three may brake a motion along them.
        Thing("right", new(1.0005f, 0, 0), Vector3.One);
        Thing("floor", new(0, -0.5f, 0), new(30, 0, 30));
        AssertAt(new(0, 0, -2), Push(unit, new(0, 0, -2)));
    }

    [Fact]
    public void A_body_can_leave_what_it_stands_in_but_not_come_back()
    {
        var chair = Thing("chair", new(0.3f, 0, 0), Vector3.One);
        Thing("table", Vector3.Zero, Vector3.One);
        AssertAt(new(3.3f, 0, 0), Push(chair, new(3, 0, 0)));
        // Would go back by 6 from 3.3, but outside the table the chair is blocked like anything
        // else and stops when the faces touch, at 0.5 + 0.5.
        AssertAt(new(1, 0, 0), Push(chair, new(-3, 0, 0), 2));
    }

    [Fact]
    public void Frozen_axes_triggers_and_kinematic_bodies_do_as_they_say()
    {
        var part = Thing("part", Vector3.Zero, Vector3.One);
        var zone = Thing("zone", new(0, 2, 0), Vector3.One).Need<BoxCollider>();
        zone.Trigger = true;
        Assert.Equal(122, (int)(Freeze.PositionX | Freeze.PositionZ | Freeze.Rotation));
        // Only y is free, so the part rises by the full 3, straight through the trigger between
        // 1.5 and 2.5.
        AssertAt(new(0, 3, 0), Push(part, new(3, 3, 3), freeze: (Freeze)122));
        // A trigger that blocks stops the part below it, at 2 - 0.5 - 0.5 = 1.
        zone.Blocks = true;
        part.LocalPosition = Vector3.Zero;
        AssertAt(new(0, 1, 0), Push(part, new(3, 3, 3)));
        // From here on, the velocity that Push sets has no effect, and the part stays at 1.
        part.Need<Body>().Kinematic = true;
        AssertAt(new(0, 1, 0), Push(part, new(0, -3, 0)));
    }

    [Fact]
    public void A_member_can_be_pushed_up_to_the_next_one_of_its_set()
    {
        var set = world.Add(new SceneObject("set", new Body()));
        var chair = Thing("chair", Vector3.Zero, Vector3.One);
        set.Children.Add(chair);
        set.Children.Add(Thing("lamp", new(3, 0, 0), Vector3.One));
        // Moves the chair alone, although the Body is the set's. The lamp belongs to the same set
        // and still stops it at 3 - 1 = 2; along z nothing is in the way.
        world.Space.Push(chair, new(5, 0, 1));
        AssertAt(new(2, 0, 1), chair.Position);
        set.Need<Body>().Freeze = Freeze.PositionZ;
        // The frozen z takes the 1 out of the motion, and the chair goes along with its set from x
        // 2 to 1.
        world.Space.Push(set, new(-1, 0, 1));
        AssertAt(new(1, 0, 1), chair.Position);
    }

    [Fact]
    public void A_group_moves_as_one_and_any_member_stops_it()
    {
        var group = world.Add(new SceneObject("group"));
        group.Children.Add(Thing("a", Vector3.Zero, Vector3.One));
        group.Children.Add(Thing("b", new(0.5f, 0, 3), Vector3.One));
        Thing("post", new(4, 0, 3), Vector3.One);
        // Only "b" has the post ahead: its front at 1 meets the post's side at 3.5 after 2.5, and
        // "a" has to stop with it although its own way is free.
        AssertAt(new(2.5f, 0, 0), Push(group, new(8, 0, 0)));
    }

    /// <summary>The sofa leaves the bench, and the pouf that comes along stands beside the lamp, not in it.</summary>
    [Fact]
    public void Where_a_group_finds_room_its_smallest_member_has_room_too()
    {
        var group = world.Add(new SceneObject("group"));
        group.Children.Add(Thing("sofa", Vector3.Zero, new(3, 1, 1)));
        group.Children.Add(Thing("pouf", new(0, 0, 5), new(0.5f)));
        Thing("bench", new(0, 0, 0.5f), new(3, 1, 2));
        Thing("lamp", new(0, 0, 3.6f), new(0.5f));
        world.Frame(World.StepLength);
        var way = world.Space.FindRoom(group, Vector3.Zero, Vector3.Zero, _ => true)!.Value;
        // Moving by -1 along z takes the sofa out of the bench, but puts the pouf at z 4, into the
        // lamp at 3.6. A step of 0.25 + 0.25 to the side clears it; left and right are equally
        // good, hence Abs.
        AssertAt(new(0.5f, 0, -1), way with { X = Math.Abs(way.X) });
    }
}
