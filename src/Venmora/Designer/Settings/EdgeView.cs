using Engine;

namespace Venmora.Designer;

/// <summary>Shows the edges of everything. Glass has none of its own, so it is solid meanwhile.</summary>
sealed class EdgeView
{
    /// <summary>A shader that was replaced, found again by names.</summary>
    sealed record ChangeShader(string GameObjectName, string MaterialName, string ShaderName);

    readonly List<ChangeShader> replaced = [];

    public void Set(bool on, Camera camera, IEnumerable<SceneObject> products)
    {
        camera.EdgeView = on;
        if (on)
            replaced.Clear();
        foreach (var renderer in products.SelectMany(product => product.All<MeshRenderer>()))
        foreach (var material in renderer.Materials)
            if (on)
                MakeSolid(renderer.Object.Name, material);
            else
                MakeAsBefore(renderer.Object.Name, material);
    }

    void MakeSolid(string part, Material material)
    {
        if (!material.Shader.Contains("Transparent"))
            return;
        replaced.Add(new ChangeShader(part, material.Name, material.Shader));
        material.Shader = "Standard";
    }

    void MakeAsBefore(string part, Material material)
    {
        if (replaced.Find(old => old.GameObjectName == part && old.MaterialName == material.Name) is { } before)
            material.Shader = before.ShaderName;
    }
}
