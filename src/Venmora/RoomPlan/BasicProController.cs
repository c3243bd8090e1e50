using Engine;

namespace Venmora.RoomPlan;

/// <summary>Knows the two ways of making a room: by a free plan, and by the sizes of a rectangle.</summary>
public sealed partial class BasicProController : Component
{
    public SceneObject roomCreatePanel { get; set; } = null!;
    public SceneObject roomCreatePanel_Basic { get; set; } = null!;
}
