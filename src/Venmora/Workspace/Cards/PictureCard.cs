using System.Numerics;
using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>A card with a picture and some words below it. A selected card can be removed; one that is not can be opened.</summary>
public abstract class PictureCard : RecordCard
{
    SceneObject? controls,
        open,
        remove;

    /// <summary>Whether the card can be selected, and removed then.</summary>
    public bool Selectable { get; init; } = true;

    /// <summary>Selected cards tell what their records come to, also of those that the user can't remove.</summary>
    protected virtual bool HasPrice => false;

    /// <summary>Only the frame is made now: the contents follow when the card is first seen.</summary>
    protected SceneObject Frame(string name, int id)
    {
        var frame = new Card();
        frame.Clicked += Choose;
        return new SceneObject(name, frame, new CardSelector { CardId = id }, this, new WhenSeen(Fill), new Column());
    }

    /// <summary>The card itself was clicked.</summary>
    protected abstract void Choose();

    protected abstract void Fill();

    protected override void OnCreated()
    {
        Selector.Changed += ShowSelection;
        ShowSelection();
    }

    /// <summary>Lays the card's controls over its picture. One that is opened by a button of its own needs none there.</summary>
    protected void AddControls(SceneObject picture, SceneObject? opener)
    {
        controls = new SceneObject("Controls");
        controls.Rect.Fill();
        picture.Children.Add(controls);
        var kept = KeptBecause;
        if (Selectable && (kept is null || HasPrice))
        {
            var mark = MakeMark();
            mark.Rect.Pin(0, 1);
            controls.Children.Add(mark);
        }
        if (Selectable && kept is { } reason)
        {
            var why = new SceneObject("KeptGround", new Image { Colour = Palette.Surface, Radius = 8 }, new Row())
            {
                Children = { Ui.IconButton("Kept", "info", reason, () => Object.World!.Interface.Toast(reason, "info"), Ui.Small) },
            };
            why.Rect.Pin(1, 1, -10, -10);
            controls.Children.Add(why);
        }
        else if (Selectable)
        {
            remove = new SceneObject("RemoveGround", new Image { Colour = Palette.Surface, Radius = 8 }, new Row())
            {
                Children = { MakeRemove() },
            };
            remove.Rect.Pin(1, 1, -10, -10);
            controls.Children.Add(remove);
        }
        if (opener is not null)
        {
            (opener.Rect.AnchorMin, opener.Rect.AnchorMax, opener.Rect.Pivot) = (Vector2.Zero, Vector2.UnitX, Vector2.Zero);
            (opener.Rect.Position, opener.Rect.RelativeSize) = (new Vector2(10, 10), new Vector2(-20, 0));
            controls.Children.Add(open = opener);
        }
        ShowSelection();
    }

    void ShowSelection()
    {
        var selected = Selector.IsCardSelected;
        var frame = Need<Card>();
        frame.Selected = selected;
        if (controls is null)
            return;
        // The controls come and go with the pointer, but a selected card says so all the time.
        frame.Actions = selected ? null : controls;
        controls.Shown = selected;
        if (open is not null)
            open.Shown = !selected;
        if (remove is not null)
            remove.Shown = selected;
    }
}
