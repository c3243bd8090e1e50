using System.Numerics;
using Engine;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

sealed partial class DesignerSceneTree
{
    SceneObject Plan()
    {
        gui.GridnWalls = paper;
        paper.Rect.Fill();
        var picture = new SceneObject("PlanPicture", new PlanPicture { Plan = plan });
        picture.Rect.Fill();
        var (across, upright) = (new SceneObject("RulerAcross", new PlanRuler { Plan = plan }), new SceneObject("RulerUpright", new PlanRuler { Plan = plan, Upright = true }));
        (across.Rect.AnchorMin, across.Rect.AnchorMax, across.Rect.Pivot, across.Rect.Height) = (Vector2.UnitY, Vector2.One, new Vector2(0.5f, 1), PlanRuler.Width);
        (upright.Rect.AnchorMin, upright.Rect.AnchorMax, upright.Rect.Pivot, upright.Rect.Width) = (Vector2.Zero, Vector2.UnitY, new Vector2(0, 0.5f), PlanRuler.Width);
        var sketch = new SceneObject("SketchAppartment", plan) { Children = { paper, picture, LengthEntry(), upright, across, PlanTools(), PlanZoom() } };
        // A plan is never mirrored, only the tools around it.
        foreach (var item in (SceneObject[])[paper, picture, upright, across, sketch.Child("WallEntry")!]) item.Rect.FixedDirection = true;
        modes.ModeDesignObjects.Add(sketch);
        return sketch;
    }

    WallEntry entry = null!;

    SceneObject LengthEntry()
    {
        static SceneObject Field(string name, string unit, float width) =>
            new(name, new TextInput { Unit = unit, Style = TextStyle.Body.Strong.Amount, MostCharacters = 8 }) { Rect = { Width = width, Height = 34 } };
        var panel = new SceneObject("LengthEntry", new Image { Colour = Palette.Surface, Radius = 10, Elevation = 2, Catches = true }, new Row { Padding = 6, Spacing = 6 })
        {
            Children = { Field("Length", "cm", 104).Keep(out TextInput length), Field("Angle", "°", 88).Keep(out TextInput angle) }
        };
        panel.Add(new ClosesOnEscape { Close = () => plan.Chosen = null });
        entry = new WallEntry { Plan = plan, Length = length, Angle = angle, Panel = panel };
        panel.Children.Add(Ui.IconButton("Done", "check", "", entry.Accept, 34).Says("Tamam", "Done"));
        return new SceneObject("WallEntry", entry) { Children = { panel.Hidden() } }.Filling();
    }

    SceneObject PlanTools()
    {
        var tools = ToolBar("PlanTools", upright: true,
            Ui.IconButton("DrawMode", "draw", "", () => UseDrawMode(true)).Says("Duvar çiz", "Draw walls").Keep(out Button draw),
            Ui.IconButton("ChooseMode", "pointer", "", () => UseDrawMode(false)).Says("Seç ve taşı", "Choose and move").Keep(out Button choose),
            Ui.IconButton("PerpendicularMode", "right-angle", "", plan.SetPerpendicularMode, shortcut: "Shift").Says("Dik açı", "Right angles").Keep(out Button right),
            Ui.Line(),
            Ui.IconButton("RectangleTemplate", "rectangle", "", () => AskForSizes(l: false)).Says("Ölçüden dikdörtgen oda", "Rectangular room from sizes"),
            Ui.IconButton("LTemplate", "l-shape", "", () => AskForSizes(l: true)).Says("Ölçüden L oda", "L-shaped room from sizes"),
            Ui.Line(),
            Ui.IconButton("DeleteLastWall", "undo", "", plan.DeleteLastWall, shortcut: "Ctrl+Z").Says("Son duvarı geri al", "Take back the last wall").Keep(out Button undo),
            Ui.IconButton("NewPlan", "trash", "", AskForNewPlan).Says("Yeni plan", "New plan"));
        tools.Rect.Pin(0, 1, PlanRuler.Width + 16, -PlanRuler.Width - 16);
        tools.Add(new PlanToolStates { Plan = plan, Draw = draw, Choose = choose, RightAngles = right, TakeBack = undo, Entry = entry });
        return tools;
    }

    void UseDrawMode(bool draw)
    {
        if (draw && !plan.building) AskForNewPlan();
        else if (plan.DrawMode != draw) plan.SetDrawMode();
    }

    void AskForNewPlan()
    {
        if (plan.blocks.Count == 0)
        {
            gui.BackToRoomCreate();
            return;
        }
        plan.Object.World!.Interface.Ask(
            Texts.Of("Yeni bir plan çizilsin mi?", "Draw a new plan?"),
            Texts.Of("Bu plandaki duvarlar ve duvara asılı ürünler silinir.", "The walls of this plan and the products that hang on them will be deleted."),
            Texts.Of("Vazgeç", "Cancel"), Texts.Of("Yeni plan", "New plan"), gui.BackToRoomCreate, danger: true);
    }

    SceneObject PlanZoom()
    {
        var bar = ToolBar("PlanZoom", upright: false,
            Ui.IconButton("Smaller", "minus", "", () => plan.ZoomBy(1 / 1.25f)).Says("Uzaklaştır", "Zoom out"),
            Ui.Label("Scale", "100%", TextStyle.Compact.Medium.Amount, align: TextAlign.Centre).Sized(width: 44).Keep(out Text scale),
            Ui.IconButton("Larger", "plus", "", () => plan.ZoomBy(1.25f)).Says("Yakınlaştır", "Zoom in"),
            Ui.IconButton("ShowAll", "fit", "", plan.ShowAll).Says("Tümünü göster", "Show all"));
        void ShowScale() => scale.Content = $"{plan.View.Scale * 100:0}%";
        plan.Changed += ShowScale;
        plan.View.Changed += ShowScale;
        bar.Rect.Pin(0, 0, PlanRuler.Width + 16, 16);
        return bar;
    }

    /// <summary>Icons that float over the room or the plan.</summary>
    static SceneObject ToolBar(string name, bool upright, params ReadOnlySpan<SceneObject> tools) =>
        new SceneObject(name, new Image { Colour = Palette.Surface, Radius = 12, Elevation = 2, Catches = true },
            upright ? new Column { Padding = 4, Spacing = 2 } : new Row { Padding = 4, Spacing = 2 }).With(tools);
}
