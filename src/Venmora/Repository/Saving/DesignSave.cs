using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora;

/// <summary>
/// One save of the open design. What stands in the room is taken down and kept on this device. From then on the user may go where he likes,
/// while the backend gets it.
/// </summary>
sealed partial class DesignSave(Repository session, IOpenDesigner designer, ProjectVM project, CustomerRoomDTO room, RoomDesignDTO selected)
{
    /// <summary>Seconds after which a product that hangs at the pointer does not hold up a save any more, and neither does the design's picture.</summary>
    const double Patience = 3;

    // Somebody else may be signed in by the time the backend has answered.
    readonly Keeper keeper = Keeper.Present;

    /// <summary>The design as the user has opened it, or saved it last.</summary>
    readonly RoomDesignDTO opened = selected;

    /// <summary>What stands in the room; in the end as the backend has stored it.</summary>
    RoomDesignDTO design = selected;

    /// <summary>The copy on this device stands, or there was no room for it.</summary>
    public bool HasKept { get; private set; }

    /// <summary>The copy stands, and the backend has known the design before: the save can be stopped, and the next one brings everything.</summary>
    public bool MayBeCut { get; private set; }

    /// <summary>The save from its first step to its last one. Returns what the user is told in the end.</summary>
    public async Steps<SaveState> Run()
    {
        var isTakenDown = await TakeDown();
        if (!isTakenDown)
        {
            HasKept = true;
            return session.Saved;
        }
        var (picture, photo) = (designer.TakePicture(), designer.TakePhoto());
        (openedMark, var mark) = await Task.Run(() => (DesignMark.Of(opened), DesignMark.Of(design))).InFrame();
        design.Unanswered = [.. design.Unanswered ?? [], mark];

        var isHere = await Keep(design);
        // The cards of the page that follows show it.
        if (isHere && picture is not null) await session.Run(KeepCard(picture));
        session.Saved = new SaveState(isHere ? SavePlace.Device : SavePlace.Nowhere, DateTime.Now, Busy: true);
        (HasKept, MayBeCut) = (true, isHere && IsKnownThere);

        var before = Numbers;
        var isSent = await session.Run(Send());
        LeaveNumber(before.Design);
        if (!isSent)
        {
            // A project may have come into being on the backend although its design has not.
            if (Numbers != before) await Keep(design, before);
            return session.Saved;
        }
        session.TakeStored(room, design);
        await Keep(photo is null ? design : WithoutPhoto(design), before);
        if (picture is not null && design.Id != before.Design) await session.Run(KeepCard(picture));

        // The design is safe. Its next save brings its pictures, where one is waiting.
        if (photo is var (record, file) && !session.IsFollowed && await session.Run(SendPhoto(record, file))) await Keep(design);
        if (picture is not null && !session.IsFollowed) await SendCard(picture);
        return new SaveState(SavePlace.Backend, DateTime.Now);
    }

    /// <summary>Writes down what stands in the room. Tells whether it still stood there: the user may have left the designer.</summary>
    async Steps<bool> TakeDown()
    {
        var clock = session.Object.World!.Clock;
        for (var since = clock.RealNow; IsOpen && !designer.IsSettled && clock.RealNow - since < Patience;) await Wait.NextFrame;
        if (!IsOpen) return false;
        await designer.KeepPictures(session.OwnPictures);
        if (!IsOpen) return false;
        var known = SavedWork.KnownWalls(room);
        designer.WriteWalls(room);
        if (room.WallsUnanswered && known is not null) room.KnownWalls = [.. known, DesignMark.OfWalls(room)];
        // Whoever keeps or sends the last records has them to himself.
        session.SelectedDesign = design = opened.Twin();
        designer.WriteDesign(design);
        await Wait.NextFrame;
        return IsOpen;
    }

    bool IsOpen => session.Designer == designer;

    /// <summary>Keeps a state of the design on this device, with its room and project. Tells whether it stands there.</summary>
    /// <param name="before">The numbers under which this device has known them.</param>
    async Steps<bool> Keep(RoomDesignDTO state, (int Project, int Room, int Design) before = default)
    {
        var (folder, pictures, ownProject, ownRoom) = (session.LocalProjectPath, session.OwnPictures, project.Twin(), room.Twin());
        (ownProject.CustomerRooms, ownRoom.RoomDesigns) = ([.. project.CustomerRooms], [.. room.RoomDesigns ?? []]);
        try
        {
            var hasPictures = await Task.Run(() =>
            {
                LocalProjects.Change(folder, current => current.Keep(ownProject, ownRoom, state, before), keeper);
                return pictures.WriteRest();
            }).InFrame();
            session.ForgetLocalProjects();
            return hasPictures;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Warning($"The design was not kept in \"{folder}\": {error.Message}");
            return false;
        }
    }

    (int Project, int Room, int Design) Numbers => (project.Id, room.Id, design.Id);

    /// <summary>Only what the backend has made has a positive number.</summary>
    bool IsKnownThere => project.Id > 0 && room.Id > 0 && design.Id > 0;

    /// <summary>What went by a number of this device has one of the backend now, and is not there twice.</summary>
    void LeaveNumber(int before)
    {
        var own = Math.Min(before, LocalProjects.Counterpart(before));
        if (design.Id != own) room.RoomDesigns?.RemoveAll(known => known.Id == own);
    }
}
