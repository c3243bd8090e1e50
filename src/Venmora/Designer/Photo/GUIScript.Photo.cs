using Engine;

namespace Venmora.Designer;

/// <remarks>The photo behind the room, by the names under which other tools know it.</remarks>
public sealed partial class GUIScript
{
    public required PhotoBackground Photo { get; init; }
    public required PhotoBar PhotoBar { get; init; }
    public required Photos.Painter SketchPainter { get; init; }

    public required SceneObject CameraPreview { get; init; }
}
