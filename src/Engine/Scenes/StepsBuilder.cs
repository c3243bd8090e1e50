using System.Collections;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Something that steps wait for.</summary>
public abstract class Awaited(object? what) : INotifyCompletion
{
    internal object? What => what;
    internal bool Stopped { get; set; }

    // Whoever waits for a routine that was stopped is stopped too.
    public bool IsCompleted => what is IWait { Done: true } and not Routine { Stopped: true } or Task { IsCompleted: true };

    void INotifyCompletion.OnCompleted(Action continuation) => throw new NotSupportedException("A routine goes on by itself.");
}

public sealed class Awaited<T>(object? what, Func<T> result) : Awaited(what)
{
    public T GetResult() => Stopped ? throw new OperationCanceledException() : result();
}

public static class Awaiting
{
    public static Awaited<TWait> GetAwaiter<TWait>(this TWait what) where TWait : class, IWait => new(what, () => what);
    public static Awaited<bool> GetAwaiter(this Wait moment) => new(moment, () => true);

    /// <summary>Steps without a result. An error in them ends the whole routine.</summary>
    public static Awaited<bool> GetAwaiter(this IEnumerator steps) => new(steps, () =>
    {
        (steps as IEndsWithResult)?.Check();
        return true;
    });

    /// <summary>Work on another thread: the steps go on in a later frame.</summary>
    public static Awaitable<T> InFrame<T>(this Task<T> task) => new(task, () => task.GetAwaiter().GetResult());

    public static Awaitable<bool> InFrame(this Task task) => new(task, () =>
    {
        task.GetAwaiter().GetResult();
        return true;
    });
}

public readonly struct Awaitable<T>(object what, Func<T> result)
{
    public Awaited<T> GetAwaiter() => new(what, result);
}

/// <summary>What the compiler makes an async method of steps with.</summary>
public sealed class StepsBuilder<T>
{
    public static StepsBuilder<T> Create() => new();
    public Steps<T> Task { get; } = new();

    public void Start<TMachine>(ref TMachine machine) where TMachine : IAsyncStateMachine
    {
        IAsyncStateMachine kept = machine;
        Task.Next = kept.MoveNext;
    }

    public void AwaitOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine machine)
        where TAwaiter : Awaited where TMachine : IAsyncStateMachine => Task.Waiting = awaiter;

    public void AwaitUnsafeOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine machine)
        where TAwaiter : Awaited where TMachine : IAsyncStateMachine => Task.Waiting = awaiter;

    public void SetStateMachine(IAsyncStateMachine machine) { }
    public void SetResult(T value) => Task.End(value);
    public void SetException(Exception reason) => Task.End(reason);
}
