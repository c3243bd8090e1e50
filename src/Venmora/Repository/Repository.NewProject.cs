using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora;

public sealed partial class Repository
{
    /// <summary>Makes a project that only this device knows, and puts the open design into it. The next save keeps it, and brings it to the backend when that can be reached.</summary>
    /// <param name="apart">The open project stays as it was saved last. Otherwise one that only this device knows is described anew.</param>
    /// <param name="customerChecked">Nothing has to be asked about the customer any more.</param>
    public void BeginProject(string projectName, string customerName, string phone, string mail, string address, bool apart = false, bool customerChecked = true)
    {
        // The backend counts upwards from 1.
        var id = !apart && SelectedProject is { Id: < 0 and var known } ? known : -Random.Shared.Next(1, int.MaxValue);
        var (design, first, before) = (SelectedDesign?.Twin() ?? new RoomDesignDTO(), CustomerShort.FirstNamesOf(customerName), CustomerShort.FirstNamesOf(SelectedProject?.CustomerName));
        (design.Id, design.ProjectId, design.CustomerRoomId) = (id, id, id);
        // What the backend may have taken already was another project's.
        if (id != SelectedProject?.Id) (design.Unanswered, design.CreateDate, design.ModifyDate, design.ModifyNr) = (null, default, default, 0);
        var room = SelectedRoom?.Twin() ?? new CustomerRoomDTO();
        (room.Id, room.ProjectId, room.RoomDesigns, room.WallsUnanswered, room.CreateDate) = (id, id, [], true, default);
        // What has no name of its own is called after the customer, also after another one than before. He himself knows whose it is.
        if (string.IsNullOrEmpty(room.Description) || room.Description == before) room.Description = User ? RoomRepository.OfCustomer : first;
        if (string.IsNullOrEmpty(design.Title) || design.Title == before) design.Title = User ? DesignName.First : first;
        if (string.IsNullOrEmpty(design.Description)) design.Description = DesignName.Undescribed;
        SelectedProject = new ProjectVM
        {
            Id = id, ProjectName = projectName, CustomerName = customerName, CustomerPhone = phone, CustomerMail = mail, ProjectStatusDescription = Offline,
            CustomerAddress = new CustomerAddressDTO { Address1 = address }, CustomerChecked = customerChecked
        };
        (SelectedRoom, SelectedDesign, Project) = (room, design, true);
    }

    internal const string Offline = "Offline";

