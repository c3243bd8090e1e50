using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Backend.Showcases;
using Venmora.Browsing;
using Venmora.Shell;

namespace Venmora.Showcases;

/// <summary>The showcases as cards with their pictures: on a page of the workspace, and in a tab of the designer's library.</summary>
public sealed class SceneOperations : Component
{
    readonly CardLook look;
    readonly Notice notice;
    readonly SceneObject waiting = new SceneObject(
        "Waiting",
        new Column
        {
            Justify = Align.Centre,
            Align = Align.Centre,
            Spacing = 16,
        }
    )
    {
        Rect = { Grow = 1 },
        Children =
        {
            new SceneObject("Ring", new Spinner()),
            Ui.Label("Message", "", colour: Palette.Ink2).Says("Vitrin Sahneleri yükleniyor.", "Loading showcase scenes."),
        },
    }.Hidden();
    List<SceneList> shown = [];
    string? language;

    public SceneOperations(CardLook look, Grid cards)
    {
        this.look = look;
        (cards.HeightShare, cards.CellHeight) = (SceneProperties.Share, look.WordsHeight);
        SceneItemContent = new SceneObject("Content", cards);
        var list = new SceneObject("List", new ScrollView { RoomAtEnd = 16, Overhang = 6 })
        {
            Rect = { Grow = 1 },
            Children = { SceneItemContent },
        };
        _ = new SceneObject("Showcases", this, new Column())
        {
            Rect = { Grow = 1 },
            Children = { waiting, list, Notice.Make("Nothing", list, out notice) },
        };
    }

    /// <summary>Holds the cards.</summary>
    public SceneObject SceneItemContent { get; }

    /// <summary>What is opened and closed with the cards; themselves where they lie on no page.</summary>
    public SceneObject SceneShowCasePanel
    {
        get => field ?? Object;
        set;
    }

    /// <summary>A card was clicked.</summary>
    public event Action<SceneList>? Chosen;

    protected override void OnEnabled()
    {
        Translation.Changed += Refresh;
        Refresh();
    }

    protected override void OnDisabled() => Translation.Changed -= Refresh;

    void Refresh()
    {
        StopRoutines();
        // Whatever the server answers, the cards speak the user's language.
        if (language != Texts.Language)
            ShowCards();
        Run(Load());
    }

    IEnumerator Load()
    {
        notice.Close();
        waiting.Shown = shown.Count == 0;
        var request = QVSConnectionPool.Client.GetPublic(QVS_URL.GET_SHOWCASELIST);
        try
        {
            yield return notice.WaitFor(request, Refresh);
        }
        finally
        {
            waiting.Shown = false;
        }
        if (request.Result<List<SceneList>>() is not { } rows)
        {
            // What was listed before may still be there.
            if (shown.Count == 0)
                notice.SayFailed("Vitrinler yüklenemedi", "The showcases could not be loaded", request.Reason(), Refresh);
            yield break;
        }
        // The newest stands last in the answer.
        rows.Reverse();
        if (rows.Count == 0)
            notice.Say(
                "sofa",
                Texts.Of("Henüz vitrin yok", "No showcases yet"),
                Texts.Of("Beğenilen tasarımlar burada yayınlanır.", "Designs that turned out well are published here.")
            );
        // The same cards stay, and with them the focus.
        if (rows.Select(Mark).SequenceEqual(shown.Select(Mark)))
            yield break;
        shown = rows;
        ShowCards();
    }

    static (int, string?, string?) Mark(SceneList row) => (row.Id, row.Title, row.ImageUrl);

    void ShowCards()
    {
        language = Texts.Language;
        foreach (var old in SceneItemContent.Children.ToArray())
            old.Destroy();
        foreach (var row in shown)
            SceneCardMapper(row);
    }

    /// <summary>Adds a showcase's card.</summary>
    public void SceneCardMapper(SceneList ShowCase) =>
        SceneItemContent.Children.Add(new SceneProperties_Venmora(ShowCase).Make(look, row => Chosen?.Invoke(row)));

    public void OpenSceneShowCasePanel() => SceneShowCasePanel.Shown = true;

    public void CloseSceneShowCasePanel() => SceneShowCasePanel.Shown = false;
}
