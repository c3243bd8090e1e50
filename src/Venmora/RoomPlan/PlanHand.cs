using System.Numerics;
using Engine;

namespace Venmora.RoomPlan;

/// <summary>What the pointer does on the plan: it draws while the plan is open, then it chooses and moves walls and corners.</summary>
public sealed class PlanHand(AppBuilder plan)
{
    const float CornerReach = 14,
        HandleReach = 22,
        WallReach = 11;

    (Wall Wall, bool Corner)? held;
    bool moving;

    /// <summary>The wall under a pointer that rests.</summary>
    public Wall? Hovered { get; private set; }

    public CursorShape? Cursor { get; private set; }

    bool Draws => plan.building && plan.DrawMode;

    public void OnPointer(PointerEvent happened)
    {
        if (happened.Button != MouseButton.Left)
            return;
        switch (happened.Kind)
        {
            case PointerKind.Press when Draws:
                plan.Press(plan.ToPlan(happened.Position));
                break;
            case PointerKind.Press:
                held = At(plan.ToPaper(happened.Position));
                plan.Chosen = held?.Wall;
                break;
            case PointerKind.DoubleClick when !Draws && plan.Chosen is not null:
                plan.AskForLength();
                break;
            case PointerKind.BeginDrag when held is { Corner: false } wall:
                plan.DragStart(wall.Wall);
                moving = true;
                break;
            case PointerKind.BeginDrag when held is not null:
                moving = true;
                break;
            case PointerKind.Drag when moving && held is { } item:
                // A corner is the end of the wall before it.
                if (item.Corner)
                    new Corner(plan, item.Wall).SetDraggedPosition(happened);
                else
                    plan.OnDrag(item.Wall, happened.Position.X, happened.Position.Y);
                break;
            case PointerKind.EndDrag when moving:
                plan.DragEnd();
                (moving, held) = (false, null);
                break;
            case PointerKind.Release:
                if (plan.currentWall is not null)
                    plan.Track(plan.ToPlan(happened.Position));
                plan.Release();
                held = null;
                break;
            default:
                return;
        }
        happened.Handled = true;
    }

    /// <summary>Lets the paper show what a press would do.</summary>
    internal bool Hover(Vector2? paper)
    {
        var found = paper is { } point && !Draws ? At(point) : null;
        Cursor =
            Draws ? CursorShape.Crosshair
            : found is null ? CursorShape.Arrow
            : found.Value.Corner ? CursorShape.Move
            : CursorShape.Hand;
        var wall = found?.Wall;
        if (wall == Hovered)
            return false;
        Hovered = wall;
        return true;
    }

    /// <summary>The wall at a place of the paper, or the wall that ends in the corner there.</summary>
    (Wall Wall, bool Corner)? At(Vector2 paper)
    {
        var view = plan.View;
        if (!plan.building)
        {
            if (plan.Chosen is { } chosen && Vector2.Distance(view.ToPaper((chosen.position + chosen.nextPoint) / 2), paper) < HandleReach)
                return (chosen, false);
            foreach (var wall in plan.Walls)
                if (Vector2.Distance(view.ToPaper(wall.nextPoint), paper) < CornerReach)
                    return (wall, true);
        }
        Wall? nearest = null;
        var least = WallReach;
        foreach (var wall in plan.Walls)
        {
            var distance = Distance(view.ToPaper(wall.position), view.ToPaper(wall.nextPoint), paper);
            if (distance < least)
                (nearest, least) = (wall, distance);
        }
        return nearest is null ? null : (nearest, false);
    }

    /// <summary>From a point to the nearest one of a straight line between two others.</summary>
    internal static float Distance(Vector2 from, Vector2 to, Vector2 point)
    {
        var along = to - from;
        var share = along == Vector2.Zero ? 0 : Math.Clamp(Vector2.Dot(point - from, along) / along.LengthSquared(), 0, 1);
        return Vector2.Distance(from + along * share, point);
    }
}
