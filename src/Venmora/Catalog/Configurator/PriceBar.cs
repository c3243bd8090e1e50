using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Catalog;

/// <summary>What the product costs as it is now, and the way back into the room.</summary>
sealed class PriceBar
{
    readonly Text amount, list;
    const float Gap = 8, Edge = 12, LeastPrice = 240, ButtonWidth = 156;

    static readonly TextStyle large = new(24, 32, 600);

    readonly SceneObject missing, figure, shown, done;
    readonly Button eye;

    public PriceBar(Action apply, Action askAgain)
    {
        figure = Ui.Column("Figure", 0, Ui.Label("fiyatText", "", large.Amount, lines: 0).Keep(out amount), new SceneObject("List", new Row()).With(ListPrice.Make("ListPrice", out list)));
        missing = new SceneObject("Incomplete", new Row { Spacing = 4 })
        {
            Children =
            {
                Ui.Label("Text", "", TextStyle.Small, Palette.Warn, lines: 2).Says("Bazı fiyatlar alınamadı", "Some prices are missing").Sized(grow: 1),
                Ui.Button("AskAgain", "", ButtonKind.Quiet, "refresh", askAgain, Ui.Small).Says("Yeniden dene", "Try again")
            }
        }.Hidden();
        Object = new SceneObject("PriceBar", new Column { Padding = Edge, Spacing = 4 })
        {
            Children =
            {
                missing,
                new SceneObject("Line", new Flow { Spacing = Gap })
                {
                    Children =
                    {
                        new SceneObject("Price", new Row { Spacing = 4 })
                        {
                            Children = { Ui.IconButton("ShowPrice", "eye", "", ShowHide, Ui.Small).Says("Fiyatı gizle veya göster", "Hide or show the price").Keep(out eye), figure }
                        }.Keep(out shown),
                        Ui.Button("Apply", "", ButtonKind.Primary, "check", apply, 40).Says("Odaya uygula", "Apply to room").Keep(out done)
                    }
                }
            }
        };
    }

    public SceneObject Object { get; }
    /// <summary>The button stands at the end of the line, or below the price where they do not fit beside each other.</summary>
    public void Arrange(float width)
    {
        var left = width - 2 * Edge - Gap - ButtonWidth;
        shown.Rect.Width = left >= LeastPrice ? left : null;
        done.Rect.Width = left >= LeastPrice ? ButtonWidth : width - 2 * Edge;
        amount.Style = (width < 270 ? TextStyle.Title : large).Amount;
    }

    public string Text => amount.Content;

    public void Show(IReadOnlyList<(string Currency, ProductPrice Price)> prices, bool complete)
    {
        ListPrice.Show(prices, amount, list);
        missing.Shown = !complete;
    }

    /// <summary>The customer may be looking at the same screen.</summary>
    public void ShowHide()
    {
        figure.Shown = !figure.Shown;
        eye.Object.FirstBelow<Icon>()!.Name = figure.Shown ? "eye" : "eye-off";
    }
}
