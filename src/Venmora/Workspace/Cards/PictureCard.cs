using System.Numerics;
using Engine;

namespace Venmora.Workspace;

/// <summary>A card with a picture and some words below it. A selected card can be removed; one that is not can be opened.</summary>
public abstract class PictureCard : RecordCard
{
    SceneObject? open, remove;

    /// <summary>Whether the card can be selected, and removed then.</summary>
    public bool Selectable { get; init; } = true;

    /// <summary>Only the frame is made now: the contents follow when the card is first seen.</summary>
    protected SceneObject Frame(string name, int id)
    {
        var button = new Button { Kind = ButtonKind.Bare, Radius = 12 };
        button.Clicked += Choose;
        return new SceneObject(name, new Image { Colour = Palette.Surface, Radius = 12, Outline = Palette.Line, Clips = true }, button,
            new CardSelector { CardId = id }, this, new WhenSeen(Fill), new Column());
    }

    /// <summary>The card itself was clicked.</summary>
    protected abstract void Choose();

    protected abstract void Fill();

    /// <summary>Lays the card's controls over its picture. One that is opened by a button of its own needs none there.</summary>
    protected void AddControls(SceneObject picture, SceneObject? opener)
    {
        if (Selectable)
        {
            var mark = MakeMark();
            mark.Rect.Pin(0, 1, 12, -12);
            remove = new SceneObject("RemoveGround", new Image { Colour = Palette.Surface, Radius = 8 }, new Row()) { Children = { MakeRemove() } };
            remove.Rect.Pin(1, 1, -10, -10);
            picture.With(mark, remove);
        }
        if (opener is not null)
        {
            (opener.Rect.AnchorMin, opener.Rect.AnchorMax, opener.Rect.Pivot) = (Vector2.Zero, Vector2.UnitX, Vector2.Zero);
            (opener.Rect.Position, opener.Rect.RelativeSize) = (new Vector2(10, 10), new Vector2(-20, 0));
            picture.Children.Add(open = opener);
        }
        ShowState();
    }

    protected override void ShowState(bool active, bool selected)
    {
        var frame = Need<Image>();
        (frame.Outline, frame.OutlineWidth) = selected ? (Palette.Accent, 2) : (Palette.Line, 1);
        frame.Elevation = active && !selected ? 2 : 0;
        if (open is not null) open.Shown = active && !selected;
        if (remove is null) return;
        remove.Shown = selected;
        Selector.Checked!.Object.Shown = active || selected;
    }
}
