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
            if (!form.Exists()) Object.World!.Interface.Overlay.Children.Add(form = CustomerForm.Make());
            return form.Need<CustomerForm>();
        }
    }

    public bool isFavoriteListActive => Finder.OnlyFavourites;

    /// <summary>Shows which favourites the surface takes, or all that it takes again.</summary>
    public void OpenFavoriteListNew() => panel.Search.Favourites.Choose(!isFavoriteListActive);

    /// <summary>Leads to the page with all of them.</summary>
    public void OpenFavoriteList() => Main.OpenFavourites();

    /// <summary>Whoever is choosing a material finds them in the panel. The page with all of them lies outside the room.</summary>
    void ShowHearts()
    {
        if (!LoginConfiguration.LoggedIn) OpenFavoriteList();
        else if (LeftPanelOpened) OpenFavoriteListNew();
        else AskToLeave(OpenFavoriteList);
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
