/*
 * Ties async methods that return steps to the enumerator that drives them. Calling one only stores
 * its state machine; each MoveNext then runs the body up to an await that has to wait, whose
 * awaiter lands in Waiting. The result or exception ends up in the same Task.
 */
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>What the compiler makes async methods of steps with. It asks for all these members in each of the two.</summary>
public sealed class StepsBuilder
{
    public static StepsBuilder Create() => new();

    public Steps Task { get; } = new();

    public void SetResult() => Task.End();

    /// <summary>
    /// Does not run the body. A struct machine is boxed here, and the box shares this Task because
    /// the builder is a class.
    /// </summary>
    public void Start<TMachine>(ref TMachine machine)
        where TMachine : IAsyncStateMachine => Task.Begin(machine);

    /// <summary>
    /// No continuation is registered: the body goes on only when MoveNext is called again.
    /// </summary>
    public void AwaitOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine machine)
        where TAwaiter : Awaited
        where TMachine : IAsyncStateMachine => Task.Waiting = awaiter;

    public void AwaitUnsafeOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine machine)
        where TAwaiter : Awaited
        where TMachine : IAsyncStateMachine => Task.Waiting = awaiter;

    public void SetStateMachine(IAsyncStateMachine machine) { }

    public void SetException(Exception reason) => Task.End(reason);
}

public sealed class StepsBuilder<T>
{
    public static StepsBuilder<T> Create() => new();

    public Steps<T> Task { get; } = new();

    public void SetResult(T value) => Task.End(value);

    public void Start<TMachine>(ref TMachine machine)
        where TMachine : IAsyncStateMachine => Task.Begin(machine);

    public void AwaitOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine machine)
        where TAwaiter : Awaited
        where TMachine : IAsyncStateMachine => Task.Waiting = awaiter;

    public void AwaitUnsafeOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine machine)
        where TAwaiter : Awaited
        where TMachine : IAsyncStateMachine => Task.Waiting = awaiter;

    public void SetStateMachine(IAsyncStateMachine machine) { }

    /// <summary>
    /// ResultOrNone keeps its default then; Check throws the stored exception later.
    /// </summary>
    public void SetException(Exception reason) => Task.End(reason);
}
