using Engine;

namespace Venmora.Shell;

/// <summary>
/// What the user chose and what the program remembers between runs. Setters change the table only:
/// whoever stores something calls <see cref="Flush"/> afterwards.
/// </summary>
public static class PreferenceStore
{
    static DataFolder? folder;
    static Dictionary<string, object> table = [];
    static bool changed;

    static Dictionary<string, object> Table
    {
        get
        {
            if (folder != DataFolder.Current)
            {
                folder = DataFolder.Current;
                table = PreferenceStoreFile.Read(folder);
                changed = false;
            }
            return table;
        }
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

    public static void DeleteKey(string key) => Table.Remove(key);

    public static void DeleteAll() => Table.Clear();

    /// <summary>Writes the file once anything has been set in this run.</summary>
    public static void Flush()
    {
        var current = Table;
        if (changed) PreferenceStoreFile.Write(DataFolder.Current, current);
    }

    static void Set(string key, object value)
    {
        Table[key] = value;
        changed = true;
    }

    static T Add<T>(string key, T value) where T : notnull
    {
        Set(key, value);
        return value;
    }

    /// <summary>Product codes and settings share the keys, so a key may hold another type: then its text is read, if it fits.</summary>
    static T Get<T>(string key, T otherwise) where T : struct
    {
        if (!Table.TryGetValue(key, out var value)) return otherwise;
        return (value as T? ?? PreferenceStoreFile.Parse(PreferenceStoreFile.TextOf(value), typeof(T)) as T?) ?? otherwise;
    }
}
