using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Catalog;

/// <summary>What the product costs as it is now, and the way back into the room.</summary>
sealed class PriceBar
{
    readonly Text amount,
        list;
    const float Edge = 12,
        LeastPrice = 240;

    static readonly TextStyle large = new(24, 32, 600);

    readonly SceneObject missing,
        figure,
        sum;
    readonly Button eye;

    public PriceBar(Action apply, Action askAgain)
    {
        figure = Ui.Column(
            "Figure",
            0,
            Ui.Label("fiyatText", "", large.Amount, lines: 0).Keep(out amount),
            new SceneObject("List", new Row()).With(ListPrice.Make("ListPrice", out list))
        );
        missing = new SceneObject("Incomplete", new Row { Spacing = 4 })
        {
            Children =
            {
                Ui.Label("Text", "", TextStyle.Small, Palette.Warn, lines: 0)
                    .Says("Bazı fiyatlar alınamadı", "Some prices are missing")
                    .Sized(grow: 1),
                Ui.Button("AskAgain", "", ButtonKind.Quiet, "refresh", askAgain, Ui.Small).Says("Yeniden dene", "Try again"),
            },
        }.Hidden();
        sum = new SceneObject("Price", new Row { Spacing = 4 })
        {
            Rect = { Grow = 1, MinWidth = LeastPrice },
            Children =
            {
                Ui.IconButton("ShowPrice", "eye", "", ShowHideConfigurationPrice, Ui.Small)
                    .Says("Fiyatı gizle veya göster", "Hide or show the price")
                    .Keep(out eye),
                figure,
            },
        };
        Object = new SceneObject("PriceBar", new Column { Padding = Edge, Spacing = 4 })
        {
            Children =
            {
                missing,
                new SceneObject("Line", new Flow { Spacing = 8 })
                {
                    Children =
                    {
                        sum,
                        // As wide as its words at the end of the line; in a line of its own it fills that.
                        Ui.Button("Apply", "", ButtonKind.Primary, "check", apply, 40)
                            .Says("Odaya uygula", "Apply to room")
                            .Sized(grow: 0.01f),
                    },
                },
            },
        };
    }

    public SceneObject Object { get; }

    public void Arrange(float width) => amount.Style = (width < 270 ? TextStyle.Title : large).Amount;

    public string Text => amount.Content;

    /// <param name="complete">No price is missing for good.</param>
    public void Show(IReadOnlyList<(string Currency, ProductPrice Price)> prices, bool complete)
    {
        ListPrice.Show(prices, amount, list);
        // Of what nobody knows, nothing is said: it does not cost 0. Who has not signed in is told no prices.
        sum.Shown = prices.Any(one => one.Price.Complete || one.Price.Amount > 0);
        missing.Shown = !complete && QVSConnectionPool.AccessToken.Length > 0;
    }

    /// <summary>The customer may be looking at the same screen.</summary>
    public void ShowHideConfigurationPrice()
    {
        figure.Shown = !figure.Shown;
        eye.Object.FirstBelow<Icon>()!.Name = figure.Shown ? "eye" : "eye-off";
    }
}
