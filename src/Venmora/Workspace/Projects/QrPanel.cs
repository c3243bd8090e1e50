/*
 * Builds the form that opens a project by its code, with a camera frame, a text field, a hidden
 * message line and buttons. The typed code and the chosen picture both go to one
 * ProjectCodeReader, which holds the field and the message text. Closing goes through the panel
 * handler, from the form itself and from its cancel button alike.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>
/// "QRCodeCanvas": opens the project whose code is on a paper. Without a camera the code is typed, or read from a picture of it.
/// </summary>
static class QrPanel
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        var panels = parts.Panels;
        var field = Ui.Input("Code", icon: "qr").Says("VN-00012", "VN-00012").Keep(out TextInput code);
        var message = Ui.Label("Message", "", TextStyle.Compact, Palette.Danger, lines: 0).Keep(out Text text).Hidden();
        // Made before the form because the buttons below bind to its methods.
        var reader = new ProjectCodeReader
        {
            Panels = panels,
            Code = code,
            Message = text,
        };
        var camera = new CodeCamera(height: 209);
        panels.QRCodeCanvas = FormPanel.Make(
            "QRCodeCanvas",
            420,
            panels.CloseQrCodePanel,
            Ui.Label("Title", "", TextStyle.Title).Says("Kodla proje aç", "Open a project by its code"),
            Ui.Label("Line", "", colour: Palette.Ink2, lines: 0)
                .Says("Kodu yazın ya da QR kodunun resmini seçin.", "Type the code, or choose a picture of the QR code."),
            camera.Frame,
            field,
            message,
            Ui.Row(
                "Buttons",
                8,
                Ui.Button("Picture", "", ButtonKind.Quiet, "image", reader.ChoosePicture).Says("Resim seç", "Choose a picture"),
                Ui.Space(),
                Ui.Button("Close", "", clicked: panels.CloseQrCodePanel).Says("Vazgeç", "Cancel"),
                Ui.Button("Open", "", ButtonKind.Primary, clicked: reader.TakeTyped).Says("Aç", "Open")
            )
        );
        // Reader and camera are components, so they can join the canvas only now that it exists.
        // The camera's frame is already among the form's children.
        panels.QRCodeCanvas.Add(reader);
        panels.QRCodeCanvas.Add(camera);
        return panels.QRCodeCanvas;
    }
}
