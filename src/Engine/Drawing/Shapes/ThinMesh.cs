namespace Engine;

/// <summary>Levels of detail: a shape with ever fewer triangles, after the whole one.</summary>
sealed record ThinMesh(CornerNumbers Numbers, (float Off, (int Start, int Count)[] Parts)[] Versions)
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

    public static ThinMesh Of(Mesh mesh, MeshThinner thinner)
    {
        thinner.Begin(mesh);
        var (size, before) = (mesh.Bounds.Size, mesh.Parts.Sum(part => part.Length));
        var longest = Math.Max(size.X, Math.Max(size.Y, size.Z));
        var areas = Array.ConvertAll(mesh.Parts, part => MeshMaths.Area(mesh, part));
        var (numbers, versions) = (new CornerNumbers(mesh.Positions.Length, before * 2), new List<(float, (int, int)[])>());
        foreach (var part in mesh.Parts)
            numbers.Add(part);
        // What stands nowhere has no size.
        foreach (var part in float.IsFinite(longest) ? parts : [])
        {
            thinner.Thin(longest * part);
            if (thinner.Triangles * 3 > before * MostKept)
                continue;
            if (areas.Where((area, i) => MeshMaths.Area(mesh, thinner.Left(i)) < LeastArea * area).Any())
                break;
            before = thinner.Triangles * 3;
            versions.Add((longest * part, [.. mesh.Parts.Select((_, i) => numbers.Add(thinner.Left(i)))]));
        }
        return new ThinMesh(numbers, [.. versions]);
    }
}
