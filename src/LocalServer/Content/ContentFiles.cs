using LocalServer.Packing;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Microsoft.Net.Http.Headers;

namespace LocalServer.Content;

/// <summary>The content server: packages, library files, pictures and the news site.</summary>
public static class ContentFiles
{
    static readonly string[] reading = ["GET", "HEAD"];

    public static void Map(IEndpointRouteBuilder app, string contentFolder, PackageStore packages)
    {
        var index = new ContentIndex(contentFolder);
        var texts = new ContentTexts();

        app.MapMethods("/Bundles/{**path}", reading, async (HttpContext context) =>
        {
            var address = context.Request.Path.Value!;
            if (!address.EndsWith(PackageStore.Extension, StringComparison.OrdinalIgnoreCase))
                return Send(context, address);
            const string root = "/Bundles/Android/";
            if (!address.StartsWith(root, StringComparison.OrdinalIgnoreCase))
                return Missing(address);
            try
            {
                return await packages.FindAsync(address[root.Length..]) is { } package
                    ? SendFile(context, package, "model/gltf-binary")
                    : Missing(address);
            }
            catch (PackingException e)
            {
                return Error(StatusCodes.Status500InternalServerError, e.Message);
            }
        });
        app.MapMethods("/furnitureapptextures/{name}", reading, (HttpContext context) => Send(context, context.Request.Path.Value!));
        app.MapMethods("/{language:regex(^(tr|en)$)}", reading, (HttpContext context, string language) =>
            Send(context, $"/news/{language}.json")
        );
        app.MapMethods("/{language:regex(^(tr|en)$)}/{page}", reading, (HttpContext context, string language, string page) =>
            Send(context, $"/news/{language}/{page}.html")
        );

        IResult Send(HttpContext context, string address)
        {
            if (index.Find(address) is not { } file)
                return Missing(address);
            var type = Path.GetExtension(file) switch
            {
                ".jpg" => "image/jpeg",
                ".html" => "text/html; charset=utf-8",
                ".json" => "application/json; charset=utf-8",
                _ => "text/plain; charset=utf-8",
            };
            if (type == "image/jpeg")
                return SendFile(context, file, type);
            var text = texts.Get(file, $"{context.Request.Scheme}://{context.Request.Host}");
            AskAgain(context);
            return Results.File(text.Bytes, type, entityTag: new EntityTagHeaderValue(text.Tag));
        }
    }

    static IResult SendFile(HttpContext context, string file, string type)
    {
        var about = new FileInfo(file);
        AskAgain(context);
        return Results.File(
            file,
            type,
            lastModified: about.LastWriteTimeUtc,
            entityTag: new EntityTagHeaderValue($"\"{about.Length:x}-{about.LastWriteTimeUtc.Ticks:x}\""),
            enableRangeProcessing: true
        );
    }

    /// <summary>Copies may be kept, but are checked for changes each time.</summary>
    static void AskAgain(HttpContext context) => context.Response.Headers.CacheControl = "no-cache";

    static IResult Missing(string address) => Error(StatusCodes.Status404NotFound, $"There is nothing at {address}.");

    static IResult Error(int status, string message) =>
        Results.Json(new { StatusCode = status, ErrorMessage = message }, statusCode: status);
}
