using Engine;

namespace Venmora.Shell;

/// <summary>Who asked to stay signed in to the catalogue on this device.</summary>
static class RememberedLogin
{
    /// <summary>Earlier versions have left files under this name.</summary>
    const string FileName = "6b617276656c6f6e";

    public static void Keep(string user, string password) =>
        KeptFile.Write(FileName, DataFolder.Current.Cipher.Protect($"{user}&{password}"));

    public static void Forget() => KeptFile.Delete(FileName);

    /// <summary>Absent when there is nobody, or when the file is of no use.</summary>
    public static (string User, string Password)? Read() =>
        // No user name holds a "&", but passwords may.
        KeptFile.Read(FileName)
            is { Length: > 0 } text
        && Reveal(text.Trim())?.Split('&', 2) is [{ Length: > 0 } user, { Length: > 0 } password]
            ? (user, password)
            : null;

    static string? Reveal(string text)
    {
        if (DataFolder.Current.Cipher.IsProtected(text))
            return DataFolder.Current.Cipher.Reveal(text);
        if (!Cryptography.IsConfigured)
            return null;
        try
        {
            return Cryptography.Decrypt(text, Cryptography.PassPhrase);
        }
        catch (FormatException)
        {
            return null;
        }
    }
}
