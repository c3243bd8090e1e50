/*
 * Keeps long, double and string values in a dictionary and copies them to a JSON file. Getters and
 * setters work on the dictionary under gate; a change arms a one-shot timer, whose Flush writes
 * everything in one go, as do Dispose and the end of the process. Flush takes writing before gate
 * and lets go of gate before it touches the disk, so readers do not wait for the write.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>
/// Small values by key that outlive the program: whole numbers, numbers and texts. Changes reach the file by themselves within a second.
/// A value of another kind than the one asked for counts as missing.
/// </summary>
public sealed class KeyValues : IDisposable
{
    const int WritesAfter = 500;

    readonly string path;
    readonly Lock gate = new();
    /// <summary>
    /// Lets one Flush finish before the next takes its text, so an older text cannot land on top of
    /// a newer one.
    /// </summary>
    readonly Lock writing = new();
    readonly Dictionary<string, object> values = [];
    readonly Timer timer;
    bool changed,
        scheduled;

    public KeyValues(string path)
    {
        this.path = path;
        timer = new Timer(_ => Flush());
        Load();
        AppDomain.CurrentDomain.ProcessExit += FlushAtExit;
    }

    public int GetInt(string key, int absent = 0) => Get(key) is long value ? (int)value : absent;

    public float GetFloat(string key, float absent = 0) => Get(key) is double value ? (float)value : absent;

    public string GetText(string key, string absent = "") => Get(key) as string ?? absent;

    public bool Has(string key) => Get(key) is not null;

    /// <summary>As they are now.</summary>
    public IReadOnlyList<string> Keys
    {
        get
        {
            lock (gate)
                return [.. values.Keys];
        }
    }

    public void Set(string key, int value) => Put(key, (long)value);

    /// <summary>
    /// Json.NET writes the double 2 as 2.0, so it is read back as a double and GetFloat still finds
    /// it.
    /// </summary>
    public void Set(string key, float value) => Put(key, (double)value);

    public void Set(string key, string value) => Put(key, value);

    public void Delete(string key)
    {
        lock (gate)
            if (values.Remove(key))
                Changed();
    }

    public void DeleteAll()
    {
        lock (gate)
        {
            values.Clear();
            Changed();
        }
    }

    /// <summary>Writes what has changed at once.</summary>
    public void Flush()
    {
        lock (writing)
        {
            string text;
            lock (gate)
            {
                scheduled = false;
                if (!changed)
                    return;
                // Cleared in the same lock that takes the text: a change made during the write
                // sets it again and arms the timer anew.
                changed = false;
                text = JsonConvert.SerializeObject(values, Formatting.Indented);
            }
            try
            {
                Files.WriteText(path, text, durable: true);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                lock (gate)
                    changed = true;
                Log.Warning($"\"{path}\" could not be written: {error.Message}");
            }
        }
    }

    public void Dispose()
    {
        AppDomain.CurrentDomain.ProcessExit -= FlushAtExit;
        timer.Dispose();
        Flush();
    }

    void FlushAtExit(object? sender, EventArgs args) => Flush();

    object? Get(string key)
    {
        lock (gate)
            return values.GetValueOrDefault(key);
    }

    void Put(string key, object value)
    {
        lock (gate)
        {
            // Equals on boxed values compares the kind too: the long 1 and the double 1 differ, so
            // a change of kind is stored.
            if (values.TryGetValue(key, out var known) && known.Equals(value))
                return;
            values[key] = value;
            Changed();
        }
    }

    /// <summary>
    /// Callers hold gate. The delay runs from the first change: changes at 0, 100 and 400 ms go out
    /// in one write at about 500 ms.
    /// </summary>
    void Changed()
    {
        changed = true;
        if (scheduled)
            return;
        scheduled = true;
        timer.Change(WritesAfter, Timeout.Infinite);
    }

    void Load()
    {
        var text = Files.ReadText(path);
        if (string.IsNullOrWhiteSpace(text))
            return;
        try
        {
            // Otherwise Json.NET would turn texts that look like dates into DateTime values, which
            // the pattern below passes over.
            using var reader = new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None };
            foreach (var (key, value) in JObject.Load(reader))
                if (value is JValue { Value: long or double or string } known)
                    values[key] = known.Value;
        }
        catch (JsonException error)
        {
            // JObject.Load throws before the first value is stored, so the dictionary stays empty.
            Files.PutAside(path, error.Message);
        }
    }
}
