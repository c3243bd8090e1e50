using Engine;
using Venmora.RoomPlan;

namespace Venmora.Designer.Measure;

/// <summary>The tools for kitchen runs, and what is known of the room's floor.</summary>
public sealed partial class KitchenController : Component
{
    /// <summary>The floor's area in square metres; 0 until there is a room.</summary>
    public float odaMetrajValue { get; private set; }

    public Text? odaMetrajText { get; set; }

    public void ShowArea(float squareMetres)
    {
        odaMetrajValue = squareMetres;
        if (odaMetrajText.Exists())
            odaMetrajText.Content = AppBuilder.AreaText(squareMetres);
    }
}
