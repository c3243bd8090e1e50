/*
 * Builds a tool button whose menu switches the visibility of wall products by layer. Nothing is
 * remembered here: the menu's icons, Toggle and ShowAll all query the world through On and read
 * each item's Shown flag. Hiding a layer first drops the selection if it is among the items.
 */
using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Hides and shows what hangs on the walls, one kind at a time. What is hidden stays in the design.</summary>
public sealed class ProductLayers
{
    static readonly (string Layer, string Turkish, string English)[] kinds =
    [
        ("0", "Kapı ve pencereler", "Doors and windows"),
        ("1", "Stor perdeler", "Roller blinds"),
        ("2", "Tül perdeler", "Sheer curtains"),
        ("3", "Fon perdeler", "Drapes"),
        ("4", "Üst dolaplar", "Upper units"),
        ("5", "Duvardaki diğer ürünler", "Other things on walls"),
    ];

    readonly TouchControl touch;

    public ProductLayers(TouchControl touch)
    {
        this.touch = touch;
        Tool = Ui.IconButton("SHButton", "layers", "", Open).Says("Gizle ve göster", "Hide and show");
    }

    public SceneObject Tool { get; }

    /// <summary>
    /// Null matches every layer, even one that kinds does not list. Hidden items must be included,
    /// or they could not be found to be shown again.
    /// </summary>
    static IEnumerable<SceneObject> On(string? layer) =>
        World
            .Current.Tagged(PlacedProducts.Tag, hiddenToo: true)
            .Where(item => item.Parent?.Tag == "Scene" && item.Get<OnWall>() is { } record && (layer is null || record.Layer == layer));

    public IEnumerable<SceneObject> Hidden => On(null).Where(item => !item.Shown);

    void Open() =>
        Tool.World!.Interface.OpenChoices(Tool, () =>
            [
                .. kinds.Select(kind => new MenuItem(Texts.Of(kind.Turkish, kind.English), () => Toggle(kind.Layer))
                {
                    Icon = On(kind.Layer).Any(item => !item.Shown) ? "eye-off" : "eye",
                    Interactable = On(kind.Layer).Any(),
                }),
                new MenuItem(Texts.Of("Hepsini göster", "Show all"), ShowAll) { Icon = "refresh", Interactable = Hidden.Any() },
            ]
        );

    /// <summary>Hides all of a kind, or shows them again when one of them is hidden.</summary>
    public void Toggle(string layer)
    {
        var items = On(layer).ToArray();
        // One hidden item among three makes this true, so all three are shown; the next call finds
        // none hidden and hides all three.
        var show = items.Any(item => !item.Shown);
        if (!show && items.Contains(touch.selectedObject))
            touch.DeselectObject();
        foreach (var item in items)
            item.Shown = show;
    }

    public void ShowAll()
    {
        // Hidden is a lazy query on Shown, so its result is fixed before the loop changes that
        // flag.
        foreach (var item in Hidden.ToArray())
            item.Shown = true;
    }
}
