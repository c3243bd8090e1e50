using Engine;
using Venmora.Backend;

namespace Venmora.Offers;

public sealed partial class OfferSystem
{
    /// <summary>The customer whom the last look-up has found; absent when there is none of this address.</summary>
    public string? CurrentCustomerID { get; private set; }

    CustomerFR? Found { get; set; }

    /// <summary>Looks a customer up by his mail address.</summary>
    public async Steps<CustomerAnswer> GetCustomer(string mail)
    {
        // Nobody goes on with the customer who was looked up before.
        (CurrentCustomerID, Found) = (null, null);
        var asking = new CustomerQuestion(mail);
        await asking.Request;
        CurrentCustomerID = (Found = asking.Customer)?.Id;
        return asking.Answer;
    }
}
