/*
 * Builds and fills the struck-through text of a list price. One Make overload builds it hidden,
 * and the other two start from that and decide whether it is seen. Show fills texts that already
 * exist, and amounts reach the list text through ShowList.
 */
using Engine;
using Venmora.Backend;

namespace Venmora.Products;

/// <summary>What is paid is the large price. A higher list price stands beside it, struck through.</summary>
static class ListPrice
{
    public static SceneObject Make(string name, out Text amount)
    {
        // Anchored from the left edge to the right at half height, so the stroke follows the
        // text's width.
        var line = new SceneObject("Line", new Image { Colour = Palette.Ink3 }) { Rect = { Free = true, Height = 1 } };
        (line.Rect.AnchorMin, line.Rect.AnchorMax) = (new(0, 0.5f), new(1, 0.5f));
        return Ui.Amount(name, "", TextStyle.Compact, Palette.Ink3).Keep(out amount).With(line).Hidden();
    }

    public static SceneObject Make(string name, decimal list, decimal paid, string? currency = null)
    {
        var made = Make(name, out var amount);
        amount.ShowList(list, paid, currency);
        return made;
    }

    public static SceneObject Make(string name, string text)
    {
        var made = Make(name, out var amount);
        (amount.Content, made.Shown) = (text, text.Length > 0);
        return made;
    }

    /// <summary>Each currency has a line of its own.</summary>
    public static void Show(IReadOnlyList<(string Currency, ProductPrice Price)> prices, Text paid, Text list)
    {
        paid.Content = string.Join("\n", prices.Select(one => Numbers.Amount(one.Price.Amount, one.Currency)));
        // Only the first reduced price gets its list price shown, even when several currencies are
        // reduced.
        var reduced = prices.FirstOrDefault(one => one.Price.Reduction > 0);
        list.ShowList(reduced.Price.List, reduced.Price.Amount, reduced.Currency);
    }

    /// <summary>
    /// Equal prices hide the text: list 120 with paid 90 shows 120, list 90 with paid 90 shows
    /// nothing.
    /// </summary>
    public static void ShowList(this Text amount, decimal list, decimal paid, string? currency = null) =>
        (amount.Content, amount.Object.Shown) = (Numbers.Amount(list, currency), paid < list);
}
