using Engine;
using Venmora.Shell;

namespace Venmora.Backend;

/// <summary>Content folders of the consumer catalogue and the showrooms.</summary>
public static class ProjectConfiguration
{
    public static string baseURL => LoginConfiguration.loginURL + "/Bundles/Android/";
    public static string baseTextureURL => baseURL + "doku/";
    public static string baseModelURL => baseURL + "nesne/";
    public static string baseParquetURL => baseURL + "nesne/parkefbx/";
    public static string baseTextureURLScene => baseURL + "doku/";
    public static string basePreviewURL => LoginConfiguration.loginURL + "/Bundles/onizleme/";

    /// <summary>Previews kept on this device.</summary>
    public static string localPreviewURL => DataFolder.Current.Path + "/PreviewImages/";

    /// <summary>Asks for the server's own copy, not one kept on the way.</summary>
    public static string URLAntiCacheRandomizer(string url) => url + "?p=" + Random.Shared.Next(1, 1000);
}
