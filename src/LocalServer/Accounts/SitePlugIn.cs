using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using LocalServer.Http;
using LocalServer.Outbox;
using LocalServer.Records;
using LocalServer.Storage;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;

namespace LocalServer.Accounts;

/// <summary>
/// The part of the maker's website that programs ask about accounts. All calls go to one address and name their action. An answer is a
/// small text of named values, in Base64; a refusal is one too.
/// </summary>
sealed partial class SitePlugIn(Api api, Func<string> address)
{
    const string Cookie = "wordpress_logged_in_venmora";

    sealed class Refusal(string message) : Exception(message);

    public static void Map(Api api, Func<string> address) =>
        api.Routes.MapPost("/wp-content/plugins/tazo_login/ormun_functions.php", new SitePlugIn(api, address).Answer);

    async Task Answer(HttpContext context)
    {
        var form = await Api.ReadForm(context);
        Dictionary<string, string> answer;
        try
        {
            answer = await Act(context, form);
            answer["success"] = "true";
        }
        catch (Refusal refusal)
        {
            answer = new() { ["success"] = "false", ["message"] = refusal.Message };
        }
        var text = "<LOGIN>\n" + string.Concat(answer.Select(field => $"[{field.Key}]{Writable(field.Value)}\n"));
        await Answers.WriteBytes(
            context,
            "text/plain; charset=utf-8",
            Encoding.ASCII.GetBytes(Convert.ToBase64String(Encoding.UTF8.GetBytes(text)))
        );
    }

    /// <summary>
    /// Nothing can be escaped: a value ends with its line, or before two slashes that follow no colon. A blank keeps these apart.
    /// </summary>
    static string Writable(string value) => SlashBeforeSlash().Replace(value.ReplaceLineEndings(" "), "/ ");

    [GeneratedRegex("(?<!:)/(?=/)")]
    private static partial Regex SlashBeforeSlash();

    Task<Dictionary<string, string>> Act(HttpContext context, IFormCollection form) =>
        $"{form["action"]}" switch
        {
            "DoLogin" => SignIn(context, form),
            "VerifyLogin" => WithAccount(context, (_, account) => Known(account, form)),
            "Logout" => Done(store => Tokens.Take(store, TokenOf(context))),
            "SubmitRegistration" => Register(form),
            "PasswordReset" => Done(store => SendNewPassword(store, form)),
            "PasswordChange" => ChangePassword(context, form),
            "FetchAccountDetails" => WithAccount(context, (_, account) => new(account.Details)),
            "UpdateAccountDetails" => WithAccount(context, (store, account) => Update(store, account, form)),
            "FetchUserEmail" => WithAccount(context, (_, account) =>
                new()
                {
                    ["gravatar"] = Convert.ToHexStringLower(
                        MD5.HashData(Encoding.UTF8.GetBytes(account.Details[SiteAccounts.Mail].ToLowerInvariant()))
                    ),
                }
            ),
            _ => throw Failure.BadRequest("There is no such action."),
        };

    static string TokenOf(HttpContext context) => context.Request.Cookies[Cookie] ?? "";

    Task<Dictionary<string, string>> Done(Action<RecordStore> act)
    {
        api.Database.Run(act);
        return Task.FromResult<Dictionary<string, string>>([]);
    }

    Task<Dictionary<string, string>> WithAccount(HttpContext context, Func<RecordStore, SiteAccount, Dictionary<string, string>> answer) =>
        Task.FromResult(api.Database.Run(store => answer(store, AccountOf(store, context))));

    static SiteAccount AccountOf(RecordStore store, HttpContext context) =>
        Tokens.OwnerOf(store, TokenOf(context), TokenUse.Session) is { } id && store.Find<SiteAccount>(id) is { } account
            ? account
            : throw new Refusal("Not logged in");

