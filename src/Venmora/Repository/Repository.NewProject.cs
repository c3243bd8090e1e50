using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora;

public sealed partial class Repository
{
    /// <summary>Makes a project that only this device knows, and puts the open design into it. The next save keeps it, and brings it to the backend when that can be reached.</summary>
    public void BeginProject(string projectName, string customerName, string phone, string mail, string address)
    {
        // The backend counts upwards from 1. What was described before is described anew.
        var id = SelectedProject is { Id: < 0 and var known } ? known : -Random.Shared.Next(1, int.MaxValue);
        var (design, first, before) = (SelectedDesign?.Twin() ?? new RoomDesignDTO(), CustomerShort.FirstNamesOf(customerName), CustomerShort.FirstNamesOf(SelectedProject?.CustomerName));
        (design.Id, design.ProjectId, design.CustomerRoomId) = (id, id, id);
        var room = SelectedRoom?.Twin() ?? new CustomerRoomDTO();
        (room.Id, room.ProjectId, room.RoomDesigns, room.WallsUnanswered) = (id, id, [], true);
        // What has no name of its own is called after the customer, also after another one than before.
        if (string.IsNullOrEmpty(room.Description) || room.Description == before) room.Description = first;
        if (string.IsNullOrEmpty(design.Title) || design.Title == before) design.Title = first;
        if (string.IsNullOrEmpty(design.Description)) design.Description = "Tasarim";
        // Walls that still named the room of an earlier project would take the place of those there.
        room.CustomerRoomWalls = room.CustomerRoomWalls?.ConvertAll(wall =>
        {
            var own = wall.Twin();
            (own.WallId, own.CustomerRoomId) = (0, 0);
            return own;
        });
        SelectedProject = new ProjectVM
        {
            Id = id, ProjectName = projectName, CustomerName = customerName, CustomerPhone = phone, CustomerMail = mail, ProjectStatusDescription = Offline,
            CustomerAddress = new CustomerAddressDTO { Address1 = address }
        };
        (SelectedRoom, SelectedDesign, Project) = (room, design, true);
    }

    const string Offline = "Offline";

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
        if (design.Unanswered is { Count: > 1 })
        {
            var looking = Run(TakeMade(project, room, design));
            yield return looking;
            if (looking.Last is not true)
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
                if (!request.NotReached()) (SaveRefused, SaveProblem) = (true, request.RefusalText() is { Length: > 0 } why ? why
                    : User ? Texts.Of("Proje Oluşturulamadı", "Creating Project Failed") : Texts.Of("Proje oluşturulamadı. Admin mail adresiyle proje oluşturamazsınız", "Creating Project Failed !"));
                yield return false;
                yield break;
            }
            TakeIds(project, made);
        }
        if (room.Id <= 0)
        {
            Saved = Saved with { Step = SaveStep.NewRoom };
            var adding = Run(Need<RoomRepository>().AddNewRoom(project, Math.Max(1, room.RoomTypeId), room.Description ?? ""));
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

    static void TakeIds(CustomerRoomDTO room, CustomerRoomDTO made, int project) => (room.Id, room.ProjectId, room.RoomTypeId, room.RoomType, room.Description, room.WallsUnanswered) =
        (made.Id, project, made.RoomTypeId, made.RoomType, made.Description, true);
}
