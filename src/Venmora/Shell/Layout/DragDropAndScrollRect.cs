using Engine;
using Venmora.Browsing;

namespace Venmora.Shell;

/// <summary>Keeps a list still while something is dragged out of it. Over the list itself the dragged picture is hidden.</summary>
public sealed class DragDropAndScrollRect : Component, IUpdate
{
    public required ScrollView rect { get; init; }

    /// <summary>Something is being dragged outside the list.</summary>
    public bool oneShot { get; private set; }

    void IUpdate.Update()
    {
        var world = Object.World!;
        var dragged = world.Input.Held(MouseButton.Left) ? world.All<DesignerSceneScript>().FirstOrDefault()?.InstantiatedPreviewImg : null;
        oneShot = dragged is not null && !world.Interface.ElementsAt(world.Input.Pointer).Exists(element => element.Name == "MaterialPanel");
        dragged?.Shown = oneShot;
        rect.Enabled = !oneShot;
    }
}
