using System.Numerics;
using Engine;
using Venmora.Browsing;

namespace Venmora.Shell;

/// <summary>Keeps a list still while something is dragged out of it. Over the list itself the dragged picture is hidden.</summary>
public sealed class DragDropAndScrollRect : Component, IUpdate
{
    public required ScrollView rect { get; init; }

    float stood;

    /// <summary>Something is being dragged outside the list.</summary>
    public bool oneShot { get; private set; }

    void IUpdate.Update()
    {
        var world = Object.World!;
        var dragged = world.Input.Held(MouseButton.Left) ? world.All<DesignerSceneScript>().FirstOrDefault()?.InstantiatedPreviewImg : null;
        if (dragged is null)
            stood = rect.Offset;
        var outside = dragged is not null && !IsOver(world.Interface.ToElement(rect.Object, world.Input.Pointer), rect.Object.Rect.Size);
        // On its way out the hand has pulled the list along.
        if (outside && !oneShot)
            rect.Offset = stood;
        oneShot = outside;
        dragged?.Shown = oneShot;
        rect.Enabled = !oneShot;
    }

    static bool IsOver(Vector2 point, Vector2 size) => point.X >= 0 && point.Y >= 0 && point.X < size.X && point.Y < size.Y;
}
