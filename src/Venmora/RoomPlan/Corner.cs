using Engine;

namespace Venmora.RoomPlan;

/// <summary>A corner of the plan that the pointer moves.</summary>
/// <param name="canv">The wall that ends there.</param>
public readonly record struct Corner(AppBuilder plan, Wall canv)
{
    public void SetDraggedPosition(PointerEvent data) => plan.MoveCorner(canv, plan.ToPlan(data.Position));
}
