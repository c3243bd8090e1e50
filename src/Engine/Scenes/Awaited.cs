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

    private protected void CheckStopped()
    {
        if (Stopped)
            throw new OperationCanceledException();
    }
}

public sealed class AwaitedEnd(object? what, Action? check = null) : Awaited(what)
{
    public void GetResult()
    {
        CheckStopped();
        check?.Invoke();
    }
}

public sealed class AwaitedResult<T>(object? what, Func<T> result) : Awaited(what)
{
    public T GetResult()
    {
        CheckStopped();
        return result();
    }
}

public static class Awaiting
{
    public static AwaitedResult<TWait> GetAwaiter<TWait>(this TWait what)
        where TWait : class, IWait => new(what, () => what);

    public static AwaitedEnd GetAwaiter(this Wait moment) => new(moment);

    /// <summary>An error in an iterator ends the whole routine.</summary>
    public static AwaitedEnd GetAwaiter(this IEnumerator steps) => new(steps, steps is Steps own ? own.Check : null);

    /// <summary>Work on another thread: the steps go on in a later frame.</summary>
    public static InFrame<T> InFrame<T>(this Task<T> task) => new(task);

    public static InFrame InFrame(this Task task) => new(task);
}

public readonly struct InFrame(Task task)
{
    public AwaitedEnd GetAwaiter() => new(task, task.GetAwaiter().GetResult);
}

public readonly struct InFrame<T>(Task<T> task)
{
    public AwaitedResult<T> GetAwaiter() => new(task, task.GetAwaiter().GetResult);
}
