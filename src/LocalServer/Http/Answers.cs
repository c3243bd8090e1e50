using System.Text;
using Microsoft.AspNetCore.Http;

namespace LocalServer.Http;

/// An answer that is sent as it is, without the envelope.
sealed record Bare(object Value);

static class Answers
{
    /// Most answers lie in the member "Result"; a call that found nothing leaves the member out.
    public static string Enclose(object? answer) => Json.Write(answer switch
    {
        Bare bare => bare.Value,
        null => new { },
        _ => new { Result = answer },
    });

    public static Task WriteJson(HttpContext context, string json) => WriteText(context, "application/json", json);

    public static Task WriteHtml(HttpContext context, string page) => WriteText(context, "text/html", page);

    static Task WriteText(HttpContext context, string type, string text) =>
        WriteBytes(context, type + "; charset=utf-8", Encoding.UTF8.GetBytes(text));

    public static async Task WriteBytes(HttpContext context, string type, ReadOnlyMemory<byte> content)
    {
        context.Response.ContentType = type;
        context.Response.ContentLength = content.Length;
        context.Response.Headers.XContentTypeOptions = "nosniff";
        await context.Response.Body.WriteAsync(content, context.RequestAborted);
    }
}
