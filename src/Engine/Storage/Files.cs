using System.Security.Cryptography;
using System.Text;

namespace Engine;

/// <summary>Whole files. A file is written beside its place and then renamed, so that nobody ever finds half of one.</summary>
public static class Files
{
    const int LongestName = 120;
    static readonly UTF8Encoding utf8 = new(encoderShouldEmitUTF8Identifier: false);

    /// <summary>Absent when there is no such file.</summary>
    public static string? ReadText(string path) => IfThere(path, File.ReadAllText);

    /// <summary>Absent when there is no such file.</summary>
    public static byte[]? ReadBytes(string path) => IfThere(path, File.ReadAllBytes);

    /// <param name="durable">Waits until the text is on the disk, for what a power cut must not cost. Takes milliseconds.</param>
    public static void WriteText(string path, string text, bool durable = false) => WriteBytes(path, utf8.GetBytes(text), durable);

    public static void WriteBytes(string path, ReadOnlySpan<byte> bytes, bool durable = false) =>
        Write(path, bytes, durable, ownerOnly: false, replace: true);

    internal static void Write(string path, ReadOnlySpan<byte> bytes, bool durable, bool ownerOnly, bool replace)
    {
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, BufferSize = 0 };
        if (ownerOnly && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var beside = Beside(path);
        try
        {
            using (var file = new FileStream(beside, options))
            {
                file.Write(bytes);
                if (durable) file.Flush(flushToDisk: true);
            }
            File.Move(beside, path, replace);
        }
        catch
        {
            File.Delete(beside);
            throw;
        }
    }

    /// <summary>A name that nobody else uses for a file that is still being written.</summary>
    internal static string Beside(string path) => $"{path}.{Guid.NewGuid():N}.part";

    /// <summary>
    /// The path of a file in a folder by a name that came from outside. The name is used as it is where it is a plain one; else it is
    /// changed so that the file lies in the folder and different names stay different.
    /// </summary>
    public static string Inside(string folder, string name) => Path.Combine(folder, PlainName(name));

    static string PlainName(string name)
    {
        var plain = new StringBuilder(name.Length);
        foreach (var letter in name) plain.Append(letter < ' ' || "/\\:*?\"<>|".Contains(letter) ? '_' : letter);
        var kept = plain.ToString().TrimEnd('.', ' ');
        if (kept == name && name.Length is > 0 and <= LongestName && !IsDevice(name)) return name;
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

    static T? IfThere<T>(string path, Func<string, T> read) where T : class
    {
        try { return read(path); }
        catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException) { return null; }
    }
}
