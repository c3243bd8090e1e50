using System.Collections;
using Venmora.Backend;

namespace Venmora.Offers;

public sealed partial class OfferSystem
{
    /// <summary>The customer whom the last look-up has found; absent when there is none of this address.</summary>
    public string? CurrentCustomerID { get; private set; }

    CustomerFR? Found { get; set; }

    /// <summary>Looks a customer up by his mail address. The last value tells whether the backend has answered.</summary>
    public IEnumerator GetCustomer(string mail)
    {
        // Nobody goes on with the customer who was looked up before.
        (CurrentCustomerID, Found) = (null, null);
        var request = Repository.FindCustomer(mail);
        yield return request;
        if (!request.Failed) CurrentCustomerID = (Found = request.Result<CustomerFR>())?.Id;
        yield return !request.Failed;
    }
}
