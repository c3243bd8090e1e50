using Engine;

namespace Venmora.SignInKit;

/// <summary>Knows some states, the one that holds, and what is done again and again while it holds.</summary>
public class zevStateMachine<T>
    where T : struct, Enum
{
    public T currentState { get; private set; }
    public Action? currentAction { get; private set; }
    public Dictionary<T, Action?> StateFunctions { get; } = [];

    public T CurrentState => currentState;

    public virtual bool SetState(T state)
    {
        if (!StateFunctions.TryGetValue(state, out var action))
        {
            Log.Warning($"Cannot find state {state}");
            return false;
        }
        (currentState, currentAction) = (state, action);
        return true;
    }

    /// <summary>
    /// The first state with an action becomes the current one. One that is known gets another action, from its next beginning on.
    /// </summary>
    public void AddState(T state, Action? action = null)
    {
        var known = StateFunctions.ContainsKey(state);
        StateFunctions[state] = action;
        if (!known && currentAction is null)
            SetState(state);
    }

    public bool RemoveState(T state) => StateFunctions.Remove(state);

    public bool CompareState(T state) => EqualityComparer<T>.Default.Equals(currentState, state);

    public bool PerformAction() => PerformAction(currentState);

    public bool PerformAction(T state)
    {
        if (!CompareState(state))
            SetState(state);
        currentAction?.Invoke();
        return true;
    }
}
