using System.Numerics;
using Engine;

namespace Venmora.Designer;

/// <summary>Beside the plan, below it in a tall window. Its pages lie above each other.</summary>
static class SidePanel
{
    const float Width = 288;

    /// <summary>The side that panels take from the plan, or how high they are below it.</summary>
    public static (float Side, float Below) Room(WindowShape shape, float height) =>
        shape == WindowShape.Tall ? (0, MathF.Round(height * 0.36f)) : (Width, 0);

    public static SceneObject Make(string name, params ReadOnlySpan<SceneObject> pages)
    {
        var panel = new SceneObject(name, new Image { Colour = Palette.Surface, Catches = true }).With(pages);
        foreach (var page in pages)
            page.Rect.Fill(left: 1);
        var edge = new SceneObject("Edge", new Image { Colour = Palette.Line });
        edge.Rect.AnchorMin = Vector2.Zero;
        edge.Rect.AnchorMax = Vector2.UnitY;
        edge.Rect.Pivot = Vector2.Zero;
        edge.Rect.RelativeSize = new Vector2(1, 0);
        return panel.With(edge);
    }

    public static void Place(LayoutRect panel, float bar, float below)
    {
        var tall = below > 0;
        (panel.AnchorMin, panel.AnchorMax, panel.Pivot) = tall
            ? (Vector2.Zero, Vector2.UnitX, Vector2.Zero)
            : (Vector2.UnitX, Vector2.One, Vector2.UnitX);
        panel.RelativeSize = tall ? Vector2.Zero : new Vector2(0, -bar);
        (panel.Width, panel.Height) = (tall ? null : Width, tall ? below : null);
    }
}
