using System.Numerics;
using Engine;

namespace Venmora.RoomPlan;

public sealed partial class AppBuilder
{
    /// <summary>Centimetres from the first corner at which a wall closes the plan, and from its axes at which it comes level with it.</summary>
    const float ClosesWithin = 45, LevelWithin = 5;

    Vector2? begun;
    bool snapActivated, guideAcross, guideUpright, guideUsedAcross, guideUsedUpright;

    /// <summary>New walls run level or upright only.</summary>
    public bool PerpendicularMode { get; set; }

    /// <summary>Shift draws a wall the other way for once.</summary>
    bool IsPerpendicular => PerpendicularMode != (IsPro && Object.World!.Input.Shift);

    /// <summary>A finger draws. Otherwise walls are chosen, and two fingers move and zoom the paper.</summary>
    public bool DrawMode { get; set; } = true;

    /// <summary>The first corner, when the wall that is being drawn would close the plan.</summary>
    public Vector2? ClosingAt { get; private set; }

    /// <summary>Where the wall that closes the plan would lie, when the current one ends level with the first corner.</summary>
    public (Vector2 From, Vector2 To)? Guide { get; private set; }

    /// <summary>A corner that was marked before there is any wall.</summary>
    public Vector2? Begun => blocks.Count == 0 ? begun : null;

    Vector2 First => blocks[0].position;

    public void SetPerpendicularMode()
    {
        PerpendicularMode = !IsPro || !PerpendicularMode;
        Change();
    }

    public void SetDrawMode()
    {
        DrawMode = !DrawMode;
        Change();
    }

    /// <summary>Begins a wall: the first where the pointer is, every other one at the end of the last.</summary>
    internal void Press(Vector2 point)
    {
        if (!building || !DrawMode || Object.World!.Input.Touches.Count != 1) return;
        point = OnGrid(point);
        currentWall = NewWall();
        if (blocks.Count == 0) currentWall.Begin(begun ?? point);
        currentWall.ToThePlace(point, IsPerpendicular);
        blocks.Add(currentWall);
        chosen = null;
        Change();
    }

    void Track()
    {
        if (currentWall is not null) Track(PointerOnPlan);
    }

    /// <summary>Lets the current wall's end follow the pointer, and helps to close the plan.</summary>
    internal void Track(Vector2 point)
    {
        var wall = currentWall!;
        var before = (wall.nextPoint, ClosingAt, Guide);
        (ClosingAt, Guide, guideAcross, guideUpright) = (null, null, false, false);
        // Two walls have nothing between them.
        if (blocks.Count > 2 && Vector2.Distance(point, First) < ClosesWithin)
        {
            SuspendPerpendicularMode();
            ClosingAt = First;
            wall.ToThePlace(First, PerpendicularMode);
        }
        else if (blocks.Count > 2 && !guideUsedAcross && point.Y != First.Y && IsNear(point.X, First.X) && !IsNear(wall.position.X, First.X))
            LeadTo(new Vector2(First.X, wall.position.Y), ref guideAcross);
        else if (blocks.Count > 2 && !guideUsedUpright && point.X != First.X && IsNear(point.Y, First.Y) && !IsNear(wall.position.Y, First.Y))
            LeadTo(new Vector2(wall.position.X, First.Y), ref guideUpright);
        else
        {
            RestorePerpendicularMode();
            wall.ToThePlace(OnGrid(point), IsPerpendicular);
        }
        if (before != (wall.nextPoint, ClosingAt, Guide)) Change();
    }

    static bool IsNear(float one, float other) => Math.Abs(one - other) < LevelWithin;

    void LeadTo(Vector2 end, ref bool active)
    {
        SuspendPerpendicularMode();
        currentWall!.ToThePlace(end, PerpendicularMode);
        active = true;
        var last = First - currentWall.nextPoint;
        Guide = (currentWall.nextPoint, currentWall.nextPoint + (PerpendicularMode ? Wall.PerpendicularMode(last) : last));
    }

    // A wall that snaps goes straight to its goal, unless the plan may have right angles only.
    void SuspendPerpendicularMode()
    {
        if (!PerpendicularMode) return;
        SetPerpendicularMode();
        snapActivated = true;
    }

    void RestorePerpendicularMode()
    {
        if (!snapActivated) return;
        SetPerpendicularMode();
        snapActivated = false;
    }

    internal void Release()
    {
        if (currentWall is not { } wall) return;
        guideUsedAcross |= guideAcross;
        guideUsedUpright |= guideUpright;
        Guide = null;
        currentWall = null;
        begun = null;
        if (ClosingAt is not null) Close();
        else if (wall.Scale >= Wall.Shortest) Chosen = wall;
        else
        {
            // Whoever clicks from corner to corner has marked the first one.
            if (blocks.Count == 1) begun = wall.position;
            DeleteLastWall();
        }
        RestorePerpendicularMode();
        Change();
    }

    /// <summary>Escape lets go of the wall that is being drawn.</summary>
    void GiveUpWall()
    {
        var input = Object.World!.Input;
        if (currentWall is null || !input.Pressed(Key.Escape)) return;
        input.Consume(Key.Escape);
        (currentWall, ClosingAt, Guide) = (null, null, null);
        RestorePerpendicularMode();
        DeleteLastWall();
    }

    void Close()
    {
        guideUsedAcross = guideUsedUpright = false;
        building = false;
        blocks[0].prev = blocks[^1];
        ClosingAt = null;
        generate();
    }
}
