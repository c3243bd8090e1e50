using Engine;

namespace Venmora.Workspace;

/// <summary>Shows the designer's room creation in its upright or its wide form, as the window is.</summary>
public sealed class RoomCreatePanelScaler : Component
{
    public required SceneObject RoomCreateHorizontal { get; init; }
    public required SceneObject RoomCreateVertical { get; init; }

    /// <summary>The designer's canvas.</summary>
    public required Canvas Canvas { get; init; }

    bool Portrait => Object.World!.WindowSize is var size && size.Y > size.X;

    protected override void OnEnabled()
    {
        Object.Rect.SizeChanged += Follow;
        Follow();
    }

    protected override void OnDisabled()
    {
        Object.Rect.SizeChanged -= Follow;
        if (Object.World is not null) Canvas.Match = Portrait ? 0.8f : 0;
    }

    void Follow()
    {
        (RoomCreateVertical.Shown, RoomCreateHorizontal.Shown) = (Portrait, !Portrait);
        Canvas.Match = 0.5f;
    }
}
