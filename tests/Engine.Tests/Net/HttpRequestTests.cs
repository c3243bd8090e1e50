/*
 * Checks HttpRequest against a TestServer on this machine, whose function turns each received
 * request into the raw bytes of a reply; no bytes at all mean that the server gives no answer. A
 * request is started by Get, Post, GetPicture or ReadPicture, and Finished hands it back once it
 * is over, with Text, Status, Error and the rest to read. Failures are expected as state on the
 * request, not as exceptions. What the server recorded in Requests shows what was sent and how
 * often, which matters for the tests on repeating.
 */
using System.Collections;
using System.IO.Compression;
using SkiaSharp;
using static Engine.Tests.Net.TestServer;

namespace Engine.Tests.Net;

public class HttpRequestTests
{
    [Fact]
    public void A_get_carries_a_content_type_and_a_header_named_Method()
    {
        using var server = new TestServer(_ => Reply(200, "şömine", "Set-Cookie: a=1; path=/", "Set-Cookie: b=2", "X-Count: 3"));
        // The address is given unescaped and must arrive as percent-encoded UTF-8. "Method" is
        // sent as a header like any other and does not alter the kind of request.
        var request = HttpRequest.Get(server.Address + "/çatı katı?x=1", new Form().Headers.Append(new("Method", "GET"))).Finished();
        var got = Assert.Single(server.Requests);
        Assert.Equal("GET /%C3%A7at%C4%B1%20kat%C4%B1?x=1 HTTP/1.1", got.Line);
        Assert.Contains("Content-Type: application/x-www-form-urlencoded", got.Headers);
        Assert.Contains("Method: GET", got.Headers);
        Assert.Equal("", request.Error);
        Assert.Equal("şömine", request.Text);
        Assert.Equal(1, request.Progress);
        Assert.Equal("3", request.Headers["x-COUNT"]);
        // Headers are found whatever their case, and one that comes twice is joined with a
        // semicolon, in the order of arrival.
        Assert.Equal("a=1; path=/;b=2", request.Headers["SET-COOKIE"]);
    }

    [Fact]
    public void An_empty_body_still_makes_a_post()
    {
        using var server = new TestServer(_ => Reply(200, ""));
        // An empty body must not turn the request into a GET; the server is told a length of 0.
        HttpRequest.Post(server.Address, Array.Empty<byte>(), new Dictionary<string, string> { ["Authorization"] = "Bearer " }).Finished();
        var got = Assert.Single(server.Requests);
        Assert.StartsWith("POST / ", got.Line);
        Assert.Contains("Content-Length: 0", got.Headers);
        // Blanks at the end are trimmed before comparing, as the one after "Bearer" may or may not
        // survive the way.
        Assert.Contains(got.Headers, header => header.TrimEnd() == "Authorization: Bearer");
    }

    [Fact]
    public void A_form_is_sent_in_its_order_and_its_headers_are_fresh_at_each_reading()
    {
        using var server = new TestServer(_ => Reply(200, ""));
        var form = new Form
        {
            { "Content-Type", "a/b" },
            { "password", "ö &=+%" },
            { "a", "1" },
            { "a", null },
        };
        // Headers gives a new dictionary at each reading, so this changes a copy, and the request
        // still carries the form's own content type.
        form.Headers["Content-Type"] = "changed";
        HttpRequest.Post(server.Address, form).Finished();
        var got = Assert.Single(server.Requests);
        Assert.Equal("Content-Type=a%2Fb&password=%C3%B6+%26%3D%2B%25&a=1&a=", got.Text);
        Assert.Contains("Content-Type: application/x-www-form-urlencoded", got.Headers);
    }

    [Fact]
    public void Who_is_let_in_again_and_then_hears_nothing_was_not_refused()
    {
        var asked = 0;
        // The first request is refused with 401, which makes HttpRequest ask the function for a
        // new authorization and send again. The second gets no answer.
        using var server = new TestServer(_ => asked++ == 0 ? Reply(401, """{"ErrorMessage":"x: expired"}""") : []);
        var request = HttpRequest
            .Post(server.Address, "{}", new Form().Headers.Append(new("Authorization", "old")), _ => Task.FromResult<string?>("new"))
            .Finished();
        // Status 0 and an empty text show that nothing of the 401 is left: callers must see a lost
        // connection, not a refusal.
        Assert.Equal((2, true, 0, ""), (asked, request.Failed, request.Status, request.Text));
    }

