/*
 * Turns what is stored of a product into labelled lines and builds their display. Of walks a fixed
 * table that pairs a text number with a reader, so the table's order is the order on screen, and
 * Line makes the scene object for one pair. Finish codes come from one text parted by "|": "A | |
 * B" gives A and B, and a missing text gives none, which drops that line.
 */
using Engine;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>What the catalogue knows of a product, line by line.</summary>
static class ProductDescription
{
    /// <summary>The names of the lines are in the language packs.</summary>
    static readonly (int Name, Func<MaterialProperties, string?> Value)[] lines =
    [
        (715, tile => StoredText.Of(tile.Name)),
        (716, tile => StoredText.Of(tile.Code)),
        (717, tile => SizeOf(tile.Department)),
        (718, tile => StoredText.Of(tile.ColorTone)),
        (719, tile => StoredText.Of(tile.Product)),
        (720, tile => string.Join(", ", FinishesOf(tile).Select(SurfaceTypes.TitleOf))),
        (721, tile => StoredText.Of(tile.Usage)),
        (722, tile => StoredText.Of(tile.Class)),
        (723, tile => StoredText.Of(tile.Category)),
    ];

    /// <summary>The codes of a product's finishes.</summary>
    public static string[] FinishesOf(Properties tile) =>
        (tile.productProperties?.UStr3 ?? "").Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);

    /// <summary>"120x280x18" is told as "120x280 (cm)".</summary>
    public static string SizeOf(string? stored) =>
        (stored ?? "").Split('x') is [var width, var height, ..] ? $"{width}x{height} (cm)" : stored ?? "";

    /// <summary>A line for all that is known.</summary>
    public static IEnumerable<ProductScene.ObjectDescription> Of(MaterialProperties tile)
    {
        // A line needs both a label and a value, so without a Translation instance there are none
        // at all. The label is tested first, and the value is not read when it is missing. As an
        // iterator this runs while the caller enumerates, so labels are those of that moment.
        foreach (var (name, value) in lines)
            if (Translation.TranslationInstance?.Translate(name) is { Length: > 0 } label && value(tile) is { Length: > 0 } text)
                yield return new(label, text);
    }

    public static SceneObject Line(ProductScene.ObjectDescription line) =>
        Ui.Column(
            "Line",
            0,
            new SceneObject(
                "Texts",
                new Row
                {
                    Padding = (0, 10),
                    Spacing = 12,
                    Align = Align.Start,
                }
            )
            {
                // The name keeps a width of 120 and the details grow into the rest, so the details
                // of successive lines begin at the same place.
                Children =
                {
                    Ui.Label("DescriptionName", line.DescriptionName, colour: Palette.Ink2, lines: 0).Sized(width: 120),
                    Ui.Label("DescriptionDetails", line.DescriptionDetails, lines: 0).Sized(grow: 1),
                },
            },
            Ui.Line()
        );
}
