namespace Engine;

/// <summary>A shape with ever fewer triangles, after the whole one.</summary>
sealed record ThinMesh(byte[] Numbers, (float Off, (int Start, int Count)[] Parts)[] Versions)
{
    /// <summary>In pixels: nobody sees in a moving picture that a surface is so far off.</summary>
    public const float Unseen = 0.5f;

    // Shapes with fewer triangles cost next to nothing, and another version has to save something.
    const int FewTriangles = 100;
    const float MostKept = 0.7f;

    // Leaves and rods are not to vanish one by one.
    const double LeastArea = 0.9;

    static readonly float[] parts = [1 / 640f, 1 / 320f, 1 / 160f, 1 / 80f, 1 / 40f];

    public static bool IsWorthIt(Mesh mesh) => mesh.Parts.Sum(part => part.Length) > FewTriangles * 3;

    public static ThinMesh Of(Mesh mesh)
    {
        var (thinner, size) = (new MeshThinner(mesh), mesh.Bounds.Size);
        var longest = Math.Max(size.X, Math.Max(size.Y, size.Z));
        var areas = mesh.Parts.Select(part => MeshMaths.Area(mesh, part)).ToArray();
        var (offs, versions) = (new List<float>(), new List<int[][]> { mesh.Parts });
        // What stands nowhere has no size.
        foreach (var part in float.IsFinite(longest) ? parts : [])
        {
            var before = versions[^1].Sum(corners => corners.Length);
            var version = thinner.Thin(longest * part);
            if (version.Sum(corners => corners.Length) > before * MostKept) continue;
            if (version.Where((corners, i) => MeshMaths.Area(mesh, corners) < LeastArea * areas[i]).Any()) break;
            offs.Add(longest * part);
            versions.Add(version);
        }
        var (numbers, places) = GpuMesh.Number([.. versions], mesh.Positions.Length);
        return new ThinMesh(numbers, [.. offs.Select((off, i) => (off, places[i + 1]))]);
    }
}
