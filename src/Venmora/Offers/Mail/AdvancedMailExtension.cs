/*
 * Sends one mail over SMTP, from the names of a server configuration and a template to a
 * MailFailure that tells the outcome. Both sendMessage overloads go through Send, which finds the
 * server, then the template, lets the caller's action fill it and passes both to send. There the
 * message is built on the calling thread, and Deliver runs on the thread pool. A missing server or
 * template, or an address that cannot be parsed, ends the path before any connection is opened.
 */
using Engine;
using MailKit.Net.Smtp;
using MimeKit;
using Newtonsoft.Json;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Offers;

/// <summary>Sends mails from this device, in the background. What comes back tells whether they went out.</summary>
public static class AdvancedMailExtension
{
    /// <summary>
    /// Replaces what is left of the server's timeout once the mail has been handed over.
    /// </summary>
    static readonly TimeSpan Farewell = TimeSpan.FromSeconds(2);

    /// <summary>
    /// Configuration is the one name that getServer accepts. The other two are the stems of
    /// embedded resources: HLVMailTemp is read from HLVMailTemp.mail in Turkish and from
    /// HLVMailTemp.en.mail otherwise.
    /// </summary>
    public const string Configuration = "HLVSmtpConf",
        TextureMail = "HLVMailTemp",
        OfferMail = "HLVMailTempOffer";

    /// <param name="debugMode">Writes into the log what became of it.</param>
    public static Task<MailFailure> sendMessage(string configurationName, string templateName, string to, string body, bool debugMode) =>
        Send(configurationName, templateName, template => (template.to, template.body) = (to, body), debugMode);

    /// <summary>A mail whose template knows its recipient, with texts in place of its tokens.</summary>
    public static Task<MailFailure> sendMessage(
        string configurationName,
        string templateName,
        ReplacementInstructions replacements,
        bool replaceSubject,
        bool debugMode
    ) => Send(configurationName, templateName, template => Replace(template, replacements, replaceSubject), debugMode);

    /// <summary>
    /// With both missing the answer is NoServer, as the server is looked up first. The action may
    /// write into the template, because getTemplate reads it anew from the resource on each call.
    /// </summary>
    static Task<MailFailure> Send(string configurationName, string templateName, Action<MailTemplate> fill, bool debugMode)
    {
        if (getServer(configurationName, debugMode) is not { } server)
            return Task.FromResult(MailFailure.NoServer);
        if (getTemplate(templateName, debugMode) is not { } template)
            return Task.FromResult(MailFailure.NoTemplate);
        fill(template);
        return send(server, template, debugMode);
    }

    internal static void Replace(MailTemplate template, ReplacementInstructions replacements, bool replaceSubject)
    {
        foreach (var (token, replacement) in replacements.getAllReplacements())
        {
            // Replacements run one after the other over the same text, so their order counts: with
            // A to "B" first and B to "C" next, an A ends as "C". The texts go in as they are;
            // encoding them for HTML is up to the caller.
            template.body = template.body.Replace(token, replacement);
            if (replaceSubject)
                template.subject = template.subject.Replace(token, replacement);
        }
    }

    /// <summary>The account comes from the settings: a password has no place among the program's own files.</summary>
    public static SMTPServer? getServer(string name, bool debugMode)
    {
        if (name == Configuration)
            return Got(MailSettings.Server, "server", debugMode);
        Log.Warning($"There is no mail server called {name}.");
        return null;
    }

    /// <summary>A kind of mail in the language in use.</summary>
    public static MailTemplate? getTemplate(string name, bool debugMode)
    {
        using var file = typeof(AdvancedMailExtension).Assembly.GetManifestResourceStream($"{name}{(Texts.InTurkish ? "" : ".en")}.mail");
        if (file is null)
        {
            Log.Warning($"There is no mail template called {name}.");
            return null;
        }
        var bytes = new MemoryStream();
        file.CopyTo(bytes);
        if (ByteArrayToObject<MailTemplate>(bytes.ToArray()) is not { } template)
            return null;
        // Name and address are taken over together, and only when the template has no address of
        // its own. getMailMessage cannot parse an empty one.
        if (template.fromAddress.Length == 0)
            (template.fromName, template.fromAddress) = (MailSettings.Sender.Name ?? "", MailSettings.Sender.Address);
        return Got(template, "template", debugMode);
    }

    static T Got<T>(T found, string what, bool debugMode)
    {
        if (debugMode)
            Log.Info($"Got {what}");
        return found;
    }

    /// <summary>
    /// Malformed JSON is logged and gives null, which Send reports as NoTemplate; other exceptions
    /// pass through.
    /// </summary>
    public static T? ByteArrayToObject<T>(byte[] bytes)
        where T : class
    {
        try
        {
            return RecordJson.Read<T>(System.Text.Encoding.UTF8.GetString(bytes));
        }
        catch (JsonException error)
        {
            Log.Warning($"Exception caught in process: {error.Message}");
            return null;
        }
    }

    public static Task<MailFailure> send(SMTPServer server, MailTemplate template, bool debugMode)
    {
        MimeMessage mail;
        try
        {
            // Parses the addresses, so a malformed one is answered at once as Recipient, whichever
            // field it stands in.
            mail = template.getMailMessage();
        }
        catch (FormatException)
        {
            return Task.FromResult(MailFailure.Recipient);
        }
        // The token carries the debug mode: SendCompletedCallback writes to the log only when it
        // equals the class name.
        return Task.Run(() => Deliver(server, mail, debugMode ? nameof(AdvancedMailExtension) : "AdvancedMail"));
    }

    static async Task<MailFailure> Deliver(SMTPServer server, MimeMessage mail, string token)
    {
        // One clock runs over connecting and sending together. When it runs out, the cancelled
        // call throws and MailFailures.Of makes Silent of it.
        using var stop = new CancellationTokenSource(server.timeout);
        try
        {
            using var client = await server.getSmtpClient(stop.Token);
            if (client is null)
                return MailFailure.NoServer;
            await client.SendAsync(new SmtpSendRequest(mail), stop.Token);
            // The mail is out: a server that is silent now holds nobody up for long.
            stop.CancelAfter(Farewell);
            await client.DisconnectAsync(quit: true, stop.Token);
            SendCompletedCallback(token, null);
            return MailFailure.None;
        }
        catch (Exception error)
        {
            // Exceptions become a reason here, so whoever awaits the task reads a result and needs
            // no catch of his own.
            SendCompletedCallback(token, error);
            return MailFailures.Of(error);
        }
    }

    /// <summary>Only mails sent in debug mode leave a line.</summary>
    public static void SendCompletedCallback(string token, Exception? error)
    {
        if (token != nameof(AdvancedMailExtension))
            return;
        if (error is OperationCanceledException)
            Log.Info(token + " Send canceled.");
        if (error is null)
            Log.Info(token + " Message sent.");
        else
            Log.Warning($"{token} {error.Message}");
    }
}
