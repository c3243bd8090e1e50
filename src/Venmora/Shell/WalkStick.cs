/*
 * Turns pointer events into a pull of length 0 to 1, which steers the walker and places the drawn
 * knob. Each change goes through Pull, so that the walker and the picture agree.
 */
using System.Numerics;
using Engine;

namespace Venmora.Shell;

/// <summary>A stick on the screen: pulled away from its middle, it lets the walker go that way.</summary>
public sealed class WalkStick : Graphic, IPointer
{
    Vector2 pull;

    public WalkStick() => Catches = true;

    public required FlyCamera Walker { get; init; }

    void IPointer.OnPointer(PointerEvent happened)
    {
        switch (happened.Kind)
        {
            case PointerKind.Press or PointerKind.Drag:
                var size = Object.Rect.Size;
                // The knob travels the radius less its own 20: on a stick 120 wide, 20 to the
                // right of the middle gives 20 / (60 - 20) = 0.5. Beyond length 1 only the
                // direction counts.
                var way = (Object.World!.Interface.ToElement(Object, happened.Position) - size / 2) / (size.X / 2 - 20);
                Pull(way.Length() > 1 ? Vector2.Normalize(way) : way);
                break;
            case PointerKind.Release or PointerKind.EndDrag:
                Pull(Vector2.Zero);
                break;
            // A drag's beginning is marked as handled but pulls nothing; kinds not named here stay
            // unhandled.
            case not PointerKind.BeginDrag:
                return;
        }
        happened.Handled = true;
    }

    void Pull(Vector2 to)
    {
        pull = to;
        // On the screen y grows downwards, so pushing the knob up gives the walker a positive y.
        Walker.Stick = new Vector2(to.X, -to.Y);
        Redraw();
    }

    /// <summary>
    /// Without this the walker would keep its last pull when the stick goes away during a drag.
    /// </summary>
    protected override void OnDisabled() => Pull(Vector2.Zero);

    protected override void Draw(Painter painter, Vector2 size)
    {
        var (centre, reach) = (size / 2, size.X / 2);
        painter.Circle(centre, reach, Palette.Surface.WithOpacity(0.72f));
        painter.Arc(centre, reach - 0.5f, 0, 360, Palette.Line2, 1);
        foreach (var way in (Vector2[])[new(0, -1), new(1, 0), new(0, 1), new(-1, 0)])
        {
            var (tip, aside) = (centre + way * (reach - 9), new Vector2(-way.Y, way.X));
            painter.Lines([tip - way * 5 - aside * 5, tip, tip - way * 5 + aside * 5], Palette.Ink3, 1.5f);
        }
        painter.Circle(centre + pull * (reach - 20), 20, Palette.Accent);
    }
}
