/*
 * Paints a toggle in the look of its kind, and tells the layout how much room the fixed marks want
 * and its contents which ink to use. Draw branches on the kind: switch, checkbox and radio go to a
 * method of their own, which draws a mark of fixed size at the left edge, centred in the height,
 * while the other kinds use the whole size given. The state (kind, on, partly, wrong) is set in
 * the rest of the class and only read here. The exception is the knob, which DrawSwitch moves
 * along while drawing and OnCopied sets anew.
 */
using System.Numerics;

namespace Engine;

public sealed partial class Toggle
{
    /// <summary>
    /// Holds no position at first, as NaN is neither off (0) nor on (1). OnCopied replaces it with
    /// the end that fits the state, so a copy starts at rest there.
    /// </summary>
    Transition knob = new(float.NaN);

    /// <summary>
    /// The order of the arms counts: the disabled arm comes first, so a disabled toggle that is on
    /// does not get the accent. LibraryTab stands in two arms, accent when on and Ink2 when off.
    /// Null names no ink, as for a segment that is on or a chip that is off.
    /// </summary>
    Colour? ISetsInk.Ink =>
        kind switch
        {
            _ when !Interactable => kind == ToggleKind.Tool ? Palette.IconOff : Palette.InkOff,
            ToggleKind.Chip or ToggleKind.Row or ToggleKind.LibraryTab or ToggleKind.Tool when on => Palette.Accent,
            ToggleKind.Segment or ToggleKind.Tab or ToggleKind.LibraryTab when !on => Palette.Ink2,
            _ => null,
        };

    /// <summary>
    /// Only the three marks have a size of their own; the rest report zero. The same numbers are
    /// written out again in the drawing methods below, so change both together.
    /// </summary>
    Vector2 MarkSize =>
        kind switch
        {
            ToggleKind.Switch => new(36, 20),
            ToggleKind.Checkbox or ToggleKind.Radio => new(18, 18),
            _ => default,
        };

    float IMeasured.WantedWidth() => MarkSize.X;

    float IMeasured.WantedHeight(float width) => MarkSize.Y;

    protected internal override void Draw(Painter painter, Vector2 size)
    {
        var wash = Wash(painter);
        switch (kind)
        {
            case ToggleKind.Switch:
                DrawSwitch(painter, size);
                break;
            case ToggleKind.Checkbox:
                DrawCheckbox(painter, size);
                break;
            case ToggleKind.Radio:
                DrawRadio(painter, size);
                break;
            case ToggleKind.Segment:
                if (on)
                {
                    if (Interactable)
                        painter.Shadow(size.X, size.Y, 6, 1);
                    // Painted after the shadow so that it covers it. A disabled segment that is on
                    // has no shadow and a flat colour.
                    painter.Rectangle(0, 0, size.X, size.Y, 6, Interactable ? Palette.Surface : Colour.Hex(0xFBF9F5));
                }
                else
                    painter.Rectangle(0, 0, size.X, size.Y, 6, wash);
                FocusRing(painter, size, 6);
                break;
            case ToggleKind.Chip:
                painter.Rectangle(
                    0,
                    0,
                    size.X,
                    size.Y,
                    size.Y / 2,
                    !Interactable ? Palette.Off
                        : on ? Palette.AccentTint
                        : Palette.Surface
                );
                // The wash is a second layer, so that the ground colour chosen above still counts.
                // Half the height as radius makes the ends round: 16 for a chip 32 high.
                painter.Rectangle(0, 0, size.X, size.Y, size.Y / 2, wash);
                if (Interactable)
                    painter.Outline(
                        0,
                        0,
                        size.X,
                        size.Y,
                        size.Y / 2,
                        on ? Palette.Accent : Colour.Blend(Palette.Line2, Palette.Edge, HoverShare(painter))
                    );
                FocusRing(painter, size, size.Y / 2);
                break;
            case ToggleKind.Tab or ToggleKind.LibraryTab:
                painter.Rectangle(0, 0, size.X, size.Y, 6, wash);
                if (on)
                    painter.Rectangle(0, size.Y - 2, size.X, 2, 1, Palette.Accent);
                FocusRing(painter, size, 6);
                break;
            case ToggleKind.Row or ToggleKind.Tool:
                // The wash is laid once in either state: alone when off, over the tint when on.
                painter.Rectangle(0, 0, size.X, size.Y, 8, on ? Palette.AccentTint : wash);
                if (on)
                    painter.Rectangle(0, 0, size.X, size.Y, 8, wash);
                FocusRing(painter, size, 8);
                break;
            case ToggleKind.Bare:
                FocusRing(painter, size, 8);
                break;
        }
    }

