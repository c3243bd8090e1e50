using Engine;
using Venmora.Designer.Measure;

namespace Venmora.Designer;

/// <summary>The designer's main controller: the state that its tools share. Each capability has a file of its own.</summary>
public sealed partial class GUIScript : Component
{
    public required TBOrbit orbitScript { get; init; }

    /// <summary>A message over the whole designer, while something loads or is saved.</summary>
    public SceneObject UploadPanel { get; set; } = null!;
    public Text UploadMessage { get; set; } = null!;
    public SceneObject LoadingPanel { get; set; } = null!;
    public Text ProjectNameText { get; set; } = null!;
    public SceneObject SaveOptionPanel { get; set; } = null!;
    public SceneObject areYouSurePanelGO { get; set; } = null!;
    public SceneObject roomCreatePanel { get; set; } = null!;
    public SceneObject SettingsPanel { get; set; } = null!;

    /// <summary>Walls and ceiling are hidden.</summary>
    public bool hideWalls { get; set; }

    /// <summary>Walls are being moved by hand.</summary>
    public bool GridMode { get; set; }

    /// <summary>A photo lies behind the room.</summary>
    public bool BackgroundMode { get; set; }

    protected override void OnFirstFrame() => UploadPanel.Shown = false;
}
