namespace Engine;

/// <summary>Switches the touches of the whole scene: panels do so while they are open.</summary>
public sealed class GestureManager : Component
{
    /// <summary>While it is off no finger touches the scene; gestures under way end.</summary>
    public bool TouchEnabled { get; set; } = true;

    protected override void OnEnabled() => Object.World!.Gestures.Managers.Add(this);

    protected override void OnDisabled() => Object.World?.Gestures.Managers.Remove(this);
}
