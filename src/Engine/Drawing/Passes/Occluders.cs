using System.Numerics;

namespace Engine;

/// <summary>Occlusion culling by the walls that take up most of a view: what lies wholly behind one of them need not be drawn.</summary>
sealed class Occluders
{
    const int Most = 4;

    /// <summary>The space behind a rectangle, as planes that look into it: the rectangle's own and one through each edge.</summary>
    [System.Runtime.CompilerServices.InlineArray(5)]
    struct Hidden
    {
        Vector4 first;
    }

    readonly Hidden[] hidden = new Hidden[Most];
    readonly float[] sizes = new float[Most];

    public void Find(SceneContents contents, in Viewpoint view, in Frustum frustum)
    {
        Array.Clear(sizes);
        // Between a mirror and the eye behind it nothing is drawn that could hide anything.
        if (view.Mirrored)
            return;
        foreach (var renderer in contents.Meshes)
        {
            if (
                renderer.Unseen
                || renderer.Drawn is not { Mesh.IsRectangle: true } drawn
                || (view.Layers >> renderer.Object.Layer & 1) == 0
            )
                continue;
            if (renderer.SharedMaterials is not [{ Look.Coat: Coat.Solid }, ..])
                continue;
            var towards = view.Parallel ? -view.Forward : view.Position - drawn.Bounds.Centre;
            if (Vector3.Dot(drawn.Facing, towards) <= 0 || !frustum.Sees(drawn.Bounds))
                continue;
            var size = drawn.Bounds.Size.Length() / (view.Parallel ? 1 : towards.Length());
            var smallest = Array.IndexOf(sizes, sizes.Min());
            if (size <= sizes[smallest])
                continue;
            sizes[smallest] = size;
            hidden[smallest] = Behind(drawn, view);
        }
    }

    static Hidden Behind(DrawnMesh mesh, in Viewpoint view)
    {
        var (low, high) = (mesh.Mesh!.PartBounds[0].Min, mesh.Mesh.PartBounds[0].Max);
        var size = high - low;
        var thin =
            size.X <= size.Y && size.X <= size.Z ? 0
            : size.Y <= size.Z ? 1
            : 2;
        Span<Vector3> corners = [low, low, high, high];
        corners[1][(thin + 1) % 3] = high[(thin + 1) % 3];
        corners[3][(thin + 1) % 3] = low[(thin + 1) % 3];
        foreach (ref var corner in corners)
            corner = SurfaceList.ToWorld(mesh.Place, corner);

        var middle = mesh.Bounds.Centre;
        Hidden planes = default;
        planes[4] = Plane(-mesh.Facing, middle);
        for (var i = 0; i < 4; i++)
        {
            var edge = corners[(i + 1) % 4] - corners[i];
            var normal = Vector3.Cross(edge, view.Parallel ? view.Forward : corners[i] - view.Position);
            planes[i] = Plane(Vector3.Dot(normal, middle - corners[i]) < 0 ? -normal : normal, corners[i]);
        }
        return planes;
    }

    static Vector4 Plane(Vector3 normal, Vector3 place) => new(normal, -Vector3.Dot(normal, place));

    public bool Hide(in Bounds bounds)
    {
        for (var i = 0; i < Most; i++)
            if (sizes[i] > 0 && Holds(hidden[i], bounds))
                return true;
        return false;
    }

    static bool Holds(in Hidden space, in Bounds bounds)
    {
        var (centre, half) = (bounds.Centre, bounds.Size / 2);
        foreach (ref readonly var plane in space)
        {
            var normal = new Vector3(plane.X, plane.Y, plane.Z);
            // What lies in the wall itself is not behind it.
            if (Vector3.Dot(normal, centre) + plane.W - Vector3.Dot(Vector3.Abs(normal), half) <= 1e-4f)
                return false;
        }
        return true;
    }
}
