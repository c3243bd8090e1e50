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

    public void CloseFavoriteListPanel() => Finder.OnlyFavourites = false;

    /// <summary>Hands on the address of the list as a document.</summary>
    public void ShareFavorites() => Favourites.ShareLink();
    public void EmptyFavoriteList() => Favourites.Current.AskToEmpty();

    /// <summary>Asks who is to get what the list shows.</summary>
    public void OpenCreateUserPanel()
    {
        // What was listed then is meant, whatever is touched behind the form.
        var products = CurrentProductList;
        Form.OpenCreateUserPanel(customer => Run(SendFavoriteList(customer, products)));
    }

    public void CloseCreateUserPanel() => Form.CloseCreateUserPanel();
    public void CleanUserForm() => Form.CleanUserForm();
    public void CreateCustomer() => Form.CreateCustomer();
    public IEnumerator GetCityList() => Form.City.Load();
    public IEnumerator GetCountryList() => Form.Country.Load();
    public IEnumerator GetCustomerTypeList() => Form.WorkGroup.Load();

    public IEnumerator SendFavoriteList(Customer customer) => SendFavoriteList(customer, CurrentProductList);

    IEnumerator SendFavoriteList(Customer customer, IEnumerable<Product> products)
    {
        yield return Favourites.Current.Send(customer, [.. products.Select(product => product.Id)], Form);
    }

    public IEnumerator CheckCustomer(string email) => CustomerAccounts.CheckCustomer(email);

    public IEnumerator SendSMS(string phoneNumber)
    {
        yield return CustomerAccounts.SendSMS(phoneNumber);
    }

    public IEnumerator ForgetPassword(string email)
    {
        yield return CustomerAccounts.ForgetPassword(email);
    }

    /// <summary>Adds products to somebody's favourites.</summary>
    public IEnumerator ShareFavorites(Favorites favourites)
    {
        yield return Favourites.Share(favourites);
    }
}
