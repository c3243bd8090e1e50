using System.Security.Cryptography;
using System.Text;

namespace Engine;

/// <summary>
/// Enciphers with a key of its own in a file that only this account can read; on Windows the file is bound to the account as well.
/// </summary>
public sealed class AccountCipher(string keyFile) : ISecretCipher
{
    const string Mark = "protected.";
    const int KeySize = 32,
        NonceSize = 12,
        TagSize = 16;

    byte[]? key;

    byte[] Key => key ??= ReadKey(keyFile) ?? MakeKey(keyFile);

    public bool IsProtected(string text) => text.StartsWith(Mark, StringComparison.Ordinal);

    public string Protect(string secret)
    {
        var clear = Encoding.UTF8.GetBytes(secret);
        var result = new byte[NonceSize + TagSize + clear.Length];
        var nonce = result.AsSpan(0, NonceSize);
        RandomNumberGenerator.Fill(nonce);
        using var cipher = new AesGcm(Key, TagSize);
        cipher.Encrypt(nonce, clear, result.AsSpan(NonceSize + TagSize), result.AsSpan(NonceSize, TagSize));
        return Mark + Convert.ToBase64String(result);
    }

    public string? Reveal(string text)
    {
        if (!IsProtected(text))
            return null;
        try
        {
            var bytes = Convert.FromBase64String(text[Mark.Length..]);
            if (bytes.Length < NonceSize + TagSize)
                return null;
            var clear = new byte[bytes.Length - NonceSize - TagSize];
            using var cipher = new AesGcm(Key, TagSize);
            cipher.Decrypt(bytes.AsSpan(0, NonceSize), bytes.AsSpan(NonceSize + TagSize), bytes.AsSpan(NonceSize, TagSize), clear);
            return Encoding.UTF8.GetString(clear);
        }
        catch (Exception error) when (error is CryptographicException or FormatException)
        {
            return null;
        }
    }

    public void Forget()
    {
        key = null;
        File.Delete(keyFile);
    }

    static byte[]? ReadKey(string file)
    {
        if (Files.ReadBytes(file) is not { } stored)
            return null;
        var reason = "it is no key";
        try
        {
            var found = OperatingSystem.IsWindows() ? ProtectedData.Unprotect(stored, null, DataProtectionScope.CurrentUser) : stored;
            if (found.Length == KeySize)
                return found;
        }
        catch (CryptographicException error)
        {
            reason = error.Message;
        }
        // What it enciphered is lost either way; with a new key the program can go on and ask for the secrets again.
        Files.PutAside(file, reason);
        return null;
    }

    static byte[] MakeKey(string file)
    {
        var made = RandomNumberGenerator.GetBytes(KeySize);
        var stored = OperatingSystem.IsWindows() ? ProtectedData.Protect(made, null, DataProtectionScope.CurrentUser) : made;
        try
        {
            Files.Write(file, stored, durable: true, replace: false);
            return made;
        }
        catch (IOException) when (File.Exists(file))
        {
            // Another instance of the program was quicker: its key counts.
            return ReadKey(file) ?? throw new IOException($"The key in \"{file}\" cannot be read.");
        }
    }
}
