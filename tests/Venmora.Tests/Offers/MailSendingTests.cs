/*
 * Checks what AdvancedMailExtension.send reports when a server accepts, refuses, stays silent or
 * is missing, and how a MailTemplate turns into addresses and text. A sending test starts a
 * ScriptedMailServer, builds an account for its port and compares the MailFailure that comes back,
 * so trouble is read as a result and not caught as an exception. What the server heard and what
 * the static Log.Written event reported serve as second witnesses. The constructor subscribes to
 * that event and Dispose unsubscribes, which ties the collected lines to one test. The last two
 * tests need no server.
 */
using Engine;
using Venmora.Offers;

namespace Venmora.Tests.Offers;

public sealed class MailSendingTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each test case, so the list starts empty each
    /// time.
    /// </summary>
    readonly List<string> log = [];

    public MailSendingTests() => Log.Written += Note;

    /// <summary>
    /// Log.Written is static: a handler left behind would keep this instance alive and go on
    /// collecting what later tests log.
    /// </summary>
    public void Dispose() => Log.Written -= Note;

    void Note(string message, Exception? error) => log.Add(message);

    /// <summary>
    /// Builds a new template at each access, so a test that sets cc or bcc changes nothing for the
    /// next one. It has to keep its own in a variable to see the change.
    /// </summary>
    static MailTemplate Mail =>
        new()
        {
            fromAddress = "satis@venmora.example",
            to = "ayse@demirtas.example",
            subject = "Teklif",
            body = "Merhaba",
        };

    static SMTPServer Account(int port, bool encrypted) =>
        new()
        {
            host = "127.0.0.1",
            port = port,
            enableSSL = encrypted,
            timeout = 10_000,
        };

    /// <summary>
    /// A script entry is a command, a space and the reply to it: "RCPT 550 nobody here" answers
    /// RCPT with 550. The first case has no entries and ends in None, so commands without an entry
    /// are accepted.
    /// </summary>
    [Theory]
    [InlineData(MailFailure.None, false)]
    [InlineData(MailFailure.Recipient, false, "RCPT 550 nobody here")]
    [InlineData(MailFailure.Sender, false, "MAIL 553 not yours")]
    [InlineData(MailFailure.SignIn, false, "MAIL 530 sign in first")]
    [InlineData(MailFailure.Refused, false, "DATA 554 no")]
    // It offers no encryption; and it does, with a certificate that nobody vouches for.
    [InlineData(MailFailure.Unsafe, true)]
    [InlineData(MailFailure.Unsafe, true, "EHLO 250-localhost\r\n250 STARTTLS", "STARTTLS 220 go on")]
    public async Task Whoever_sends_learns_what_went_wrong(MailFailure expected, bool encrypted, params string[] script)
    {
        using var server = new ScriptedMailServer(script);
        Assert.Equal(expected, await AdvancedMailExtension.send(Account(server.Port, encrypted), Mail, debugMode: true));
    }

    [Fact]
    public async Task A_server_that_is_missing_or_silent_is_given_up()
    {
        Assert.Equal(MailFailure.NoServer, await AdvancedMailExtension.send(new SMTPServer(), Mail, debugMode: true));
        // Declared outside the block because the same port is tried once more after its server has
        // gone.
        int port;
        using (var silent = new ScriptedMailServer(" "))
        {
            var account = Account(port = silent.Port, encrypted: false);
            // Cuts the helper's 10_000 down to 300, as this wait has to run out before Silent can
            // be reported.
            account.timeout = 300;
            Assert.Equal(MailFailure.Silent, await AdvancedMailExtension.send(account, Mail, debugMode: true));
        }
        Assert.Equal(MailFailure.Unreachable, await AdvancedMailExtension.send(Account(port, encrypted: false), Mail, debugMode: true));
    }

    [Fact]
    public async Task A_password_is_neither_sent_in_the_clear_nor_logged()
    {
        // The greeting offers AUTH but no STARTTLS, so signing in would put the password on an
        // unencrypted connection.
        using var server = new ScriptedMailServer("EHLO 250-localhost\r\n250 AUTH PLAIN LOGIN");
        var account = Account(server.Port, encrypted: false);
        (account.user, account.pass) = ("satis", "parke-ve-ceviz");
        Assert.Equal(MailFailure.Unsafe, await AdvancedMailExtension.send(account, Mail, debugMode: true));
        Assert.DoesNotContain(server.Heard, line => line.StartsWith("AUTH"));
        Assert.DoesNotContain(log, line => line.Contains("parke-ve-ceviz"));
    }

    [Theory]
    [InlineData("QUIT 221 bye")]
    [InlineData("QUIT ")]
    public async Task A_server_is_told_when_a_connection_ends_but_need_not_answer(string farewell)
    {
        using var server = new ScriptedMailServer(farewell);
        Assert.Equal(MailFailure.None, await AdvancedMailExtension.send(Account(server.Port, encrypted: false), Mail, debugMode: true));
        // The mail was accepted before QUIT, so an empty reply to it must not turn the result into
        // a failure.
        Assert.Equal("QUIT", server.Heard[^1]);
    }

    [Fact]
    public async Task Only_mails_in_debug_mode_leave_a_line_in_the_log()
    {
        // The order matters: both rounds share one log, and a line written by the debug round
        // would still be there if the quiet one came second.
        foreach (var debug in new[] { false, true })
        {
            using var server = new ScriptedMailServer();
            await AdvancedMailExtension.send(Account(server.Port, encrypted: false), Mail, debug);
            Assert.Equal(debug, log.Contains("AdvancedMailExtension Message sent."));
        }
    }

    /// <summary>
    /// Addresses are parted by semicolons. A trailing one adds no empty address, and a null cc
    /// gives an empty list.
    /// </summary>
    [Theory]
    [InlineData("a@x.example; b@x.example", "", "a@x.example,b@x.example", "")]
    [InlineData("a@x.example", "c@x.example;", "a@x.example", "c@x.example")]
    [InlineData(null, "c@x.example", "", "c@x.example")]
    public void Copies_go_to_each_address_once(string? cc, string bcc, string copies, string blindCopies)
    {
        var template = Mail;
        (template.cc, template.bcc) = (cc, bcc);
        var mail = template.getMailMessage();
        Assert.Equal(
            (copies, blindCopies),
            (
                string.Join(',', mail.Cc.Mailboxes.Select(one => one.Address)),
                string.Join(',', mail.Bcc.Mailboxes.Select(one => one.Address))
            )
        );
    }

    [Theory]
    [InlineData(false, "Sayın [AD]", "Ayşe, merhaba Ayşe")]
    [InlineData(true, "Sayın Ayşe", "Ayşe, merhaba Ayşe")]
    public void Replacements_fill_the_body_and_on_request_the_subject(bool alsoSubject, string subject, string body)
    {
        var template = new MailTemplate { subject = "Sayın [AD]", body = "[AD], merhaba [AD]" };
        // Changes the template in place, and replaces both placeholders in the body, not just the
        // first.
        AdvancedMailExtension.Replace(template, new ReplacementInstructions("[AD]", "Ayşe"), alsoSubject);
        Assert.Equal((subject, body), (template.subject, template.body));
    }
}
