using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using Engine;
using Newtonsoft.Json;
using Venmora.Backend;

namespace Venmora;

/// <summary>
/// The pictures that designs need, as files beside the projects of this device. Each is there once, however often it is saved. One that the
/// backend has too is found by its path there, so that it is not fetched again.
/// </summary>
public sealed partial class DesignPictures(string folder, Keeper keeper)
{
    /// <summary>How the files of the two kinds of pictures begin.</summary>
    public const string Surface = "WallImage",
        Photo = "RoomPhoto";

    const string Known = "Pictures.txt",
        Card = "DesignCard";

    static readonly Lock one = new();

    /// <summary>What the disk had no room for lives as long as the program.</summary>
    static readonly Dictionary<string, byte[]> unwritten = [];

    /// <summary>A path on the backend, not one of this device.</summary>
    public static bool IsSent(string path) => path.StartsWith(RoomDesignRepository.FileFolder, StringComparison.Ordinal);

    /// <summary>The picture by which a design is known on its cards; each save replaces it.</summary>
    public string CardOf(int design) => CardOf(keeper.Own(design));

    static string CardOf(ulong own) => $"{Card}{own}.jpg";

    public bool HasCard(int design) => File.Exists(Files.Inside(folder, CardOf(design)));

    public static bool IsCard(string path) => path.StartsWith(Card, StringComparison.Ordinal);

