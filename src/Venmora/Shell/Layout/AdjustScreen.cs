using Engine;

namespace Venmora.Shell;

/// <summary>Arranges a screen for the window's shape, and again whenever that changes.</summary>
public sealed class AdjustScreen : Component
{
    public required Action<WindowShape> Arrange { get; init; }

    /// <summary>Also whenever the element has become larger or smaller within the same shape.</summary>
    public bool BySize { get; init; }

    /// <summary>In less than this width, what stands side by side elsewhere gets a place of its own, as in tall windows.</summary>
    const float LeastBeside = 960;

    public static bool IsNarrow(Interface ui) => ui.Shape == WindowShape.Tall || ui.Size.X < LeastBeside;

    protected override void OnEnabled()
    {
        Object.World!.Interface.ShapeChanged += Follow;
        if (BySize)
            Object.Rect.SizeChanged += Follow;
        Follow();
    }

    protected override void OnDisabled()
    {
        if (Object.World is { } world)
            world.Interface.ShapeChanged -= Follow;
        Object.Rect.SizeChanged -= Follow;
    }

    void Follow() => Arrange(Object.World!.Interface.Shape);
}
