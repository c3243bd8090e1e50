using System.Net;
using System.Net.Sockets;
using System.Text;
using Engine;

namespace Venmora.Browsing;

/// <summary>Listens for a showroom's PC that tells the network its address.</summary>
public sealed class Broadcasting : Component, IUpdate
{
    UdpClient? receiver;
    string? receivedString;

    public int Port { get; set; } = 19784;

    protected override void OnCreated() => Object.World!.KeepAcrossScenes(Object);

    protected override void OnFirstFrame()
    {
        // Where there is no such PC, the firewall would only ask visitors about something that they don't know.
        if (ProjectManagement.projectInstance is { isProjectionSystemActive: true })
            StartReceivingIP();
    }

    public void StartReceivingIP()
    {
        if (receiver is not null)
            return;
        try
        {
            receiver = new UdpClient(Port);
            _ = Task.Run(() => Receive(receiver));
        }
        catch (SocketException error)
        {
            Log.Warning($"The projection's address is not listened for: {error.Message}");
        }
    }

    async Task Receive(UdpClient from)
    {
        while (true)
        {
            try
            {
                ReceiveData((await from.ReceiveAsync()).Buffer);
            }
            catch (ObjectDisposedException)
            {
                return;
            }
            // Another program's port may answer that it is closed, and a network that has gone says so again and again.
            catch (SocketException) when (receiver is not null)
            {
                await Task.Delay(1000);
            }
            catch (SocketException)
            {
                return;
            }
        }
    }

    /// <summary>Anybody in the network can send anything: only an address counts.</summary>
    public void ReceiveData(byte[] datagram)
    {
        var text = Encoding.ASCII.GetString(datagram);
        if (IPAddress.TryParse(text, out var address) && address.ToString() == text)
            Volatile.Write(ref receivedString, text);
    }

    // Each announcement counts once: the address that was found silent is not the PC's again until that says so.
    void IUpdate.Update()
    {
        if (
            receivedString is not null
            && Interlocked.Exchange(ref receivedString, null) is { } address
            && address != ProjectionAddress.Known
        )
            ProjectionAddress.Known = address;
    }

    protected override void OnDestroyed()
    {
        var closing = receiver;
        receiver = null;
        closing?.Dispose();
    }
}
