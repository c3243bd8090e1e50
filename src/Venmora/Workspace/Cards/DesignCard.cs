/*
 * Shows one design of a room as a card and knows how to open and delete it. Fill builds the shared
 * pieces first, then arranges them in one of two layouts, depending on Latest. Removal has two
 * ways: RemoveCopy takes the design out of the local repository, while RemovalRequests asks the
 * server. Removed tells the panels that the design is gone.
 */
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>A design of the room that is open. The one that was changed last is the large one, to go on with.</summary>
public sealed class DesignCard : PictureCard
{
    /// <summary>The height of the words below the large picture.</summary>
    public const float LatestWords = 92;

    public required RoomDesignDTO Design { get; init; }
    public required CustomerRoomDTO Room { get; init; }
    /// <summary>
    /// Whoever makes the card decides this; no dates are compared here.
    /// </summary>
    public required bool Latest { get; init; }

    public override BaseDTO Record => Design;
    public override string Title => DesignName.Shown(Design);

    public SceneObject Make() => Frame("DesignCard", Design.Id);

    protected override void Choose() => Panels.OpenDesign(Room, Design);

    protected override void Fill()
    {
        var picture = RoomPicture.Make(out var preview);
        picture.Rect.Grow = 1;
        // Both layouts use this button, but in different places: the small card hands it to
        // AddControls with the picture, the large one puts it beside the words.
        var open = Ui.Button("OpenDesign", "", Latest ? ButtonKind.Soft : ButtonKind.Secondary, clicked: Choose)
            .Says(Latest ? "Devam et" : "Tasarımı aç", Latest ? "Continue" : "Open the design");
        preview.Show(Repository.Current.PictureOf(Design), Room.CustomerRoomWalls.Corners());
        if (Repository.Current.WaitsHere(Design))
            picture.Children.Add(SaveMark.Waiting());

        var title = Ui.Label("DesignDescription", Title, Latest ? TextStyle.Title : TextStyle.Body.Strong);
        var date = Ui.Label("Date", Details, TextStyle.Compact, Palette.Ink2);
        if (!Latest)
        {
            AddControls(picture, open);
            Object.With(
                picture,
                new SceneObject("Words", new Column { Padding = (14, 8) }) { Rect = { Height = 58 }, Children = { title, date } }
            );
            return;
        }
        AddControls(picture, null);
        var line = Ui.Label("DesignDescription 1", DesignName.Of(Design).Line, TextStyle.Body, Palette.Ink2);
        line.Shown = DesignName.Of(Design).Line.Length > 0;
        var words = Ui.Row("Texts", 12, Ui.Column("Lines", 2, line, date).Sized(grow: 1), open);
        Object.With(
            picture,
            new SceneObject("Words", new Column { Padding = (16, 12), Justify = Align.Centre })
            {
                Rect = { Height = LatestWords },
                Children = { title, words },
            }
        );
    }

    /// <summary>
    /// A missing product list counts as none. Empty parts are left out, so the dot stands only
    /// between two: three products give the date, " · " and "3 products", none gives the date
    /// alone.
    /// </summary>
    string Details
    {
        get
        {
            var date = Dates.Short(Design.ModifyDate);
            var products = Design.CustomerRoomProducts?.Count ?? 0;
            var furnished = products == 0 ? "" : Texts.Of($"{products} ürün", products == 1 ? "1 product" : $"{products} products");
            return string.Join(" · ", ((string[])[date, furnished]).Where(part => part.Length > 0));
        }
    }

    /// <summary>
    /// The count comes from the list, but the title and Local come from this card. For a single
    /// removal the caller therefore has to ask the very card that goes.
    /// </summary>
    public override (string, string) AskRemoval(IReadOnlyList<RecordCard> cards)
    {
        var several = Texts.Of($"{cards.Count} tasarım silinsin mi?", $"Delete {cards.Count} designs?");
        var whatGoes = Texts.Of(
            "Ürünleriyle birlikte kalıcı olarak silinir. Bu işlem geri alınamaz.",
            "It goes for good with all its products. This cannot be undone."
        );
        return (cards.Count == 1 ? AskForOne(Title) : several, Local ? CopyGoes : whatGoes);
    }

    public override bool RemoveCopy() => Repository.Current.RemoveLocal(Room, Design);

    /// <summary>
    /// Each call makes a new request, so keep the result instead of asking again.
    /// </summary>
    public override IEnumerable<HttpRequest> RemovalRequests() => [RequestRemoval(Design)];

    /// <summary>
    /// Needs no card, only the design, whose number ends the path: "/12" for the design 12.
    /// </summary>
    internal static HttpRequest RequestRemoval(RoomDesignDTO design) =>
        QVSConnectionPool.Client.Do(QVS_URL.DeleteRoomDesign, $"/{design.Id}");

    public override void Removed() => Panels.DesignIsGone(Room, Design);
}
