using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Products;

namespace Venmora.Designer.Measure;

// The handle of a unit with one door sits on either side of it.
public sealed partial class KitchenController
{
    /// <summary>The layer of handles that can change sides.</summary>
    public const int Handles = 17;

    public static bool HasHandleSide(SceneObject unit) =>
        unit.Get<ObjectProperties>() is { objectDirection: ObjectDirection.Left or ObjectDirection.Right, ActivateKitchenSystem: true }
        && unit.Children.Any(part => part.Layer == Handles);

    /// <summary>To the side where the selected unit's handle is not.</summary>
    public void SwapHandle() =>
        Turn(
            TouchControl.instance?.selectedObject.OrNone()?.Get<ObjectProperties>()?.objectDirection == ObjectDirection.Left
                ? ObjectDirection.Right
                : ObjectDirection.Left
        );

    internal void Turn(ObjectDirection to)
    {
        if (
            TouchControl.instance?.selectedObject.OrNone() is not { } unit
            || !HasHandleSide(unit)
            || unit.Need<ObjectProperties>().objectDirection == to
        )
            return;
        Swap(unit);
        Object.World!.Find<ApplicationHistoryStack>("ApplicationHistory")?.Record(new HandleCommand(unit));
    }

    /// <summary>It is not where the product brings it.</summary>
    public static bool HandleIsMoved(SceneObject unit) => unit.Children.Any(part => part.Layer == Handles && part.LocalScale.Y < 0);

    internal static void Swap(SceneObject unit)
    {
        var record = unit.Need<ObjectProperties>();
        record.objectDirection = record.objectDirection == ObjectDirection.Left ? ObjectDirection.Right : ObjectDirection.Left;
        MirrorObjectPart(unit, Handles);
    }

    public static void MirrorObjectPart(SceneObject unit, int layer)
    {
        foreach (var part in unit.Children)
            if (part.Layer == layer)
            {
                part.LocalPosition = part.LocalPosition * new Vector3(-1, 1, 1);
                part.LocalScale = part.LocalScale * new Vector3(1, -1, 1);
            }
    }
}

/// <summary>A handle has changed sides.</summary>
sealed class HandleCommand(SceneObject unit) : Command
{
    public bool Undo() => Swap();

    public bool Redo() => Swap();

    bool Swap()
    {
        if (unit.Exists())
            KitchenController.Swap(unit);
        return true;
    }
}
