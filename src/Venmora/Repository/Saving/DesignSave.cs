using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora;

/// <summary>
/// One save of the open design, which begins with <see cref="Run"/>: what stands in the room is taken down, kept on this device and sent to
/// the backend, with the photo and the card's picture last. How it is compared with what others have saved stands in
/// <see cref="SavedWork"/>; which save comes next is up to the session.
/// </summary>
sealed partial class DesignSave(Repository session, IOpenDesigner designer, ProjectVM project, CustomerRoomDTO room, RoomDesignDTO selected)
{
    /// <summary>
    /// Seconds that a save waits for a product that still hangs at the pointer, and for the card's picture to arrive.
    /// </summary>
    const double Patience = 3;

    // Somebody else may be signed in by the time the backend has answered.
    readonly Keeper keeper = Keeper.Present;

    /// <summary>The user may choose another folder meanwhile. What the backend answers belongs to the copy in this one.</summary>
    readonly string folder = session.LocalProjectPath;
    readonly DesignPictures pictures = session.OwnPictures;

    /// <summary>The design as the user has opened it, or saved it last.</summary>
    readonly RoomDesignDTO opened = selected;

    /// <summary>What stands in the room; in the end as the backend has stored it.</summary>
    RoomDesignDTO design = selected;

    /// <summary>The numbers by which the copy on this device goes.</summary>
    (int Project, int Room, int Design) kept;

    /// <summary>What the design's cards show, and the photo behind the room; absent where there is none.</summary>
    Texture? picture;
    (AddDesignImageViewModel Record, byte[] File)? photo;

    /// <summary>The mark of the walls as the user has opened the room, or saved it last.</summary>
    string wallsBefore = "";

    /// <summary>The room as another device has saved it into the shared folder. This design leaves it.</summary>
    CustomerRoomDTO? theirRoom;

    /// <summary>The shared folder has walls of another device that the backend lacks, and this user has not changed his.</summary>
    bool leavesWalls;

    /// <summary>The copy stands, with all its pictures.</summary>
    bool isHere;

    /// <summary>Something older could take the place of what the next save writes.</summary>
    bool isWriting;

    /// <summary>The backend has taken everything but the photo and the card's picture.</summary>
    bool isSent;

    /// <summary>Where the design lies by now, and what is being done.</summary>
    SaveState state = session.Saved;

    /// <summary>The copy on this device stands, or there was no room for it.</summary>
    public bool HasKept { get; private set; }

    /// <summary>
    /// The copy stands, by the numbers that the backend knows: the save can be stopped, and the next one brings everything. What the backend
    /// is only making could be made twice, unless the program ends.
    /// </summary>
    public bool MayBeCut => isHere && !isWriting && Numbers == kept && (!IsMaking || session.IsEnding);

    /// <summary>Whether a record is the saved design, its room or its project.</summary>
    public bool IsAbout(BaseDTO? record) =>
        record switch
        {
            ProjectDTO known => known.Id == project.Id,
            CustomerRoomDTO known => known.Id == room.Id,
            RoomDesignDTO known => known.Id == design.Id,
            _ => false,
        };

    /// <summary>The save from its first step to its last one. Returns what the user is told in the end.</summary>
    public async Steps<SaveState> Run()
    {
        if (!await TakeDown())
        {
            // There is nothing to keep.
            HasKept = true;
            return state;
        }
        await KeepHere();
        return await Bring();
    }

    /// <summary>Brings what stands on this device to the backend. A save that was stopped there goes on here.</summary>
    public async Steps<SaveState> Bring()
    {
        isSent = isSent || await session.Run(Send());
        if (!isSent)
        {
            // It waits on this device for the next save. The backend may have made its project all the same.
            if (Numbers != kept)
                await KeepNumbers(design);
            // As the copy has left it.
            return state;
        }
        await KeepAnswer();
        // The design is safe. A further save of it brings its pictures.
        if (!IsRepeated)
            await session.Run(SendPhoto());
        if (!IsRepeated)
            await SendCard();
        return new SaveState(SavePlace.Backend, DateTime.Now);
    }

