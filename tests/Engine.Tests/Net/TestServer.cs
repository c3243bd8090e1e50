/*
 * Plays an HTTP server on the loopback address for tests, and offers a wait that polls. The
 * constructor starts the listener and an accept loop; each client gets its own Serve, which reads
 * a request, queues it in Requests, asks the answer function and writes the bytes it returns. The
 * queue is a concurrent one because connections fill it from pool threads while a test reads it.
 * Dispose stops the listener, and the accept loop ends through the exception this raises.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Engine.Tests.Net;

/// <summary>Answers on a port of this machine and keeps what was sent to it, as it came over the wire.</summary>
sealed class TestServer : IDisposable
{
    /// <summary>
    /// Port 0 lets the system choose a free port, so servers that run side by side do not collide.
    /// The number is known only after Start.
    /// </summary>
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly Func<Received, byte[]> answer;

    public sealed record Received(string Line, string[] Headers, byte[] Body)
    {
        public string Text => Encoding.UTF8.GetString(Body);
        /// <summary>
        /// The second word of the request line: "GET /a HTTP/1.1" gives "/a".
        /// </summary>
        public string Path => Line.Split(' ')[1];
    }

    public ConcurrentQueue<Received> Requests { get; } = new();

    public TestServer(Func<Received, byte[]> answer)
    {
        this.answer = answer;
        listener.Start();
        Address = $"http://127.0.0.1:{((IPEndPoint)listener.LocalEndpoint).Port}";
        // Not on the test's own threads: each ends while what it has asked of the connection is still pending.
        _ = Task.Run(Accept);
    }

    public string Address { get; }

    /// <summary>Each connection ends when its second request begins.</summary>
    public bool HangsUp { get; init; }

    public static byte[] Reply(int status, string text, params string[] headers) => Reply(status, Encoding.UTF8.GetBytes(text), headers);

    /// <summary>
    /// Content-Length counts bytes, so text is encoded before it comes here. The close header also
    /// tells Serve to end the connection after this reply.
    /// </summary>
    public static byte[] Reply(int status, byte[] body, params string[] headers) =>
        [
            .. Encoding.UTF8.GetBytes(
                $"HTTP/1.1 {status} {(HttpStatusCode)status}\r\nContent-Length: {body.Length}\r\nConnection: close\r\n"
                    + string.Concat(headers.Select(header => header + "\r\n"))
                    + "\r\n"
            ),
            .. body,
        ];

    async Task Accept()
    {
        try
        {
            while (true)
                _ = Serve(await listener.AcceptTcpClientAsync());
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException or InvalidOperationException) { }
    }

    async Task Serve(TcpClient client)
    {
        using var _ = client;
        try
        {
            var stream = client.GetStream();
            for (var served = 0; ; served++)
            {
                var head = new List<byte>();
                var one = new byte[1];
                // One byte at a time, so that nothing of the body is taken before its length is
                // known.
                while (!(head.Count >= 4 && head[^4] == 13 && head[^1] == 10 && head[^2] == 13))
                {
                    if (await stream.ReadAsync(one) == 0)
                        return;
                    head.Add(one[0]);
                }
                // The second head has arrived by now, so the client loses a request it has already
                // sent. That request is not queued.
                if (HangsUp && served > 0)
                    return;
                var lines = Encoding.UTF8.GetString([.. head]).Split("\r\n", StringSplitOptions.RemoveEmptyEntries);
                // A request without this header has an empty body.
                var length = lines.FirstOrDefault(line => line.StartsWith("Content-Length: "))?["Content-Length: ".Length..] ?? "0";
                var body = new byte[int.Parse(length)];
                await stream.ReadExactlyAsync(body);
                var received = new Received(lines[0], lines[1..], body);
                Requests.Enqueue(received);
                var reply = await Task.Run(() => answer(received));
                await stream.WriteAsync(reply);
                // An empty reply hangs up without an answer. A reply without the close header
                // keeps the connection open for the next request.
                if (reply.Length == 0 || reply.AsSpan().IndexOf("Connection: close"u8) > 0)
                    return;
            }
        }
        catch (IOException) { }
    }

    public void Dispose() => listener.Stop();
}

static class Waiting
{
    /// <summary>Blocks until the wait is over.</summary>
    public static T Finished<T>(this T wait, double seconds = 60)
        where T : IWait
    {
        var end = Environment.TickCount64 + seconds * 1000;
        while (!wait.Done)
        {
            // Looked at only while the wait is not done, so one that is already over never throws.
            if (Environment.TickCount64 > end)
                throw new TimeoutException("The wait did not end.");
            Thread.Sleep(1);
        }
        return wait;
    }
}
