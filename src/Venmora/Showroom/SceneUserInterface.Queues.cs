using Engine;

namespace Venmora.Showroom;

/// <remarks>Work that other threads hand in.</remarks>
public sealed partial class SceneUserInterface : IUpdate
{
    /// <summary>What other threads want done between two frames. It is its own lock.</summary>
    public static Queue<Action> ExecutionQueue { get; } = new();

    // An action that fails ends this frame's work; the others have their turn in the next one.
    void IUpdate.Update()
    {
        lock (ExecutionQueue)
            while (ExecutionQueue.TryDequeue(out var action)) action();
    }
}
