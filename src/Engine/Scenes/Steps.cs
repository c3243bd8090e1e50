using System.Collections;
using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Engine;

/// <summary>
/// Steps that spread over frames and hand over a result. They are written as an async method. Other steps await them, or a component runs
/// them; until then nothing of them happens. When they are stopped, what they hold is released as by any error.
/// </summary>
[AsyncMethodBuilder(typeof(StepsBuilder<>))]
public sealed class Steps<T> : IEnumerator, IDisposable, IEndsWithResult
{
    internal Action Next { get; set; } = null!;
    internal Awaited? Waiting { get; set; }
    bool done;
    ExceptionDispatchInfo? error;
    T? result;

    /// <summary>What the steps have come to. An error on the way reaches whoever asks.</summary>
    public T Result
    {
        get
        {
            error?.Throw();
            return done ? result! : throw new InvalidOperationException("The steps have not ended yet.");
        }
    }

    internal T? ResultOrNone => result;

    public Awaited<T> GetAwaiter() => new(this, () => Result);

    object? IEnumerator.Current => Waiting?.What;

    bool IEnumerator.MoveNext()
    {
        Next();
        return !done;
    }

    void IEnumerator.Reset() => throw new NotSupportedException();

    void IEndsWithResult.Check() => _ = Result;

    internal void End(T value) => (result, done) = (value, true);
    internal void End(Exception reason) => (error, done) = (ExceptionDispatchInfo.Capture(reason), true);

    void IDisposable.Dispose()
    {
        if (done || Waiting is null) return;
        Waiting.Stopped = true;
        Next();
    }
}

interface IEndsWithResult
{
    /// <summary>Throws what the steps have ended with, where nobody else awaits them.</summary>
    void Check();
}

/// <summary>A routine that hands over what its steps have come to. Their errors are its own: whoever waits for it gets nothing then, and goes on.</summary>
public sealed class Routine<T> : Routine
{
    readonly Steps<T> steps;

    internal Routine(Component owner, Steps<T> steps) : base(owner) => this.steps = steps;

    /// <summary>Nothing before the end, and where the steps have failed.</summary>
    public T? Result => steps.ResultOrNone;

    public Awaited<T?> GetAwaiter() => new(this, () => Result);
}
