using Engine;
using Venmora.Backend;
using Venmora.Catalog;

namespace Venmora.Products;

/// <summary>Which textures of the library are seen on a product. A picture is named like its texture.</summary>
public static class ShownTextures
{
    /// <summary>Each picture counts once, for the last part that shows it.</summary>
    public static List<Node> On(SceneObject product, VenmoraTreeNode library)
    {
        var pictures = product.All<MeshRenderer>().Select(part => part.SharedMaterials.FirstOrDefault()?.Picture?.Name).OfType<string>().ToList();
        var items = library.getAllItems().Select(item => item.Node).OfType<Node>().ToLookup(node => node.PreviewURL);
        return [.. pictures.Where((name, at) => pictures.LastIndexOf(name) == at).SelectMany(name => items[name])];
    }
}
