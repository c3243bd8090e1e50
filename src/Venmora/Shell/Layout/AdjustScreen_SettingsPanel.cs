using Engine;

namespace Venmora.Shell;

/// <summary>Shows one of two panels, for wide windows and for tall ones. Nothing opens by itself: only what is open changes its place.</summary>
public sealed class AdjustScreen_SettingsPanel : Component
{
    public required SceneObject LandscapePanel { get; init; }
    public required SceneObject PortraitPanel { get; init; }

    public bool Landscape { get; private set; }

    protected override void OnEnabled()
    {
        Object.World!.Interface.ShapeChanged += Follow;
        Follow();
    }

    protected override void OnDisabled()
    {
        if (Object.World is { } world) world.Interface.ShapeChanged -= Follow;
    }

    void Follow()
    {
        Landscape = Object.World!.Interface.Shape != WindowShape.Tall;
        var (from, to) = Landscape ? (PortraitPanel, LandscapePanel) : (LandscapePanel, PortraitPanel);
        if (from.Shown) (from.Shown, to.Shown) = (false, true);
    }
}
