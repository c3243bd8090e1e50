using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Floats over a list while some of its cards are selected, and says what can be done with them.</summary>
public sealed class SelectionBar : Component
{
    /// <summary>What lies below the bar can be scrolled above it, and messages stand there.</summary>
    const float Room = 60,
        Edge = 16;

    readonly CardList list;
    readonly Text count;
    readonly Func<int, string> told;
    float taken;

    /// <summary>The lists that the bar floats over.</summary>
    public required ScrollView[] Covers { get; init; }

    /// <summary>While something is selected there, that list's bar has the place.</summary>
    public CardList? YieldsTo { get; init; }

    SelectionBar(CardList list, Text count, Func<int, string> told) => (this.list, this.count, this.told) = (list, count, told);

    /// <param name="told">Says how many are selected.</param>
    public static SceneObject Make(
        CardList list,
        Func<int, string> told,
        Action remove,
        ScrollView[] covers,
        SceneObject? more = null,
        CardList? yieldsTo = null
    )
    {
        var count = Ui.Label("Count", "", TextStyle.Body.Medium).Sized(height: Ui.Control);
        var bar = new SceneObject(
            "SelectionBar",
            new Image
            {
                Colour = Palette.Surface,
                Radius = 12,
                Elevation = 2,
                Outline = Palette.Line,
                Catches = true,
            },
            new Flow { Padding = new Insets(16, 8, 8, 8), Spacing = 8 }
        )
        {
            Rect = { Free = true },
            Children =
            {
                count,
                Ui.Gap(8),
                Ui.Button("Unselect", "", ButtonKind.Quiet, clicked: list.UnselectAll).Says("Seçimi kaldır", "Clear selection"),
                Ui.Button("Remove", "", icon: "trash", clicked: remove).Says("Sil", "Delete"),
            },
        };
        bar.Rect.Pin(0.5f, 0, 0, Edge);
        if (more is not null)
        {
            bar.Children.Add(more);
            more.Index = 1;
            // It may be wider than its list, and then reaches over what lies behind it, not over the side bar.
            bar.Rect.Pin(0, 0, Edge, Edge);
        }
        // The bar hides itself, so what watches the list sits around it.
        var watcher = new SceneObject(
            "Selection",
            new SelectionBar(list, count.Need<Text>(), told) { Covers = covers, YieldsTo = yieldsTo }
        )
        {
            Rect = { Free = true },
            Children = { bar.Hidden() },
        };
        watcher.Rect.Fill();
        return watcher;
    }

    protected override void OnEnabled()
    {
        list.SelectionChanged += Refresh;
        YieldsTo?.SelectionChanged += Refresh;
        Refresh();
        Object.Rect.SizeChanged += Fit;
        Object.Children[0].Rect.SizeChanged += TakeRoom;
        Fit();
        if (Object.Children[0].Shown)
            PlaceMessages();
    }

    protected override void OnDisabled()
    {
        Object.Rect.SizeChanged -= Fit;
        Object.Children[0].Rect.SizeChanged -= TakeRoom;
        list.SelectionChanged -= Refresh;
        YieldsTo?.SelectionChanged -= Refresh;
        if (Object.Children[0].Shown)
            Object.World?.Interface.UseUsualMessagePlace();
    }

    void Refresh()
    {
        var cards = list.Selected;
        var bar = Object.Children[0];
        var shows = cards.Count > 0 && YieldsTo is not { Selected.Count: > 0 };
        if (shows != bar.Shown)
        {
            bar.Shown = shows;
            TakeRoom();
            PlaceMessages();
        }
        bar.Child("Remove")!.Shown = cards.TrueForAll(card => card.KeptBecause is null);
        count.Content = told(cards.Count);
    }

    /// <summary>Where the bar has not room enough it takes another line.</summary>
    void Fit() => Object.Children[0].Rect.MaxWidth = Object.Rect.Size.X > 0 ? Object.Rect.Size.X - 2 * Edge : null;

    void TakeRoom()
    {
        var bar = Object.Children[0];
        var room = bar.Shown ? Math.Max(Room, bar.Rect.Size.Y + 8) : 0;
        foreach (var view in Covers)
            view.RoomAtEnd += room - taken;
        taken = room;
    }

    /// <summary>Another list's bar may have opened in place of this one.</summary>
    void PlaceMessages()
    {
        var ui = Object.World!.Interface;
        if (Object.World.All<SelectionBar>().Any(other => other.Object.Children[0].Shown))
            ui.MessagePlace = new(0, Room + 24);
        else
            ui.UseUsualMessagePlace();
    }
}
