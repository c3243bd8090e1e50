using System.Collections;
using Engine;

namespace Venmora;

/// <summary>Opens the designer and offer scenes, and fetches a room's packages ahead.</summary>
public sealed partial class PreProcessor : Component
{
    /// <summary>A scene is being opened.</summary>
    public bool loading { get; private set; }

    /// <summary>Raised before it.</summary>
    public event Action? Opening;

    public IEnumerator LoadLevel(string name)
    {
        loading = true;
        try
        {
            Opening?.Invoke();
            // What was said about it is drawn before the new scene takes its time.
            yield return Wait.FrameEnd;
            var world = Object.World!;
            world.OpenScene(name);
            while (world.SceneName != name)
                yield return null;
        }
        finally
        {
            loading = false;
        }
    }

    public void LoadLevelAsync(string name) => Run(LoadLevel(name));
}
