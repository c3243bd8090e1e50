using Engine;

namespace Venmora.Shell;

/// <summary>Keeps an element as large as another one.</summary>
public sealed class SetRectSize : Component, IUpdate
{
    public required SceneObject target { get; init; }
    public required SceneObject mine { get; init; }

    void IUpdate.Update()
    {
        if (mine.Rect.Size != target.Rect.Size) mine.Rect.Size = target.Rect.Size;
    }
}
