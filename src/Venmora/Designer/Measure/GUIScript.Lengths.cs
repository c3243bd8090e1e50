using Venmora.Designer.Measure;

namespace Venmora.Designer;

/// <remarks>Lengths in the room.</remarks>
public sealed partial class GUIScript
{
    /// <summary>Takes the distances away. The next product that is selected from above shows its own.</summary>
    public void KillRayLines()
    {
        foreach (
            var lines in Object.World!.Find("SceneObjects")!.Child("StartScene")!.All<MeasureLine_WorldCanvas>(hiddenToo: true).ToArray()
        )
            lines.Destroy();
    }
}
