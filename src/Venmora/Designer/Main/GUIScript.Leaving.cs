using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Designer;

public sealed partial class GUIScript
{
    SceneObject? ApplicationExitPanel;

    /// <summary>Out of the mode that was begun last; from the usual view out of the design.</summary>
    void GoBack()
    {
        if (GridMode) Activate3DWallMovement();
        else if (FreeCameraModActive) FreeCameraModeDisable();
        else AskToLeave();
    }

    /// <summary>The back key and the back button ask before the design is left.</summary>
    public void AskToLeave()
    {
        if (ApplicationExitPanel.Exists()) return;
        ApplicationExitPanel = Object.World!.Interface.Ask(
            Texts.Of("Tasarımdan çıkılsın mı?", "Leave the design?"), Texts.Of("Kaydedilmemiş değişiklikler kaybolur.", "Unsaved changes will be lost."),
            Texts.Of("Tasarıma dön", "Back to the design"), Texts.Of("Çık", "Leave"), CloseApplication);
    }

    protected override void OnEnabled() => Object.World!.MayClose = MayClose;
    protected override void OnDisabled() => Object.World!.MayClose = null;

    /// <summary>Closing the window would lose the room just as leaving it does. Whoever insists is not asked again.</summary>
    bool MayClose()
    {
        var drawn = Room.walls.Count > 0 || Repository.CurrentOrNone?.AppBuilder is { blocks.Count: > 0 };
        if (!drawn || ApplicationExitPanel.Exists()) return true;
        ApplicationExitPanel = Object.World!.Interface.Ask(
            Texts.Of("Venmora kapatılsın mı?", "Close Venmora?"), Texts.Of("Kaydedilmemiş değişiklikler kaybolur.", "Unsaved changes will be lost."),
            Texts.Of("Tasarıma dön", "Back to the design"), Texts.Of("Kapat", "Close"), Object.World.End);
        return false;
    }

    /// <summary>Goes back to the projects.</summary>
    public void CloseApplication()
    {
        if (Repository.CurrentOrNone is { } session) session.Rectengular = session.LRoom = session.ShowCase = false;
        ModuleConfiguration.OFFER_Scene = false;
        Object.World!.OpenScene(SceneNames.Workspace);
    }
}
