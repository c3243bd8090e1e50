using System.Collections;
using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Covers the designer while it cannot be used, and says why.</summary>
public sealed class Veil : Component, IUpdate
{
    /// <summary>Seconds after which the user may go on without waiting.</summary>
    const double Patience = 8;

    /// <summary>Seconds that textures and light get once everything stands in its place.</summary>
    const double LongestFinish = 4;

    readonly Text message;
    readonly Image ground;
    readonly SceneObject close;
    double? leftAt;

    static readonly Colour seeThrough = Palette.Ground.WithOpacity(0.8f);

    public Veil(string name, string text = "")
    {
        close = Ui.Button("Close", "", clicked: () => GoOn?.Invoke()).Says("Beklemeden devam et", "Go on without waiting").Hidden();
        _ = new SceneObject(
            name,
            this,
            ground = new Image { Colour = seeThrough },
            new Column
            {
                Align = Align.Centre,
                Justify = Align.Centre,
                Spacing = 16,
            }
        )
        {
            Children =
            {
                new SceneObject("Ring", new Spinner()),
                Ui.Label("Message", text, align: TextAlign.Centre).Keep(out message),
                close,
            },
        }
            .Filling()
            .Hidden();
    }

    /// <summary>Ends a long wait; without it the user has to be patient.</summary>
    public Action? GoOn { get; set; }

    public bool IsUp => Object.Shown && leftAt is null;

    public void Show(string turkish, string english)
    {
        message.Content = Texts.Of(turkish, english);
        if (IsUp)
            return;
        (Object.Shown, Object.Rect.Opacity, ground.Colour, ground.Catches, leftAt) = (true, 1, seeThrough, true, null);
        if (GoOn is not null)
            Run(Offer());
    }

    /// <summary>The same for a room that is only being put up: nothing of it is seen before it is finished.</summary>
    public void Cover(string turkish, string english)
    {
        Show(turkish, english);
        ground.Colour = Palette.Ground;
        Object.World!.ViewCover = Object;
    }

    public void Hide()
    {
        close.Shown = false;
        if (!IsUp)
            return;
        leftAt = Object.World!.Clock.RealNow;
        // Whoever clicks while it fades away means what he sees behind it.
        ground.Catches = false;
        if (Object.World.ViewCover == Object)
            Object.World.ViewCover = null;
    }

    /// <summary>Waits for the room's textures and light: they would change all its colours before the user's eyes.</summary>
    public IEnumerator Finish()
    {
        var world = Object.World!;
        var since = world.Clock.RealNow;
        // Only the first drawing finds out what is missing.
        for (var frame = 0; frame < 2 || world.AwaitsBetterView && world.Clock.RealNow - since < LongestFinish; frame++)
            yield return null;
    }

    void IUpdate.Update()
    {
        if (leftAt is not { } since)
            return;
        var gone = (float)(Object.World!.Clock.RealNow - since) / Motion.Panel;
        Object.Rect.Opacity = 1 - Motion.Ease(gone);
        if (gone < 1)
            return;
        (Object.Shown, leftAt) = (false, null);
    }

    IEnumerator Offer()
    {
        yield return Wait.Seconds(Patience);
        close.Shown = true;
    }
}
