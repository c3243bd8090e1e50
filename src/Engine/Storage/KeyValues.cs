using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>
/// Small values by key that outlive the program: whole numbers, numbers and texts. Changes reach the file by themselves within a second.
/// A value of another kind than the one asked for counts as missing. Programs that share the file keep what the others have written.
/// </summary>
public sealed class KeyValues : IDisposable
{
    const int WritesAfter = 500;

    readonly string path;
    readonly Lock gate = new();
    readonly Lock writing = new();
    readonly Dictionary<string, object> values;
    readonly Timer timer;

    /// <summary>What is not in the file yet.</summary>
    readonly HashSet<string> changed = [];
    bool scheduled;

    public KeyValues(string path)
    {
        this.path = path;
        timer = new Timer(_ => Flush());
        values = Read() ?? [];
        AppDomain.CurrentDomain.ProcessExit += FlushAtExit;
    }

    public int GetInt(string key, int absent = 0) => Get(key) is long value ? (int)value : absent;
    public float GetFloat(string key, float absent = 0) => Get(key) is double value ? (float)value : absent;
    public string GetText(string key, string absent = "") => Get(key) as string ?? absent;
    public bool Has(string key) => Get(key) is not null;

    public void Set(string key, int value) => Put(key, (long)value);
    public void Set(string key, float value) => Put(key, (double)value);
    public void Set(string key, string value) => Put(key, value);

    public void Delete(string key)
    {
        lock (gate)
            if (values.Remove(key)) Changed(key);
    }

    public void DeleteAll()
    {
        lock (gate)
        {
            foreach (var key in values.Keys.ToArray())
            {
                values.Remove(key);
                Changed(key);
            }
        }
    }

    /// <summary>Writes what has changed at once.</summary>
    public void Flush()
    {
        lock (writing)
        {
            KeyValuePair<string, object?>[] changes;
            Dictionary<string, object> all;
            lock (gate)
            {
                scheduled = false;
                if (changed.Count == 0) return;
                changes = [.. changed.Select(key => KeyValuePair.Create(key, values.GetValueOrDefault(key)))];
                all = new(values);
                changed.Clear();
            }
            try
            {
                if (Read() is { } stored)
                {
                    all = stored;
                    foreach (var (key, value) in changes)
                        if (value is null) all.Remove(key);
                        else all[key] = value;
                }
                Files.WriteText(path, JsonConvert.SerializeObject(all, Formatting.Indented), durable: true);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                lock (gate) changed.UnionWith(changes.Select(change => change.Key));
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
        lock (gate) return values.GetValueOrDefault(key);
    }

    void Put(string key, object value)
    {
        lock (gate)
        {
            if (values.TryGetValue(key, out var known) && known.Equals(value)) return;
            values[key] = value;
            Changed(key);
        }
    }

    void Changed(string key)
    {
        changed.Add(key);
        if (scheduled) return;
        scheduled = true;
        timer.Change(WritesAfter, Timeout.Infinite);
    }

    /// <summary>Absent when there is no file, or a damaged one, which is put aside.</summary>
    Dictionary<string, object>? Read()
    {
        var text = Files.ReadText(path);
        if (string.IsNullOrWhiteSpace(text)) return null;
        try
        {
            var found = new Dictionary<string, object>();
            using var reader = new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None };
            foreach (var (key, value) in JObject.Load(reader))
                if (value is JValue { Value: long or double or string } known) found[key] = known.Value;
            return found;
        }
        catch (JsonException error)
        {
            Files.PutAside(path, error.Message);
            return null;
        }
    }
}
