namespace Venmora.Offers;

/// <summary>Stands for everybody who wants an offer without giving a name.</summary>
public static class AnonymousCustomer
{
    public static string Mail { get; private set; } = "anonim@venmora.example";
    public static string Phone { get; private set; } = "00000000000";

    public static void Configure(Settings settings) => (Mail, Phone) = (settings.AnonymousMail ?? Mail, settings.AnonymousPhone ?? Phone);
}
