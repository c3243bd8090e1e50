using Engine;
using Newtonsoft.Json;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>The catalogues of the language asked for last, one for each country.</summary>
static class KnownCatalogs
{
    const string FileName = "LastCatalogs";

    static (DataFolder? Folder, List<Backend.Catalogue.Catalog> Catalogs) known = (null, []);

    public static HttpRequest Ask(string language) =>
        HttpRequest.Get(LoginConfiguration.Client.Address(LoginConfiguration.GET_CATALOGS_BY_LANG, $"?LangId={language}"));

    /// <summary>
    /// The list in the reply, or that of the last reply for the language, else of the last one that could be read; absent when there is
    /// none.
    /// </summary>
    public static List<Backend.Catalogue.Catalog>? Take(HttpRequest request, string language)
    {
        var list = request.Result<List<Backend.Catalogue.Catalog>>();
        if (list is null)
            list = Recall(InLanguage(language)) ?? Recall(FileName);
        else
        {
            KeptFile.Write(FileName, request.Text);
            KeptFile.Write(InLanguage(language), request.Text);
        }
        if (list is not null)
            known = (DataFolder.Current, list);
        return list;
    }

    /// <summary>What a country's catalogue is called; empty when nobody knows.</summary>
    public static string NameOf(string language, int country)
    {
        if (known.Folder != DataFolder.Current || !known.Catalogs.Exists(catalog => catalog.LangId == language))
            known = (DataFolder.Current, Recall(InLanguage(language)) ?? Recall(FileName) ?? []);
        return known.Catalogs.Find(catalog => (catalog.LangId, catalog.CountryId) == (language, country))?.CatalogName ?? "";
    }

    static string InLanguage(string language) => $"{FileName}.{language}";

    static List<Backend.Catalogue.Catalog>? Recall(string file)
    {
        try
        {
            return KeptFile.Read(file) is { } text ? RecordJson.ReadMember<List<Backend.Catalogue.Catalog>>(text, "Result") : null;
        }
        catch (JsonException error)
        {
            Log.Warning($"The kept catalogues are of no use: {error.Message}");
            return null;
        }
    }
}
