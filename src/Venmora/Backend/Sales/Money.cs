namespace Venmora.Backend;

/// <summary>Amounts and their currencies, however a backend or a record writes them.</summary>
public static class Money
{
    public static decimal ToCent(decimal amount) => Math.Round(amount, 2, MidpointRounding.AwayFromZero);

    /// <summary>People write "try" and "TL" for the lira, which is also meant where nothing stands.</summary>
    public static string CurrencyOf(string? code) =>
        code?.Trim().ToUpperInvariant() switch
        {
            null or "" or "TL" => "TRY",
            var known => known,
        };
}