    /// <summary>Nothing is lost without it, so a full disk is no matter.</summary>
    public void WriteCard(int design, byte[] file)
    {
        try
        {
            Files.WriteBytes(Files.Inside(folder, CardOf(design)), file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The picture for a card was not written: {error.Message}");
        }
    }

    internal static void RenameCard(string folder, ulong before, ulong now)
    {
        var path = Path.Combine(folder, CardOf(before));
        if (!File.Exists(path))
            return;
        try
        {
            File.Move(path, Path.Combine(folder, CardOf(now)), overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The picture for a card was not found again: {error.Message}");
        }
    }

    /// <summary>Keeps a picture and gives its name there, which tells others nothing of this device.</summary>
    public string Keep(byte[] file, string name = Surface, string ending = ".jpg")
    {
        lock (one)
        {
            for (var number = NumberOf(file); ; number++)
            {
                var picture = $"{name}{number}{ending}";
                var there = Read(picture);
                if (there is not null && !there.AsSpan().SequenceEqual(file))
                    continue;
                if (there is null)
                    Write(picture, file);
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
            Files.WriteBytes(path, file, durable: true);
            lock (one)
                unwritten.Remove(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"\"{path}\" was not written: {error.Message}");
            lock (one)
                unwritten[path] = file;
        }
    }

    /// <summary>Writes what there was no room for before. False when there still is none.</summary>
    public bool WriteRest()
    {
        lock (one)
        {
            foreach (var (path, file) in unwritten.Where(left => IsMine(left.Key)).ToArray())
                if (path == KnownPath)
                    Note();
                else
                    Write(Path.GetFileName(path), file);
            return !unwritten.Keys.Any(IsMine);
        }
    }

    bool IsMine(string path) => path == Files.Inside(folder, Path.GetFileName(path));

    /// <summary>A picture by its name on this device or by its path on the backend; absent when this device does not have it.</summary>
    public byte[]? Read(string path) =>
        // Records come from elsewhere as well, and the folder may hold pictures that are nobody else's business.
        NameOf(path) is var name
        && OwnName().IsMatch(name)
            ? Bytes(Files.Inside(folder, name))
            : null;

    /// <summary>The name of a picture on this device: the same for the same one, wherever it came from. Its path where it is not here.</summary>
    public string NameOf(string path)
    {
        // Some records have the whole path on this device.
        if (!IsSent(path))
            return path[(path.LastIndexOfAny(['/', '\\']) + 1)..];
        var names = Names();
        return names.GetValueOrDefault(KeyOf(path)) ?? names.GetValueOrDefault(path) ?? path;
    }

    /// <summary>This device has had the picture.</summary>
    public bool Knows(string path) => !IsSent(NameOf(path));

    /// <summary>
    /// The file of a picture that the backend does not have: its own name, or what another backend has under its path. Absent for all
    /// others.
    /// </summary>
    /// <param name="lost">The backend may lack what it had before.</param>
    public string? Unsent(string path, bool lost = false)
    {
        if (!IsSent(path))
            return path;
        var names = Names();
        if ((names.GetValueOrDefault(KeyOf(path)) ?? names.GetValueOrDefault(path)) is { } own)
            return lost ? own : null;
        return names.FirstOrDefault(known => known.Key.EndsWith($" {path}", StringComparison.Ordinal)).Value;
    }

    [GeneratedRegex($@"\A({Surface}|{Photo}|{Card})[0-9]+\.(jpg|png)\z")]
    private static partial Regex OwnName();

    static byte[]? Bytes(string path)
    {
        lock (one)
            if (unwritten.TryGetValue(path, out var kept))
                return kept;
        try
        {
            return Files.ReadBytes(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"\"{path}\" cannot be read: {error.Message}");
            return null;
        }
    }

    /// <summary>The backend has a picture now.</summary>
    public void Note(string sent, string name) => Note((KeyOf(sent), name));

    /// <summary>Another backend may have another picture under the same path.</summary>
    string KeyOf(string path) => $"{keeper.Server} {path}";

    /// <summary>Several designs may be seen before the same photo, each with something else painted on it.</summary>
    /// <param name="painted">Empty for nothing.</param>
    public void NotePainted(int design, string photo, string painted)
    {
        var own = ($"{keeper.Own(design)}/{photo}", painted);
        if (painted.Length > 0)
            Note(own, (photo, painted));
        else
            Note(own);
    }

    /// <summary>
    /// What was painted last on a photo in a design. One that was never saved here, as a copy, has what was painted last in any.
    /// </summary>
    public string? PaintedOn(string photo, int design) =>
        Names() is var names && names.TryGetValue($"{keeper.Own(design)}/{photo}", out var own) ? own : names.GetValueOrDefault(photo);

    string KnownPath => Files.Inside(folder, Known);

    /// <summary>
    /// Adds to what the file holds. While that cannot be read or written, what is new waits: nothing takes the file's place.
    /// </summary>
    void Note(params ReadOnlySpan<(string Key, string Name)> news)
    {
        lock (one)
        {
            var waiting = Waiting();
            foreach (var (key, name) in news)
                waiting[key] = name;
            try
            {
                using var mine = LocalProjects.Lock(folder);
                var names = Stored();
                foreach (var (key, name) in waiting)
                    names[key] = name;
                Files.WriteText(KnownPath, RecordJson.WritePlain(names), durable: true);
                unwritten.Remove(KnownPath);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Warning($"\"{KnownPath}\" was not written: {error.Message}");
                unwritten[KnownPath] = Encoding.UTF8.GetBytes(RecordJson.WritePlain(waiting));
            }
        }
    }

    Dictionary<string, string> Names()
    {
        lock (one)
        {
            Dictionary<string, string> names = [];
            try
            {
                names = Stored();
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Warning($"\"{KnownPath}\" cannot be read: {error.Message}");
            }
            foreach (var (key, name) in Waiting())
                names[key] = name;
            return names;
        }
    }

    Dictionary<string, string> Waiting() =>
        unwritten.TryGetValue(KnownPath, out var left) ? RecordJson.Read<Dictionary<string, string>>(Encoding.UTF8.GetString(left))! : [];

    Dictionary<string, string> Stored()
    {
        if (Files.ReadText(KnownPath) is not { Length: > 0 } text)
            return [];
        try
        {
            return RecordJson.Read<Dictionary<string, string>>(text) ?? [];
        }
        catch (JsonException error)
        {
            Files.PutAside(KnownPath, error.Message);
            return [];
        }
    }
}
