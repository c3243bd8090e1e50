using System.Collections;
using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Covers the designer while it cannot be used, and says why.</summary>
public sealed class Veil : Component
{
    /// <summary>Seconds after which the user may go on without waiting.</summary>
    const double Patience = 8;

    readonly Text message;
    readonly SceneObject close;

    public Veil(string name, string text = "")
    {
        close = Ui.Button("Close", "", clicked: () => GoOn?.Invoke()).Says("Beklemeden devam et", "Go on without waiting").Hidden();
        _ = new SceneObject(name, this, new Image { Colour = Palette.Ground.WithOpacity(0.8f), Catches = true },
            new Column { Align = Align.Centre, Justify = Align.Centre, Spacing = 16 })
        {
            Children = { new SceneObject("Ring", new Spinner()), Ui.Label("Message", text, align: TextAlign.Centre).Keep(out message), close }
        }.Filling().Hidden();
    }

    /// <summary>Ends a long wait; without it the user has to be patient.</summary>
    public Action? GoOn { get; set; }

    public void Show(string turkish, string english)
    {
        message.Content = Texts.Of(turkish, english);
        if (Object.Shown) return;
        Object.Shown = true;
        if (GoOn is not null) Run(Offer());
    }

    public void Hide() => (Object.Shown, close.Shown) = (false, false);

    IEnumerator Offer()
    {
        yield return Wait.Seconds(Patience);
        close.Shown = true;
    }
}
