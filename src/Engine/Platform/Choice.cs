namespace Engine;

/// <summary>What the user chose in a dialog; a routine can wait for it.</summary>
public sealed class Choice<T> : IWait where T : class
{
    readonly TaskCompletionSource<(T? Value, string Error)> answer = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public bool Done => answer.Task.IsCompleted;

    /// <summary>Absent when the user cancelled or no dialog could be shown.</summary>
    public T? Value => Done ? answer.Task.Result.Value : null;

    /// <summary>Why no dialog could be shown; empty else.</summary>
    public string Error => Done ? answer.Task.Result.Error : "";

    public void Answer(T? value, string error = "") => answer.TrySetResult((value, error));

    /// <summary>Makes something else of what was chosen, beside the main loop.</summary>
    public Choice<TNext> Then<TNext>(Func<T, TNext?> make) where TNext : class
    {
        var next = new Choice<TNext>();
        answer.Task.ContinueWith(_ =>
        {
            try { next.Answer(Value is { } value ? make(value) : null, Error); }
            catch (Exception error) { next.Answer(null, error.Message); }
        }, TaskScheduler.Default);
        return next;
    }
}
