using System.Numerics;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// Whether what stands in the room is another design than the one that was stored last. A new price list does not make it one: who takes back
/// what he has done has nothing to save.
/// </summary>
public sealed class UnsavedChanges
{
    readonly Workbench bench;

    /// <summary>Where the user was in his work when the design was opened or saved last; absent where that is stored nowhere.</summary>
    (Command? Last, int Beside)? storedAt;

    /// <summary>What may have changed the design since, beside the user's steps.</summary>
    bool isBuilt,
        hasArrived;

    (Vector3[] Corners, float Height) standing = ([], 0);

    public UnsavedChanges(Workbench bench)
    {
        this.bench = bench;
        bench.History.Changed += () => Follow(built: false);
        bench.Plan.Built += FollowPlan;
    }

    /// <summary>The design in the room has changed, or is again as it was stored.</summary>
    public event Action? Followed;

    /// <summary>Something in the design has not been saved.</summary>
    public bool Any
    {
        get => field || bench.History.Trying;
        private set;
    }

    /// <summary>
    /// All that has not been saved has arrived by itself, as a price does. Nobody has to decide about it: it is taken along.
    /// </summary>
    public bool OnlyCompleted
    {
        get => Any && field && Repository.CurrentOrNone is { Saved.Place: not SavePlace.Nowhere };
        private set;
    }

    /// <summary>What was drawn is not the room that stands.</summary>
    public bool PlanIsAhead =>
        bench.Plan is { Object.ShownInTree: true, Walls.Count: > 0 } plan
        && (
            plan.building
            || plan.Walls.Count != bench.Room.Corners.Count
            || plan.Corners.Zip(bench.Room.Corners).Any(pair => Vector2.Distance(pair.First, pair.Second.xz() * 100) > 0.1f)
            || bench.Room.walls3D is [var wall, ..] && Math.Abs(wall.LocalScale.Y - bench.Room.height) > 0.001f
        );

    /// <summary>The design stands in the room as it was stored.</summary>
    public void Begin()
    {
        standing = ([.. bench.Room.Corners], bench.Room.height);
        (Any, isBuilt, hasArrived, storedAt) = (false, false, false, bench.History.Place);
    }

    /// <summary>A save has taken down what stands in the room. What changes from now on is not in it.</summary>
    public void Taken()
    {
        (isBuilt, hasArrived) = (false, false);
        (Any, storedAt) = (bench.History.Trying, bench.History.Trying ? null : bench.History.Place);
    }

    /// <summary>What a save has taken down could be kept nowhere.</summary>
    public void Lost() => (Any, storedAt) = (true, null);

    /// <param name="built">The room was built anew, which is no step.</param>
    void Follow(bool built)
    {
        if (Repository.CurrentOrNone is { IsLoadProject: true })
            return;
        (isBuilt, hasArrived) = (isBuilt || built, hasArrived || bench.History.Completes);
        var isBack = bench.History.Place == storedAt;
        if (isBack && (isBuilt || hasArrived) && IsAsStored())
            (isBuilt, hasArrived) = (false, false);
        OnlyCompleted = isBack && !isBuilt;
        Any = !isBack || isBuilt || hasArrived;
        Followed?.Invoke();
    }

    /// <summary>Whoever only looks at the plan comes back to the same room.</summary>
    void FollowPlan()
    {
        var before = standing;
        standing = ([.. bench.Room.Corners], bench.Room.height);
        if (
            before.Corners.Length != standing.Corners.Length
            || Math.Abs(before.Height - standing.Height) > 0.001f
            || before.Corners.Zip(standing.Corners).Any(pair => Vector3.Distance(pair.First, pair.Second) > 0.001f)
        )
            Follow(built: true);
    }

    /// <summary>A save would write what is stored already.</summary>
    bool IsAsStored()
    {
        // While a new plan is drawn no room stands.
        if (
            bench.Room.walls3D is null
            || Repository.CurrentOrNone is not { SelectedRoom: { CustomerRoomWalls: { } walls } room, SelectedDesign: { } stored }
        )
            return false;
        var design = stored.Twin();
        DesignRecords.Write(bench.Room, design);
        return WallRecords.Write(bench.Room, room.Id, walls).SequenceEqual(walls) && DesignMark.Of(design) == DesignMark.Of(stored);
    }
}
