using System.Collections;
using Venmora;
using Venmora.Designer;

namespace Pictures;

/// <summary>Where a design goes when it is saved, and the questions on the way.</summary>
static class SavingScreens
{
    public static readonly Screen[] All =
    [
        new("save-project", app => InRoom(app, gui => gui.Saving.AskForProject())),
        new("save-folder", app => InRoom(app, gui => gui.Need<FileBrowser>().Open())),
        new("save-copy", app => InRoom(app, gui => gui.Saving.OpenSpecialSavePanel())),
        // The longest words beside the design's name.
        new("save-step", app =>
            InRoom(app, _ => Repository.Current.Saved = new SaveState(SavePlace.Device, Busy: true, Step: SaveStep.Photo))
        ),
        new("save-leaving", app => InRoom(app, gui =>
            {
                gui.Bench.History.TellChanged();
                gui.Leaving.Ask();
            })),
    ];

    static IEnumerator InRoom(App app, Action<GUIScript> act) => DesignerScreens.Open(app, DesignerScreens.Kitchen, designer =>
        {
            designer.Plan.CreateApp();
            act(designer.Gui);
        });
}
