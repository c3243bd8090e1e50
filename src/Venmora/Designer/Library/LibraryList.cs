using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Cards to choose from in as many columns as fit, or the reason why there are none.</summary>
public sealed class LibraryList
{
    const float Margin = 16,
        Gap = 12;

    readonly Grid grid = new()
    {
        SmallestCell = 120,
        Spacing = Gap,
        HeightShare = LibraryCard.PictureShare,
        CellHeight = CardLook.Panel.WordsHeight,
        Padding = new Insets(Margin, 4, Margin, Margin),
    };
    readonly ScrollView view = new();
    readonly CardGrid cards;
    readonly Notice notice;

    public LibraryList()
    {
        cards = new CardGrid(view);
        var list = new SceneObject("List", view, new DragDropAndScrollRect { rect = view })
        {
            Rect = { Grow = 1 },
            Children = { new SceneObject("Content", grid, cards) },
        };
        Object = new SceneObject("Cards", new Column())
        {
            Rect = { Grow = 1 },
            Children = { list, Notice.Make("Nothing", list, out notice) },
        };
    }

    public SceneObject Object { get; }

    /// <summary>The narrowest that a card may be.</summary>
    public float SmallestCard
    {
        get => grid.SmallestCell;
        set => grid.SmallestCell = value;
    }

    public float Offset
    {
        get => view.Offset;
        set => view.Offset = value;
    }

    /// <summary>Those that were made.</summary>
    public ChildList Cards => cards.Object.Children;

    /// <param name="all">Asked for one after the other, while the view comes near them.</param>
    public void Show(int howMany, IEnumerable<SceneObject> all)
    {
        cards.Show(howMany, all);
        notice.Close();
    }

    public SceneObject? CardAt(int number) => cards.CardAt(number);

    /// <summary>Says in place of the cards why there are none.</summary>
    public void Say(LibraryNotice why) => notice.Say(why.Icon, why.Title, why.Line, why.Action);
}
