/*
 * Builds the controls beside the plan once, in the constructor, and afterwards only refreshes what
 * they say. A change of the plan or of the language merely sets a flag; the next LateUpdate
 * rewrites the texts, the button and the wall rows together, however many changes came before it.
 * Input goes the other way: the height field, the rows and the button call into the AppBuilder,
 * whose Changed event marks the panel stale.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.RoomPlan;

/// <summary>Beside the plan: how large the room is, how high, and all its walls.</summary>
public sealed class PlanPanel : Component, ILateUpdate
{
    bool stale = true;

    readonly AppBuilder plan;
    readonly Text area,
        remark,
        count;
    readonly TextInput height;
    readonly SceneObject walls;
    readonly Button open;
    /// <summary>
    /// The last toast about a rejected height, kept so that the next entry can take it down first.
    /// It may be gone by then, which is why TakeHeight asks Exists().
    /// </summary>
    SceneObject? refusal;

    public PlanPanel(AppBuilder plan)
    {
        this.plan = plan;
        walls = new SceneObject("Walls", new Column { Padding = (10, 0), Spacing = 2 });
        var head = Ui.Column(
            "Head",
            4,
            Ui.Label("AreaLabel", "", TextStyle.Compact, Palette.Ink2).Says("Alan", "Area"),
            Ui.Label("RoomAreaText", "–", TextStyle.Headline.Amount).Keep(out area),
            Ui.Label("Remark", "", TextStyle.Compact, Palette.Ink2, lines: 0).Keep(out remark),
            Ui.Gap(6),
            Ui.Label("HeightLabel", "", TextStyle.Compact.Medium).Says("Tavan yüksekliği", "Ceiling height"),
            new SceneObject("Height", new TextInput { Unit = "cm", Whole = true }) { Rect = { Height = 36 } }.Keep(out height)
        );
        head.Need<Column>().Padding = 16;
        var title = Ui.Row(
            "WallsTitle",
            8,
            Ui.Label("Title", "", TextStyle.Body.Strong).Says("Duvarlar", "Walls").Sized(grow: 1),
            Ui.Label("Count", "", TextStyle.Small, Palette.Ink3).Keep(out count)
        );
        title.Need<Row>().Padding = new Insets(16, 12, 16, 6);
        // The component sits on the page object that it builds here, so the page is reached
        // through its Object.
        _ = new SceneObject("PlanPage", this, new Column())
        {
            Children =
            {
                head,
                Ui.Line(),
                title,
                new SceneObject("List", new ScrollView { Overhang = 4 }) { Rect = { Grow = 1, MinHeight = 40 }, Children = { walls } },
                new SceneObject("Foot", new Column { Padding = 16 })
                {
                    Children =
                    {
                        Ui.Button("ThreeDButton", "", ButtonKind.Primary, "cube", plan.EnterRoom, Ui.Large)
                            .Says("3B odayı aç", "Open the room in 3D")
                            .Keep(out open),
                    },
                },
            },
        };
    }

    protected override void OnCreated()
    {
        // Stays subscribed while the panel is disabled, unlike the language event below.
        plan.Changed += () => stale = true;
        height.Edited += TakeHeight;
    }

    protected override void OnEnabled()
    {
        // Paired with OnDisabled. A change of language in between is not missed, because stale is
        // set here in any case.
        Translation.Changed += Refresh;
        height.SetQuietly($"{plan.Apartment.height * 100:0.#}");
        stale = true;
    }

    protected override void OnDisabled() => Translation.Changed -= Refresh;

    void Refresh() => stale = true;

    /// <summary>
    /// Reads centimetres and hands on metres: "240" becomes SetHeight(2.4). Both limits are allowed
    /// themselves; text that is no number, or lies outside them, leaves the height alone and raises
    /// the toast.
    /// </summary>
    void TakeHeight(string text)
    {
        const float least = 150,
            most = 1000;
        if (refusal.Exists())
            refusal.Destroy();
        if (Backend.Numbers.TryRead(text, out float centimetres) && centimetres is >= least and <= most)
            plan.SetHeight(centimetres / 100);
        else
            refusal = Object.World!.Interface.Toast(
                Texts.Of(
                    $"Tavan yüksekliği {least} ile {most} cm arasında olmalı.",
                    $"The ceiling height must lie between {least} and {most} cm."
                ),
                "warning",
                error: true
            );
        // Written back in both cases: a rejected entry gives way to the height still in force, an
        // accepted one appears with at most one decimal.
        height.SetQuietly($"{plan.Apartment.height * 100:0.#}");
    }

    void ILateUpdate.LateUpdate()
    {
        if (!stale)
            return;
        // Cleared before the work, so that a change raised during the refresh asks for another
        // pass.
        stale = false;
        // An empty plan that is not being drawn does not count as closed.
        var closed = !plan.building && plan.Walls.Count > 0;
        area.Content = closed && plan.Fault == PlanFault.None ? AppBuilder.AreaText(plan.Area) : "–";
        remark.Content = Advice(closed);
        remark.Object.Shown = remark.Content.Length > 0;
        // On a closed plan a remark can only be a fault; on an open one it is an instruction.
        remark.Colour = closed ? Palette.Danger : Palette.Ink2;
        // A fault shows in the remark but does not bar the button.
        open.Interactable = closed;
        // While somebody types, a refresh must not replace the half-written number.
        if (Object.World!.Interface.Focus != height.Object)
            height.SetQuietly($"{plan.Apartment.height * 100:0.#}");
        count.Content = Texts.Of($"{plan.Walls.Count} duvar", plan.Walls.Count == 1 ? "1 wall" : $"{plan.Walls.Count} walls");
        ListWalls();
    }

    /// <summary>
    /// Empty only for a closed plan without a fault, which hides the remark. Begun is asked before
    /// the wall count, since a first wall can be begun while there are no walls yet.
    /// </summary>
    string Advice(bool closed) =>
        closed
            ? plan.Fault switch
            {
                PlanFault.Crossing => Texts.Of("Duvarlar birbirini kesiyor.", "Walls cross each other."),
                PlanFault.Flat => Texts.Of("Duvarların arasında alan yok.", "There is no space between the walls."),
                _ => "",
            }
        : plan.Begun is not null ? Texts.Of("Duvarın bittiği yere tıklayın.", "Click where the wall ends.")
        : plan.Walls.Count == 0 ? Texts.Of("İlk duvar için kâğıda basın ve çekin.", "Press on the paper and pull to draw the first wall.")
        : Texts.Of(
            "Sonraki duvar son köşeden başlar. Planı kapatmak için ilk köşede bırakın.",
            "The next wall begins at the last corner. Let go at the first corner to close the plan."
        );

    void ListWalls()
    {
        // Rows are reused, and added or removed only at the end, so a row's number label never
        // needs rewriting. The loop reads the count anew each time and ends only because
        // DestroyNow takes the child out at once.
        while (walls.Children.Count > plan.Walls.Count)
            walls.Children[^1].DestroyNow();
        while (walls.Children.Count < plan.Walls.Count)
            walls.Children.Add(Row(walls.Children.Count));
        var name = Texts.Of("Duvar", "Wall");
        for (var i = 0; i < plan.Walls.Count; i++)
        {
            var (row, wall) = (walls.Children[i], plan.Walls[i]);
            row.Need<Button>().Active = wall == plan.Chosen;
            // Children 1 and 2 are the name and the length; the indices follow the order in Row.
            row.Children[1].Need<Text>().Content = $"{name} {i + 1}";
            row.Children[2].Need<Text>().Content = wall.Length + " cm";
        }
    }

    SceneObject Row(int number)
    {
        var button = new Button { Kind = ButtonKind.Row };
        // Captures the position, not the wall: after walls have changed, the row chooses the one
        // that stands there now, in agreement with what ListWalls writes into it.
        button.Clicked += () => plan.Chosen = plan.Walls[number];
        return new SceneObject("Row", button, new Row { Padding = (10, 0), Spacing = 12 })
        {
            Rect = { Height = 36 },
            Children =
            {
                Ui.Label("Number", $"{number + 1}", TextStyle.Small.Amount, Palette.Ink3).Sized(width: 14),
                Ui.Label("Name", "", TextStyle.Body.Medium).Sized(grow: 1),
                Ui.Label("Length", "", TextStyle.Body.Amount),
            },
        };
    }
}
