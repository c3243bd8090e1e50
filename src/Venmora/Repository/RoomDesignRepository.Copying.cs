using System.Collections;
using Venmora.Backend;

namespace Venmora;

// The open design goes on as a further one, in its own room or in another.
public sealed partial class RoomDesignRepository
{
    /// <summary>Makes a design in a room and saves what stands in the designer as it, with its walls. The last value is the stored design, nothing after a failure.</summary>
    public IEnumerator SpecialSaveCreateNewDesignSelectedRoom(int RoomId, int ProjectId, string DefaultDesignName, string Description)
    {
        var making = Repository.Run(CreateNewDesignSelectedRoom(RoomId, ProjectId, DefaultDesignName, Description));
        yield return making;
        if (making.Last is RoomDesignDTO made) yield return SpecialSavePostNewRoomDesignRequest(made, ProjectId, RoomId);
        else yield return null;
    }

    IEnumerator SpecialSavePostNewRoomDesignRequest(RoomDesignDTO made, int project, int room)
    {
        yield return Repository.RefreshSelectedRoomAndDesign();
        var address = Repository.SelectedProject is { } open && open.Id == project ? open.CustomerAddressId : Repository.Projects?.Find(known => known.Id == project)?.CustomerAddressId;
        if (Repository.SelectedDesign is not { } design || address is null)
        {
            yield return null;
            yield break;
        }
        // The copy is called like the design that it was made from.
        var title = design.Title;
        TakeIds(design, made);
        (design.Title, design.CustomerRoomId, design.ProjectId, design.Unanswered) = (title, room, project, null);
        yield return Need<WallRepository>().SpeicalSaveWalls(project, room, address.Value);
        yield return SaveRoomDesignCoroutine(design);
    }

    /// <summary>Makes a further design of the room and lets this one go on as it. The last value tells whether there is one.</summary>
    internal IEnumerator SaveBeside(CustomerRoomDTO room, ProjectVM project, RoomDesignDTO design, IReadOnlyList<RoomDesignDTO> others)
    {
        var title = design.Title ?? "";
        for (var number = 2; others.Any(other => other.Title == title); number++) title = $"{design.Title} ({number})";
        var making = Repository.Run(CreateNewDesignSelectedRoom(room.Id, project.Id, title, design.Description ?? ""));
        yield return making;
        if (making.Last is RoomDesignDTO made) TakeIds(design, made);
        yield return making.Last is RoomDesignDTO;
    }

    /// <summary>The design goes on as another record of the backend.</summary>
    internal static void TakeIds(RoomDesignDTO design, RoomDesignDTO made) =>
        (design.Id, design.ProjectId, design.CustomerRoomId, design.Title, design.CreateDate, design.CreatorId, design.ModifyNr, design.ModifyDate) =
        (made.Id, made.ProjectId, made.CustomerRoomId, made.Title, made.CreateDate, made.CreatorId, made.ModifyNr, made.ModifyDate);
}
