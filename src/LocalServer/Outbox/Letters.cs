using System.Net;
using LocalServer.Records;
using LocalServer.Storage;
using MimeKit;

namespace LocalServer.Outbox;

/// <summary>The mails that the server itself writes, in the language of whoever gets them.</summary>
static class Letters
{
    static readonly MailboxAddress sender = new("Venmora", "merhaba@venmora.example");

    /// <summary>People may be known under anything that looks like an address to them.</summary>
    public static bool CanReach(Person person) => MailboxAddress.TryParse(person.Email, out _);

    public static void NewPassword(RecordStore store, Person to, string address)
    {
        var turkish = to.SpeaksTurkish;
        Send(
            store,
            to,
            turkish ? "Yeni şifrenizi belirleyin" : "Choose a new password",
            turkish
                ? "Venmora hesabınız için yeni bir şifre istendi. Bağlantı bir saat geçerlidir. Siz istemediyseniz bir şey yapmanız gerekmez."
                : "A new password was asked for your Venmora account. The link works for one hour. If it was not you, there is nothing to do.",
            turkish ? "Yeni şifre belirle" : "Choose a new password",
            address
        );
    }

    /// <summary>To somebody for whom the shop has opened an account.</summary>
    public static void ChosenProducts(RecordStore store, Person to, string address)
    {
        var turkish = to.SpeaksTurkish;
        Send(
            store,
            to,
            turkish ? "Sizin için ürünler seçtik" : "We have chosen products for you",
            turkish
                ? "Mağazamızda sizin için seçilen ürünler Venmora hesabınızda, favorilerinizin arasında. Bağlantı hesabınızı açar: şifrenizi belirleyip giriş yapın. Bir hafta geçerlidir."
                : "The products that our shop has chosen for you are among the favourites of your Venmora account. The link opens it: choose a password and sign in. It works for a week.",
            turkish ? "Hesabımı aç" : "Open my account",
            address
        );
    }

    public static void Offer(RecordStore store, Person to, string number, string address, byte[] document)
    {
        var turkish = to.SpeaksTurkish;
        Send(
            store,
            to,
            turkish ? $"Teklifiniz hazır: {number}" : $"Your offer is ready: {number}",
            turkish
                ? "Birlikte hazırladığımız teklifi ekte bulabilirsiniz. Sorularınız için bu e-postayı yanıtlamanız yeterli."
                : "Please find attached the offer that we prepared together. Simply reply to this mail if you have questions.",
            turkish ? "Teklifi aç" : "Open the offer",
            address,
            ($"Venmora {number}.pdf", document)
        );
    }

    static void Send(
        RecordStore store,
        Person to,
        string subject,
        string text,
        string action,
        string address,
        params (string Name, byte[] Content)[] attachments
    )
    {
        var greeting = to.SpeaksTurkish ? $"Merhaba {to.FirstName}," : $"Hello {to.FirstName},";
        var body = new BodyBuilder
        {
            TextBody = $"{greeting}\n\n{text}\n\n{action}: {address}\n\nVenmora",
            HtmlBody = $"""
                <body style="margin:0;background:#F4F1EB;padding:32px 16px;font:15px/24px Inter,'DejaVu Sans',sans-serif;color:#1F1D1A">
                <div style="max-width:520px;margin:auto;background:#FFFEFC;border:1px solid #E2DCD1;border-radius:16px;padding:32px">
                <div style="font-weight:600;font-size:17px;margin-bottom:24px">Venmora</div>
                <h1 style="font-size:24px;line-height:32px;font-weight:600;margin:0 0 16px">{WebUtility.HtmlEncode(subject)}</h1>
                <p>{WebUtility.HtmlEncode(greeting)}</p><p style="color:#56514A">{WebUtility.HtmlEncode(text)}</p>
                <p style="margin:28px 0 8px"><a href="{WebUtility.HtmlEncode(address)}" style="background:#1F5A43;color:#fff;
                text-decoration:none;font-weight:500;padding:11px 20px;border-radius:10px;display:inline-block">{action}</a></p>
                </div></body>
                """,
        };
        foreach (var (name, content) in attachments)
            body.Attachments.Add(name, content);

        var mail = new MimeMessage { Subject = subject, Body = body.ToMessageBody() };
        mail.From.Add(sender);
        mail.To.Add(new MailboxAddress(to.FullName, to.Email!));
        Post.Keep(store, mail);
    }
}
