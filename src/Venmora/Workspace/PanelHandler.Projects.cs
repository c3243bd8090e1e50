using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>The way from a project over its rooms and their designs to the designer.</summary>
public sealed partial class PanelHandler
{
    public RoomCardGenerator RoomCards { get; set; } = null!;
    public RoomDesignCardGenerator DesignCards { get; set; } = null!;
    public ProjectHead ProjectHead { get; set; } = null!;
    public Text SelectedRoomName { get; set; } = null!;
    public Text SelectedRoomType { get; set; } = null!;
    public Notice RoomNotice { get; set; } = null!;
    public Notice DesignNotice { get; set; } = null!;

    public SceneObject NewRoomButton { get; set; } = null!;
    public SceneObject NewDesignButton { get; set; } = null!;

    /// <summary>The project was chosen among everybody's, and the way back leads there.</summary>
    bool chosenFromAll;

    /// <summary>The user is somewhere between the list of projects and a design.</summary>
    public bool ProjectsAreOpen => ProjectsPanel.Shown || AllProjectsPanel.Shown || ProjectHead.Object.Shown;

    /// <summary>
    /// Shows a project's rooms beside the designs of one of them. A project of this device with a single design is opened at once.
    /// </summary>
    public void ShowProject(ProjectDTO project, bool local = false)
    {
        if (local)
        {
            OpenLocalProject(project);
            return;
        }
        Repository.Current.SelectedProject = ProjectOperationScript.Selected(project);
        ShowSelectedProject(local: false);
        Login.RefreshRooms();
    }

    /// <summary>Opens a project of this device.</summary>
    public void OpenLocalProject(ProjectDTO project)
    {
        if (project.UnsavedOffers is not null)
        {
            var page = ProjectsPanel.Shown ? WayBack.Device : WayBack.Home;
            OpenProposal(project.Id);
            WayBack = page;
        }
        else if (
            Repository.Current.FindLocalProject(project) is { } found
            && found.CustomerRooms.Sum(room => room.RoomDesigns?.Count ?? 0) > 1
        )
        {
            Repository.Current.SelectedProject = found;
            ShowRooms(local: true);
        }
        else if (Repository.Current.OpenLocalProject(project))
            WayBack = ProjectsPanel.Shown ? WayBack.Device : WayBack.Home;
        else
            Object.World!.Interface.Toast(
                Texts.Of("Projenin bu cihazda odası yok.", "The project has no room on this device."),
                "warning",
                error: true
            );
    }

    /// <summary>Shows the rooms that are known of the selected project.</summary>
    public void ShowRooms(bool local = false)
    {
        ShowSelectedProject(local);
        TakeRooms(Repository.Current.SelectedProject!.CustomerRooms);
    }

    void ShowSelectedProject(bool local)
    {
        Repository.Current.localProject = local;
        // Who comes out of a design still has the same way back.
        NoteWayBack(staysInProject: Repository.Current.BackToProject);
        ClosePages();
        ProjectHead.Show(Repository.Current.SelectedProject!, chosenFromAll);
        RoomCards.Clear();
        RoomNotice.Close();
        OpenRoomsPanel();
    }

    void NoteWayBack(bool staysInProject) => chosenFromAll = AllProjectsPanel.Shown || chosenFromAll && staysInProject;

    /// <summary>From a project to the list in which it was chosen.</summary>
    public void LeaveProject()
    {
        if (!chosenFromAll)
            BackToProjects();
        else if (ProjectDetails.rootTransformForDetach.Children.Count == 0)
            OpenAllProjectsPanel();
        else
        {
            ClosePages();
            AllProjectsPanel.Shown = true;
        }
    }

    /// <summary>Back to the list as it was left, or to a new one when projects have changed since.</summary>
    public void BackToProjects()
    {
        if (Login.ProjectList.Count == 0)
        {
            OpenProjectPanel();
            return;
        }
        ClosePages();
        Show(ProjectRelatedObjects, true);
    }

    /// <summary>How often the user has added or deleted something that an answer on its way may not know of.</summary>
    int changes;

    /// <summary>The list is asked for anew: at once where it is open, else when the user goes back to it.</summary>
    public void ProjectsHaveChanged()
    {
        changes++;
        var offers = !Login.Projects;
        if (ProjectsPanel.Shown)
        {
            Login.RefreshProjects();
            if (offers)
                Login.SwitchProjectProposal();
        }
        else
            Login.RefreshProjectContent();
        if (!AllProjectsPanel.Shown)
            ClearProjectDetailsPanel();
    }

    /// <summary>The rooms of the selected project have arrived.</summary>
    public void TakeRooms(IReadOnlyList<CustomerRoomDTO> rooms)
    {
        // Nobody waits for them who has gone on to another page.
        if (!ProjectHead.Object.Shown)
            return;
        var before = Repository.Current.SelectedRoom?.Id;
        RoomCards.Clear();
        RoomCards.GenerateRoomCards(rooms);
        TellAboutRooms();
        if (rooms.Count == 0 || Repository.Current.User)
            return;
        var first = rooms.FirstOrDefault(room => room.Id == before)
            ?? rooms.MaxBy(room => room.RoomDesigns is { Count: > 0 } designs ? designs.Max(design => design.ModifyDate) : default)!;
        OpenRoom(first);
    }

    /// <summary>The rooms whose last save the backend did not have yet when it listed them.</summary>
    CustomerRoomDTO[] roomsToCome = [];
    Routine? waitingForSave;

