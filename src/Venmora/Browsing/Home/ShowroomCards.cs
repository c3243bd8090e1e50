using System.Collections;
using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>The showrooms as cards, each leading into its room. They are fetched anew whenever they are shown.</summary>
/// <param name="cardOf">Gives a room's card, or nothing where the room does not belong here.</param>
public sealed class ShowroomCards(Func<ShowroomList> all, Func<SceneProperties, SceneProperties?> cardOf) : Component
{
    const int InARow = 3;

    readonly SceneObject cards = new("Showrooms", new Grid { Spacing = 20, MostColumns = InARow });
    readonly SceneObject waiting = new SceneObject("Waiting", new Column { Justify = Align.Centre, Align = Align.Centre })
    {
        Rect = { Grow = 1 },
        Children = { new SceneObject("Ring", new Spinner()) },
    }.Hidden();
    Notice? notice;
    bool areHigh;

    /// <summary>There is a whole page for the cards: a single row of them fills it.</summary>
    public bool HavePage { get; set; }

    ShowroomList List => all();

    /// <param name="smallest">The width that a card needs.</param>
    public SceneObject Make(float smallest)
    {
        cards.Need<Grid>().SmallestCell = smallest;
        return new SceneObject("Cards", this, new Column())
        {
            Rect = { Grow = 1 },
            Children = { cards, waiting, Notice.Make("Nothing", cards, out notice) },
        };
    }

    protected override void OnEnabled()
    {
        Translation.Changed += Refresh;
        Refresh();
        // Who comes back from a room goes on from its card.
        var ui = Object.World!.Interface;
        if (
            ui.Focus is not { ShownInTree: true }
            && cards.Children.FirstOrDefault(card =>
                card.Need<SceneProperties>().SceneURL == ProjectManagement.projectInstance?.SceneToLoad
            )
                is { } last
        )
            ui.Focus = last;
    }

    protected override void OnDisabled() => Translation.Changed -= Refresh;

    public void Refresh()
    {
        StopRoutines();
        Run(Load());
    }

    public IEnumerator Load()
    {
        notice!.Close();
        Show(List.Rooms);
        waiting.Shown = cards.Children.Count == 0;
        yield return List.Fetch();
        waiting.Shown = false;
        Show(List.Rooms);
        if (cards.Children.Count > 0)
            yield break;
        if (List.IsMissing)
            notice.SayFailed(
                "Showroom listesi yüklenemedi",
                "The showrooms could not be loaded",
                FailedRequest.Advice(reached: false),
                Refresh
            );
        else
            notice.Say(
                "cube",
                Texts.Of("Henüz showroom yok", "No showrooms yet"),
                Texts.Of("Yenileri burada görünecek.", "New ones will appear here.")
            );
    }

    public void Show(IEnumerable<SceneProperties> all)
    {
        var rooms = all.Select(cardOf).OfType<SceneProperties>().ToList();
        var high = HavePage && rooms.Count <= InARow;
        // The same cards stay, and with them the focus.
        if (high == areHigh && rooms.Select(Mark).SequenceEqual(cards.Children.Select(card => Mark(card.Need<SceneProperties>()))))
            return;
        areHigh = high;
        foreach (var old in cards.Children.ToArray())
            old.Destroy();
        foreach (var room in rooms)
            cards.Children.Add(room.Make(high ? SceneProperties.HighShare : SceneProperties.Share));

        static (string, string, string, int, bool) Mark(SceneProperties room) =>
            (room.SceneURL, room.Name, room.Size, room.Version, room.NeedsAccount);
    }
}
