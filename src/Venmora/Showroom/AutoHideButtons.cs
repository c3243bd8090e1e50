using Engine;

namespace Venmora.Showroom;

/// <summary>Lets the points in the room fade when nobody does anything, so that it can be looked at.</summary>
public sealed class AutoHideButtons : Component, IUpdate
{
    const float Patience = 3;

    public List<SceneObject> buttonsList { get; set; } = [];

    public float remainingTime { get; private set; } = Patience;
    public bool isButtonsActive { get; private set; } = true;

    void IUpdate.Update()
    {
        var world = Object.World!;
        var awake = world.Input.PointerMovement != default || world.Input.Pressed(MouseButton.Left) || world.Input.Pressed(Key.Tab);
        remainingTime = awake ? Patience : Math.Max(0, remainingTime - world.Clock.Delta);
        var active = remainingTime > 0;
        if (active == isButtonsActive)
            return;
        isButtonsActive = active;
        // What is not seen is not touched either; the surface behind it is.
        foreach (var button in buttonsList)
            if (button.Exists() && button.Get<BoxCollider>() is { } collider)
                collider.Enabled = active;
    }
}
