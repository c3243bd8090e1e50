using System.Net;
using System.Text;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Tests.Backend;

/// <summary>What goes out on the wire, seen by a listener that answers with a text.</summary>
public sealed class BackendClientTests : IDisposable
{
    readonly HttpListener listener = new();
    readonly string address;
    readonly BackendClient client;

    public BackendClientTests()
    {
        // The port is free again once the socket that found it is closed.
        using (var probe = new System.Net.Sockets.TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            address = $"http://127.0.0.1:{((IPEndPoint)probe.LocalEndpoint).Port}";
        }
        listener.Prefixes.Add(address + "/");
        listener.Start();
        client = new BackendClient(() => address, () => "t0ken");
    }

    public void Dispose() => listener.Close();

    sealed record Sent(string Method, string Target, string Body, System.Collections.Specialized.NameValueCollection Headers);

    Sent Answer(HttpRequest request, string reply = "", int status = 200)
    {
        var call = listener.GetContext();
        using var body = new StreamReader(call.Request.InputStream, Encoding.UTF8);
        var sent = new Sent(call.Request.HttpMethod, call.Request.RawUrl!, body.ReadToEnd(), call.Request.Headers);
        call.Response.StatusCode = status;
        call.Response.Close(Encoding.UTF8.GetBytes(reply), willBlock: true);
        Assert.True(SpinWait.SpinUntil(() => request.Done, TimeSpan.FromSeconds(10)));
        return sent;
    }

    [Fact]
    public void Signing_in_sends_four_fields_in_their_order()
    {
        var request = client.SignIn("ayşe+1@x.com", "a&b=c d");
        var sent = Answer(request, """{"access_token":"abc"}""");
        Assert.Equal(("POST", "/token"), (sent.Method, sent.Target));
        Assert.Equal("Content-Type=application%2Fx-www-form-urlencoded&grant_type=password"
            + "&username=ay%C5%9Fe%2B1%40x.com&password=a%26b%3Dc+d", sent.Body);
        Assert.Equal(("application/x-www-form-urlencoded", "POST", null),
            (sent.Headers["Content-Type"], sent.Headers["Method"], sent.Headers["Authorization"]));
        Assert.Equal("abc", request.AccessToken());
    }

    [Fact]
    public void The_first_json_request_carries_its_headers_too()
    {
        var sent = Answer(client.PostJson("/RoomDesigns/GetRoomDesignList", """{"Ad":"Işık"}""", "GET"));
        Assert.Equal(("POST", """{"Ad":"Işık"}"""), (sent.Method, sent.Body));
        Assert.Equal(("application/json", "GET", "Bearer t0ken"),
            (sent.Headers["Content-Type"], sent.Headers["Method"], sent.Headers["Authorization"]));
    }

    [Fact]
    public void Values_in_addresses_are_escaped()
    {
        var sent = Answer(client.Get("/api/catalog/search/", $"?SearchTerm={"Işık & #1+ 50%"}&lang={"TR"}"));
        Assert.Equal(("GET", "/api/catalog/search/?SearchTerm=I%C5%9F%C4%B1k%20%26%20%231%2B%2050%25&lang=TR"), (sent.Method, sent.Target));
        Assert.Equal("Bearer t0ken", sent.Headers["Authorization"]);
    }

    [Fact]
    public void Public_calls_and_downloads_carry_no_token()
    {
        Assert.Null(Answer(client.GetPublic("/api/common/Countries")).Headers["Authorization"]);
        var download = Answer(client.Download("File/download/5"));
        Assert.Equal(("/File/download/5", null), (download.Target, download.Headers["Authorization"]));
    }

    [Fact]
    public void An_empty_post_and_an_upload_are_posts()
    {
        Assert.Equal("POST", Answer(client.PostEmpty("/Home/GetRoomTypeList")).Method);
        var upload = Answer(client.Upload("/api/File/UploadContent/", $"{7}", "resim"u8.ToArray()));
        Assert.Equal(("POST", "/api/File/UploadContent/7", "resim"), (upload.Method, upload.Target, upload.Body));
    }

    [Fact]
    public void Registering_sends_the_fields_that_each_backend_expects()
    {
        var folder = Directory.CreateTempSubdirectory("venmora-").FullName;
        _ = new DataFolder(folder);
        PreferenceStore.SetString("Language", "TR");
        QVS_URL.Configure(address, address);
        LoginConfiguration.Configure(address + "/");
        try
        {
            var sales = Answer(QVSConnectionPool.Register(new User { name = "Ali", surname = "Can", email = "a@b", password = "x" }));
            Assert.Equal("grant_type=password&FirstName=Ali&LastNAME=Can&Email=a%40b&password=x&PhoneNumber=123456&Lang=TR", sales.Body);
            var catalogue = LoginConfiguration.Register(new()
            {
                Email = "a@b", Password = "x", PhoneNumber = "5", FirstName = "Ali", LastName = "Can", Lang = "EN"
            });
            var sent = Answer(catalogue, """{"StatusCode":406,"ErrorMessage":"406: E-posta kayıtlı"}""", status: 406);
            Assert.Equal("grant_type=password&Email=a%40b&Password=x&PhoneNumber=5&FirstName=Ali&LastName=Can&Lang=EN", sent.Body);
            Assert.Contains("406", catalogue.Error);
            Assert.Equal("E-posta kayıtlı", catalogue.RefusalText());
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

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

    [Fact]
    public void Texts_and_bare_lists_are_read()
    {
        var picture = client.Get("/x");
        Answer(picture, """{"Result":812}""");
        Assert.Equal("812", picture.Result<string>());
        var designs = client.Get("/x");
        Answer(designs, """[{"Id":1},{"Id":2}]""");
        Assert.Equal([1, 2], designs.BareResult<List<RoomDesignDTO>>()!.Select(design => design.Id));
    }

    [Fact]
    public void No_secret_reaches_the_log()
    {
        var lines = new List<string>();
        void Listen(string line, Exception? _) => lines.Add(line);
        Log.Written += Listen;
        try
        {
            var request = client.Get("/api/customer/FindByEmail/", $"?id={"ayse@x.com"}");
            Answer(request, """{"access_token" gizli""");
            request.AccessToken();
        }
        finally
        {
            Log.Written -= Listen;
        }
        var line = Assert.Single(lines);
        Assert.Contains("/api/customer/FindByEmail/", line);
        Assert.DoesNotContain("ayse", line);
        Assert.DoesNotContain("gizli", line);
    }
}
