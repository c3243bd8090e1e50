namespace Engine;

/// <summary>What happened, for the people who look after the program. Never put a secret into it.</summary>
public static class Log
{
    static readonly Lock gate = new();
    static TextWriter? file;

    /// <summary>Every line that is written, with the error behind it if there is one.</summary>
    public static event Action<string, Exception?>? Written;

    public static bool Quiet { get; set; }

    public static void OpenFile(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var keepLast = new FileInfo(path) is { Exists: true, Length: > 5_000_000 };
        if (keepLast) File.Move(path, path + ".old", overwrite: true);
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
        var line = $"{DateTime.Now:yyyy-MM-dd HH:mm:ss.fff} {kind}: {message}";
        lock (gate)
        {
            file?.WriteLine(line);
            if (!Quiet) Console.Error.WriteLine(line);
        }
        Written?.Invoke(message, error);
    }
}
