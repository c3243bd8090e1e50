/*
 * Sends malformed, oversized, unauthorised and foreign requests to the shared server and checks
 * the status that each one gets. The last two tests add faults to that same server, which then
 * fails, answers nonsense or holds an answer back on request. Faults stay until they are removed
 * or used up, so these tests clear them in a finally block; otherwise later tests of the
 * collection would run into them.
 */
using LocalServer.Http;

namespace LocalServer.Tests;

[Collection(RunningServer.Name)]
public class WrongInputTests(ServerFixture fixture)
{
    /// <summary>
    /// 999999 is a number that no project has, hence 404; 99999999999 is beyond the 2,147,483,647
    /// that an int can hold, hence 400 like abc.
    /// </summary>
    [Theory]
    [InlineData("GET", "/api/Projects/nothing", null, 404)]
    [InlineData("GET", "/File/download/..%2F..%2Fserver.db", null, 404)]
    [InlineData("GET", "/Bundles/Android/nothing.txt", null, 404)]
    [InlineData("GET", "/api/Projects/AddRoom", null, 405)]
    [InlineData("GET", "/api/Projects/Detail/Id?Id=abc", null, 400)]
    [InlineData("GET", "/api/Projects/Detail/Id?Id=999999", null, 404)]
    [InlineData("GET", "/api/Projects/RemoveProject/99999999999", null, 400)]
    [InlineData("POST", "/api/Projects/AddRoom", "", 400)]
    [InlineData("POST", "/api/Projects/AddRoom", "null", 400)]
    [InlineData("POST", "/api/Projects/AddRoom", "[]", 400)]
    [InlineData("POST", "/api/Projects/AddRoom", "{\"ProjectId\":", 400)]
    [InlineData("POST", "/api/Projects/AddRoom", "{\"ProjectId\":\"on\"}", 400)]
    [InlineData("POST", "/api/Projects/UpdateRoomDesign", "{\"Id\":1,\"CustomerRoomProducts\":[null]}", 400)]
    [InlineData("POST", "/api/Projects/Add", "{\"CustomerId\":\"' OR 1=1 --\"}", 404)]
    [InlineData("POST", "/token", "{}", 400)]
    [InlineData("POST", "/api/Account/createuser", "", 400)]
    public void A_wrong_request_gets_its_status_and_a_text(string method, string path, string? body, int status)
    {
        var reply = method == "GET" ? fixture.Staff.Get(path) : fixture.Staff.Post(path, body!);
        Assert.NotEmpty(reply.Refused(status));
    }

    [Theory]
    [InlineData("/api/Projects/list")]
    [InlineData("/api/Task/AllTaskList")]
    [InlineData("/api/catalog/products")]
    public void Without_a_token_nothing_is_told(string path) => fixture.Nobody.Get(path).Refused(401);

    [Fact]
    public void A_body_of_100_MB_is_turned_away()
    {
        // 100 << 20 is 104,857,600 bytes. The call after it shows that the server goes on
        // answering.
        fixture.Staff.Post("/api/Projects/UpdateRoomDesign", new byte[100 << 20]).Refused(413);
        Assert.NotEmpty(fixture.Staff.Get("/api/Projects/list").Result);
    }

    /// <summary>
    /// The body is a JSON array with one zero and length / 2 more, so 400,000 gives 400,003
    /// characters. The limit depends on the call: the activity log takes that many, while 100,000
    /// are too much for a token.
    /// </summary>
    [Theory]
    [InlineData("/token", 100_000, 413)]
    [InlineData("/api/Account/LogAccountActivity", 5_000_000, 413)]
    [InlineData("/api/Account/LogAccountActivity", 400_000, 200)]
    public void Whoever_has_not_signed_in_sends_only_what_his_call_needs(string path, int length, int status) =>
        Assert.Equal(status, fixture.Nobody.Post(path, $"[0{string.Concat(Enumerable.Repeat(",0", length / 2))}]").Status);

    /// <summary>
    /// The 1,000,001 empty records take only about 3 MB. The answer is 400 and not 413, so they are
    /// refused for something other than the size of the body.
    /// </summary>
    [Fact]
    public void A_small_body_cannot_ask_for_a_million_records() =>
        fixture
            .Staff.Post(
                "/api/Projects/UpdateRoomDesign",
                $$"""{"CustomerRoomProducts":[{}{{string.Concat(Enumerable.Repeat(",{}", 1_000_000))}}]}"""
            )
            .Refused(400);

