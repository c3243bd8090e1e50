using System.Security.Cryptography;
using System.Text;

namespace Venmora.Shell;

/// <summary>
/// The cipher of sign-ins that earlier versions kept. New ones are enciphered with a key of this device; this is here to read what is left.
/// </summary>
public static class Cryptography
{
    const int _iterations = 2,
        _keySize = 256;

    /// <summary>Sixteen letters and digits each, as the earlier version had them; without them its files cannot be read.</summary>
    public static string _salt { get; private set; } = "";
    public static string _vector { get; private set; } = "";
    public static string PassPhrase { get; private set; } = "";

    public static bool IsConfigured => PassPhrase.Length > 0 && _salt.Length > 0 && _vector.Length == 16;

    public static void Configure(string? passPhrase, string? salt, string? vector) =>
        (PassPhrase, _salt, _vector) = (passPhrase ?? "", salt ?? "", vector ?? "");

    public static string Encrypt(string value, string passPhrase)
    {
        using var cipher = Make(passPhrase);
        return Convert.ToBase64String(cipher.EncryptCbc(Encoding.UTF8.GetBytes(value), Encoding.ASCII.GetBytes(_vector)));
    }

    /// <summary>What is no text of this cipher gives the failure's description.</summary>
    public static string Decrypt(string text, string passPhrase)
    {
        var bytes = Convert.FromBase64String(text);
        try
        {
            using var cipher = Make(passPhrase);
            return Encoding.UTF8.GetString(cipher.DecryptCbc(bytes, Encoding.ASCII.GetBytes(_vector)));
        }
        catch (CryptographicException error)
        {
            return error.Message;
        }
    }

    static Aes Make(string passPhrase)
    {
        var cipher = Aes.Create();
        cipher.Key = Key(passPhrase);
        return cipher;
    }

    /// <summary>The first twenty bytes are PBKDF1's; the others come from hashing the same base with a number before it.</summary>
    static byte[] Key(string passPhrase)
    {
        var start = SHA1.HashData([.. Encoding.UTF8.GetBytes(passPhrase), .. Encoding.ASCII.GetBytes(_salt)]);
        for (var i = 0; i < _iterations - 2; i++)
            start = SHA1.HashData(start);
        return [.. SHA1.HashData(start), .. SHA1.HashData([(byte)'1', .. start]).AsSpan(0, _keySize / 8 - SHA1.HashSizeInBytes)];
    }
}
