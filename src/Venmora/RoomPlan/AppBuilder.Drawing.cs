using System.Numerics;
using Engine;

namespace Venmora.RoomPlan;

public sealed partial class AppBuilder
{
    /// <summary>Centimetres from the first corner at which a wall closes the plan: other corners may lie close to it.</summary>
    const float ClosesWithin = 25;

    /// <summary>The same on the paper, however small the plan is shown.</summary>
    const float ClosesWithinOnPaper = 14;

    /// <summary>Centimetres from the first corner's axes at which a wall comes level with it.</summary>
    const float LevelWithin = 5;

    /// <summary>Centimetres that a hand may slip while it clicks.</summary>
    const float Slip = 30;

    Vector2? begun;
    Vector2 pressed;
    bool snapActivated,
        guideAcross,
        guideUpright,
        guideUsedAcross,
        guideUsedUpright;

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
    public Vector2? Begun => Walls.Count == 0 ? begun : null;

    /// <summary>The wall that a click would add, for those who draw from corner to corner.</summary>
    public (Vector2 From, Vector2 To, bool Closes)? Next { get; private set; }

    Vector2 First => Walls[0].position;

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
        if (!building || !DrawMode || Object.World!.Input.Touches.Count != 1)
            return;
        pressed = point = OnGrid(point);
        BeginWall(point, IsPerpendicular);
    }

    void BeginWall(Vector2 end, bool perpendicular)
    {
        Next = null;
        currentWall = NewWall();
        if (Walls.Count == 0)
            currentWall.Begin(begun ?? end);
        currentWall.ToThePlace(end, perpendicular);
        Walls.Add(currentWall);
        chosen = null;
        Change();
    }

    /// <summary>
    /// A length that is typed while a wall follows the pointer is that wall's: it stays as it lies, and its field takes the digits.
    /// </summary>
    void TakeTypedLength()
    {
        var input = Object.World!.Input;
        if (input.Typing)
            return;
        // Slow frames bring several digits at once.
        InputEvent[] typed =
        [
            .. input
                .Events.Where(item => item.Kind == InputKind.Text)
                .SkipWhile(item => item.Text is not [var first, ..] || !char.IsDigit(first)),
        ];
        if (typed.Length == 0)
            return;
        if (currentWall is null && Next is { } next)
            BeginWall(next.To, perpendicular: false);
        // Without a length it has no direction either.
        if (currentWall is not { } wall || !Wall.CanFollow(wall.prev, wall.nextPoint - wall.position))
            return;
        ClosingAt = null;
        Release();
        foreach (var item in typed)
            input.Add(item);
    }

    void Track()
    {
        if (currentWall is not null)
            Track(PointerOnPlan);
    }

    /// <summary>Lets the current wall's end follow the pointer, and helps to close the plan.</summary>
    internal void Track(Vector2 point)
    {
        var wall = currentWall!;
        if (begun is not null && Vector2.Distance(point, pressed) > Slip)
        {
            // Whoever pulls the first wall begins it under the hand, not at the corner that a click has marked.
            begun = null;
            wall.Begin(pressed);
        }
        var before = (wall.nextPoint, ClosingAt, Guide);
        (ClosingAt, Guide, guideAcross, guideUpright) = (null, null, false, false);
        var lead = LeadFor(wall.position, point, Walls.Count - 1);
        var end = EndFor(lead, wall.position, point);
        switch (lead)
        {
            case Lead.Closing:
                SuspendPerpendicularMode();
                ClosingAt = First;
                wall.ToThePlace(end, PerpendicularMode);
                break;
            case Lead.Across:
                LeadTo(end, ref guideAcross);
                break;
            case Lead.Upright:
                LeadTo(end, ref guideUpright);
                break;
            default:
                RestorePerpendicularMode();
                wall.ToThePlace(end, IsPerpendicular);
                break;
        }
        if (before != (wall.nextPoint, ClosingAt, Guide))
            Change();
    }

    /// <summary>What a wall's end holds on to.</summary>
    enum Lead
    {
        Grid,
        Closing,
        Across,
        Upright,
    }

    Lead LeadFor(Vector2 from, Vector2 point, int walls) =>
        // Two walls have nothing between them.
        walls < 2
            ? Lead.Grid
        : Vector2.Distance(point, First) < ClosingReach(from) ? Lead.Closing
        : !guideUsedAcross && point.Y != First.Y && IsNear(point.X, First.X) && !IsNear(from.X, First.X) ? Lead.Across
        : !guideUsedUpright && point.X != First.X && IsNear(point.Y, First.Y) && !IsNear(from.Y, First.Y) ? Lead.Upright
        : Lead.Grid;

    /// <summary>A short last wall must not close the plan before it has been drawn.</summary>
    float ClosingReach(Vector2 from) =>
        Math.Min(Math.Max(ClosesWithin, ClosesWithinOnPaper / view.Scale), Vector2.Distance(from, First) / 2);

    Vector2 EndFor(Lead lead, Vector2 from, Vector2 point) =>
        lead switch
        {
            Lead.Closing => First,
            Lead.Across => new Vector2(First.X, from.Y),
            Lead.Upright => new Vector2(from.X, First.Y),
            _ => OnGrid(point),
        };

    /// <summary>Shows the next wall while the pointer is on its way to the next corner.</summary>
    internal void Foresee(Vector2? pointer)
    {
        (Vector2, Vector2, bool)? next = null;
        if (
            pointer is { } point
            && building
            && DrawMode
            && currentWall is null
            && (Walls.Count > 0 ? Walls[^1].nextPoint : begun) is { } from
        )
        {
            var lead = LeadFor(from, point, Walls.Count);
            var way = EndFor(lead, from, point) - from;
            if (lead == Lead.Grid ? IsPerpendicular : !IsPro)
                way = Wall.PerpendicularMode(way);
            if (Wall.CanFollow(Walls.LastOrDefault(), way))
                next = (from, from + way, lead == Lead.Closing);
        }
        if (next == Next)
            return;
        Next = next;
        Change();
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
        if (!PerpendicularMode)
            return;
        SetPerpendicularMode();
        snapActivated = true;
    }

    void RestorePerpendicularMode()
    {
        if (!snapActivated)
            return;
        SetPerpendicularMode();
        snapActivated = false;
    }

    internal void Release()
    {
        if (currentWall is not { } wall)
            return;
        guideUsedAcross |= guideAcross;
        guideUsedUpright |= guideUpright;
        Guide = null;
        currentWall = null;
        begun = null;
        if (ClosingAt is not null)
            Close();
        else if (Wall.CanFollow(wall.prev, wall.nextPoint - wall.position))
            Chosen = wall;
        else
        {
            // Whoever clicks from corner to corner has marked the first one.
            Vector2? marked = Walls.Count == 1 ? wall.position : null;
            DeleteLastWall();
            begun = marked;
        }
        RestorePerpendicularMode();
        Change();
    }

    /// <summary>Escape lets go of the wall that is being drawn, and of a first corner.</summary>
    void GiveUpWall()
    {
        var input = Object.World!.Input;
        if (currentWall is null && Begun is null || !input.Pressed(Key.Escape))
            return;
        input.Consume(Key.Escape);
        (currentWall, ClosingAt, Guide) = (null, null, null);
        RestorePerpendicularMode();
        DeleteLastWall();
    }

    /// <summary>The corners with which the last wall has closed the plan.</summary>
    Vector2[] closed = [];

    /// <summary>A wall was drawn last: nothing has been moved since, and no room was opened.</summary>
    public bool EndsWithWall => building || closed.SequenceEqual(Corners);

    void Close()
    {
        guideUsedAcross = guideUsedUpright = false;
        building = false;
        ReachFirstCorner();
        closed = Corners;
        Walls[0].prev = Walls[^1];
        ClosingAt = null;
        generate();
    }

    /// <summary>
    /// Where all angles are right ones, the last wall can end beside the first corner. Then it moves there, and the wall before it gets
    /// longer or shorter.
    /// </summary>
    void ReachFirstCorner()
    {
        var by = First - Walls[^1].nextPoint;
        if (by == Vector2.Zero)
            return;
        for (var i = Walls.Count - 1; i >= 0; i--)
        {
            var along = Vector2.Normalize(Walls[i].nextPoint - Walls[i].position);
            Walls[i].Shift(by);
            if (Math.Abs(Vector2.Dot(along, Vector2.Normalize(by))) > 0.5f)
                break;
        }
        foreach (var wall in Walls)
            wall.ToThePlace(wall.nextPoint, perpendicular: false);
    }
}
