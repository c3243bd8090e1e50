using Engine;
using Venmora.Products;

namespace Venmora.Catalog;

/// <summary>On a line of the configurator's list of parts: which part it stands for.</summary>
public sealed class ProductProperties : Component
{
    public required SceneObject GO { get; init; }
    public string? Title { get; init; }

    /// <summary>The backend's id of the part's product.</summary>
    public int Id => GO.Get<ObjectProperties>()?.ProductId ?? 0;

    /// <summary>Opens the part's properties.</summary>
    public void cataloggetproperties() => CatalogHandler.instance?.ShowPart(GO);
}
