using System.Net;

namespace Venmora.Offers;

/// <summary>Texts as parts of an HTML mail.</summary>
static class MailText
{
    public static string Encoded(string? text) => WebUtility.HtmlEncode(text ?? "").ReplaceLineEndings("<br>");

    /// <summary>Absent unless the address leads to a web page.</summary>
    public static string? Link(string? address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var page) && (page.Scheme == Uri.UriSchemeHttps || page.Scheme == Uri.UriSchemeHttp)
            ? WebUtility.HtmlEncode(address)
            : null;
}
