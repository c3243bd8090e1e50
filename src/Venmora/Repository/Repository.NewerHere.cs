using Engine;
using Venmora.Backend;

namespace Venmora;

public sealed partial class Repository
{
    KeptDesign? lastStored;

    /// <summary>The marks of the unsent states that this device had of the chosen design and its walls when it was opened.</summary>
    internal (string? Design, string? Walls) SeenHere { get; set; }

    /// <summary>The mark of the last state of the open design that the backend has answered for. Its photo may count for the next one too.</summary>
    internal string AnsweredThere { get; set; } = "";

    /// <summary>
    /// Looks whether this device has a newer state of the chosen design than the one that is about to be opened: the backend has never
    /// answered for it. That state comes with its room.
    /// </summary>
    public async Steps<KeptDesign?> FindNewerHere()
    {
        // The answer to the last save is still on its way. Other rooms open at once, however slow the backend is.
        while (IsUnderWay(SelectedRoom))
            await Wait.NextFrame;
        if (localProject || this is not { SelectedProject: { Id: > 0 } project, SelectedDesign: { Id: > 0 } design })
            return null;
        if (Reachability.IsReachable && QVSConnectionPool.AccessToken.Length > 0 && SelectedRoom is { Id: > 0 } room)
        {
            await TakeNewest(project, room, design);
            design = SelectedDesign;
        }
        // Without an answer: the list that it was chosen from may be older than the last save.
        if (
            lastStored is { Design: var last }
            && last.Id == design.Id
            && SavedWork.IsSameDesign(last, design)
            && last.ModifyNr > design.ModifyNr
        )
            return lastStored;
        var (folder, here, keeper) = (LocalProjectPath, SelectedRoom, Keeper.Present);
        try
        {
            if (await Task.Run(() => LocalProjects.Find(folder, project.Id, design.Id, keeper, here)).InFrame() is not var (keptRoom, kept))
                return null;
            SeenHere = (kept.Unanswered?.LastOrDefault(), keptRoom.WallsUnanswered ? DesignMark.OfWalls(keptRoom) : null);
            var mark = SeenHere.Design is not null ? await MarkOf(design) : "";
            return SavedWork.NewerHere(design, mark, here, kept, keptRoom);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Warning($"The state of this device cannot be read: {error.Message}");
            return null;
        }
    }

    /// <summary>
    /// Somebody may have saved the design since it was listed. Whoever went on from the older state would end up with a second one.
    /// </summary>
    async Steps TakeNewest(ProjectVM project, CustomerRoomDTO room, RoomDesignDTO design)
    {
        await Need<RoomDesignRepository>().GetDesignSelectedRoom(room, project);
        if (room.RoomDesigns?.FindIndex(stored => stored.Id == design.Id) is not (>= 0 and var at))
            return;
        var newest = room.RoomDesigns[at];
        if (newest.ModifyNr <= design.ModifyNr)
        {
            // The photo behind a room arrives after its design, which is the same state then.
            if (newest.ModifyNr == design.ModifyNr && PhotoOf(design) is null)
                design.RoomDesignImages = newest.RoomDesignImages;
            room.RoomDesigns[at] = design;
            return;
        }
        SelectedDesign = newest;
        var found = await new ProjectRequest(project.Id).Read();
        if (
            found?.CustomerRooms?.Find(stored => stored.Id == room.Id) is { CustomerRoomWalls: { Count: > 0 } walls }
            && !room.WallsUnanswered
        )
            room.CustomerRoomWalls = walls;
    }

    /// <summary>Opens the state of this device in place of the backend's.</summary>
    public void Take(KeptDesign kept)
    {
        // What an earlier try has made for it is not another design of the room: the next save goes on there.
        if (kept.Design.Id < 0)
            SelectedRoom?.RoomDesigns?.RemoveAll(made => made.Id == SelectedDesign?.Id);
        SelectedDesign = kept.Design;
        if (SelectedRoom is not { } room)
            return;
        var isOlder = !kept.Room.WallsUnanswered && SavedWork.HasFallenBack(room, kept.Room);
        if (!isOlder && !kept.Room.WallsUnanswered && room.CustomerRoomWalls is { Count: > 0 })
            return;
        room.KnownWalls = isOlder ? [DesignMark.OfWalls(room)] : kept.Room.KnownWalls;
        room.CustomerRoomWalls = kept.Room.CustomerRoomWalls;
        room.WallsUnanswered = isOlder || kept.Room.WallsUnanswered;
    }
}

/// <summary>A design as this device has it, with its room.</summary>
public sealed record KeptDesign(CustomerRoomDTO Room, RoomDesignDTO Design)
{
    /// <summary>The backend has not taken it; otherwise only the list that it was opened from is older.</summary>
    public bool IsAlone => OnlyWalls || ServerIsOlder || Design.Unanswered is { Count: > 0 };

    /// <summary>The backend had it once, and has lost it.</summary>
    public bool ServerIsOlder { get; init; }

    /// <summary>The design is the backend's; only the walls around it are newer here.</summary>
    public bool OnlyWalls { get; init; }
}
