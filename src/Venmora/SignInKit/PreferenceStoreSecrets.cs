using Engine;

namespace Venmora.SignInKit;

/// <summary>
/// The sign-in kit's "passw0rd" and "Cookie". They once lay in the clear among the program's small values and are
/// taken over from there.
/// </summary>
public static class PreferenceStoreSecrets
{
    public static string? Get(string key)
    {
        var folder = DataFolder.Current;
        if (folder.Values.GetText(key) is { Length: > 0 } clear)
            Set(key, clear);
        return folder.Secrets.Get(key);
    }

    public static void Set(string key, string secret)
    {
        // On a full disk the secret is known until the program ends.
        try
        {
            DataFolder.Current.Secrets.Set(key, secret);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"\"{key}\" could not be kept: {error.Message}");
        }
        Forget(key);
    }

    public static void Delete(string key)
    {
        DataFolder.Current.Secrets.Delete(key);
        Forget(key);
    }

    static void Forget(string key)
    {
        if (!DataFolder.Current.Values.Has(key))
            return;
        DataFolder.Current.Values.Delete(key);
        DataFolder.Current.Values.Flush();
    }
}
