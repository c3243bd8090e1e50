using LocalServer.Http;
using LocalServer.Packing;

namespace LocalServer.Projector;

/// <summary>The Turkish names of everything that is sold, by code.</summary>
sealed class ProductNames
{
    sealed record Named(string Code, Wording Name);

    readonly Dictionary<string, string> names = new(StringComparer.OrdinalIgnoreCase);

    public ProductNames(string contentFolder)
    {
        var articles = new Articles(contentFolder);
        foreach (var list in (string[])["materials.json", "products.json"])
        foreach (var item in Json.Read<List<Named>>(File.ReadAllText(Path.Combine(contentFolder, list))))
            names[articles.NumberOf(item.Code)] = item.Name.Tr;
    }

    public string Tell(string code) => names.TryGetValue(code, out var name) ? name : $"{Plain(code)} is not known here.";

    // Whoever sends it could move the console's writing place.
    static string Plain(string code) => new([.. code.Take(100).Select(letter => char.IsControl(letter) ? ' ' : letter)]);
}
