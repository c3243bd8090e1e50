using System.Net;
using LocalServer.Http;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using MimeKit;

namespace LocalServer.Outbox;

/// <summary>Shows the kept messages in the browser.</summary>
static class OutboxPage
{
    public static void Map(Api api)
    {
        api.Routes.MapGet("/outbox", context =>
            Show(context, () => Answers.WriteHtml(context, List(api.Database.Run(store => store.All<Message>()))))
        );
        api.Routes.MapGet("/outbox/{id:int}", context => Show(context, () =>
            {
                var (message, mail) = Open(api, context);
                return Answers.WriteHtml(context, One(message, mail));
            }));
        api.Routes.MapGet("/outbox/{id:int}/body", context => Show(context, () =>
            {
                var (_, mail) = Open(api, context);
                context.Response.Headers.ContentSecurityPolicy = "sandbox allow-popups allow-popups-to-escape-sandbox; script-src 'none'";
                return Answers.WriteHtml(context, $"<base target=_blank>{mail?.HtmlBody ?? $"<pre>{Page.Encode(mail?.TextBody)}</pre>"}");
            }));
        api.Routes.MapGet("/outbox/{id:int}/files/{index:int}", context => Show(context, () =>
            {
                var (_, mail) = Open(api, context);
                if (
                    mail?.Attachments.OfType<MimePart>().ElementAtOrDefault(int.Parse((string)context.Request.RouteValues["index"]!))
                    is not { } part
                )
                    throw Failure.NotFound("file");
                using var content = new MemoryStream();
                part.Content!.DecodeTo(content);
                var pdf = part.ContentType.IsMimeType("application", "pdf");
                return Answers.WriteBytes(context, pdf ? "application/pdf" : "application/octet-stream", content.ToArray());
            }));
    }

    /// <summary>
    /// The messages hold links that change passwords: only somebody at this machine may read them, and no web page through
    /// a name of its own that leads here.
    /// </summary>
    static Task Show(HttpContext context, Func<Task> page)
    {
        var here =
            context.Connection.RemoteIpAddress is { } address
            && IPAddress.IsLoopback(address)
            && OwnCallers.IsCalledByName(context.Request.Host.Host);
        return here ? page() : throw Failure.Forbidden();
    }

    static (Message, MimeMessage?) Open(Api api, HttpContext context) =>
        api.Database.Run(store =>
        {
            var message = store.Find<Message>(int.Parse((string)context.Request.RouteValues["id"]!)) ?? throw Failure.NotFound("message");
            return (message, Post.Open(store, message));
        });

    static string List(List<Message> messages)
    {
        if (messages.Count == 0)
            return Page.Make(
                "Giden kutusu",
                """<div class="card empty">Henüz gönderilen bir şey yok. · Nothing has been sent yet.</div>"""
            );

        messages.Reverse();
        return Page.Make(
            "Giden kutusu",
            $"""
            <p>Uygulamanın gönderdiği e-postalar ve SMS’ler burada kalır. · Mails and text messages stay here instead of being sent.</p>
            <div class="card">{string.Concat(messages.Select(message => $"""
            <a class="row" href="/outbox/{message.Id}">{Mark(message)}<span>{Page.Encode(message.To)}</span>
            <span class="name">{Page.Encode(message.Kind == MessageKind.Sms ? message.Text : message.Subject)}</span>
            <span class="small">{message.Received:dd.MM.yyyy HH:mm}</span></a>
            """))}</div>
            """
        );
    }

    static string One(Message message, MimeMessage? mail)
    {
        var files = mail?.Attachments.OfType<MimePart>()
            .Select(
                (part, index) =>
                    $"""<p style="padding:0 20px"><a href="/outbox/{message.Id}/files/{index}">{Page.Encode(part.FileName ?? "dosya")}</a></p>"""
            )
            ?? [];
        return Page.Make(
            message.Kind == MessageKind.Sms ? "SMS" : message.Subject,
            $"""
            <p><a href="/outbox">Giden kutusu</a></p>
            <div class="card"><div class="row open">{Mark(message)}<span>{Page.Encode(message.To)}</span>
            <span>{Page.Encode(message.Kind == MessageKind.Sms ? message.Text : message.From)}</span>
            <span class="small">{message.Received:dd.MM.yyyy HH:mm}</span></div>{string.Concat(files)}
            {(
                mail == null
                    ? ""
                    : $"""<iframe sandbox="allow-popups allow-popups-to-escape-sandbox" src="/outbox/{message.Id}/body"></iframe>"""
            )}
            </div>
            """
        );
    }

    static string Mark(Message message) =>
        message.Kind == MessageKind.Sms ? """<span class="kind sms">SMS</span>""" : """<span class="kind">E-posta</span>""";
}
