using Engine;
using Venmora.Workspace;

namespace Venmora.Designer;

/// <summary>
/// Cards to choose from in as many columns as fit, or the reason why there are none. Of thousands only those near the view are made.
/// </summary>
public sealed class LibraryList
{
    const float Margin = 16, Gap = 12;
    const int Portion = 60;

    readonly Grid grid = new()
    {
        SmallestCell = 120, Spacing = Gap, HeightShare = LibraryCard.PictureShare, CellHeight = LibraryCard.WordsHeight, Padding = new Insets(Margin, 4, Margin, Margin)
    };
    readonly ScrollView view = new();
    readonly Notice notice;
    readonly SceneObject cards;
    IEnumerator<SceneObject>? coming;
    int count;

    public LibraryList()
    {
        cards = new SceneObject("Content", grid);
        var list = new SceneObject("List", view) { Rect = { Grow = 1 }, Children = { cards } };
        view.Moved += Follow;
        list.Rect.SizeChanged += Follow;
        Object = new SceneObject("Cards", new Column()) { Rect = { Grow = 1 }, Children = { list, Notice.Make("Nothing", list, out notice) } };
    }

    public SceneObject Object { get; }

    /// <summary>The narrowest that a card may be.</summary>
    public float SmallestCard { get => grid.SmallestCell; set => grid.SmallestCell = value; }

    public float Offset { get => view.Offset; set => view.Offset = value; }

    /// <summary>Those that were made.</summary>
    public ChildList Cards => cards.Children;

    /// <param name="all">Asked for one after the other, while the view comes near them.</param>
    public void Show(int howMany, IEnumerable<SceneObject> all)
    {
        foreach (var old in cards.Children) old.Destroy();
        (count, coming) = (howMany, all.GetEnumerator());
        Make(Portion);
        notice.Close();
    }

    public SceneObject? CardAt(int number)
    {
        Make(number + 1);
        return number < cards.Children.Count ? cards.Children[number] : null;
    }

    void Make(int wanted)
    {
        while (cards.Children.Count < wanted && coming is not null)
        {
            if (coming.MoveNext()) cards.Children.Add(coming.Current);
            else coming = null;
        }
        grid.Expected = coming is null ? 0 : Math.Max(0, count - cards.Children.Count);
    }

    void Follow()
    {
        if (coming is not null) Make(grid.CellsDownTo(view.Offset + 2 * view.Object.Rect.Size.Y));
    }

    /// <summary>Says in place of the cards why there are none.</summary>
    public void Say(LibraryNotice why) => notice.Say(why.Icon, why.Title, why.Line, why.Action);
}
