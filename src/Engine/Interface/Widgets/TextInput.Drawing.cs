/*
 * Works out where the icon, the text, the warning and the unit stand, and paints them. Draw renews
 * the wrapping width, paints what stands at the ends, and then, clipped to the text's room, either
 * the plain text or DrawEditing with selection, composition and caret. Start gives the text's
 * origin to DrawEditing and also to PositionAt for the pointer, so a change there moves both. The
 * field scroll counts downwards with several lines and sideways with one.
 */
using System.Numerics;

namespace Engine;

public sealed partial class TextInput
{
    /// <summary>A field for a short number has no room for the sign: its outline says it.</summary>
    bool ShowsWarning => wrong && framed && Object.Rect.Size.X >= 80;

    /// <summary>
    /// The limit for the wheel in OnPointer counts this inset twice as 16; both must change
    /// together.
    /// </summary>
    const float LinesInset = 8;

    bool keepsCaretInView = true,
        layoutMirrored;

    /// <summary>What is drawn: dots for a password, and what is still being put together at the caret.</summary>
    string Shown =>
        hidden ? new string('•', edit.Text.Length)
        : composition.Length == 0 ? edit.Text
        : edit.Text.Insert(edit.Caret, composition);

    /// <summary>
    /// Kept until layout is set to null, which has to happen whenever Shown, the style or the
    /// wrapping changes. One line gets no width and so never wraps.
    /// </summary>
    TextLayout Editing => layout ??= new TextLayout(Shown, style, lines ? layoutWidth : null, shareLeft: lines && layoutMirrored ? 1 : 0);

    /// <summary>The text's share of the field, from its left edge.</summary>
    (float Left, float Width) Room(Vector2 size, bool mirrored)
    {
        // Draw places the signs by the same numbers. At a width of 200 and an inset of 12, with
        // icon and warning, start is 40, end is 38 and 122 remain for the text.
        var start = Inset + (icon.Length > 0 ? 28 : 0);
        var end = Inset + roomAtEnd + (ShowsWarning ? 26 : 0);
        if (unit.Length > 0)
            end += Object.World!.Interface.SizeOf(unit, style).X + 8;
        return (mirrored ? end : start, Math.Max(0, size.X - start - end));
    }

    /// <summary>Where the text begins inside the field.</summary>
    (float X, float Y) Start(Vector2 size, bool mirrored)
    {
        var (left, width) = Room(size, mirrored);
        if (lines)
            return (left, LinesInset - scroll);
        // Alignment only shares out space that is left over; once the text is wider than its room
        // this is 0 and scroll alone moves it.
        var free = Math.Max(0, width - Editing.Width);
        return (left - scroll + free * align.ShareLeft(mirrored), (size.Y - style.Line) / 2);
    }

    protected internal override void Draw(Painter painter, Vector2 size)
    {
        var mirrored = painter.Mirrored;
        var (left, width) = Room(size, mirrored);
        // Has to come before the layout is used below, or the lines would wrap at the former
        // width.
        if (lines && (layoutWidth, layoutMirrored) != (width, mirrored))
            (layoutWidth, layoutMirrored, layout) = (width, mirrored, null);
        if (framed)
            DrawField(painter, size, wrong: wrong);
        if (icon.Length > 0)
            painter.Icon(icon, mirrored ? size.X - Inset - 18 : Inset, (size.Y - 18) / 2, 18, Palette.Ink3);
        var end = Inset + roomAtEnd;
        if (ShowsWarning)
        {
            painter.Icon("warning", mirrored ? end : size.X - end - 18, (size.Y - 18) / 2, 18, Palette.Danger);
            end += 26;
        }
        if (unit.Length > 0)
            painter.Text(
                unit,
                mirrored ? end : size.X - end - painter.SizeOf(unit, style).X,
                (size.Y - style.Line) / 2,
                style,
                Palette.Ink3
            );

        // The clip reaches a little beyond the room so that a caret at either edge is not cut off.
        using var cut = painter.Clipped(left - 1, 1, width + 3, size.Y - 2);
        if (Shown.Length == 0)
            painter.Text(placeholder, left, lines ? LinesInset : (size.Y - style.Line) / 2, style, Palette.Ink3, align, width);
        // Only while somebody writes does it matter where every letter stands.
        if (!Focused && !lines)
            painter.Text(Shown, left, (size.Y - style.Line) / 2, style, null, align, width);
        else
            DrawEditing(painter, size, width);
    }

    void DrawEditing(Painter painter, Vector2 size, float width)
    {
        // While something is being composed, the caret stands behind it.
        var (line, caret) = Editing.PlaceOf(edit.Caret + composition.Length);
        if (!Focused)
            scroll = lines ? Math.Clamp(scroll, 0, Math.Max(0, Editing.Height + 2 * LinesInset - size.Y)) : 0;
        else if (keepsCaretInView && lines)
            KeepInView(line * style.Line, (line + 1) * style.Line, size.Y - 2 * LinesInset, Editing.Height);
        else if (keepsCaretInView)
            KeepInView(caret, caret + 2, width, Editing.Width + 2);
        // Asked only now, because Start depends on the scroll settled above.
        var (x, y) = Start(size, painter.Mirrored);
        // During composition the layout holds letters that edit lacks, so the selection's
        // positions would not fit it.
        if (Focused && composition.Length == 0)
            foreach (var (from, to, at) in Editing.Between(edit.From, edit.To))
                painter.Rectangle(x + from, y + at * style.Line, to - from, style.Line, 0, Palette.AccentTint2);
        painter.Text(Editing.Shaped, x, y, null);
        foreach (var (from, to, at) in Editing.Between(edit.Caret, edit.Caret + composition.Length))
            painter.Rectangle(x + from, y + at * style.Line + style.Baseline + 2, to - from, 1, 0, Palette.Ink);
        if (Focused)
            DrawCaret(painter, x + caret, y + line * style.Line);
    }

    /// <summary>
    /// Moves scroll no further than needed: with a view of 100 and scroll 0, a caret from 128 to
    /// 130 gives 30. The last clamp draws the text back when it has become shorter.
    /// </summary>
    void KeepInView(float from, float to, float view, float whole)
    {
        if (from < scroll)
            scroll = from;
        if (to > scroll + view)
            scroll = to - view;
        scroll = Math.Clamp(scroll, 0, Math.Max(0, whole - view));
    }

    void DrawCaret(Painter painter, float x, float y)
    {
        const double blink = 0.53;
        var age = painter.Now - caretMoved;
        // Counted from the last move, so the caret shows at once after a key: on until 0.53, off
        // until 1.06.
        if (age % (2 * blink) < blink)
            painter.Rectangle(x, y + 1, 1.5f, style.Line - 2, 0, Palette.Ink);
        if (Object.World is not { } world || !world.Interface.HasFocus(Object))
            return;
        world.Interface.CaretAt(Object, new Vector2(x, y + style.Line));
        // Asks for a drawing at the next change: at an age of 0.6 that is 2 * 0.53 after the last
        // move.
        world.Interface.DrawAt(caretMoved + (Math.Floor(age / blink) + 1) * blink);
    }
}
