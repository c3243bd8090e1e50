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
    readonly ProductGroup group;
    readonly ProductSteps steps;
    readonly Button lift,
        lockButton;

    public ProductHand(Workbench bench, TouchControl touch, ProductGroup group, ProductSteps steps)
    {
        (this.bench, this.touch, this.group, this.steps) = (bench, touch, group, steps);
        static bool Stands(SceneObject product) => product.Get<OnWall>() is null;
        Tools =
        [
            new(Ui.IconButton("RotateLeft", "rotate-left", "", () => Turn(-Step)).Says("Sola çevir", "Turn to the left")),
            new(Ui.IconButton("RotateRight", "rotate-right", "", () => Turn(Step)).Says("Sağa çevir", "Turn to the right")),
            new(
                Ui.IconButton("Elevate", "elevate", "", touch.YAxisMovementActivationDeactivation)
                    .Says("Yukarı ve aşağı taşı", "Move up and down")
                    .Keep(out lift),
                Stands
            ),
            new(Ui.IconButton("Delete", "trash", "", DeleteObject).Says("Sil", "Delete")),
        ];
        LockTool = Ui.IconButton("LockSets", "lock", "", LockUnlockSetObjects)
            .Says("Takımları birlikte taşı", "Move sets as a whole")
            .Keep(out lockButton);
        lockButton.Active = true;
        Tools[^1].Button.FirstBelow<Icon>()!.Colour = Palette.Danger;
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
        if (touch.selectedObject.OrNone() is not { } product)
            return;
        if (product.Get<OnWall>() is { ActivateKitchenSystem: true })
            steps.MirrorSelectedObject();
        else if (!group.Change(thing => TurnToFit(thing, degrees)))
            bench.SayNoRoom();
    }

    bool TurnToFit(SceneObject thing, float degrees)
    {
        var before = Pose.Of(thing);
        for (var turned = degrees; Math.Abs(turned) < 360; turned += degrees)
        {
            if (steps.Turn(thing, turned))
                return true;
            before.Give(thing);
        }
        return false;
    }

    /// <summary>The selected product, or the whole group that it belongs to.</summary>
    public void DeleteObject() =>
        bench.History.AsOne(() =>
        {
            var products = group.Targets.ToArray();
            if (group.On)
                group.Toggle();
            touch.DeselectObject();
            foreach (var product in products)
                DeleteObject(product);
        });

    /// <summary>A set whose last member goes is gone too.</summary>
    public void DeleteObject(SceneObject product) =>
        bench.History.AsOne(() =>
        {
            var (set, index) = (product.Parent?.Get<ObjectProperties>() is { GroupedObject: true } record ? record : null, product.Index);
            bench.Products.Delete(product);
            if (set is null)
                return;
            if (index < set.ChildIndex)
                set.ChildIndex--;
            if (product.Get<ObjectProperties>()?.kodu is { } code)
                RemoveFromGroupedObject(set, code);
        });

    public void RemoveFromGroupedObject(ObjectProperties set, string code)
    {
        set.GroupedObjects.Remove(code);
        if (set.GroupedObjects.Count == 0)
            DeleteObject(set.Object);
    }

    /// <summary>
    /// Takes all sets apart, so that their members are selected one by one, or puts them together again. Without a set nothing changes.
    /// </summary>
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
        foreach (var set in sets)
            Follow(set);
    }

    /// <summary>A set that has just come is as the others are.</summary>
    public void Follow(SceneObject set)
    {
        if (set.Layer != ContactRules.Sets || set.Get<BoxCollider>() is not { } box)
            return;
        box.Enabled = SetObjectsLocked;
        if (SetObjectsLocked)
            return;
        foreach (var member in set.Children)
            if (member.Get<ObjectProperties>() is { } record)
                record.selectable = true;
    }
}
