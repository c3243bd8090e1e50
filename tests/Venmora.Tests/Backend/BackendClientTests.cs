/*
 * Drives the backend client against a local test server and checks both the request that went out
 * and what is read from the reply. A test starts a request and passes it to the Answer helper,
 * which queues a reply, waits for the request to end and takes the recorded request from the
 * server. The server's handler blocks on the shared reply queue, so a request without a queued
 * reply stays open. Requests are answered one after another, which keeps replies and recorded
 * requests in step.
 */
using System.Collections.Concurrent;
using Engine;
using Engine.Tests.Net;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Tests.Backend;

/// <summary>What goes out on the wire, and what is made of the answers.</summary>
public sealed class BackendClientTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("venmora-").FullName;
    /// <summary>
    /// The handler takes from here and blocks while it is empty, so a test can start its request
    /// before it has decided on the reply.
    /// </summary>
    readonly BlockingCollection<byte[]> replies = [];
    readonly TestServer server;
    readonly BackendClient client;

    public BackendClientTests()
    {
        // The instance is discarded, so the constructor is called for its effect alone, and that
        // has to come before the client is made.
        _ = new DataFolder(folder);
        server = new TestServer(_ => replies.Take());
        // Both values are handed over as functions, and the token is the one that the
        // Authorization checks below expect.
        client = new BackendClient(() => server.Address, () => "t0ken");
    }

    public void Dispose()
    {
        server.Dispose();
        TestFolder.Remove(folder);
    }

    sealed record Sent(string Method, string Target, string Body, Dictionary<string, string> Headers);

    /// <summary>
    /// Queues the reply before waiting, because the server cannot answer until one is there and the
    /// wait would otherwise not end. The dequeue must then find the request that was just finished.
    /// </summary>
    Sent Answer(HttpRequest request, string reply = "", int status = 200)
    {
        replies.Add(TestServer.Reply(status, reply));
        request.Finished();
        Assert.True(server.Requests.TryDequeue(out var sent));
        // The first word of the request line is the method. Each header is split at its first ": "
        // only, so a value may contain that text itself. A header name that came twice would make
        // ToDictionary throw.
        return new Sent(
            sent.Line.Split(' ')[0],
            sent.Path,
            sent.Text,
            sent.Headers.Select(header => header.Split(": ", 2)).ToDictionary(header => header[0], header => header[1])
        );
    }

    /// <summary>
    /// A refusal counts whether the code is the status of the reply or a StatusCode in its text,
    /// written as a number or as a string. A reply of 200 that holds 406 is therefore refused,
    /// while a page of HTML is merely no match.
    /// </summary>
    [Theory]
    [InlineData(406, "", true)]
    [InlineData(400, """{"StatusCode":"406","ErrorMessage":"x"}""", true)]
    [InlineData(200, """{"StatusCode":406}""", true)]
    [InlineData(500, """{"StatusCode":500}""", false)]
    [InlineData(500, "<html>", false)]
    public void A_refusal_may_stand_in_the_text_alone(int status, string reply, bool refused)
    {
        var request = client.PostEmpty("/api/account/createuser");
        Answer(request, reply, status);
        Assert.Equal(refused, request.Refuses(406));
    }

    [Fact]
    public void Signing_in_sends_four_fields_in_their_order()
    {
        // Both values hold characters with a meaning in a form, so an unescaped & or = would split
        // the password into further fields.
        var request = client.SignIn("ayşe+1@x.com", "a&b=c d");
        var sent = Answer(request, """{"access_token":"abc"}""");
        Assert.Equal(("POST", "/token"), (sent.Method, sent.Target));
        // The content type is itself the first of the four fields. The space in the password
        // becomes + and the real plus sign becomes %2B, unlike in addresses, where a space becomes
        // %20.
        Assert.Equal(
            "Content-Type=application%2Fx-www-form-urlencoded&grant_type=password" + "&username=ay%C5%9Fe%2B1%40x.com&password=a%26b%3Dc+d",
            sent.Body
        );
        // The client has a token to give, yet signing in goes out without an Authorization header.
        Assert.Equal(
            ("application/x-www-form-urlencoded", "POST", null),
            (sent.Headers["Content-Type"], sent.Headers["Method"], sent.Headers.GetValueOrDefault("Authorization"))
        );
        Assert.Equal("abc", request.AccessToken());
    }

    [Fact]
    public void The_first_json_request_carries_its_headers_too()
    {
        // The whole address serves as well as the path alone.
        var sent = Answer(client.PostJson(server.Address + "/RoomDesigns/GetRoomDesignList", """{"Ad":"Işık"}""", "GET"));
        // The "GET" argument ends up only in the Method header. The request itself is still a
        // POST, and its JSON goes out as UTF-8 without escapes.
        Assert.Equal(("POST", "/RoomDesigns/GetRoomDesignList", """{"Ad":"Işık"}"""), (sent.Method, sent.Target, sent.Body));
        Assert.Equal(
            ("application/json", "GET", "Bearer t0ken"),
            (sent.Headers["Content-Type"], sent.Headers["Method"], sent.Headers.GetValueOrDefault("Authorization"))
        );
    }

    [Fact]
    public void Values_in_addresses_are_escaped()
    {
        // Only the holes of the interpolated text are escaped; its literal parts, such as ? and &,
        // pass through. A value written into the literal part would reach the address as it
        // stands.
        var sent = Answer(client.Get("/api/catalog/search/", $"?SearchTerm={"Işık & #1+ 50%"}&lang={"TR"}"));
        Assert.Equal(("GET", "/api/catalog/search/?SearchTerm=I%C5%9F%C4%B1k%20%26%20%231%2B%2050%25&lang=TR"), (sent.Method, sent.Target));
        Assert.Equal("Bearer t0ken", sent.Headers.GetValueOrDefault("Authorization"));
    }

    [Fact]
    public void Public_calls_and_downloads_carry_no_token()
    {
        Assert.Null(Answer(client.GetPublic("/api/common/Countries")).Headers.GetValueOrDefault("Authorization"));
        // The path is given without its leading slash, and the target still has one.
        var download = Answer(client.Download("File/download/5"));
        Assert.Equal(("/File/download/5", null), (download.Target, download.Headers.GetValueOrDefault("Authorization")));
    }

    [Fact]
    public void An_empty_post_and_an_upload_are_posts()
    {
        Assert.Equal("POST", Answer(client.PostEmpty("/Home/GetRoomTypeList")).Method);
        // The number goes through a hole like other address values, and the bytes are sent bare as
        // the body, without a form around them.
        var upload = Answer(client.Upload("/api/File/UploadContent/", $"{7}", "resim"u8.ToArray()));
        Assert.Equal(("POST", "/api/File/UploadContent/7", "resim"), (upload.Method, upload.Target, upload.Body));
    }

    [Fact]
    public void Registering_sends_the_fields_that_each_backend_expects()
    {
        // The user record below names no language, and the form still ends with Lang=TR, the value
        // stored here.
        PreferenceStore.SetString("Language", "TR");
        QVS_URL.Configure(server.Address, server.Address);
        LoginConfiguration.Configure(server.Address + "/");
        var sales = Answer(
            QVSConnectionPool.Register(
                new User
                {
                    name = "Ali",
                    surname = "Can",
                    email = "a@b",
                    password = "x",
                }
            )
        );
        // Names, their case and their order all differ between the two forms: LastNAME and
        // password here, LastName and Password in the catalogue's.
        Assert.Equal("grant_type=password&FirstName=Ali&LastNAME=Can&Email=a%40b&password=x&PhoneNumber=123456&Lang=TR", sales.Body);
        var catalogue = LoginConfiguration.Register(
            new()
            {
                Email = "a@b",
                Password = "x",
                PhoneNumber = "5",
                FirstName = "Ali",
                LastName = "Can",
                Lang = "EN",
            }
        );
        var sent = Answer(catalogue, """{"StatusCode":406,"ErrorMessage":"406: E-posta kayıtlı"}""", status: 406);
        Assert.Equal("grant_type=password&Email=a%40b&Password=x&PhoneNumber=5&FirstName=Ali&LastName=Can&Lang=EN", sent.Body);
        Assert.Contains("406", catalogue.Error);
        // The text meant for the user has lost its "406: " prefix, while Error still contains the
        // code.
        Assert.Equal("E-posta kayıtlı", catalogue.RefusalText());
    }

    /// <summary>
    /// The wrapper is found as Result or result, and an Id may be text or a number. Text that is no
    /// number, a list, HTML or an empty reply gives null instead of an exception, and so does a
    /// good body that comes with status 500.
    /// </summary>
    [Theory]
    [InlineData("""{"Result":{"Id":"5"}}""", 200, 5)]
    [InlineData("""{"result":{"id":5},"More":1}""", 200, 5)]
    [InlineData("""{"Other":1}""", 200, null)]
    [InlineData("""{"Result":null}""", 200, null)]
    [InlineData("""{"Result":{"Id":"north"}}""", 200, null)]
    [InlineData("[]", 200, null)]
    [InlineData("<html>", 200, null)]
    [InlineData("", 200, null)]
    [InlineData("""{"Result":{"Id":5}}""", 500, null)]
    public void Only_a_good_reply_gives_a_record(string reply, int status, int? id)
    {
        var request = client.Get("/x");
        Answer(request, reply, status);
        Assert.Equal(id, request.Result<RoomDesignDTO>()?.Id);
    }

    /// <summary>
    /// A null list becomes an empty one only if the reply has the Result field and reports no
    /// trouble. A StatusCode of 500 or an error message keeps it null, so callers can tell "none"
    /// from "failed".
    /// </summary>
    [Theory]
    [InlineData("""{"Result":null}""", 0)]
    [InlineData("""{"Result":null,"StatusCode":200,"ErrorMessage":null}""", 0)]
    [InlineData("""{"Result":null,"StatusCode":500}""", null)]
    [InlineData("""{"Result":null,"ErrorMessage":"7: closed"}""", null)]
    [InlineData("{}", null)]
    public void Null_in_place_of_a_list_is_an_empty_one_unless_something_went_wrong(string reply, int? count)
    {
        var request = client.Get("/x");
        Answer(request, reply);
        Assert.Equal(count, request.Result<List<RoomDesignDTO>>()?.Count);
    }

    [Fact]
    public void Texts_and_bare_lists_are_read()
    {
        var picture = client.Get("/x");
        // A number is accepted where text is asked for.
        Answer(picture, """{"Result":812}""");
        Assert.Equal("812", picture.Result<string>());
        var designs = client.Get("/x");
        // This list has no Result around it, which is why it is read with BareResult.
        Answer(designs, """[{"Id":1},{"Id":2}]""");
        Assert.Equal([1, 2], designs.BareResult<List<RoomDesignDTO>>()!.Select(design => design.Id));
    }

    [Fact]
    public void No_secret_reaches_the_log()
    {
        var lines = new List<string>();
        void Listen(string line, Exception? _) => lines.Add(line);
        // The event outlives the test, so the listener has to be removed even if an assertion or
        // the request throws.
        Log.Written += Listen;
        try
        {
            var request = client.Get("/api/customer/FindByEmail/", $"?id={"ayse@x.com"}");
            // The JSON is broken on purpose: reading the token from it fails, and that failure is
            // what gets logged.
            Answer(request, """{"access_token" gizli""");
            request.AccessToken();
        }
        finally
        {
            Log.Written -= Listen;
        }
        // One line is expected, and it names the path but neither the value from the query nor any
        // of the reply's text.
        var line = Assert.Single(lines);
        Assert.Contains("/api/customer/FindByEmail/", line);
        Assert.DoesNotContain("ayse", line);
        Assert.DoesNotContain("gizli", line);
    }
}
