/*
 * Makes the row of one room and answers for its removal. Make builds everything at once, including
 * the plan that Chosen writes to, so it has to run before Chosen is set. Being chosen and being
 * selected are separate states: the first lifts the row's ground and stresses the plan's walls,
 * the second comes from the checkbox and shows the remove button. Most questions about removal go
 * on to RoomRemoval.
 */
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>A room in the list of the selected project's rooms: its plan, its size and how many designs it has.</summary>
public sealed class RoomCard : RecordCard
{
    public const float Height = 76,
        Inset = 10;

    /// <summary>
    /// Null until Make has run.
    /// </summary>
    PlanDrawing plan = null!;
    bool chosen;

    public required CustomerRoomDTO Room { get; init; }

    public override BaseDTO Record => Room;
    public override string Title => Room.Description ?? "";

    /// <summary>The room's designs are shown beside the list.</summary>
    public bool Chosen
    {
        get => chosen;
        set
        {
            // Needs both the plan and the Image on the card, which come from Make.
            chosen = plan.Chosen = value;
            var ground = Need<Image>();
            (ground.Colour, ground.Outline, ground.Elevation) = chosen
                ? (Palette.Surface, Palette.Line, 1)
                : (Colour.Clear, Colour.Clear, 0);
        }
    }

    public SceneObject Make()
    {
        var corners = Room.CustomerRoomWalls.Corners();
        plan = new PlanDrawing { Corners = corners };
        var button = new Button { Kind = ButtonKind.Row, Radius = 12 };
        button.Clicked += () => Panels.OpenRoom(Room);
        // The card is put together before the marks, because Selector finds the CardSelector
        // beside this component only once both sit on the same object.
        var card = new SceneObject(
            "RoomCard",
            new Image { Colour = Colour.Clear, Radius = 12 },
            button,
            new CardSelector { CardId = Room.Id },
            this,
            new Row { Padding = new Insets(Inset, Inset, 0, Inset), Spacing = 10 }
        )
        {
            Rect = { Height = Height },
        };
        // Hidden at first and shown only while the checkbox made by MakeMark is ticked.
        var remove = MakeRemove().Hidden();
        Selector.Changed += () => remove.Shown = Selector.IsCardSelected;
        var picture = new SceneObject(
            "BackGround",
            new Image { Colour = Palette.Sunken, Radius = 8 },
            plan,
            new Row { Justify = Align.Centre }
        )
        {
            Rect = { Width = 52, Height = 50 },
        };
        // PlanDrawing draws no outline from fewer than three corners, so an icon fills the space.
        if (corners.Length < 3)
            picture.Children.Add(Ui.Icon("plan", colour: Palette.IconOff));
        return card.With(
            picture,
            Ui.Column(
                    "Words",
                    0,
                    Ui.Label("RoomDescriptionValue", Title, TextStyle.Heading),
                    Ui.Label("RoomAddressValue", Details(corners), TextStyle.Compact, Palette.Ink2, lines: 2)
                )
                .Sized(grow: 1),
            Ui.Row("Marks", 0, remove, MakeMark())
        );
    }

    /// <summary>
    /// Joins the area, or failing that the kind of room, with the number of designs. With neither
    /// area nor kind, a room without designs reads just “empty”, and one with two reads “2
    /// designs”.
    /// </summary>
    string Details(IReadOnlyList<Vector2> corners)
    {
        var designs = Room.RoomDesigns?.Count ?? 0;
        var count =
            designs == 0 ? Texts.Of("boş", "empty") : Texts.Of($"{designs} tasarım", designs == 1 ? "1 design" : $"{designs} designs");
        // A room that has not been drawn yet is known by its kind.
        var room = RoomOutline.AreaText(corners) is { Length: > 0 } area ? area : RoomKinds.NameOf(Room);
        return room.Length > 0 ? $"{room} · {count}" : count;
    }

    /// <summary>
    /// A room of this device passes the text about its copy; null leaves the wording to
    /// RoomRemoval.
    /// </summary>
    public override (string, string) AskRemoval(IReadOnlyList<RecordCard> cards) =>
        RoomRemoval.Ask(Title, cards.Count, Local ? CopyGoes : null);

    public override bool RemoveCopy() => Repository.Current.RemoveLocal(Room);

    public override IEnumerable<HttpRequest> RemovalRequests() => RoomRemoval.Requests(Room);

    public override string RefusalText => Local ? base.RefusalText : RoomRemoval.RefusalFor(Title);

    public override void Removed() => Panels.RoomIsGone(Room);
}
