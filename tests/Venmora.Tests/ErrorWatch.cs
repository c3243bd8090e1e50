using Engine;

namespace Venmora.Tests;

/// <summary>Errors of components end nothing in the program. A test during which one was logged fails at its end.</summary>
sealed class ErrorWatch
{
    readonly List<string> errors = [];

    public ErrorWatch() => Log.Written += Note;

    void Note(string message, Exception? error)
    {
        if (error is null)
            return;
        lock (errors)
            errors.Add(message);
    }

    /// <summary>Ends everything in the world too: others of its time would go on hearing of languages and scenes.</summary>
    public void End(World world)
    {
        foreach (var root in world.Roots.Concat(world.KeptRoots).ToArray())
            root.DestroyNow();
        Log.Written -= Note;
    }

    public void Check() => Assert.Empty(errors);
}
