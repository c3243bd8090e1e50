using Engine;

namespace Venmora.Designer;

/// <summary>The pointer takes its element's picture along, out of the panel.</summary>
public sealed class DraggedOut : Component, IPointer
{
    public Action? Pressed { get; init; }

    /// <summary>Told with the element that shows the picture.</summary>
    public required Action<SceneObject> Dragged { get; init; }

    void IPointer.OnPointer(PointerEvent happened)
    {
        if (happened.Button != MouseButton.Left)
            return;
        if (happened.Kind == PointerKind.Press)
            Pressed?.Invoke();
        if (happened.Kind == PointerKind.BeginDrag)
            Dragged(Object.Children[0]);
    }
}
