using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora;

public sealed partial class Repository
{
    /// <summary>
    /// Makes a project that only this device knows, and puts the open design into it. The next save keeps it, and brings it to the backend
    /// when that can be reached.
    /// </summary>
    /// <param name="apart">The open project stays as it was saved last. Otherwise one that only this device knows is described
    /// anew.</param>
    /// <param name="customerChecked">Nothing has to be asked about the customer any more.</param>
    public void BeginProject(
        string projectName,
        string customerName,
        string phone,
        string mail,
        string address,
        bool apart = false,
        bool customerChecked = true
    )
    {
        var described = (!apart || LacksProject) && SelectedProject is { Id: < 0 } own ? own : null;
        // The backend counts upwards from 1.
        var id = described?.Id ?? -Random.Shared.Next(1, int.MaxValue);
        var design = SelectedDesign?.Twin() ?? new RoomDesignDTO();
        var first = CustomerShort.FirstNamesOf(customerName);
        var before = CustomerShort.FirstNamesOf(SelectedProject?.CustomerName);
        var room = SelectedRoom?.Twin() ?? new CustomerRoomDTO();
        // One that is only described anew may have further rooms and designs.
        if (described is null)
        {
            (room.Id, room.ProjectId, room.KnownWalls) = (id, id, null);
            (design.Id, design.ProjectId, design.CustomerRoomId) = (id, id, id);
            // What the backend may have taken already was another project's.
            (design.Unanswered, design.CreateDate, design.ModifyDate, design.ModifyNr) = (null, default, default, 0);
        }
        (room.RoomDesigns, room.WallsUnanswered, room.CreateDate) = ([], true, default);
        // What has no name of its own is called after the customer, also after another one than before. He himself knows whose it is.
        if (IsCalledAfter(room.Description, before))
            room.Description = User ? RoomRepository.OfCustomer : first;
        if (IsCalledAfter(design.Title, before))
            design.Title = User ? DesignName.First : first;
        if (string.IsNullOrEmpty(design.Description))
            design.Description = DesignName.Undescribed;
        SelectedProject = new ProjectVM
        {
            Id = id,
            ProjectName = projectName,
            CustomerName = customerName,
            CustomerPhone = phone,
            CustomerMail = mail,
            ProjectStatusDescription = Offline,
            CustomerAddress = new CustomerAddressDTO { Address1 = address },
            CustomerChecked = customerChecked,
            KeptAs = described?.KeptAs,
        };
        (SelectedRoom, SelectedDesign, Project) = (room, design, true);
    }

    /// <summary>Nobody has said yet to which project the open design belongs, although this device may keep it.</summary>
    public bool LacksProject => SelectedProject is not { Id: not 0 } or { Id: < 0, ProjectName: null or "" };

    /// <summary>Where there were two of them, one has got a number.</summary>
    static bool IsCalledAfter(string? name, string customer) =>
        string.IsNullOrEmpty(name) || name == customer || name.StartsWith($"{customer} (", StringComparison.Ordinal) && name.EndsWith(')');

    internal const string Offline = "Offline";

    /// <summary>Has the backend make a project, together with its customer. From then on it goes by the ids of the answer.</summary>
    internal static HttpRequest CreateProject(ProjectVM project) =>
        QVSConnectionPool.GenerateJsonRequest(
            QVS_URL.baseURL + QVS_URL.ADD_QUICK_PROJECT,
            new AddQuickProject
            {
                ProjectName = project.ProjectName,
                CustomerName = project.CustomerName,
                CustomerMail = project.CustomerMail,
                Address = project.CustomerAddress?.Address1 ?? "",
                CustomerPhone = string.IsNullOrEmpty(project.CustomerPhone) ? Contacts.NoPhone : project.CustomerPhone,
            }.ToJSON()
        );

    internal static void TakeIds(ProjectVM project, Project made)
    {
        (project.Id, project.ProjectCode, project.ProjectStatusDescription) = (made.Id, made.ProjectCode, null);
        (project.CustomerId, project.CustomerAddressId) = (made.CustomerId, made.CustomerAddressId);
    }
}
