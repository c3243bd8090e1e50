/*
 * Wraps HttpClient in blocking calls, so that tests can talk to the server in plain statements.
 * Requests made through Get, Post and PostForm end in Read, which turns the response into a Reply
 * without judging it; the test then calls Expect, Result or Refused to check the status and parse
 * the text. SignIn stores the token in the client's default headers, so it must come before
 * requests that need an account. NewRoom and NewDesign build on these calls to set up data.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Text;
using LocalServer.Demo;
using Newtonsoft.Json.Linq;

namespace LocalServer.Tests;

/// <summary>Talks to the server as the program does.</summary>
sealed class Caller(string address)
{
    readonly HttpClient client = new() { BaseAddress = new Uri(address) };

    public Caller(Server server)
        : this(server.Address) { }

    public Caller SignIn(DemoAccount account) => SignIn(account.User, account.Password);

    /// <summary>
    /// Returns the same instance for chaining. A refused sign-in fails in Expect, before the header
    /// is changed.
    /// </summary>
    public Caller SignIn(string user, string password)
    {
        var token = (string?)
            PostForm(
                    "/token",
                    ("Content-Type", "application/x-www-form-urlencoded"),
                    ("grant_type", "password"),
                    ("username", user),
                    ("password", password)
                )
                .Expect()["access_token"];
        client.DefaultRequestHeaders.Authorization = new AuthenticationHeaderValue("Bearer", token);
        return this;
    }

    public Reply Get(string path) => Read(client.GetAsync(path));

    /// <summary>
    /// A string is sent as it stands, so "" makes an empty body; any other object becomes JSON.
    /// </summary>
    public Reply Post(string path, object body) => Post(path, Encoding.UTF8.GetBytes(body as string ?? JToken.FromObject(body).ToString()));

    public Reply Post(string path, byte[] body) => Read(client.PostAsync(path, new ByteArrayContent(body)));

    public Reply PostForm(string path, params (string Name, string Value)[] fields) =>
        Read(client.PostAsync(path, new FormUrlEncodedContent(fields.Select(field => KeyValuePair.Create(field.Name, field.Value)))));

    /// <summary>
    /// Unlike Get, this throws when the status is not a success, so its users need no check of
    /// their own.
    /// </summary>
    public byte[] Download(string path) => client.GetByteArrayAsync(path).GetAwaiter().GetResult();

    /// <summary>
    /// Text is read before the response is disposed, so a Reply holds no connection.
    /// </summary>
    static Reply Read(Task<HttpResponseMessage> sending)
    {
        using var reply = sending.GetAwaiter().GetResult();
        return new Reply((int)reply.StatusCode, reply.Content.ReadAsStringAsync().GetAwaiter().GetResult());
    }

    /// <summary>A new room to design in, in a project of its own.</summary>
    public JToken NewRoom(string customerMail = "")
    {
        var project = Post(
            "/api/Projects/AddQuick",
            new
            {
                ProjectName = "Deneme",
                CustomerName = "Ada Deniz",
                CustomerMail = customerMail,
                Address = "Kıyı 1",
            }
        ).Result;
        return Post(
            "/api/Projects/AddRoom",
            new
            {
                ProjectId = project["Id"],
                RoomTypeId = 5,
                CustomerRoomWalls = Array.Empty<object>(),
            }
        ).Result;
    }

    public JToken NewDesign(JToken? room = null)
    {
        // Without a room, each call creates a project and a room of its own, which keeps tests
        // apart.
        room ??= NewRoom();
        return Post(
            "/api/Projects/AddRoomDesign",
            new
            {
                CustomerRoomId = room["Id"],
                ProjectId = room["ProjectId"],
                Title = "01",
            }
        ).Result;
    }
}

sealed record Reply(int Status, string Text)
{
    /// <summary>
    /// Throws if the member is absent; a JSON null is still a token and is returned.
    /// </summary>
    public JToken Result => Expect()["Result"] ?? throw new InvalidOperationException("No result: " + Text);

    public JToken Expect(HttpStatusCode status = HttpStatusCode.OK)
    {
        Assert.True(Status == (int)status, $"{Status}: {Text}");
        return JToken.Parse(Text);
    }

    /// <summary>The failure's text, in the only form in which failures may come.</summary>
    public string Refused(int status)
    {
        Assert.True(Status == status, $"{Status}: {Text}");
        var failure = JObject.Parse(Text);
        Assert.Equal(status, (int?)failure["StatusCode"]);
        // Lines of a .NET stack trace start like this, so a failure must not carry one.
        Assert.DoesNotContain("   at ", Text, StringComparison.Ordinal);
        return (string)failure["ErrorMessage"]!;
    }
}
