/*
 * Checks what WPServer sends to the site and how it reads the replies. A local TestServer answers
 * with the text held in answer; Ask sends one action, runs frames until the contact ends and
 * leaves in heard what the callbacks were given. The last two tests go through KVLogin instead.
 * Cookie, configuration and data folder belong to the process, so the constructor sets them up and
 * Dispose clears them.
 */
using Engine;
using Engine.Tests.Net;
using Venmora.SignInKit;

namespace Venmora.Tests.SignInKit;

/// <summary>What goes to the site, and what becomes of its answers.</summary>
public sealed class TransportTests : IDisposable
{
    /// <summary>
    /// The %7C has to come back to the site and reach the store as it stands, not decoded.
    /// </summary>
    const string Cookie = "wordpress_logged_in_1=ada%7C7";

    readonly World world = new();
    readonly string folder = Directory.CreateTempSubdirectory("venmora-").FullName;
    readonly TestServer site;
    string answer = "";
    readonly List<string> heard = [];

    public TransportTests()
    {
        // The reply is built per request from the current answer. Of the two cookies it sets, the
        // tests expect the wordpress_logged_in one to be kept.
        site = new TestServer(_ => TestServer.Reply(200, answer, "Set-Cookie: other=1; path=/", $"Set-Cookie: {Cookie}; path=/"));
        _ = new DataFolder(folder);
        KVCookie.ClearCookie();
        KVCookie.StaysOnDevice = true;
        // The address ends in a slash here, yet the request line expected below has a single one
        // before wp-content.
        WPServer.Configure(site.Address + "/", "");
    }

    public void Dispose()
    {
        WPServer.Configure("", "");
        KVCookie.ClearCookie();
        new ErrorWatch().End(world);
        site.Dispose();
        // The stored values are closed before the folder they lie in is removed.
        DataFolder.Current.Values.Dispose();
        TestFolder.Remove(folder);
    }

    void Ask(KVLActions action, string reply, cmlData? fields = null)
    {
        answer = reply;
        // Emptied for each question, so heard holds the outcome of the latest Ask alone.
        heard.Clear();
        WPServer.ContactServer(
            $"{action}",
            "kit/kit.php",
            "LOGIN",
            fields,
            document => heard.Add("ok " + document.First!["gravatar_type"]),
            failure => heard.Add(failure["message"])
        );
        Assert.True(WPServer.IsContacting);
        // After 60 seconds the loop gives up without failing; a missing answer then shows in what
        // the test asserts about heard.
        var end = Environment.TickCount64 + 60_000;
        while (WPServer.IsContacting && Environment.TickCount64 < end)
        {
            world.Frame(0.01);
            Thread.Sleep(1);
        }
    }

    static string Coded(string text) => Encoder.Base64Encode(text);

    [Fact]
    public void What_people_type_goes_in_the_body_alone()
    {
        // No cookie is known yet, so this request goes without one; its reply brings the cookie
        // that the second request must carry. That second reply holds no gravatar_type, so the
        // Retro in its document comes from the fields sent.
        Ask(KVLActions.DoLogin, Coded("<LOGIN>"), new cmlData { ["password"] = "a&b = c", ["gid"] = "" });
        Ask(KVLActions.FetchUserEmail, Coded("<LOGIN>"), new cmlData { ["gravatar_type"] = "Retro" });
        Assert.Equal(["ok Retro"], heard);
        var (first, second) = (site.Requests.First(), site.Requests.Last());
        Assert.Equal("POST /wp-content/plugins/kit/kit.php?gid=1&ormun=1&action=DoLogin&tazo=LOGIN HTTP/1.1", first.Line);
        // The password a&b = c becomes a%26b+%3D+c and stands in the body only, while the empty
        // gid goes out as 1 in both address and body.
        Assert.Equal("id=0&password=a%26b+%3D+c&gid=1&ormun=1&action=DoLogin&tazo=LOGIN", first.Text);
        Assert.DoesNotContain(first.Headers, header => header.StartsWith("Cookie"));
        Assert.Contains("Cookie: " + Cookie, second.Headers);
        // Kept in the secret store because StaysOnDevice was set in the constructor.
        Assert.Equal(Cookie, PreferenceStoreSecrets.Get("Cookie"));
    }

    [Fact]
    public void A_line_for_the_user_stands_behind_the_document()
    {
        // The first break divides the document from the message; the second stays part of the
        // message, which gets a newline at its end.
        Ask(KVLActions.PasswordReset, Coded("<LOGIN>") + "<br />Saved<br />x");
        Assert.Equal(["ok "], heard);
        Assert.Equal("Saved<br />x\n", StatusMessage.Message);
    }

    [Fact]
    public void Each_refusal_is_told_but_of_who_only_wanted_to_be_known_again()
    {
        // Two refused nodes give two failures, and the one without a message gives an empty text.
        // For VerifyLogin the same reply calls neither callback.
        var refused = Coded("<LOGIN>\n[success]false\n[message]one\n<LOGIN>\n[success]false");
        Ask(KVLActions.PasswordChange, refused);
        Assert.Equal(["one", ""], heard);
        Ask(KVLActions.VerifyLogin, refused);
        Assert.Empty(heard);
    }

    [Theory]
    [InlineData("")]
    [InlineData("<html>Error<br />in line 7")]
    [InlineData("Tm8gbm9kZQ==")]
    public void What_is_no_document_is_a_failure(string reply)
    {
        // The message is shared by the process, so an earlier test's text could otherwise satisfy
        // the last check.
        StatusMessage.ClearStatusMessage();
        Ask(KVLActions.PasswordReset, reply);
        Assert.Equal(["No results returned"], heard);
        Assert.DoesNotContain("line 7", StatusMessage.Message);
        Assert.NotEmpty(StatusMessage.Message);
    }

    [Fact]
    public void The_list_of_wishes_has_no_gaps()
    {
        var login = new KVLogin();
        Assert.Equal("nickname", login.FieldsToFetch);
        (login.fetch_account_id, login.fetch_email, login.fetch_meta_info) = (true, true, ["", " a "]);
        // Entries are joined by commas: the empty one is dropped, while " a " keeps its spaces.
        Assert.Equal(" a ,user_id,user_email", login.FieldsToFetch);
        (login.fetch_account_id, login.fetch_email, login.fetch_meta_info) = (false, false, []);
        Assert.Empty(login.FieldsToFetch);
    }

    [Fact]
    public void The_avatar_is_asked_for_by_the_name_and_in_the_style_that_the_site_tells()
    {
        Texture? picture = null;
        var login = world.Add(new SceneObject("Login", new KVLogin())).Need<KVLogin>();
        KVLogin.AvatarAddress = site.Address;
        login.FetchProfileImage(got => picture = got, KVLGravatarTypes.Wavatar);
        // The name ab/c has a slash, which must go out as %2F so that it does not split the
        // avatar's path.
        answer = Coded("<LOGIN>\n[gravatar]ab/c");
        while (picture is null)
            world.Frame(0.01);
        Assert.Equal("GET /avatar/ab%2Fc?s=128&d=wavatar HTTP/1.1", site.Requests.Last().Line);
        Assert.Equal((1, 1), (picture.Width, picture.Height));
    }
}
