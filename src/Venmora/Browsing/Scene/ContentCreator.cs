using System.Collections;
using System.Numerics;
using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>Fills a page with cards, in one grid or in several with a title each.</summary>
/// <param name="view">In which the page is seen.</param>
public sealed class ContentCreator(ScrollView view) : Component
{
    /// <summary>
    /// The narrowest that a card may be; as many as fit share the width. The height is that of the words below the picture.
    /// </summary>
    public Vector2 CellSize { get; set; } = new(200, CardLook.Page.WordsHeight);

    /// <summary>Between columns and between rows.</summary>
    public Vector2 CellSpace { get; set; } = new(20, 12);

    public TextStyle TitleStyle { get; set; } = TextStyle.Title;

    /// <summary>0: as many as fit.</summary>
    public int ColumnCount { get; set; }

    /// <summary>The grids, from the top.</summary>
    public IEnumerable<CardGrid> Grids => Object.All<CardGrid>();

    public void ClearMaterialContent()
    {
        foreach (var old in Object.Children.ToArray())
            old.Destroy();
    }

    /// <summary>Adds a grid below what is there.</summary>
    /// <param name="share">The pictures' height as a part of their width.</param>
    /// <param name="wider">How much wider than others these cards are.</param>
    /// <param name="among">Small grids can stand side by side in here, in the same columns.</param>
    public SceneObject Add<T>(
        string title,
        IReadOnlyCollection<T> items,
        float share,
        Func<T, SceneObject> card,
        float wider = 1,
        SceneObject? among = null
    )
    {
        var cards = new CardGrid(view);
        var grid = new SceneObject(
            "Cards",
            cards,
            new Grid
            {
                SmallestCell = CellSize.X * wider,
                CellHeight = CellSize.Y,
                Columns = ColumnCount,
                Spacing = CellSpace.X,
                RowSpacing = CellSpace.Y,
                HeightShare = share,
            }
        );
        var section = new SceneObject("Section", new Column { Spacing = 12 });
        if (among is not null)
        {
            grid.Need<Grid>().MostColumns = items.Count;
            section.Rect.Width = items.Count * (CellSize.X + CellSpace.X) - CellSpace.X;
        }
        // Above a single card there is little room.
        if (title.Length > 0)
            section.Children.Add(
                Ui.Label("MaterialDetailTitle", title, among is null ? TitleStyle : TextStyle.Heading, lines: among is null ? 1 : 0)
            );
        section.Children.Add(grid);
        (among ?? Object).Children.Add(section);
        cards.Show(items.Count, items.Select(card));
        return section;
    }

    /// <summary>Adds a tile for each product, by their colours.</summary>
    public IEnumerator InstantiatePrefabs(IReadOnlyCollection<Product> products, Func<Product, SceneObject> template, string category = "")
    {
        Add(category, ProductManagement.OrderByColor(products), ProductTile.Share, template);
        yield break;
    }

    /// <summary>Adds a card for each series, the new ones first.</summary>
    public IEnumerator InstantiatePrefabs(
        IReadOnlyCollection<ProductCategory> series,
        Func<ProductCategory, SceneObject> template,
        string category = ""
    )
    {
        Add(
            category,
            [.. ProductManagement.OrderByCode(series).OrderByDescending(ProductManagement.IsNew)],
            SeriesCard.Share,
            template,
            SeriesCard.Wider
        );
        yield break;
    }

    /// <summary>The layout follows by itself; this asks for it.</summary>
    public void ArrangeChildObjects()
    {
        foreach (var cards in Grids)
        {
            cards.Need<Grid>().Columns = ColumnCount;
            cards.Need<Grid>().Spacing = CellSpace.X;
            cards.Need<Grid>().RowSpacing = CellSpace.Y;
        }
    }

    public void ArrangeChildObjectsBySceneIndex(int scene)
    {
        if (scene is 3 or -1)
            ArrangeChildObjects();
    }
}
