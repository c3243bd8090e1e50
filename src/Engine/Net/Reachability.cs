using System.Net.NetworkInformation;

namespace Engine;

/// <summary>Whether there is a network at all. Any kind of connection counts, and so does a backend on this very machine.</summary>
public static class Reachability
{
    const long KeptFor = 2000;

    static bool connected,
        onThisMachine;
    static long askedAt = -KeptFor;

    /// <summary>Lets the program behave as without a network: requests fail at once, local files stay readable.</summary>
    public static bool Offline { get; set; }

    /// <summary>The backend's address; one on this machine can be reached without a network.</summary>
    public static string Backend
    {
        get;
        set
        {
            field = value;
            onThisMachine = Uri.TryCreate(value, UriKind.Absolute, out var uri) && uri.IsLoopback;
        }
    } = "";

    public static bool IsReachable => !Offline && (onThisMachine || IsConnected());

    static bool IsConnected()
    {
        // Some callers ask in every frame, and the answer takes the system a while.
        var now = Environment.TickCount64;
        if (now - askedAt < KeptFor)
            return connected;
        askedAt = now;
        return connected = NetworkInterface.GetIsNetworkAvailable();
    }
}
