using Engine;

namespace Venmora.Shell;

/// <summary>
/// Files in the data folder that the program can do without: one that cannot be read or written is logged, and things go on.
/// </summary>
static class KeptFile
{
    public static bool Write(string name, string text) => Try(name, path => Files.WriteText(path, text));

    public static bool Write(string name, byte[] bytes) => Try(name, path => Files.WriteBytes(path, bytes));

    public static void Delete(string name) => Try(name, File.Delete);

    /// <summary>Absent when there is none.</summary>
    public static string? Read(string name)
    {
        string? text = null;
        Try(name, path => text = Files.ReadText(path));
        return text;
    }

    static bool Try(string name, Action<string> act)
    {
        try
        {
            act(DataFolder.Current.File(name));
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"\"{name}\" cannot be used: {error.Message}");
            return false;
        }
    }
}
