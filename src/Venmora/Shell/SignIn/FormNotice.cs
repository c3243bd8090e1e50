using Engine;

namespace Venmora.Shell;

/// <summary>Says above a form how its last use ended, where that has nothing to do with a single field.</summary>
public sealed class FormNotice : Component
{
    public static SceneObject Make(out FormNotice notice) =>
        new SceneObject(
            "Notice",
            notice = new FormNotice(),
            new Image { Radius = 8 },
            new Row
            {
                Padding = 12,
                Spacing = 10,
                Align = Align.Start,
            }
        )
        {
            Children = { Ui.Icon("check", 20), Ui.Label("Text", "", lines: 0).Sized(grow: 1) },
        }.Hidden();

    /// <summary>It says that the server cannot be reached.</summary>
    public bool LacksServer { get; private set; }

    public void Say(string text, bool error = false)
    {
        if (error)
            Object.World?.Stay();
        LacksServer = text == SignInForm.NoServer;
        var ink = error ? Palette.Danger : Palette.Accent;
        Need<Image>().Colour = error ? Palette.DangerTint : Palette.AccentTint;
        var (icon, label) = (Object.Child("Icon")!.Need<Icon>(), Object.Child("Text")!.Need<Text>());
        (icon.Name, icon.Colour, label.Content, label.Colour) = (error ? "warning" : "check", ink, text, ink);
        Object.Shown = text.Length > 0;
    }

    public void Close() => (Object.Shown, LacksServer) = (false, false);
}
