using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// Takes steps back and does them again, by button and by keyboard. It is there with the room; the plan has a way back of its own.
/// </summary>
public sealed class HistoryTools : Component, IUpdate
{
    readonly ApplicationHistoryStack history;
    readonly Modes modes;
    readonly Button undo,
        redo;

    public HistoryTools(Workbench bench)
    {
        (history, modes) = (bench.History, bench.Modes);
        _ = new SceneObject("HistoryTools", this, new Row())
        {
            Children =
            {
                Ui.IconButton("UndoButton", "undo", "", history.Undo, shortcut: "Ctrl+Z").Says("Geri al", "Undo").Keep(out undo),
                Ui.IconButton("RedoButton", "redo", "", history.Redo, shortcut: "Ctrl+Y").Says("Yinele", "Redo").Keep(out redo),
            },
        }.Hidden();
        history.Changed += Follow;
        history.Tried += Follow;
        modes.Changed += Follow;
        Follow();
    }

    protected override void OnEnabled()
    {
        Translation.Changed += KeepOrder;
        KeepOrder();
    }

    protected override void OnDisabled() => Translation.Changed -= KeepOrder;

    /// <summary>Back is to the left in every language.</summary>
    void KeepOrder() => undo.Object.Index = Object.World!.Interface.Mirrored ? 1 : 0;

    bool Rests => modes.Current is { WithoutSteps: true };

    void Follow() => (undo.Interactable, redo.Interactable) = (history.CanUndo && !Rests, history.CanRedo && !Rests);

    void IUpdate.Update()
    {
        var input = Object.World!.Input;
        // What is in somebody's hand has no place yet.
        if (Rests || !input.Control || input.Typing || input.Touches.Count > 0 || Object.World.Interface.TakesEscape)
            return;
        // A slow frame brings both.
        if (input.Pressed(Key.Z) && !input.Shift)
            history.Undo();
        if (input.Pressed(Key.Y) || input.Pressed(Key.Z) && input.Shift)
            history.Redo();
    }
}
