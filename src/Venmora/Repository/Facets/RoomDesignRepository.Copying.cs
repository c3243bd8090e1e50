using Engine;
using Venmora.Backend;

namespace Venmora;

// The open design goes on as a further one, in its own room or in another.
public sealed partial class RoomDesignRepository
{
    /// <summary>
    /// Saves what stands in the designer as a new design of another room, which gets its walls too, and goes on there. The design that it
    /// was made from stays as it was saved last. Returns the design; none where it was not stored.
    /// </summary>
    public async Steps<RoomDesignDTO?> SpecialSaveCreateNewDesignSelectedRoom(int RoomId, int ProjectId)
    {
        var found = await new ProjectRequest(ProjectId).Read();
        // A save under way still belongs to the design that it was begun for.
        while (Repository.IsSaving)
            await Wait.NextFrame;
        if (
            found?.CustomerRooms?.Find(known => known.Id == RoomId) is not { } room
            || Repository is not { Designer: not null, SelectedDesign: { } open }
        )
            return null;
        if (Repository.SelectedProject is { } project && project.Id == ProjectId)
        {
            project.CustomerRooms.RemoveAll(known => known.Id == RoomId);
            project.CustomerRooms.Add(room);
        }
        else
        {
            project = new ProjectVM { ProjectName = found.ProjectName, CustomerRooms = found.CustomerRooms };
            Repository.TakeIds(project, found);
            if (Repository.Projects?.Find(known => known.Id == ProjectId) is { } listed)
            {
                project.CustomerName = listed.CustomerName;
                project.CustomerMail = listed.CustomerMail;
                project.CustomerPhone = listed.CustomerPhone;
            }
        }
        // The backend doesn't know it yet, so the save makes it there.
        var design = open.Twin();
        design.Id = -Random.Shared.Next(1, int.MaxValue);
        (design.ProjectId, design.CustomerRoomId, design.Unanswered) = (ProjectId, RoomId, null);
        (Repository.SelectedProject, Repository.SelectedRoom, Repository.SelectedDesign) = (project, room, design);
        await Repository.SaveRoom(false);
        return Repository.Saved.Place == SavePlace.Backend ? Repository.SelectedDesign : null;
    }
}
