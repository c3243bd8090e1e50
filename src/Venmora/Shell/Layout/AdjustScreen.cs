using Engine;

namespace Venmora.Shell;

/// <summary>Arranges a screen for the window's shape, and again whenever that changes.</summary>
public sealed class AdjustScreen : Component
{
    public required Action<WindowShape> Arrange { get; init; }

    protected override void OnEnabled()
    {
        Object.World!.Interface.ShapeChanged += Follow;
        Follow();
    }

    protected override void OnDisabled()
    {
        if (Object.World is { } world) world.Interface.ShapeChanged -= Follow;
    }

    void Follow() => Arrange(Object.World!.Interface.Shape);
}
