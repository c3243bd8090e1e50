using Engine;
using Venmora.Designer.Measure;
using Venmora.Shell;

namespace Venmora.RoomPlan;

/// <summary>Beside the plan: how large the room is, how high, and all its walls. While the paper is empty it says how to begin.</summary>
public sealed class PlanPanel : Component, ILateUpdate
{
    bool stale = true;

    public required AppBuilder Plan { get; init; }
    public required Text RoomAreaText { get; init; }
    public required Text Remark { get; init; }
    public required TextInput Height { get; init; }
    public required Text Count { get; init; }
    public required SceneObject Walls { get; init; }

    /// <summary>The page that says how a room can be made; whoever has begun needs it no more.</summary>
    public required SceneObject First { get; init; }

    /// <summary>Opens the room in 3D once the plan is closed.</summary>
    public required Button ThreeDButton { get; init; }

    protected override void OnCreated()
    {
        Plan.Changed += () => stale = true;
        Height.Edited += TakeHeight;
    }

    protected override void OnEnabled()
    {
        Translation.Changed += Refresh;
        Height.SetQuietly($"{Plan.Apartment.height * 100:0.#}");
        stale = true;
    }

    protected override void OnDisabled() => Translation.Changed -= Refresh;

    void Refresh() => stale = true;

    void TakeHeight(string text)
    {
        const float least = 150, most = 1000;
        if (Backend.Numbers.TryRead(text, out float centimetres) && centimetres is >= least and <= most) Plan.Apartment.height = centimetres / 100;
        else Object.World!.Interface.Toast(Texts.Of($"Tavan yüksekliği {least} ile {most} cm arasında olmalı.", $"The ceiling height must lie between {least} and {most} cm."), "warning", error: true);
        Height.SetQuietly($"{Plan.Apartment.height * 100:0.#}");
    }

    void ILateUpdate.LateUpdate()
    {
        if (!stale) return;
        stale = false;
        if (Plan.blocks.Count > 0) First.Shown = false;
        var closed = !Plan.building && Plan.blocks.Count > 0;
        RoomAreaText.Content = closed && Plan.Fault == PlanFault.None ? KitchenController.AreaText(Plan.Area) : "–";
        Remark.Content = Advice(closed);
        Remark.Object.Shown = Remark.Content.Length > 0;
        Remark.Colour = closed ? Palette.Danger : Palette.Ink2;
        ThreeDButton.Interactable = closed;
        Count.Content = Texts.Of($"{Plan.blocks.Count} duvar", Plan.blocks.Count == 1 ? "1 wall" : $"{Plan.blocks.Count} walls");
        ListWalls();
    }

    string Advice(bool closed) => closed
        ? Plan.Fault switch
        {
            PlanFault.Crossing => Texts.Of("Duvarlar birbirini kesiyor.", "Walls cross each other."),
            PlanFault.Flat => Texts.Of("Duvarların arasında alan yok.", "There is no space between the walls."),
            _ => ""
        }
        : Plan.Begun is not null ? Texts.Of("Duvarın bittiği yere tıklayın.", "Click where the wall ends.")
        : Plan.blocks.Count == 0
            ? Texts.Of("İlk duvar için kâğıda basın ve çekin.", "Press on the paper and pull to draw the first wall.")
            : Texts.Of("Sonraki duvar son köşeden başlar. Planı kapatmak için ilk köşede bırakın.", "The next wall begins at the last corner. Let go at the first corner to close the plan.");

    void ListWalls()
    {
        while (Walls.Children.Count > Plan.blocks.Count) Walls.Children[^1].DestroyNow();
        while (Walls.Children.Count < Plan.blocks.Count) Walls.Children.Add(Row(Walls.Children.Count));
        var name = Texts.Of("Duvar", "Wall");
        for (var i = 0; i < Plan.blocks.Count; i++)
        {
            var (row, wall) = (Walls.Children[i], Plan.blocks[i]);
            row.Need<Button>().Active = wall == Plan.Chosen;
            row.Children[1].Need<Text>().Content = $"{name} {i + 1}";
            row.Children[2].Need<Text>().Content = wall.Length + " cm";
        }
    }

    SceneObject Row(int number)
    {
        var button = new Button { Kind = ButtonKind.Row };
        button.Clicked += () => Plan.Chosen = Plan.blocks[number];
        return new SceneObject("Row", button, new Row { Padding = (10, 0), Spacing = 12 })
        {
            Rect = { Height = 36 },
            Children =
            {
                Ui.Label("Number", $"{number + 1}", TextStyle.Small.Amount, Palette.Ink3).Sized(width: 14),
                Ui.Label("Name", "", TextStyle.Body.Medium).Sized(grow: 1), Ui.Label("Length", "", TextStyle.Body.Amount)
            }
        };
    }
}
