using System.Collections;
using Engine;

namespace Venmora.Workspace;

/// <summary>Opens the designer and offer scenes, and fetches a room's packages ahead.</summary>
public sealed partial class PreProcessor : Component
{
    /// <summary>A scene is being opened.</summary>
    public bool loading { get; private set; }

    public IEnumerator LoadLevel(string name)
    {
        loading = true;
        try
        {
            PanelHandler.Current?.Need<LoginScript>().LoadingAndError.ShowLoading("Sahne Yükleniyor. Lütfen bekleyiniz.", "Loading Scene. Please Wait.", atOnce: true);
            // The message is drawn before the new scene takes its time.
            yield return Wait.FrameEnd;
            var world = Object.World!;
            world.OpenScene(name);
            while (world.SceneName != name) yield return null;
        }
        finally { loading = false; }
    }

    public void LoadLevelAsync(string name) => Run(LoadLevel(name));
}
