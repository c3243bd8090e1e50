using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora;

// What this device alone knows goes by negative numbers here. The backend makes it, and from then on it goes by the backend's.
sealed partial class DesignSave
{
    /// <summary>The backend had the design once, and has got it anew.</summary>
    bool begunAnew;

    static int NewNumber => -Random.Shared.Next(1, int.MaxValue);

    /// <summary>The same name, with a number where others have it.</summary>
    static string FreeName(string? name, Predicate<string> isTaken)
    {
        var free = name ?? "";
        for (var number = 2; isTaken(free); number++)
            free = $"{name} ({number})";
        return free;
    }

    /// <summary>
    /// Has the backend make the project, the room and the design, as far as it does not have them. Each takes its number as soon as it is
    /// there, so another try goes on where this one ended.
    /// </summary>
    async Steps MakeWhatIsMissing()
    {
        if (project.Id < 0 && room.Id < 0 && room.CreateDate != default)
            await TakeFromThisServer();
        if (project.Id < 0 && !CustomerQuestion.IsSettled(project, project.CustomerMail))
            await AskAboutCustomer();
        // Another one means that there was a try before.
        if (design.Unanswered is { Count: > 1 })
            await TakeFromEarlierTry();
        if (project.Id < 0)
            await MakeProject();
        // The copy follows at once: should the program end now, the next thing may take the server long.
        if (Numbers != kept)
            await Keep(design);
        if (room.Id <= 0)
        {
            Show(SaveStep.NewRoom);
            TakeNumbers(Taken(await session.Need<RoomRepository>().AddNewRoom(project, room.RoomTypeId, room.Description ?? "")));
            await Keep(design);
        }
        if (design.Id <= 0)
        {
            Show(SaveStep.NewDesign);
            await MakeDesign(design.Title ?? "01");
        }
        Show(SaveStep.Design);
    }

    /// <summary>The project was kept with another server, or by an earlier version. The present server may have it all the same.</summary>
    async Steps TakeFromThisServer()
    {
        var found = await FindProject(LocalProjects.Counterpart(project.Id));
        if (SavedWork.RoomOf(found, LocalProjects.Counterpart(room.Id), room.CreateDate) is not { } there)
            return;
        Repository.TakeIds(project, found!);
        LocalProjects.Renumber([.. project.CustomerRooms, room], project.Id, known: true);
        var designThere = LocalProjects.Counterpart(design.Id);
        var own = there.RoomDesigns?.Find(known => known.Id == designThere && SavedWork.IsSame(known.CreateDate, design.CreateDate));
        (design.Id, design.ProjectId, design.CustomerRoomId) = (own?.Id ?? design.Id, project.Id, there.Id);
    }

    /// <summary>Whoever named the customer without an answer could not be asked whether he means him.</summary>
    async Steps AskAboutCustomer()
    {
        Show(SaveStep.Customer);
        var asking = new CustomerQuestion(project.CustomerMail);
        await asking.Request;
        var answer = asking.Answer;
        if (answer == CustomerAnswer.Known)
            Problem = CustomerQuestion.Tell(project.CustomerMail);
        else if (answer == CustomerAnswer.None)
            TakeRefusal(asking.Request);
        if (answer != CustomerAnswer.Unknown)
            throw new NotTakenException();
        project.CustomerChecked = true;
        // Should the next answer be lost, the backend knows him by the next start.
        await Keep(design);
    }

    /// <summary>The backend may have made some of it when its answer was lost. The user would have it twice.</summary>
    async Steps TakeFromEarlierTry()
    {
        foreach (var id in project.Id > 0 ? [project.Id] : await FindAlike())
        {
            var made = await FindProject(id);
            // Somebody may have deleted what there was, or the backend has gone back and given its number to another project.
            if (project.Id > 0 && !(room.Id > 0 ? SavedWork.RoomOf(made, room.Id, room.CreateDate) is not null : IsThisProject(made)))
            {
                BeginAnew(made);
                return;
            }
            if (made is null)
                continue;
            var rooms = made.CustomerRooms ?? [];
            var ours = rooms.Find(known =>
                room.Id > 0
                    ? known.Id == room.Id
                    : !project.CustomerRooms.Exists(one => one.Id == known.Id) && SavedWork.IsFromEarlierTry(known, room, design)
            );
            // A project with other rooms alone is one that the user has had before.
            if (ours is null && rooms.Count > 0 && project.Id < 0)
                continue;
            if (project.Id < 0)
                Repository.TakeIds(project, made);
            if (ours is null)
                return;
            if (room.Id <= 0)
                TakeNumbers(ours);
            if (design.Id > 0)
                return;
            var listed = (room.RoomDesigns ?? []).Select(known => known.Id).ToHashSet();
            if (ours.RoomDesigns?.Find(known => !listed.Contains(known.Id) && SavedWork.IsFromEarlierTry(known, design)) is { } stored)
                TakeNumbers(stored);
            return;
        }
    }

