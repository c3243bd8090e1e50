using System.Net;

namespace LocalServer.Http;

/// The frame of the server's own pages.
static class Page
{
    static readonly Lazy<string> Frame = new(() => Resources.Text("page.html"));

    /// The content is HTML: texts in it must have been encoded.
    public static string Make(string title, string content) =>
        Frame.Value.Replace("{title}", Encode(title)).Replace("{content}", content);

    public static string Encode(string? text) => WebUtility.HtmlEncode(text) ?? "";
}
