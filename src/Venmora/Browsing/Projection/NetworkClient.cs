using System.Collections.Concurrent;
using System.Net.Sockets;

namespace Venmora.Browsing;

/// <summary>A connection to a showroom's PC. It lives beside the main loop, which takes from it what has happened.</summary>
sealed class NetworkClient : IDisposable
{
    static readonly TimeSpan patience = TimeSpan.FromSeconds(5);

    readonly ConcurrentQueue<NetworkMessage> happened = new();
    readonly CancellationTokenSource end = new();
    readonly Socket socket = new(SocketType.Stream, ProtocolType.Tcp);
    volatile bool connected;

    public NetworkClient(string address, int port)
    {
        Address = address;
        _ = Task.Run(() => Listen(port));
    }

    public string Address { get; }
    public bool isConnected => connected;

    /// <summary>Neither connected nor given up.</summary>
    public bool IsTrying { get; private set; } = true;

    /// <summary>Ends with a notice of the end, whatever the reason is.</summary>
    public bool TryTake(out NetworkMessage message)
    {
        if (!happened.TryDequeue(out message))
            return false;
        IsTrying = false;
        return true;
    }

    async Task Listen(int port)
    {
        try
        {
            using var waiting = CancellationTokenSource.CreateLinkedTokenSource(end.Token);
            waiting.CancelAfter(patience);
            await socket.ConnectAsync(Address, port, waiting.Token);
            WatchForSilence();
            using var stream = new NetworkStream(socket);
            while (true)
            {
                var message = await NetworkMessage.Read(stream, waiting.Token);
                if (message.Kind == NetworkMessage.Disconnect)
                    break;
                if (message.Kind != NetworkMessage.Connect || connected)
                    continue;
                // Only now it is certain that the other one is a showroom's PC.
                connected = true;
                waiting.CancelAfter(Timeout.InfiniteTimeSpan);
                happened.Enqueue(message);
            }
        }
        catch (Exception error)
            when (error is SocketException or IOException or OperationCanceledException or ObjectDisposedException or ArgumentException) { }
        connected = false;
        happened.Enqueue(new NetworkMessage(NetworkMessage.Disconnect));
        socket.Dispose();
    }

    /// <summary>A PC whose plug is pulled says nothing any more.</summary>
    void WatchForSilence()
    {
        socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
        try
        {
            socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, 5);
            socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveInterval, 2);
            socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveRetryCount, 3);
        }
        catch (SocketException)
        {
            // Older versions of Windows 10 don't know all of these: there it takes longer to notice.
        }
    }

    public async Task Send(NetworkMessage message)
    {
        try
        {
            await socket.SendAsync(message.ToBytes(), end.Token);
        }
        catch (Exception error) when (error is SocketException or OperationCanceledException or ObjectDisposedException)
        {
            // The listening side notices too, and tells.
        }
    }

    public void Dispose()
    {
        end.Cancel();
        socket.Dispose();
    }
}
