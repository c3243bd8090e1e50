using System.Globalization;
using Venmora.Backend;

namespace Venmora.Catalog;

/// <summary>A package of a catalogue, as the catalogue's list names it: "name-version-megabytes", joined by commas.</summary>
public sealed record CataloguePackage(string Name, int Version, int Megabytes)
{
    /// <summary>The folder of the catalogue that everybody has.</summary>
    public const string StandardFolder = "standartpaketler";

    /// <summary>Nothing when an entry is none.</summary>
    public static List<CataloguePackage>? ReadList(string text)
    {
        var packages = new List<CataloguePackage>();
        foreach (var entry in text.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (
                entry.Split('-') is not [{ Length: > 0 } name, var version, var size]
                || !IsNumber(version, out var number)
                || !IsNumber(size, out var megabytes)
            )
                return null;
            packages.Add(new CataloguePackage(name, number, megabytes));
        }
        return packages;
    }

    static bool IsNumber(string text, out int number) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out number);

    /// <param name="catalogue">Its number; empty for the standard catalogue.</param>
    public static string ListOf(string catalogue) =>
        catalogue.Length == 0 ? FolderOf(catalogue) + "standart.txt" : FolderOf(catalogue) + "katalog.txt";

    public string AddressIn(string catalogue) => $"{FolderOf(catalogue)}{Uri.EscapeDataString(Name)}.VN";

    static string FolderOf(string catalogue) =>
        $"{VenmoraConfiguration.GetBaseURL()}{(catalogue.Length == 0 ? StandardFolder : Uri.EscapeDataString(catalogue))}/";
}
