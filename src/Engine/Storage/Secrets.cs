using Newtonsoft.Json;

namespace Engine;

/// <summary>Credentials by name, enciphered in a file of their own and written at once.</summary>
public sealed class Secrets
{
    readonly string path;
    readonly ISecretCipher cipher;
    readonly Dictionary<string, string> values;

    public Secrets(string path, ISecretCipher cipher)
    {
        (this.path, this.cipher) = (path, cipher);
        try
        {
            values = JsonConvert.DeserializeObject<Dictionary<string, string>>(Files.ReadText(path) ?? "") ?? [];
        }
        catch (JsonException error)
        {
            Files.PutAside(path, error.Message);
            values = [];
        }
    }

    /// <summary>Absent when there is none, or when it can no longer be read.</summary>
    public string? Get(string name) => values.TryGetValue(name, out var text) ? cipher.Reveal(text) : null;

    public void Set(string name, string secret)
    {
        values[name] = cipher.Protect(secret);
        Write();
    }

    public void Delete(string name)
    {
        if (!values.Remove(name))
            return;
        try
        {
            Write();
        }
        catch (IOException error)
        {
            // On a full disk nothing can be written, but a secret must go when it is told to, if need be with the others.
            Log.Warning($"\"{path}\" could not be written and is removed: {error.Message}");
            File.Delete(path);
        }
    }

    void Write() => Files.WriteText(path, JsonConvert.SerializeObject(values, Formatting.Indented), durable: true);
}
