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
    public Caster Shadow;

    /// <summary>Where a surface without a back faces; zero for bodies.</summary>
    public Vector3 Facing;

    /// <summary>Where each flat part faces; zero for the others.</summary>
    public Vector3[] Ways = [];
    public Bounds Bounds = Bounds.None;

    /// <summary>The place of what throws the shadow, as the columns of its matrix.</summary>
    public struct Caster
    {
        public Vector4 X,
            Y,
            Z;
    }

    /// <summary>How much larger it is than its mesh, along its longest axis.</summary>
    public float Scale;

    /// <summary>Counts changes of place and shape.</summary>
    public int Changes;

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
        if (pose == item.PoseVersion && version == renderer.Version && Mesh == mesh)
            return;
        pose = item.PoseVersion;
        version = renderer.Version;
        Mesh = mesh;
        Changes++;

        var m = item.ToWorld;
        Bounds = renderer.Mesh!.Bounds.Transformed(m);
        Mirrored = m.GetDeterminant() < 0;
        Place.X = new Vector4(m.M11, m.M21, m.M31, m.M41);
        Place.Y = new Vector4(m.M12, m.M22, m.M32, m.M42);
        Place.Z = new Vector4(m.M13, m.M23, m.M33, m.M43);
        // Normals stay upright on unevenly scaled objects when they go through the matrix of cofactors.
        var (x, y, z) = (new Vector3(m.M11, m.M12, m.M13), new Vector3(m.M21, m.M22, m.M23), new Vector3(m.M31, m.M32, m.M33));
        Scale = MathF.Sqrt(MathF.Max(x.LengthSquared(), MathF.Max(y.LengthSquared(), z.LengthSquared())));
        var side = Mirrored ? -1 : 1;
        var (a, b, c) = (Vector3.Cross(y, z) * side, Vector3.Cross(z, x) * side, Vector3.Cross(x, y) * side);
        Place.NormalX = new Vector4(a.X, b.X, c.X, 0);
        Place.NormalY = new Vector4(a.Y, b.Y, c.Y, 0);
        Place.NormalZ = new Vector4(a.Z, b.Z, c.Z, 0);
        Shadow = Grown(renderer.Mesh.Bounds);
        Facing = ToWorld(mesh.Facing);
        if (Ways.Length != mesh.Ways.Length)
            Ways = new Vector3[mesh.Ways.Length];
        for (var i = 0; i < Ways.Length; i++)
            Ways[i] = ToWorld(mesh.Ways[i]);
        Place.Rules = new Vector4(renderer.ReceivesShadows ? 1 : 0, renderer.ReflectsSurroundings ? 1 : 0, side, 0);
    }

    Vector3 ToWorld(Vector3 normal)
    {
        var local = new Vector4(normal, 0);
        var world = new Vector3(Vector4.Dot(Place.NormalX, local), Vector4.Dot(Place.NormalY, local), Vector4.Dot(Place.NormalZ, local));
        return world.LengthSquared() > 0 ? Vector3.Normalize(world) : Vector3.Zero;
    }

    /// <summary>Walls, ceilings and boards overlap a little in the shadow, or the sun would shine through the seams between them.</summary>
    Caster Grown(Bounds local)
    {
        var (size, middle) = (local.Size, local.Centre);
        var thinnest = MathF.Min(size.X, MathF.Min(size.Y, size.Z));
        var middling = size.X + size.Y + size.Z - thinnest - MathF.Max(size.X, MathF.Max(size.Y, size.Z));
        if (thinnest > 0.2f * middling)
            return new Caster
            {
                X = Place.X,
                Y = Place.Y,
                Z = Place.Z,
            };
        var scale = Vector3.One;
        for (var axis = 0; axis < 3; axis++)
        {
            var length = new Vector3(Place.X[axis], Place.Y[axis], Place.Z[axis]).Length() * size[axis];
            if (size[axis] > thinnest && length > 0)
                scale[axis] = 1 + 2 * SunShadow.Soft * 1.5f / length;
        }
        var shift = middle * (Vector3.One - scale);
        Vector4 Row(Vector4 row) =>
            new(row.X * scale.X, row.Y * scale.Y, row.Z * scale.Z, row.W + row.X * shift.X + row.Y * shift.Y + row.Z * shift.Z);
        return new Caster
        {
            X = Row(Place.X),
            Y = Row(Place.Y),
            Z = Row(Place.Z),
        };
    }
}
