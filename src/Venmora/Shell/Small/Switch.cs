using Engine;

namespace Venmora.Shell;

/// <summary>The words of a switch: its children "Text-ON" and "Text-OFF", of which one is shown.</summary>
public sealed class Switch : Component
{
    public SceneObject? txt_ON { get; private set; }
    public SceneObject? txt_OFF { get; private set; }

    protected override void OnFirstFrame() => (txt_ON, txt_OFF) = (Object.Child("Text-ON"), Object.Child("Text-OFF"));

    /// <summary>In between, the words stay as they are.</summary>
    public void OnChangeValue(float value)
    {
        if (value is not (0 or 1)) return;
        txt_ON?.Shown = value == 1;
        txt_OFF?.Shown = value == 0;
    }
}
