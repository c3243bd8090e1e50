/*
 * Checks how daylight spreads in a small room and how the space it spreads through answers
 * questions about its surfaces. Room builds that space from flat four-cornered shapes,
 * LightSpread.Find works out the light in it, and At reads a single cell of the result. The last
 * three tests leave the spreading out and ask LitSpace itself through Meet, NormalOf and IsFilled.
 */
using System.Numerics;

namespace Engine.Tests.Drawing;

public class LightSpreadTests
{
    const float Half = 10,
        Height = 12;

    /// <summary>A white room with a hole in the wall at +x.</summary>
    static LitSpace Room(bool window, bool board = false, bool sill = false)
    {
        var shapes = new List<LitSpace.Shape>();
        void Put(Vector3 a, Vector3 b, Vector3 c, Vector3 d) =>
            shapes.Add(
                new LitSpace.Shape([a, b, c, d], Inwards(a, b, c), Matrix4x4.Identity, new Look { Colour = new Vector3(0.7f) }, false)
            );
        // Orders the corners so that the triangles' normal points to the middle of the room, (0,
        // 6, 0). For the floor the cross product is (0, 400, 0) and the dot product 2400, so the
        // order stays; the ceiling gives -2400 and is turned round.
        static int[] Inwards(Vector3 a, Vector3 b, Vector3 c) =>
            Vector3.Dot(Vector3.Cross(b - a, c - a), new Vector3(0, Height / 2, 0) - a) > 0 ? [0, 1, 2, 0, 2, 3] : [0, 2, 1, 0, 3, 2];
        void Upright(float x, float from, float to, float low, float high) =>
            Put(new(x, low, from), new(x, high, from), new(x, high, to), new(x, low, to));

        Put(new(-Half, 0, -Half), new(-Half, 0, Half), new(Half, 0, Half), new(Half, 0, -Half));
        Put(new(-Half, Height, -Half), new(-Half, Height, Half), new(Half, Height, Half), new(Half, Height, -Half));
        foreach (var z in (ReadOnlySpan<float>)[-Half, Half])
            Put(new(-Half, 0, z), new(-Half, Height, z), new(Half, Height, z), new(Half, 0, z));
        Upright(-Half, -Half, Half, 0, Height);
        if (!window)
            Upright(Half, -Half, Half, 0, Height);
        else
        {
            // Four pieces leave an opening from -3 to 3 along z and from 4 to 9 in height, which
            // is why the tests look through it at height 6.
            Upright(Half, -Half, -3, 0, Height);
            Upright(Half, 3, Half, 0, Height);
            Upright(Half, -3, 3, 0, 4);
            Upright(Half, -3, 3, 9, Height);
        }
        if (board)
        {
            // Seen from both sides, close to the closed wall.
            Upright(-Half + 0.4f, -4, 4, 0, 8);
            // This copies the shape added last, so it must directly follow the board.
            shapes.Add(shapes[^1] with { Mirrored = true, Corners = [.. shapes[^1].Corners.Reverse()] });
        }
        if (sill)
            Put(new(Half, 4, -3), new(Half + 1, 4, -3), new(Half + 1, 4, 3), new(Half, 4, 3));
        // The sill juts out by one unit, and the space has to grow with it to hold the air
        // beneath.
        return new LitSpace(new Bounds(new(-Half, 0, -Half), new(sill ? Half + 1 : Half, Height, Half)), shapes);
    }

    static readonly LightSpread.Lighting day = new(Vector3.One, Vector3.UnitY, Vector3.Zero, new Vector3(0.015f));

    static (float Light, Vector3 Way) At(LightSpread.Result result, Vector3 point)
    {
        // Turns the point into cell numbers and drops the fractions; x runs fastest, then y, then
        // z. With 20 cells over a width of 20, x = 8 in a room that starts at -10 falls into cell
        // 18. The point has to lie inside the result, short of its far edges.
        var p = (point - result.Corner) / result.Size * new Vector3(result.Width, result.Height, result.Depth);
        var i = ((int)p.Z * result.Height + (int)p.Y) * result.Width + (int)p.X;
        return (result.Colours[i].Y, new Vector3(result.Ways[i].X, result.Ways[i].Y, result.Ways[i].Z));
    }

    [Fact]
    public void Light_comes_in_through_the_window_and_fades_into_the_room()
    {
        var light = LightSpread.Find(Room(window: true), day, default);
        // The window is in the wall at x = 10, so these points are 2, 10 and 18 units away from
        // it.
        var (near, middle, far) = (At(light, new(8, 6, 0)), At(light, new(0, 6, 0)), At(light, new(-8, 6, 0)));
        Assert.True(near.Light > middle.Light * 1.5f && middle.Light > far.Light, $"{near.Light} {middle.Light} {far.Light}");
        Assert.True(middle.Way.X > 0.15f, "The light comes from the window.");
        // No light creeps through the walls.
        Assert.InRange(At(light, new(-9.5f, 11.5f, -9.5f)).Light, 0, middle.Light * 1.5f);
    }

