using Venmora.Designer;

namespace Venmora.Catalog;

public sealed partial class CatalogActivationSystem
{
    ProductLibrary Library => Need<GUIScript>().Library;

    // The lists begin with their categories again.
    public void InstantiateObjectCatalog() => Library.Panel.Begin(Library.Objects);
    public void InstantiateOtherObjectCatalog() => Library.Panel.Begin(Library.OtherObjects);

    public void InstantiateCategories()
    {
        InstantiateOtherObjectCatalog();
        InstantiateObjectCatalog();
    }
}
