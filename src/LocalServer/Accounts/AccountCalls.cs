using LocalServer.Http;
using LocalServer.Outbox;
using LocalServer.Records;
using LocalServer.Storage;
using Microsoft.AspNetCore.Http;

namespace LocalServer.Accounts;

static class AccountCalls
{
    record Forgotten(string? Email);

    public static void Map(Api api, Func<string> address)
    {
        api.PostForm("/token", (call, form) => new Bare(new { access_token = SignIn(call.Store, form), token_type = "bearer" }));
        api.PostForm("/api/account/createuser", (call, form) => Register(call.Store, form));
        api.PostOpen<Forgotten>("/api/account/ForgotPassword", (call, forgotten) =>
        {
            // The answer is the same for an unknown address, or it would tell who has an account.
            if (People.ByEmail(call.Store, forgotten.Email) is { } person)
                Letters.NewPassword(call.Store, person, $"{address()}/password/{Tokens.Give(call.Store, person.Id, TokenUse.NewPassword)}");
            return "True";
        });
        api.Get("/api/account/current", call => new
        {
            call.Caller.Id,
            Roles = new[] { call.Caller.Role },
            UserType = call.Caller.IsStaff ? "0" : "1",
            call.Caller.Email,
            FirstName = call.Caller.FirstName ?? "",
            LastName = call.Caller.LastName ?? "",
            PhoneNumber = call.Caller.Phone ?? ""
        });
    }

    static string SignIn(RecordStore store, IFormCollection form)
    {
        var person = People.ByEmail(store, form["username"]);
        var login = person is null ? null : store.Find<Login>(person.Id);
        if (login is null || !Passwords.Fits(form["password"].ToString(), login.Password))
            throw Failure.BadRequest("The user name or the password is wrong.");
        return Tokens.Give(store, login.PersonId, TokenUse.Session);
    }

    static object Register(RecordStore store, IFormCollection form)
    {
        var password = form["Password"].ToString();
        var turkish = form["Lang"].ToString().Equals("TR", StringComparison.OrdinalIgnoreCase);
        if (!form["Email"].ToString().Contains('@'))
            throw Failure.BadRequest("Not registered: " + (turkish ? "E-posta adresi eksik." : "The e-mail address is missing."));
        if (password.Length < PasswordPage.ShortestPassword)
            throw Failure.BadRequest("Not registered: " + (turkish ? "Şifre çok kısa." : "The password is too short."));

        var person = People.Add(store, new Person
        {
            FirstName = form["FirstName"],
            LastName = form["LastName"],
            Email = form["Email"],
            Phone = form["PhoneNumber"],
            Lang = form["Lang"]
        });
        store.Put(new Login { PersonId = person.Id, Password = Passwords.Hash(password) });
        return "True";
    }
}
