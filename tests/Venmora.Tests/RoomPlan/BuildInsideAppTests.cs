/*
 * Checks how BuildInsideApp cuts an outline of corners into triangles, both as the bare index list
 * that Process fills and as the mesh that GenFronXZ makes. Outline turns text such as "0,0 4,0"
 * into corners for these tests. A negative Area means a clockwise turn, which each triangle must
 * have whichever way the outline itself runs.
 */
using System.Numerics;
using Venmora.RoomPlan;

namespace Venmora.Tests.RoomPlan;

public class BuildInsideAppTests
{
    static Vector2[] Outline(string corners) =>
        [
            .. corners
                .Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Select(pair => pair.Split(','))
                .Select(pair => new Vector2(float.Parse(pair[0]), float.Parse(pair[1]))),
        ];

    [Theory]
    [InlineData("0,0 1,0 1,1 0,1", true, "1 0 3 3 2 1")]
    [InlineData("0,0 1,0 0,1", true, "1 0 2")]
    [InlineData("0,0 1,0", false, "")]
    [InlineData("0,0 1,0 2,0", false, "")]
    public void An_outline_is_cut_into_these_triangles(string corners, bool whole, string expected)
    {
        var triangles = new List<int>();
        Assert.Equal(whole, BuildInsideApp.Process(Outline(corners), triangles, out _));
        Assert.Equal(expected, string.Join(' ', triangles));
    }

    [Theory]
    [InlineData("0,0 4,0 4,3 0,3")]
    [InlineData("0,3 4,3 4,0 0,0")]
    [InlineData("0,0 6,0 6,2 3,2 3,5 0,5")]
    [InlineData("0,0 2,0 4,0 4,3 2,3 0,3")]
    [InlineData("0,0 5,0 5,5 4,5 4,1 1,1 1,5 0,5")]
    public void The_triangles_cover_the_outline_once_and_run_clockwise(string corners)
    {
        var outline = Outline(corners);
        var mesh = BuildInsideApp.GenFronXZ(outline.Select(corner => new Vector3(corner.X, 0, corner.Y)));
        Assert.Equal(outline, mesh.Uvs);
        Assert.Equal(new Vector3(0, 0, -1), mesh.Normals[0]);
        var areas = mesh.Parts[0].Chunk(3).Select(triangle => BuildInsideApp.Area([.. triangle.Select(i => outline[i])])).ToList();
        Assert.All(areas, area => Assert.True(area < 0));
        // An overlap would make the sum too large and a gap too small: the L-shaped outline must
        // give 6 × 2 + 3 × 3 = 21. Math.Abs is needed because the second outline runs clockwise
        // and so has a negative area itself.
        Assert.Equal(Math.Abs(BuildInsideApp.Area(outline)), -areas.Sum(), 4);
    }

    [Fact]
    public void Of_a_crossed_outline_a_part_is_shown()
    {
        var triangles = new List<int>();
        Assert.False(BuildInsideApp.Process(Outline("0,0 4,0 1,3 3,3 0,1"), triangles, out _));
        Assert.Equal(0, triangles.Count % 3);
    }
}
