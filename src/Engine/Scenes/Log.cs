using System.Globalization;

namespace Engine;

/// <summary>What happened, for the people who look after the program. Never put a secret into it.</summary>
public static class Log
{
    const long LargestFile = 5_000_000;

    static readonly Lock gate = new();
    static string path = "";
    static StreamWriter? file;

    /// <summary>Every line that is written, with the error behind it if there is one.</summary>
    public static event Action<string, Exception?>? Written;

    public static bool Quiet { get; set; }

    /// <summary>Also writes to a file from now on. One that has grown large is put aside as "….old".</summary>
    public static void OpenFile(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        lock (gate)
        {
            Log.path = path;
            Open();
        }
    }

    static void Open()
    {
        file?.Dispose();
        file = null;
        try
        {
            if (new FileInfo(path) is { Exists: true, Length: > LargestFile })
                File.Move(path, path + ".old", overwrite: true);
        }
        // Somebody is reading one of the two: it goes on in the large one.
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { }
        file = new StreamWriter(new FileStream(path, FileMode.Append, FileAccess.Write, FileShare.ReadWrite)) { AutoFlush = true };
    }

    public static void Info(string message) => Write("info", message, null);

    public static void Warning(string message) => Write("warning", message, null);

    public static void Error(string where, Exception error) => Write("error", $"{where}: {error}", error);

    public static void Error(string message) => Write("error", message, null);

    internal static void Error(Component component, Exception error) =>
        Error($"{(component.HasObject ? component.Object.Path : "?")} ({component.GetType().Name})", error);

    static void Write(string kind, string message, Exception? error)
    {
        var line = string.Create(CultureInfo.InvariantCulture, $"{DateTime.Now:yyyy-MM-dd HH:mm:ss.fff} {kind}: {message}");
        lock (gate)
        {
            if (!Quiet)
                Console.Error.WriteLine(line);
            try
            {
                file?.WriteLine(line);
                // Something that fails in every frame must not fill the disk.
                if (file?.BaseStream.Length > LargestFile)
                    Open();
            }
            // Whoever logs is often dealing with an error already; a full disk must not add another one.
            catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { }
        }
        Written?.Invoke(message, error);
    }
}
