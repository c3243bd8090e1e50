using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora;

// From this device to the backend. Whatever that does not take, or does not answer, ends the sending: the design waits here for the next
// save.
sealed partial class DesignSave
{
    /// <summary>
    /// One thing is sent in each round. A deleted project with own pictures takes five, and each save of somebody else one more; a backend
    /// that refuses again and again has another reason.
    /// </summary>
    const int MostRounds = 10;

    sealed class NotTakenException() : Exception("The backend has not taken it.");

    /// <summary>The mark of the design as the user opened it, or saved it last.</summary>
    string openedMark = "";

    bool picturesSent,
        wallsGivenUp;

    /// <summary>The backend has the project, or another one with its number, but not for this user.</summary>
    bool isClosed;

    /// <summary>What the backend has taken.</summary>
    public bool HasWalls { get; private set; }
    public bool HasDesign { get; private set; }

    /// <summary>
    /// What the backend has said against a part of the save; empty where it has taken everything or could not be reached.
    /// </summary>
    public string Refusal { get; private set; } = "";

    /// <summary>What the user has to decide before the backend can make the project; empty when it is nothing.</summary>
    public string Problem { get; private set; } = "";

    /// <summary>Brings the design to the backend. Tells whether it has taken everything.</summary>
    async Steps<bool> Send()
    {
        (picturesSent, wallsGivenUp, LacksPictures, Refusal) = (false, false, false, "");
        try
        {
            for (var round = 0; round < MostRounds; round++)
                if (await SendNext())
                    return true;
            if (Refusal.Length == 0)
                Refusal = Trouble;
        }
        catch (NotTakenException) { }
        return false;
    }

    /// <summary>Nothing goes to the backend in another user's name, or while the program is being ended from outside.</summary>
    bool MaySend => QVSConnectionPool.AccessToken.Length > 0 && Keeper.Present == keeper && !session.IsEnding;

    /// <summary>
    /// Sends the first thing that the backend does not have yet. That takes its time, and somebody else may save meanwhile: so all is
    /// compared anew before the next thing. Tells whether nothing is left.
    /// </summary>
    async Steps<bool> SendNext()
    {
        if (!MaySend)
            throw new NotTakenException();
        if (room is { Id: > 0, WallsUnanswered: true, KnownWalls: not null } && !wallsGivenUp)
            await CompareWalls();
        if (!IsKnownThere)
        {
            picturesLost = true;
            await MakeWhatIsMissing();
            return false;
        }
        await CompareDesign();
        if (!IsKnownThere)
            return false;
        if (!picturesSent)
        {
            picturesSent = true;
            if (await SendPictures())
                return false;
        }
        await NoteState();
        if (room.WallsUnanswered && !wallsGivenUp)
        {
            await SendWalls();
            return false;
        }
        return await SendDesign();
    }

    /// <summary>
    /// Pictures and names may have changed since the design was kept. What the backend takes without being heard is known by its mark.
    /// </summary>
    async Steps NoteState()
    {
        var (mark, walls) = await Task.Run(() => (DesignMark.Of(design, pictures), DesignMark.OfWalls(room))).InFrame();
        var isKnown = design.Unanswered?.Contains(mark) == true && room.KnownWalls?.Contains(walls) != false;
        if (isKnown)
            return;
        design.Unanswered = [.. design.Unanswered ?? [], mark];
        room.KnownWalls = room.KnownWalls?.Append(walls).ToList();
        await Keep(design);
    }

    /// <summary>
    /// Both have changed the walls, which all designs of the room share: this one goes on in a room of its own. Whoever has left them as
    /// they were sends none, and finds the other's when he opens the room again.
    /// </summary>
    async Steps CompareWalls()
    {
        var found = await FindProject(project.Id);
        // A room that is not there any more, or another one with its number, is dealt with later.
        if (SavedWork.RoomOf(found, room.Id, room.CreateDate) is not { } there)
            return;
        if (!SavedWork.HasWallsOfOthers(there, room))
        {
            // Backends refuse walls that follow on an older state than theirs.
            room.ModifyNr = there.ModifyNr;
            return;
        }
        await GoOnInOwnRoom(there, found!.CustomerRooms!);
    }

