/*
 * Passes what is asked for the selected product on to the objects that do it: leaning to Steps,
 * sizing to ByWheel, the info panel to ProductBar. SizeChangeMod is read from ByWheel each time,
 * so no second copy can differ.
 */
namespace Venmora.Designer;

/// <remarks>The selected product's sizes, steps and doors.</remarks>
public sealed partial class GUIScript
{
    public required ProductSteps Steps { get; init; }
    public required SizeByWheel ByWheel { get; init; }
    public required ProductMovements Movements { get; init; }
    public required ProductBar ProductBar { get; init; }

    /// <summary>Tilts by 15 degrees.</summary>
    public void ChangeObjectAxis() => Steps.Lean();

    public bool SizeChangeMod => ByWheel.On;
    public void SizeChangeModFunction(bool height) => ByWheel.Toggle(height);

    public void InfoPanelHandler(bool movement) => ProductBar.InfoPanelHandler(movement);
}
