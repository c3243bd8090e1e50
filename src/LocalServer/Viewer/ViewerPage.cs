using System.Globalization;
using LocalServer.Catalogue;
using LocalServer.Http;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;

namespace LocalServer.Viewer;

/// <summary>Shows a surface in the browser, on a panel, a door or a floor that can be turned.</summary>
static class ViewerPage
{
    /// <summary>One picture of the surface covers so much of it.</summary>
    record Surface(string Code, float[] SizeCm);

    static readonly Dictionary<string, string> shapes = new(StringComparer.OrdinalIgnoreCase)
    {
        ["Panel"] = "panel",
        ["KapakPanel"] = "panel",
        ["LacPanel"] = "panel",
        ["PrintPanel"] = "panel",
        ["KapiPaneli"] = "door",
        ["Kapi"] = "door",
        ["Parke"] = "floor",
    };

    public static void Map(Api api, string contentFolder)
    {
        var articles = new Lazy<Articles>(() => new Articles(contentFolder));
        var surfaces = new Lazy<Dictionary<string, Surface>>(() =>
            Json.Read<List<Surface>>(File.ReadAllText(Path.Combine(contentFolder, "materials.json")))
                .Select(surface => surface with { Code = articles.Value.NumberOf(surface.Code) })
                .ToDictionary(surface => surface.Code, StringComparer.OrdinalIgnoreCase)
        );

        api.Routes.MapGet("/WebGL/{kind}", context =>
        {
            var shape = shapes.GetValueOrDefault(Part(context, "kind")) ?? throw Failure.NotFound("viewer");
            var product = api.Products.Find(context.Request.Query["Texture"].ToString(), Call.LanguageOf(context))
                ?? throw Failure.NotFound("surface");
            return Answers.WriteHtml(
                context,
                surfaces.Value.TryGetValue(product.Code, out var surface)
                    ? Turning(product, surface, shape, IsGlossy(context.Request.Query["Bump"].ToString()))
                    : Still(product)
            );
        });
        api.Routes.MapGet("/WebGL/surfaces/{code}/{picture}.jpg", context =>
        {
            // Both names are looked up in what there is, so that neither can lead out of the folder.
            var picture = new[] { "albedo", "normal", "rough" }.FirstOrDefault(known => known == Part(context, "picture"));
            if (picture is null || !surfaces.Value.TryGetValue(Part(context, "code"), out var surface))
                throw Failure.NotFound("picture");
            var file = Path.Combine(contentFolder, "materials", articles.Value.FileOf(surface.Code), picture + ".jpg");
            return Answers.WriteBytes(context, "image/jpeg", File.ReadAllBytes(file));
        });
    }

    static string Part(HttpContext context, string name) => (string)context.Request.RouteValues[name]!;

    static string Turning(Product product, Surface surface, string shape, bool glossy) =>
        Resources
            .Text("viewer.html")
            .Replace("{title}", Page.Encode(product.Title))
            .Replace("{code}", surface.Code)
            .Replace("{shape}", shape)
            .Replace("{size}", string.Join('x', surface.SizeCm.Select(side => side.ToString(CultureInfo.InvariantCulture))))
            .Replace("{glossy}", glossy ? "1" : "0");

    /// <summary>Whole doors are sold among the surfaces, but have no surface of their own.</summary>
    static string Still(Product product) =>
        Page.Make(
            product.Title,
            $"""<img class="card" style="width: 100%" alt="" src="/Bundles/onizleme/{Uri.EscapeDataString(product.Code)}.jpg">"""
        );

    static bool IsGlossy(string finish) => Words.Contain(finish, "gloss") || Words.Contain(finish, "parlak");
}
