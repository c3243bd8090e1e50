using System.Buffers;
using System.Net;
using System.Net.Sockets;
using LocalServer.Storage;
using MimeKit;
using SmtpServer;
using SmtpServer.Authentication;
using SmtpServer.ComponentModel;
using SmtpServer.Protocol;
using SmtpServer.Storage;

namespace LocalServer.Outbox;

/// <summary>A mail server for this machine alone: it takes every mail, from everybody, and keeps it for the outbox page.</summary>
sealed class MailCatcher : IDisposable
{
    readonly CancellationTokenSource stop = new();

    public int Port { get; }

    public MailCatcher(int port, Database database)
    {
        Port = Checked(port);
        var services = new ServiceProvider();
        services.Add(new Keeper(database));
        services.Add(new AnybodyAuthenticator());
        var options = new SmtpServerOptionsBuilder()
            .ServerName("localhost")
            .MaxMessageSize(Server.LargestRequest)
            .Endpoint(endpoint => endpoint.Endpoint(new IPEndPoint(IPAddress.Loopback, Port)).AllowUnsecureAuthentication())
            .Build();
        _ = new SmtpServer.SmtpServer(options, services).StartAsync(stop.Token);
    }

    /// <summary>The library keeps silent about a port that is taken, and does not tell which free one it took.</summary>
    static int Checked(int port)
    {
        using var listener = new TcpListener(IPAddress.Loopback, port);
        listener.Start();
        return ((IPEndPoint)listener.LocalEndpoint).Port;
    }

    public void Dispose() => stop.Cancel();

    sealed class Keeper(Database database) : MessageStore
    {
        public override Task<SmtpResponse> SaveAsync(
            ISessionContext context,
            IMessageTransaction transaction,
            ReadOnlySequence<byte> buffer,
            CancellationToken cancellationToken
        )
        {
            var mail = MimeMessage.Load(new MemoryStream(buffer.ToArray()), cancellationToken);
            database.Run(store => Post.Keep(store, mail));
            return Task.FromResult(SmtpResponse.Ok);
        }
    }

    sealed class AnybodyAuthenticator : UserAuthenticator
    {
        public override Task<bool> AuthenticateAsync(ISessionContext context, string user, string password, CancellationToken token) =>
            Task.FromResult(true);
    }
}
