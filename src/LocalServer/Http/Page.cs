using System.Net;

namespace LocalServer.Http;

/// <summary>The frame of the server's own pages.</summary>
static class Page
{
    static readonly Lazy<string> frame = new(() => Resources.Text("page.html"));

    /// <summary>The content is HTML: texts in it must have been encoded.</summary>
    public static string Make(string title, string content) => frame.Value.Replace("{title}", Encode(title)).Replace("{content}", content);

    public static string Encode(string? text) => WebUtility.HtmlEncode(text) ?? "";
}
