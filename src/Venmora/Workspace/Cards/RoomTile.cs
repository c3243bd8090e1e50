/*
 * Shows one room as a card made of a picture above a strip of words. Fill derives the plan corners
 * from the room's walls and uses them twice, for the drawing that stands in for an absent picture
 * and for the floor's area in words. The button inside the picture calls the same Choose that the
 * card overrides. Removal splits on Local: a local room concerns the copy on this device, another
 * one goes by the answers of RoomRemoval.
 */
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>A room as a customer sees it: by the picture of the design that it opens with.</summary>
public sealed class RoomTile : PictureCard
{
    /// <summary>
    /// RoomCardGenerator gives the same constant to its grid as CellHeight, so the strip and the
    /// cells change together.
    /// </summary>
    public const float WordsHeight = 62;

    public required CustomerRoomDTO Room { get; init; }

    public override BaseDTO Record => Room;
    public override string Title => Room.Description ?? "";
    protected override bool HasPrice => true;

    public SceneObject Make() => Frame("RoomCard", Room.Id);

    protected override void Choose() => Panels.OpenRoom(Room);

    protected override void Fill()
    {
        var corners = Room.CustomerRoomWalls.Corners();
        var picture = RoomPicture.Make(out var preview);
        picture.Rect.Grow = 1;
        // Takes the list's own order, without the sorting by ModifyDate that
        // RoomDesignCardGenerator does. A null or empty list gives null, and then the plan is
        // drawn at once.
        var first = Room.RoomDesigns?.FirstOrDefault();
        preview.Show(first is null ? null : Repository.Current.PictureOf(first), corners);
        if (first is not null && Repository.Current.WaitsHere(first))
            picture.Children.Add(SaveMark.Waiting());
        AddControls(picture, Ui.Button("OpenRoom", "", clicked: Choose).Says("Odaya gir", "Enter the room"));
        Object.With(
            picture,
            new SceneObject("Words", new Column { Padding = (14, 10) })
            {
                Rect = { Height = WordsHeight },
                Children =
                {
                    Ui.Label("RoomDescriptionValue", Title, TextStyle.Heading),
                    Ui.Label("RoomAddressValue", RoomOutline.AreaText(corners), TextStyle.Compact, Palette.Ink2),
                },
            }
        );
    }

    public override (string, string) AskRemoval(IReadOnlyList<RecordCard> cards) =>
        RoomRemoval.Ask(Title, cards.Count, Local ? CopyGoes : null);

    public override bool RemoveCopy() => Repository.Current.RemoveLocal(Room);

    public override IEnumerable<HttpRequest> RemovalRequests() => RoomRemoval.Requests(Room);

    public override string RefusalText => Local ? base.RefusalText : RoomRemoval.RefusalFor(Title);
    public override string? KeptBecause => Local ? null : RoomRemoval.KeptBecause(Room);

    public override void Removed() => Panels.RoomIsGone(Room);
}
