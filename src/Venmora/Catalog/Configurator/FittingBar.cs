/*
 * Shows a small bar for the selected part while Fittings.IsOpen accepts it. A new selection runs
 * Follow, which shows or hides the bar and clears old errors. Typed and stepped heights go through
 * GroundHeightMode, whose answer Tell displays: null for success, otherwise the text of the
 * refusal. Between these, LateUpdate keeps name and height up to date.
 */
using Engine;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Catalog;

/// <summary>The part that was touched on the stage: its name, and for a fitting the height at which it hangs.</summary>
sealed class FittingBar : Component, ILateUpdate
{
    readonly TouchControl touch;
    readonly ObjectFunctionalities operations;
    readonly SizeField height;
    readonly Text name,
        problem;

    public FittingBar(TouchControl touch, ObjectFunctionalities operations, Action delete)
    {
        (this.touch, this.operations) = (touch, operations);
        height = new SizeField(
            "AksesuarYerdenYukseklik",
            Ui.Label("Label", "", TextStyle.Compact, Palette.Ink3).Says("Yerden", "Above the floor"),
            typed => Tell(operations.GroundHeightMode(typed)),
            Count
        );
        // Typing again takes back the refusal of the last entry.
        height.Input.Changed += _ => Tell(null);
        _ = new SceneObject(
            "FittingBar",
            this,
            new Image
            {
                Colour = Palette.Surface,
                Radius = 12,
                Elevation = 2,
                Catches = true,
            },
            new Column { Padding = (12, 6), Spacing = 4 }
        )
        {
            Children =
            {
                new SceneObject("Line", new Row { Spacing = 12 })
                {
                    Children =
                    {
                        Ui.Label("AksesuarAdi", "", TextStyle.Body.Medium).Keep(out name),
                        height.Object,
                        Ui.IconButton("Delete", "trash", "", delete, Ui.Small).Says("Sil", "Delete"),
                    },
                },
                Ui.Label("Problem", "", TextStyle.Small, Palette.Danger, lines: 0).Keep(out problem).Hidden(),
            },
        }.Hidden();
        name.Object.Rect.MaxWidth = 200;
        touch.Changed += Follow;
    }

    /// <summary>
    /// One step is 5: from 80, direction 1 asks for 85 and -1 for 75. The invariant culture keeps
    /// the number's text independent of the user's language.
    /// </summary>
    void Count(int direction) =>
        Tell(
            operations.GroundHeightMode(
                (operations.ValueOf("H1") + direction * 5).ToString(System.Globalization.CultureInfo.InvariantCulture)
            )
        );

    void Tell(string? refused)
    {
        height.Input.Wrong = refused is not null;
        problem.Content = refused ?? "";
        problem.Object.Shown = refused is not null;
        Show();
    }

    void Follow()
    {
        // No selection, or a part that is gone, hides the bar as well.
        Object.Shown = touch.selectedObject.OrNone() is { } part && Fittings.IsOpen(part);
        if (Object.Shown)
            Tell(null);
    }

    void Show()
    {
        if (touch.selectedObject.OrNone() is not { } part)
            return;
        name.Content = PartsPanel.NameOf(part);
        // A part without TBDragToMove, or with another layer, shows its name but no height.
        height.Object.Shown = part.Get<TBDragToMove>() is { catHandTargetObjectLayer: "1" };
        height.Show(operations.ValueOf("H1"), true, true);
    }

    void ILateUpdate.LateUpdate()
    {
        // After a refusal the field is left alone, so that this refresh does not replace the entry
        // that the message is about. Otherwise the height follows a part that is being moved.
        if (!height.Input.Wrong)
            Show();
    }
}
