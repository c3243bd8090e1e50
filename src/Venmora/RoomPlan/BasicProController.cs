using System.Numerics;
using Engine;

namespace Venmora.RoomPlan;

/// <summary>
/// Knows the two ways of making a room: by a free plan, and by the sizes of a rectangle. Some tools stand elsewhere in each.
/// </summary>
public sealed partial class BasicProController : Component, ILateUpdate
{
    public required SceneObject roomCreatePanel { get; init; }
    public required SceneObject roomCreatePanel_Basic { get; init; }

    public List<(SceneObject Object, Vector2 BasicPosition, Vector2 ProPosition)> ObjectList { get; init; } = [];

    public void SetBasic()
    {
        foreach (var (item, basic, _) in ObjectList)
            item.Rect.Position = basic;
    }

    public void SetPro()
    {
        foreach (var (item, _, pro) in ObjectList)
            item.Rect.Position = pro;
    }

    // Whatever else has moved them in this frame: the panel needs its room.
    void ILateUpdate.LateUpdate()
    {
        if (roomCreatePanel_Basic.Shown)
            SetBasic();
    }
}
