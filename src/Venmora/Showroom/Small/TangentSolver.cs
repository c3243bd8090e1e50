using System.Numerics;
using Engine;

namespace Venmora.Showroom;

public static class TangentSolver
{
    /// <summary>For each corner the direction in which pictures run on the surface. Meshes keep none: the drawer works them out in the same way.</summary>
    public static Vector4[] calculateMeshTangents(Mesh mesh) => MeshMaths.Tangents(mesh, mesh.Normals.Length == mesh.Positions.Length ? mesh.Normals : MeshMaths.Normals(mesh));
}
