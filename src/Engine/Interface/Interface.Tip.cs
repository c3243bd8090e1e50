using System.Numerics;

namespace Engine;

/// <summary>A short explanation that appears when the pointer rests on an element.</summary>
public sealed class Tooltip : Component
{
    public string Text { get; set; } = "";

    /// <summary>The keys that do the same, shown beside the text.</summary>
    public string Shortcut { get; set; } = "";

    /// <summary>Why the control is grey. Said for as long as it is, also where its words leave nothing else to explain.</summary>
    public Func<string>? WhyOff { get; set; }

    internal string Shown =>
        WhyOff is not null && Object.Get<Control>() is { Interactable: false } ? WhyOff()
        : Enabled ? Text
        : "";

    /// <summary>What is shown, as an element of its own.</summary>
    public SceneObject Picture()
    {
        var tip = new SceneObject("Tip", new Image { Colour = Palette.Ink, Radius = 6 }, new Row { Padding = (10, 6), Spacing = 6 })
        {
            Children = { Ui.Label("Text", Shown, TextStyle.Small.Medium, Colour.White, lines: 0) },
        };
        if (Shortcut.Length > 0)
            tip.Children.Add(Ui.Label("Shortcut", Shortcut, TextStyle.Small, Palette.Shortcut));
        return tip;
    }
}

public sealed partial class Interface
{
    const double TipDelay = 0.5;
    const float WidestTip = 400;

    Tooltip? tipFor,
        tipUnderstood;
    double tipDue;
    SceneObject? tip;

    void TipFor(List<SceneObject> under)
    {
        Tooltip? found = null;
        for (var i = 0; i < under.Count && found is null; i++)
            if (under[i].Get<Tooltip>() is { Shown.Length: > 0 } tooltip)
                found = tooltip;
        if (found == tipFor || found == tipUnderstood && found is not null)
            return;
        HideTip();
        tipUnderstood = null;
        tipFor = found;
        tipDue = world.Clock.RealNow + TipDelay;
    }

    /// <summary>
    /// What was pressed needs no explanation any more, which would lie over what the press has opened. Only why a tool is grey is still to
    /// be read.
    /// </summary>
    void PressTip()
    {
        if (tipFor.Exists() && tipFor.Get<Control>() is not { Interactable: false })
            tipUnderstood = tipFor;
        HideTip();
    }

    void HideTip()
    {
        tip?.Destroy();
        tip = null;
        tipFor = null;
    }

    void UpdateTip()
    {
        if (tip is not null && (!tipFor.Exists() || !tipFor.Object.ShownInTree))
            HideTip();
        if (tipFor is null || tip is not null || world.Clock.RealNow < tipDue || pressed is not null)
            return;
        var (corner, size) = PlaceOf(tipFor.Object);
        tip = tipFor.Picture();
        var wide = Math.Min(tip.Rect.WantedWidth(), Math.Min(WidestTip, Size.X - 16));
        var high = tip.Rect.WantedHeight(wide);
        var x = Math.Clamp(corner.X + (size.X - wide) / 2, 8, Math.Max(8, Size.X - wide - 8));
        var y = corner.Y - 8 - high >= 4 ? corner.Y - 8 - high : corner.Y + size.Y + 8;
        if (StandsInColumn(tipFor.Object, corner, size))
        {
            x = corner.X + size.X / 2 < Size.X / 2 ? corner.X + size.X + 12 : corner.X - 12 - wide;
            y = corner.Y + (size.Y - high) / 2;
        }
        PutAt(tip, new Vector2(x, y), wide, high);
        Overlay.Children.Add(tip);
    }

    /// <summary>Above or below a small button of a column the explanation would cover the next button.</summary>
    bool StandsInColumn(SceneObject item, Vector2 corner, Vector2 size)
    {
        if (size.X > 80 || item.Parent is not { } parent)
            return false;
        foreach (var beside in parent.Children)
        {
            if (beside == item || !beside.Shown || !beside.HasRect)
                continue;
            var (at, extent) = PlaceOf(beside);
            if (at.X < corner.X + size.X && at.X + extent.X > corner.X && (at.Y >= corner.Y + size.Y || at.Y + extent.Y <= corner.Y))
                return true;
        }
        return false;
    }

    SceneObject? overlay;

    /// <summary>The uppermost canvas, kept across scenes: menus, messages and explanations lie here.</summary>
    public SceneObject Overlay
    {
        get
        {
            if (overlay.Exists())
                return overlay;
            overlay = world.Add(new SceneObject("Overlay", new Canvas { Layer = 1000 }));
            world.KeepAcrossScenes(overlay);
            return overlay;
        }
    }

    /// <param name="all">Also those that outlive their scene: the user himself has gone.</param>
    public void EndDialogs(bool all = false)
    {
        if (!overlay.Exists())
            return;
        foreach (var item in overlay.Children)
            if (item.Get<Dialog>() is { } dialog && (all || !dialog.OutlivesScene))
                item.Destroy();
    }
}
