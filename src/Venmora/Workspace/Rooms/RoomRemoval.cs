using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>How a room is deleted. Its walls have no control of their own, so they go with it; designs keep it.</summary>
static class RoomRemoval
{
    public static (string, string) Ask(string title, int count, string? text)
    {
        var several = Texts.Of($"{count} oda silinsin mi?", $"Delete {count} rooms?");
        return (count == 1 ? RecordCard.AskForOne(title) : several, text ?? Texts.Of("Bu işlem geri alınamaz.", "This cannot be undone."));
    }

    /// <summary>The backend refuses a room that has walls or designs.</summary>
    public static IEnumerable<HttpRequest> Requests(CustomerRoomDTO room)
    {
        if (KeptBecause(room) is null)
        {
            var asking = RoomDesignRepository.AskDesigns(room.Id, Repository.Current.SelectedProject?.Id ?? room.ProjectId);
            yield return asking;
            // Where the answer cannot be read, the room may have designs that need its walls.
            if (asking.BareResult<List<RoomDesignDTO>>() is { } designs && designs.TrueForAll(IsEmptyFirstOne))
            {
                foreach (var design in designs)
                    yield return DesignCard.RequestRemoval(design);
                if (room.CustomerRoomWalls is { Count: > 0 })
                {
                    var bare = room.Twin();
                    (bare.CustomerRoomWalls, bare.RoomDesigns, bare.ModifyNr) = ([], null, 0);
                    yield return QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.UpdateWalls, bare.ToJSON());
                }
            }
        }
        yield return QVSConnectionPool.Client.Do(QVS_URL.DeleteCustomerRoom, $"/{room.Id}");
    }

    /// <summary>A customer's room gets a design at once, and he has no list of designs to delete it from.</summary>
    static bool IsEmptyFirstOne(RoomDesignDTO design) =>
        Repository.Current.User
        && design.Title == DesignName.First
        && (design.CustomerRoomProducts ?? []).TrueForAll(placed => placed.Package is null);

    public static string RefusalFor(string title) =>
        Repository.Current.User
            ? Texts.Of(
                $"“{title}” silinemedi: içinde eşya var. Odayı boşaltıp kaydedin, sonra silin.",
                $"“{title}” was not deleted: there is furniture in it. Clear the room and save it, then delete it."
            )
            : Texts.Of(
                $"“{title}” silinemedi: tasarımı olan oda silinemez. Önce tasarımlarını silin.",
                $"“{title}” was not deleted: a room that has designs stays. Delete its designs first."
            );

    public static string? KeptBecause(CustomerRoomDTO room) => KeptBecause(room.CreatorId);

    /// <summary>Why a customer can't delete a record; nothing where it is his own, and for staff.</summary>
    public static string? KeptBecause(string? creator) =>
        !Repository.Current.User || creator == QVSConnectionPool.UserID
            ? null
            : Texts.Of(
                "Mağazada sizin için hazırlandı. Silinmesini oradan isteyebilirsiniz.",
                "It was made for you in the store. Ask there to have it deleted."
            );
}
