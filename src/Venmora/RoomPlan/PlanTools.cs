/*
 * Builds the column of drawing tools and keeps its buttons in step with the plan. Refresh runs on
 * enabling and at each plan change, and sets which buttons are lit, usable or relabelled. One
 * button has two roles, decided by Returns: it deletes the last wall, or brings back the old room
 * while the new plan is still empty. Click and Control+Z both end in DeleteLastWall, the key after
 * further checks in Update.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.RoomPlan;

/// <summary>What one draws the plan with. The tools that are in use are marked, and Control+Z takes walls back.</summary>
public sealed class PlanTools : Component, IUpdate
{
    readonly AppBuilder plan;
    readonly WallEntry entry;
    readonly Button draw,
        choose,
        rightAngles,
        takeBack;

    /// <param name="newPlan">Begins anew.</param>
    /// <param name="sizes">Asks for a room's sizes, of an L or of a rectangle.</param>
    public PlanTools(AppBuilder plan, WallEntry entry, Action newPlan, Action<bool> sizes)
    {
        (this.plan, this.entry, NewPlan) = (plan, entry, newPlan);
        // The result is not kept because this component is handed to the new scene object and
        // reaches it through Object, as the Pin call below does.
        _ = new SceneObject(
            "PlanTools",
            this,
            new Image
            {
                Colour = Palette.Surface,
                Radius = 12,
                Elevation = 2,
                Catches = true,
            },
            new Column { Padding = 4, Spacing = 2 }
        )
        {
            Children =
            {
                Ui.IconButton("DrawMode", "draw", "", () => UseDrawMode(true)).Says("Duvar çiz", "Draw walls").Keep(out draw),
                Ui.IconButton("ChooseMode", "pointer", "", () => UseDrawMode(false))
                    .Says("Seç ve taşı", "Choose and move")
                    .Keep(out choose),
                Ui.IconButton("PerpendicularMode", "right-angle", "", plan.SetPerpendicularMode, shortcut: "Shift")
                    .Says("Dik açı", "Right angles")
                    .Keep(out rightAngles),
                Ui.DividerAcross(),
                Ui.IconButton("RectangleTemplate", "rectangle", "", () => sizes(false))
                    .Says("Ölçüden dikdörtgen oda", "Rectangular room from sizes"),
                Ui.IconButton("LTemplate", "l-shape", "", () => sizes(true)).Says("Ölçüden L oda", "L-shaped room from sizes"),
                Ui.DividerAcross(),
                Ui.IconButton("DeleteLastWall", "trash", "", DeleteLastWall, shortcut: "Ctrl+Z")
                    .Says("Son duvarı sil", "Delete the last wall")
                    .Keep(out takeBack),
                Ui.IconButton("NewPlan", "document", "", AskForNewPlan).Says("Yeni plan", "New plan"),
            },
        };
        // Hangs from the upper left corner, 16 units clear of both rulers; the negative offset
        // leads down.
        Object.Rect.Pin(0, 1, PlanRuler.Width + 16, -PlanRuler.Width - 16);
    }

    /// <summary>
    /// Called directly when there are no walls, otherwise only once the question in AskForNewPlan
    /// is confirmed.
    /// </summary>
    Action NewPlan { get; }

    protected override void OnEnabled()
    {
        plan.Changed += Refresh;
        Refresh();
    }

    protected override void OnDisabled() => plan.Changed -= Refresh;

    void Refresh()
    {
        draw.Active = plan.building && plan.DrawMode;
        // Exactly one of the two modes is lit; a closed plan shows choosing, whatever DrawMode
        // says.
        choose.Active = !draw.Active;
        rightAngles.Active = plan.PerpendicularMode;
        // An old room counts too, so the button stays usable on a new plan with nothing drawn.
        takeBack.Interactable = plan.Walls.Count > 0 || plan.Begun is not null || plan.HasOldRoom;
        var icon = takeBack.Object.FirstBelow<Icon>()!;
        // The icon's name records which role the button shows. Reads as (Name == "undo") ==
        // Returns: "trash" with Returns false is already right and leaves, "trash" with Returns
        // true goes on to change icon and words together.
        if (icon.Name == "undo" == Returns)
            return;
        icon.Name = Returns ? "undo" : "trash";
        var words = takeBack.Need<SpokenText>();
        if (Returns)
            words.Change(-1, "Eski odaya dön", "Back to the old room");
        else
            words.Change(-1, "Son duvarı sil", "Delete the last wall");
    }

    /// <summary>There is nothing to take back but the new plan itself.</summary>
    bool Returns => plan is { HasOldRoom: true, Walls.Count: 0, Begun: null };

    /// <summary>
    /// Control+Z needs the button to be usable, no current wall and an uncovered interface. After
    /// that the role decides: going back to the old room is only held up by typing, while deleting
    /// a wall needs an untouched entry and a plan that ends with a wall.
    /// </summary>
    void IUpdate.Update()
    {
        var input = Object.World!.Input;
        if (!input.Control || !input.Pressed(Key.Z) || !takeBack.Interactable)
            return;
        if (plan.currentWall is not null || Object.World.Interface.IsCovered)
            return;
        // Whoever types the sizes of a room has no walls yet.
        if (Returns ? !input.Typing : entry.IsUntouched && plan.EndsWithWall)
            DeleteLastWall();
    }

    void DeleteLastWall()
    {
        // Tested first, since in this state there is no wall to delete. An open plan then loses
        // its wall at once, whereas a closed one asks, because deleting opens it and takes the 3D
        // room away until it is closed again.
        if (Returns)
            plan.ReturnToOldRoom();
        else if (plan.building)
            plan.DeleteLastWall();
        else
            Object.World!.Interface.Ask(
                Texts.Of("Plan yeniden açılsın mı?", "Open the plan again?"),
                Texts.Of(
                    "Son duvar silinir ve oda yeniden kapatılana kadar 3B gösterilemez.",
                    "The last wall is deleted, and there is no room in 3D until the plan is closed again."
                ),
                Texts.Of("Vazgeç", "Cancel"),
                Texts.Of("Duvarı sil", "Delete the wall"),
                plan.DeleteLastWall
            );
    }

    void UseDrawMode(bool drawing)
    {
        // Walls cannot simply be added to a closed plan, so asking to draw leads to a new one.
        if (drawing && !plan.building)
            AskForNewPlan();
        else if (plan.DrawMode != drawing)
            plan.SetDrawMode();
    }

    void AskForNewPlan()
    {
        // Without walls nothing would be lost, so no question is asked.
        if (plan.Walls.Count == 0)
        {
            NewPlan();
            return;
        }
        // The way back that this text promises runs through Returns, which holds only until
        // something is drawn on the new plan.
        Object.World!.Interface.Ask(
            Texts.Of("Yeni bir plan çizilsin mi?", "Draw a new plan?"),
            Texts.Of(
                "Bu plandaki duvarlar ve duvara asılı ürünler silinir. Vazgeçerseniz Ctrl+Z onları geri getirir.",
                "The walls of this plan and the products that hang on them will be deleted. If you change your mind, Ctrl+Z brings them back."
            ),
            Texts.Of("Vazgeç", "Cancel"),
            Texts.Of("Yeni plan", "New plan"),
            NewPlan,
            danger: true
        );
    }
}
