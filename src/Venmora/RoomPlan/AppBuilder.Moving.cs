using System.Numerics;
using Engine;

namespace Venmora.RoomPlan;

public sealed partial class AppBuilder
{
    /// <summary>Brings the two walls that meet at this one's end in line with it.</summary>
    public void CornerMove(Wall ww)
    {
        if (!Walls.Contains(ww))
            return;
        Join(ww);
        if (!building)
            generate();
        Change();
    }

    void Join(Wall ww)
    {
        ww.ToThePlace(ww.nextPoint, perpendicular: false);
        if (After(ww) is { } next)
            next.ToThePlace(next.nextPoint, perpendicular: false);
    }

    /// <summary>
    /// Moves a wall's end to where its new length takes it. While right angles are wanted, the next wall keeps its own and moves along.
    /// </summary>
    internal void MoveEnd(Wall ww, Vector2 to)
    {
        var by = to - ww.nextPoint;
        var next = After(ww);
        ww.Shift(by);
        if (PerpendicularMode && next is not null && next != ww && next.IsSquareTo(ww))
        {
            next.Shift(by);
            Join(next);
        }
        CornerMove(ww);
    }

    /// <summary>The wall that is being moved across itself.</summary>
    public Wall? Dragged { get; private set; }

    public void DragStart(Wall? ww)
    {
        // While the plan is open, a press continues it, whatever lies below.
        if (building || !ww.Exists())
            return;
        Dragged = Chosen = ww;
    }

    /// <summary>Moves the wall onto the pointer, whose place is given in pixels; the walls beside it stretch.</summary>
    public void OnDrag(Wall? ww, float x, float y)
    {
        if (!building && ww.Exists())
            MoveAcross(ww, ToPlan(new Vector2(x, y)));
    }

    internal void MoveAcross(Wall ww, Vector2 point)
    {
        if (ww.Scale == 0)
            return;
        var along = (ww.nextPoint - ww.position) / ww.Scale;
        var across = new Vector2(-along.Y, along.X);
        var by = Wall.Tidy(across * MathF.Round(Vector2.Dot(point - ww.position, across)));
        if (by == Vector2.Zero)
            return;
        var before = Before(ww);
        before.Shift(by);
        Join(before);
        ww.Shift(by);
        CornerMove(ww);
    }

    /// <summary>Moves the corner in which a wall ends.</summary>
    internal void MoveCorner(Wall ww, Vector2 to)
    {
        if (!building && ww.Exists() && OnGrid(to) != ww.nextPoint)
            ww.CornerMove(to);
    }

    public void DragEnd()
    {
        Dragged = null;
        if (!building)
            generate();
    }
}
