/*
 * Sends the codes of products over TCP to a showroom's PC and tells the visitor how the link
 * stands. Show decides from the stored address and the state of the link whether to ask for an
 * address, send at once or connect first. The NetworkClient works in the background and only
 * queues notices; Update takes them on the main loop, so the handlers there may touch the
 * interface. ProjectionAddress.Known and the manager's isConnectedToProjection carry the state
 * between calls and have to change together when a link is lost.
 */
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>The link to a showroom's PC that shows products on the wall: it is told their codes.</summary>
public class MyNetworkManager : Component, IUpdate
{
    /// <summary>The kind of message that carries a product's code.</summary>
    public static class MyMsgType
    {
        /// <summary>
        /// Shares its field with NetworkMessage.Connect (32) and Disconnect (33), so it has to
        /// differ from both. Update drops whatever reaches the server with another kind.
        /// </summary>
        public const ushort ID = 815;
    }

    public sealed record MyDataMsg(string message);

    NetworkClient? myClient;
    NetworkServer? server;
    AddressPanel? panel;
    /// <summary>
    /// Belongs to the current client: false for the local one, whose end then changes neither the
    /// address nor the screen.
    /// </summary>
    bool tellsEnd;

    /// <summary>What is to be seen as soon as the connection stands.</summary>
    public required Func<string> ProductCode { get; init; }

    public int Port { get; set; } = 4444;

    static ProjectManagement? Manager => ProjectManagement.projectInstance;

    /// <summary>Shows a product. The first time this connects, and where the PC is unknown it asks for that.</summary>
    public void Show(string productCode)
    {
        // An attempt at the same address that still runs is left alone, so repeated presses don't
        // restart it. The code is not kept for later: OnConnected asks ProductCode again.
        if (ProjectionAddress.Known is not { Length: > 0 } address)
            OpenAddressPanel();
        else if (Manager is { isConnectedToProjection: true })
            SendMyDataMessage(productCode);
        else if (myClient is not { IsTrying: true } trying || trying.Address != address)
            SetupClient(address);
    }

    void OpenAddressPanel()
    {
        if (panel is not { IsOpen: true })
            panel = new AddressPanel(Object.World!.Interface, SetupClient);
    }

    public void SetupClient(string ServerIPAddress)
    {
        Connect(ServerIPAddress, tellsEnd: true);
        Warn("Projeksiyona bağlanılıyor…", "Connecting to the projector…");
    }

    /// <summary>Connects to a server in this program.</summary>
    public void SetupLocalClient() => Connect("127.0.0.1", tellsEnd: false);

    void Connect(string address, bool tellsEnd)
    {
        // The old client's queue goes with it, so its notice of the end is not taken for the new
        // one's.
        myClient?.Dispose();
        myClient = new NetworkClient(address, Port);
        this.tellsEnd = tellsEnd;
    }

    void IUpdate.Update()
    {
        // The client is read anew in each round because a handler may replace it or set it to
        // null.
        while (myClient is { } client && client.TryTake(out var notice))
        {
            if (notice.Kind == NetworkMessage.Connect)
                OnConnected();
            else if (tellsEnd)
                OnDisconnected();
        }
        while (server is not null && server.Received.TryDequeue(out var message))
            if (message.Kind == MyMsgType.ID)
                OnRecievingData(new MyDataMsg(message.Text));
        FollowKeys();
    }

    /// <summary>
    /// Runs at the end of each Update, after the notices.
    /// </summary>
    private protected virtual void FollowKeys() { }

    void OnConnected()
    {
        // A typed address is stored only here, once the PC has greeted, so a wrong one is not
        // remembered.
        if (ProjectionAddress.Known.Length == 0)
            ProjectionAddress.Known = myClient!.Address;
        Manager?.isConnectedToProjection = true;
        if (panel is { IsOpen: true })
            panel.Close();
        Warn("Projeksiyon ile Bağlantı Sağlandı!", "Projection Connection Success!");
        if (ProductCode() is { Length: > 0 } code)
            SendMyDataMessage(code);
    }

    void OnDisconnected()
    {
        // An open panel means that an address is being tried: the refusal appears there and the
        // stored address stays. Without a panel the address is forgotten, and the next Show asks
        // for one.
        if (panel is not { IsOpen: true })
        {
            Forget();
            return;
        }
        Manager?.isConnectedToProjection = false;
        panel.Refuse(Texts.Of("Bu adreste bir projeksiyon yanıt vermiyor.", "No projector answers at this address."));
    }

    /// <summary>The PC has to be found anew.</summary>
    private protected void Forget()
    {
        ProjectionAddress.Known = "";
        Manager?.isConnectedToProjection = false;
        Warn("Bağlantı Kesildi!", "Lost Connection!", "warning");
    }

    public void SendMyDataMessage(string productCode)
    {
        if (myClient is not { isConnected: true })
        {
            // Its notice of the end would say the same again.
            myClient?.Dispose();
            myClient = null;
            Forget();
            return;
        }
        // Not awaited: Send catches its own socket errors, and a broken link arrives as a notice
        // in Update.
        _ = myClient.Send(new NetworkMessage(MyMsgType.ID, new MyDataMsg(productCode).message));
        Warn("Veri Gönderme Başarılı!", "Sending Data Success!");
    }

    void Warn(string turkish, string english, string icon = "cast") =>
        Object.World!.Interface.Toast(Texts.Of(turkish, english), icon, error: icon == "warning");

    /// <summary>Takes the place of the showroom's PC.</summary>
    public void SetupServer()
    {
        try
        {
            // A running server is kept. If the port is taken the field stays null, so a later call
            // tries again.
            server ??= new NetworkServer(Port);
        }
        catch (SocketException error)
        {
            Log.Warning($"Nobody can connect: {error.Message}");
        }
    }

    void OnRecievingData(MyDataMsg received) => Log.Info($"message: {received.message}");

    /// <summary>This machine's address in its network; empty without one.</summary>
    public string LocalIPAddress()
    {
        var found = "";
        foreach (
            var card in NetworkInterface
                .GetAllNetworkInterfaces()
                .Where(card => card.NetworkInterfaceType is NetworkInterfaceType.Wireless80211 or NetworkInterfaceType.Ethernet)
        )
        {
            Log.Info(card.Name);
            // A later card with an IPv4 address replaces an earlier one; a card without any keeps
            // what was found before.
            found = card.GetIPProperties()
                .UnicastAddresses.FirstOrDefault(own => own.Address.AddressFamily == AddressFamily.InterNetwork)
                ?.Address.ToString()
                ?? found;
        }
        return found;
    }

    protected override void OnDestroyed()
    {
        Manager?.isConnectedToProjection = false;
        myClient?.Dispose();
        server?.Dispose();
    }
}

/// <summary>The same where codes are scanned.</summary>
public sealed class MyNetworkManager_QR : MyNetworkManager
{
    private protected override void FollowKeys()
    {
        var input = Object.World!.Input;
        // Without the check for typing, a 0 in a text field would drop the address.
        if (input.Pressed(Key.D0) && !input.Typing)
            Forget();
    }
}
