using System.Collections;
using Engine;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <remarks>Work that others hand in: from any thread, or one after the other.</remarks>
public sealed partial class SceneUserInterface : IUpdate
{
    /// <summary>What other threads want done between two frames. It is its own lock.</summary>
    public static Queue<Action> ExecutionQueue { get; } = new();

    readonly RoutineQueue routines;

    /// <summary>Begins a routine in a later frame; from any thread.</summary>
    public void Enqueue(IEnumerator routine)
    {
        lock (ExecutionQueue) ExecutionQueue.Enqueue(() => Run(routine));
    }

    public void Enqueue(Action action) => Enqueue(ActionWrapper(action));

    public IEnumerator ActionWrapper(Action action)
    {
        action();
        yield return null;
    }

    // An action that fails ends this frame's work; the others have their turn in the next one.
    void IUpdate.Update()
    {
        lock (ExecutionQueue)
            while (ExecutionQueue.TryDequeue(out var action)) action();
    }

    /// <summary>Runs routines one after the other.</summary>
    public void EnqueueRoutine(IEnumerator routine) => routines.Enqueue(routine);

    /// <summary>Empties a list, and forgets what was still to be done for it.</summary>
    public void ClearContent(SceneObject Content)
    {
        foreach (var item in Content.Children.ToArray()) item.Destroy();
        routines.Clear();
        Assets.ReleaseUnused();
        panel.ScrollToTop();
    }
}
