using System.Numerics;
using Engine;

namespace Venmora.Workspace;

/// <summary>
/// Places the side bar and gives every page the room that it leaves. The bar is a column, a narrow rail in small windows, and lies at
/// the lower edge of tall ones.
/// </summary>
sealed class WorkspaceLayout : Component
{
    const float BarWidth = 232, RailWidth = 64, BarHeight = 72;

    public required SceneObject Bar { get; init; }
    public required SceneObject[] Pages { get; init; }

    protected override void OnEnabled()
    {
        Object.World!.Interface.ShapeChanged += Arrange;
        Arrange();
    }

    protected override void OnDisabled()
    {
        if (Object.World is { } world) world.Interface.ShapeChanged -= Arrange;
    }

    void Arrange()
    {
        var shape = Object.World!.Interface.Shape;
        var tall = shape == WindowShape.Tall;
        var width = shape == WindowShape.Wide ? BarWidth : RailWidth;
        (Bar.Rect.AnchorMin, Bar.Rect.AnchorMax, Bar.Rect.Pivot) = (Vector2.Zero, tall ? Vector2.UnitX : Vector2.UnitY, Vector2.Zero);
        (Bar.Rect.Width, Bar.Rect.Height) = (tall ? null : width, tall ? BarHeight : null);
        foreach (var page in Pages) page.Rect.Fill(left: tall ? 0 : width, bottom: tall ? BarHeight : 0);
    }
}
