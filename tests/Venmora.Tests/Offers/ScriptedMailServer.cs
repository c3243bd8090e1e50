using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Venmora.Tests.Offers;

/// <summary>A mail server that answers as it is told, by the first word of each command. It notes what it was sent.</summary>
sealed class ScriptedMailServer : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly Dictionary<string, string> answers = new() { [Greeting] = "220 here", ["DATA"] = "354 go on" };

    public const string Greeting = "";

    /// <param name="script">"RCPT 550 nobody": a command and its answer.</param>
    public ScriptedMailServer(params ReadOnlySpan<string> script)
    {
        foreach (var line in script)
            answers[line[..line.IndexOf(' ')]] = line[(line.IndexOf(' ') + 1)..];
        listener.Start();
        // Not on the test's own threads: each ends while what it has asked of the connection is still pending.
        _ = Task.Run(Serve);
    }

    public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;
    public List<string> Heard { get; } = [];

    async Task Serve()
    {
        using var client = await listener.AcceptTcpClientAsync();
        Stream stream = client.GetStream();
        await Talk(stream, answers[Greeting]);
        var reader = new StreamReader(stream);
        while (await reader.ReadLineAsync() is { } line)
        {
            Heard.Add(line);
            await Talk(stream, answers.GetValueOrDefault(line.Split(' ', ':')[0], "250 ok"));
            if (line == "DATA" && answers["DATA"].StartsWith('3'))
            {
                while (await reader.ReadLineAsync() is { } text and not ".")
                    Heard.Add(text);
                await Talk(stream, "250 ok");
            }
            if (line != "STARTTLS")
                continue;
            var secure = new SslStream(stream);
            await secure.AuthenticateAsServerAsync(Certificate());
            reader = new StreamReader(stream = secure);
        }
    }

    static async Task Talk(Stream stream, string answer)
    {
        if (answer.Length > 0)
            await stream.WriteAsync(System.Text.Encoding.ASCII.GetBytes(answer + "\r\n"));
    }

    /// <summary>Nobody vouches for it.</summary>
    static X509Certificate2 Certificate()
    {
        using var key = RSA.Create(2048);
        using var made = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1).CreateSelfSigned(
            DateTimeOffset.Now.AddDays(-1),
            DateTimeOffset.Now.AddDays(1)
        );
        return X509CertificateLoader.LoadPkcs12(made.Export(X509ContentType.Pfx), null);
    }

    public void Dispose() => listener.Dispose();
}
