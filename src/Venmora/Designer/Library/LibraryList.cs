using Engine;
using Venmora.Workspace;

namespace Venmora.Designer;

/// <summary>Cards to choose from in as many columns as fit, or the reason why there are none.</summary>
public sealed class LibraryList
{
    const float Margin = 16, Gap = 12;

    readonly Grid grid = new()
    {
        SmallestCell = 120, Spacing = Gap, HeightShare = LibraryCard.PictureShare, CellHeight = LibraryCard.WordsHeight, Padding = new Insets(Margin, 4, Margin, Margin)
    };
    readonly ScrollView view = new();
    readonly Notice notice;
    readonly SceneObject cards;

    public LibraryList()
    {
        cards = new SceneObject("Content", grid);
        var list = new SceneObject("List", view) { Rect = { Grow = 1 }, Children = { cards } };
        Object = new SceneObject("Cards", new Column()) { Rect = { Grow = 1 }, Children = { list, Notice.Make("Nothing", list, out notice) } };
    }

    public SceneObject Object { get; }

    /// <summary>The narrowest that a card may be.</summary>
    public float SmallestCard { get => grid.SmallestCell; set => grid.SmallestCell = value; }

    public float Offset { get => view.Offset; set => view.Offset = value; }

    public ChildList Cards => cards.Children;

    public void Show(IEnumerable<SceneObject> others)
    {
        foreach (var old in cards.Children) old.Destroy();
        foreach (var card in others) cards.Children.Add(card);
        notice.Close();
    }

    /// <summary>Says in place of the cards why there are none.</summary>
    public void Say(LibraryNotice why) => notice.Say(why.Icon, why.Title, why.Line, why.Action);
}
