namespace Venmora.Browsing;

/// <summary>The records of the showroom lists.</summary>
public static class SceneManagement
{
    /// <summary>A showroom as the content server lists it, for one language.</summary>
    public sealed record Scene
    {
        public string? SceneName { get; init; }
        public string? Language { get; init; }

        /// <summary>The name of its package.</summary>
        public string? SceneURL { get; init; }
        public string? ScenePreviewURL { get; init; }

        /// <summary>In megabytes.</summary>
        public string? SceneSize { get; init; }
        public int SceneVersion { get; init; }
        public List<MaterialList>? ApplicableMaterials { get; init; }
    }

    /// <summary>What a surface can show: a category's products, and single ones with and without it.</summary>
    public sealed record MaterialList
    {
        public string? CategoryID { get; init; }
        public List<string>? IncludedMaterials { get; init; }
        public List<string>? ExcludedMaterials { get; init; }
    }
}
