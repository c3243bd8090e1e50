using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace LocalServer.Content;

/// <summary>
/// Texts of the content folder as they are sent: with the server's own address in place of {host}. Each is made once for an address.
/// </summary>
public sealed class ContentTexts
{
    readonly ConcurrentDictionary<(string File, string Host), ContentText> made = new();

    /// <param name="host">The server's address as the caller knows it, without a slash at the end.</param>
    public ContentText Get(string file, string host)
    {
        var changed = File.GetLastWriteTimeUtc(file);
        if (made.TryGetValue((file, host), out var known) && known.Changed == changed)
            return known;
        // Callers choose the host's name, so it must not fill the memory.
        if (made.Count > 500)
            made.Clear();
        var bytes = Encoding.UTF8.GetBytes(File.ReadAllText(file).Replace("{host}", host));
        return made[(file, host)] = new ContentText(bytes, $"\"{Convert.ToHexStringLower(SHA256.HashData(bytes))[..16]}\"", changed);
    }
}

public sealed record ContentText(byte[] Bytes, string Tag, DateTime Changed);
