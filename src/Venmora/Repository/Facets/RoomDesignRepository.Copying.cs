using System.Collections;
using Venmora.Backend;

namespace Venmora;

// The open design goes on as a further one, in its own room or in another.
public sealed partial class RoomDesignRepository
{
    /// <summary>
    /// Saves what stands in the designer as a new design of another room, which gets its walls too, and goes on there. The design that it
    /// was made from stays as it was saved last. The last value is the stored design, nothing after a failure.
    /// </summary>
    public IEnumerator SpecialSaveCreateNewDesignSelectedRoom(int RoomId, int ProjectId)
    {
        var asking = new ProjectRequest(ProjectId);
        yield return asking.Read();
        // A save under way still belongs to the design that it was begun for.
        while (Repository.IsSaving) yield return null;
        if (asking.Found is not { } found || found.CustomerRooms?.Find(known => known.Id == RoomId) is not { } room || Repository is not { Designer: not null, SelectedDesign: { } open })
        {
            yield return null;
            yield break;
        }
        if (Repository.SelectedProject is { } project && project.Id == ProjectId)
        {
            project.CustomerRooms.RemoveAll(known => known.Id == RoomId);
            project.CustomerRooms.Add(room);
        }
        else
        {
            project = new ProjectVM { ProjectName = found.ProjectName, CustomerRooms = found.CustomerRooms };
            Repository.TakeIds(project, found);
            if (Repository.Projects?.Find(known => known.Id == ProjectId) is { } listed) (project.CustomerName, project.CustomerMail, project.CustomerPhone) = (listed.CustomerName, listed.CustomerMail, listed.CustomerPhone);
        }
        // The backend doesn't know it yet, so the save makes it there.
        var design = open.Twin();
        (design.Id, design.ProjectId, design.CustomerRoomId, design.Unanswered) = (-Random.Shared.Next(1, int.MaxValue), ProjectId, RoomId, null);
        (Repository.SelectedProject, Repository.SelectedRoom, Repository.SelectedDesign) = (project, room, design);
        yield return Repository.SaveRoom(false);
        yield return Repository.Saved.Place == SavePlace.Backend ? Repository.SelectedDesign : null;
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
    internal static void TakeIds(RoomDesignDTO design, RoomDesignDTO made)
    {
        (design.Id, design.ProjectId, design.CustomerRoomId, design.Title, design.CreateDate, design.CreatorId, design.ModifyNr, design.ModifyDate) =
            (made.Id, made.ProjectId, made.CustomerRoomId, made.Title, made.CreateDate, made.CreatorId, made.ModifyNr, made.ModifyDate);
        if (made.CustomerRoomProducts is { Count: > 0 }) return;
        // All its objects are new there.
        foreach (var placed in design.CustomerRoomProducts ?? []) placed.ObjState = 1;
    }
}