    [Fact]
    public void The_daylight_under_a_window_sill_stays_outside()
    {
        var light = LightSpread.Find(Room(window: true, sill: true), day, default);
        // The point is half a unit outside the wall, near the ground and far below the sill at
        // height 4.
        Assert.InRange(At(light, new(Half + 0.5f, 0.4f, 0)).Light, 0, At(light, new(0, 6, 0)).Light);
    }

    [Fact]
    public void A_closed_room_is_as_bright_as_any_other_and_evenly_lit()
    {
        var light = LightSpread.Find(Room(window: false), day, default);
        Assert.InRange(At(light, new(0, 6, 0)).Light, 0.8f, 2.2f);
        Assert.InRange(At(light, new(-8, 2, 8)).Light, 0.4f, 2.2f);
        // In the middle light arrives from all sides alike, so its directions nearly cancel out.
        Assert.True(At(light, new(0, 6, 0)).Way.Length() < 0.15f);
    }

    [Fact]
    public void The_sun_does_not_shine_through_a_wall_onto_what_stands_at_it()
    {
        // This sun stands low behind the closed wall at -x, and the board is 0.4 units inside that
        // wall. Any difference in front of the board would be sunlight that came through.
        var outside = day with { TowardsSun = Vector3.Normalize(new(-1, 0.4f, 0)), Sun = new Vector3(5) };
        var without = LightSpread.Find(Room(true, board: true), day, default);
        var with = LightSpread.Find(Room(true, board: true), outside, default);
        Assert.Equal(At(without, new(-8.5f, 4, 0)).Light, At(with, new(-8.5f, 4, 0)).Light, 0.01f);
    }

    [Fact]
    public void A_thin_board_has_no_side_of_its_own()
    {
        static LitSpace.Shape Face(float z, float right)
        {
            // A negative right swaps the sides: the diagonal then runs the other way and the
            // normal turns from -z to +z, so the two faces look away from each other.
            Vector3[] corners = [new(-right, 0, z), new(-right, 14, z), new(right, 14, z), new(right, 0, z)];
            return new(corners, [0, 1, 2, 0, 2, 3], Matrix4x4.Identity, new Look(), false);
        }
        // Its two faces are cut into triangles along different diagonals.
        var space = new LitSpace(new Bounds(new(-39, 0, -39), new(39, 32, 39)), [Face(-0.045f, 3), Face(0.045f, -3)]);
        // Whichever triangles a ray hits, the opposite normals of the two faces have to cancel to
        // almost nothing.
        for (var y = 0.5f; y < 14; y += 0.5f)
        for (var x = -2.5f; x < 3; x += 0.5f)
            Assert.InRange(space.NormalOf(space.Meet(new(x, y, -5), Vector3.UnitZ, out _)).Length(), 0, 0.1f);
    }

    [Theory]
    [InlineData(0.06f, false)]
    [InlineData(0.2f, true)]
    public void A_post_is_in_the_way_of_light_and_a_handle_is_not(float thick, bool hides)
    {
        // In the middle of a cube, with faces on all four sides.
        var (middle, half) = (new Vector3(0.125f, 6, 0.125f), thick / 2);
        Vector3[] corners = [new(-half, -2, -half), new(half, -2, -half), new(half, -2, half), new(-half, -2, half)];
        // Side i joins the corners i and i + 1 to the ones four places further on, which lie above
        // them; i = 3 gives 3, 0, 4 and 3, 4, 7. Top and bottom stay open.
        var sides = Enumerable.Range(0, 4).SelectMany(i => (int[])[i, (i + 1) % 4, (i + 1) % 4 + 4, i, (i + 1) % 4 + 4, i + 4]).ToArray();
        var bar = new LitSpace.Shape(
            [.. corners, .. corners.Select(corner => corner with { Y = 2 })],
            sides,
            Matrix4x4.CreateTranslation(middle),
            new Look(),
            false
        );
        Assert.Equal(hides, new LitSpace(new Bounds(new(-Half, 0, -Half), new(Half, Height, Half)), [bar]).IsFilled(middle));
    }

    [Fact]
    public void Ways_through_the_room_end_at_the_first_surface()
    {
        var room = Room(window: true);
        var wall = room.Meet(new(0, 6, 0), -Vector3.UnitX, out var distance);
        Assert.Equal(10, distance, 0.5f);
        Assert.Equal(1, room.NormalOf(wall).X, 0.01f);
        // Zero says that nothing was met: this way leads out through the window, and the next one
        // starts outside the space.
        Assert.Equal(0, room.Meet(new(0, 6, 0), Vector3.UnitX, out _));
        Assert.Equal(0, room.Meet(new(500, 6, 0), Vector3.UnitX, out _));
    }
}
