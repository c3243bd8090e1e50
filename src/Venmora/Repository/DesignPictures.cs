using System.Security.Cryptography;
using Engine;
using Newtonsoft.Json;
using Venmora.Backend;

namespace Venmora;

/// <summary>
/// The pictures that designs need, as files beside the projects of this device. Each is there once, however often it is saved. One that the
/// backend has too is found by its path there, so that it is not fetched again.
/// </summary>
public sealed class DesignPictures(string folder)
{
    const string Known = "Pictures.txt";

    static readonly Lock one = new();

    /// <summary>What the disk had no room for lives as long as the program.</summary>
    static readonly Dictionary<string, byte[]> unwritten = [];

    /// <summary>A path on the backend, not one of this device.</summary>
    public static bool IsSent(string path) => path.StartsWith(RoomDesignRepository.FileFolder, StringComparison.Ordinal);

    /// <summary>Keeps a picture and gives its name there, which tells others nothing of this device.</summary>
    public string Keep(byte[] file, string name = "WallImage", string ending = ".jpg")
    {
        lock (one)
        {
            for (var number = NumberOf(file); ; number++)
            {
                var picture = $"{name}{number}{ending}";
                var there = Read(picture);
                if (there is not null && !there.AsSpan().SequenceEqual(file)) continue;
                if (there is null) Write(picture, file);
                return picture;
            }
        }
    }

    /// <summary>Always the same for the same picture, and seldom for two.</summary>
    static uint NumberOf(byte[] file) => BitConverter.ToUInt32(SHA256.HashData(file)) % 1_000_000_000 + 1;

    public void Write(string name, byte[] file)
    {
        var path = Files.Inside(folder, name);
        try
        {
            Files.WriteBytes(path, file);
            lock (one) unwritten.Remove(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"\"{path}\" was not written: {error.Message}");
            lock (one) unwritten[path] = file;
        }
    }

    /// <summary>A picture by its name on this device or by its path on the backend; absent when this device does not have it.</summary>
    public byte[]? Read(string path)
    {
        // Records come from elsewhere as well: they name nothing outside the folder, and nothing in it but pictures.
        var name = IsSent(path) ? Names().GetValueOrDefault(path) : Path.GetFileName(path.Replace('\\', '/'));
        return Path.GetExtension(name) is ".jpg" or ".png" ? Bytes(Files.Inside(folder, name!)) : null;
    }

    static byte[]? Bytes(string path)
    {
        lock (one)
            if (unwritten.TryGetValue(path, out var kept)) return kept;
        try { return Files.ReadBytes(path); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"\"{path}\" cannot be read: {error.Message}");
            return null;
        }
    }

    /// <summary>The backend has a picture now.</summary>
    public void Note(string sent, string name)
    {
        lock (one)
        {
            var names = Names();
            names[sent] = name;
            Write(Known, System.Text.Encoding.UTF8.GetBytes(RecordJson.WritePlain(names)));
        }
    }

    Dictionary<string, string> Names()
    {
        try { return Bytes(Path.Combine(folder, Known)) is { } text ? RecordJson.Read<Dictionary<string, string>>(System.Text.Encoding.UTF8.GetString(text)) ?? [] : []; }
        catch (JsonException) { return []; }
    }
}