    /// <summary>Has the backend make a project, together with its customer. From then on it goes by the ids of the answer.</summary>
    internal static HttpRequest CreateProject(ProjectVM project) => QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.ADD_QUICK_PROJECT, new AddQuickProject
    {
        ProjectName = project.ProjectName, CustomerName = project.CustomerName, CustomerMail = project.CustomerMail, Address = project.CustomerAddress?.Address1 ?? "",
        CustomerPhone = string.IsNullOrEmpty(project.CustomerPhone) ? Contacts.NoPhone : project.CustomerPhone
    }.ToJSON());

    /// <summary>
    /// Gives a project of this device its counterpart on the backend, with the room and the design. Each of them is marked as soon as it is
    /// there, so another try goes on where this one ended. The last value tells whether all are there.
    /// </summary>
    IEnumerator Register(ProjectVM project, CustomerRoomDTO room, RoomDesignDTO design)
    {
        if (project.Id < 0 && room.Id < 0 && room.CreateDate != default)
        {
            var looking = Find(LocalProjects.Counterpart(project.Id));
            yield return looking;
            if (!looking.Result.Answered)
            {
                yield return false;
                yield break;
            }
            var found = looking.Result.Found;
            if (RoomOf(found, LocalProjects.Counterpart(room.Id), room.CreateDate) is not null) GoOnWith(found!, project, room, design);
        }
        if (project.Id < 0 && !CustomerQuestion.IsSettled(project, project.CustomerMail))
        {
            // Whoever named him without an answer could not be asked.
            Saved = Saved with { Step = SaveStep.Customer };
            var asking = new CustomerQuestion(project.CustomerMail);
            yield return asking.Request;
            var answer = asking.Answer;
            if (answer == CustomerAnswer.Known) SaveProblem = CustomerQuestion.Tell(project.CustomerMail);
            else if (answer == CustomerAnswer.None) TakeRefusal(asking.Request);
            if (answer != CustomerAnswer.Unknown)
            {
                yield return false;
                yield break;
            }
            project.CustomerChecked = true;
        }
        if (design.Unanswered is { Count: > 1 })
        {
            var looking = TakeMade(project, room, design);
            yield return looking;
            if (!looking.Result)
            {
                yield return false;
                yield break;
            }
        }
        if (project.Id < 0)
        {
            Saved = Saved with { Step = SaveStep.NewProject };
            var request = CreateProject(project);
            yield return request;
            if (request.Result<Project>() is not { } made)
            {
                TakeRefusal(request);
                if (Refusal.Length > 0) SaveProblem = request.RefusalText() is { Length: > 0 } why ? why
                    : User ? Texts.Of("Proje Oluşturulamadı", "Creating Project Failed") : Texts.Of("Proje oluşturulamadı. Admin mail adresiyle proje oluşturamazsınız", "Creating Project Failed !");
                yield return false;
                yield break;
            }
            TakeIds(project, made);
        }
        if (room.Id <= 0)
        {
            Saved = Saved with { Step = SaveStep.NewRoom };
            var adding = Run(Need<RoomRepository>().AddNewRoom(project, room.RoomTypeId, room.Description ?? ""));
            yield return adding;
            if (adding.Last is not CustomerRoomDTO made)
            {
                yield return false;
                yield break;
            }
            TakeIds(room, made, project.Id);
        }
        if (design.Id <= 0)
        {
            Saved = Saved with { Step = SaveStep.NewDesign };
            var adding = Run(Need<RoomDesignRepository>().CreateNewDesignSelectedRoom(room.Id, project.Id, design.Title ?? "01", design.Description ?? ""));
            yield return adding;
            if (adding.Last is not RoomDesignDTO made)
            {
                yield return false;
                yield break;
            }
            RoomDesignRepository.TakeIds(design, made);
        }
        Saved = Saved with { Step = SaveStep.Design };
        yield return true;
    }

    internal static void TakeIds(ProjectVM project, Project made) => (project.Id, project.CustomerId, project.CustomerAddressId, project.ProjectCode, project.ProjectStatusDescription) =
        (made.Id, made.CustomerId, made.CustomerAddressId, made.ProjectCode, null);

    static void TakeIds(CustomerRoomDTO room, CustomerRoomDTO made, int project) => (room.Id, room.ProjectId, room.RoomTypeId, room.RoomType, room.Description, room.CreateDate, room.WallsUnanswered) =
        (made.Id, project, made.RoomTypeId, made.RoomType, made.Description, made.CreateDate, true);

    /// <summary>
    /// Asks the backend for a project, and tells whether it has answered. There is none where it has gone, or the user may not see it.
    /// </summary>
    static async Steps<(bool Answered, Project? Found)> Find(int project)
    {
        var asking = new ProjectRequest(project);
        await asking.Read();
        return (asking.Found is not null || asking.Request.Status is 403 or 404, asking.Found);
    }

    /// <summary>The room with this number, unless it was made at another time. Where that is not known, the number decides.</summary>
    static CustomerRoomDTO? RoomOf(Project? project, int room, DateTime made) =>
        project?.CustomerRooms?.Find(known => known.Id == room && (made == default || LocalProjects.IsSame(known.CreateDate, made)));

    /// <summary>The backend has a project that went by numbers of this device.</summary>
    static void GoOnWith(Project found, ProjectVM project, CustomerRoomDTO room, RoomDesignDTO design)
    {
        TakeIds(project, found);
        LocalProjects.Renumber([.. project.CustomerRooms, room], found.Id, known: true);
        var there = found.CustomerRooms!.Find(known => known.Id == room.Id)!;
        var own = there.RoomDesigns?.Find(known => known.Id == LocalProjects.Counterpart(design.Id) && LocalProjects.IsSame(known.CreateDate, design.CreateDate));
        (design.Id, design.ProjectId, design.CustomerRoomId) = (own?.Id ?? design.Id, found.Id, there.Id);
    }

    /// <summary>The backend doesn't know these records any more: they become a new project there.</summary>
    /// <param name="isThere">Only the room has gone.</param>
    static void MakeUnknown(ProjectVM project, CustomerRoomDTO room, RoomDesignDTO design, bool isThere)
    {
        var id = -Random.Shared.Next(1, int.MaxValue);
        if (!isThere) project.Id = id;
        LocalProjects.Renumber(isThere ? [room] : [.. project.CustomerRooms, room], project.Id, known: false);
        (room.Id, room.ProjectId, room.CreateDate, room.WallsUnanswered) = (id, project.Id, default, true);
        (design.Id, design.ProjectId, design.CustomerRoomId, design.CreateDate) = (id, project.Id, id, default);
    }
}
