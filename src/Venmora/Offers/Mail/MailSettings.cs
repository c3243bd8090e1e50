using MimeKit;

namespace Venmora.Offers;

/// <summary>What an installation decides about its mails.</summary>
public static class MailSettings
{
    static readonly MailboxAddress usualSender = new("Venmora", "merhaba@venmora.example");

    public static SMTPServer Server { get; private set; } = new();
    public static MailboxAddress Sender { get; private set; } = usualSender;

    /// <summary>Ends every mail.</summary>
    public static string FooterLine { get; private set; } = "";

    /// <summary>The folder on the web with the pictures of textures, by their names.</summary>
    public static string TexturePictures { get; private set; } = "";

    /// <param name="catchingPort">Where this machine takes mails that go nowhere; 0 for none.</param>
    public static void Configure(Settings settings, string contentServer, int catchingPort)
    {
        Server = settings.MailHost is { } host
            ? new SMTPServer
            {
                host = host,
                port = settings.MailPort,
                enableSSL = settings.MailIsEncrypted,
                user = settings.MailUser ?? "",
                pass = settings.MailPassword ?? "",
            }
            : new SMTPServer
            {
                host = catchingPort == 0 ? "" : "127.0.0.1",
                port = catchingPort,
                enableSSL = false,
            };
        Sender = MailboxAddress.TryParse(settings.MailSender ?? settings.MailUser ?? "", out var sender) ? sender : usualSender;
        FooterLine = settings.MailFooter ?? "Brisol Venmora";
        TexturePictures = settings.TexturePictures ?? contentServer + "/furnitureapptextures/";
    }
}
