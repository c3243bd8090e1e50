using Engine;
using Venmora.Browsing;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <summary>A place in a showroom from which there is something to see; the visitor looks along its forward axis.</summary>
public sealed class LocationPoint : Component
{
    public string LocationName { get; set; } = "";
    public string LocationNameEN { get; set; } = "";

    /// <summary>Packages name things in Turkish and English; the language packs know the Turkish names too.</summary>
    internal static string NameOf(string turkish, string english) =>
        Texts.Language switch
        {
            "TR" => turkish,
            "EN" when english.Length > 0 => english,
            _ => StoredText.Of(turkish) is var known && known != turkish || english.Length == 0 ? known : english,
        };
}