    /// <summary>Asks for the rooms once more when the backend has what is on its way there.</summary>
    public void AwaitSave(ProjectVM project, CustomerRoomDTO[] rooms)
    {
        waitingForSave?.Stop();
        roomsToCome = rooms;
        waitingForSave = Run(TakeSave(project));
    }

    IEnumerator TakeSave(ProjectVM project)
    {
        var session = Repository.Current;
        while (session.IsBringing(project))
            yield return null;
        int before;
        List<CustomerRoomDTO>? rooms;
        do
        {
            before = changes;
            var reading = Run(new ProjectRequest(project.Id).Read());
            yield return reading;
            yield return session.KnowLocalProjects();
            // A question about a card needs the card.
            while (Ui.IsCovered)
                yield return null;
            rooms = reading.Result?.CustomerRooms;
        } while (before != changes);
        roomsToCome = [];
        if (session.SelectedProject == project && rooms is not null)
            TakeAgain(project.CustomerRooms = rooms);
    }

    /// <summary>What was ticked stays so.</summary>
    void TakeAgain(IReadOnlyList<CustomerRoomDTO> rooms)
    {
        var (room, designs) = (Repository.Current.SelectedRoom?.Id, DesignCards.Selected.ConvertAll(card => card.Selector.CardId));
        var ticked = RoomCards.Selected.ConvertAll(card => card.Selector.CardId);
        TakeRooms(rooms);
        RoomCards.Select(ticked);
        if (Repository.Current.SelectedRoom?.Id == room)
            DesignCards.Select(designs);
    }

    void TellAboutRooms()
    {
        if (RoomCards.rootTransformForDetach.Children.Count > 0)
        {
            RoomNotice.Close();
            return;
        }
        CloseRoomDesignPanel();
        RoomNotice.Say(
            "plan",
            Texts.Of("Henüz oda yok", "No rooms yet"),
            Texts.Of("Tasarıma başlamak için bir oda ekleyin.", "Add a room to begin designing."),
            Reachability.IsReachable
                ? Engine.Ui.Button("Add", Texts.Of("Oda ekle", "Add a room"), ButtonKind.Primary, "plus", OpenRoomCreatePanel)
                : null
        );
    }

    /// <summary>Shows a room's designs. A customer goes on with the first one at once.</summary>
    public void OpenRoom(CustomerRoomDTO room)
    {
        var session = Repository.Current;
        if (session.User)
        {
            EnterDesigner(session.SelectedProject!, room, room.RoomDesigns?.FirstOrDefault(), session.localProject);
            return;
        }
        session.SelectedRoom = room;
        RoomCards.Choose(room);
        ShowDesigns(room);
        session.Need<PreProcessor>().DownloadRoom(room);
    }

    void ShowDesigns(CustomerRoomDTO room)
    {
        OpenRoomDesignPanel();
        DesignCards.GenerateRoomDesignCards(room);
        SelectedRoomName.Content = room.Description ?? "";
        SelectedRoomType.Content = string.Join(
            " · ",
            ((string[])[RoomKinds.NameOf(room), RoomOutline.AreaText(room.CustomerRoomWalls.Corners())]).Where(part => part.Length > 0)
        );
        if (room.RoomDesigns is { Count: > 0 })
            DesignNotice.Close();
        else
            DesignNotice.Say(
                "palette",
                Texts.Of("Bu odada henüz tasarım yok", "This room has no design yet"),
                Texts.Of("Yeni bir tasarımla odaya geçin.", "Go into the room with a new one."),
                MayDesign
                    ? Engine.Ui.Button("Begin", Texts.Of("Tasarıma başla", "Begin designing"), ButtonKind.Primary, "plus", RoomDesignCreate)
                    : null
            );
    }

    public void OpenDesign(CustomerRoomDTO room, RoomDesignDTO design) =>
        EnterDesigner(Repository.Current.SelectedProject!, room, design, Repository.Current.localProject);

    /// <summary>The last step of every way into the designer of a stored project.</summary>
    public void EnterDesigner(ProjectVM project, CustomerRoomDTO room, RoomDesignDTO? design, bool local = false)
    {
        NoteWayBack(staysInProject: ProjectHead.Object.Shown);
        WayBack = local && Login.Local ? WayBack.Device : WayBack.Home;
        Repository.Current.Select(project, room, design, local);
        Leave(Designer);
    }

    /// <summary>The designer needs the memory more than lists that are asked for anew on return.</summary>
    public void ForgetLists()
    {
        Login.RefreshProjectContent();
        Repository.Current.Projects = null;
        Repository.Current.ForgetLocalProjects();
        ClearProjectDetailsPanel();
    }

    public void RoomIsGone(CustomerRoomDTO room)
    {
        ProjectsHaveChanged();
        var rooms = Repository.Current.SelectedProject?.CustomerRooms ?? [];
        if (rooms.RemoveAll(item => item.Id == room.Id) == 0)
            return;
        if (Repository.Current.SelectedRoom?.Id == room.Id)
            Repository.Current.SelectedRoom = null;
        if (rooms.Count == 0 && Repository.Current.localProject)
            BackToProjects();
        else
            TakeAgain(rooms);
    }

    public void DesignIsGone(CustomerRoomDTO room, RoomDesignDTO design)
    {
        ProjectsHaveChanged();
        var rooms = Repository.Current.SelectedProject?.CustomerRooms ?? [];
        if (rooms.Find(item => item.Id == room.Id)?.RoomDesigns?.RemoveAll(item => item.Id == design.Id) > 0)
            TakeAgain(rooms);
    }
}
