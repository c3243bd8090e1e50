using Engine;

namespace Venmora.Designer;

/// <summary>The keyboard's way to the selected product: Delete takes it away, the arrows move it by the typed step.</summary>
public sealed class ProductKeys(Workbench bench, TouchControl touch, ProductGroup group, ProductHand hand, ObjectFunctionalities operations)
    : Component,
        IUpdate
{
    void IUpdate.Update()
    {
        var (input, ui) = (Object.World!.Input, Object.World.Interface);
        if (
            !touch.IsObjectSelected
            || bench.Modes.Current is not null && !group.On
            || bench.ToolsRest
            || input.Typing
            || input.Touches.Count > 0
            || ui.TakesEscape
        )
            return;
        if (input.Pressed(Key.Delete) || input.Pressed(Key.Backspace))
            hand.DeleteObject();
        // A control that was reached by keyboard keeps its arrows.
        else if (ui.Focus is null || !ui.ShowsFocus)
        {
            if (input.Pressed(Key.Left))
                operations.Left();
            if (input.Pressed(Key.Right))
                operations.Right();
            if (input.Pressed(Key.Up))
                operations.Forward();
            if (input.Pressed(Key.Down))
                operations.Back();
        }
    }
}
