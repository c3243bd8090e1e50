/*
 * Lists the movements of the selected product in a menu and plays the one that is picked.
 * OpenAnimations builds the items anew from the current selection on each call, and each item
 * keeps its own movement for Play. Where a part's door is hidden, an item for showing the doors
 * comes first, and that change goes into the history as one command.
 */
using Engine;
using Venmora.Catalog;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Opens and closes the doors and drawers of the selected product.</summary>
public sealed class ProductMovements
{
    readonly Workbench bench;
    readonly TouchControl touch;

    public ProductMovements(Workbench bench, TouchControl touch)
    {
        (this.bench, this.touch) = (bench, touch);
        Tool = new ProductTool(
            Ui.IconButton("OpenAnimations", "door", "", OpenAnimations).Says("Kapakları aç ve kapat", "Open and close doors"),
            product => product.Get<MovingParts>() is { Movements.Length: > 0 }
        );
    }

    public ProductTool Tool { get; }

    public void OpenAnimations()
    {
        if (touch.selectedObject.OrNone() is not { } product || product.Get<MovingParts>() is not { } parts)
            return;
        // A movement stays in the list when at least one of its tracks moves a part with
        // ShownInTree. The numbers below count within this filtered list, so a third "Door" has
        // two before it and becomes "Door 3".
        var movements = parts.Movements.Where(movement => movement.Tracks.Any(track => parts.Parts[track.Part].ShownInTree)).ToArray();
        var items = movements.Select(
            (movement, i) =>
            {
                // Members of a set may have doors of the same name.
                var before = movements.Take(i).Count(other => other.Name == movement.Name);
                var name = Texts.Of(movement.Name, movement.NameEN.Length > 0 ? movement.NameEN : movement.Name);
                return new MenuItem(before == 0 ? name : $"{name} {before + 1}", () => Play(parts, movement));
            }
        );
        if (WithHiddenDoors(product).Any())
            items = items.Prepend(new MenuItem(Texts.Of("Kapakları göster", "Show the doors"), () => ShowDoors(product)) { Icon = "eye" });
        Tool.Button.World!.Interface.OpenMenu(Tool.Button, [.. items]);
    }

    /// <summary>The configurator can hide them, and they stay so in the room.</summary>
    static IEnumerable<SceneObject> WithHiddenDoors(SceneObject product) =>
        ProductPrice.PartsOf(product).Where(part => ProductShape.DoorOf(part) is { Shown: false });

    void ShowDoors(SceneObject product)
    {
        var before = new ConfiguredState(product);
        // Copied to an array first, as setting Shown changes the very condition by which the lazy
        // query picks its parts.
        foreach (var part in WithHiddenDoors(product).ToArray())
            ProductShape.DoorOf(part)!.Shown = part.Need<ObjectProperties>().isDoorOpen = true;
        bench.History.Record(new ConfigureCommand(bench.History, product, before));
    }

    /// <summary>What closes is the opening played backwards.</summary>
    public static void Play(MovingParts parts, Movement movement)
    {
        // Looks at Name, not at the translated NameEN, and minds upper and lower case.
        var closes = movement.Name.Contains("Kapat");
        parts.Play(movement, closes ? -1 : 1, closes ? movement.Length : 0);
    }
}
