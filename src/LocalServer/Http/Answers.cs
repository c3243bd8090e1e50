using System.Text;
using Microsoft.AspNetCore.Http;

namespace LocalServer.Http;

/// <summary>An answer that is sent as it is, without the envelope.</summary>
sealed record Bare(object Value);

static class Answers
{
    /// <summary>Most answers lie in the member "Result"; a call that found nothing leaves the member out.</summary>
    public static byte[] Enclose(object? answer) =>
        Json.WriteBytes(
            answer switch
            {
                Bare bare => bare.Value,
                null => new { },
                _ => new { Result = answer },
            }
        );

    public static Task WriteJson(HttpContext context, byte[] json) => WriteBytes(context, "application/json; charset=utf-8", json);

    public static Task WriteHtml(HttpContext context, string page) =>
        WriteBytes(context, "text/html; charset=utf-8", Encoding.UTF8.GetBytes(page));

    public static async Task WriteBytes(HttpContext context, string type, ReadOnlyMemory<byte> content)
    {
        context.Response.ContentType = type;
        context.Response.ContentLength = content.Length;
        context.Response.Headers.XContentTypeOptions = "nosniff";
        await context.Response.Body.WriteAsync(content, context.RequestAborted);
    }
}