    /// <summary>What the user should know beside that the design is saved.</summary>
    public void TellRest()
    {
        if (!isSent)
        {
            // The mark beside its name says so as long as the design is open.
            if (!IsOpen && isHere)
                Tell("Tasarım sunucuya ulaşmadı, bu cihazda duruyor.", "The design has not reached the server; this device keeps it.");
            return;
        }
        if (begunAnew && isClosed)
            Tell(
                "Sunucudaki projeyi artık açamıyorsunuz. Tasarımınız orada yeni bir proje oldu.",
                "You can no longer open the project on the server. Your design is a new project there."
            );
        else if (begunAnew)
            Tell("Sunucudan silinmişti. Orada yeniden oluşturuldu.", "It had been deleted on the server, and was made there anew.");
        if (LacksPictures)
            Tell(
                "Tasarım kaydedildi, resimleri gönderilemedi. Bir sonraki kayıtta yeniden denenir.",
                "The design was saved, but not its pictures. The next save tries it again."
            );
    }

    /// <summary>Says it where the user is by now. Another design may be open there.</summary>
    void Tell(string turkish, string english)
    {
        var text = Texts.Of(turkish, english);
        session.Object.World!.Interface.Toast(IsOpen ? text : $"“{project.ProjectName}”: {text}");
    }

    /// <summary>Writes down what stands in the room. Tells whether it still stood there: the user may have left the designer.</summary>
    async Steps<bool> TakeDown()
    {
        await RefreshSelectedRoomAndDesign();
        if (!IsOpen)
            return false;
        (picture, photo) = (designer.TakePicture(), designer.TakePhoto());
        // The view may still have moved since the design was written.
        design.RoomDesignImages = photo is { Record: var seen } ? [seen] : [];
        (openedMark, var mark) = await Task.Run(() => (DesignMark.Of(opened, pictures), DesignMark.Of(design, pictures))).InFrame();
        if (opened.Unanswered is not { Count: > 0 })
            session.AnsweredThere = openedMark;
        // Until the backend answers: it may take this state without being heard, and then it is nobody else's.
        design.Unanswered = [.. design.Unanswered ?? [], mark];
        return true;
    }

    /// <summary>Brings the records of the room and of the design up to date with what stands in the designer.</summary>
    async Steps RefreshSelectedRoomAndDesign()
    {
        var clock = session.Object.World!.Clock;
        for (var since = clock.RealNow; IsOpen && !designer.IsSettled && clock.RealNow - since < Patience; )
            await Wait.NextFrame;
        if (!IsOpen)
            return;
        await designer.KeepPictures(pictures);
        if (!IsOpen)
            return;
        var known = SavedWork.OwnWalls(room);
        wallsBefore = DesignMark.OfWalls(room);
        designer.WriteWalls(room);
        // The backend may get those of a new room without being heard.
        if (room.WallsUnanswered && (known is not null || room.Id <= 0))
            room.KnownWalls = [.. known ?? [], DesignMark.OfWalls(room)];
        // Whoever keeps or sends the last records has them to himself.
        session.SelectedDesign = design = opened.Twin();
        designer.WriteDesign(design);
        await Wait.NextFrame;
    }

    /// <summary>
    /// The designer is still open with this room. Another one shows nothing of this save, and neither does what the design has become for
    /// another project.
    /// </summary>
    public bool IsOpen => session.Designer == designer && session.SelectedRoom == room;

    /// <summary>The user has saved the design again meanwhile, and that brings everything.</summary>
    public bool IsRepeated => IsOpen && session.IsNext(designer);

    void Show(SaveState now)
    {
        state = now;
        if (IsOpen)
            session.Saved = now;
    }

    void Show(SaveStep step) => Show(state with { Step = step });

    /// <summary>When the copy on this device stands, the user may go where he likes: whatever the backend does, nothing is lost.</summary>
    async Steps KeepHere()
    {
        kept = Numbers;
        var stands = await Keep(design, LeaveToOthers);
        if (theirRoom is { } there)
        {
            theirRoom = null;
            stands = await GoOnInOwnRoom(there, project.CustomerRooms);
        }
        else if (kept != Numbers)
        {
            kept = Numbers;
            TellBeside(design.Title ?? "", isRoom: false);
        }
        // The cards of the page that follows show it.
        if (stands)
        {
            // Should it be there again, somebody has saved it once more.
            if (IsOpen)
                session.SeenHere = default;
            await KeepPainted();
            await session.Run(KeepCard());
        }
        Show(new SaveState(stands ? SavePlace.Device : SavePlace.Nowhere, DateTime.Now, Busy: true));
        (HasKept, isHere) = (true, stands);
    }

