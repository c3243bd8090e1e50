using System.Collections;
using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Engine;

/// <summary>
/// Steps that spread over frames, written as an async method. Other steps await them, or a component runs them; until then nothing of them
/// happens. When they are stopped, what they hold is released as by any error.
/// </summary>
[AsyncMethodBuilder(typeof(StepsBuilder))]
public class Steps : IEnumerator, IDisposable
{
    Action next = null!;
    ExceptionDispatchInfo? error;

    internal Awaited? Waiting { get; set; }
    internal bool Done { get; private set; }

    public AwaitedEnd GetAwaiter() => new(this, Check);

    /// <summary>An error on the way reaches whoever asks.</summary>
    internal void Check()
    {
        error?.Throw();
        if (!Done)
            throw new InvalidOperationException("The steps have not ended yet.");
    }

    internal void Begin(IAsyncStateMachine machine) => next = machine.MoveNext;

    internal void End(Exception? reason = null)
    {
        if (reason is not null)
            error = ExceptionDispatchInfo.Capture(reason);
        Done = true;
    }

    object? IEnumerator.Current => Waiting?.What;

    bool IEnumerator.MoveNext()
    {
        next();
        return !Done;
    }

    void IEnumerator.Reset() => throw new NotSupportedException();

    void IDisposable.Dispose()
    {
        if (Done || Waiting is null)
            return;
        Waiting.Stopped = true;
        next();
    }
}

/// <summary>Steps that hand over a result.</summary>
[AsyncMethodBuilder(typeof(StepsBuilder<>))]
public sealed class Steps<T> : Steps
{
    internal T? ResultOrNone { get; private set; }

    /// <summary>What the steps have come to. An error on the way reaches whoever asks.</summary>
    public T Result
    {
        get
        {
            Check();
            return ResultOrNone!;
        }
    }

    public new AwaitedResult<T> GetAwaiter() => new(this, () => Result);

    internal void End(T value)
    {
        ResultOrNone = value;
        End();
    }
}

/// <summary>
/// A routine that hands over what its steps have come to. Their errors are its own: whoever waits for it gets nothing then, and goes on.
/// </summary>
public sealed class Routine<T> : Routine
{
    readonly Steps<T> steps;

    internal Routine(Component owner, Steps<T> steps)
        : base(owner) => this.steps = steps;

    /// <summary>Nothing before the end, and where the steps have failed.</summary>
    public T? Result => steps.ResultOrNone;

    public AwaitedResult<T?> GetAwaiter() => new(this, () => Result);
}
