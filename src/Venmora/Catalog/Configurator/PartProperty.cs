using Engine;
using Venmora.Backend.Sales;

namespace Venmora.Catalog;

/// <summary>A property of a product or of a part of one.</summary>
/// <param name="ProductId">The backend's id of that product.</param>
public sealed record PartProperty(SceneObject Part, int ProductId, CatalogPropertyList About)
{
    public int Id => About.Id;
    public string Name => About.Name ?? "";
    public bool ChangesMaterial => About.ChangePhysical == 1;

    /// <summary>The property that has to be chosen first; 0 when there is none.</summary>
    public int DependsOn => About.ConstraintProperty ?? 0;
}