    async Task<Dictionary<string, string>> SignIn(HttpContext context, IFormCollection form)
    {
        var account = api.Database.Run(store => SiteAccounts.Find(store, $"{form["username"]}"));
        if (!await Passwords.FitsAsync($"{form["password"]}", account?.Password))
            throw new Refusal("Invalid username or password");
        if (!account!.IsConfirmed)
            throw new Refusal("wpau confirmation error");
        var token = api.Database.Run(store => Tokens.Give(store, account.Id, TokenUse.Session));
        context.Response.Headers.SetCookie = $"{Cookie}={token}; path=/; HttpOnly; SameSite=Strict";
        return Known(account, form);
    }

    /// <summary>Of the account, what the caller has asked for.</summary>
    static Dictionary<string, string> Known(SiteAccount account, IFormCollection form)
    {
        var answer = new Dictionary<string, string> { ["uid"] = $"{account.Number}" };
        foreach (var name in $"{form["kvl_fields"]}".Split(',', StringSplitOptions.TrimEntries))
            if (name == "user_login")
                answer[name] = account.UserName;
            else if (account.Details.TryGetValue(name, out var value))
                answer[name] = value;
        return answer;
    }

    async Task<Dictionary<string, string>> Register(IFormCollection form)
    {
        var (name, mail, password) = ($"{form["username"]}".Trim(), $"{form["email"]}".Trim(), $"{form["password"]}");
        if (name.Length == 0)
            throw new Refusal("No username provided");
        if (mail.Length == 0)
            throw new Refusal("Email is required");
        if (!mail.Contains('@'))
            throw new Refusal("Invalid email");
        CheckLength(password);
        var hash = await Passwords.HashAsync(password);
        return await Done(store =>
        {
            if (SiteAccounts.Find(store, name) is not null)
                throw new Refusal("Username already in use");
            if (SiteAccounts.ByMail(store, mail) is not null)
                throw new Refusal("Failed to create account: Üzgünüz, bu e-posta adresi zaten kullanılıyor!");
            SiteAccounts.Add(store, name, name, mail, hash);
        });
    }

    static void CheckLength(string password)
    {
        if (password.Length < PasswordPage.ShortestPassword)
            throw new Refusal("Password is too short");
    }

    /// <summary>The answer is the same for somebody unknown, or it would tell who has an account.</summary>
    void SendNewPassword(RecordStore store, IFormCollection form)
    {
        if ((SiteAccounts.Find(store, $"{form["username"]}") ?? SiteAccounts.Find(store, $"{form["email"]}")) is not { } account)
            return;
        var person = new Person { FirstName = account.Details[SiteAccounts.Shown], Email = account.Details[SiteAccounts.Mail] };
        if (Letters.CanReach(person))
            Letters.NewPassword(store, person, PasswordPage.LinkFor(store, address(), account.Id));
    }

    async Task<Dictionary<string, string>> ChangePassword(HttpContext context, IFormCollection form)
    {
        var account = api.Database.Run(store => AccountOf(store, context));
        if (!await Passwords.FitsAsync($"{form["old_password"]}", account.Password))
            throw new Refusal("Current password is wrong");
        CheckLength($"{form["new_password"]}");
        var hash = await Passwords.HashAsync($"{form["new_password"]}");
        return await WithAccount(context, (store, current) =>
        {
            current.Password = hash;
            store.Put(current);
            Tokens.TakeAll(store, current.Id);
            return [];
        });
    }

    static Dictionary<string, string> Update(RecordStore store, SiteAccount account, IFormCollection form)
    {
        foreach (var name in SiteAccounts.Details)
            if (form.TryGetValue(name, out var value))
                account.Details[name] = $"{value}".Trim();
        if (!account.Details[SiteAccounts.Mail].Contains('@'))
            throw new Refusal("Invalid email");
        if (SiteAccounts.ByMail(store, account.Details[SiteAccounts.Mail]) is { } other && other.Id != account.Id)
            throw new Refusal("Failed to create account: Üzgünüz, bu e-posta adresi zaten kullanılıyor!");
        store.Put(account);
        return [];
    }
}
