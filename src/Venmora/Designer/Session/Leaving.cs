using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>The way out of the design. Whoever would lose something is asked first.</summary>
public sealed class Leaving(Workbench bench) : Component
{
    SceneObject? question;

    bool HasRoom => bench.Room.walls.Count > 0 || bench.Plan.blocks.Count > 0;

    /// <summary>The back key and the back button ask before a room is lost.</summary>
    public void Ask()
    {
        if (question.Exists()) return;
        if (!HasRoom) Leave();
        else question = Object.World!.Interface.Ask(
            Texts.Of("Tasarımdan çıkılsın mı?", "Leave the design?"), Texts.Of("Kaydedilmemiş değişiklikler kaybolur.", "Unsaved changes will be lost."),
            Texts.Of("Tasarıma dön", "Back to the design"), Texts.Of("Çık", "Leave"), Leave);
    }

    protected override void OnEnabled() => Object.World!.MayClose = MayClose;
    protected override void OnDisabled() => Object.World!.MayClose = null;

    /// <summary>Closing the window would lose the room just as leaving it does. Whoever insists is not asked again.</summary>
    bool MayClose()
    {
        if (!HasRoom || question.Exists()) return true;
        question = Object.World!.Interface.Ask(
            Texts.Of("Venmora kapatılsın mı?", "Close Venmora?"), Texts.Of("Kaydedilmemiş değişiklikler kaybolur.", "Unsaved changes will be lost."),
            Texts.Of("Tasarıma dön", "Back to the design"), Texts.Of("Kapat", "Close"), Object.World.End);
        return false;
    }

    /// <summary>Goes back to the projects.</summary>
    public void Leave()
    {
        if (Repository.CurrentOrNone is { } session) session.Rectengular = session.LRoom = session.ShowCase = false;
        ModuleConfiguration.OFFER_Scene = false;
        Object.World!.OpenScene(SceneNames.Workspace);
    }
}
