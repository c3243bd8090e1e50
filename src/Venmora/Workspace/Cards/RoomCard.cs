using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>A room in the list of the selected project's rooms: its plan, its size and how many designs it has.</summary>
public sealed class RoomCard : RecordCard
{
    PlanDrawing plan = null!;
    bool chosen;

    public required CustomerRoomDTO Room { get; init; }

    public override string Title => Room.Description ?? "";

    /// <summary>The room's designs are shown beside the list.</summary>
    public bool Chosen
    {
        get => chosen;
        set
        {
            chosen = plan.Chosen = value;
            var ground = Need<Image>();
            (ground.Colour, ground.Outline, ground.Elevation) = chosen ? (Palette.Surface, Palette.Line, 1) : (Colour.Clear, Colour.Clear, 0);
        }
    }

    public SceneObject Make()
    {
        var corners = Room.CustomerRoomWalls.Corners();
        plan = new PlanDrawing { Corners = corners };
        var button = new Button { Kind = ButtonKind.Row, Radius = 12 };
        button.Clicked += () => Panels.OpenRoom(this);
        var card = new SceneObject("RoomCard", new Image { Colour = Colour.Clear, Radius = 12 }, button, new CardSelector { CardId = Room.Id }, this, new Row { Padding = 10, Spacing = 10 }) { Rect = { Height = 76 } };
        var remove = MakeRemove().Hidden();
        Selector.Changed += () => remove.Shown = Selector.IsCardSelected;
        return card.With(
            new SceneObject("BackGround", new Image { Colour = Palette.Sunken, Radius = 8 }, plan) { Rect = { Width = 52, Height = 50 } },
            Ui.Column("Words", 0, Ui.Label("RoomDescriptionValue", Title, TextStyle.Heading), Ui.Label("RoomAddressValue", Details(corners), TextStyle.Compact, Palette.Ink2)).Sized(grow: 1),
            remove, MakeMark());
    }

    string Details(IReadOnlyList<Vector2> corners)
    {
        var designs = Room.RoomDesigns?.Count ?? 0;
        var count = designs == 0 ? "" : Texts.Of($"{designs} tasarım", designs == 1 ? "1 design" : $"{designs} designs");
        return string.Join(" · ", ((string[])[RoomOutline.AreaText(corners), count]).Where(part => part.Length > 0));
    }

    public override (string, string) AskRemoval(IReadOnlyList<RecordCard> cards) => (
        cards.Count == 1 ? Texts.Of($"“{Title}” silinsin mi?", $"Delete “{Title}”?") : Texts.Of($"{cards.Count} oda silinsin mi?", $"Delete {cards.Count} rooms?"),
        Texts.Of("Bu işlem geri alınamaz.", "This cannot be undone."));

    public override HttpRequest RequestRemoval() => QVSConnectionPool.Client.Get(QVS_URL.DeleteCustomerRoom, $"/{Room.Id}");

    public override void Removed() => Panels.RoomIsGone(Room);

    public override string RefusalText => Texts.Of(
        $"“{Title}” silinemedi: duvarı ya da tasarımı olan oda silinemez.", $"“{Title}” was not deleted: a room that has walls or designs stays.");
}