    void DrawSwitch(Painter painter, Vector2 size)
    {
        // Runs from 0 (off) to 1 (on) and drives both the colour of the track and the place of the
        // knob, so the two stay in step.
        var share = Moved(ref knob, on, Motion.Panel, painter);
        var y = (size.Y - 20) / 2;
        painter.Rectangle(0, y, 36, 20, 10, Interactable ? Colour.Blend(Palette.Edge, Palette.Accent, share) : Colour.Hex(0xDDD6CA));
        painter.Rectangle(0, y, 36, 20, 10, Wash(painter));
        // The middle goes from x = 10 to x = 26; with a radius of 8 that leaves 2 free at either
        // end of the 36. Mirrored, the way is reversed: a share of 0.25 gives 22 instead of 14.
        painter.Circle(new Vector2(10 + 16 * (painter.Mirrored ? 1 - share : share), y + 10), 8, Palette.Surface);
        if (ShowsFocusRing)
            painter.Outline(-4, y - 4, 44, 28, 14, Palette.AccentLine, 2);
    }

    void DrawCheckbox(Painter painter, Vector2 size)
    {
        var y = (size.Y - 18) / 2;
        var marked = on || partly;
        painter.Rectangle(
            0,
            y,
            18,
            18,
            4,
            !Interactable ? Palette.InputOff
                : marked ? Colour.Blend(Palette.Accent, Palette.AccentHover, HoverShare(painter))
                : Palette.Surface
        );
        // An enabled box with a mark is told by its fill and needs no outline. Where there is one,
        // wrong is asked before disabled, so a disabled box can still show the danger colour.
        if (!marked || !Interactable)
            painter.Outline(
                0,
                y,
                18,
                18,
                4,
                wrong ? Palette.Danger
                    : !Interactable ? Palette.Line2
                    : Colour.Blend(Palette.Edge, Palette.Ink3, HoverShare(painter)),
                wrong ? 1.5f : 1
            );
        // Partly goes before on: with both set, the dash is drawn and not the check. The dash is
        // centred in the 18: 4.5 + 9 + 4.5 across and 8 + 2 + 8 down.
        if (partly)
            painter.Rectangle(4.5f, y + 8, 9, 2, 1, Interactable ? Colour.White : Palette.InkOff);
        else if (on)
            painter.Icon("check", 2, y + 2, 14, Interactable ? Colour.White : Palette.InkOff);
        if (ShowsFocusRing)
            painter.Outline(-4, y - 4, 26, 26, 8, Palette.AccentLine, 2);
    }

    void DrawRadio(Painter painter, Vector2 size)
    {
        var centre = new Vector2(9, size.Y / 2);
        painter.Circle(
            centre,
            9,
            !Interactable ? Palette.InputOff
                : on ? Palette.Accent
                : Palette.Surface
        );
        if (on)
            painter.Circle(centre, 3.5f, Interactable ? Colour.White : Palette.InkOff);
        // A disabled radio that is on gets both the dot and this ring. The radius is 8.5 and not
        // 9, so that a stroke of 1 centred on it ends at the disc's edge.
        if (!on || !Interactable)
            painter.Arc(
                centre,
                8.5f,
                0,
                360,
                Interactable ? Colour.Blend(Palette.Edge, Palette.Ink3, HoverShare(painter)) : Palette.Line2,
                1
            );
        if (ShowsFocusRing)
            painter.Outline(-4, centre.Y - 13, 26, 26, 13, Palette.AccentLine, 2);
    }
}
