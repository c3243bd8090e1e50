using System.Collections;
using System.Net;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora;

// Whatever saves the open design goes through SaveRoom. A save goes to this device first. Then the user goes on, while the backend takes the records.
public sealed partial class Repository
{
    /// <summary>Seconds after which a product that hangs at the pointer does not hold up a save any more, and neither does the design's picture.</summary>
    const double Patience = 3;

    /// <summary>A backend that refuses again and again has another reason than somebody else's saves.</summary>
    const int MostTries = 6;

    Routine? saving;

    /// <summary>The last save has made a room or a project anew that had gone from the backend.</summary>
    bool begunAnew;

    /// <summary>The backend has the design only now, or has gone back to an older state of it: its pictures may have gone too.</summary>
    bool picturesLost;

    /// <summary>The designer that wants a further save after the one under way, and the one that closes then. Another one may be open by that time.</summary>
    IOpenDesigner? next, closing;

    bool IsFollowed => next is not null && next == Designer;

    /// <summary>Whether the backend has taken the walls and the design of the last save.</summary>
    public bool SavingWalls { get; internal set; }
    public bool SavingDesign { get; internal set; }

    public SaveState Saved
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            SavedChanged?.Invoke();
        }
    }

    public event Action? SavedChanged;

    /// <summary>Why the last save has not reached the backend; empty when it has, or when there is no connection.</summary>
    public string SaveProblem { get; private set; } = "";

    /// <summary>What the backend has said against a part of the last save; empty when it has taken everything or could not be reached.</summary>
    public string Refusal { get; private set; } = "";

    internal void TakeRefusal(HttpRequest request)
    {
        if (!request.NotReached()) Refusal = request.RefusalText() is { Length: > 0 } why ? why : Texts.Of("Sunucuda bir sorun var.", "The server has a problem.");
    }

    /// <summary>Somebody else has saved the design meanwhile, so this one has become another one with this name; or a room of its own, where he has changed the walls.</summary>
    public event Action<string, bool>? SavedBeside;

    /// <summary>Saves the open design. A save that is asked for during another one follows it.</summary>
    /// <param name="SaveAndClose">The designer closes when a copy stands somewhere.</param>
    public IEnumerator SaveRoom(bool SaveAndClose)
    {
        if (Designer is not { } designer) yield break;
        if (SelectedProject is not { Id: not 0 })
        {
            designer.AskForProject();
            yield break;
        }
        if (SaveAndClose) closing = designer;
        keeps = true;
        if (IsSaving) next = designer;
        else saving = Run(SaveInTurn());
        // Whoever waits may leave; the save goes on.
        while (IsSaving) yield return null;
    }

    IEnumerator SaveInTurn()
    {
        try
        {
            do
            {
                next = null;
                yield return SaveOnce();
            }
            while (IsFollowed);
        }
        finally
        {
            // An error on the way is no reason to believe that it is saved.
            if (keeps) Saved = new SaveState(SavePlace.Nowhere, DateTime.Now);
            keeps = false;
        }
        // Who is asked something about the project stays.
        var leaves = closing is not null && closing == Designer && Saved.Place != SavePlace.Nowhere && SaveProblem.Length == 0;
        closing = null;
        if (leaves) Designer?.Close();
    }

    /// <summary>Has the backend keep a copy of the whole project. The last value tells whether it did.</summary>
    public IEnumerator SpecialSave()
    {
        yield return SaveRoom(false);
        if (Saved.Place == SavePlace.Backend) yield return Need<RoomRepository>().SpecialSave();
        else yield return false;
    }

    /// <summary>Whether a save is under way.</summary>
    public bool IsSaving => saving is { Done: false };

    IEnumerator SaveOnce()
    {
        (SavingWalls, SavingDesign, Refusal, SaveProblem) = (false, false, "", "");
        picturesMissing = begunAnew = picturesLost = mayBeCut = false;
        Saved = Saved with { Busy = true, Step = SaveStep.Design };
        // Somebody else may be signed in by the time the backend has answered.
        var keeper = Keeper.Present;
        var (designer, before) = (Designer, SelectedDesign);
        yield return RefreshSelectedRoomAndDesign();
        if (designer != Designer || this is not { SelectedProject: { } project, SelectedRoom: { } room, SelectedDesign: { } design })
        {
            keeps = IsFollowed;
            Saved = Saved with { Busy = IsFollowed };
            yield break;
        }
        var (picture, photo) = (designer?.TakePicture(), designer?.TakePhoto());
        var marking = Task.Run(() => (Before: before is null ? "" : DesignMark.Of(before), Now: DesignMark.Of(design)));
        yield return marking;
        design.Unanswered = [.. design.Unanswered ?? [], marking.Result.Now];

        var keeping = Run(Keep(keeper, project, room, design));
        yield return keeping;
        var isHere = keeping.Last is true;
        // The cards of the page that follows show it.
        if (isHere && picture is not null) yield return KeepCard(design.Id, picture);
        Saved = new SaveState(isHere ? SavePlace.Device : SavePlace.Nowhere, DateTime.Now, Busy: true);
        keeps = IsFollowed;

        var formerly = (project.Id, room.Id, design.Id);
        // Numbers that the backend gives now must reach the copy too.
        mayBeCut = isHere && formerly is { Item1: > 0, Item2: > 0, Item3: > 0 };
        var sending = Run(Send(project, room, design, marking.Result.Before));
        yield return sending;
        LeaveFormer(room, design, formerly.Item3);
        if (sending.Last is not RoomDesignDTO stored)
        {
            // A project may have come into being on the backend although its design has not.
            if (formerly != (project.Id, room.Id, design.Id)) yield return Keep(keeper, project, room, design, formerly);
            Saved = Saved with { Busy = IsFollowed };
            yield break;
        }
        // What the backend lists are the photos of all saves.
        stored.RoomDesignImages = design.RoomDesignImages;
        TakeStored(room, stored);
        lastStored = new KeptDesign(room, stored);
        yield return Keep(keeper, project, room, photo is null ? stored : WithoutPhoto(stored), formerly);
        if (picture is not null && stored.Id != formerly.Item3) yield return KeepCard(stored.Id, picture);
        if (photo is var (record, file) && !IsFollowed)
        {
            Saved = Saved with { Step = SaveStep.Photo };
            var showing = Run(SendPhoto(stored, record, file));
            yield return showing;
            if (showing.Last is true) yield return Keep(keeper, project, room, stored);
        }
        if (picture is not null && !IsFollowed && !HasCardPicture(stored.Id))
        {
            Saved = Saved with { Step = SaveStep.CardPicture };
            // The design is safe: a slow line holds nobody up for its picture.
            var showing = Run(RoomDesignRepository.SendPreview(stored, picture));
            for (var since = Object.World!.Clock.RealNow; !showing.Done && Object.World.Clock.RealNow - since < Patience;) yield return null;
        }
        Saved = new SaveState(SavePlace.Backend, DateTime.Now, Busy: IsFollowed);
        if (IsFollowed) yield break;
        if (begunAnew) Designer?.Tell("Sunucudan silinmişti. Orada yeniden oluşturuldu.", "It had been deleted on the server, and was made there anew.");
        TellMissingPictures();
    }

    /// <summary>The lists of the session show what is stored now.</summary>
    static void TakeStored(CustomerRoomDTO room, RoomDesignDTO stored)
    {
        var designs = room.RoomDesigns ??= [];
        var at = designs.FindIndex(design => design.Id == stored.Id);
        if (at < 0) designs.Add(stored);
        else designs[at] = stored;
    }

    /// <summary>What went by a number of this device has one of the backend now, and is not there twice.</summary>
    static void LeaveFormer(CustomerRoomDTO room, RoomDesignDTO design, int formerly)
    {
        var own = Math.Min(formerly, LocalProjects.Counterpart(formerly));
        if (design.Id != own) room.RoomDesigns?.RemoveAll(known => known.Id == own);
    }

    /// <summary>Brings the chosen room and design up to date with what stands in the open designer.</summary>
    public IEnumerator RefreshSelectedRoomAndDesign()
    {
        if (Designer is not { } designer) yield break;
        for (var since = Object.World!.Clock.RealNow; designer == Designer && !designer.IsSettled && Object.World.Clock.RealNow - since < Patience;) yield return null;
        // The room has gone meanwhile: what is chosen now may be another one.
        if (designer != Designer) yield break;
        yield return designer.KeepPictures(OwnPictures);
        if (designer != Designer) yield break;
        // Whoever keeps or sends the last records has them to himself.
        if (SelectedRoom is { } room)
        {
            var known = KnownWalls(room);
            designer.WriteWalls(room);
            if (room.WallsUnanswered && known is not null) room.KnownWalls = [.. known, DesignMark.OfWalls(room)];
        }
        if (SelectedDesign is { } design)
        {
            SelectedDesign = design.Twin();
            designer.WriteDesign(SelectedDesign);
        }
        yield return null;
    }

    /// <summary>Keeps a design on this device. The last value tells whether it stands there.</summary>
    IEnumerator Keep(Keeper keeper, ProjectVM project, CustomerRoomDTO room, RoomDesignDTO design, (int, int, int) formerly = default)
    {
        var (folder, pictures, ownProject, ownRoom) = (LocalProjectPath, OwnPictures, project.Twin(), room.Twin());
        (ownProject.CustomerRooms, ownRoom.RoomDesigns) = ([.. project.CustomerRooms], [.. room.RoomDesigns ?? []]);
        var writing = Task.Run(() =>
        {
            LocalProjects.Change(folder, current => current.Keep(ownProject, ownRoom, design, formerly), keeper);
            return pictures.WriteRest();
        });
        yield return writing;
        if (writing.IsCompletedSuccessfully) (local, LocalProjectsError) = (null, "");
        else Log.Warning($"The design was not kept in \"{folder}\": {writing.Exception!.GetBaseException().Message}");
        yield return writing.IsCompletedSuccessfully && writing.Result;
    }

    /// <summary>Brings a design to the backend. The last value is what it has stored, nothing when it could not be reached or did not take everything.</summary>
    /// <param name="known">The mark of the design as it was when the user opened or saved it last.</param>
    IEnumerator Send(ProjectVM project, CustomerRoomDTO room, RoomDesignDTO design, string known)
    {
        if (QVSConnectionPool.AccessToken.Length == 0) yield break;
        var (hasPictures, wallsRefused) = (false, false);
        for (var tries = 0; tries < MostTries; tries++)
        {
            if (!wallsRefused && room is { Id: > 0, WallsUnanswered: true, KnownWalls: not null })
            {
                var comparing = Run(SetRoomApart(project, room, design));
                yield return comparing;
                if (comparing.Last is not true) break;
            }
            var isThere = project.Id > 0 && room.Id > 0 && design.Id > 0;
            picturesLost |= !isThere;
            var preparing = Run(isThere ? SetApart(project, room, design, known) : Register(project, room, design));
            yield return preparing;
            if (preparing.Last is not true) break;
            // What was made just now has to be compared too, and what the backend doesn't know has to be made.
            if (!isThere || design.Id <= 0) continue;
            // Pictures and walls take their time, and somebody else may have saved either meanwhile.
            if (!hasPictures)
            {
                hasPictures = true;
                var pictures = Run(SendPictures(room, design));
                yield return pictures;
                if (pictures.Last is true) continue;
            }
            if (room.WallsUnanswered && !wallsRefused)
            {
                var walls = Run(Need<WallRepository>().SaveWalls(room, project.Id, project.CustomerAddressId));
                yield return walls;
                wallsRefused = walls.Last is false;
                continue;
            }
            SavingWalls = !room.WallsUnanswered;
            var sending = Run(Need<RoomDesignRepository>().SaveRoomDesignCoroutine(design));
            yield return sending;
            if (sending.Last is HttpStatusCode.Conflict) continue;
            yield return SavingWalls ? sending.Last : null;
            yield break;
        }
        yield return null;
    }

    /// <summary>
    /// Gives a design a record of its own where somebody else has changed the one that it had. The last value tells whether it can go on.
    /// </summary>
    IEnumerator SetApart(ProjectVM project, CustomerRoomDTO room, RoomDesignDTO design, string known)
    {
        var listing = Run(Need<RoomDesignRepository>().GetDesigns(room.Id, project.Id));
        yield return listing;
        var designs = listing.Last as List<RoomDesignDTO>;
        // A refusal may mean that the room has gone.
        if (designs is null && Refusal.Length == 0)
        {
            yield return false;
            yield break;
        }
        var theirs = designs?.Find(other => other.Id == design.Id);
        if (theirs is not null && IsSame(theirs, design) && !IsAnother(theirs, design, known))
        {
            picturesLost |= HasFallenBack(theirs, design);
            // Backends refuse a save that names an older state than theirs.
            design.ModifyNr = theirs.ModifyNr;
            yield return true;
            yield break;
        }
        if (theirs is null || !IsSame(theirs, design))
        {
            // Somebody may have deleted the project. Or the backend has begun anew, and has another customer's room under this number.
            var looking = Find(project.Id);
            yield return looking;
            var (answered, found) = looking.Result;
            if (!answered || RoomOf(found, room.Id, room.CreateDate) is null)
            {
                if (answered)
                {
                    var isThere = found is not null && (found.ProjectName, found.CustomerId) == (project.ProjectName, project.CustomerId);
                    MakeUnknown(project, room, design, isThere);
                    (begunAnew, Refusal) = (true, "");
                }
                yield return answered;
                yield break;
            }
        }
        if (designs is null)
        {
            yield return false;
            yield break;
        }
        var before = design.Id;
        var making = Run(Need<RoomDesignRepository>().SaveBeside(room, project, design, designs));
        yield return making;
        if (making.Last is true)
        {
            if (theirs is not null) TakeStored(room, theirs);
            else room.RoomDesigns?.RemoveAll(known => known.Id == before);
            SavedBeside?.Invoke(design.Title ?? "", false);
        }
        yield return making.Last;
    }

    /// <summary>Somebody else has saved the design since. A save of this program whose answer was lost is no other one.</summary>
    static bool IsAnother(RoomDesignDTO stored, RoomDesignDTO own, string known)
    {
        if (HasFallenBack(stored, own)) return false;
        // Backends round times differently in different answers.
        if (stored.ModifyNr == own.ModifyNr && Math.Abs((stored.ModifyDate - own.ModifyDate).TotalSeconds) < 1) return false;
        var mark = DesignMark.Of(stored);
        return mark != known && own.Unanswered?.Contains(mark) != true;
    }
}
