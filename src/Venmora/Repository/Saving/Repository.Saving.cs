using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora;

// Whatever saves the open design goes through SaveRoom. The session knows which save comes next and what the user is told; each save itself
// is a DesignSave.
public sealed partial class Repository
{
    /// <summary>Seconds that a further save leaves to the one under way.</summary>
    const double Patience = 3;

    Routine? saving,
        waiting;

    /// <summary>The save under way, or the last one; and the last one that the user has asked for.</summary>
    DesignSave? save,
        last;

    /// <summary>
    /// Saves that were stopped for another design after the user had left theirs. They stand on this device, and go on when nothing else is
    /// to be saved.
    /// </summary>
    readonly List<DesignSave> left = [];

    /// <summary>Saves of what the backend is deleting at this moment. They would make it anew, and go on when it was refused.</summary>
    readonly List<DesignSave> held = [];

    IEnumerable<DesignSave> UnderWay => (IsSaving && save is not null ? left.Append(save) : left).Concat(held);

    /// <summary>
    /// The designer that wants a further save after the one under way, and the one that closes then. Another one may be open by that time.
    /// </summary>
    IOpenDesigner? next,
        closing;

    bool IsFollowed => next is not null && next == Designer;

    /// <summary>Whether a save is under way.</summary>
    public bool IsSaving => saving is { Done: false };

    /// <summary>What the user has saved does not stand on this device yet. Until then nothing ends, and nobody is signed out.</summary>
    public bool IsKeeping => IsSaving && (save is { HasKept: false } || IsFollowed);

    /// <summary>What the user has saved is on its way to the backend, which lists this project or room as it was.</summary>
    public bool IsBringing(BaseDTO record) => UnderWay.Any(one => !one.HasDesign && one.IsAbout(record));

    /// <summary>The same until its pictures have arrived too.</summary>
    bool IsUnderWay(BaseDTO? record) => UnderWay.Any(one => one.IsAbout(record));

    /// <summary>
    /// The backend may be making the open project at this moment. Whoever described it anew meanwhile would have it twice.
    /// </summary>
    public bool IsMakingProject => IsSaving && SelectedProject is { Id: < 0 } project && save?.IsAbout(project) == true;

    /// <summary>Whether the backend has taken the walls and the design of the last save.</summary>
    public bool SavingWalls => last is { HasWalls: true };
    public bool SavingDesign => last is { HasDesign: true };

