using System.Globalization;
using System.Security.Cryptography;

namespace LocalServer.Accounts;

static class Passwords
{
    const int Rounds = 210_000;

    /// <summary>No password fits it, and finding that out takes as long as for any other.</summary>
    static readonly string nobodys = $"{Rounds}.{Convert.ToBase64String(new byte[16])}.{Convert.ToBase64String(new byte[32])}";

    // Whoever tries many passwords at once must leave the processor to others.
    static readonly SemaphoreSlim places = new(Math.Max(1, Environment.ProcessorCount / 4));

    public static Task<string> HashAsync(string password) => InTurn(() => Hash(password));

    /// <param name="stored">Absent for somebody without an account.</param>
    public static Task<bool> FitsAsync(string password, string? stored) => InTurn(() => Fits(password, stored ?? nobodys));

    static async Task<T> InTurn<T>(Func<T> work)
    {
        await places.WaitAsync();
        try
        {
            return await Task.Run(work);
        }
        finally
        {
            places.Release();
        }
    }

    /// <summary>The rounds are kept with each password, so that they can be raised for new ones.</summary>
    public static string Hash(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(16);
        return $"{Rounds}.{Convert.ToBase64String(salt)}.{Convert.ToBase64String(Derive(password, salt, Rounds))}";
    }

    static bool Fits(string password, string stored)
    {
        var parts = stored.Split('.');
        return CryptographicOperations.FixedTimeEquals(
            Derive(password, Convert.FromBase64String(parts[1]), int.Parse(parts[0], CultureInfo.InvariantCulture)),
            Convert.FromBase64String(parts[2])
        );
    }

    static byte[] Derive(string password, byte[] salt, int rounds) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, rounds, HashAlgorithmName.SHA512, 32);
}
