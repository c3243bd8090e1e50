using System.Collections;
using System.Globalization;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>New rooms and designs for the selected project.</summary>
public sealed partial class PanelHandler
{
    public TextInput ProjectName { get; set; } = null!;

    public ProjectForm ProjectForm { get; set; } = null!;

    /// <summary>The fields about a new project's customer.</summary>
    public SceneObject CustomerDetails { get; set; } = null!;
    public NewRoomForm NewRoom { get; set; } = null!;
    public TextInput AddNewDesignDescription { get; set; } = null!;

    /// <summary>The project that was asked for without an answer: the backend may have made it.</summary>
    internal ProjectVM? Unheard { get; set; }

    internal bool HasAskedFor(ProjectVM project) =>
        Unheard is { } asked && asked.ProjectName == project.ProjectName && Contacts.AreSameMail(asked.CustomerMail, project.CustomerMail);

    /// <summary>The project has been created. Staff goes on with its rooms; a customer stands in the first one at once.</summary>
    public void TakeNewProject(ProjectVM project)
    {
        Repository.Current.SelectedProject = project;
        if (!Repository.Current.User)
            ShowRooms();
        ProjectsHaveChanged();
        if (Repository.Current.User)
            RoomCreate();
    }

    /// <summary>Has the server keep the selected project as a project of its own, to go on with another idea.</summary>
    public void SaveProjectAs()
    {
        if (copying is not { Done: false })
            copying = Errands.Follow(Run(CopyProject()));
    }

    Routine? copying;

    IEnumerator CopyProject()
    {
        var session = Repository.Current;
        var copying = session.Run(session.CopyClosed(session.SelectedProject!));
        yield return Overlay.WaitFor(copying, "Proje kopyalanıyor…", "Copying the project…");
        Overlay.DeActiveAll();
        if (copying.Result is { Length: > 0 } failure)
        {
            Overlay.ShowError(failure);
            yield break;
        }
        ProjectsHaveChanged();
        Ui.Toast(Texts.Of("Projenin kopyası listenize eklendi.", "A copy of the project is in your list."), "check");
        // The other half of a double click wants no second copy.
        yield return Wait.Seconds(0.5);
    }

    TextInput[] ProjectFields =>
        [
            ProjectName,
            Login.CustomerNameInputField,
            Login.CustomerPhoneInputField,
            Login.CustomerMailInputField,
            Login.CustomerAddressField,
        ];

    /// <summary>A new project does not begin with another one's details.</summary>
    public void ClearProjectForm()
    {
        foreach (var field in ProjectFields)
        {
            field.Text = "";
            field.Accept();
        }
    }

    public void OpenRoomCreatePanel()
    {
        if (Repository.Current.User)
            RoomCreate();
        else
            NewRoom.Open();
    }

    /// <summary>
    /// Creates the room that the panel describes. Customers are not asked: theirs is a living room, and they go into it at once.
    /// </summary>
    public void RoomCreate()
    {
        var (type, name) = (0, NewRoom.Description.Text.Trim());
        if (!Repository.Current.User)
        {
            if (!int.TryParse(NewRoom.Type.selectedValue, out type))
            {
                NewRoom.Say(Texts.Of("Oda türünü seçin.", "Choose the kind of room."), aboutType: true);
                return;
            }
            // Whoever takes the suggested name away and types none gets it all the same, in his own language.
            if (name.Length == 0)
                name = NewRoom.Type.selectedText;
            if (!CheckRoomDescriptionBeforeCreateRoom(name, type))
            {
                NewRoom.Say(
                    Texts.Of("Projede bu türde ve adda bir oda var.", "The project has a room of this kind and name already."),
                    aboutType: false
                );
                return;
            }
        }
        Errands.Follow(Run(CreateRoom(type, name)));
    }

    /// <summary>Whether the project has no room of this kind and name yet.</summary>
    bool CheckRoomDescriptionBeforeCreateRoom(string description, int type) =>
        !(Repository.Current.SelectedProject?.CustomerRooms ?? []).Exists(room =>
            room.Description == description && room.RoomTypeId == type
        );

    IEnumerator CreateRoom(int type, string description)
    {
        var session = Repository.Current;
        var project = session.SelectedProject!;
        var adding = session.Run(session.Need<RoomRepository>().AddNewRoom(type, description));
        yield return Overlay.WaitFor(adding, "Oda ekleniyor…", "Adding the room…");
        Overlay.DeActiveAll();
        if (adding.Result is not { Record: { } room })
        {
            Overlay.ShowError(adding.Result!.Request.Failure("Oda eklenemedi.", "The room was not added."));
            yield break;
        }
        session.SelectedRoom = room;
        project.CustomerRooms.Add(room);
        ProjectsHaveChanged();
        if (session.User)
        {
            RoomDesignCreate(DesignName.First);
            yield break;
        }
        closeAddRoomPanel();
        NewRoom.Clear();
        TakeRooms(project.CustomerRooms);
    }

    /// <summary>Creates a design with the next number as its name, and opens it.</summary>
    public void RoomDesignCreate() =>
        RoomDesignCreate(NextDesignTitle(Repository.Current.SelectedRoom?.RoomDesigns), AddNewDesignDescription.Text);

    public void RoomDesignCreate(string DefaultDesignName, string description = "") =>
        Errands.Follow(Run(CreateDesign(DefaultDesignName, description)));

    /// <summary>"01", "02", … "010": one more than the highest number that a design is named with.</summary>
    public static string NextDesignTitle(IEnumerable<RoomDesignDTO>? designs) =>
        "0"
        + (
            (designs ?? [])
                .Select(design => int.TryParse(design.Title, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0)
                .DefaultIfEmpty()
                .Max() + 1
        ).ToString(CultureInfo.InvariantCulture);

    IEnumerator CreateDesign(string title, string description)
    {
        var session = Repository.Current;
        var (project, room) = (session.SelectedProject!, session.SelectedRoom!);
        if (project.Id < 0)
        {
            // The server gets it with its project, when it is saved.
            CloseDesignCreatePanel();
            AddNewDesignDescription.Text = "";
            EnterDesigner(
                project,
                room,
                new RoomDesignDTO
                {
                    Id = -Random.Shared.Next(1, int.MaxValue),
                    ProjectId = project.Id,
                    CustomerRoomId = room.Id,
                    Title = title,
                    Description = description,
                },
                local: true
            );
            yield break;
        }
        var adding = session.Run(session.Need<RoomDesignRepository>().CreateNewDesignSelectedRoom(room.Id, project.Id, title, description));
        yield return Overlay.WaitFor(adding, "Tasarım hazırlanıyor…", "Preparing the design…");
        Overlay.DeActiveAll();
        if (adding.Result is not { Record: { } design })
        {
            Overlay.ShowError(adding.Result!.Request.Failure("Tasarım oluşturulamadı.", "The design was not created."));
            yield break;
        }
        CloseDesignCreatePanel();
        AddNewDesignDescription.Text = "";
        (room.RoomDesigns ??= []).Add(design);
        EnterDesigner(project, room, design);
    }
}
