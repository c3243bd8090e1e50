using Engine;

namespace Venmora.Shell;

/// <summary>Keeps the screen on while nobody touches anything.</summary>
public sealed class NotSleep : Component
{
    protected override void OnFirstFrame() => Device.Current.Screen.KeepAwake = true;
}
