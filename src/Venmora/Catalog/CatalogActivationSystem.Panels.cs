using Engine;
using Venmora.Designer;

namespace Venmora.Catalog;

public sealed partial class CatalogActivationSystem
{
    ProductLibrary Library => Need<GUIScript>().Library;

    // The lists begin with their categories again.
    public void InstantiateObjectCatalog() => Library.Panel.Begin(Library.Objects);
    public void InstantiateOtherObjectCatalog() => Library.Panel.Begin(Library.OtherObjects);

    public void InstantiateTextureCatalog() => Library.Panel.Begin(Library.Textures);

    /// <summary>What the textures' tab shows now: the whole library, or only what a product allows.</summary>
    public VenmoraTreeNode VenmoraTextureLibraryTree => Library.Textures.Root;

    /// <summary>Puts the cards of a catalogue's package into the library, until it is loaded anew.</summary>
    public void AlignAllCatalogItems(IEnumerable<SceneObject> bundles) => Repository.Current.AddCards(bundles);

    /// <summary>Shows what was put there.</summary>
    public void AlignAllCatalogCards() => Repository.Current.TellLibrary();

    public void InstantiateCategories()
    {
        InstantiateOtherObjectCatalog();
        InstantiateObjectCatalog();
    }
}
