using Engine;

namespace Venmora.Catalog;

public sealed partial class CatalogActivationSystem
{
    /// <summary>Puts the cards of a catalogue's package into the library, until it is loaded anew.</summary>
    public void AlignAllCatalogItems(IEnumerable<SceneObject> bundles) => Repository.Current.AddCards(bundles);

    /// <summary>Shows what was put there.</summary>
    public void AlignAllCatalogCards() => Repository.Current.TellLibrary();
}
