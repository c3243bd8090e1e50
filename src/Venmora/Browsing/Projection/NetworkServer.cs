/*
 * Accepts connections on a port and gathers the messages of all guests in one queue, which the
 * owner empties at its own pace. The constructor starts listening and leaves accepting to a
 * background task; each guest gets a Listen of its own until it goes or Dispose cancels the shared
 * token.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Venmora.Browsing;

/// <summary>The other end of a <see cref="NetworkClient"/>: takes what programs send.</summary>
sealed class NetworkServer : IDisposable
{
    readonly CancellationTokenSource end = new();
    readonly TcpListener listener;

    /// <exception cref="SocketException">The port is taken.</exception>
    public NetworkServer(int port)
    {
        listener = new TcpListener(IPAddress.Any, port);
        listener.Start();
        _ = Task.Run(Accept);
    }

    public ConcurrentQueue<NetworkMessage> Received { get; } = new();

    async Task Accept()
    {
        try
        {
            // Not awaited, so one guest doesn't keep the next from being accepted.
            while (true)
                _ = Listen(await listener.AcceptTcpClientAsync(end.Token));
        }
        catch (Exception error) when (error is SocketException or OperationCanceledException or ObjectDisposedException) { }
    }

    async Task Listen(TcpClient guest)
    {
        using var connection = guest;
        try
        {
            // The greeting has to come first: a NetworkClient counts as connected only after it
            // and gives up after five seconds.
            await guest.GetStream().WriteAsync(new NetworkMessage(NetworkMessage.Connect).ToBytes(), end.Token);
            while (true)
                Received.Enqueue(await NetworkMessage.Read(guest.GetStream(), end.Token));
        }
        catch (Exception error) when (error is IOException or OperationCanceledException or ObjectDisposedException) { }
    }

    public void Dispose()
    {
        end.Cancel();
        listener.Dispose();
    }
}
