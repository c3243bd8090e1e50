using System.Collections;

namespace Engine;

/// <summary>What a routine can wait for beside time and other routines: a request, a package.</summary>
public interface IWait
{
    bool Done { get; }

    /// <summary>The routine that waited was stopped: nobody needs the result any more.</summary>
    void Abandon() { }
}

enum RoutineMoment
{
    Frame,
    PhysicsStep,
    FrameEnd,
}

/// <summary>
/// Steps that spread over frames. A routine yields what it waits for: nothing (the next frame), a value of <see cref="Wait"/>, an
/// <see cref="IWait"/>, a <see cref="Task"/>, another routine, or more steps. It ends with its component, when its object is hidden, or
/// when stopped.
/// </summary>
public class Routine : IWait
{
    readonly Component owner;
    readonly Stack<IEnumerator> steps = new();
    object? waitsFor;
    double until;
    long since;
    bool stepping;
    internal RoutineMoment Moment;

    internal Routine(Component owner) => this.owner = owner;

    public bool Done { get; private set; }
    public bool Stopped { get; private set; }

    internal static T Start<T>(T routine, IEnumerator steps)
        where T : Routine
    {
        var owner = routine.owner;
        if (!owner.Exists() || !owner.HasObject || !owner.Object.ShownInTree)
        {
            Log.Warning($"A routine of {owner.GetType().Name} was not started: its object is hidden or gone.");
            routine.Stopped = routine.Done = true;
            return routine;
        }
        routine.steps.Push(steps);
        (owner.Routines ??= []).Add(routine);
        routine.Advance();
        if (!routine.Done)
            owner.Object.World!.Routines.Add(routine);
        return routine;
    }

    /// <summary>
    /// Ends the routine and what it waits for. What another component does for it goes on: a scene that is left ends nothing but its own.
    /// </summary>
    public void Stop()
    {
        if (Done)
            return;
        Stopped = true;
        End();
        switch (waitsFor)
        {
            case Routine other when other.owner != owner:
                break;
            case IWait wait:
                wait.Abandon();
                break;
        }
    }

    void IWait.Abandon() => Stop();

    void End()
    {
        Done = true;
        owner.Routines?.Remove(this);
        // A routine may end itself, as when it hides its own object. Its step still runs to its next wait and needs what it holds.
        if (!stepping)
            Release();
    }

    void Release()
    {
        while (steps.TryPop(out var step))
        {
            try
            {
                (step as IDisposable)?.Dispose();
            }
            catch (Exception error)
            {
                Log.Error(owner, error);
            }
        }
    }

    internal void Resume(Clock clock)
    {
        // The next frame is never this one, wherever in it the wait began.
        if (Done || Moment == RoutineMoment.Frame && since == clock.Frame)
            return;
        switch (waitsFor)
        {
            case Wait when clock.Now < until - 1e-9:
                return;
            case Routine { Stopped: true }:
                Stop();
                return;
            case IWait { Done: false }:
                return;
            case Task { IsCompleted: false }:
                return;
        }
        Advance();
    }

    void Advance()
    {
        stepping = true;
        // It has arrived: should the routine end itself now, its step still uses it.
        waitsFor = null;
        try
        {
            Step();
        }
        finally
        {
            stepping = false;
            if (Done)
                Release();
        }
    }

    void Step()
    {
        while (!Done)
        {
            object? yielded;
            try
            {
                var step = steps.Peek();
                if (!step.MoveNext())
                {
                    if (Done)
                        return;
                    (steps.Pop() as IDisposable)?.Dispose();
                    // Steps hear of errors from what they await.
                    if (!steps.TryPeek(out var waiting) || waiting is not Steps)
                        (step as Steps)?.Check();
                    if (waiting is not null)
                        continue;
                    End();
                    return;
                }
                yielded = step.Current;
            }
            catch (Exception error)
            {
                Log.Error(owner, error);
                if (!Done)
                    End();
                return;
            }
            if (Done)
                return;
            if (yielded is IEnumerator inner)
            {
                steps.Push(inner);
                continue;
            }
            waitsFor = yielded;
            var clock = owner.Object.World!.Clock;
            since = clock.Frame;
            (Moment, until) = yielded is Wait wait ? (wait.Moment, clock.Now + wait.Length) : (RoutineMoment.Frame, 0);
            return;
        }
    }
}

/// <summary>Moments a routine can wait for.</summary>
public sealed class Wait
{
    public static readonly Wait NextFrame = new(RoutineMoment.Frame, 0);

    /// <summary>After the picture of this frame has been drawn.</summary>
    public static readonly Wait FrameEnd = new(RoutineMoment.FrameEnd, 0);
    public static readonly Wait PhysicsStep = new(RoutineMoment.PhysicsStep, 0);

    internal readonly RoutineMoment Moment;
    internal readonly double Length;

    Wait(RoutineMoment moment, double length) => (Moment, Length) = (moment, length);

    public static Wait Seconds(double length) => new(RoutineMoment.Frame, length);
}
