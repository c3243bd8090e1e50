namespace Engine;

/// <summary>What the user chose in a dialog; a routine can wait for it.</summary>
public sealed class Choice<T> : IWait
    where T : class
{
    readonly TaskCompletionSource<(T? Value, string Error)> answer = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public bool Done => answer.Task.IsCompleted;

    /// <summary>Absent when the user cancelled or no dialog could be shown.</summary>
    public T? Value => Done ? answer.Task.Result.Value : null;

    /// <summary>Why no dialog could be shown; empty else.</summary>
    public string Error => Done ? answer.Task.Result.Error : "";

    public void Answer(T? value, string error = "") => answer.TrySetResult((value, error));
}
