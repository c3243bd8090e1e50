using System.Net;
using LocalServer.Http;

namespace LocalServer;

public sealed record ServerOptions
{
    /// Holds all that the server keeps.
    public required string DataFolder { get; init; }

    /// What the catalogue and the demo are made of.
    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// 0 takes a free port.
    public int Port { get; init; }

    /// For mails; on this machine only. 0 takes a free port.
    public int MailPort { get; init; }

    /// Throws away everything in the data folder and brings the demo back.
    public bool Reset { get; init; }

    public IReadOnlyList<Fault> Faults { get; init; } = [];
}
