/*
 * Shows the showrooms of two content lists as cards, narrowed to those that take Product when one
 * is set. Enabling the page, a change of language and a new Product while the page is visible all
 * lead to Refresh, which starts Load. Load shows what the lists already hold, fetches both, shows
 * the result, and puts up a notice if there is still no card. Rooms is worked out from the lists
 * at each use, so Take and Find answer from whatever was fetched last, and Fetch can fill the
 * lists for them without touching the cards.
 */
using System.Collections;
using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Workspace;

namespace Venmora.Shell;

/// <summary>The showrooms that can be visited. Two lists of the content server name them; what stands in the first is open to everybody.</summary>
public sealed class ShowroomsPage : Component
{
    readonly ContentList<SceneManagement.Scene> open = new("NewImgMapSceneList.txt", "NewImgMapSceneList"), closed = new("NewSceneList.txt", "NewSceneList");
    readonly SceneObject cards = new("Showrooms", new Grid { SmallestCell = 340, Spacing = 20, MostColumns = 3 });
    readonly Notice notice;
    readonly Text line;
    readonly SceneObject waiting = new SceneObject("Waiting", new Column { Justify = Align.Centre, Align = Align.Centre }) { Rect = { Grow = 1 }, Children = { new SceneObject("Ring", new Spinner()) } }.Hidden();

    /// <summary>
    /// The page is built hidden, with this component on it; leave is what Escape runs while the
    /// title is there to hear it.
    /// </summary>
    public ShowroomsPage(Action leave)
    {
        var title = Ui.Label("Title", "", TextStyle.Headline).Says("Showroom", "Showroom");
        title.Add(new ClosesOnEscape { Close = leave });
        var words = Ui.Label("Line", "", TextStyle.Large, Palette.Ink2, lines: 0).Keep(out line);
        var content = new SceneObject("Content", new Column { Spacing = 24 }) { Children = { Ui.Column("Head", 4, title, words), cards, waiting, Notice.Make("Nothing", cards, out notice) } };
        content.Add(new AdjustScreen { Arrange = shape => content.Need<Column>().Padding = shape == WindowShape.Wide ? new Insets(32, 24) : new Insets(24, 20) });
        Page = new SceneObject("ScenePanel", this, new ScrollView()) { Children = { content } }.Hidden();
    }

    public SceneObject Page { get; }

    /// <summary>Only showrooms that take it are shown; absent: all.</summary>
    public Product? Product
    {
        get;
        set
        {
            field = value;
            // A hidden page only stores the product, since OnEnabled refreshes anyway.
            if (Page.ShownInTree) Refresh();
        }
    }

    /// <summary>Neither list could ever be fetched.</summary>
    public bool IsMissing => open.Items is null && closed.Items is null;

    /// <summary>Whether a surface of some showroom takes the product.</summary>
    public bool Take(Product product) => Rooms.Any(room => Takes(room, product));

    /// <summary>
    /// One material list naming the product's code is enough. A list without IncludedMaterials
    /// takes nothing, and a product without a code is looked up as the empty string.
    /// </summary>
    static bool Takes(SceneProperties room, Product product) => room.ApplicableMaterials.Exists(list => list.IncludedMaterials?.Contains(product.Code ?? "") ?? false);

    /// <summary>The showrooms in the visitor's language, each once.</summary>
    IEnumerable<SceneProperties> Rooms => Named(open, false).Concat(Named(closed, true)).DistinctBy(room => room.SceneURL);

    /// <summary>
    /// A list that was never fetched counts as empty, and scenes in another language or without a
    /// URL are dropped. Rooms puts the open list first and keeps the first of each URL, so a room
    /// named in both lists ends up with NeedsAccount false.
    /// </summary>
    static IEnumerable<SceneProperties> Named(ContentList<SceneManagement.Scene> list, bool needsAccount) =>
        (list.Items ?? []).Where(scene => scene.Language == Texts.Language && !string.IsNullOrEmpty(scene.SceneURL)).Select(scene => new SceneProperties(scene) { NeedsAccount = needsAccount });

    /// <summary>Absent when no list names it.</summary>
    public SceneProperties? Find(string package) => Rooms.FirstOrDefault(room => room.SceneURL == package);

    protected override void OnEnabled()
    {
        Translation.Changed += Refresh;
        Refresh();
        // Who comes back from a room goes on from its card.
        var ui = Object.World!.Interface;
        // Focus that is still on something visible is left alone. Without a project the comparison
        // is with null, which matches no card because Named lets no empty URL through.
        if (ui.Focus is not { ShownInTree: true } && cards.Children.FirstOrDefault(card => card.Need<SceneProperties>().SceneURL == ProjectManagement.projectInstance?.SceneToLoad) is { } last) ui.Focus = last;
    }

    protected override void OnDisabled() => Translation.Changed -= Refresh;

    void Refresh()
    {
        // Ends a load still under way, so that two of them do not change the cards, the ring and
        // the notice in turns.
        StopRoutines();
        Run(Load());
    }

    internal IEnumerator Load()
    {
        notice.Close();
        // Shows the rooms already known before the fetch, so the ring turns only when there is no
        // card to look at meanwhile.
        Show();
        waiting.Shown = cards.Children.Count == 0;
        yield return Fetch();
        waiting.Shown = false;
        Show();
        // With cards on the page a failed fetch goes unmentioned. Without any, the failure notice
        // with its retry needs both lists to be missing; if just one arrived, even empty, the
        // other notice is used.
        if (cards.Children.Count > 0) yield break;
        if (IsMissing) notice.SayFailed("Showroom listesi yüklenemedi", "The showrooms could not be loaded", Refresh);
        else notice.Say("cube", Texts.Of("Henüz showroom yok", "No showrooms yet"), Texts.Of("Yenileri burada görünecek.", "New ones will appear here."));
    }

    public IEnumerator Fetch()
    {
        yield return open.Load();
        yield return closed.Load();
    }

    void Show()
    {
        line.Content = Product is { } brought ? Texts.Of($"{brought.Title} için uygun odalar. Girdiğinizde yerinde görürsünüz.", $"Rooms that take {brought.Title}. You see it in place when you step in.")
            : Texts.Of("Bir odaya girin, malzemeleri yerinde görün.", "Step into a room and see the materials in place.");
        // Made into a list because it is walked twice, once to compare and once to build the
        // cards; Rooms would otherwise make new SceneProperties each time.
        var rooms = Rooms.Where(room => Product is null || Takes(room, Product)).ToList();
        // The same cards stay, and with them the focus.
        if (rooms.Select(Mark).SequenceEqual(cards.Children.Select(card => Mark(card.Need<SceneProperties>())))) return;
        foreach (var old in cards.Children.ToArray()) old.Destroy();
        foreach (var room in rooms) cards.Children.Add(room.Make());

        // What decides whether the cards are rebuilt. The order counts too: one room going from
        // version 3 to 4, or two changing places, replaces all cards, while a difference in any
        // other property alone leaves the old ones.
        static (string, string, string, int, bool) Mark(SceneProperties room) => (room.SceneURL, room.Name, room.Size, room.Version, room.NeedsAccount);
    }
}