    [Fact]
    public void After_a_refusal_the_error_names_the_status_and_the_reply_is_readable()
    {
        using var server = new TestServer(_ => Reply(406, """{"ErrorMessage":"x: taken"}"""));
        var request = HttpRequest.Post(server.Address, "{}").Finished();
        Assert.StartsWith("406", request.Error);
        Assert.Equal(406, request.Status);
        Assert.Contains("taken", request.Text);
    }

    /// <summary>
    /// A page is known by how the reply begins, after a byte order mark and blanks and whatever the
    /// case. A tag within JSON does not count, nor does the incomplete "&lt;htm". Such a reply
    /// fails although its status is 200.
    /// </summary>
    [Theory]
    [InlineData("\uFEFF \r\n<!DOCTYPE HTML><title>Sign in to this network", true)]
    [InlineData("<html lang=tr>", true)]
    [InlineData("<htm", false)]
    [InlineData("{\"a\":\"<html>\"}", false)]
    [InlineData("", false)]
    public void A_web_page_is_no_answer(string reply, bool isPage)
    {
        using var server = new TestServer(_ => Reply(200, reply));
        var request = HttpRequest.Post(server.Address, "{}").Finished();
        Assert.Equal((isPage, isPage, 200), (request.IsPage, request.Failed, request.Status));
    }

    [Fact]
    public void What_goes_wrong_on_the_way_is_an_error_and_never_an_exception()
    {
        using var closed = new TestServer(_ => Reply(200, ""));
        // Disposed at once, so that its address is a real one where nobody listens any more.
        closed.Dispose();
        // The reply lacks its last five bytes, so the connection ends in the middle of the
        // content.
        using var cut = new TestServer(_ => Reply(200, "0123456789")[..^5]);
        // Addresses come from outside too: none opens a file of this machine.
        var file = typeof(World).Assembly.Location;
        foreach (
            var address in new[]
            {
                closed.Address,
                cut.Address,
                "",
                "ftp://host/file",
                "http://",
                file,
                "file://" + file,
                "file:",
                @"\\host\http\file",
            }
        )
        {
            var request = HttpRequest.Get(address).Finished();
            Assert.True(request.Failed, address);
            Assert.Equal("", request.Text);
        }
        // A line break in a header's name or value also has to end in a failed request rather than
        // an exception.
        Assert.True(HttpRequest.Get(cut.Address, [new("Bad\r\nName", "x")]).Finished().Failed);
        Assert.True(HttpRequest.Get(cut.Address, [new("Name", "x\r\nOther: y")]).Finished().Failed);
    }

    [Fact]
    public void Pictures_come_from_servers_and_files_and_a_broken_one_is_absent()
    {
        using var bitmap = new SKBitmap(3, 2);
        bitmap.Erase(new SKColor(10, 200, 30));
        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        var folder = Directory.CreateTempSubdirectory();
        // The blank and the # would be misread if the path were treated as a web address.
        var path = Path.Combine(folder.FullName, "a b#1.png");
        File.WriteAllBytes(path, png.ToArray());
        using var server = new TestServer(got => Reply(200, got.Path == "/good" ? png.ToArray() : [1, 2, 3]));

        foreach (var request in new[] { HttpRequest.GetPicture(server.Address + "/good"), HttpRequest.ReadPicture(path) })
        {
            var picture = request.Finished().Picture!;
            Assert.Equal((3, 2), (picture.Width, picture.Height));
            // Pixels hold red, green, blue and alpha in this order. PNG loses nothing, so the
            // colour comes back exactly.
            Assert.Equal([10, 200, 30, 255], picture.Pixels[..4]);
        }
        // Three bytes that are no picture leave Picture null.
        Assert.Null(HttpRequest.GetPicture(server.Address + "/bad").Finished().Picture);
        folder.Delete(recursive: true);
    }

    /// <summary>
    /// A complete reply without content. It does not announce that the connection will close, so
    /// the client may keep it for the next request.
    /// </summary>
    static readonly byte[] done = "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n"u8.ToArray();

