using System.Net;
using LocalServer.Http;

namespace LocalServer;

public sealed record ServerOptions
{
    /// <summary>Holds all that the server keeps.</summary>
    public required string DataFolder
    {
        get;
        init => field = Path.GetFullPath(value);
    }

    /// <summary>What the catalogue and the demo are made of.</summary>
    public string ContentFolder { get; init; } = Content.ContentFolder.Find();

    /// <summary>For the packages that it makes; absent: in the data folder. One server after the other may have the same.</summary>
    public string? PackageFolder { get; init; }

    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>0 takes a free port.</summary>
    public int Port { get; init; }

    /// <summary>For mails; on this machine only. 0 takes a free port.</summary>
    public int MailPort { get; init; }

    /// <summary>Throws away everything in the data folder and brings the demo back.</summary>
    public bool Reset { get; init; }

    public IReadOnlyList<Fault> Faults { get; init; } = [];
}
