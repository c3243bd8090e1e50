using System.Collections;
using Engine;
using Venmora.Workspace;

namespace Venmora.Shell;

/// <summary>The showrooms that can be visited. Two lists of the content server name them; what stands in the first is open to everybody.</summary>
public sealed class ShowroomsPage : Component
{
    readonly ContentList<SceneManagement.Scene> open = new("NewImgMapSceneList.txt", "NewImgMapSceneList"), closed = new("NewSceneList.txt", "NewSceneList");
    readonly SceneObject cards = new("Showrooms", new Grid { SmallestCell = 340, Spacing = 20, MostColumns = 3 });
    readonly Notice notice;
    readonly SceneObject waiting = new SceneObject("Waiting", new Column { Justify = Align.Centre, Align = Align.Centre }) { Rect = { Grow = 1 }, Children = { new SceneObject("Ring", new Spinner()) } }.Hidden();

    public ShowroomsPage(Action leave)
    {
        var title = Ui.Label("Title", "", TextStyle.Headline).Says("Showroom", "Showroom");
        title.Add(new ClosesOnEscape { Close = leave });
        var line = Ui.Label("Line", "", TextStyle.Large, Palette.Ink2, lines: 0).Says("Bir odaya girin, malzemeleri yerinde görün.", "Step into a room and see the materials in place.");
        var content = new SceneObject("Content", new Column { Spacing = 24 }) { Children = { Ui.Column("Head", 4, title, line), cards, waiting, Notice.Make("Nothing", cards, out notice) } };
        content.Add(new AdjustScreen { Arrange = shape => content.Need<Column>().Padding = shape == WindowShape.Wide ? new Insets(32, 24) : new Insets(24, 20) });
        Page = new SceneObject("ScenePanel", this, new ScrollView()) { Children = { content } }.Hidden();
    }

    public SceneObject Page { get; }

    /// <summary>The showrooms in the visitor's language, each once.</summary>
    IEnumerable<SceneProperties> Rooms => Named(open, false).Concat(Named(closed, true)).DistinctBy(room => room.SceneURL);

    static IEnumerable<SceneProperties> Named(ContentList<SceneManagement.Scene> list, bool needsAccount) =>
        (list.Items ?? []).Where(scene => scene.Language == Texts.Language && !string.IsNullOrEmpty(scene.SceneURL)).Select(scene => new SceneProperties(scene) { NeedsAccount = needsAccount });

    /// <summary>Absent when no list names it.</summary>
    public SceneProperties? Find(string package) => Rooms.FirstOrDefault(room => room.SceneURL == package);

    protected override void OnEnabled()
    {
        Translation.Changed += Refresh;
        Refresh();
    }

    protected override void OnDisabled() => Translation.Changed -= Refresh;

    void Refresh()
    {
        StopRoutines();
        Run(Load());
    }

    IEnumerator Load()
    {
        notice.Close();
        Show();
        waiting.Shown = cards.Children.Count == 0;
        yield return open.Load();
        yield return closed.Load();
        waiting.Shown = false;
        Show();
        if (cards.Children.Count > 0) yield break;
        if (open.Items is null && closed.Items is null) notice.SayFailed("Showroom listesi yüklenemedi", "The showrooms could not be loaded", Refresh);
        else notice.Say("cube", Texts.Of("Henüz showroom yok", "No showrooms yet"), Texts.Of("Yenileri burada görünecek.", "New ones will appear here."));
    }

    void Show()
    {
        var rooms = Rooms.ToList();
        // Who has come back to the list finds the focus where it was.
        if (rooms.Select(Mark).SequenceEqual(cards.Children.Select(card => Mark(card.Need<SceneProperties>())))) return;
        foreach (var old in cards.Children.ToArray()) old.Destroy();
        foreach (var room in rooms) cards.Children.Add(room.Make());

        static (string, string, string, int, bool) Mark(SceneProperties room) => (room.SceneURL, room.Name, room.Size, room.Version, room.NeedsAccount);
    }
}
