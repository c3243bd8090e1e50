/*
 * Posts forms to the site's plug-in address and reads the answers, which are Base64 text with one
 * [name]value line for each detail. The session hangs on a cookie, and xUnit makes a new instance
 * with a new client for each test, so a test starts signed out and calls SignIn where it needs a
 * session. Avatar pictures are fetched through the shared caller without a session.
 */
using System.Text;

namespace LocalServer.Tests;

[Collection(RunningServer.Name)]
public class SitePlugInTests(ServerFixture fixture)
{
    const string Path = "/wp-content/plugins/tazo_login/ormun_functions.php";

    /// <summary>Each browser or program keeps its own cookie.</summary>
    readonly HttpClient client = new(new HttpClientHandler { CookieContainer = new() }) { BaseAddress = new Uri(fixture.Server.Address) };

    string Ask(string action, params (string Name, string Value)[] fields)
    {
        var form = new FormUrlEncodedContent(
            fields.Append(("action", action)).Select(field => KeyValuePair.Create(field.Item1, field.Item2))
        );
        using var reply = client.PostAsync(Path, form).GetAwaiter().GetResult();
        return Encoding.UTF8.GetString(Convert.FromBase64String(reply.Content.ReadAsStringAsync().GetAwaiter().GetResult()));
    }

    /// <summary>
    /// The name is sent in capitals while the answer says defne, so case doesn't count. Password is
    /// among the fields asked for, yet the expected answer leaves it out.
    /// </summary>
    string SignIn(string password = "ceviz-masa") =>
        Ask("DoLogin", ("username", "DEFNE"), ("password", password), ("kvl_fields", "display_name,user_login,Password"));

    [Fact]
    public void A_session_ends_with_signing_out_and_tells_only_what_may_be_known()
    {
        Assert.Contains("[success]false", Ask("FetchAccountDetails"));
        Assert.Contains("[success]false", SignIn("ceviz-mase"));
        Assert.Equal("<LOGIN>\n[uid]1\n[display_name]Defne Yalın\n[user_login]defne\n[success]true\n", SignIn());
        Assert.Contains("[user_email]defne@venmora.example", Ask("FetchAccountDetails"));
        Assert.Contains("[success]true", Ask("Logout"));
        Assert.Contains("[message]Not logged in", Ask("FetchAccountDetails"));
    }

    [Fact]
    public void A_detail_adds_no_line_of_its_own_to_the_answer()
    {
        SignIn();
        // The description carries a line break followed by what looks like a detail. Kept
        // unchanged, it would read as a second user_email line in the answer.
        Ask(
            "UpdateAccountDetails",
            ("description", "Masalar // dolaplar, https://venmora.example\n[user_email]x@y.example"),
            ("Password", "x")
        );
        Assert.DoesNotContain("\n[user_email]x@", Ask("FetchAccountDetails"));
        // Two slashes would cut off the rest.
        Assert.Contains("Masalar / / dolaplar, https://venmora.example", Ask("FetchAccountDetails"));
        Assert.Contains("[success]false", Ask("UpdateAccountDetails", ("user_email", "umut@venmora.example")));
        // The old password still works, so the Password field sent above has changed nothing.
        Assert.Contains("[success]true", SignIn());
    }

    [Fact]
    public void Everybody_has_a_picture_of_his_own()
    {
        byte[] Picture(string name, string style) => fixture.Nobody.Download($"/avatar/{name}?s=32&d={style}");
        // With wavatar the picture follows from the name and stays the same for it; with blank the
        // name makes no difference.
        Assert.Equal(Picture("a", "wavatar"), Picture("a", "wavatar"));
        Assert.NotEqual(Picture("a", "wavatar"), Picture("b", "wavatar"));
        Assert.Equal(Picture("a", "blank"), Picture("b", "blank"));
    }
}
