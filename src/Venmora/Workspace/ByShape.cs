using Engine;

namespace Venmora.Workspace;

/// <summary>Fits an element to wide, small and tall windows.</summary>
sealed class ByShape(Action<WindowShape> fit) : Component
{
    protected override void OnEnabled()
    {
        Object.World!.Interface.ShapeChanged += Fit;
        Fit();
    }

    protected override void OnDisabled()
    {
        if (Object.World is { } world) world.Interface.ShapeChanged -= Fit;
    }

    void Fit() => fit(Object.World!.Interface.Shape);

    /// <summary>The room that a page leaves at its sides.</summary>
    public static float Margin(WindowShape shape) => shape == WindowShape.Wide ? 32 : 24;
}
