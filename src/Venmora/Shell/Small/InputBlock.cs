using Engine;

namespace Venmora.Shell;

/// <summary>Knows whether the pointer went down in this frame.</summary>
public sealed class InputBlock : Component, IUpdate
{
    public bool pressed { get; private set; }

    void IUpdate.Update() => pressed = Object.World!.Input.Pressed(MouseButton.Left);
}
