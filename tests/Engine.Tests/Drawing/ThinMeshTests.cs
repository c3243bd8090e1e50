/*
 * Checks what thinning a mesh keeps while it drops triangles: the closed surface of a ball, a
 * texture beside a seam, flat shading, painted patterns and very small pieces. Net builds a shape
 * as a grid bent by a function, and Ball is such a grid closed to a sphere. Tests either pass
 * their shape to Thin, which drives a MeshThinner by hand and returns the corner indices that are
 * left, three to a triangle, or ask ThinMesh.Of for finished versions. The indices from Thin point
 * into the positions of the mesh that was passed in, so places, normals and colours are looked up
 * there.
 */
using System.Numerics;

namespace Engine.Tests.Drawing;

public class ThinMeshTests
{
    /// <summary>A net of squares that a function puts in its place; where it closes, corners stand twice.</summary>
    static Mesh Net(int across, int down, Func<Vector2, Vector3> place)
    {
        var (positions, uvs, part) = (new List<Vector3>(), new List<Vector2>(), new List<int>());
        for (var y = 0; y <= down; y++)
        for (var x = 0; x <= across; x++)
        {
            // Dividing by the count itself gives exactly 1 in the last column and row, which Ball
            // relies on when it asks for 0 or 1.
            var uv = new Vector2(x / (float)across, y / (float)down);
            positions.Add(place(uv));
            uvs.Add(uv);
        }
        for (var y = 0; y < down; y++)
        for (var x = 0; x < across; x++)
        {
            // Corners lie row by row with across + 1 to a row, so the one below a is a + across +
            // 1. A net of 1 × 1 gives 0, 2, 1 and 1, 2, 3: six indices for a square, with both
            // triangles turning the same way.
            var a = y * (across + 1) + x;
            part.AddRange([a, a + across + 1, a + 1, a + 1, a + across + 1, a + across + 2]);
        }
        return new Mesh
        {
            Positions = [.. positions],
            Uvs = [.. uvs],
            Parts =
            [
                [.. part],
            ],
        };
    }

    /// <summary>
    /// The radius is 1, and there are twice as many squares round as down: Ball(32) has 64 × 32
    /// squares, which are 4096 triangles or 12288 indices.
    /// </summary>
    static Mesh Ball(int fineness) => Net(fineness * 2, fineness, uv =>
        {
            // The seam and the poles are to meet to the last bit.
            var (round, up) = (uv.X is 0 or 1 ? 0 : uv.X * MathF.Tau, uv.Y * MathF.PI);
            var wide = uv.Y is 0 or 1 ? 0 : MathF.Sin(up);
            return new Vector3(wide * MathF.Cos(round), MathF.Cos(up), wide * MathF.Sin(round));
        });

    static int[] Thin(Mesh mesh, float off)
    {
        var thinner = new MeshThinner();
        // What is left of another shape has no part in this one.
        thinner.Begin(Ball(20));
        thinner.Thin(0.1f);
        thinner.Begin(mesh);
        thinner.Thin(off);
        // What is left of the parts is joined into one array, which loses the borders between
        // them; the shapes passed in here have a single part.
        return [.. Enumerable.Range(0, mesh.Parts.Length).SelectMany(part => thinner.Left(part).ToArray())];
    }

