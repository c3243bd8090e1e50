/*
 * Shows a dialog as soon as it is constructed, with the last address filled in. Take checks what
 * was typed and hands it to the callback from the constructor, but leaves the dialog open. The
 * owner then ends it with Close, or calls Refuse to show a reason and allow another try.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>Asks where the showroom's PC is.</summary>
sealed class AddressPanel
{
    readonly TextInput address;
    readonly SceneObject panel,
        connect;
    readonly Action<string> wanted;

    public AddressPanel(Interface ui, Action<string> wanted)
    {
        this.wanted = wanted;
        var input = Ui.Input("ServerIP", "192.168.0.10", height: Ui.Large).Keep(out address);
        (address.MostCharacters, address.Text) = (253, ProjectionAddress.Last);
        address.Mendable();
        connect = Ui.Button("Connect", Texts.Of("Bağlan", "Connect"), ButtonKind.Primary, "cast", Take);
        panel = ui.Dialog(
            "EnterIPAddressPanel",
            440,
            Close,
            Ui.Label("Title", Texts.Of("Projeksiyona bağlanın", "Connect to the projector"), new TextStyle(18, 26, 600)),
            Ui.Label(
                "Line",
                Texts.Of("Adres, showroom'daki bilgisayarın ekranında yazar.", "Its address is on the screen of the showroom's PC."),
                colour: Palette.Ink2,
                lines: 0
            ),
            Ui.Gap(4),
            Ui.Field(Texts.Of("Adres", "Address"), input),
            Ui.Gap(8),
            FormPanel.Buttons(Ui.Button("Cancel", Texts.Of("Vazgeç", "Cancel"), ButtonKind.Quiet, clicked: Close), connect)
        );
        panel.Add(new InputForm());
        ui.Focus = input;
    }

    public bool IsOpen => panel.Exists();

    public void Close() => panel.Destroy();

    public void Take()
    {
        var typed = address.Text.Trim();
        // Checks the form only, not whether anything answers there. Host names pass as well as IP
        // addresses; an empty text or one with a space inside, such as "my pc", is refused.
        if (Uri.CheckHostName(typed) == UriHostNameType.Unknown)
            Refuse(Texts.Of("192.168.0.10 gibi bir adres yazın.", "Enter an address such as 192.168.0.10."));
        else
        {
            // Switched off before the callback runs, so that a Refuse from within it can switch
            // the button on again. In the reverse order the button would stay off.
            connect.Need<Button>().Interactable = false;
            wanted(typed);
        }
    }

    /// <summary>
    /// Serves both a malformed address, found in Take, and an owner who could not use a well-formed
    /// one. In the second case the button is off and has to come back.
    /// </summary>
    public void Refuse(string why)
    {
        connect.Need<Button>().Interactable = true;
        address.Refuse(why);
    }
}
