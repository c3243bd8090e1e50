using System.Collections;
using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Engine;

/// <summary>
/// Steps that spread over frames and hand over a result. They are written as an async method, awaited by other steps, and begin with the
/// routine that runs them. When it is stopped, what they hold is released as by any error.
/// </summary>
[AsyncMethodBuilder(typeof(StepsBuilder<>))]
public sealed class Steps<T> : IEnumerator, IDisposable, IEndsWithResult
{
    internal Action Next { get; set; } = null!;
    internal Awaited? Waiting { get; set; }
    internal bool Done { get; private set; }
    ExceptionDispatchInfo? error;
    T result = default!;

    /// <summary>What the steps have come to. An error on the way reaches whoever asks.</summary>
    public T Result
    {
        get
        {
            error?.Throw();
            return Done ? result : throw new InvalidOperationException("The steps have not ended yet.");
        }
    }

    public Awaited<T> GetAwaiter() => new(this, () => Result);

    object? IEnumerator.Current => Waiting?.What;

    bool IEnumerator.MoveNext()
    {
        Next();
        return !Done;
    }

    void IEnumerator.Reset() => throw new NotSupportedException();

    void IEndsWithResult.Check() => _ = Result;

    internal void End(T value) => (result, Done) = (value, true);
    internal void End(Exception reason) => (error, Done) = (ExceptionDispatchInfo.Capture(reason), true);

    void IDisposable.Dispose()
    {
        if (Done || Waiting is null) return;
        Waiting.Stopped = true;
        Next();
    }
}

interface IEndsWithResult
{
    /// <summary>Throws what the steps have ended with, where nobody else awaits them.</summary>
    void Check();
}

/// <summary>Something that steps wait for.</summary>
public abstract class Awaited(object? what) : INotifyCompletion
{
    internal object? What => what;
    internal bool Stopped { get; set; }
    public bool IsCompleted => what is IWait { Done: true } or Task { IsCompleted: true };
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

    /// <summary>Steps without a result.</summary>
    public static Awaited<bool> GetAwaiter(this IEnumerator steps) => new(steps, () => true);

    /// <summary>Work on another thread: the steps go on in a later frame.</summary>
    public static Awaitable<T> InFrame<T>(this Task<T> task) => new(task, () => task.GetAwaiter().GetResult());
}

public readonly struct Awaitable<T>(object what, Func<T> result)
{
    public Awaited<T> GetAwaiter() => new(what, result);
}

public sealed class StepsBuilder<T>
{
    public static StepsBuilder<T> Create() => new();
    public Steps<T> Task { get; } = new();

    public void Start<TMachine>(ref TMachine machine) where TMachine : IAsyncStateMachine
    {
        IAsyncStateMachine kept = machine;
        Task.Next = kept.MoveNext;
    }

    public void AwaitOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine machine) where TAwaiter : Awaited where TMachine : IAsyncStateMachine => Task.Waiting = awaiter;
    public void AwaitUnsafeOnCompleted<TAwaiter, TMachine>(ref TAwaiter awaiter, ref TMachine machine) where TAwaiter : Awaited where TMachine : IAsyncStateMachine => Task.Waiting = awaiter;
    public void SetStateMachine(IAsyncStateMachine machine) { }
    public void SetResult(T value) => Task.End(value);
    public void SetException(Exception reason) => Task.End(reason);
}
