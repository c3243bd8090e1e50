namespace Engine;

/// <summary>The one folder that holds everything the program keeps on this machine.</summary>
public sealed class DataFolder
{
    static DataFolder? current;

    public DataFolder(string path)
    {
        Path = System.IO.Path.GetFullPath(path);
        Make(Path);
        Files.RemoveUnfinished(Path);
        Values = new KeyValues(System.IO.Path.Combine(Path, "values.json"));
        Cipher = new AccountCipher(System.IO.Path.Combine(Path, "account.key"));
        Secrets = new Secrets(System.IO.Path.Combine(Path, "secrets.json"), Cipher);
        current = this;
    }

    /// <summary>The folder the program runs with; a test makes its own.</summary>
    public static DataFolder Current => current ?? throw new InvalidOperationException("No data folder has been opened yet.");

    public string Path { get; }
    public KeyValues Values { get; }
    public ISecretCipher Cipher { get; }
    public Secrets Secrets { get; }

    /// <summary>Makes the folder, closed to other people's accounts, unless it is there.</summary>
    public static void Make(string path)
    {
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(path);
        else
            Directory.CreateDirectory(path, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }

    /// <summary>The path of a file in the folder by a name that came from outside.</summary>
    public string File(string name) => Files.Inside(Path, name);
}
