using Engine;
using Venmora.Shell;

namespace Venmora.Designer.Measure;

/// <summary>Above the cards of kitchen units: on which side of the kitchen the next one goes.</summary>
sealed class KitchenSide
{
    public KitchenSide(KitchenController kitchen)
    {
        Object = Ui.Segments(
                "placeObjectRightLeftButton",
                side =>
                {
                    if (side == 0 != kitchen.isPlaceRight)
                        kitchen.PlaceObjectRightLeft();
                },
                0,
                "Sola yerleştir",
                "Sağa yerleştir"
            )
            .Sized(grow: 1, height: Ui.Small);
        Object.Children[0].Says(583, "Sola yerleştir", "Place left");
        Object.Children[1].Says(582, "Sağa yerleştir", "Place right");
        foreach (var part in Object.Children)
            part.Sized(width: 10, grow: 1, height: 26);
        // Left stays left in languages that read the other way.
        Object.Rect.FixedDirection = true;
        kitchen.SideChanged += () => Object.Children[kitchen.isPlaceRight ? 0 : 1].Need<Toggle>().SetQuietly(true);
    }

    public SceneObject Object { get; }
}