    /// <summary>
    /// The share is one of indices: of 12288, at most 9830 may be left at 0.002 and 1474 at 0.02.
    /// </summary>
    [Theory]
    [InlineData(0.002f, 0.8)]
    [InlineData(0.02f, 0.12)]
    public void A_ball_stays_round_and_closed_with_fewer_triangles(float off, double most)
    {
        var ball = Ball(32);
        var left = Thin(ball, off);
        Assert.InRange(left.Length, 60, ball.Parts[0].Length * most);
        // Sides are keyed by position and not by index, because two indices share one place along
        // the seam and would look like a gap there.
        var sides = new Dictionary<(Vector3, Vector3), int>();
        for (var i = 0; i < left.Length; i += 3)
        {
            var (a, b, c) = (ball.Positions[left[i]], ball.Positions[left[i + 1]], ball.Positions[left[i + 2]]);
            // The middle of a flat triangle lies inside the sphere, so 1 is the upper bound; at
            // 0.02 it may sink to 0.92.
            Assert.InRange(((a + b + c) / 3).Length(), 1 - 4 * off, 1);
            foreach (var side in new[] { (a, b), (b, c), (c, a) })
                sides[side] = sides.GetValueOrDefault(side) + 1;
        }
        // Neighbours walk their common side in opposite directions, so the surface is closed if
        // both directions occur equally often. A side whose ends coincide, as at a pole, is its
        // own reverse and passes.
        Assert.All(sides, side => Assert.Equal(side.Value, sides.GetValueOrDefault((side.Key.Item2, side.Key.Item1))));
    }

    [Fact]
    public void A_texture_stays_in_its_place_on_both_sides_of_a_seam()
    {
        static Vector3 Place(Vector2 uv) => new(uv * 4, 0);
        // The nets meet at x = 4, where the left one ends with texture coordinate 1 and the right
        // one begins with 0. A triangle with corners from both would smear the texture.
        var (left, right) = (Net(8, 8, Place), Net(8, 8, uv => Place(uv) + new Vector3(4, 0, 0)));
        var count = left.Positions.Length;
        var both = new Mesh
        {
            Positions = [.. left.Positions, .. right.Positions],
            Uvs = [.. left.Uvs, .. right.Uvs],
            Parts =
            [
                [.. left.Parts[0], .. right.Parts[0].Select(corner => corner + count)],
            ],
        };
        var thin = Thin(both, 0.01f);
        Assert.InRange(thin.Length, 4 * 3, 12 * 3);
        var area = 0f;
        for (var i = 0; i < thin.Length; i += 3)
        {
            var corners = thin[i..(i + 3)];
            Assert.True(corners.All(corner => corner < count) || corners.All(corner => corner >= count));
            area +=
                Vector3
                    .Cross(both.Positions[corners[1]] - both.Positions[corners[0]], both.Positions[corners[2]] - both.Positions[corners[0]])
                    .Length() / 2;
        }
        // Areas are summed without sign, so a hole lowers the sum and a fold raises it; two
        // squares of 4 × 4 make 32.
        Assert.Equal(32, area, 0.01f);
    }