    [Fact]
    public void A_request_outlives_a_kept_connection_that_the_server_closes()
    {
        using var server = new TestServer(_ => done) { HangsUp = true };
        for (var i = 0; i < 2; i++)
        {
            // A POST is repeated on a new connection only where once is false, as here; the GET
            // beside it needs no such leave. Each of the four must reach the server exactly once.
            Assert.Equal("", HttpRequest.Post(server.Address, "{}", once: false).Finished().Error);
            Assert.Equal("", HttpRequest.Get(server.Address, new Form().Headers).Finished().Error);
        }
        Assert.Equal(4, server.Requests.Count);
        // Some proxies refuse whoever asks first, and some servers let him wait.
        Assert.DoesNotContain(server.Requests, request =>
            request.Headers.Any(header => header.StartsWith("Expect", StringComparison.Ordinal))
        );
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_the_server_may_have_done_is_not_asked_for_twice(bool isPost)
    {
        // The first request is answered and leaves a connection to reuse; the next one is received
        // but gets no answer. The client cannot know whether it took effect, so it must fail
        // instead of being sent again: two requests in all, not three.
        var served = 0;
        using var server = new TestServer(_ => served++ == 0 ? done : []);
        HttpRequest.Get(server.Address).Finished();
        var request = isPost ? HttpRequest.Post(server.Address, "{}") : HttpRequest.Get(server.Address, once: true);
        Assert.True(request.Finished().Failed);
        Assert.Equal(2, server.Requests.Count);
    }

    [Fact]
    public void A_server_that_falls_silent_is_given_up()
    {
        using var release = new ManualResetEventSlim();
        using var server = new TestServer(_ =>
        {
            release.Wait();
            return [];
        });
        Assert.Contains("stands still", HttpRequest.Get(server.Address, patience: TimeSpan.FromMilliseconds(100)).Finished().Error);
        // Lets the server's function return; it would otherwise still be waiting when the server
        // is disposed.
        release.Set();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_answer_that_would_fill_the_memory_is_given_up(bool packed)
    {
        // One byte above the limit. Packed, the zeros shrink to far less, so that case passes only
        // if the limit is applied to the unpacked size.
        var content = new byte[HttpRequest.MostBytes + 1];
        using var gzip = new MemoryStream();
        if (packed)
            using (var stream = new GZipStream(gzip, CompressionLevel.Fastest, leaveOpen: true))
                stream.Write(content);
        using var server = new TestServer(_ => packed ? Reply(200, gzip.ToArray(), "Content-Encoding: gzip") : Reply(200, content));
        var request = HttpRequest.Get(server.Address).Finished();
        Assert.Contains("too large", request.Error);
        Assert.Empty(request.Bytes);
    }

    class Owner : Component;

    [Fact]
    public void A_stopped_routine_ends_its_download_but_not_what_it_was_sending()
    {
        using var release = new ManualResetEventSlim();
        using var server = new TestServer(_ =>
        {
            release.Wait();
            return Reply(200, "saved");
        });
        var world = new World();
        var owner = new Owner();
        world.Add(new SceneObject("Panel", owner));
        var (get, post) = (HttpRequest.Get(server.Address), HttpRequest.Post(server.Address, "{}"));
        // Yielding the request ties it to the routine, which is how StopRoutines can reach it.
        IEnumerator Wait(IWait request)
        {
            yield return request;
        }
        owner.Run(Wait(get));
        owner.Run(Wait(post));
        owner.StopRoutines();
        // Checked before the server is released, so the failure comes from stopping the routine
        // and not from a reply. The POST runs on, because what it saves should not be lost with
        // the panel that sent it.
        Assert.True(get.Finished().Failed);
        release.Set();
        Assert.Equal("saved", post.Finished().Text);
    }

    [Fact]
    public void The_offline_switch_cuts_off_servers_but_not_files()
    {
        using var server = new TestServer(_ => Reply(200, ""));
        // IsReachable is asked first with a live server as Backend, so that the later false can be
        // put down to the switch.
        Reachability.Backend = server.Address;
        Assert.True(Reachability.IsReachable);
        Reachability.Offline = true;
        try
        {
            Assert.False(Reachability.IsReachable);
            Assert.True(HttpRequest.Get(server.Address).Finished().Failed);
            Assert.Empty(server.Requests);
            // The file is no picture, but reading it succeeds, and that is what counts here.
            Assert.False(HttpRequest.ReadPicture(typeof(World).Assembly.Location).Finished().Failed);
        }
        finally
        {
            // The switch and the address are static and would cut off the requests of tests that
            // run later, so they are put back even when a check fails.
            Reachability.Offline = false;
            Reachability.Backend = "";
        }
    }
}
