using LocalServer.Demo;
using LocalServer.Storage;

namespace LocalServer.Accounts;

static class SiteAccounts
{
    public const string Mail = "user_email",
        Shown = "display_name",
        Nickname = "nickname";

    /// <summary>What can be changed of an account.</summary>
    public static readonly string[] Details = ["first_name", "last_name", Nickname, Shown, Mail, "user_url", "description"];

    public static DemoAccount Demo { get; } = new("Defne Yalın", "defne", "ceviz-masa", IsStaff: false);

    /// <summary>By user name or e-mail address.</summary>
    public static SiteAccount? Find(RecordStore store, string name)
    {
        name = name.Trim();
        return name.Length == 0 ? null : store.Of<SiteAccount>(name.ToLowerInvariant()).FirstOrDefault() ?? ByMail(store, name);
    }

    public static SiteAccount? ByMail(RecordStore store, string mail) =>
        store.All<SiteAccount>().Find(account => account.Details[Mail].Equals(mail.Trim(), StringComparison.OrdinalIgnoreCase));

    public static SiteAccount Add(RecordStore store, string name, string shown, string mail, string password, bool confirmed = true)
    {
        var account = new SiteAccount
        {
            Number = store.NextId<SiteAccount>(),
            UserName = name.Trim(),
            Password = password,
            IsConfirmed = confirmed,
        };
        foreach (var detail in Details)
            account.Details[detail] = "";
        (account.Details[Mail], account.Details[Nickname], account.Details[Shown]) = (mail.Trim(), shown.Trim(), shown.Trim());
        store.Put(account);
        return account;
    }

    /// <summary>One account to try, and one that waits for its confirmation. A server that has been there longer gets them too.</summary>
    public static void AddDemo(RecordStore store)
    {
        if (Find(store, Demo.User) is not null)
            return;
        var password = Passwords.Hash(Demo.Password);
        var tried = Add(store, Demo.User, Demo.Name, "defne@venmora.example", password);
        (tried.Details["first_name"], tried.Details["last_name"]) = ("Defne", "Yalın");
        store.Put(tried);
        Add(store, "umut", "Umut Sezer", "umut@venmora.example", password, confirmed: false);
    }
}
