/*
 * Names what kept a mail from going out and puts it into words for the user. Of sorts the
 * exceptions of a delivery into these reasons, while NoServer and NoTemplate are returned directly
 * by the code that sends. Say then turns a reason into a Turkish or English sentence.
 */
using System.Net.Sockets;
using MailKit;
using MailKit.Net.Smtp;
using MailKit.Security;
using Venmora.Shell;

namespace Venmora.Offers;

/// <summary>Why a mail has not gone out.</summary>
public enum MailFailure
{
    /// <summary>
    /// The one value that means success. Compare with it before calling Say, which would answer it
    /// with the text of a refusal.
    /// </summary>
    None,
    NoServer,
    NoTemplate,
    Unreachable,
    Silent,
    Unsafe,
    SignIn,
    Sender,
    Recipient,
    Refused,
}

static class MailFailures
{
    /// <summary>
    /// Goes by the exception's type and, for a rejected SMTP command, by its error code. A command
    /// that fails with another code, such as MessageNotAccepted, ends as Refused, like any type not
    /// listed. NotSupportedException counts as Unsafe because MailKit throws it when STARTTLS is
    /// required and the server does not offer it.
    /// </summary>
    public static MailFailure Of(Exception error) =>
        error switch
        {
            OperationCanceledException or TimeoutException => MailFailure.Silent,
            SslHandshakeException or NotSupportedException => MailFailure.Unsafe,
            AuthenticationException or ServiceNotAuthenticatedException => MailFailure.SignIn,
            SmtpCommandException { ErrorCode: SmtpErrorCode.RecipientNotAccepted } => MailFailure.Recipient,
            SmtpCommandException { ErrorCode: SmtpErrorCode.SenderNotAccepted } => MailFailure.Sender,
            SocketException or IOException => MailFailure.Unreachable,
            _ => MailFailure.Refused,
        };

    /// <summary>
    /// The last arm serves Refused and whatever has no arm of its own, so a new reason needs one
    /// here to get its own text.
    /// </summary>
    public static string Say(this MailFailure failure) =>
        failure switch
        {
            MailFailure.NoServer => Texts.Of("Gönderilemedi: posta sunucusu ayarlanmamış.", "Not sent: no mail server is set up."),
            MailFailure.NoTemplate => Texts.Of(
                "Gönderilemedi: ileti şablonu okunamıyor.",
                "Not sent: the template of the mail cannot be read."
            ),
            MailFailure.Unreachable => Texts.Of(
                "Gönderilemedi: posta sunucusuna ulaşılamıyor.",
                "Not sent: the mail server cannot be reached."
            ),
            MailFailure.Silent => Texts.Of("Gönderilemedi: posta sunucusu yanıt vermiyor.", "Not sent: the mail server does not answer."),
            MailFailure.Unsafe => Texts.Of(
                "Gönderilemedi: posta sunucusuna güvenli bağlanılamıyor.",
                "Not sent: there is no safe connection to the mail server."
            ),
            MailFailure.SignIn => Texts.Of(
                "Gönderilemedi: posta hesabının adı ya da şifresi yanlış.",
                "Not sent: the mail account's name or password is wrong."
            ),
            MailFailure.Sender => Texts.Of(
                "Gönderilemedi: sunucu gönderen adresini kabul etmiyor.",
                "Not sent: the server does not accept the sender's address."
            ),
            MailFailure.Recipient => Texts.Of(
                "Gönderilemedi: sunucu alıcının adresini kabul etmiyor.",
                "Not sent: the server does not accept the recipient's address."
            ),
            _ => Texts.Of("Gönderilemedi: posta sunucusu iletiyi kabul etmedi.", "Not sent: the mail server has refused the mail."),
        };
}
