using LocalServer.Http;
using Newtonsoft.Json.Linq;

namespace LocalServer.Catalogue;

/// <summary>The catalogue that customers browse: whole answers, ready in files.</summary>
static class ConsumerCatalogue
{
    public static void Map(Api api, string contentFolder)
    {
        var folder = Path.Combine(contentFolder, "server", "files", "api", "catalog");
        api.GetOpen("/api/catalog/CatalogsByLangId", call => Read(call, folder, "CatalogsByLangId", call.Text("LangId")));
        api.GetOpen("/api/catalog/Categories", call => Read(call, folder, "CategoriesByCatalogCountryLang", "TR-90"));
        api.GetOpen("/api/catalog/CategoriesByCatalogCountryLang", call =>
            Read(call, folder, "CategoriesByCatalogCountryLang", $"{call.Text("LangId")}-{call.Text("CountryId")}")
        );
    }

    static object Read(Call call, string folder, string kind, string name)
    {
        // The name comes from the caller, so it is compared with what there is and never made into a path.
        var file = Directory
            .EnumerateFiles(Path.Combine(folder, kind))
            .FirstOrDefault(file => Path.GetFileNameWithoutExtension(file).Equals(name, StringComparison.OrdinalIgnoreCase));
        return new Bare(
            file is null ? new { Result = Array.Empty<object>() } : new JRaw(File.ReadAllText(file).Replace("{host}", call.Host))
        );
    }
}
