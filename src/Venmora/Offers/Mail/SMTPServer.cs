using MailKit.Net.Smtp;
using MailKit.Security;

namespace Venmora.Offers;

/// <summary>A mail server, and the account that sends there.</summary>
public sealed class SMTPServer
{
    const int EncryptedFromTheStart = 465;

    public string name { get; set; } = "New SMTP-Configuration";
    public string host { get; set; } = "";
    public int port { get; set; } = 587;
    public bool enableSSL { get; set; } = true;

    /// <summary>Empty where nobody signs in.</summary>
    public string user { get; set; } = "";
    public string pass { get; set; } = "";

    /// <summary>Signs in as whoever works at this machine.</summary>
    public bool useDefaultCredentials { get; set; }

    /// <summary>Milliseconds for a whole mail.</summary>
    public int timeout { get; set; } = 100_000;

    /// <summary>A client that is connected and signed in; none without a host or a port.</summary>
    public async Task<SmtpClient?> getSmtpClient(CancellationToken stop)
    {
        if (host.Length == 0 || port == 0)
            return null;
        // Revocation lists are not a part of the usual check, and often cannot be reached.
        var client = new SmtpClient { CheckCertificateRevocation = false };
        try
        {
            await client.ConnectAsync(
                host,
                port,
                !enableSSL ? SecureSocketOptions.None
                    : port == EncryptedFromTheStart ? SecureSocketOptions.SslOnConnect
                    : SecureSocketOptions.StartTls,
                stop
            );
            if (useDefaultCredentials)
                await client.AuthenticateAsync(new SaslMechanismGssapi(), stop);
            else if (user.Length > 0)
            {
                if (!client.IsSecure)
                    throw new NotSupportedException("No password is sent over an open connection.");
                await client.AuthenticateAsync(user, pass, stop);
            }
            return client;
        }
        catch
        {
            client.Dispose();
            throw;
        }
    }
}
