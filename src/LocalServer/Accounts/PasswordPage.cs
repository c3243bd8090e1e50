using LocalServer.Http;
using LocalServer.Records;
using LocalServer.Storage;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;

namespace LocalServer.Accounts;

/// <summary>Where the link in the password mail leads.</summary>
static class PasswordPage
{
    public const int ShortestPassword = 6;

    public static void Map(Api api)
    {
        api.Routes.MapGet("/password/{token}", context =>
        {
            var turkish = api.Database.Run(store => Find(store, Token(context))?.SpeaksTurkish);
            return Answers.WriteHtml(context, turkish is { } known ? Form(known, "") : Expired);
        });
        api.Routes.MapPost("/password/{token}", async context =>
        {
            var form = await Api.ReadForm(context);
            var password = form["password"].ToString();
            var hash = await Passwords.HashAsync(password);
            await Answers.WriteHtml(context, Change(api, Token(context), password, hash));
        });
    }

    /// <summary>Whoever has no password yet may come days later: nobody has told him to wait for the link.</summary>
    public static string LinkFor(RecordStore store, string address, string id, bool isFirst = false) =>
        $"{address}/password/{Tokens.Give(store, id, TokenUse.NewPassword, isFirst ? TimeSpan.FromDays(7) : null)}";

    static string Token(HttpContext context) => (string)context.Request.RouteValues["token"]!;

    /// <summary>Who may choose a new password, be it for the backends or for the website.</summary>
    sealed record Holder(string Id, bool SpeaksTurkish, Action<string> Take);

    static Holder? Find(RecordStore store, string token)
    {
        if (Tokens.OwnerOf(store, token, TokenUse.NewPassword) is not { } id)
            return null;
        if (store.Find<Person>(id) is { } person)
            return new Holder(id, person.SpeaksTurkish, hash => store.Put(new Login { PersonId = id, Password = hash }));
        if (store.Find<SiteAccount>(id) is not { } account)
            return null;
        return new Holder(id, true, hash =>
        {
            account.Password = hash;
            store.Put(account);
        });
    }

    static string Change(Api api, string token, string password, string hash) =>
        api.Database.Run(store =>
        {
            if (Find(store, token) is not { } holder)
                return Expired;
            var turkish = holder.SpeaksTurkish;
            if (password.Length < ShortestPassword)
                return Form(
                    turkish,
                    turkish ? $"Şifre en az {ShortestPassword} karakter olmalı." : $"Use at least {ShortestPassword} characters."
                );

            holder.Take(hash);
            Tokens.TakeAll(store, holder.Id);
            return turkish
                ? Page.Make("Şifreniz değişti", "<p>Venmora’ya yeni şifrenizle giriş yapabilirsiniz.</p>")
                : Page.Make("Your password has changed", "<p>You can now sign in to Venmora with it.</p>");
        });

    static string Expired =>
        Page.Make("Bağlantının süresi doldu", "<p>Uygulamadan yeni bir bağlantı isteyin. · Ask for a new link in the program.</p>");

    static string Form(bool turkish, string error) =>
        Page.Make(
            turkish ? "Yeni şifrenizi belirleyin" : "Choose a new password",
            $"""
            <form method="post"><label>{(turkish ? "Yeni şifre" : "New password")}
            <input name="password" type="password" autocomplete="new-password" minlength="{ShortestPassword}" required autofocus></label>
            <p class="error">{error}</p><button>{(turkish ? "Kaydet" : "Save")}</button></form>
            """
        );
}
