/*
 * Builds one clickable line for a property and keeps its widgets, so that Show can change them in
 * place as often as needed. The constructor sets what stays the same, the name and the click
 * handler; value, picture, marker and icons are empty or undecided until Show is called. Show
 * derives them all from its arguments and keeps no state of its own.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Catalog;

/// <summary>A line for a property: its name, what is chosen, and a way to the other values. A locked one says what is missing.</summary>
sealed class PropertyRow
{
    const float Swatch = 32;

    readonly Button button;
    readonly Text value;
    readonly SceneObject swatch,
        arrow,
        padlock,
        mark;
    readonly PreviewPicture picture = new();

    public PropertyRow(PartProperty property, Action open)
    {
        Property = property;
        button = new Button { Kind = ButtonKind.Row, Radius = 0 };
        button.Clicked += open;
        // Anchored to the left edge over the full height, as a strip 3 wide that marks the open
        // row.
        mark = new SceneObject("Mark", new Image { Colour = Palette.Accent })
        {
            Rect =
            {
                Free = true,
                AnchorMin = new(0, 0),
                AnchorMax = new(0, 1),
                Pivot = new(0, 0.5f),
                Width = 3,
            },
        };
        swatch = new SceneObject("Swatch", new Image { Colour = Palette.Sunken, Radius = 6 }, picture)
        {
            Rect = { Width = Swatch, Height = Swatch },
        };
        (arrow, padlock) = (Ui.Icon("chevron-right", 16, Palette.Ink3), Ui.Icon("lock", 16, Palette.Ink3));
        Object = new SceneObject(property.Name, button, new Row { Padding = (16, 8), Spacing = 10 })
        {
            Rect = { Height = 56 },
            Children =
            {
                mark,
                Ui.Column(
                        "Words",
                        0,
                        Ui.Label("Name", Texts.Known(property.Name), TextStyle.Compact, Palette.Ink3),
                        Ui.Label("Value", "", TextStyle.Body.Medium).Keep(out value)
                    )
                    .Sized(grow: 1),
                swatch,
                arrow,
                padlock,
            },
        };
    }

    public PartProperty Property { get; }
    public SceneObject Object { get; }

    /// <param name="missing">What has to be chosen first; nothing when the row can be opened.</param>
    /// <param name="fixedHere">It can only be read.</param>
    public void Show(string text, string? preview, string? missing, bool fixedHere, bool open)
    {
        // A row can be clicked only if nothing is missing and it is not fixed; the arrow below
        // follows the same condition.
        button.Interactable = missing is null && !fixedHere;
        button.Active = mark.Shown = open;
        // What is missing goes before the chosen text, and an empty text becomes an invitation to
        // choose. Both appear in the paler ink, so only a real value stands out.
        value.Content = missing ?? (text.Length > 0 ? text : Texts.Of("Seçin", "Choose"));
        value.Colour = missing is not null || text.Length == 0 ? Palette.Ink3 : Palette.Ink;
        // Without a preview the swatch is hidden, not shown as an empty square.
        swatch.Shown = preview is not null;
        picture.Path = preview;
        (arrow.Shown, padlock.Shown) = (missing is null && !fixedHere, missing is not null);
    }
}
