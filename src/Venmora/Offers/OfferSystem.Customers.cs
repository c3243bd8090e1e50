using System.Collections;
using Engine;
using Venmora.Backend;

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

    /// <summary>What the last request has brought, "ERROR" when it has failed.</summary>
    public string Response { get; private set; } = "";

    /// <summary>Sends a record in the user's name, or asks for one with "GET".</summary>
    public IEnumerator CreateRequest(string url, string json)
    {
        var request = json == "GET" ? QVSConnectionPool.Client.Get(url) : QVSConnectionPool.GenerateJsonRequest(url, json);
        yield return request;
        Response = request.Failed ? "ERROR" : request.Text;
    }

    public void GetCustomer(string mail) => Run(FindCustomer(mail));
}