    public SaveState Saved
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            SavedChanged?.Invoke();
        }
    }

    public event Action? SavedChanged;

    /// <summary>What the user has to decide before the last save can reach the backend; empty when it is nothing.</summary>
    public string SaveProblem => last?.Problem ?? "";

    /// <summary>
    /// What the backend has said against a part of the last save; empty when it has taken everything or could not be reached.
    /// </summary>
    public string Refusal => last?.Refusal ?? "";

    /// <summary>
    /// Somebody else has saved the design meanwhile, so this one has become another one with this name; or a room of its own, where he has
    /// changed the walls.
    /// </summary>
    public event Action<string, bool>? SavedBeside;

    internal void TellBeside(string name, bool isRoom) => SavedBeside?.Invoke(name, isRoom);

    /// <summary>Saves the open design. A save that is asked for during another one follows it.</summary>
    /// <param name="SaveAndClose">The designer closes when a copy stands somewhere.</param>
    public IEnumerator SaveRoom(bool SaveAndClose)
    {
        if (Designer is not { } designer)
            yield break;
        if (SelectedProject is not { Id: not 0 })
        {
            designer.AskForProject();
            yield break;
        }
        if (SaveAndClose)
            closing = designer;
        if (IsSaving)
        {
            (next, Saved) = (designer, Saved with { Busy = true });
            Run(MakeWay());
        }
        else
            saving = Run(SaveInTurn());
        // Whoever waits may leave; the save goes on.
        while (IsSaving && (IsFollowed || save == last))
            yield return null;
    }

    async Steps SaveInTurn(bool isAsked = true)
    {
        for (; isAsked || left.Count > 0; isAsked = IsFollowed)
            if (isAsked)
                await SaveOpenDesign();
            else
                await GoOnWithLeft();
    }

    async Steps SaveOpenDesign()
    {
        (next, save, last) = (null, null, null);
        if (this is not { Designer: { } designer, SelectedProject: { } project, SelectedRoom: { } room, SelectedDesign: { } design })
            return;
        Saved = Saved with { Busy = true, Step = SaveStep.Design };
        save = last = new DesignSave(this, designer, project, room, design);
        try
        {
            var state = await save.Run();
            if (save.IsOpen)
                Saved = state with { Busy = IsFollowed };
        }
        finally
        {
            // An error on the way is no reason to believe that it is saved.
            if (save is { HasKept: false, IsOpen: true })
                Saved = new SaveState(SavePlace.Nowhere, DateTime.Now);
        }
        if (!save.IsRepeated)
            save.TellRest();
        if (IsFollowed)
            return;
        // Who is asked something about the project stays.
        var leaves = closing is not null && closing == Designer && Saved.Place != SavePlace.Nowhere && SaveProblem.Length == 0;
        closing = null;
        if (leaves)
            Designer?.Close();
    }

    async Steps GoOnWithLeft()
    {
        save = left[0];
        left.RemoveAt(0);
        await save.Bring();
        save.TellRest();
    }

    /// <summary>Whether a designer has asked for a further save.</summary>
    internal bool IsNext(IOpenDesigner designer) => IsFollowed && next == designer;

    /// <summary>The lists of the session show what is stored now.</summary>
    internal void TakeStored(CustomerRoomDTO room, RoomDesignDTO stored)
    {
        List(room, stored);
        lastStored = new KeptDesign(room, stored);
    }

    internal static void List(CustomerRoomDTO room, RoomDesignDTO stored)
    {
        var designs = room.RoomDesigns ??= [];
        var at = designs.FindIndex(design => design.Id == stored.Id);
        if (at < 0)
            designs.Add(stored);
        else
            designs[at] = stored;
    }

    /// <summary>
    /// Does something that would end a save as soon as its copy stands, or there was no room for it; at once when nothing is being saved.
    /// Where another save follows, one of a new design goes to its end first. The last wish counts.
    /// </summary>
    public void WhenKept(Action act)
    {
        waiting?.Stop();
        if (IsKeeping)
            waiting = Run(WaitAndAct(act));
        else
            act();
    }

    /// <summary>What the user saves again would be lost with the program for as long as a slow backend takes for the last save.</summary>
    IEnumerator MakeWay()
    {
        for (var since = Object.World!.Clock.RealNow; IsSaving && IsFollowed; )
        {
            if (Object.World.Clock.RealNow - since > Patience)
                CutSending();
            yield return null;
        }
    }

    /// <summary>
    /// What is to be kept next does not wait for a slow backend, unless that is making something new. What is under way still reaches it,
    /// or not.
    /// </summary>
    void CutSending()
    {
        if (!IsFollowed || save is not { MayBeCut: true })
            return;
        saving!.Stop();
        // A further save of the same design brings everything.
        if (!save.IsOpen)
            left.Add(save);
        saving = Run(SaveInTurn());
    }

    IEnumerator WaitAndAct(Action act)
    {
        while (IsKeeping)
        {
            CutSending();
            yield return null;
        }
        act();
    }

    /// <summary>
    /// The program is ended from outside, as when the user leaves his desktop, and nobody can be asked. What he has not saved waits on this
    /// device alone: he chooses when he opens the design again.
    /// </summary>
    public void KeepChanges()
    {
        // What he has saved himself goes on to the backend, unless something has to be kept after it.
        IsEnding = Designer?.SaveChanges() == true || IsFollowed;
        WhenKept(() => { });
    }

    /// <summary>The program ends a little later for it. Colleagues would go on with what the backend had before.</summary>
    public bool HoldsEnd => IsEnding ? IsKeeping : IsSaving;

    internal bool IsEnding { get; private set; }

    /// <summary>Nothing goes to the backend in the next user's name. What stands on this device is offered to the last one again.</summary>
    internal void EndSending()
    {
        held.Clear();
        EndSending(_ => true);
    }

    /// <summary>Ends what is on its way for a record that was removed, and would be kept again. Returns it.</summary>
    internal List<DesignSave> EndSending(BaseDTO of) => EndSending(one => one.IsAbout(of));

    List<DesignSave> EndSending(Predicate<DesignSave> which)
    {
        var ended = left.FindAll(which);
        left.RemoveAll(which);
        if (IsKeeping || !IsSaving || save is null || !which(save))
            return ended;
        saving!.Stop();
        Saved = Saved with { Busy = false };
        ended.Add(save);
        GoOn();
        return ended;
    }

    void GoOn()
    {
        if (!IsSaving && left.Count > 0)
            saving = Run(SaveInTurn(isAsked: false));
    }

    /// <summary>Has the backend delete a record. Returns the request that has failed; nothing when it is gone.</summary>
    /// <param name="requests">Each is sent only when the one before was done.</param>
    internal async Steps<HttpRequest?> Delete(BaseDTO record, Func<IEnumerable<HttpRequest>> requests)
    {
        while (IsKeeping || IsSaving && save is { IsMaking: true } && save.IsAbout(record))
            await Wait.NextFrame;
        held.AddRange(EndSending(record));
        var refused = await Ask(requests);
        // It may have gone without being heard, and what goes on would make it anew.
        if (refused?.IsUnheard() == true)
            refused = await Ask(requests, mayBeGone: true);
        if (refused is not null)
            left.AddRange(held.Where(one => one.IsAbout(record)));
        held.RemoveAll(one => one.IsAbout(record));
        GoOn();
        return refused;
    }

    /// <summary>Returns the first request that has failed.</summary>
    static async Steps<HttpRequest?> Ask(Func<IEnumerable<HttpRequest>> requests, bool mayBeGone = false)
    {
        foreach (var request in requests())
        {
            await request;
            if (request.Failed && !(mayBeGone && request.Status == 404))
                return request;
        }
        return null;
    }

    /// <summary>The window closes when the copy of the last save stands. The designer asks after that what else would be lost.</summary>
    bool MayClose()
    {
        if (IsKeeping)
            WhenKept(Object.World!.ClosingLater());
        return !IsKeeping;
    }

    /// <summary>Has the backend keep a copy of the whole project. Returns why it has not; nothing to say when it has.</summary>
    public async Steps<string> SpecialSave()
    {
        var project = SelectedProject;
        await SaveRoom(false);
        // Whoever has opened another one meanwhile still means this one.
        return project is not null && (Saved.Place == SavePlace.Backend || SelectedProject != project)
            ? await CopyClosed(project)
            : NotCopied;
    }

    /// <summary>The same for a project whose designs are closed: what was saved last belongs into the copy too.</summary>
    public async Steps<string> CopyClosed(ProjectVM project)
    {
        while (IsUnderWay(project))
            await Wait.NextFrame;
        await GetLocalProjects();
        var missing =
            FindLocalProject(project.Id) is { } kept ? await TellMissing(kept)
            : await EarlierProjects.IsMadeFrom([.. Local.Ahead], project.Id) ? NotSent
            : "";
        return missing.Length > 0 ? missing : await RoomRepository.SpecialSave(project);
    }

    /// <summary>Tells what the backend would leave out of a copy; nothing where it has all that this device has saved there.</summary>
    static async Steps<string> TellMissing(ProjectVM kept)
    {
        if (LocalProjects.IsAhead(kept))
            return NotSent;
        var asking = new ProjectRequest(kept.Id);
        if (await asking.Read() is not { } there)
            return asking.Request.Failure("Proje kopyalanamadı.", "The project was not copied.");
        return SavedWork.FallenBack(there, kept) is { } design
            ? Texts.Of(
                $"Sunucu “{DesignName.Shown(design)}” tasarımının daha eski bir haline dönmüş. Tasarımı açıp kaydedin, sonra kopyalayın.",
                $"The server has gone back to an older version of “{DesignName.Shown(design)}”. Open the design and save it, then copy the project."
            )
            : "";
    }

    static string NotSent =>
        Texts.Of(
            "Son kaydınız sunucuya ulaşmadı, bu cihazda duruyor. Tasarımı açıp kaydedin, sonra kopyalayın.",
            "Your last save has not reached the server; this device keeps it. Open the design and save it, then copy the project."
        );

    internal static string NotCopied => Texts.Of("Projenin kopyası kaydedilemedi.", "The copy of the project was not saved.");
}
