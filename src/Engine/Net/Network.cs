using System.Net;

namespace Engine;

/// <summary>The connections that all requests share.</summary>
static class Network
{
    public static readonly HttpClient Client = new(new OfflineSwitch(new SocketsHttpHandler
    {
        AutomaticDecompression = DecompressionMethods.All,
        // Callers keep and send their cookies themselves.
        UseCookies = false,
        PooledConnectionLifetime = TimeSpan.FromMinutes(5)
    }))
    {
        Timeout = Timeout.InfiniteTimeSpan
    };

    sealed class OfflineSwitch(HttpMessageHandler inner) : DelegatingHandler(inner)
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop) =>
            Reachability.Offline ? throw new HttpRequestException("There is no connection to the network.") : base.SendAsync(request, stop);
    }
}
