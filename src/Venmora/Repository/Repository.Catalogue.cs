using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Catalog;

namespace Venmora;

public sealed partial class Repository
{
    const string StandardCatalogue = "Standart Katalog";

    CatalogueCards cards = new();

    /// <summary>The packages that they came from.</summary>
    string cardsOf = "";

    /// <summary>The number of the catalogue whose selection the library has; empty for the standard one.</summary>
    public static string CatalogueInUse =>
        PreferenceStore.GetString("katalogNumaram") is { Length: > 0 } number and not StandardCatalogue ? number : "";

    /// <summary>The library has the selection of another catalogue from now on.</summary>
    /// <param name="list">Its packages, which are on this device.</param>
    public IEnumerator TakeCatalogue(string number, string list)
    {
        PreferenceStore.SetInt("katalogAktiveEdildiMi", number.Length == 0 ? 1 : 2);
        PreferenceStore.SetString("katalogNumaram", number.Length == 0 ? StandardCatalogue : number);
        PreferenceStore.SetString("katalogPaketleri", list);
        PreferenceStore.Flush();
        return DownloadCategories();
    }

    /// <summary>
    /// Reads the cards of the standard catalogue, which describe the library's textures, and of a numbered one in use. Known ones stay.
    /// </summary>
    IEnumerator LoadCards(HttpRequest standard)
    {
        yield return standard;
        if (!standard.Failed && CataloguePackage.ReadList(standard.Text) is not null)
            PreferenceStore.SetString("wwwTextLocal", standard.Text);
        List<(string Catalogue, string List)> used = [("", PreferenceStore.GetString("wwwTextLocal") ?? "")];
        if (CatalogueInUse is { Length: > 0 } number)
            used.Add((number, PreferenceStore.GetString("katalogPaketleri") ?? ""));
        var wanted = string.Join("; ", used.Select(catalogue => $"{catalogue.Catalogue}: {catalogue.List}"));
        if (wanted == cardsOf)
            yield break;
        var arrived = new CatalogueCards();
        foreach (var (catalogue, list) in used)
        foreach (var package in CataloguePackage.ReadList(list) ?? [])
        {
            var request = PackageLoader.Current.Load(package.AddressIn(catalogue), package.Version);
            yield return request;
            if (!request.Failed)
                arrived.Add(request.Templates);
            else
            {
                Log.Warning($"The catalogue's package \"{package.Name}\" is missing: {request.Error}");
                // The next load of the library tries again.
                wanted += " incomplete";
            }
            request.Release();
        }
        (cards, cardsOf) = (arrived, wanted);
    }
}
