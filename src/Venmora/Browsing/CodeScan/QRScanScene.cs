/*
 * Builds the page on which a code is scanned, typed or read from a picture. All three ways end in
 * the same QRDecodeTest, which sits on the panel and decides what the code opens; this class only
 * makes the controls and ties them to it. The text field and the hidden product button are handed
 * to that component, which writes into the first and shows the second.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>"QRScanScene": a code is held up to the camera here, typed, or read from a picture.</summary>
static class QRScanScene
{
    /// <summary>
    /// An iterator: nothing is built before the result is walked, and each walk builds a new page.
    /// </summary>
    public static IEnumerable<SceneObject> Make()
    {
        var input = Ui.Input("Code", icon: "qr", height: Ui.Large).Keep(out TextInput code);
        (code.MostCharacters, input.Rect.Width) = (3000, 420);
        // The button needs the component for its click, and the component needs the button when it
        // is made. The variable is therefore declared first and filled two lines below; the lambda
        // reads it only at the click.
        QRDecodeTest? test = null;
        var product = Ui.Button("ProductWay", " ", icon: "swatches", clicked: () => test!.OpenProduct(), height: Ui.Large).Hidden();
        test = new QRDecodeTest { UiText = code.Mendable(), ProductWay = product };
        // The button belongs to the code that came last, so it goes as soon as the text is edited.
        code.Changed += _ => product.Shown = false;
        var field = Ui.Field(" ", input);
        field.Children[0].Says("Kod", "Code");
        // 236 is also the upper limit further down, where the frame gets the height of the window
        // less 400, held between 80 and 236. A window 600 high gives 200.
        var camera = new CodeCamera(height: 236);
        var panel = new SceneObject(
            "QRTest",
            test,
            test.networkManager,
            camera,
            new InputForm(),
            new TakesFocus(),
            new Column { Spacing = 20 },
            new ClosesOnEscape { Close = test.BackToMainScene }
        )
        {
            Rect = { Width = 420 },
            Children =
            {
                Ui.Column(
                    "Words",
                    8,
                    Ui.Label("Title", "", TextStyle.Headline).Says("Kod okut", "Scan a code"),
                    Ui.Label("Line", "", TextStyle.Large, Palette.Ink2, lines: 0)
                        .Says(
                            "Showroom'daki kodu yazın ya da QR kodunun resmini seçin.",
                            "Type the code from the showroom, or choose a picture of its QR code."
                        )
                ),
                camera.Frame,
                field,
                product,
                Ui.Row(
                    "Ways",
                    12,
                    Ui.Button("Picture", "", icon: "image", clicked: test.ChoosePicture, height: Ui.Large)
                        .Says("Resimden oku", "Read a picture")
                        .Sized(grow: 1),
                    Ui.Button("Open", "", ButtonKind.Primary, clicked: test.TakeTyped, height: Ui.Large).Says("Aç", "Open").Sized(grow: 1)
                ),
            },
        };
        var page = new SceneObject("Page", new ScrollView())
        {
            Children = { new SceneObject("Content", new Middle { Padding = 24 }) { Children = { panel } } },
        };
        // In a low window the field for the code is seen as well.
        page.Add(
            new AdjustScreen
            {
                BySize = true,
                Arrange = _ => camera.Frame.Rect.Height = Math.Clamp(World.Current.Interface.Size.Y - 400, 80, 236),
            }
        );
        yield return new SceneObject("Canvas", new Canvas(), new Image { Colour = Palette.Page })
        {
            Children = { Header.Above("QRPanel", page) },
        };
    }
}
