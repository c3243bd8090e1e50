/*
 * Answers the calls about customers, their addresses and the search for staff. Map ties each route
 * to a handler, and the handlers work on the persons and addresses in the call's store. Listing
 * customers and searching staff need a staff caller, while details and addresses are checked with
 * MustServe against the customer they belong to. ProjectCalls uses Address too, to check the
 * address sent with a project.
 */
using LocalServer.Accounts;
using LocalServer.Http;
using LocalServer.Records;

namespace LocalServer.Sales;

static class CustomerCalls
{
    public static void Map(Api api)
    {
        api.Get("/api/customer/detail", call => Detail(call, call.Text("Id")));
        api.Get("/api/customer/list", call =>
        {
            call.Caller.MustBeStaff();
            return call.Store.All<Person>().Where(person => !person.IsStaff);
        });
        // Only the members named here are taken over, so a StoreId that is sent along has no
        // effect.
        api.Post<Person>("/api/customer/add", (call, sent) => People.Add(
                call.Store,
                new Person
                {
                    FirstName = sent.FirstName,
                    LastName = sent.LastName,
                    Corporate = sent.Corporate,
                    CustomerCode = sent.CustomerCode,
                    ERPCode = sent.ERPCode,
                    Email = sent.Email,
                    Phone = sent.Phone,
                    PhoneMobile = sent.PhoneMobile,
                    LoyaltyCardId = sent.LoyaltyCardId,
                    Notes = sent.Notes,
                    Lang = sent.Lang,
                }
            ));
        api.Get("/api/customer/FindByEmail", call => Find(call, call.Text("Id")));
        api.Post<Address>("/api/customer/AddAddress", Add);
        api.Get("/api/customer/AdressDetail/{id}", call => Address(call, call.Number("id")));
        api.Get("/api/employee/Search/{text}", Search);
    }

    static object Detail(Call call, string id)
    {
        call.Caller.MustServe(id);
        var person = call.Store.Find<Person>(id) ?? throw Failure.NotFound("customer");
        return new
        {
            person.Id,
            person.FirstName,
            person.LastName,
            person.FullName,
            person.Corporate,
            person.CustomerCode,
            person.Email,
            Phone = person.Phone ?? "",
            person.PhoneMobile,
            person.Notes,
            person.Lang,
            CustomerAddresses = call.Store.Of<Address>(id),
        };
    }

    /// <summary>
    /// An unknown address gives null rather than a failure, so the caller can tell the two answers
    /// apart.
    /// </summary>
    static object? Find(Call call, string email)
    {
        var person = People.ByEmail(call.Store, email);
        // Customers ask before they share their favourites, and only learn whether the address is known.
        return person is null || call.Caller.IsStaff || person.Id == call.Caller.Id ? person : new { person.Email };
    }

    static object Add(Call call, Address address)
    {
        // An address sent without a customer becomes the caller's own. This comes before
        // MustServe, which needs the final owner.
        address.CustomerId ??= call.Caller.Id;
        call.Caller.MustServe(address.CustomerId);
        // The new id replaces whatever was sent, so this call adds an address and does not
        // overwrite a stored one.
        address.Id = call.Store.NextId<Address>();
        call.Store.Put(address);
        return address;
    }

    /// <summary>
    /// The address is read before the check because only the record tells whose it is.
    /// </summary>
    public static Address Address(Call call, int id)
    {
        var address = call.Store.Find<Address>(id) ?? throw Failure.NotFound("address");
        call.Caller.MustServe(address.CustomerId);
        return address;
    }

    static object Search(Call call)
    {
        call.Caller.MustBeStaff();
        // Spaces are taken out here and in the names below, so "An na" and "Anna" count as the
        // same text.
        var text = call.Text("text").Replace(" ", "");
        return call
            .Store.All<Person>()
            .Where(person => person.IsStaff && Words.Contain(person.FullName.Replace(" ", ""), text))
            .Select(person => new
            {
                person.Id,
                person.Email,
                person.PhoneMobile,
                person.FullName,
            });
    }
}
