/*
 * Holds the fields of a mail as they are read from a template and completed before sending, and
 * builds the MimeKit message from them. Addresses stay plain text until getMailMessage parses
 * them, so sender and recipient must be filled in by then.
 */
using MimeKit;

namespace Venmora.Offers;

/// <summary>A mail to be sent, or what all mails of a kind begin with.</summary>
public sealed class MailTemplate
{
    public string name { get; set; } = "New Mail-Template";
    public string fromName { get; set; } = "";
    public string fromAddress { get; set; } = "";
    public string to { get; set; } = "";

    /// <summary>Addresses separated by ";".</summary>
    public string? cc { get; set; } = "";
    public string? bcc { get; set; } = "";

    public string subject { get; set; } = "";
    public string body { get; set; } = "";
    public bool isHTML { get; set; }
    public MessagePriority mailPriority { get; set; } = MessagePriority.Normal;

    /// <exception cref="FormatException">An address is none.</exception>
    public MimeMessage getMailMessage()
    {
        var mail = new MimeMessage
        {
            Subject = subject,
            Body = new TextPart(isHTML ? "html" : "plain") { Text = body },
            Priority = mailPriority,
        };
        var sender = MailboxAddress.Parse(fromAddress);
        // Set apart from the parsing, so a comma or a quote in the name needs no escaping.
        sender.Name = fromName;
        mail.From.Add(sender);
        mail.To.Add(MailboxAddress.Parse(to));
        mail.Cc.AddRange(Addresses(cc));
        mail.Bcc.AddRange(Addresses(bcc));
        return mail;
    }

    static IEnumerable<MailboxAddress> Addresses(string? list) =>
        (list ?? "").Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).Select(MailboxAddress.Parse);
}
