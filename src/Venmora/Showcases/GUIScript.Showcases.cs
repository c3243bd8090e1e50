using Venmora.Showcases;

namespace Venmora.Designer;

/// <remarks>Furnished rooms that take the place of the open one.</remarks>
public sealed partial class GUIScript
{
    public required SceneChange Scenes { get; init; }

    public void SetRightPanelToScenes() => Library.Panel.Open(Scenes.Scenes);
}
