using System.Net;
using Microsoft.AspNetCore.Http;

namespace LocalServer.Http;

/// <summary>
/// Keeps web pages out of a server that is there for one machine. Any page in the user's browser can turn to this machine: under a host
/// name of its own that leads here, or from where it is.
/// </summary>
static class OwnCallers
{
    public static Task Handle(HttpContext context, RequestDelegate next) =>
        IsCalledByName(context.Request.Host.Host) && !IsFromOtherPage(context.Request)
            ? next(context)
            : throw new Failure(403, "This server answers the programs of its own machine, and no page of another site.");

    public static bool IsCalledByName(string host) =>
        host.Equals("localhost", StringComparison.OrdinalIgnoreCase)
        || IPAddress.TryParse(host, out var address) && IPAddress.IsLoopback(address);

    static bool IsFromOtherPage(HttpRequest request)
    {
        var site = request.Headers["Sec-Fetch-Site"].ToString();
        if (site is "same-origin" or "none")
            return false;
        // Mails are shown as pages of nowhere. Their links and pictures open, which tells no page anything.
        if (site.Length > 0)
            return !(HttpMethods.IsGet(request.Method) && request.Headers["Sec-Fetch-Dest"].ToString() is "document" or "image");
        // Older browsers name the page alone, and the program names nothing.
        var origin = request.Headers.Origin.ToString();
        return origin.Length > 0 && origin != $"{request.Scheme}://{request.Host}";
    }
}
