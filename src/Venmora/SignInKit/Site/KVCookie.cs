using Engine;

namespace Venmora.SignInKit;

/// <summary>By what the site knows a user who has signed in.</summary>
public static class KVCookie
{
    /// <summary>How the cookie's name begins; the site adds something of its own.</summary>
    public const string cookie_key = "wordpress_logged_in";

    const string Name = "Cookie";

    static Dictionary<string, string>? _cookie;

    /// <summary>The headers that go out with each request.</summary>
    public static Dictionary<string, string> Cookie
    {
        get => _cookie ??= [];
        set => _cookie = value;
    }

    /// <summary>Name and value, as the site has sent them.</summary>
    public static string CookieVal
    {
        get => Cookie.GetValueOrDefault(Name, "");
        set => Cookie[Name] = value;
    }

    /// <summary>Whether the cookie may outlive the program. Devices that people share keep none.</summary>
    public static bool StaysOnDevice { get; set; }

    public static void StoreCookie()
    {
        if (StaysOnDevice && CookieVal.Length > 0)
            PreferenceStoreSecrets.Set(Name, CookieVal);
        else
            PreferenceStoreSecrets.Delete(Name);
        Log.Info("storing cookie");
    }

    public static void LoadStoredCookie() => CookieVal = PreferenceStoreSecrets.Get(Name) ?? "";

    /// <summary>What is kept on the device stays.</summary>
    public static void ClearCookie() => _cookie = null;

    public static void ExtractCookie(IReadOnlyDictionary<string, string> headers, bool store)
    {
        if (!headers.TryGetValue("SET-COOKIE", out var sent))
            return;
        if (sent.Split(';').FirstOrDefault(piece => piece.StartsWith(cookie_key, StringComparison.Ordinal)) is not { } found)
            return;
        CookieVal = found;
        if (store)
            StoreCookie();
    }
}
