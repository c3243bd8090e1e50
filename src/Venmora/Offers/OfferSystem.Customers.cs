using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Designer;

namespace Venmora.Offers;

public sealed partial class OfferSystem
{
    /// <summary>The customer whom the last look-up has found; absent when there is none of this address.</summary>
    public string? CurrentCustomerID { get; private set; }

    CustomerFR? Found { get; set; }

    /// <summary>Looks a customer up by his mail address. The last value tells whether the backend has answered.</summary>
    public IEnumerator FindCustomer(string mail)
    {
        // Nobody goes on with the customer who was looked up before.
        (CurrentCustomerID, Found) = (null, null);
        var request = QVSConnectionPool.Client.Get(QVS_URL.GET_CUSTOMER, $"?id={mail}");
        yield return request;
        if (!request.Failed) CurrentCustomerID = (Found = request.Result<CustomerFR>())?.Id;
        yield return !request.Failed;
    }

    public void GetCustomer(string mail) => Run(FindCustomer(mail));

    /// <summary>The designer's form for a new project.</summary>
    public NewProjectDialog? NewProject { get; set; }

    /// <summary>The chain ends when the design is saved; no offer follows.</summary>
    public bool SaveProjectOnly { get; private set; }

    /// <summary>Saves the open design. One that no project on the backend has is asked for its project first.</summary>
    public void CreateProjectDesign(int saveProjectOnly)
    {
        SaveProjectOnly = saveProjectOnly != 0;
        var session = Repository.Current;
        session.Run(session.SaveRoom(false));
    }

    /// <summary>Opens the form with what is known of the open project.</summary>
    public void SaveAsProject()
    {
        SaveProjectOnly = true;
        NewProject?.Open(() => Repository.Current.Run(Repository.Current.SaveRoom(false)));
    }

    /// <summary>The form's own button, and its confirmation that the project is for a customer who is known already.</summary>
    public void CheckCustomer() => NewProject?.CheckCustomer();
    public void CreateProject() => NewProject?.CreateProject();
}
