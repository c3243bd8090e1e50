/*
 * Puts together the plan's screen: paper, picture, rulers, wall entry, tools and zoom bar under
 * one scene object. The constructor builds the tree once, and Place then fits it to the bar and
 * panels around it. Place also tells PlanView what is covered, which decides where the middle of
 * the visible paper lies and refits a plan that was shown whole.
 */
using System.Numerics;
using Engine;
using Venmora.Shell;

namespace Venmora.RoomPlan;

/// <summary>The plan on its paper between the rulers, with its tools.</summary>
public sealed class PlanSheet
{
    readonly AppBuilder plan;
    readonly SceneObject zoom;
    readonly Floating floating = new();

    public PlanSheet(AppBuilder plan, Action newPlan, Action<bool> sizes)
    {
        // Must be set before Zoom and Ruler are called, since both read the field.
        this.plan = plan;
        var entry = new WallEntry(plan);
        zoom = Zoom();
        var (across, upright) = (Ruler("RulerAcross", false), Ruler("RulerUpright", true));
        // Anchors from (0, 1) to (1, 1) stretch this ruler along the upper edge, so only its
        // height is given; the upright one stretches along the left edge and gets only a width.
        across.Rect.AnchorMin = Vector2.UnitY;
        across.Rect.AnchorMax = Vector2.One;
        across.Rect.Pivot = new Vector2(0.5f, 1);
        across.Rect.Height = PlanRuler.Width;
        upright.Rect.AnchorMin = Vector2.Zero;
        upright.Rect.AnchorMax = Vector2.UnitY;
        upright.Rect.Pivot = new Vector2(0, 0.5f);
        upright.Rect.Width = PlanRuler.Width;
        // The order of the children counts: the loop below takes the first five, paper to rulers,
        // as parts that keep their direction. A child inserted among them would push a ruler out
        // of that group.
        Object = new SceneObject("SketchAppartment", plan, floating)
        {
            Children =
            {
                plan.Paper.Filling(),
                new SceneObject("PlanPicture", new PlanPicture { Plan = plan }).Filling(),
                entry.Object,
                upright,
                across,
                new PlanTools(plan, entry, newPlan, sizes).Object,
                zoom,
                entry.Panel,
            },
        };
        // A plan is never mirrored, only the tools around it.
        foreach (var item in (SceneObject[])[.. Object.Children.Take(5), entry.Panel])
            item.Rect.FixedDirection = true;
    }

    public SceneObject Object { get; }

    /// <summary>Takes the place below the top bar, beside or above the panel.</summary>
    public void Place(float bar, float panelSide, float panelBelow, bool mirrored)
    {
        Object.Rect.Fill(top: bar);
        zoom.Rect.Position = new Vector2(PlanRuler.Width + 16, panelBelow + 16);
        // The panel at the one side, the ruler at the other: in languages that are read from right to left they change places.
        floating.Covered = new Insets(PlanRuler.Width, PlanRuler.Width, panelSide, panelBelow);
        // The view's left and right are fixed, so they are swapped here by hand: a side panel of
        // 300 gives left 22 and right 300, or left 300 and right 22 when mirrored. An equal value
        // changes nothing in PlanView.
        plan.View.Covered = new Insets(
            mirrored ? panelSide : PlanRuler.Width,
            PlanRuler.Width,
            mirrored ? PlanRuler.Width : panelSide,
            panelBelow
        );
    }

    SceneObject Ruler(string name, bool upright) => new(name, new PlanRuler { Plan = plan, Upright = upright });

    SceneObject Zoom()
    {
        var bar = new SceneObject(
            "PlanZoom",
            new Image
            {
                Colour = Palette.Surface,
                Radius = 12,
                Elevation = 2,
                Catches = true,
            },
            new Row { Padding = 4, Spacing = 2 }
        )
        {
            Children =
            {
                Ui.IconButton("Smaller", "minus", "", () => plan.ZoomBy(1 / 1.25f)).Says("Uzaklaştır", "Zoom out"),
                Ui.Label("Scale", "100%", TextStyle.Compact.Medium.Amount, align: TextAlign.Centre).Sized(width: 44).Keep(out Text scale),
                Ui.IconButton("Larger", "plus", "", () => plan.ZoomBy(1.25f)).Says("Yakınlaştır", "Zoom in"),
                Ui.IconButton("ShowAll", "fit", "", plan.ShowAll).Says("Tümünü göster", "Show all"),
            },
        };
        void ShowScale() => scale.Content = $"{plan.View.Scale * 100:0}%";
        // Both events are needed: PlanView raises its own for a new size, new covered edges or a
        // reset, but not from Zoom, Fit or Move.
        plan.Changed += ShowScale;
        plan.View.Changed += ShowScale;
        // Only a first position; Place raises the bar above the lower panel.
        bar.Rect.Pin(0, 0, PlanRuler.Width + 16, 16);
        return bar;
    }
}
