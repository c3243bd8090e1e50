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
        api.PostForm("/token", async form =>
        {
            var login = api.Database.Run(store =>
                People.ByEmail(store, form["username"]) is { } person ? store.Find<Login>(person.Id) : null
            );
            if (!await Passwords.FitsAsync(form["password"].ToString(), login?.Password))
                throw Failure.BadRequest("The user name or the password is wrong.");
            return call => new Bare(
                new { access_token = Tokens.Give(call.Store, login!.PersonId, TokenUse.Session), token_type = "bearer" }
            );
        });
        api.PostForm("/api/account/createuser", async form =>
        {
            var password = await Passwords.HashAsync(form["Password"].ToString());
            return call => Register(call.Store, form, password);
        });
        api.PostOpen<Forgotten>("/api/account/ForgotPassword", (call, forgotten) =>
        {
            // The answer is the same for an unknown address, or it would tell who has an account.
            if (People.ByEmail(call.Store, forgotten.Email) is not { } person || !Letters.CanReach(person))
                return "True";
            // Somebody else asks for who has never had a password: he has just chosen products for him.
            if (call.CallerId is { } sender && sender != person.Id && !People.HasPassword(call.Store, person))
                Letters.ChosenProducts(call.Store, person, PasswordPage.LinkFor(call.Store, address(), person.Id, isFirst: true));
            else
                Letters.NewPassword(call.Store, person, PasswordPage.LinkFor(call.Store, address(), person.Id));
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
            PhoneNumber = call.Caller.Phone ?? "",
        });
    }

    static object Register(RecordStore store, IFormCollection form, string password)
    {
        var turkish = form["Lang"].ToString().Equals("TR", StringComparison.OrdinalIgnoreCase);
        if (!form["Email"].ToString().Contains('@'))
            throw Failure.BadRequest("Not registered: " + (turkish ? "E-posta adresi eksik." : "The e-mail address is missing."));
        if (form["Password"].ToString().Length < PasswordPage.ShortestPassword)
            throw Failure.BadRequest("Not registered: " + (turkish ? "Şifre çok kısa." : "The password is too short."));

        var person = People.Add(
            store,
            new Person
            {
                FirstName = form["FirstName"],
                LastName = form["LastName"],
                Email = form["Email"],
                Phone = form["PhoneNumber"],
                Lang = form["Lang"],
            }
        );
        store.Put(new Login { PersonId = person.Id, Password = password });
        return "True";
    }
}
