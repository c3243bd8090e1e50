using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Covers the designer while it cannot be used, and says why.</summary>
public sealed class Veil : Component
{
    readonly Text message;

    public Veil(string name, string text = "")
    {
        _ = new SceneObject(name, this, new Image { Colour = Palette.Ground.WithOpacity(0.8f), Catches = true },
            new Column { Align = Align.Centre, Justify = Align.Centre, Spacing = 16 })
        {
            Children = { new SceneObject("Ring", new Spinner()), Ui.Label("Message", text, align: TextAlign.Centre).Keep(out message) }
        }.Filling().Hidden();
    }

    public void Show(string turkish, string english) => (message.Content, Object.Shown) = (Texts.Of(turkish, english), true);
    public void Hide() => Object.Shown = false;
}
