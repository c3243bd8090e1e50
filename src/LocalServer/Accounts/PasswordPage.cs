using LocalServer.Http;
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
            var turkish = api.Database.Run(store => Tokens.Holder(store, Token(context), TokenUse.NewPassword)?.SpeaksTurkish);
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

    static string Token(HttpContext context) => (string)context.Request.RouteValues["token"]!;

    static string Change(Api api, string token, string password, string hash) => api.Database.Run(store =>
    {
        if (Tokens.Holder(store, token, TokenUse.NewPassword) is not { } person) return Expired;
        var turkish = person.SpeaksTurkish;
        if (password.Length < ShortestPassword)
            return Form(turkish, turkish ? $"Şifre en az {ShortestPassword} karakter olmalı." : $"Use at least {ShortestPassword} characters.");

        store.Put(new Login { PersonId = person.Id, Password = hash });
        Tokens.TakeAll(store, person.Id);
        return turkish
            ? Page.Make("Şifreniz değişti", "<p>Venmora’ya yeni şifrenizle giriş yapabilirsiniz.</p>")
            : Page.Make("Your password has changed", "<p>You can now sign in to Venmora with it.</p>");
    });

    static string Expired => Page.Make("Bağlantının süresi doldu",
        "<p>Uygulamadan yeni bir bağlantı isteyin. · Ask for a new link in the program.</p>");

    static string Form(bool turkish, string error) => Page.Make(turkish ? "Yeni şifrenizi belirleyin" : "Choose a new password", $"""
        <form method="post"><label>{(turkish ? "Yeni şifre" : "New password")}
        <input name="password" type="password" autocomplete="new-password" minlength="{ShortestPassword}" required autofocus></label>
        <p class="error">{error}</p><button>{(turkish ? "Kaydet" : "Save")}</button></form>
        """);
}
