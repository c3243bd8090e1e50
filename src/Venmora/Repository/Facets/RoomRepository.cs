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
    public IEnumerator AddNewRoom(int type, string description) => AddNewRoom(Repository.SelectedProject, Repository.User ? Unknown : type, description);

    /// <summary>The type of a room of which nobody has said what it is.</summary>
    const int Unknown = 0;

    /// <summary>The room that was asked for last, while nobody has answered: the backend may have made it.</summary>
    (int Project, int Type, string? Name)? unheard;

    /// <summary>Adds a room without walls to a project. The last value is the room, or a text that says why there is none.</summary>
    internal IEnumerator AddNewRoom(ProjectVM? project, int type, string description)
    {
        if (type == Unknown) (type, description) = (1, Repository.User ? "" : description);
        var name = description.Length > 0 ? description : descriptions.ElementAtOrDefault(type);
        var wanted = (project?.Id ?? 0, type, name);
        if (unheard == wanted)
        {
            var asking = new ProjectRequest(project!.Id);
            yield return asking.Read();
            if (asking.Found is not { } found)
            {
                yield return Refused(asking.Request);
                yield break;
            }
            var alike = found.CustomerRooms?.Where(room => (room.RoomTypeId, room.Description) == (type, name) && IsUntouched(room));
            if (alike?.FirstOrDefault(room => !project.CustomerRooms.Exists(known => known.Id == room.Id)) is { } earlier)
            {
                unheard = null;
                yield return earlier;
                yield break;
            }
        }
        unheard = wanted;
        var request = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.ADD_ROOM, new AddRoomViewModel
        {
            ProjectId = project?.Id ?? 0, CustomerAddressId = project?.CustomerAddressId ?? 0, RoomTypeId = type, Description = name
        }.ToJSON());
        yield return request;
        if (!request.NotReached()) unheard = null;
        if (request.Result<CustomerRoomDTO>() is { } made) yield return made;
        else yield return Refused(request);
    }

    /// <summary>This user has made it, and nobody has worked there.</summary>
    static bool IsUntouched(CustomerRoomDTO room) => (room.CreatorId is null || room.CreatorId == QVSConnectionPool.UserID)
        && room is { CustomerRoomWalls: null or { Count: 0 }, RoomDesigns: null or { Count: 0 } };

    string Refused(HttpRequest request)
    {
        Repository.TakeRefusal(request);
        return request.Failure("Oda eklenemedi.", "The room was not added.");
    }

    /// <summary>Has the server keep a copy of the selected project under a code of its own. The last value says why it has not, and is true when it has.</summary>
    public IEnumerator SpecialSave()
    {
        var request = QVSConnectionPool.Client.Get(QVS_URL.SAVE_AS, $"{Repository.SelectedProject?.ProjectCode}");
        yield return request;
        if (request.Failed) Log.Warning($"request error: {request.Error}");
        yield return request.Failed ? request.Failure("Proje kopyalanamadı.", "The project was not copied.") : true;
    }

    /// <summary>Asks for the kinds of rooms, once in a session; the answer is only written down.</summary>
    public void GetRoomType()
    {
        if (asked) return;
        asked = true;
        Run(GetRoomTypeRequest());
    }

    static IEnumerator GetRoomTypeRequest()
    {
        var request = QVSConnectionPool.Client.PostEmpty(QVS_URL.GetRoomTypeList);
        yield return request;
        if (!request.Failed && !VenmoraConfiguration.INCREASE_PERFORMANCE) Log.Info("RoomTypes:" + request.Text);
    }
}
