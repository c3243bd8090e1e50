using System.Collections;
using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <remarks>What the visitor has kept, and for whom it is.</remarks>
public sealed partial class SceneUserInterface
{
    SceneObject? form;

    static MainScript Main => MainScript.mainScriptInstance!;

    /// <summary>"CreateUserPanel": asks for a customer.</summary>
    CustomerForm Form
    {
        get
        {
            if (!form.Exists())
                Object.World!.Interface.Overlay.Children.Add(form = CustomerForm.Make());
            return form.Need<CustomerForm>();
        }
    }

    public bool isFavoriteListActive => panel.Search.Finder.OnlyFavourites;

    /// <summary>Shows which favourites the surface takes, or all that it takes again.</summary>
    public void OpenFavoriteListNew() => panel.Search.Favourites.Choose(!isFavoriteListActive);

    /// <summary>Lists all of them beside the room.</summary>
    public void OpenFavoriteList()
    {
        if (!LoginConfiguration.LoggedIn)
            Main.OpenRestrictionPanel(() => favouritesWanted = true);
        else if (ProductManagement.FavoriteProducts().Count > 0)
        {
            ClosePopups();
            activeMaterialChanger = null;
            panel.Object.Shown = true;
            panel.ShowFavourites();
            Arrange();
        }
        else
            Object.World!.Interface.Toast(Texts.Of(NoFavourites), "heart");
    }

    /// <summary>A guest has signed in to see them. That leads out of the room and back into it.</summary>
    bool favouritesWanted;

    IEnumerator OpenWantedFavourites()
    {
        favouritesWanted = false;
        // Not before the room is seen.
        do yield return null;
        while (Object.World!.ViewCover is not null);
        if (ProductManagement.FavoriteList is null)
            yield return Favourites.Current.Load();
        OpenFavoriteList();
    }

    internal const int NoFavourites = 85;

    /// <summary>Whoever is choosing a material finds those that fit.</summary>
    void ShowHearts()
    {
        if (LoginConfiguration.LoggedIn && LeftPanelOpened && panel.Surface is not null)
            OpenFavoriteListNew();
        else
            OpenFavoriteList();
    }

    /// <summary>The surface of this room on which a product is seen best; absent when none takes it.</summary>
    internal MaterialChangerScript? PlaceFor(Product product) =>
        TextureChangers
            .Select(surface => surface.Need<MaterialChangerScript>())
            .Where(surface => ProductManagement.SearchSceneProducts(surface.Materials).Exists(taken => taken.Code == product.Code))
            .MaxBy(surface => surface.ChangeOnStartup);

    /// <summary>Lists which favourites a surface takes.</summary>
    internal void OpenFavouritesFor(MaterialChangerScript surface)
    {
        ClosePanel();
        Open(surface);
        TurnTo(surface);
        panel.Search.Finder.OnlyFavourites = true;
    }

    /// <summary>Asks who is to get what the list shows.</summary>
    public void OpenCreateUserPanel()
    {
        // What was listed then is meant, whatever is touched behind the form.
        var products = CurrentProductList;
        Form.OpenCreateUserPanel(customer => Run(SendFavoriteList(customer, products)));
    }

    IEnumerator SendFavoriteList(Customer customer, IEnumerable<Product> products)
    {
        yield return Favourites.Current.Send(customer, [.. products.Select(product => product.Id)], Form);
    }
}
