using System.Collections;
using Engine;
using Customer = Venmora.Backend.Catalogue.Customer;

namespace Venmora.Browsing;

/// <summary>The favourites in the designer: a filter of the tab, and a way to send them to the customer of the open project.</summary>
public sealed partial class DesignerScene
{
    SceneObject? form;

    /// <summary>Asks for whom the favourites are; whose project is open is filled in.</summary>
    void OpenCreateUserPanel()
    {
        if (!form.Exists())
            Object.World!.Interface.Overlay.Children.Add(form = CustomerForm.Make());
        form.Need<CustomerForm>().OpenCreateUserPanel(customer => Run(SendFavoriteList(customer)), CustomerOfProject());
    }

    static Customer? CustomerOfProject()
    {
        if (Repository.CurrentOrNone?.SelectedProject is not { } project)
            return null;
        var name = (project.CustomerName ?? "").Trim();
        var last = name.LastIndexOf(' ');
        return new Customer
        {
            FirstName = last < 0 ? name : name[..last],
            LastName = last < 0 ? "" : name[(last + 1)..],
            Email = project.CustomerMail,
            PhoneNumber = project.CustomerPhone,
        };
    }

    public IEnumerator SendFavoriteList(Customer customer)
    {
        yield return Favourites.Current.Send(
            customer,
            [.. ProductManagement.FavoriteProducts().Select(product => product.Id)],
            form!.Need<CustomerForm>()
        );
    }
}
