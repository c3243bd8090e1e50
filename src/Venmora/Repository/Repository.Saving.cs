using System.Collections;
using Engine;
using Venmora.Backend;

namespace Venmora;

// Whatever saves the open design goes through SaveRoom. A save goes to this device first. Then the user goes on, while the backend takes the records.
public sealed partial class Repository
{
    /// <summary>Seconds after which a product that hangs at the pointer does not hold up a save any more, and neither does the design's picture.</summary>
    const double Patience = 3;

    Routine? saving;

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

    /// <summary>Somebody else has saved the design between the question for its state and the save.</summary>
    internal bool Overtaken { get; set; }

    /// <summary>The backend has answered, but not taken everything.</summary>
    public bool SaveRefused { get; internal set; }

    /// <summary>Somebody else has saved the design meanwhile, so this one has become another one with this name.</summary>
    public event Action<string>? SavedBeside;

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
        IsKeeping = true;
        if (saving is { Done: false }) next = designer;
        else saving = Run(SaveInTurn());
        // Whoever waits may leave; the save goes on.
        while (saving is { Done: false }) yield return null;
    }

    IEnumerator SaveInTurn()
    {
        do
        {
            next = null;
            yield return SaveOnce();
        }
        while (IsFollowed);
        var leaves = closing is not null && closing == Designer && Saved.Place != SavePlace.Nowhere;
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

    /// <summary>What the user has saved does not stand on this device yet, so nothing may end before it does.</summary>
    public bool IsKeeping { get; private set; }

    Routine? ending;

    /// <summary>A window that is closed meanwhile closes when the copy stands, unless there was no room for it.</summary>
    bool MayClose()
    {
        if (!IsKeeping) return true;
        if (ending is not { Done: false }) ending = Run(EndWhenKept());
        return false;
    }

    IEnumerator EndWhenKept()
    {
        while (IsKeeping) yield return null;
        if (Object.World!.AskToClose()) Object.World.End();
    }

    /// <summary>Whether a save is under way.</summary>
    public bool IsSaving => saving is { Done: false };

    IEnumerator SaveOnce()
    {
        (SavingWalls, SavingDesign, SaveRefused, SaveProblem, picturesMissing) = (false, false, false, "", false);
        Saved = Saved with { Busy = true, Step = SaveStep.Design };
        var (designer, before) = (Designer, SelectedDesign);
        yield return RefreshSelectedRoomAndDesign();
        if (designer != Designer || this is not { SelectedProject: { } project, SelectedRoom: { } room, SelectedDesign: { } design })
        {
            IsKeeping = IsFollowed;
            Saved = Saved with { Busy = IsFollowed };
            yield break;
        }
        var (picture, photo) = (designer?.TakePicture(), designer?.TakePhoto());
        var marking = Task.Run(() => (Before: before is null ? "" : DesignMark.Of(before), Now: DesignMark.Of(design)));
        yield return marking;
        design.Unanswered = [.. design.Unanswered ?? [], marking.Result.Now];

        var keeping = Run(Keep(project, room, design));
        yield return keeping;
        var isHere = keeping.Last is true;
        IsKeeping = IsFollowed;
        Saved = new SaveState(isHere ? SavePlace.Device : SavePlace.Nowhere, DateTime.Now, Busy: true);
        if (isHere && picture is not null) yield return KeepCard(design.Id, picture);

        var formerly = (project.Id, room.Id, design.Id);
        var sending = Run(Send(project, room, design, marking.Result.Before));
        yield return sending;
        if (sending.Last is not RoomDesignDTO stored)
        {
            // A project may have come into being on the backend although its design has not.
            if (formerly != (project.Id, room.Id, design.Id)) yield return Keep(project, room, design, formerly);
            Saved = Saved with { Busy = IsFollowed };
            yield break;
        }
        // What the backend lists are the photos of all saves.
        stored.RoomDesignImages = design.RoomDesignImages;
        TakeStored(room, stored);
        lastStored = new KeptDesign(room, stored);
        yield return Keep(project, room, photo is null ? stored : WithoutPhoto(stored), formerly);
        if (picture is not null && stored.Id != formerly.Item3) yield return KeepCard(stored.Id, picture);
        if (photo is var (record, file) && !IsFollowed)
        {
            Saved = Saved with { Step = SaveStep.Photo };
            var showing = Run(SendPhoto(stored, record, file));
            yield return showing;
            if (showing.Last is true) yield return Keep(project, room, stored);
        }
        if (picture is not null && !IsFollowed && !HasCardPicture(stored.Id))
        {
            Saved = Saved with { Step = SaveStep.CardPicture };
            // The design is safe: a slow line holds nobody up for its picture.
            var showing = Run(RoomDesignRepository.SendPreview(stored, picture));
            for (var since = Object.World!.Clock.RealNow; !showing.Done && Object.World.Clock.RealNow - since < Patience;) yield return null;
        }
        Saved = new SaveState(SavePlace.Backend, DateTime.Now, Busy: IsFollowed);
        if (!IsFollowed) TellMissingPictures();
    }

    /// <summary>The lists of the session show what is stored now.</summary>
    static void TakeStored(CustomerRoomDTO room, RoomDesignDTO stored)
    {
        var designs = room.RoomDesigns ??= [];
        var at = designs.FindIndex(design => design.Id == stored.Id);
        if (at < 0) designs.Add(stored);
        else designs[at] = stored;
    }

    /// <summary>Brings the chosen room and design up to date with what stands in the open designer.</summary>
    public IEnumerator RefreshSelectedRoomAndDesign()
    {
        if (Designer is not { } designer) yield break;
        for (var since = Object.World!.Clock.RealNow; designer == Designer && !designer.IsSettled && Object.World.Clock.RealNow - since < Patience;) yield return null;
        // The room has gone meanwhile: what is chosen now may be another one.
        if (designer != Designer) yield break;
        yield return designer.KeepPictures(new DesignPictures(LocalProjectPath));
        if (designer != Designer) yield break;
        // Whoever keeps or sends the last records has them to himself.
        if (SelectedRoom is { } room) designer.WriteWalls(room);
        if (SelectedDesign is { } design)
        {
            SelectedDesign = design.Twin();
            designer.WriteDesign(SelectedDesign);
        }
        yield return null;
    }

    /// <summary>Keeps a design on this device. The last value tells whether it stands there.</summary>
    IEnumerator Keep(ProjectVM project, CustomerRoomDTO room, RoomDesignDTO design, (int, int, int) formerly = default)
    {
        // Somebody else may be signed in by the time the backend has answered.
        var (folder, keeper, ownProject, ownRoom) = (LocalProjectPath, project.Keeper ??= Keeper, project.Twin(), room.Twin());
        (ownProject.CustomerRooms, ownRoom.RoomDesigns) = ([.. project.CustomerRooms], [.. room.RoomDesigns ?? []]);
        var writing = Task.Run(() =>
        {
            LocalProjects.Change(folder, current => current.Keep(ownProject, ownRoom, design, formerly), keeper);
            return new DesignPictures(folder).WriteRest();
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
        if (project.Id < 0 || room.Id <= 0 || design.Id <= 0)
        {
            var registering = Run(Register(project, room, design));
            yield return registering;
            if (registering.Last is not true)
            {
                yield return null;
                yield break;
            }
        }
    again:
        Overtaken = false;
        var asking = Run(Need<RoomDesignRepository>().GetDesigns(room.Id, project.Id));
        yield return asking;
        if (asking.Last is not List<RoomDesignDTO> designs)
        {
            yield return null;
            yield break;
        }
        var theirs = designs.Find(other => other.Id == design.Id);
        if (theirs is null || IsAnother(theirs, design, known))
        {
            var making = Run(Need<RoomDesignRepository>().SaveBeside(room, project, design, designs));
            yield return making;
            if (making.Last is not true)
            {
                yield return null;
                yield break;
            }
            if (theirs is not null) TakeStored(room, theirs);
            SavedBeside?.Invoke(design.Title ?? "");
        }
        else design.ModifyNr = theirs.ModifyNr;
        yield return SendPictures(room, design);
        if (room.WallsUnanswered) yield return Need<WallRepository>().SaveWalls(room, project.Id, project.CustomerAddressId);
        else SavingWalls = true;
        var sending = Run(Need<RoomDesignRepository>().SaveRoomDesignCoroutine(design));
        yield return sending;
        if (Overtaken) goto again;
        yield return SavingWalls ? sending.Last : null;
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
