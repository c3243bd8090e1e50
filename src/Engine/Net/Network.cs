using System.Net;

namespace Engine;

/// <summary>The connections that all requests share.</summary>
static class Network
{
    public static readonly HttpClient Client = new(
        new OfflineSwitch(
            new SocketsHttpHandler
            {
                AutomaticDecompression = DecompressionMethods.All,
                // Callers keep and send their cookies themselves.
                UseCookies = false,
                PooledConnectionLifetime = TimeSpan.FromMinutes(5),
            }
        )
    )
    {
        Timeout = Timeout.InfiniteTimeSpan,
    };

    static int underWay;

    /// <summary>How many requests and packages have neither arrived nor failed.</summary>
    public static int UnderWay => Volatile.Read(ref underWay);

    public static void Begin() => Interlocked.Increment(ref underWay);

    public static void End() => Interlocked.Decrement(ref underWay);

    /// <summary>Bytes a second that a line takes at the very least.</summary>
    const double SlowestLine = 10_000;

    /// <summary>Sends a request and hands on its reply piece by piece. It fails when nothing has arrived for too long.</summary>
    public static async Task Exchange(
        HttpRequestMessage message,
        TimeSpan patience,
        CancellationToken stop,
        Action<HttpResponseMessage> begin,
        Func<ReadOnlyMemory<byte>, ValueTask> take
    )
    {
        using var silence = CancellationTokenSource.CreateLinkedTokenSource(stop);
        silence.CancelAfter(patience + TimeSpan.FromSeconds((message.Content?.Headers.ContentLength ?? 0) / SlowestLine));
        try
        {
            using var reply = await Client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, silence.Token);
            begin(reply);
            await using var body = await reply.Content.ReadAsStreamAsync(silence.Token);
            var piece = new byte[128 << 10];
            while (true)
            {
                silence.CancelAfter(patience);
                var count = await body.ReadAsync(piece, silence.Token);
                if (count == 0)
                    break;
                await take(piece.AsMemory(0, count));
            }
        }
        catch (OperationCanceledException) when (!stop.IsCancellationRequested)
        {
            throw new TimeoutException("The connection stands still and was given up.");
        }
    }

    sealed class OfflineSwitch(HttpMessageHandler inner) : DelegatingHandler(inner)
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop) =>
            Reachability.Offline ? throw new HttpRequestException("There is no connection to the network.") : base.SendAsync(request, stop);
    }
}