    /// <summary>The room that the design leaves stays as others have it. Tells whether a copy of the new one stands.</summary>
    async Steps<bool> GoOnInOwnRoom(CustomerRoomDTO there, List<CustomerRoomDTO> rooms)
    {
        var name = FreeName(room.Description, name => rooms.Exists(other => other.Description == name));
        var (id, leaving) = (NewNumber, design.Id);
        (room.Id, room.Description, room.CreateDate, room.RoomDesigns, room.KnownWalls) = (id, name, default, [], null);
        (design.Id, design.CustomerRoomId, design.CreateDate) = (id, id, default);
        design.Unanswered = design.Unanswered?.TakeLast(1).ToList();
        if (project.CustomerRooms.IndexOf(room) is >= 0 and var at)
            project.CustomerRooms.Insert(at, there);
        TellBeside(name, isRoom: true);
        kept = Numbers;
        return await Keep(design, here => here.TakeBack(project, there, leaving, written));
    }

    /// <summary>Looks whether the design on the backend is the one that the user has gone on from.</summary>
    async Steps CompareDesign()
    {
        var answer = await Designs.GetDesigns(room.Id, project.Id);
        if (answer.Request.NotReached())
            throw new NotTakenException();
        // A refusal may mean that the room has gone.
        if (answer.Record is null)
            TakeRefusal(answer.Request);
        var there = answer.Record?.Find(other => other.Id == design.Id);
        var isSame = there is not null && SavedWork.IsSameDesign(there, design);
        if (isSame && !await IsSomebodyElses(there!))
        {
            if (SavedWork.HasFallenBack(there!, design))
                await BringBack();
            // Backends refuse a save that follows on an older state than theirs.
            (design.ModifyNr, design.ModifyDate) = (there!.ModifyNr, there.ModifyDate);
            return;
        }
        // Customers come to the first design of each room only.
        var needsRoom = session.User && answer.Record is { Count: > 0 };
        if (!isSame || needsRoom)
        {
            // Somebody may have deleted the project. Or the backend has begun anew, and has another customer's room under this number.
            var found = await FindProject(project.Id);
            if (SavedWork.RoomOf(found, room.Id, room.CreateDate) is not { } left)
            {
                BeginAnew(found);
                return;
            }
            if (needsRoom)
            {
                await GoOnInOwnRoom(left, found!.CustomerRooms!);
                return;
            }
            // The design may be missing because the backend has gone back.
            picturesLost = true;
            BringBackWalls(left);
        }
        await GoOnBeside(there, answer.Record ?? throw new NotTakenException());
    }

    /// <summary>The backend has gone back: what came with the design may be missing there too, although nobody has changed it since.</summary>
    async Steps BringBack()
    {
        picturesLost = true;
        if (!room.WallsUnanswered && SavedWork.RoomOf(await FindProject(project.Id), room.Id, room.CreateDate) is { } there)
            BringBackWalls(there);
    }

    void BringBackWalls(CustomerRoomDTO there)
    {
        if (!room.WallsUnanswered && SavedWork.HasFallenBack(there, room))
            (room.WallsUnanswered, room.KnownWalls) = (true, [DesignMark.OfWalls(there)]);
    }

    async Steps<bool> IsSomebodyElses(RoomDesignDTO there)
    {
        if (!SavedWork.IsAsLeft(there, design))
            return SavedWork.IsSomebodyElses(await session.MarkOf(there), design, openedMark, session.AnsweredThere);
        // His photo may have arrived after the user opened the design.
        var isNew = !SavedWork.HasFallenBack(there, design) && await HasUnknownPhoto(there);
        if (!isNew || !SavedWork.HasPhotoOfOthers(await session.MarkOf(there), design, openedMark, session.AnsweredThere))
            return false;
        // Should the sending end here, the next one knows the photo, and yet has not gone on from it.
        design.ModifyNr = 0;
        await Keep(design);
        return true;
    }

