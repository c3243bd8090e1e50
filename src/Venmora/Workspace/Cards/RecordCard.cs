using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>The card of a project, a room or a design, beside its <see cref="CardSelector"/>.</summary>
public abstract class RecordCard : Component
{
    public required PanelHandler Panels { get; init; }
    public CardSelector Selector => Need<CardSelector>();

    public abstract BaseDTO Record { get; }

    /// <summary>What the user knows the record by.</summary>
    public abstract string Title { get; }

    /// <summary>What the user is asked before these cards' records are removed.</summary>
    public abstract (string Title, string Text) AskRemoval(IReadOnlyList<RecordCard> cards);

    internal static string AskForOne(string title) => Texts.Of($"“{title}” silinsin mi?", $"Delete “{title}”?");

    /// <summary>The record is this device's: only the copy there can be removed.</summary>
    public bool Local { get; init; }

    /// <summary>What that means for the record.</summary>
    protected static string CopyGoes =>
        Texts.Of(
            "Bu cihazdaki kopya silinir, sunucudaki kalır. Sunucuya kaydedilmemiş olanlar kaybolur.",
            "The copy on this device goes, what the server has stays. Work that was never saved there is lost."
        );

    /// <summary>Removes the copy; false where its files cannot be written.</summary>
    public abstract bool RemoveCopy();

    /// <summary>What the server is asked for to remove the record, each only when it has done the one before.</summary>
    public abstract IEnumerable<HttpRequest> RemovalRequests();

    /// <summary>Why the user can't delete the record; nothing when he can.</summary>
    public virtual string? KeptBecause => null;

    /// <summary>Why the server may refuse to remove the record.</summary>
    public virtual string RefusalText => Texts.Of("Silinemedi.", "It could not be deleted.");

    /// <summary>The record is gone, and the card with it.</summary>
    public abstract void Removed();

    /// <summary>The box that selects the card, on ground that belongs to it: who misses it by a little does not open the card.</summary>
    protected SceneObject MakeMark()
    {
        var mark = Ui.Toggle("Checked", ToggleKind.Checkbox, "");
        Selector.Checked = mark.Need<Toggle>();
        Selector.Checked.Changed += on => Selector.IsCardSelected = on;
        mark.Rect.Pin(0.5f, 0.5f);
        return new SceneObject("CheckedGround", new Image { Colour = Colour.Clear, Catches = true }, new LabelFor { Control = mark })
        {
            Rect = { Width = 42, Height = 42 },
            Children = { mark },
        };
    }

    protected SceneObject MakeRemove() =>
        Ui.IconButton("Remove", "trash", "", () => Panels.AskAndRemove([this]), Ui.Small).Says("Sil", "Delete");
}
