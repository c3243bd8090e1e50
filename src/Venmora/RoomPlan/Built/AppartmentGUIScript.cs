using Engine;

namespace Venmora.RoomPlan;

/// <summary>Switches the designer between the plan and the room in 3D.</summary>
public sealed partial class AppartmentGUIScript : Component
{
    /// <summary>Shown with the plan, and with the room in 3D.</summary>
    public List<SceneObject?> ModeDesignObjects { get; init; } = [];
    public List<SceneObject?> Mode3DObjects { get; init; } = [];

    /// <summary>The two places of the switch between plan and room.</summary>
    public required Toggle _2DButton { get; init; }
    public required Toggle _3DButton { get; init; }

    /// <summary>One of them saves the room of a project, the other one a room that no project on the server has.</summary>
    public SceneObject? SaveRoom { get; set; }
    public SceneObject? SaveRoomNonProject { get; set; }

    public required BasicProController basicProController { get; init; }

    /// <summary>The room is shown in 3D.</summary>
    public bool DesignMode { get; private set; }

    public void CloseAll()
    {
        foreach (var item in Mode3DObjects.Concat(ModeDesignObjects))
            Show(item, false);
    }

    static void Show(SceneObject? item, bool shown)
    {
        if (item.Exists())
            item.Shown = shown;
    }

    public void ChangeMode(bool designMode)
    {
        CloseAll();
        DesignMode = designMode;
        (designMode ? _3DButton : _2DButton).SetQuietly(true);
        foreach (var item in designMode ? Mode3DObjects : ModeDesignObjects)
            if (item is not { Name: "UndoButton" })
                Show(item, true);
        if (designMode)
            ChooseSaveButton();
        ChooseRoomPanel();
    }

    void ChooseSaveButton()
    {
        var session = Repository.CurrentOrNone;
        var online = session is { Project: true } && session.SelectedProject?.ProjectStatusDescription != "Offline";
        Show(SaveRoom, online);
        if (session is not { Project: false, SkipScene: true })
            Show(SaveRoomNonProject, !online);
    }

    void ChooseRoomPanel()
    {
        if (Repository.CurrentOrNone is not { isPro: false })
        {
            Show(basicProController.roomCreatePanel, !DesignMode);
            return;
        }
        Show(basicProController.roomCreatePanel_Basic, !DesignMode);
        if (DesignMode)
            basicProController.SetPro();
        else
            basicProController.SetBasic();
    }
}
