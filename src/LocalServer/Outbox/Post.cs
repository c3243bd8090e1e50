using LocalServer.Storage;
using MimeKit;

namespace LocalServer.Outbox;

/// <summary>Keeps messages instead of sending them.</summary>
static class Post
{
    const string Owner = "outbox";

    public static void Keep(RecordStore store, MimeMessage mail)
    {
        using var content = new MemoryStream();
        mail.WriteTo(content);
        var file = store.ReserveFile(Owner);
        store.FillFile(file, Owner, content.ToArray());
        store.Put(
            new Message
            {
                Id = store.NextId<Message>(),
                Kind = MessageKind.Mail,
                Received = DateTime.Now,
                From = mail.From.ToString(),
                To = string.Join(", ", mail.To.Concat(mail.Cc).Concat(mail.Bcc)),
                Subject = mail.Subject ?? "",
                Text = mail.TextBody ?? "",
                File = file,
            }
        );
    }

    public static void Keep(RecordStore store, string phone, string text) =>
        store.Put(
            new Message
            {
                Id = store.NextId<Message>(),
                Kind = MessageKind.Sms,
                Received = DateTime.Now,
                From = "Venmora",
                To = phone,
                Text = text,
            }
        );

    public static MimeMessage? Open(RecordStore store, Message message) =>
        message.File is not null && store.ReadFile(message.File) is { } content ? MimeMessage.Load(new MemoryStream(content)) : null;
}
