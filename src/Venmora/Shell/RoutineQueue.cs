using System.Collections;
using Engine;

namespace Venmora.Shell;

/// <summary>Runs routines one after the other, each beginning in a later frame than the one before ended.</summary>
/// <param name="owner">They end with it.</param>
public sealed class RoutineQueue(Component owner)
{
    readonly Queue<IEnumerator> waiting = [];
    Routine? work,
        running;

    public void Enqueue(IEnumerator routine)
    {
        waiting.Enqueue(routine);
        if (work is not { Done: false })
            work = owner.Run(Work());
    }

    /// <summary>Stops what runs, and forgets the rest.</summary>
    public void Clear()
    {
        waiting.Clear();
        running?.Stop();
        work?.Stop();
    }

    IEnumerator Work()
    {
        yield return null;
        while (waiting.TryDequeue(out var next))
        {
            // One that is stopped or fails does not end the others.
            running = owner.Run(next);
            while (!running.Done)
                yield return null;
            yield return null;
        }
    }
}
