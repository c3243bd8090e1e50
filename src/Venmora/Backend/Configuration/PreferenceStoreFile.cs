using System.Globalization;
using Engine;

namespace Venmora.Backend;

/// <summary>The preference file: one line of entries "key : value : type", joined by " ; ".</summary>
static class PreferenceStoreFile
{
    const string EntryMark = " ; ";
    const string FieldMark = " : ";

    static readonly Type[] types = [typeof(string), typeof(int), typeof(bool), typeof(float), typeof(long)];

    /// <summary>Enciphered in the file. A value that was written in the clear is read as it stands.</summary>
    static readonly string[] credentials = ["LastLoginUserPassword", "AccessToken"];

    public static bool IsCredential(string key) => credentials.Contains(key);

    /// <summary>Absent while the file is there and cannot be read.</summary>
    public static Dictionary<string, object>? Read(DataFolder folder)
    {
        try
        {
            var path = PathIn(folder);
            var table = ReadEntries(Files.ReadText(path) ?? "", out var damage);
            if (damage is not null)
                Files.PutAside(path, damage, copy: true);
            foreach (var key in credentials)
            {
                if (!table.TryGetValue(key, out var value) || value is not string text || !folder.Cipher.IsProtected(text))
                    continue;
                if (folder.Cipher.Reveal(text) is { } secret)
                    table[key] = secret;
                else
                    table.Remove(key);
            }
            return table;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The preferences cannot be read, so none are written: {error.Message}");
            return null;
        }
    }

    /// <summary>False when nothing was written.</summary>
    public static bool Write(DataFolder folder, Dictionary<string, object> table)
    {
        var path = PathIn(folder);
        try
        {
            Files.WriteText(
                path,
                WriteEntries(
                    table.Select(entry => IsCredential(entry.Key) ? new(entry.Key, folder.Cipher.Protect(TextOf(entry.Value))) : entry)
                )
            );
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The preferences could not be written to \"{path}\": {error.Message}");
            return false;
        }
    }

    /// <summary>Makes the credentials in the file useless when it cannot be written: a full disk still lets files be removed.</summary>
    public static void ForgetCredentials(DataFolder folder)
    {
        try
        {
            folder.Cipher.Forget();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The sign-in is still stored: {error.Message}");
        }
    }

    static string PathIn(DataFolder folder) => Path.Combine(folder.Path, "preferences.txt");

    /// <summary>Entries that cannot be read as what they claim to be are kept as text; none makes another one disappear.</summary>
    static Dictionary<string, object> ReadEntries(string text, out string? damage)
    {
        damage = null;
        var table = new Dictionary<string, object>();
        if (text.EndsWith('\n'))
            text = text[..^1].TrimEnd('\r');
        foreach (var entry in text.Split(EntryMark, StringSplitOptions.RemoveEmptyEntries))
        {
            var fields = entry.Split(FieldMark);
            if (fields.Length < 3)
            {
                damage = $"a preference with {fields.Length} fields was left out";
                continue;
            }
            var key = Unescape(fields[0]);
            if (fields.Length > 3)
                Log.Warning($"The preference \"{key}\" has {fields.Length} fields.");
            var type = Array.Find(types, type => type.FullName == fields[2]);
            if (type is null)
                Log.Error($"The preference \"{key}\" has the unknown type \"{fields[2]}\".");
            var value = Unescape(fields[1]);
            table[key] = Parse(value, type ?? typeof(string)) ?? value;
        }
        return table;
    }

    static string WriteEntries(IEnumerable<KeyValuePair<string, object>> table) =>
        string.Join(
            EntryMark,
            table.Select(entry => Escape(entry.Key) + FieldMark + Escape(TextOf(entry.Value)) + FieldMark + entry.Value.GetType().FullName)
        );

    public static string TextOf(object value) =>
        value is float number ? Numbers.Write(number) : Convert.ToString(value, CultureInfo.InvariantCulture)!;

    /// <summary>Nothing when the text does not fit the type.</summary>
    public static object? Parse(string text, Type type)
    {
        if (type == typeof(int))
            return int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : null;
        if (type == typeof(long))
            return long.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : null;
        if (type == typeof(float))
            return Numbers.TryRead(text, out float number) ? number : null;
        if (type == typeof(bool))
            return bool.TryParse(text, out var flag) ? flag : null;
        return text;
    }

    static string Escape(string text) => text.Replace(@"\", @"\\").Replace(";", @"\;").Replace(":", @"\:");

    static string Unescape(string text) => text.Replace(@"\;", ";").Replace(@"\:", ":").Replace(@"\\", @"\");
}
