namespace Venmora.Designer;

/// <remarks>The folders that were shown before, and the way back to them.</remarks>
public sealed partial class FileBrowser
{
    readonly Stack<string> backPath = [],
        forwardPath = [];

    public void Back() => Step(backPath, forwardPath);

    public void Forward() => Step(forwardPath, backPath);

    public void GotoParent() => Goto(PathUtil.GetDirectoryParentPath(PrevShownAddress));

    /// <summary>A folder that is gone keeps its place: it may come back.</summary>
    void Step(Stack<string> from, Stack<string> to)
    {
        if (from.TryPeek(out var folder) && Directory.Exists(folder) && Directory.Exists(PrevShownAddress))
        {
            from.Pop();
            to.Push(PrevShownAddress);
            Show(folder);
        }
        FreshBFBtnActive();
    }

    public void FreshBFBtnActive() => (back.Interactable, forward.Interactable) = (backPath.Count > 0, forwardPath.Count > 0);
}
