using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Turns, lifts and deletes the selected product, and takes sets apart.</summary>
public sealed class ProductHand
{
    const float Step = 45;

    readonly Workbench bench;
    readonly TouchControl touch;
    readonly Button lift, lockButton;

    public ProductHand(Workbench bench, TouchControl touch)
    {
        (this.bench, this.touch) = (bench, touch);
        static bool Stands(SceneObject product) => product.Get<OnWall>() is null;
        Tools =
        [
            new(Ui.IconButton("RotateLeft", "rotate-left", "", () => Turn(-Step)).Says("Sola çevir", "Turn to the left")),
            new(Ui.IconButton("RotateRight", "rotate-right", "", () => Turn(Step)).Says("Sağa çevir", "Turn to the right")),
            new(Ui.IconButton("Elevate", "elevate", "", touch.YAxisMovementActivationDeactivation).Says("Yukarı ve aşağı taşı", "Move up and down").Keep(out lift), Stands),
            new(Ui.IconButton("Delete", "trash", "", Delete).Says("Sil", "Delete"))
        ];
        LockTool = Ui.IconButton("LockSets", "lock", "", LockUnlockSetObjects).Says("Takımları birlikte taşı", "Move sets as a whole").Keep(out lockButton);
        lockButton.Active = true;
        touch.Changed += () => lift.Active = touch.Y_AxisMovement;
    }

    /// <summary>For the bar at the selected product.</summary>
    public ProductTool[] Tools { get; }

    /// <summary>For the tools of the room.</summary>
    public SceneObject LockTool { get; }

    /// <summary>Sets are selected and moved as one thing.</summary>
    public bool SetObjectsLocked { get; private set; } = true;

    /// <summary>
    /// On its feet, or on its wall, by 45 degrees or as many more as it takes to fit: between two walls a sofa turns round at once. What
    /// would reach into a wall goes off it.
    /// </summary>
    public void Turn(float degrees)
    {
        if (touch.selectedObject.OrNone() is not { } product) return;
        var (before, hanging) = (Pose.Of(product), product.Get<OnWall>());
        for (var turned = degrees; Math.Abs(turned) < 360; turned += degrees)
        {
            product.Turn(hanging is null ? new Vector3(0, turned, 0) : new Vector3(0, 0, turned));
            if (hanging?.Settle() ?? Standing.KeepOffWalls(product))
            {
                PlacedProducts.Current?.TellMoved(product, before);
                return;
            }
            before.Give(product);
        }
        bench.SayNoRoom();
    }

    public void Delete()
    {
        if (touch.selectedObject.OrNone() is not { } product) return;
        touch.DeselectObject();
        Delete(product);
    }

    /// <summary>A set whose last member goes is gone too.</summary>
    public void Delete(SceneObject product)
    {
        var set = product.Parent?.Get<ObjectProperties>() is { GroupedObject: true } record ? record : null;
        if (set is not null && product.Index < set.ChildIndex) set.ChildIndex--;
        PlacedProducts.Current?.Delete(product);
        if (set is not null && product.Get<ObjectProperties>()?.kodu is { } code) RemoveFromGroupedObject(set, code);
        Assets.ReleaseUnused();
    }

    public void RemoveFromGroupedObject(ObjectProperties set, string code)
    {
        set.GroupedObjects.Remove(code);
        if (set.GroupedObjects.Count == 0) Delete(set.Object);
    }

    /// <summary>Takes all sets apart, so that their members are selected one by one, or puts them together again. Without a set nothing changes.</summary>
    public void LockUnlockSetObjects()
    {
        var sets = World.Current.Tagged(PlacedProducts.Tag).Where(item => item.Layer == ContactRules.Sets).ToList();
        if (sets.Count == 0)
        {
            bench.Orbit.Object.World!.Interface.Toast(Texts.Of("Odada takım yok.", "There is no set in the room."), "info");
            return;
        }
        touch.DeselectObject();
        SetObjectsLocked = lockButton.Active = !SetObjectsLocked;
        foreach (var set in sets) Follow(set);
    }

    /// <summary>A set that has just come is as the others are.</summary>
    public void Follow(SceneObject set)
    {
        if (set.Layer != ContactRules.Sets || set.Get<BoxCollider>() is not { } box) return;
        box.Enabled = SetObjectsLocked;
        if (SetObjectsLocked) return;
        foreach (var member in set.Children)
            if (member.Get<ObjectProperties>() is { } record) record.selectable = true;
    }
}
