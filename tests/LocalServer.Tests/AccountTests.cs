/*
 * Exercises registration, sign-in, password replacement and the secrecy of stored data over HTTP
 * against the server of the fixture. Register posts as the caller without an account and hands
 * back the raw Reply, so that a test can expect success or refusal. Customers that must be new get
 * an address from NewMail, because what one test registers stays on the server for the next.
 * Mailed links are taken from the server's Outbox, which relies on xUnit running the tests of one
 * collection one after another.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace LocalServer.Tests;

[Collection(RunningServer.Name)]
public class AccountTests(ServerFixture fixture)
{
    /// <summary>
    /// The hexadecimal digits are in small letters, so the address can be compared exactly after a
    /// sign-in in capitals.
    /// </summary>
    static string NewMail() => $"{Guid.NewGuid():N}@yeni.example";

    Reply Register(string mail, string password, string language = "TR") =>
        fixture.Nobody.PostForm(
            "/api/Account/createuser",
            ("grant_type", "password"),
            ("FirstName", "Ada"),
            ("LastNAME", "Deniz"),
            ("Email", mail),
            ("password", password),
            ("PhoneNumber", "123456"),
            ("Lang", language)
        );

    [Fact]
    public void A_new_customer_signs_in_and_owns_nothing_yet()
    {
        var mail = NewMail();
        Register(mail, "kiraz-agaci").Expect();

        // Signing in with the address in capitals must reach the same account, which still reports
        // the address as it was registered.
        var caller = new Caller(fixture.Server).SignIn(mail.ToUpperInvariant(), "kiraz-agaci");

        var account = caller.Get("/api/account/current").Result;
        Assert.Equal(
            ("User", "1", mail, "Deniz"),
            ((string?)account["Roles"]![0], (string?)account["UserType"], (string?)account["Email"], (string?)account["LastName"])
        );
        Assert.Empty(caller.Get("/api/Projects/list").Result);
    }

    [Fact]
    public void A_known_address_cannot_be_registered_again()
    {
        var reason = Register("elif@venmora.example", "baska-sifre", "EN").Refused(406);

        // Only the text after the first colon is searched. Without a colon IndexOf gives -1, the
        // range starts at 0 and the whole text is searched.
        Assert.Contains("registered already", reason[(reason.IndexOf(':') + 1)..]);
        // The password of the refused registration must not open the existing account.
        Assert.Equal(400, fixture.Nobody.PostForm("/token", ("username", "elif@venmora.example"), ("password", "baska-sifre")).Status);
    }

    [Fact]
    public void A_forgotten_password_is_replaced_through_the_mail()
    {
        var mail = NewMail();
        Register(mail, "eski-sifre");
        // This caller keeps a token from before the change, so that its end can be checked below.
        var before = new Caller(fixture.Server).SignIn(mail, "eski-sifre");

        Assert.Equal("True", (string?)fixture.Nobody.Post("/api/account/ForgotPassword", new { Email = mail }).Result);
        // The filter by recipient passes over mail of other tests; the pattern takes the link up
        // to the next white space.
        var link = Regex.Match(fixture.Server.Outbox.Last(message => message.To.Contains(mail)).Text, "http\\S+").Value;
        Assert.Equal(200, fixture.Nobody.PostForm(link, ("password", "yeni-sifre")).Status);

        new Caller(fixture.Server).SignIn(mail, "yeni-sifre");
        before.Get("/api/account/current").Refused(401);
        fixture.Nobody.PostForm("/token", ("username", mail), ("password", "eski-sifre")).Refused(400);
        // Once used, the link must not offer the form for a password again.
        Assert.DoesNotContain("<form", fixture.Nobody.Get(link).Text);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void For_whom_the_shop_has_chosen_products_a_link_opens_the_account(bool byPhone)
    {
        var phone = $"0532{Random.Shared.Next(1000000, 9999999)}";
        // A customer known only by phone signs in with an address made from the number, so the
        // same value serves ShareFavorites and SignIn.
        var mail = byPhone ? $"{phone}@phone.venmora.example" : NewMail();
        fixture
            .Staff.Post(
                "/api/Customer/ShareFavorites",
                new
                {
                    FirstName = "Nil",
                    Email = mail,
                    PhoneNumber = phone,
                    Lang = "EN",
                }
            )
            .Expect();
        // The link travels by two routes: added to a text message that staff send, or in the mail
        // that staff ask for.
        if (byPhone)
            fixture.Staff.Post("/api/common/sendsms", new { PhoneNumber = phone, Smstext = "Venmora: chosen for you." }).Expect();
        else
            fixture.Staff.Post("/api/account/ForgotPassword", new { Email = mail }).Expect();
        var message = fixture.Server.Outbox.Last(message => message.To.Contains(byPhone ? phone : mail)).Text;
        Assert.Contains("chosen for you", message);
        Assert.Equal(200, fixture.Nobody.PostForm(Regex.Match(message, "http\\S+").Value, ("password", "kiraz-agaci")).Status);
        new Caller(fixture.Server).SignIn(mail, "kiraz-agaci");

        // Whoever can sign in gets no more keys.
        fixture.Staff.Post("/api/common/sendsms", new { PhoneNumber = phone, Smstext = "Hello" }).Expect();
        // Equality matters here: a link added to the text, as happened before the password was
        // set, would fail the test.
        Assert.Equal("Hello", fixture.Server.Outbox.Last().Text);
    }

    [Fact]
    public void Nobody_learns_whether_an_address_has_an_account()
    {
        var sent = fixture.Server.Outbox.Count;
        const string malformed = "ada@@yeni <ornek>";
        // The malformed address does get an account, so the loop covers an unknown address, a
        // registered one that gets no mail, and an empty one, all with the same answer.
        Register(malformed, "kiraz-agaci").Expect();
        foreach (var mail in new[] { NewMail(), malformed, "" })
            Assert.Equal("True", (string?)fixture.Nobody.Post("/api/account/ForgotPassword", new { Email = mail }).Result);
        Assert.Equal(sent, fixture.Server.Outbox.Count);
    }

    [Fact]
    public void Neither_passwords_nor_tokens_can_be_read_from_the_file()
    {
        var mail = NewMail();
        Register(mail, "gizli-bahce-kapisi");
        var token = (string)
            fixture.Nobody.PostForm("/token", ("username", mail), ("password", "gizli-bahce-kapisi")).Expect()["access_token"]!;

        foreach (var file in Directory.GetFiles(fixture.Folder, "server.db*"))
        {
            // The server still has the file open, hence the sharing for reading and writing.
            // Latin1 turns each byte into one character, so plain text is found between binary
            // data.
            using var content = new StreamReader(
                new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite),
                Encoding.Latin1
            );
            var text = content.ReadToEnd();
            Assert.DoesNotContain("gizli-bahce-kapisi", text, StringComparison.Ordinal);
            Assert.DoesNotContain(token, text, StringComparison.Ordinal);
        }
    }
}
