using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace LocalServer.Projector;

/// <summary>
/// The PC that shows products on a showroom's wall, without the wall: it tells the network where it is, and says what it would show.
/// </summary>
public sealed class ShowroomPc : IDisposable
{
    public const int UsualPort = 4444,
        UsualAnnouncementPort = 19784;
    const ushort Connected = 32,
        Product = 815;

    readonly CancellationTokenSource end = new();
    readonly TcpListener listener;
    readonly Action<string> shown;
    readonly int announcementPort;

    /// <param name="shown">Is told each code that arrives.</param>
    /// <exception cref="SocketException">The address is not this machine's, or the port is taken.</exception>
    public ShowroomPc(IPAddress address, Action<string> shown, int port = UsualPort, int announcementPort = UsualAnnouncementPort)
    {
        (this.shown, this.announcementPort) = (shown, announcementPort);
        listener = new TcpListener(address, port);
        listener.Start();
        _ = Accept();
        _ = Announce(address);
    }

    public IPEndPoint Address => (IPEndPoint)listener.LocalEndpoint;

    async Task Accept()
    {
        try
        {
            while (true)
                _ = Listen(await listener.AcceptTcpClientAsync(end.Token));
        }
        catch (Exception error) when (error is SocketException or OperationCanceledException or ObjectDisposedException) { }
    }

    async Task Listen(TcpClient program)
    {
        using var connection = program;
        try
        {
            var (stream, head) = (program.GetStream(), new byte[4]);
            BinaryPrimitives.WriteUInt16BigEndian(head, Connected);
            await stream.WriteAsync(head, end.Token);
            while (true)
            {
                await stream.ReadExactlyAsync(head, end.Token);
                var text = new byte[BinaryPrimitives.ReadUInt16BigEndian(head.AsSpan(2))];
                await stream.ReadExactlyAsync(text, end.Token);
                if (BinaryPrimitives.ReadUInt16BigEndian(head) == Product)
                    shown(Encoding.UTF8.GetString(text));
            }
        }
        catch (Exception error) when (error is IOException or OperationCanceledException or ObjectDisposedException) { }
    }

    /// <summary>Programs on this machine hear it in any case.</summary>
    async Task Announce(IPAddress address)
    {
        using var sender = new UdpClient(new IPEndPoint(address, 0)) { EnableBroadcast = true };
        var text = Encoding.ASCII.GetBytes(address.ToString());
        var everybody = IPAddress.IsLoopback(address) ? IPAddress.Loopback : IPAddress.Broadcast;
        try
        {
            while (true)
            {
                try
                {
                    await sender.SendAsync(text, new IPEndPoint(everybody, announcementPort), end.Token);
                }
                catch (SocketException)
                {
                    // Nobody listens, or the network is away for the moment.
                }
                await Task.Delay(TimeSpan.FromSeconds(2), end.Token);
            }
        }
        catch (OperationCanceledException) { }
    }

    public void Dispose()
    {
        end.Cancel();
        listener.Dispose();
    }
}
