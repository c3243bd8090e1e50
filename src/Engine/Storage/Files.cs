using System.Security.Cryptography;
using System.Text;

namespace Engine;

/// <summary>
/// Whole files, which only their owner can read. A file is written beside its place and then renamed, so that nobody ever finds half of
/// one.
/// </summary>
public static class Files
{
    const int LongestName = 120,
        Tries = 10,
        Pause = 50;
    const string Unfinished = ".part";

    static readonly UTF8Encoding utf8 = new(encoderShouldEmitUTF8Identifier: false);

    /// <summary>Absent when there is no such file.</summary>
    public static string? ReadText(string path) => IfThere(path, File.ReadAllText);

    /// <summary>Absent when there is no such file.</summary>
    public static byte[]? ReadBytes(string path) => IfThere(path, File.ReadAllBytes);

    /// <summary>For a file that need not be in memory as a whole. Absent when there is none.</summary>
    public static T? Read<T>(string path, Func<FileStream, T> read)
        where T : class => IfThere(path, path =>
        {
            using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read, 1);
            return read(file);
        });

    /// <param name="durable">Waits until the text is on the disk, for what a power cut must not cost. Takes milliseconds.</param>
    public static void WriteText(string path, string text, bool durable = false) => WriteBytes(path, utf8.GetBytes(text), durable);

    public static void WriteBytes(string path, ReadOnlySpan<byte> bytes, bool durable = false) =>
        Write(path, bytes, durable, replace: true);

    /// <summary>
    /// Files that belong together. The first takes its place when all of them lie on the disk: a full one changes nothing, and whoever
    /// is killed between two of them leaves the first ones new.
    /// </summary>
    public static void WriteTogether(params IReadOnlyList<(string Path, Action<Stream> Write)> files)
    {
        var written = new List<string>();
        try
        {
            foreach (var (path, write) in files)
                written.Add(WriteBeside(path, write, static (file, write) => write(file), durable: true));
            for (var i = 0; i < files.Count; i++)
                Place(written[i], files[i].Path, replace: true);
        }
        catch
        {
            foreach (var beside in written)
                File.Delete(beside);
            throw;
        }
    }

    internal static void Write(string path, ReadOnlySpan<byte> bytes, bool durable, bool replace)
    {
        var beside = WriteBeside(path, bytes, static (file, bytes) => file.Write(bytes), durable);
        try
        {
            Place(beside, path, replace);
        }
        catch
        {
            File.Delete(beside);
            throw;
        }
    }

    static string WriteBeside<T>(string path, T content, Action<Stream, T> write, bool durable)
        where T : allows ref struct
    {
        var options = new FileStreamOptions
        {
            Mode = FileMode.CreateNew,
            Access = FileAccess.Write,
            BufferSize = 0,
        };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var beside = Beside(path);
        try
        {
            using var file = new FileStream(beside, options);
            write(file, content);
            if (durable)
                file.Flush(flushToDisk: true);
        }
        catch
        {
            File.Delete(beside);
            throw;
        }
        return beside;
    }

    internal static void Place(string beside, string path, bool replace) =>
        Patiently(() =>
        {
            File.Move(beside, path, replace);
            return true;
        });

    /// <summary>A name that nobody else uses for a file that is still being written.</summary>
    internal static string Beside(string path) => $"{path}.{Guid.NewGuid():N}{Unfinished}";

    /// <summary>Removes what was being written beside files of a folder when the program was killed.</summary>
    /// <param name="beside">Only beside the file with this name.</param>
    public static void RemoveUnfinished(string folder, string beside = "")
    {
        if (!Directory.Exists(folder))
            return;
        // A pattern with several dots means something else on each system.
        foreach (var file in Directory.EnumerateFiles(folder))
        {
            if (Path.GetExtension(file) != Unfinished)
                continue;
            var name = Path.GetFileNameWithoutExtension(file);
            // Others end the names of their files like this too.
            if (!Guid.TryParseExact(Path.GetExtension(name).TrimStart('.'), "N", out _))
                continue;
            if (beside.Length > 0 && Path.GetFileNameWithoutExtension(name) != beside)
                continue;
            RemoveUnneeded(file);
        }
    }

    /// <summary>Removes a file that does no harm where it stays.</summary>
    internal static void RemoveUnneeded(string file)
    {
        try
        {
            File.Delete(file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"\"{file}\" was not removed: {error.Message}");
        }
    }

    /// <summary>Makes room for a new file where a damaged one lies, and keeps that for whoever wants to mend it.</summary>
    /// <param name="copy">The damaged file stays until another one replaces it, as parts of it can still be read.</param>
    public static void PutAside(string path, string reason, bool copy = false)
    {
        var aside = path + ".broken";
        if (copy)
            File.Copy(path, aside, overwrite: true);
        else
            File.Move(path, aside, overwrite: true);
        Log.Warning($"\"{path}\" is damaged and is kept as \"{aside}\": {reason}");
    }

    /// <summary>
    /// The path of a file in a folder by a name that came from outside. The name is used as it is where it is a plain one; else it is
    /// changed so that the file lies in the folder and different names stay different.
    /// </summary>
    public static string Inside(string folder, string name) => Path.Combine(folder, PlainName(name));

    static string PlainName(string name)
    {
        var plain = new StringBuilder(name.Length);
        foreach (var letter in name)
            plain.Append(letter < ' ' || "/\\:*?\"<>|".Contains(letter) ? '_' : letter);
        var kept = plain.ToString().TrimEnd('.', ' ');
        if (kept == name && name.Length is > 0 and <= LongestName && !IsDevice(name))
            return name;
        var mark = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(name)).AsSpan(0, 8));
        var end = Path.GetExtension(kept) is { Length: <= 8 } extension ? extension : "";
        var start = kept[..^end.Length];
        return $"{start[..Math.Min(start.Length, LongestName / 2)]}-{mark}{end}";
    }

    // Windows opens a device under these names, whatever the folder and the extension.
    static bool IsDevice(string name)
    {
        var stem = name.Split('.')[0].TrimEnd().ToUpperInvariant();
        return stem is "CON" or "PRN" or "AUX" or "NUL" || stem.Length == 4 && stem[..3] is "COM" or "LPT" && char.IsDigit(stem[3]);
    }

    static T? IfThere<T>(string path, Func<string, T> read)
        where T : class
    {
        try
        {
            return Patiently(() => read(path));
        }
        catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException)
        {
            return null;
        }
    }

    static T Patiently<T>(Func<T> work)
    {
        for (var tries = 1; ; tries++)
        {
            try
            {
                return work();
            }
            catch (Exception error) when (tries < Tries && IsHeld(error))
            {
                Thread.Sleep(Pause);
            }
        }
    }

    /// <summary>Whether somebody else keeps a file to himself, as backups and virus scans do for a moment.</summary>
    public static bool IsHeld(Exception error)
    {
        const int windowsDenied = 5,
            windowsShared = 32,
            windowsLocked = 33,
            linuxLocked = 11,
            macLocked = 35;
        var code = error.HResult & 0xFFFF;
        return OperatingSystem.IsWindows() ? code is windowsDenied or windowsShared or windowsLocked : code is linuxLocked or macLocked;
    }
}
