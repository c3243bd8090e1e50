using Engine;
using Venmora.Backend;

namespace Venmora.Products;

/// <summary>Which textures of the library are seen on a product. A picture is named like its texture.</summary>
public static class ShownTextures
{
    /// <summary>Each picture counts once, for the last part that shows it.</summary>
    public static List<Node> On(SceneObject product, VenmoraTreeNode library)
    {
        var pictures = product
            .All<MeshRenderer>()
            .Select(part => part.SharedMaterials.FirstOrDefault())
            .OfType<Material>()
            .Select(NameOf)
            .OfType<string>()
            .ToList();
        var items = library.getAllItems().Select(item => item.Node).OfType<Node>().ToLookup(node => node.PreviewURL);
        // The library lists some textures twice, for products and for walls.
        return
        [
            .. pictures
                .Where((name, at) => pictures.LastIndexOf(name) == at)
                .SelectMany(name => items[name].OrderBy(texture => texture.Textures != DokuEnum.Nesne))
                .DistinctBy(texture => texture.ObjectURL),
        ];
    }

    // Layered materials have their picture under a name of its own.
    static string? NameOf(Material material) => (material.GetTexture("_Albedo").Texture ?? material.Picture)?.Name;
}
