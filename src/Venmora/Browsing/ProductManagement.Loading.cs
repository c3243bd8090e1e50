using System.Collections;
using Engine;
using Venmora.Backend;

namespace Venmora.Browsing;

public static partial class ProductManagement
{
    static CatalogueRequest? underWay;

    /// <summary>What the catalogue in memory answered to. It belongs to a data folder, as the choice of the country does.</summary>
    static (DataFolder Folder, string Language, int? Asked, int Country)? held;

    /// <summary>How the last load ended.</summary>
    public static CatalogueAnswer Answer { get; private set; }

    /// <summary>The country whose catalogue came last.</summary>
    public static int Country { get; private set; } = CatalogueRequest.WorldCountry;

    /// <summary>The catalogue in memory is that of the language in use.</summary>
    public static bool IsCurrent => Holds(Language, ChosenCountry);

    static string Language => PreferenceStore.GetString("Language") is { Length: > 0 } language ? language : "TR";
    static int? ChosenCountry => PreferenceStore.GetBool("CountrySelected") ? PreferenceStore.GetInt("CountryId") : null;

    /// <summary>
    /// Loads the catalogue for the language in use, unless it is there: that of the country chosen in the catalogue flow, else the
    /// language's first one.
    /// </summary>
    public static IEnumerator Load() => Load(Language, ChosenCountry);

    /// <summary>Whoever asks while a load is under way waits for the same one.</summary>
    public static IEnumerator Load(string language, int? country)
    {
        if (Holds(language, country))
        {
            Answer = CatalogueAnswer.Found;
            yield break;
        }
        if (underWay?.IsFor(language, country) != true)
            underWay = new CatalogueRequest(language, country);
        var request = underWay;
        yield return request.Answer;
        if (underWay != request)
            yield break;
        underWay = null;
        var reply = request.Answer.Result;
        Answer = reply.Categories is null
            ? reply.Reached
                ? CatalogueAnswer.ServerTrouble
                : CatalogueAnswer.NoConnection
            : Take(reply.Categories)
                ? CatalogueAnswer.Found
                : CatalogueAnswer.NoProducts;
        Country = reply.Country;
        if (reply.Text is not null)
            request.Keep(reply.Text);
        // A copy may be in another language: it serves until the server answers again.
        if (Answer == CatalogueAnswer.Found && (reply.Text is not null || reply.Categories![0].Lang == language))
            held = (DataFolder.Current, language, country, reply.Country);
    }

    static bool Holds(string language, int? country) =>
        held is { } known
        && (known.Folder, known.Language) == (DataFolder.Current, language)
        && (country is null || country == known.Asked || country == known.Country);
}
