using Venmora.Shell;

namespace Venmora.Browsing;

public sealed partial class MainScript
{
    /// <summary>Leads to what the visitor has kept, from wherever he is.</summary>
    public void OpenFavourites()
    {
        if (Manager.productSceneScript is { } products)
            products.OpenFavoriteListNew();
        else if (!LoginConfiguration.LoggedIn)
            OpenRestrictionPanel(OpenFavourites);
        else
        {
            Manager.NextPlace = new PlaceInCollection { Favourites = true };
            OpenProductInfoScene();
        }
    }
}
