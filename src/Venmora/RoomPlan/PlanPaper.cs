/*
 * Draws the squared ground of the plan and passes pointer events and the cursor through to the
 * PlanHand, if there is one. It reports its own size to the PlanView, whose scale and mapping then
 * decide which lines are drawn and where.
 */
using System.Numerics;
using Engine;

namespace Venmora.RoomPlan;

/// <summary>Squared paper: faint lines every 5 cm, stronger ones every 50. It takes the pointer for the plan.</summary>
public sealed class PlanPaper : Graphic, IPointer, IShowsCursor
{
    const float Step = 5,
        StrongStep = 50;

    /// <summary>Lines that lie closer than this would be a grey tone.</summary>
    const float Closest = 4;

    static readonly Colour ground = Colour.Hex(0xF7F4EE),
        faint = Colour.Hex(0xF0ECE3),
        strong = Colour.Hex(0xE5DFD4);

    public PlanPaper() => Catches = true;

    public required PlanView View { get; init; }

    /// <summary>What the pointer does on the paper.</summary>
    public PlanHand? Hand { get; set; }

    CursorShape? IShowsCursor.Cursor => Hand?.Cursor;

    void IPointer.OnPointer(PointerEvent happened) => Hand?.OnPointer(happened);

    protected override void OnCreated() => Object.Rect.SizeChanged += () => View.Size = Object.Rect.Size;

    protected override void Draw(Painter painter, Vector2 size)
    {
        painter.Rectangle(0, 0, size.X, size.Y, 0, ground);
        // At a scale of 0.5 the 5 cm lines would lie 2.5 apart, so every second one is drawn, 5
        // apart. At 0.3 even those are only 3 apart, and just the strong lines remain.
        var step = Step * View.Scale < Closest ? 2 * Step : Step;
        if (step * View.Scale >= Closest)
            Lines(painter, size, step, faint);
        Lines(painter, size, StrongStep, strong);
    }

    void Lines(Painter painter, Vector2 size, float step, Colour colour)
    {
        // The plan's Y grows upwards and the paper's downwards, so the lower left corner gives the
        // least coordinates. Lines start at the first multiple of the step: from -12 with step 5,
        // at -10.
        var (from, to) = (View.ToPlan(new Vector2(0, size.Y)), View.ToPlan(new Vector2(size.X, 0)));
        for (var x = MathF.Ceiling(from.X / step) * step; x <= to.X; x += step)
            painter.Rectangle(MathF.Round(View.ToPaper(new Vector2(x, 0)).X), 0, 1, size.Y, 0, colour);
        for (var y = MathF.Ceiling(from.Y / step) * step; y <= to.Y; y += step)
            painter.Rectangle(0, MathF.Round(View.ToPaper(new Vector2(0, y)).Y), size.X, 1, 0, colour);
    }
}
