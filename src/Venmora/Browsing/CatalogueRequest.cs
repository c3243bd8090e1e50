using Engine;
using Newtonsoft.Json;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>How asking for a catalogue ended.</summary>
public enum CatalogueAnswer
{
    Found,
    NoConnection,
    ServerTrouble,
    NoProducts,
}

/// <summary>
/// A catalogue that is on its way. It arrives whoever waits for it; without the server it is the copy of the last one in its language, or
/// else of the last one.
/// </summary>
/// <param name="country">Left out: the first country that has a catalogue in the language.</param>
sealed class CatalogueRequest(string language, int? country)
{
    /// <summary>Shown where a language or a country has no catalogue of its own.</summary>
    const string WorldLanguage = "EN";
    public const int WorldCountry = 231;

    /// <summary>What came back, and its text if it came from the server.</summary>
    public sealed record Reply(List<ProductCategory>? Categories, int Country, string? Text)
    {
        public bool Reached { get; init; }
    }

    readonly string copy = Copy,
        copyInLanguage = DataFolder.Current.File($"LastProducts.{language}");

    static string Copy => DataFolder.Current.File("LastProducts");

    public bool IsFor(string otherLanguage, int? otherCountry) => (language, country, copy) == (otherLanguage, otherCountry, Copy);

    /// <summary>Begins with the first question, on a thread of its own: thousands of products take a moment to read.</summary>
    public Task<Reply> Answer => field ??= Task.Run(Ask);

    /// <summary>What arrived is kept for times without the server.</summary>
    public void Keep(string text)
    {
        try
        {
            Files.WriteText(copy, text);
            Files.WriteText(copyInLanguage, text);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The catalogue was not kept: {error.Message}");
        }
    }

    async Task<Reply> Ask()
    {
        if ((country ?? await FirstCountry()) is not { } known)
            return ReadCopy() with { Reached = reached };
        var reply = await Ask(language, known);
        if (reply is { Categories: { } found } && !found.Any(ProductManagement.CheckForProducts))
            reply = await Ask(WorldLanguage, WorldCountry);
        return reply.Categories is null ? ReadCopy() with { Reached = reached } : reply;
    }

    /// <summary>Somebody has answered, with whatever.</summary>
    bool reached;

    async Task<int?> FirstCountry()
    {
        var request = HttpRequest.Get(LoginConfiguration.Client.Address(LoginConfiguration.GET_CATALOGS_BY_LANG, $"?LangId={language}"));
        await request.Ended;
        reached = !request.NotReached();
        return request.Result<List<Backend.Catalogue.Catalog>>() is { } catalogues
            ? catalogues.FirstOrDefault()?.CountryId ?? WorldCountry
            : null;
    }

    async Task<Reply> Ask(string language, int country)
    {
        var request = HttpRequest.Get(
            LoginConfiguration.Client.Address(LoginConfiguration.GET_PRODUCTS_BY_CATALOG, $"?LangId={language}&CountryId={country}")
        );
        await request.Ended;
        reached = !request.NotReached();
        return new Reply(request.Result<List<ProductCategory>>(), country, request.Text);
    }

    Reply ReadCopy()
    {
        try
        {
            if ((Files.ReadText(copyInLanguage) ?? Files.ReadText(copy)) is { } text)
                return new Reply(RecordJson.ReadMember<List<ProductCategory>>(text, "Result"), country ?? WorldCountry, null);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            Log.Warning($"The kept catalogue cannot be read: {error.Message}");
        }
        return new Reply(null, country ?? WorldCountry, null);
    }
}