    /// <summary>What this device has by a number of the backend is another project, whatever it is called.</summary>
    async Steps<int[]> FindAlike()
    {
        var alike = (await EarlierProjects.Alike(project)).Record ?? throw new NotTakenException();
        await session.GetLocalProjects();
        alike = Array.FindAll(alike, id => session.LocalProjectDetailList.LastOf(id) < 0);
        session.ForgetLocalProjects();
        return alike;
    }

    async Steps MakeProject()
    {
        Show(SaveStep.NewProject);
        var request = Repository.CreateProject(project);
        await request;
        if (request.Result<Project>() is { } made)
        {
            Repository.TakeIds(project, made);
            return;
        }
        TakeRefusal(request);
        if (Refusal.Length > 0)
            Problem =
                request.RefusalText() is { Length: > 0 } why ? why
                : session.User ? Texts.Of("Proje Oluşturulamadı", "Creating Project Failed")
                : Texts.Of("Proje oluşturulamadı. Admin mail adresiyle proje oluşturamazsınız", "Creating Project Failed !");
        throw new NotTakenException();
    }

    async Steps MakeDesign(string title) =>
        TakeNumbers(Taken(await Designs.CreateNewDesignSelectedRoom(room.Id, project.Id, title, design.Description ?? "")));

    /// <summary>
    /// The backend does not have the room any more, and maybe not the project: they become new ones there. Its other rooms stay on this
    /// device until somebody saves them.
    /// </summary>
    /// <param name="there">What the backend has under the project's number, which may be another one.</param>
    void BeginAnew(Project? there)
    {
        var hasProject = IsThisProject(there);
        var id = NewNumber;
        if (!hasProject)
            project.Id = id;
        LocalProjects.Renumber(hasProject ? [room] : [.. project.CustomerRooms, room], project.Id, known: false);
        (room.Id, room.ProjectId, room.CreateDate, room.WallsUnanswered) = (id, project.Id, default, true);
        (design.Id, design.ProjectId, design.CustomerRoomId, design.CreateDate) = (id, project.Id, id, default);
        (begunAnew, Refusal) = (true, "");
    }

    bool IsThisProject(Project? there) =>
        there is not null
        && there.CustomerId == project.CustomerId
        // The lists call one without a name by its code.
        && ProjectName.Shown(there.ProjectName, there.ProjectCode) == ProjectName.Shown(project.ProjectName, project.ProjectCode);

    void TakeNumbers(CustomerRoomDTO made)
    {
        (room.Id, room.ProjectId, room.CreateDate, room.WallsUnanswered, room.KnownWalls) = (
            made.Id,
            project.Id,
            made.CreateDate,
            true,
            [DesignMark.OfWalls(made)]
        );
        (room.RoomTypeId, room.RoomType, room.Description) = (made.RoomTypeId, made.RoomType, made.Description);
    }

    void TakeNumbers(RoomDesignDTO made)
    {
        (design.Id, design.ProjectId, design.CustomerRoomId, design.Title) = (made.Id, made.ProjectId, made.CustomerRoomId, made.Title);
        (design.CreateDate, design.CreatorId) = (made.CreateDate, made.CreatorId);
        (design.ModifyDate, design.ModifyNr) = (made.ModifyDate, made.ModifyNr);
        if (made.CustomerRoomProducts is { Count: > 0 })
            return;
        // All its objects are new there.
        foreach (var placed in design.CustomerRoomProducts ?? [])
            placed.ObjState = 1;
    }
}
