/*
 * Takes a snapshot of a product and puts it back, which makes a whole visit to the configurator
 * one step of undo and redo. The constructor of ConfiguredState reads the product's objects,
 * records, fittings and choices; Give writes them back to the same objects. ConfigureCommand holds
 * one such snapshot and swaps it with the present state at each Undo or Redo.
 */
using System.Numerics;
using Engine;
using Venmora.Designer;
using Venmora.Products;

namespace Venmora.Catalog;

/// <summary>All that the configurator can change about a product, to give it back later.</summary>
sealed class ConfiguredState
{
    sealed record Item(SceneObject Object, bool Shown, Pose Pose, SurfaceState? Surface);

    /// <summary>
    /// Filled by position from doorName, isDoorOpen, aksesuarinBulunduguCollider, rengi,
    /// Dimensions, GroupedObjects and ChildIndex, in this order. Three of them are strings, so the
    /// compiler would not notice if two were swapped.
    /// </summary>
    sealed record Words(
        ObjectProperties Record,
        string? Doors,
        bool DoorsShown,
        string? Compartment,
        string? Texture,
        Vector3 Size,
        List<string> Members,
        int Shadow
    );

    readonly SceneObject product;
    readonly List<Item> items;
    readonly List<Words> records;
    readonly SceneObject[] parts;
    readonly List<CatalogSelection.SelectionHoldList> choices;

    public ConfiguredState(SceneObject product)
    {
        this.product = product;
        items =
        [
            .. product
                .Tree()
                .Select(item => new Item(
                    item,
                    item.Shown,
                    Pose.Of(item),
                    item.Get<MeshRenderer>() is null ? null : new SurfaceState(item)
                )),
        ];
        records =
        [
            .. product
                .All<ObjectProperties>(hiddenToo: true)
                .Select(record => new Words(
                    record,
                    record.doorName,
                    record.isDoorOpen,
                    record.aksesuarinBulunduguCollider,
                    record.rengi,
                    record.Dimensions,
                    [.. record.GroupedObjects],
                    record.ChildIndex
                )),
        ];
        parts = [.. Fittings.Of(product)];
        // A product without a holder gives an empty list, and Give then empties a holder that was
        // added since.
        choices = [.. (CatalogSelection.HolderOf(product)?.SelectionList ?? []).Select(Copy)];
    }

    /// <summary>
    /// Copies each choice as well as the list. Used both when taking and when giving, so that later
    /// changes to the product's choices do not reach the snapshot.
    /// </summary>
    static CatalogSelection.SelectionHoldList Copy(CatalogSelection.SelectionHoldList list) =>
        new() { selectionObject = list.selectionObject, Selections = [.. list.Selections.Select(choice => choice.Copy())] };

    /// <summary>
    /// False also for a part that was not there at the time or had no surface: the null from Find
    /// or Surface does not equal false.
    /// </summary>
    public bool HasOtherLook(SceneObject part) => items.Find(item => item.Object == part)?.Surface?.IsWornBy(part) == false;

    public void Give(ApplicationHistoryStack history)
    {
        // Fittings added since the snapshot go first. The array fixes the set before deleting
        // changes the product.
        foreach (var part in Fittings.Of(product).Except(parts).ToArray())
            history.Products.Delete(part);
        // Parts return to the product before their poses are given, so that each pose is set under
        // the old parent.
        foreach (var part in parts)
            if (part.Exists() && part.Parent != product)
                product.Children.Add(part);
        foreach (var (item, shown, pose, surface) in items)
        {
            if (!item.Exists())
                continue;
            item.Shown = shown;
            pose.Give(item);
            surface?.Give(item);
        }
        foreach (var (record, doors, doorsShown, compartment, texture, size, members, shadow) in records)
        {
            record.doorName = doors;
            record.isDoorOpen = doorsShown;
            record.aksesuarinBulunduguCollider = compartment;
            record.rengi = texture;
            (record.Dimensions, record.GroupedObjects, record.ChildIndex) = (size, [.. members], shadow);
        }
        // The configurator may have been the first to note choices.
        if (CatalogSelection.HolderOf(product) is { } holder)
            holder.SelectionList = [.. choices.Select(Copy)];
    }
}

/// <summary>A product was configured: all that was chosen while the configurator was open is one step.</summary>
sealed class ConfigureCommand(ApplicationHistoryStack history, SceneObject product, ConfiguredState before) : Command
{
    /// <summary>
    /// The state that the product is not in: the earlier one at first, the later one after an undo.
    /// </summary>
    ConfiguredState other = before;

    /// <summary>The part wears something else since.</summary>
    public bool Dresses(SceneObject part) => other.HasOtherLook(part);

    public bool Undo() => Exchange();

    public bool Redo() => Exchange();

    bool Exchange()
    {
        // With the product gone there is nothing to exchange, and the step still counts as done.
        if (!product.Exists())
            return true;
        // Must be taken before Give overwrites it. With A before and B after configuring, Undo
        // keeps B and gives A, and Redo keeps A and gives B.
        var now = new ConfiguredState(product);
        other.Give(history);
        other = now;
        CatalogHandler.instance?.Complete([product]);
        return true;
    }
}
