/*
 * Checks that tangents point to where the picture's first coordinate grows, along x at first.
 */
using System.Numerics;

namespace Engine.Tests.Drawing;

public sealed class MeshMathsTests
{
    [Fact]
    public void Tangents_run_along_the_picture()
    {
        var mesh = new Mesh
        {
            Positions = [default, Vector3.UnitY, Vector3.UnitX],
            Uvs = [default, Vector2.UnitY, Vector2.UnitX],
            Parts =
            [
                [0, 1, 2],
            ],
        };
        Assert.All(MeshMaths.Tangents(mesh, MeshMaths.Normals(mesh)), tangent =>
            Assert.Equal(Vector3.UnitX, new Vector3(tangent.X, tangent.Y, tangent.Z))
        );
        // With the coordinates of two corners swapped, the first one grows from the origin towards
        // +y, and the tangents have to turn with it.
        mesh.Uvs = [default, Vector2.UnitX, Vector2.UnitY];
        Assert.All(MeshMaths.Tangents(mesh, MeshMaths.Normals(mesh)), tangent =>
            Assert.Equal(Vector3.UnitY, new Vector3(tangent.X, tangent.Y, tangent.Z))
        );
    }
}
