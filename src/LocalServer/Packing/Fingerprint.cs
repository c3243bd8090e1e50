using System.Reflection;
using System.Security.Cryptography;
using System.Text;

namespace LocalServer.Packing;

/// <summary>Changes when packages must be made anew.</summary>
static class Fingerprint
{
    /// <summary>Stands for the packer's own code; the build writes it into the program.</summary>
    static readonly string packer = typeof(Fingerprint)
        .Assembly.GetCustomAttributes<AssemblyMetadataAttribute>()
        .FirstOrDefault(a => a.Key == "Packer")
        ?.Value
        ?? "";

    public static string Of(string contentFolder)
    {
        var sources = ((string[])["models", "materials", "rooms", "server/files/cards"])
            .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(contentFolder, folder), "*", SearchOption.AllDirectories))
            .Concat(Directory.EnumerateFiles(contentFolder, "*.json"))
            .Append(Path.Combine(contentFolder, "server", "files", "sales", "parts.json"))
            .Append(Path.Combine(contentFolder, "server", "files", "Bundles", "Android", "NewImgMapSceneList.txt"))
            .Select(file => new FileInfo(file))
            .Select(file => $"{Path.GetRelativePath(contentFolder, file.FullName)} {file.Length} {file.LastWriteTimeUtc.Ticks}")
            .Order(StringComparer.Ordinal);
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(packer + string.Join('\n', sources))));
    }
}
