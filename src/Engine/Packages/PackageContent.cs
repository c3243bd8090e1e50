namespace Engine;

/// <summary>What a package holds, as it was read: nobody changes it, each request gets trees of its own.</summary>
sealed class PackageContent
{
    public required IReadOnlyList<(string Name, List<SceneObject> Roots)> Scenes { get; init; }
    public required IReadOnlyList<Material> Materials { get; init; }

    /// <summary>Works on any thread. All that is wrong with a file ends in a <see cref="PackageException"/>.</summary>
    public static PackageContent Read(ReadOnlyMemory<byte> bytes, ComponentTypes types, MemoryBudget budget)
    {
        try
        {
            using var file = new GltfFile(bytes, budget);
            var scenes = new GltfScenes(file, types);
            return new PackageContent
            {
                Scenes = scenes.Read(),
                Materials = [.. Enumerable.Range(0, scenes.Materials.Count).Select(index => scenes.Materials.Get(index).Material)],
            };
        }
        catch (Exception error) when (error is not (PackageException or OutOfMemoryException))
        {
            throw new PackageException($"The package is damaged: {error.Message}", error);
        }
    }
}
