using System.Numerics;

namespace Engine;

/// <summary>What the drawer keeps of a renderer, so that a frame only looks whether something changed.</summary>
sealed class DrawnMesh
{
    int pose = -1;
    int version = -1;
    int marks;

    public GpuMesh? Mesh;
    public SurfaceShader.Place Place;
    public Bounds Bounds = Bounds.None;

    /// <summary>A mirrored object shows its triangles the other way round.</summary>
    public bool Mirrored;

    public void Follow(MeshRenderer renderer, GpuMesh mesh)
    {
        var item = renderer.Object;
        if (marks != renderer.Marks)
        {
            marks = renderer.Marks;
            Place.Tint = new Vector4(Look.Linear(renderer.Tint), renderer.Tint.A);
        }
        if (pose == item.PoseVersion && version == renderer.Version && Mesh == mesh) return;
        pose = item.PoseVersion;
        version = renderer.Version;
        Mesh = mesh;

        var m = item.ToWorld;
        Bounds = renderer.Mesh!.Bounds.Transformed(m);
        Mirrored = m.GetDeterminant() < 0;
        Place.X = new Vector4(m.M11, m.M21, m.M31, m.M41);
        Place.Y = new Vector4(m.M12, m.M22, m.M32, m.M42);
        Place.Z = new Vector4(m.M13, m.M23, m.M33, m.M43);
        // Normals stay upright on unevenly scaled objects when they go through the matrix of cofactors.
        var (x, y, z) = (new Vector3(m.M11, m.M12, m.M13), new Vector3(m.M21, m.M22, m.M23), new Vector3(m.M31, m.M32, m.M33));
        var side = Mirrored ? -1 : 1;
        var (a, b, c) = (Vector3.Cross(y, z) * side, Vector3.Cross(z, x) * side, Vector3.Cross(x, y) * side);
        Place.NormalX = new Vector4(a.X, b.X, c.X, 0);
        Place.NormalY = new Vector4(a.Y, b.Y, c.Y, 0);
        Place.NormalZ = new Vector4(a.Z, b.Z, c.Z, 0);
        Place.Rules = new Vector4(renderer.ReceivesShadows ? 1 : 0, renderer.ReflectsSurroundings ? 1 : 0, side, 0);
    }
}
