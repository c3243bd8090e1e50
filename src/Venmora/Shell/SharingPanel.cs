/*
 * Puts up a dialog for the item that the device's sharing holds, and takes it down or replaces it
 * when another is announced. The component listens to the sharing's Changed event from its
 * creation to its end, and Show builds the dialog anew from the item it is given. An item with a
 * picture gets a dialog that saves it, any other one that copies the text and opens the link in
 * it. The buttons destroy nothing themselves: they call Close on the sharing, and it is Show that
 * removes the panel.
 */
using Engine;

namespace Venmora.Shell;

/// <summary>
/// Shows a text or a picture that is to be handed on, and copies or saves it. A desktop has no sheet of its own for that.
/// </summary>
public sealed class SharingPanel : Component
{
    /// <summary>
    /// Null where the device's sharing is of another type. The component then stays idle, as what
    /// follows tests for it.
    /// </summary>
    readonly PanelSharing? sharing = Device.Current.Sharing as PanelSharing;
    SceneObject? panel;

    protected override void OnCreated()
    {
        // The subscription below ends with this object, so a change of scene must not take the
        // object along.
        Object.World!.KeepAcrossScenes(Object);
        if (sharing is not null)
            sharing.Changed += Show;
    }

    protected override void OnDestroyed()
    {
        // The event would otherwise keep this component alive and go on calling Show on it after
        // its end.
        if (sharing is not null)
            sharing.Changed -= Show;
    }

    void Show(SharedItem? item)
    {
        // The old dialog goes before anything else is looked at, so two do not stand at once, and
        // a null item simply clears the screen.
        panel?.Destroy();
        panel = null;
        if (item is null || sharing is null)
            return;
        var ui = Object.World!.Interface;
        // The picture decides: an item that has both a picture and a text shows the picture alone.
        panel = item.Picture is { } picture ? PictureDialog(ui, sharing, picture) : LinkDialog(ui, sharing, item.Text);
        panel.Need<Dialog>().OutlivesScene = true;
    }

    static SceneObject LinkDialog(Interface ui, PanelSharing sharing, string shared)
    {
        // The limit of characters is set to the text's own length before the text goes in, so a
        // limit the field starts with cannot cut it.
        var text = Ui.Input("Text", height: Ui.Large).Keep(out TextInput field);
        (field.ReadOnly, field.MostCharacters, field.Text) = (true, shared.Length, shared);
        // Runs from the last "http" to the end, so words after the link would become part of it.
        // It is empty when there is none, and "HTTP" in capitals is not found.
        var link = LinkIn(shared);
        // Looks through the whole link and not just its ending, so "pdf" in a folder or a query
        // also gives the first wording.
        var what = link.Contains("pdf", StringComparison.OrdinalIgnoreCase)
            ? Texts.Of("PDF'i aç", "Open the PDF")
            : Texts.Of("Sayfayı aç", "Open the page");
        var open = Ui.Button("Open", what, icon: "external", clicked: () => WebView.Open(World.Current, link));
        // Without a link the button has nothing to open, so it is hidden and the text can still be
        // copied.
        open.Shown = link.Length > 0;
        return ui.Dialog(
            "SharingPanel",
            480,
            sharing.Close,
            Ui.Label("Title", Texts.Of("Bağlantıyı paylaşın", "Share this link"), new TextStyle(18, 26, 600)),
            Ui.Label(
                "Line",
                Texts.Of("Kopyalayıp bir mesaja yapıştırın.", "Copy it and paste it into a message."),
                colour: Palette.Ink2,
                lines: 0
            ),
            Ui.Gap(4),
            text,
            Ui.Gap(8),
            FormPanel.Buttons(
                Ui.Button("Close", Texts.Of("Kapat", "Close"), clicked: sharing.Close),
                open,
                Ui.Button("Copy", Texts.Of("Kopyala", "Copy"), ButtonKind.Primary, "copy", () =>
                {
                    // CopyText is given no text and takes what the sharing holds, so it comes
                    // before Close.
                    sharing.CopyText();
                    sharing.Close();
                    ui.Toast(Texts.Of("Kopyalandı", "Copied"));
                })
            )
        );
    }

    /// <summary>What is shared ends with its link. The offer's document is first read by the one who sends it.</summary>
    static string LinkIn(string text) => text.LastIndexOf("http", StringComparison.Ordinal) is >= 0 and var at ? text[at..].Trim() : "";

    static SceneObject PictureDialog(Interface ui, PanelSharing sharing, Texture picture) =>
        ui.Dialog(
            "SharingPanel",
            480,
            sharing.Close,
            Ui.Label("Title", Texts.Of("Resmi paylaşın", "Share this picture"), new TextStyle(18, 26, 600)),
            Ui.Label(
                "Line",
                Texts.Of("Kaydedin ve bir mesaja ekleyin.", "Save it and add it to a message."),
                colour: Palette.Ink2,
                lines: 0
            ),
            Ui.Gap(4),
            new SceneObject(
                "Picture",
                new Image
                {
                    Picture = picture,
                    Whole = true,
                    Radius = 8,
                }
            )
            {
                Rect =
                {
                    Height = 270,
                    MinHeight = 120,
                    Yields = true,
                },
            },
            Ui.Gap(8),
            FormPanel.Buttons(
                Ui.Button("Close", Texts.Of("Kapat", "Close"), clicked: sharing.Close),
                Ui.Button("Save", Texts.Of("Kaydet", "Save"), ButtonKind.Primary, "download", () =>
                {
                    var path = sharing.SavePicture("Venmora");
                    // Null means that nothing was saved. The dialog then stays open, so that the
                    // user can make room and press again.
                    if (path is null)
                    {
                        ui.Toast(
                            Texts.Of(
                                "Resim kaydedilemedi. Diskte yer olup olmadığına bakın.",
                                "The picture was not saved. See whether the disk has room."
                            ),
                            "warning",
                            error: true
                        );
                        return;
                    }
                    sharing.Close();
                    // Names the folder and leaves out the file, as the folder is what the user has
                    // to find.
                    ui.Toast(
                        Texts.Of($"Resim kaydedildi: {Path.GetDirectoryName(path)}", $"Picture saved in {Path.GetDirectoryName(path)}"),
                        "image"
                    );
                })
            )
        );
}
