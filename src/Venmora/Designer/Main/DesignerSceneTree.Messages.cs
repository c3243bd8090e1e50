using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

sealed partial class DesignerSceneTree
{
    /// <summary>Waiting, saving and questions: they lie above everything else.</summary>
    IEnumerable<SceneObject> Messages()
    {
        gui.SaveOptionPanel = Closed("SaveOptionSelectionPanel",
            new SceneObject("NormalSave", new PointerHandlers()), new SceneObject("ShowCase", new PointerHandlers()),
            Closed("SpecialSavePanel", new SceneObject("SpecialSaveOnay", new Button())));
        yield return gui.SaveOptionPanel;
        yield return Closed("SavedSuccessFullyPanel");
        yield return Closed("ErrorText");

        gui.areYouSurePanelGO = Closed("AreYouSurePanel");
        yield return gui.areYouSurePanelGO;
        gui.LoadingPanel = Closed("LoadingPanel", new SceneObject("LoadingProcess", new Text()));
        yield return gui.LoadingPanel;

        // The session finds this one by its name and closes it; until then it is open.
        gui.UploadPanel = Veil("UploadPanel",
            new SceneObject("Ring", new Spinner()), Ui.Label("UploadMessage", "", align: TextAlign.Centre).Keep(out Text message), Ui.Button("Close", "", clicked: () => gui.UploadPanel.Shown = false).Says("Vazgeç", "Cancel"));
        gui.UploadMessage = message;
        yield return gui.UploadPanel;

        catalog.FirstLoadingPanel = Veil("FirstLoadingPanel", new SceneObject("Ring", new Spinner()), Ui.Label("Line", "").Says("Oda hazırlanıyor", "Preparing the room"));
        yield return catalog.FirstLoadingPanel;
        yield return Closed("PleaseWait");
    }

    /// <summary>Covers the designer while it cannot be used.</summary>
    static SceneObject Veil(string name, params ReadOnlySpan<SceneObject> children)
    {
        var veil = new SceneObject(name, new Image { Colour = Palette.Ground.WithOpacity(0.8f), Catches = true },
            new Column { Align = Align.Centre, Justify = Align.Centre, Spacing = 16 }).With(children);
        veil.Rect.Fill();
        return veil;
    }
}
