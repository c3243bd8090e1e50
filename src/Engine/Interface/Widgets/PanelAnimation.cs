using System.Numerics;

namespace Engine;

/// <summary>Where a panel rests in one of its states.</summary>
public readonly record struct PanelState(Vector2 Position, float Opacity = 1, bool Shown = true);

/// <summary>
/// Moves a panel between states that are known by name. At the end of each movement it rests exactly where the state says.
/// </summary>
public sealed class PanelAnimation : Component, ILateUpdate
{
    Vector2 fromPosition;
    float fromOpacity;
    double started;
    PanelState? goal;
    Action? whenDone;

    public Dictionary<string, PanelState> States { get; init; } = [];
    public float Seconds { get; set; } = Motion.Panel;

    /// <summary>The state that was asked for last.</summary>
    public string State { get; private set; } = "";

    /// <summary>Played when the component is enabled, so that a panel that is shown again opens by itself.</summary>
    public string StateWhenEnabled { get; set; } = "";

    protected override void OnEnabled()
    {
        if (goal is not null)
            Begin();
        else if (StateWhenEnabled.Length > 0)
            Play(StateWhenEnabled);
    }

    /// <summary>
    /// Goes to a state, from wherever the panel is now. A component that is switched off goes there when it is switched on.
    /// </summary>
    public void Play(string name, Action? whenDone = null)
    {
        if (!States.TryGetValue(name, out var state))
            throw new ArgumentException($"{Object.Path} has no state named \"{name}\".");
        (State, goal, this.whenDone) = (name, state, whenDone);
        Begin();
        if (state.Shown)
            Object.Shown = true;
        if (Enabled && (Object.World is null || !Object.ShownInTree))
            Finish();
    }

    void Begin()
    {
        (fromPosition, fromOpacity) = (Object.Rect.Position, Object.Rect.Opacity);
        started = Object.World?.Clock.RealNow ?? 0;
    }

    /// <summary>Takes the state without moving.</summary>
    public void Set(string name)
    {
        Play(name);
        Finish();
    }

    void ILateUpdate.LateUpdate()
    {
        if (goal is not { } state)
            return;
        var share = (float)((Object.World!.Clock.RealNow - started) / Seconds);
        if (share >= 1)
        {
            Finish();
            return;
        }
        var eased = state.Shown ? Motion.Ease(share) : Motion.EaseAway(share);
        Object.Rect.Position = Motion.Reduced ? state.Position : Vector2.Lerp(fromPosition, state.Position, eased);
        Object.Rect.Opacity = fromOpacity + (state.Opacity - fromOpacity) * eased;
    }

    void Finish()
    {
        if (goal is not { } state)
            return;
        goal = null;
        Object.Rect.Position = state.Position;
        Object.Rect.Opacity = state.Opacity;
        var done = whenDone;
        whenDone = null;
        if (!state.Shown)
            Object.Shown = false;
        done?.Invoke();
    }
}
