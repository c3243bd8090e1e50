namespace Venmora.Designer;

/// <summary>Something that the user has done and that becomes a step of the history when its download is there.</summary>
/// <param name="After">The last step that had been done before it.</param>
sealed record AwaitedStep(Command? After, Action GiveUp, Action DoAgain, Action<AwaitedStep> Leave) : IDisposable
{
    public void Dispose() => Leave(this);
}
