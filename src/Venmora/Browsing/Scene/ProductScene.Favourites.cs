/*
 * Opens and closes the page of favourites and sends the list to a customer. A visitor who is not
 * logged in gets the restriction panel instead, and one whose list is known to be empty gets a
 * toast. Sending begins in the customer form, whose answer starts SendFavoriteList.
 */
using System.Collections;
using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>The visitor's favourites, and for whom they are.</summary>
public sealed partial class ProductScene
{
    const int NoFavourites = 85;

    public void OpenFavoriteListNew()
    {
        if (!LoginConfiguration.LoggedIn)
            Main.OpenRestrictionPanel(Main.OpenFavourites);
        else if (!AwaitsProducts && ProductManagement.FavoriteList is not null && ProductManagement.FavoriteProducts().Count == 0)
            Ui.Toast(Texts.Of(NoFavourites), "heart");
        else
        {
            // A load that failed earlier is started again, and the page opens without awaiting it.
            if (Favourites.Current.Failed)
                Favourites.Current.Load();
            CloseProductInfoPanel();
            Page.OpenFavourites();
        }
    }

    public void CloseFavoritesPanel()
    {
        if (Page.ShowsFavourites)
            Page.TryGoBack();
    }

    /// <summary>Asks for the customer who is to get the favourites.</summary>
    public void OpenCreateUserPanel() => CustomerForm.OpenCreateUserPanel(customer => Run(SendFavoriteList(customer)));

    public IEnumerator SendFavoriteList(Customer customer)
    {
        yield return Favourites.Current.Send(
            customer,
            [.. ProductManagement.FavoriteProducts().Select(product => product.Id)],
            CustomerForm
        );
    }
}