    /// <summary>Both stay: the backend's, and this one as a further design of the room.</summary>
    async Steps GoOnBeside(RoomDesignDTO? there, List<RoomDesignDTO> designs)
    {
        var formerly = design.Id;
        await MakeDesign(FreeName(design.Title, name => designs.Exists(other => other.Title == name) && !Designs.IsUnheard(room.Id, name)));
        if (there is not null)
            Repository.List(room, there);
        else
            room.RoomDesigns?.RemoveAll(known => known.Id == formerly);
        // What stands under the old number is not this one any more, should the save end here.
        await KeepNumbers(design);
        TellBeside(design.Title ?? "", isRoom: false);
    }

    void TellBeside(string name, bool isRoom)
    {
        if (IsOpen)
            session.TellBeside(name, isRoom);
        else if (isRoom && session.User)
            Tell(
                $"Odayı başka biri de kaydetti. Sizinki yeni bir oda oldu, adı “{name}”.",
                $"Somebody else has saved the room too. Yours is now a room of its own, called “{name}”."
            );
        else if (isRoom)
            Tell(
                $"Odanın duvarlarını başka biri de değiştirdi. Sizinki yeni bir oda oldu, adı “{name}”.",
                $"Somebody else has changed the walls of the room too. Yours is now a room of its own, called “{name}”."
            );
        else
            Tell(
                $"Tasarımı başka biri de kaydetti. Sizinki odanın yeni tasarımı oldu, adı “{name}”.",
                $"Somebody else has saved the design too. Yours is now a design of its own, called “{name}”."
            );
    }

    async Steps SendWalls()
    {
        var answer = await session.Need<WallRepository>().SaveWalls(room, project.Id, project.CustomerAddressId);
        HasWalls = answer.Record is not null;
        if (HasWalls || answer.IsConflict)
            return;
        // The design can go on without them.
        wallsGivenUp = true;
        TakeRefusal(answer.Request);
    }

    /// <summary>Tells whether the backend has everything now. Somebody else's save may have been faster.</summary>
    async Steps<bool> SendDesign()
    {
        HasWalls = !room.WallsUnanswered;
        var answer = await Designs.SaveRoomDesignCoroutine(design);
        HasDesign = answer.Record is not null;
        if (answer.IsConflict)
            return false;
        var stored = Taken(answer);
        // The design is there, its walls are not: the copy here goes on waiting. Everybody else sees the design, so its photo belongs there.
        if (!HasWalls)
        {
            (design.ModifyNr, design.ModifyDate) = (stored.ModifyNr, stored.ModifyDate);
            if (!IsRepeated)
                await session.Run(SendPhoto());
            throw new NotTakenException();
        }
        // What the backend lists are the photos of all saves.
        stored.RoomDesignImages = design.RoomDesignImages;
        design = stored;
        return true;
    }

    RoomDesignRepository Designs => session.Need<RoomDesignRepository>();

    /// <summary>A project as the backend has it; none where it has gone, or the user may not see it.</summary>
    async Steps<Project?> FindProject(int id)
    {
        var asking = new ProjectRequest(id);
        var found = await asking.Read();
        if (found is null && asking.Request.Status is not (403 or 404))
            throw new NotTakenException();
        isClosed |= asking.Request.Status == 403;
        return found;
    }

    /// <summary>The record that the backend has stored. Without one the sending ends.</summary>
    T Taken<T>(Answer<T> answer)
        where T : class
    {
        if (answer.Record is { } record)
            return record;
        TakeRefusal(answer.Request);
        throw new NotTakenException();
    }

    void TakeRefusal(HttpRequest request)
    {
        if (request.NotReached())
            return;
        Refusal = request.RefusalText() is { Length: > 0 } why ? why : Trouble;
    }

    static string Trouble => Texts.Of("Sunucuda bir sorun var.", "The server has a problem.");
}
