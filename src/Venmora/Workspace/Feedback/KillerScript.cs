using System.Collections;
using Engine;

namespace Venmora.Workspace;

/// <summary>A warning that goes by itself shortly after it was shown.</summary>
public sealed class KillerScript : Component
{
    protected override void OnEnabled() => Run(Leave());

    IEnumerator Leave()
    {
        yield return Wait.Seconds(1.2);
        Object.Shown = false;
    }
}
