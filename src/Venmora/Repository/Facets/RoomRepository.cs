using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora;

/// <summary>The rooms of the open project.</summary>
public sealed partial class RoomRepository : RepositoryFacet
{
    bool asked;

    /// <summary>Names for rooms that nobody has described, by their type.</summary>
    static readonly string?[] descriptions = [null, OfCustomer, "Oturma Odasi", "Cocuk Odasi", "Yatak Odasi"];

    /// <summary>What every room is called that a customer adds.</summary>
    internal const string OfCustomer = "Salon";

    /// <remarks>Customers are not asked about their room.</remarks>
    public Steps<Answer<CustomerRoomDTO>> AddNewRoom(int type, string description) =>
        AddNewRoom(Repository.SelectedProject, Repository.User ? Unknown : type, description);

    /// <summary>The type of a room of which nobody has said what it is.</summary>
    const int Unknown = 0;

    /// <summary>The room that was asked for last, while nobody has answered: the backend may have made it.</summary>
    (int Project, int Type, string? Name)? unheard;

    /// <summary>Adds a room without walls to a project.</summary>
    internal async Steps<Answer<CustomerRoomDTO>> AddNewRoom(ProjectVM? project, int type, string description)
    {
        if (type == Unknown)
            (type, description) = (1, Repository.User ? "" : description);
        var name = description.Length > 0 ? description : descriptions.ElementAtOrDefault(type);
        var wanted = (project?.Id ?? 0, type, name);
        if (unheard == wanted)
        {
            var asking = new ProjectRequest(project!.Id);
            if (await asking.Read() is not { } found)
                return new(asking.Request, null);
            var alike = found.CustomerRooms?.Where(room =>
                (room.RoomTypeId, room.Description) == (type, name) && SavedWork.IsUntouched(room)
            );
            if (alike?.FirstOrDefault(room => !project.CustomerRooms.Exists(known => known.Id == room.Id)) is { } earlier)
            {
                unheard = null;
                return new(asking.Request, earlier);
            }
        }
        unheard = wanted;
        var request = QVSConnectionPool.GenerateJsonRequest(
            QVS_URL.baseURL + QVS_URL.ADD_ROOM,
            new AddRoomViewModel
            {
                ProjectId = project?.Id ?? 0,
                CustomerAddressId = project?.CustomerAddressId ?? 0,
                RoomTypeId = type,
                Description = name,
            }.ToJSON()
        );
        await request;
        var made = request.Result<CustomerRoomDTO>();
        if (made is not null || !request.IsUnheard())
            unheard = null;
        return new(request, made);
    }

    /// <summary>
    /// Has the server keep a copy of a project under a code of its own. Returns why it has not; nothing to say when it has.
    /// </summary>
    internal static async Steps<string> SpecialSave(ProjectVM project)
    {
        var request = QVSConnectionPool.Client.Do(QVS_URL.SAVE_AS, $"{project.ProjectCode}");
        await request;
        if (request.Failed)
            Log.Warning($"request error: {request.Error}");
        return request.Failed ? request.Failure("Proje kopyalanamadı.", "The project was not copied.") : "";
    }

    /// <summary>Asks for the kinds of rooms, once in a session; the answer is only written down.</summary>
    public void GetRoomType()
    {
        if (asked)
            return;
        asked = true;
        Run(GetRoomTypeRequest());
    }

    static IEnumerator GetRoomTypeRequest()
    {
        var request = QVSConnectionPool.Client.PostEmpty(QVS_URL.GetRoomTypeList);
        yield return request;
        if (!request.Failed && !VenmoraConfiguration.INCREASE_PERFORMANCE)
            Log.Info("RoomTypes:" + request.Text);
    }
}
