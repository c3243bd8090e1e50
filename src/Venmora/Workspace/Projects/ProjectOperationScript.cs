/*
 * Opens a project picked from a list: a routine fetches its details, builds the record that stays
 * selected, makes sure its customer address can be fetched, and then enters the designer or the
 * room list. OpenProjectDelay starts the routine unless one is under way; the opening flag links
 * the two. One overlay spans both requests, and either success or Fail takes it down or turns it
 * into an error.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Opens projects from the project list, straight into their first room's first design.</summary>
public sealed partial class ProjectOperationScript : Component
{
    /// <summary>
    /// True from the routine's first step until its finally block, so a second click during loading
    /// does nothing, and a failure lets the user try again.
    /// </summary>
    bool opening;

    PanelHandler Panels => Need<PanelHandler>();
    LoadingAndError Overlay => Need<LoginScript>().LoadingAndError;

    public void OpenProjectDelay(ProjectDTO project)
    {
        if (!opening)
            Run(OpenProject(project));
    }

    /// <summary>Makes the record that stays selected while the project is open.</summary>
    public static ProjectVM Selected(ProjectDTO project) =>
        new()
        {
            Id = project.Id,
            CustomerId = project.CustomerId,
            CustomerAddressId = project.CustomerAddressId,
            CustomerName = project.CustomerName,
            CustomerMail = project.CustomerMail,
            CustomerPhone = project.CustomerPhone,
            ProjectName = project.ProjectName,
            ProjectCode = project.ProjectCode,
        };

    IEnumerator OpenProject(ProjectDTO project)
    {
        opening = true;
        try
        {
            var client = QVSConnectionPool.Client;
            var asking = new ProjectRequest(project.Id);
            yield return Overlay.WaitFor(asking.Request, "Proje Yükleniyor", "Loading Project");
            var reading = Run(asking.Read());
            yield return reading;
            if (reading.Result is not { } found)
            {
                Fail(asking.Request);
                yield break;
            }
            var selected = Selected(project);
            // The fetched address id is written to the caller's ProjectDTO too, so the list's
            // entry and the selected record agree.
            selected.CustomerAddressId = project.CustomerAddressId = found.CustomerAddressId;
            // The list's own code wins. The fetched one steps in only for null, not for an empty
            // text.
            selected.ProjectCode ??= found.ProjectCode;
            selected.CustomerRooms.AddRange(found.CustomerRooms ?? []);
            Repository.Current.SelectedProject = selected;

            // A project whose customer cannot be reached by the user is not for him to work on.
            var address = client.Get(QVS_URL.CUSTOMERADRESS_GET, $"{found.CustomerAddressId}");
            yield return Overlay.WaitFor(address, "Proje Yükleniyor", "Loading Project");
            if (address.Failed)
            {
                Log.Warning($"request error: {address.Error}");
                Fail(address);
                yield break;
            }
            Overlay.DeActiveAll();
            // A first room without designs enters the designer with a null design; a project
            // without rooms shows the room list instead.
            if (selected.CustomerRooms is [var room, ..])
                Panels.EnterDesigner(selected, room, room.RoomDesigns?.FirstOrDefault());
            else
                Panels.ShowRooms();
        }
        finally
        {
            opening = false;
        }
    }

    void Fail(HttpRequest request)
    {
        if (Overlay.GivenUp)
            Overlay.DeActiveAll();
        else
            Overlay.ShowError(request.Failure("Proje açılamadı.", "The project could not be opened."));
    }
}
