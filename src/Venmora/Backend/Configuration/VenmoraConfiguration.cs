using Venmora.Shell;

namespace Venmora.Backend;

/// <summary>The designer's content addresses and mode flags.</summary>
public static class VenmoraConfiguration
{
    static string? chosenBase;

    /// <summary>Stays with the standard catalogue when another one is chosen.</summary>
    public static string DOWNLOAD_LOCATION => LoginConfiguration.loginURL + "/Bundles/Android/";

    public static string ASSETBUNDLE_OBJECT_DOWNLOAD_LOCATION => GetBaseURL() + "ZAV/nesne/";
    public static string ASSETBUNDLE_TEXTURE_DOWNLOAD_LOCATION => GetBaseURL() + "ZAV/doku/";

    public static bool ARMode;

    /// <summary>Leaves diagnostic lines out of the log.</summary>
    public static bool INCREASE_PERFORMANCE = true;

    /// <summary>Takes the packages of another catalogue; the address ends with "/".</summary>
    public static void SetBaseUrl(string url) => chosenBase = url == DOWNLOAD_LOCATION ? null : url;

    public static string GetBaseURL() => chosenBase ?? DOWNLOAD_LOCATION;

    public static string GetPreviewURL() => LoginConfiguration.loginURL + "/Bundles/onizleme/";
}
