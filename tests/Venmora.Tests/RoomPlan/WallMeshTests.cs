/*
 * Checks the mesh of a wall with openings by measuring it, so that the tests do not depend on how
 * the surface is cut into triangles. Make builds the wall, and Areas adds up the square metres for
 * each direction that a surface faces. The side towards the room faces -Z, and the faces inside an
 * opening look along X and Y.
 */
using System.Numerics;
using Engine;
using Venmora.RoomPlan;

namespace Venmora.Tests.RoomPlan;

public class WallMeshTests
{
    const float Length = 4,
        Height = 2.5f;

    static Mesh Make(params WallOpening[] openings) => WallMesh.Make(Length, Height, 0.2f, openings);

    /// <summary>Square metres by the direction that a surface faces.</summary>
    static Dictionary<Vector3, float> Areas(Mesh mesh)
    {
        var areas = new Dictionary<Vector3, float>();
        foreach (var triangle in mesh.Parts.SelectMany(part => part).Chunk(3))
        {
            // Positions run from -0.5 to 0.5 along the length and height, and must be scaled to
            // give metres; the depth is in metres already.
            var corners = triangle.Select(i => mesh.Positions[i] * new Vector3(Length, Height, 1)).ToArray();
            var normal = Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]);
            // The normal that follows from the order of the corners must agree with the stored
            // one, or the triangle would be seen from the wrong side.
            Assert.True(Vector3.Distance(Vector3.Normalize(normal), mesh.Normals[triangle[0]]) < 1e-3f);
            areas[mesh.Normals[triangle[0]]] = areas.GetValueOrDefault(mesh.Normals[triangle[0]]) + normal.Length() / 2;
        }
        return areas;
    }

    [Fact]
    public void A_window_leaves_a_hole_with_four_faces_as_deep_as_the_wall()
    {
        var areas = Areas(Make(new WallOpening(1, 0.9f, 1.5f, 1.2f)));
        // The wall reaches over the rounded edges of the window's frame.
        Assert.InRange(areas[-Vector3.UnitZ] - (Length * Height - 1.5f * 1.2f), 0.01f, 0.02f);
        Assert.Equal(1.2f * 0.2f, areas[Vector3.UnitX], 0.02f);
        Assert.Equal(1.2f * 0.2f, areas[-Vector3.UnitX], 0.02f);
        Assert.Equal(1.5f * 0.2f, areas[Vector3.UnitY], 0.02f);
        Assert.Equal(1.5f * 0.2f, areas[-Vector3.UnitY], 0.02f);
    }

    [Fact]
    public void Openings_may_overlap_and_reach_past_the_wall()
    {
        var areas = Areas(Make(new(-1, 0, 2, 2), new(0.9f, 0, 1.1f, 2), new(1.5f, 0, 1, 1)));
        // Together the openings take x from 0 to 2 up to 2 m, and a further 0.5 × 1 m beside it.
        // What they share counts once, and what lies left of the wall not at all.
        Assert.Equal(Length * Height - 2 * 2 - 0.5f, areas[-Vector3.UnitZ], 0.02f);
        Assert.Equal(2 * 0.2f, areas[Vector3.UnitX], 0.02f);
        // The right edge has a step: 1 m of it stands at x = 2.5 below and 1 m at x = 2 above.
        Assert.Equal(2 * 0.2f, areas[-Vector3.UnitX], 0.02f);
    }

    [Fact]
    public void In_a_door_lies_floor_where_a_window_has_a_sill()
    {
        // The door's place was stored, and is not exact.
        WallOpening door = new(0.5f, 0.0005f, 0.9f, 2.1f),
            window = new(2, 0.9f, 1.5f, 1.2f);
        // Half a millimetre above the floor still counts as a door, so only the window's sill
        // faces up here. Thresholds gives the opposite share, the floor within the door.
        Assert.Equal(1.5f * 0.2f, Areas(Make(door, window))[Vector3.UnitY], 0.02f);
        var floor = Assert.Single(Areas(WallMesh.Thresholds(Length, Height, 0.2f, [door, window])));
        Assert.Equal(Vector3.UnitY, floor.Key);
        Assert.Equal(0.9f * 0.2f, floor.Value, 0.02f);
    }

    [Fact]
    public void Texture_coordinates_are_metres_from_the_lower_left_corner()
    {
        var mesh = Make(new WallOpening(1, 1, 1, 1));
        for (var i = 0; i < mesh.Positions.Length; i++)
            if (mesh.Normals[i] == -Vector3.UnitZ)
                Assert.True(
                    Vector2.Distance(mesh.Uvs[i], new((mesh.Positions[i].X + 0.5f) * Length, (mesh.Positions[i].Y + 0.5f) * Height)) < 1e-4f
                );
    }
}
