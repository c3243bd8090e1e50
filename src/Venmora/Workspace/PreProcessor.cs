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
        // The workspace is drawn once more, with the message.
        yield return Wait.FrameEnd;
        Object.World!.OpenScene(name);
        loading = false;
    }

    public void LoadLevelAsync(string name) => Run(LoadLevel(name));
}
