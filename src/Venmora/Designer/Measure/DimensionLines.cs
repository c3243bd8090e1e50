using System.Numerics;
using Engine;
using Venmora.Products;

namespace Venmora.Designer.Measure;

/// <summary>
/// Draws lengths over the room: from above the distances of the selected product and, when switched on, the sizes of all kitchen units; in
/// other views the sizes of the selected unit. Lines and labels have the same size however far away they are.
/// </summary>
public sealed class DimensionLines : Graphic, ILateUpdate
{
    const float Tick = 5, Shortest = 14;

    static readonly TextStyle style = TextStyle.Micro.Amount;

    readonly Workbench bench;
    readonly TouchControl touch;
    readonly KitchenController kitchen;
    readonly List<Dimension> lengths = [];
    readonly List<(Vector2 From, Vector2 To, string Text, bool Own)> seen = [];
    readonly List<(Vector2 From, Vector2 To)> edges = [];
    (Vector3, Vector3, Vector2, SceneObject?, int, bool, int) drawn;
    int changes;
    Vector3[]? box;

    public DimensionLines(Workbench bench, TouchControl touch, KitchenController kitchen)
    {
        (this.bench, this.touch, this.kitchen) = (bench, touch, kitchen);
        _ = new SceneObject("lineCollection", this).Filling();
        bench.History.Changed += () => changes++;
        touch.Changed += Follow;
    }

    public override int Order => 10;

    /// <summary>The eight corners of a place where something would go; nothing when there is none.</summary>
    public Vector3[]? Place
    {
        get => box;
        set
        {
            if (box is null && value is null) return;
            box = value;
            changes++;
        }
    }

    SceneObject? measured;

    /// <summary>The selected product tells its distances while the room is seen from above.</summary>
    void Follow()
    {
        var wanted = bench.Orbit.isTopView && touch.selectedObject.OrNone() is { } product && product.Get<OnWall>() is null ? product : null;
        if (wanted == measured) return;
        if (measured.OrNone()?.Get<MeasureLine_WorldCanvas>() is { } before) before.Enabled = false;
        measured = wanted;
        if (wanted is not null) (wanted.Get<MeasureLine_WorldCanvas>() ?? wanted.Add(new MeasureLine_WorldCanvas { AxisY_P = false, AxisY_N = false })).Enabled = true;
        changes++;
    }

    void ILateUpdate.LateUpdate()
    {
        if (Camera.Main is not { } camera) return;
        if (kitchen.CanMeasure != bench.Orbit.isTopView) kitchen.MeasurementButtonActivation(bench.Orbit.isTopView);
        Follow();
        var selected = touch.selectedObject.OrNone();
        var now = (camera.WorldToScreen(default), camera.WorldToScreen(Vector3.One), Object.Rect.Size, selected, selected?.PoseVersion ?? 0, kitchen.isMeasurementActive, changes);
        if (now == drawn) return;
        drawn = now;
        lengths.Clear();
        if (measured.OrNone()?.Get<MeasureLine_WorldCanvas>() is { Enabled: true } lines) lines.Measure(lengths);
        if (kitchen.isMeasurementActive)
            foreach (var unit in kitchen.UnderKitchenObjects.Concat(kitchen.UpperKitchenObjects)) KitchenSizes.Add(unit, fromAbove: true, lengths);
        else if (!bench.Orbit.isTopView && selected?.Get<ObjectProperties>() is { ActivateKitchenSystem: true }) KitchenSizes.Add(selected, fromAbove: false, lengths);

        var any = seen.Count + edges.Count > 0;
        seen.Clear();
        edges.Clear();
        foreach (var length in lengths)
            if (OnScreen(camera, length.From, length.To) is var (from, to) && Vector2.Distance(from, to) > Shortest && IsFree((from + to) / 2)) seen.Add((from, to, length.Text, length.Own));
        if (box is not null)
            for (var i = 0; i < 8; i++)
                foreach (var bit in (ReadOnlySpan<int>)[1, 2, 4])
                    if ((i & bit) == 0 && OnScreen(camera, box[i], box[i | bit]) is { } edge) edges.Add(edge);
        if (any || seen.Count + edges.Count > 0) Redraw();
    }

    /// <summary>Lengths whose labels would lie over each other: the first one counts.</summary>
    bool IsFree(Vector2 middle) => !seen.Exists(other => Vector2.Abs((other.From + other.To) / 2 - middle) is { X: < 44, Y: < 18 });

    (Vector2 From, Vector2 To)? OnScreen(Camera camera, Vector3 from, Vector3 to)
    {
        var (one, other) = (camera.WorldToScreen(from), camera.WorldToScreen(to));
        var ui = Object.World!.Interface;
        return one.Z > 0 && other.Z > 0 ? (ui.ToElement(Object, new Vector2(one.X, one.Y)), ui.ToElement(Object, new Vector2(other.X, other.Y))) : null;
    }

    protected override void Draw(Painter painter, Vector2 size)
    {
        foreach (var (from, to) in edges)
        {
            painter.Line(from, to, Colour.White.WithOpacity(0.75f), 4);
            painter.Line(from, to, Palette.AccentLine, 2);
        }
        foreach (var (from, to, _, own) in seen)
        {
            var across = Vector2.Normalize(new Vector2(from.Y - to.Y, to.X - from.X)) * Tick;
            foreach (var (colour, thickness) in ((Colour, float)[])[(Colour.White.WithOpacity(0.75f), 4), (own ? Palette.Accent : Palette.Ink2, 1.5f)])
            {
                painter.Line(from, to, colour, thickness);
                painter.Line(from - across, from + across, colour, thickness);
                painter.Line(to - across, to + across, colour, thickness);
            }
        }
        foreach (var (from, to, text, own) in seen)
        {
            var words = painter.SizeOf(text, style);
            var (middle, label) = ((from + to) / 2, words + new Vector2(12, 4));
            var corner = new Vector2(MathF.Round(middle.X - label.X / 2), MathF.Round(middle.Y - label.Y / 2));
            painter.Rectangle(corner.X, corner.Y, label.X, label.Y, 6, own ? Palette.Accent : Palette.Surface);
            painter.Text(text, corner.X + 6, corner.Y + 2, style, own ? Colour.White : Palette.Ink);
        }
    }
}
