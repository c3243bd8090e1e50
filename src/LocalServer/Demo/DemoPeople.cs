using LocalServer.Accounts;
using LocalServer.Catalogue;
using LocalServer.Http;
using LocalServer.Records;
using LocalServer.Storage;

namespace LocalServer.Demo;

/// <summary>Staff and customers of the demo. Those with a password are the accounts to try the program with.</summary>
static class DemoPeople
{
    class Entry : Person
    {
        public string? Password { get; set; }
        public string[] Favourites { get; set; } = [];
    }

    record Entries(Entry[] Staff, Entry[] Customers);

    static Entries Read() => Json.Read<Entries>(Resources.Text("people.json"));

    public static IReadOnlyList<DemoAccount> Accounts()
    {
        var (staff, customers) = Read();
        return
        [
            .. staff
                .Concat(customers)
                .Where(entry => entry.Password is not null)
                .Select(entry => new DemoAccount(entry.FullName, entry.Email!, entry.Password!, entry.IsStaff)),
        ];
    }

    public static void Fill(RecordStore store, SalesCatalogue products)
    {
        var (staff, customers) = Read();
        foreach (var entry in staff.Concat(customers))
        {
            var person = People.Add(
                store,
                new Person
                {
                    FirstName = entry.FirstName,
                    LastName = entry.LastName,
                    Corporate = entry.Corporate,
                    Email = entry.Email,
                    Phone = entry.Phone,
                    PhoneMobile = entry.Phone,
                    Lang = entry.Lang ?? "TR",
                    Role = entry.Role,
                    StoreId = entry.StoreId,
                }
            );
            foreach (var code in entry.Favourites)
                store.Put(new Favourite { UserId = person.Id, ProductId = products.Find(code)!.Id });
            if (entry.Password is not null)
                store.Put(new Login { PersonId = person.Id, Password = Passwords.Hash(entry.Password) });
        }
    }
}
