using LocalServer.Catalogue;
using LocalServer.Records;
using LocalServer.Storage;
using Microsoft.AspNetCore.Http;

namespace LocalServer.Http;

/// <summary>One request while it is answered.</summary>
sealed class Call(HttpContext context, RecordStore store, SalesCatalogue products, Person? caller)
{
    public RecordStore Store => store;

    public SalesCatalogue Products => products;

    public Person Caller => caller ?? throw Failure.NotSignedIn();

    /// <summary>Null for a guest, who can only make open calls.</summary>
    public string? CallerId => caller?.Id;

    /// <summary>This server as the caller reaches it, for the addresses in answers.</summary>
    public string Host => $"{context.Request.Scheme}://{context.Request.Host}";

    /// <summary>For answers whose calls have no language of their own.</summary>
    public string Language => LanguageOf(context);

    /// <summary>The one that the reader's program or browser asks for.</summary>
    public static string LanguageOf(HttpContext context) =>
        context.Request.Headers.AcceptLanguage.ToString() is { Length: > 0 } wanted
        && !wanted.StartsWith("tr", StringComparison.OrdinalIgnoreCase)
            ? "EN"
            : "TR";

    public Product Reachable(Product product) => product with { PreviewUrl = product.PreviewUrl.Replace("{host}", Host) };

    public string Path => context.Request.Path;

    /// <summary>From the path or the query; empty when it is in neither.</summary>
    public string Text(string name) =>
        context.Request.RouteValues.TryGetValue(name, out var part) ? part?.ToString() ?? "" : context.Request.Query[name].ToString();

    public int Number(string name) =>
        int.TryParse(Text(name), out var number) ? number : throw Failure.BadRequest($"\"{name}\" must be a number.");
}
