/*
 * Runs the device's code scanner while this component is enabled and mirrors its state into a
 * small view with the camera picture, a moving line and buttons. The view is built once, in the
 * constructor, and hangs where the owner puts Frame. Enabling starts the scanner and then decides
 * whether the view is shown; each update lets the scanner look before its state is read; disabling
 * stops it.
 */
using Engine;

namespace Venmora.Shell;

/// <summary>
/// Looks for codes while its object is shown, and lets the user see what the camera sees. Without a camera there is nothing to see.
/// </summary>
public sealed class CodeCamera : Component, IUpdate
{
    /// <summary>Seconds that the line takes from one edge to the other.</summary>
    const double Sweep = 1.6;

    readonly Image picture = new()
    {
        Colour = Palette.Sunken,
        Radius = 12,
        Clips = true,
    };
    readonly SceneObject line,
        again,
        lamp;
    readonly Button torch;
    double opened;

    public CodeCamera(float height)
    {
        var hint = new SceneObject(
            "Hint",
            new Image { Colour = Palette.Surface.WithOpacity(0.95f), Radius = 16 },
            new Row { Padding = (14, 0) }
        )
        {
            Rect = { Height = 32 },
            Children =
            {
                Ui.Label("Text", "", TextStyle.Compact, Palette.Ink2).Says("Kodu kameraya gösterin", "Hold the code up to the camera"),
            },
        };
        hint.Rect.Pin(0.5f, 0, 0, 12);
        line = new SceneObject("ScanLine", new Image { Colour = Palette.Accent }) { Rect = { Height = 2 } };
        again = Ui.Button("ScanAgain", "", icon: "refresh", clicked: () => Scanner.ScanAgain(), height: Ui.Large)
            .Says("Yeniden okut", "Scan again")
            .Hidden();
        again.Rect.Pin(0.5f, 0.5f);
        var button = Ui.IconButton("Torch", "lamp", "", () => Scanner.Torch = !Scanner.Torch, Ui.Large)
            .Says("Işığı aç ya da kapat", "Light on or off")
            .Keep(out torch);
        lamp = new SceneObject("Lamp", new Image { Colour = Palette.Surface.WithOpacity(0.95f), Radius = 10 }, new Row())
        {
            Children = { button },
        }.Hidden();
        lamp.Rect.Pin(1, 1, -8, -8);
        Frame = new SceneObject("Camera", picture) { Rect = { Height = height }, Children = { line, hint, again, lamp } }.Hidden();
    }

    /// <summary>To be put where the picture shall be.</summary>
    public SceneObject Frame { get; }

    static ICodeScanner Scanner => Device.Current.Scanner;

    protected override void OnEnabled()
    {
        opened = Object.World!.Clock.RealNow;
        Scanner.Start();
        (Frame.Shown, lamp.Shown) = (Scanner.Active, Scanner.HasTorch);
    }

    protected override void OnDisabled() => Scanner.Stop();

    void IUpdate.Update()
    {
        // Start left the scanner inactive, or the frame was hidden since: no looking, and no work
        // on the picture.
        if (!Frame.Shown)
            return;
        Scanner.Look();
        if (Scanner.Picture is { } seen)
            (picture.Picture, picture.Colour) = (seen, Colour.White);
        (line.Shown, again.Shown) = (Scanner.Scanning, !Scanner.Scanning);
        torch.Active = Scanner.Torch;
        // Goes back and forth without a jump: the share is 1 at 0 s, 0.5 at 0.8 s, 0 at 1.6 s and
        // 1 again at 3.2 s.
        var share = (float)Math.Abs((Object.World!.Clock.RealNow - opened) / Sweep % 2 - 1);
        // The share becomes a height between 0.1 and 0.9 of the frame. Pin has to come first, as
        // the next statement keeps its Y and only spreads X.
        line.Rect.Pin(0.5f, 0.1f + 0.8f * share);
        (line.Rect.AnchorMin, line.Rect.AnchorMax) = (line.Rect.AnchorMin with { X = 0.1f }, line.Rect.AnchorMax with { X = 0.9f });
    }
}