    /// <summary>
    /// Another device that shares the folder has saved the design or its walls meanwhile, and only the folder has that state. It stays, and
    /// this one goes on as a further design of the room; or in a room of its own, where both have changed the walls, and for customers.
    /// </summary>
    void LeaveToOthers(LocalProjects here)
    {
        if (here.FindRoom(project, room) is not { } there)
            return;
        if (there.WallsUnanswered && DesignMark.OfWalls(there) is var walls)
            leavesWalls = walls != session.SeenHere.Walls && walls != wallsBefore && !SavedWork.WallsSaved(room).Contains(walls);
        if (leavesWalls && room.WallsUnanswered)
        {
            (theirRoom, leavesWalls) = (there, false);
            return;
        }
        if (there.RoomDesigns?.Find(known => known.Id == design.Id) is not { Unanswered: [.., var last] } other)
            return;
        var isKnown = last == session.SeenHere.Design || last == openedMark || design.Unanswered!.Contains(last);
        if (isKnown || !SavedWork.IsSameDesign(other, design))
            return;
        // Customers come to the first design of each room only.
        if (session.User)
        {
            theirRoom = there;
            return;
        }
        var title = FreeName(design.Title, name => there.RoomDesigns!.Exists(known => known.Title == name));
        (design.Id, design.Title, design.CreateDate) = (NewNumber, title, default);
        design.Unanswered = [DesignMark.Of(design, pictures)];
    }

    /// <summary>The backend has the design. The copy gets its numbers, and waits for nothing any more but the photo.</summary>
    async Steps KeepAnswer()
    {
        session.TakeStored(room, design);
        await KeepNumbers(photo is null ? design : WithoutPhoto(design));
    }

    /// <summary>The copy goes by the numbers that the backend has given since it was written.</summary>
    async Steps KeepNumbers(RoomDesignDTO state)
    {
        var hasCard = design.Id == kept.Design;
        await Keep(state);
        if (!hasCard)
            await session.Run(KeepCard());
    }

    /// <summary>Keeps a state of the design on this device, with its room and project. Tells whether it stands there.</summary>
    /// <param name="first">What else changes there, in the same write.</param>
    async Steps<bool> Keep(RoomDesignDTO state, Action<LocalProjects>? first = null)
    {
        LeaveNumber();
        var now = Numbers;
        var formerly = kept == now ? default : kept;
        var (ownProject, ownRoom) = (project.Twin(), room.Twin());
        (ownProject.CustomerRooms, ownRoom.RoomDesigns) = ([.. project.CustomerRooms], [.. room.RoomDesigns ?? []]);
        isWriting = true;
        try
        {
            var hasPictures = await Task.Run(() =>
                {
                    LocalProjects.Change(
                        folder,
                        current =>
                        {
                            first?.Invoke(current);
                            if (theirRoom is null)
                                current.Keep(ownProject, ownRoom, state, formerly, leavesWalls, written);
                        },
                        keeper
                    );
                    written = [.. written ?? [], .. state.Unanswered ?? [], .. SavedWork.WallsSaved(ownRoom)];
                    return pictures.WriteRest();
                })
                .InFrame();
            (kept, project.KeptAs) = (now, ownProject.KeptAs);
            session.ForgetLocalProjects();
            return hasPictures;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Warning($"The design was not kept in \"{folder}\": {error.Message}");
            return false;
        }
        finally
        {
            isWriting = false;
        }
    }

    /// <summary>
    /// The marks of the states and walls that this save has written on this device. While an answer is on its way, another device that shares
    /// the folder may go on from them. Absent until something was written: what stood there before is no newer.
    /// </summary>
    HashSet<string>? written;

    (int Project, int Room, int Design) Numbers => (project.Id, room.Id, design.Id);

    /// <summary>Only what the backend has made has a positive number.</summary>
    bool IsKnownThere => project.Id > 0 && room.Id > 0 && design.Id > 0;

    /// <summary>The backend does not have all of it yet, and may be making the rest at this moment.</summary>
    public bool IsMaking => !IsKnownThere;

    /// <summary>What went by a number of this device has one of the backend now, and is not there twice.</summary>
    void LeaveNumber()
    {
        var own = Math.Min(kept.Design, LocalProjects.Counterpart(kept.Design));
        if (design.Id != own)
            room.RoomDesigns?.RemoveAll(known => known.Id == own);
    }
}
