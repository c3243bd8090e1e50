using Engine;

namespace Venmora.Backend;

/// <summary>
/// What the user chose and what the program remembers between runs. Setters change the table only:
/// whoever stores something calls <see cref="Flush"/> afterwards.
/// </summary>
public static class PreferenceStore
{
    static DataFolder? folder;
    static Dictionary<string, object> table = [];
    static bool changed;

    /// <summary>What was set or deleted before the file could be read; absent from then on.</summary>
    static HashSet<string>? ahead;

    /// <summary>Credentials were deleted that the file may still hold.</summary>
    static bool signedOut;

    static bool isKept = true;

    /// <summary>Raised when what was set can no longer be written, until it can again.</summary>
    public static event Action? Unkept;

    static Dictionary<string, object> Table
    {
        get
        {
            if (folder != DataFolder.Current)
            {
                (folder, table, ahead) = (DataFolder.Current, [], []);
                (changed, signedOut, isKept) = (false, false, true);
                TakeFile(folder);
            }
            return table;
        }
    }

    /// <summary>Another program may hold the file when this one starts. False while it does: then nothing may be written over it.</summary>
    static bool TakeFile(DataFolder from)
    {
        if (ahead is null)
            return true;
        if (PreferenceStoreFile.Read(from) is not { } found)
            return false;
        foreach (var key in ahead)
            found.Remove(key);
        // Defaults that were taken meanwhile give way to what is stored.
        foreach (var (key, value) in table)
            found.TryAdd(key, value);
        (table, ahead) = (found, null);
        return true;
    }

    public static bool HasKey(string key) => Table.ContainsKey(key);

    public static void SetString(string key, string value) => Set(key, value);

    public static void SetInt(string key, int value) => Set(key, value);

    public static void SetFloat(string key, float value) => Set(key, value);

    public static void SetBool(string key, bool value) => Set(key, value);

    public static void SetLong(string key, long value) => Set(key, value);

    /// <summary>The value's text, whatever its type; nothing for a missing key.</summary>
    public static string? GetString(string key) => Table.TryGetValue(key, out var value) ? PreferenceStoreFile.TextOf(value) : null;

    public static int GetInt(string key) => Get(key, 0);

    public static float GetFloat(string key) => Get(key, 0f);

    public static bool GetBool(string key) => Get(key, false);

    public static long GetLong(string key) => Get(key, 0L);

    /// <summary>With a default, a missing key is stored with it.</summary>
    public static string GetString(string key, string otherwise) => GetString(key) ?? Add(key, otherwise);

    public static int GetInt(string key, int otherwise) => HasKey(key) ? Get(key, otherwise) : Add(key, otherwise);

    public static float GetFloat(string key, float otherwise) => HasKey(key) ? Get(key, otherwise) : Add(key, otherwise);

    public static bool GetBool(string key, bool otherwise) => HasKey(key) ? Get(key, otherwise) : Add(key, otherwise);

    public static long GetLong(string key, long otherwise) => HasKey(key) ? Get(key, otherwise) : Add(key, otherwise);

    public static void DeleteKey(string key)
    {
        Table.Remove(key);
        ahead?.Add(key);
        signedOut |= PreferenceStoreFile.IsCredential(key);
    }

    public static void DeleteAll()
    {
        Table.Clear();
        ahead = null;
        signedOut = true;
    }

    /// <summary>Writes the file once anything has been set in this run.</summary>
    public static void Flush()
    {
        _ = Table;
        var data = DataFolder.Current;
        var isRead = TakeFile(data);
        if (!changed)
            return;
        var before = isKept;
        isKept = isRead && PreferenceStoreFile.Write(data, table);
        if (isKept)
            signedOut = false;
        else if (signedOut)
            PreferenceStoreFile.ForgetCredentials(data);
        if (before && !isKept)
            Unkept?.Invoke();
    }

    static void Set(string key, object value)
    {
        Table[key] = value;
        ahead?.Add(key);
        changed = true;
    }

    static T Add<T>(string key, T value)
        where T : notnull
    {
        Table[key] = value;
        changed = true;
        return value;
    }

    /// <summary>Product codes and settings share the keys, so a key may hold another type: then its text is read, if it fits.</summary>
    static T Get<T>(string key, T otherwise)
        where T : struct
    {
        if (!Table.TryGetValue(key, out var value))
            return otherwise;
        return (value as T? ?? PreferenceStoreFile.Parse(PreferenceStoreFile.TextOf(value), typeof(T)) as T?) ?? otherwise;
    }
}
