using System.Globalization;
using System.Security.Cryptography;

namespace LocalServer.Accounts;

static class Passwords
{
    const int Rounds = 210_000;

    /// <summary>The rounds are kept with each password, so that they can be raised for new ones.</summary>
    public static string Hash(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(16);
        return $"{Rounds}.{Convert.ToBase64String(salt)}.{Convert.ToBase64String(Derive(password, salt, Rounds))}";
    }

    public static bool Fits(string password, string stored)
    {
        var parts = stored.Split('.');
        return CryptographicOperations.FixedTimeEquals(
            Derive(password, Convert.FromBase64String(parts[1]), int.Parse(parts[0], CultureInfo.InvariantCulture)),
            Convert.FromBase64String(parts[2]));
    }

    static byte[] Derive(string password, byte[] salt, int rounds) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, rounds, HashAlgorithmName.SHA512, 32);
}