    [Fact]
    public void Flat_sides_of_a_basin_shine_flat()
    {
        // Two walls with a fine rounding between them.
        var basin = Net(20, 4, uv =>
        {
            // uv.X * 20 is the column. Columns 0 to 2 have angle 0 and 18 to 20 a quarter turn;
            // column 10 stands at 45 degrees.
            var angle = Math.Clamp(uv.X * 20 - 2, 0, 16) / 16 * MathF.PI / 2;
            // The outer columns are moved away to form the walls: columns 0 and 1 get x = −1 and
            // −0.5, columns 19 and 20 are shifted in z by 0.5 and 1.
            var beside =
                uv.X < 0.1f ? new Vector3(10 * uv.X - 1, 0, 0)
                : uv.X > 0.9f ? new Vector3(0, 0, 10 * uv.X - 9)
                : Vector3.Zero;
            return new Vector3(MathF.Sin(angle) * 0.04f, uv.Y, (1 - MathF.Cos(angle)) * 0.04f) + beside;
        });
        basin.Normals =
        [
            .. basin
                .Uvs.Select(uv => Math.Clamp(uv.X * 20 - 2, 0, 16) / 16 * MathF.PI / 2)
                .Select(angle => new Vector3(MathF.Sin(angle), 0, -MathF.Cos(angle))),
        ];
        var thin = Thin(basin, 0.02f);
        Assert.InRange(thin.Length, 12, basin.Parts[0].Length / 3);
        foreach (var corners in thin.Chunk(3))
        {
            var across = Vector3.Cross(
                basin.Positions[corners[1]] - basin.Positions[corners[0]],
                basin.Positions[corners[2]] - basin.Positions[corners[0]]
            );
            // This length is twice the area. Triangles within the rounding stay below 0.1, as it
            // is about 0.06 wide and 1 high, and they may point between the walls.
            if (across.Length() < 0.1f)
                continue;
            // Abs lets a triangle face either way, and 0.97 allows about 14 degrees between it and
            // the normals at its corners.
            Assert.All(corners, corner =>
                Assert.InRange(MathF.Abs(Vector3.Dot(Vector3.Normalize(across), basin.Normals[corner])), 0.97f, 1.001f)
            );
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_is_painted_on_a_flat_side_stays(bool picture)
    {
        // From the left to the middle, and back to the right: as a mirrored picture, or as colours of the corners.
        static float Painted(float x) => 1 - MathF.Abs(2 * x - 1);
        var flat = Net(16, 16, uv => new Vector3(uv, 0));
        if (picture)
            flat.Uvs = [.. flat.Uvs.Select(uv => new Vector2(Painted(uv.X), uv.Y))];
        else
            flat.Colours = [.. flat.Uvs.Select(uv => new Colour(Painted(uv.X), 0, 0))];
        var thin = Thin(flat, 0.01f);
        Assert.InRange(thin.Length, 4 * 3, 40 * 3);
        // A triangle with corners at x = 0, 1 and 1 fits the flat shape, but its corners average 0
        // where the pattern at 2/3 is 0.67. So the fold in the middle has to survive.
        foreach (var corners in thin.Chunk(3))
            Assert.Equal(
                Painted(corners.Average(corner => flat.Positions[corner].X)),
                corners.Average(corner => picture ? flat.Uvs[corner].X : flat.Colours[corner].R),
                0.1f
            );
    }

    [Fact]
    public void Leaves_do_not_fall()
    {
        // Each leaf is two triangles, too small to be seen alone, and nothing beside the pot.
        var leaves = Enumerable
            .Range(0, 200)
            .Select(i => Net(1, 1, uv => new Vector3(uv * 0.02f, 0) + new Vector3(i % 20, i / 20, i % 7) / 10))
            .ToArray();
        var pot = Ball(16);
        // A leaf has 4 corners and 6 indices, so the leaves fill positions 0 to 799, the pot
        // starts at 800, and 200 × 6 = 1200 indices mean that no leaf is missing.
        var plant = new Mesh
        {
            Positions = [.. leaves.SelectMany(leaf => leaf.Positions), .. pot.Positions],
            Parts =
            [
                [.. leaves.SelectMany((leaf, i) => leaf.Parts[0].Select(corner => corner + i * 4))],
                [.. pot.Parts[0].Select(corner => corner + 800)],
            ],
        };
        Assert.All(ThinMesh.Of(plant, new MeshThinner()).Versions, version => Assert.Equal(1200, version.Parts[0].Count));
    }

    [Fact]
    public void A_small_knob_stays_beside_a_large_side()
    {
        // The knob is 0.02 wide, less than the 0.05 given to Thin, and stands at z = 1.5, clear of
        // the ball.
        var (side, knob) = (Ball(16), Net(2, 2, uv => new Vector3(uv * 0.02f, 1.5f)));
        var count = side.Positions.Length;
        var door = new Mesh
        {
            Positions = [.. side.Positions, .. knob.Positions],
            Parts =
            [
                [.. side.Parts[0], .. knob.Parts[0].Select(corner => corner + count)],
            ],
        };
        Assert.Contains(Thin(door, 0.05f), corner => corner >= count);
    }

    /// <summary>
    /// Positions that are not finite and indices outside 0 to 324 must lead to no versions rather
    /// than to an exception.
    /// </summary>
    [Fact]
    public void A_damaged_shape_is_no_trouble()
    {
        var ball = Ball(12);
        ball.Positions[40] = new Vector3(float.NaN);
        ball.Positions[90] = new Vector3(float.PositiveInfinity);
        ball.Parts[0][7] = -5;
        ball.Parts[0][100] = 1 << 30;
        Assert.Empty(ThinMesh.Of(ball, new MeshThinner()).Versions);
    }
}
