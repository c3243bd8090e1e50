using System.Collections;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

public sealed partial class LoginScript
{
    /// <summary>Asks for the rooms of the selected project anew.</summary>
    public void RefreshRooms() => Run(RefreshRoomBySelectedProject());

    IEnumerator RefreshRoomBySelectedProject()
    {
        var session = Repository.Current;
        var project = session.SelectedProject!;
        // The backend may have it by the time it answers, but not in the answer.
        int? saved = session.IsBringing(project) ? session.SelectedRoom?.Id ?? 0 : null;
        var asking = new ProjectRequest(project.Id);
        yield return LoadingAndError.WaitFor(asking.Request, "Odalar Yükleniyor..", "Loading rooms..");
        var reading = Run(asking.Read());
        yield return reading;
        yield return session.KnowLocalProjects();
        LoadingAndError.DeActiveAll();
        // Another project may have been opened in the meantime.
        if (session.SelectedProject != project)
            yield break;
        if (reading.Result is not { } found)
        {
            Panels.RoomNotice.SayFailed("Odalar yüklenemedi.", "The rooms could not be loaded.", asking.Request.Reason(), RefreshRooms);
            yield break;
        }
        project.CustomerAddressId = found.CustomerAddressId;
        project.ProjectCode ??= found.ProjectCode;
        project.CustomerRooms = found.CustomerRooms ?? [];
        if (saved is not null)
            Panels.AwaitSave(project, [.. project.CustomerRooms.Where(room => room.Id == saved || session.IsBringing(room))]);
        Panels.TakeRooms(project.CustomerRooms);
    }
}
