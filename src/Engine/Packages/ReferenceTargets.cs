namespace Engine;

/// <summary>The objects of a package's tree, and the file's materials, by the names that its components call them.</summary>
sealed class ReferenceTargets
{
    readonly SceneObject root;
    readonly GltfMaterials materials;
    readonly Dictionary<string, SceneObject> named = [];
    readonly Dictionary<(SceneObject Parent, string Name), SceneObject> placed = [];

    public ReferenceTargets(SceneObject root, GltfMaterials materials)
    {
        (this.root, this.materials) = (root, materials);
        foreach (var item in root.Tree())
        {
            named.TryAdd(item.Name, item);
            if (item.Parent is { } parent)
                placed.TryAdd((parent, item.Name), item);
        }
    }

    /// <param name="place">A name, wherever it stands in the tree, or a path of names from the root's children on.</param>
    /// <param name="type">An object's, or that of the component that is wanted of it.</param>
    public object? Find(string place, Type type)
    {
        var found = place.Contains('/') ? Follow(place) : named.GetValueOrDefault(place);
        return type == typeof(SceneObject) ? found : found?.Components.FirstOrDefault(type.IsInstanceOfType);
    }

    public Material? Material(string name) => materials.Find(name);

    SceneObject? Follow(string path)
    {
        SceneObject? at = root;
        foreach (var name in path.Split('/'))
            if (at is null || !placed.TryGetValue((at, name), out at))
                return null;
        return at;
    }
}
