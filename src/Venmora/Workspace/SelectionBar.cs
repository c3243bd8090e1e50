using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Floats over a list while some of its cards are selected, and says what can be done with them.</summary>
public sealed class SelectionBar : Component
{
    readonly CardList list;
    readonly Text count;
    readonly string turkish, english, englishOne;

    SelectionBar(CardList list, Text count, string turkish, string english, string englishOne) =>
        (this.list, this.count, this.turkish, this.english, this.englishOne) = (list, count, turkish, english, englishOne);

    /// <param name="turkish">What is selected, as "proje"; English has words for several and for one.</param>
    public static SceneObject Make(CardList list, string turkish, string english, string englishOne, Action remove, SceneObject? more = null)
    {
        var count = Ui.Label("Count", "", TextStyle.Body.Medium);
        var bar = new SceneObject("SelectionBar", new Image { Colour = Palette.Surface, Radius = 12, Elevation = 2, Outline = Palette.Line, Catches = true },
            new Row { Padding = new Insets(16, 8, 8, 8), Spacing = 8 })
        {
            Rect = { Free = true },
            Children =
            {
                count, Ui.Gap(8), Ui.Button("Unselect", "", ButtonKind.Quiet, clicked: list.UnselectAll).Says("Seçimi kaldır", "Clear selection"),
                Ui.Button("Remove", "", icon: "trash", clicked: remove).Says("Sil", "Delete")
            }
        };
        bar.Rect.Pin(0.5f, 0, 0, 16);
        if (more is not null)
        {
            bar.Children.Add(more);
            more.Index = 1;
            // It may be wider than its list, and then reaches over what lies behind it, not over the side bar.
            bar.Rect.Pin(0, 0, 20, 16);
        }
        // The bar hides itself, so what watches the list sits around it.
        var watcher = new SceneObject("Selection", new SelectionBar(list, count.Need<Text>(), turkish, english, englishOne)) { Rect = { Free = true }, Children = { bar.Hidden() } };
        watcher.Rect.Fill();
        return watcher;
    }

    protected override void OnEnabled()
    {
        list.SelectionChanged += Refresh;
        Refresh();
    }

    protected override void OnDisabled() => list.SelectionChanged -= Refresh;

    void Refresh()
    {
        var cards = list.Selected;
        var (selected, bar) = (cards.Count, Object.Children[0]);
        bar.Shown = selected > 0;
        bar.Child("Remove")!.Shown = cards.TrueForAll(card => card.KeptBecause is null);
        count.Content = Texts.Of($"{selected} {turkish} seçili", $"{selected} {(selected == 1 ? englishOne : english)} selected");
    }
}
