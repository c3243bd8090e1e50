/*
 * Opens and closes the showcase page and leads into a chosen room. Entering runs as a routine that
 * waits behind the overlay and hands the request to the repository only once it holds a scene.
 */
using System.Collections;
using Venmora.Shell;
using Venmora.Showcases;

namespace Venmora.Workspace;

/// <summary>The page with furnished rooms.</summary>
public sealed partial class PanelHandler
{
    public SceneOperations Showcases { get; set; } = null!;

    public void OpenSceneShowCasePanel()
    {
        ClosePages();
        Showcases.OpenSceneShowCasePanel();
    }

    public void CloseSceneShowCasePanel() => Showcases.CloseSceneShowCasePanel();

    /// <summary>Goes into a furnished room. The page stays open when it cannot be had.</summary>
    public void OpenShowCase(int id) => Run(GetScene(id));

    IEnumerator GetScene(int id)
    {
        var arriving = new ShowcaseRequest(id);
        yield return Overlay.WaitFor(arriving.Fetch, arriving.Cancel);
        Overlay.DeActiveAll();
        if (arriving.Cancelled)
            yield break;
        if (arriving.Scene is null)
            Overlay.ShowError($"{Texts.Of("Vitrin açılamadı.", "The showcase was not opened.")} {arriving.Reason}");
        else
        {
            // Changed only after the scene has arrived, so a cancelled or failed attempt keeps the
            // former way back.
            WayBack = WayBack.Showcases;
            Repository.Current.OpenShowCase(arriving);
        }
    }
}
