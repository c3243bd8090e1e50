using LocalServer.Http;
using LocalServer.Records;
using LocalServer.Storage;

namespace LocalServer.Accounts;

static class People
{
    extension(Person person)
    {
        public bool IsStaff => person.Role != Roles.Customer;

        /// <summary>The store's managers open what belongs to their store, everybody else what was made by or for them.</summary>
        public bool MayOpen(int? storeId, params ReadOnlySpan<string?> concerned) =>
            concerned.Contains(person.Id) || (person.Role == Roles.Manager && person.StoreId == storeId);

        public void MustBeStaff()
        {
            if (!person.IsStaff)
                throw Failure.Forbidden();
        }

        /// <summary>Staff look after all customers; a customer only sees himself.</summary>
        public void MustServe(string? customerId)
        {
            if (!person.IsStaff && person.Id != customerId)
                throw Failure.Forbidden();
        }
    }

    public static Person? ByEmail(RecordStore store, string? email) =>
        string.IsNullOrWhiteSpace(email) ? null : store.Of<Person>(email.Trim().ToLowerInvariant()).FirstOrDefault();

    public static bool HasPassword(RecordStore store, Person person) => store.Find<Login>(person.Id) is not null;

    /// <summary>Who was written down last under a phone number and could not sign in yet.</summary>
    public static Person? NewByPhone(RecordStore store, string? phone)
    {
        static string Digits(string? number) => string.Concat((number ?? "").Where(char.IsAsciiDigit));
        return
            Digits(phone) is { Length: > 0 } wanted
            && store.All<Person>().LastOrDefault(person => Digits(person.Phone) == wanted) is { } found
            && !HasPassword(store, found)
            ? found
            : null;
    }

    public static Person Add(RecordStore store, Person person)
    {
        person.Id = Guid.NewGuid().ToString("N");
        person.Email = string.IsNullOrWhiteSpace(person.Email) ? null : person.Email.Trim();
        if (ByEmail(store, person.Email) is not null)
            throw new Failure(
                406,
                "The account exists: "
                    + (
                        person.Lang?.ToUpperInvariant() == "TR"
                            ? "Bu e-posta adresi zaten kayıtlı. Şifrenizi yenileyerek giriş yapabilirsiniz."
                            : "This e-mail address is registered already. You can sign in after renewing your password."
                    )
            );
        store.Put(person);
        return person;
    }
}