    /// <summary>
    /// targetOrOrigin is sent as Sec-Fetch-Dest when site is given and as Origin when it isn't.
    /// From another site a GET passes for a document or an image but not for an iframe, and a POST
    /// for a document doesn't pass either. The last row shows that a host name which merely begins
    /// like a local one isn't enough.
    /// </summary>
    [Theory]
    [InlineData("GET", "127.0.0.1", "", "", 200)]
    [InlineData("GET", "localhost", "same-origin", "empty", 200)]
    [InlineData("GET", "localhost", "none", "document", 200)]
    [InlineData("GET", "[::1]", "cross-site", "document", 200)]
    [InlineData("GET", "localhost", "cross-site", "image", 200)]
    [InlineData("GET", "localhost", "cross-site", "iframe", 403)]
    [InlineData("GET", "localhost", "same-site", "empty", 403)]
    [InlineData("POST", "localhost", "cross-site", "document", 403)]
    [InlineData("POST", "localhost", "", "http://elsewhere.example", 403)]
    [InlineData("POST", "localhost", "", "null", 403)]
    [InlineData("POST", "localhost", "", "http://localhost", 200)]
    [InlineData("GET", "elsewhere.example", "same-origin", "document", 403)]
    [InlineData("GET", "127.0.0.1.elsewhere.example", "", "", 403)]
    public void Pages_of_other_sites_are_kept_out_and_links_in_mails_open(
        string method,
        string host,
        string site,
        string targetOrOrigin,
        int status
    )
    {
        var path = method == "GET" ? "/api/common/Countries" : "/api/Account/LogAccountActivity";
        // The request still goes to the running server; only its Host header gives another name.
        using var message = new HttpRequestMessage(new HttpMethod(method), fixture.Server.Address + path) { Headers = { Host = host } };
        if (method == "POST")
            message.Content = new StringContent("[]");
        if (site.Length > 0)
            message.Headers.Add("Sec-Fetch-Site", site);
        if (targetOrOrigin.Length > 0)
            message.Headers.Add(site.Length > 0 ? "Sec-Fetch-Dest" : "Origin", targetOrOrigin);
        using var client = new HttpClient();
        using var reply = client.Send(message);
        Assert.Equal(status, (int)reply.StatusCode);
    }

    [Fact]
    public void Faults_can_be_asked_for_while_the_server_runs()
    {
        // A fault meets a request whose path contains its text, whatever the case: this one
        // applies to /api/common/Cities/1.
        fixture.Server.Faults.Add(new Fault("/API/common/cities", FaultKind.Fails, 503));
        fixture.Server.Faults.Add(new Fault("/countries", FaultKind.Nonsense));
        fixture.Server.Faults.Add(new Fault("/counties", FaultKind.Late, Delay: TimeSpan.FromMilliseconds(300)));
        try
        {
            fixture.Nobody.Get("/api/common/Cities/1").Refused(503);
            var nonsense = fixture.Nobody.Get("/api/common/Countries");
            Assert.Equal(200, nonsense.Status);
            Assert.ThrowsAny<Newtonsoft.Json.JsonException>(() => nonsense.Result);
            var asked = DateTime.UtcNow;
            Assert.Contains("Kadıköy", fixture.Nobody.Get("/api/common/Counties/34").Text);
            // 290 instead of 300 leaves room for a coarse clock.
            Assert.True(DateTime.UtcNow - asked > TimeSpan.FromMilliseconds(290));
        }
        finally
        {
            fixture.Server.Faults.Clear();
        }
        Assert.Equal(81, fixture.Nobody.Get("/api/common/Cities/1").Result.Count());
    }

    [Fact]
    public async Task An_answer_is_held_back_until_its_own_fault_is_taken_away()
    {
        var (faults, nobody) = (fixture.Server.Faults, fixture.Nobody);
        // Without a Delay a late answer waits until its fault is taken away. Once lets the first
        // fault catch a single request.
        var (first, other) = (new Fault("/cities", FaultKind.Late, Once: true), new Fault("/counties", FaultKind.Late));
        faults.Add(first);
        faults.Add(other);
        try
        {
            var cities = Task.Run(() => nobody.Get("/api/common/Cities/1"));
            var counties = Task.Run(() => nobody.Get("/api/common/Counties/34"));
            // Both requests have to be held before Cities is asked again, or that call could use
            // up the first fault and wait itself.
            Assert.True(SpinWait.SpinUntil(() => faults.Held == 2, TimeSpan.FromMinutes(1)));
            Assert.Equal(81, nobody.Get("/api/common/Cities/1").Result.Count());
            // This releases counties alone; cities still waits on the first fault, which goes with
            // Clear.
            faults.Remove(other);
            Assert.Contains("Kadıköy", (await counties).Text);
            Assert.False(cities.IsCompleted);
            faults.Clear();
            Assert.Equal(81, (await cities).Result.Count());
        }
        finally
        {
            faults.Clear();
        }
    }
}
