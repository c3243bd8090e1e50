using System.Numerics;
using SkiaSharp;
using Topten.RichTextKit;

namespace Engine;

public sealed partial class TextInput
{
    /// <summary>Copies and pastes; the window puts the system's in place of this one.</summary>
    public static IClipboard Clipboard { get; set; } = new OwnClipboard();

    protected override bool OnKey(Key key, Input input)
    {
        var (select, word) = (input.Shift, input.Control);
        var changed = false;
        switch (key)
        {
            case Key.Left: edit.Step(RightToLeft ? 1 : -1, word, select); break;
            case Key.Right: edit.Step(RightToLeft ? -1 : 1, word, select); break;
            case Key.Up when lines: MoveLine(-1, select); break;
            case Key.Down when lines: MoveLine(1, select); break;
            case Key.Home: edit.MoveTo(0, select); break;
            case Key.End: edit.MoveTo(edit.Text.Length, select); break;
            case Key.Backspace when !readOnly: changed = edit.Delete(-1, word); break;
            case Key.Delete when !readOnly: changed = edit.Delete(1, word); break;
            case Key.Enter when lines && !word: Insert("\n"); break;
            case Key.Enter:
                EndEdit();
                Submitted?.Invoke();
                break;
            case Key.A when word: edit.SelectAll(); break;
            case Key.C when word: Copy(); break;
            case Key.X when word && !readOnly:
                Copy();
                changed = !hidden && edit.SelectionLength > 0 && edit.Delete(1, false);
                break;
            case Key.V when word: Insert(Clipboard.Text); break;
            case Key.Z when word && !readOnly: changed = select ? edit.Redo() : edit.Undo(); break;
            case Key.Y when word && !readOnly: changed = edit.Redo(); break;
            case Key.Escape: return false;
            default: return key is not (Key.Tab or >= Key.F1 and <= Key.F12);
        }
        if (changed) TextChanged();
        else Redraw();
        return true;
    }

    void Copy()
    {
        if (!hidden && edit.SelectionLength > 0) Clipboard.Text = edit.Selected;
    }

    protected override void OnPointer(PointerEvent happened)
    {
        switch (happened.Kind)
        {
            case PointerKind.Press when happened.Button == MouseButton.Left:
                edit.MoveTo(PositionAt(happened.Position), Object.World!.Input.Shift);
                break;
            case PointerKind.Drag:
                edit.MoveTo(PositionAt(happened.Position), select: true);
                break;
            case PointerKind.DoubleClick:
                edit.SelectWordAt(PositionAt(happened.Position));
                break;
            case PointerKind.BeginDrag or PointerKind.Click: break;
            default: return;
        }
        happened.Handled = true;
        Redraw();
    }

    /// <summary>What is drawn: dots for a password, and what is still being put together at the caret.</summary>
    string Shown => hidden ? new string('•', edit.Text.Length) : composition.Length == 0 ? edit.Text : edit.Text.Insert(edit.Caret, composition);

    bool RightToLeft => Layout.Block.BaseDirection == TextDirection.RTL ||
        edit.Text.Length > 0 && Layout.Block.FontRuns.Count > 0 && Layout.Block.FontRuns[0].Direction == TextDirection.RTL;

    TextLayout Layout => layout ??= new TextLayout(Shown, style, Interactable ? Palette.Ink : Palette.InkOff, lines ? layoutWidth : null, null, TextAlign.Start, false);

    // The layout counts characters beyond U+FFFF as one, texts count them as two.
    int ToLayout(int position)
    {
        var count = 0;
        var text = Shown;
        for (var i = 0; i < position && i < text.Length; i++)
            if (!char.IsLowSurrogate(text[i])) count++;
        return count;
    }

    int FromLayout(int codePoint)
    {
        var text = Shown;
        var at = 0;
        for (; codePoint > 0 && at < text.Length; codePoint--) at += char.IsHighSurrogate(text[at]) && at + 1 < text.Length ? 2 : 1;
        return Math.Min(at, edit.Text.Length);
    }

    int PositionAt(Vector2 position)
    {
        if (edit.Text.Length == 0) return 0;
        var world = Object.World!;
        var (corner, size) = world.Interface.PlaceOf(Object);
        var point = new Vector2(position.X, world.WindowSize.Y - position.Y) / world.Interface.Scale - corner;
        var (x, y) = Start(size);
        return FromLayout(Layout.Block.HitTest(point.X - x, point.Y - y).ClosestCodePointIndex);
    }

    void MoveLine(int direction, bool select)
    {
        var caret = Layout.Block.GetCaretInfo(new CaretPosition(ToLayout(edit.Caret)));
        var line = caret.LineIndex + direction;
        if (line < 0) edit.MoveTo(0, select);
        else if (line >= Layout.Block.Lines.Count) edit.MoveTo(edit.Text.Length, select);
        else edit.MoveTo(FromLayout(Layout.Block.HitTestLine(line, caret.CaretXCoord).ClosestCodePointIndex), select);
    }

    float LeftEdge => Padding + (icon.Length > 0 ? 28 : 0);

    /// <summary>Where the text begins inside the field.</summary>
    (float X, float Y) Start(Vector2 size) =>
        (LeftEdge - scroll, lines ? 8 - scroll : (size.Y - Layout.Height) / 2);

    protected internal override void Draw(Painter painter, Vector2 size)
    {
        var unitLayout = unit.Length == 0 ? null : new TextLayout(unit, style, Palette.Ink3, null, null, TextAlign.Left, false);
        var right = size.X - Padding - RoomAtEnd - (unitLayout is null ? 0 : unitLayout.Width + 8) - (wrong ? 26 : 0);
        var room = Math.Max(0, right - LeftEdge);
        if (lines && layoutWidth != room) (layoutWidth, layout) = (room, null);
        if (framed) DrawFrame(painter, size);
        if (icon.Length > 0) painter.Icon(icon, Padding, (size.Y - 18) / 2, 18, Palette.Ink3);
        if (wrong) painter.Icon("warning", size.X - Padding - 18, (size.Y - 18) / 2, 18, Palette.Danger);
        unitLayout?.Draw(painter.Canvas, right + 8, (size.Y - unitLayout.Height) / 2);

        var canvas = painter.Canvas;
        canvas.Save();
        canvas.ClipRect(new SKRect(LeftEdge - 1, 1, right + 2, size.Y - 1));
        if (Shown.Length == 0 && placeholder.Length > 0)
        {
            var hint = new TextLayout(placeholder, style, Palette.Ink3, room, 1, TextAlign.Start, false);
            hint.Draw(canvas, LeftEdge, lines ? 8 : (size.Y - hint.Height) / 2);
        }
        var caret = Layout.Block.GetCaretInfo(new CaretPosition(ToLayout(edit.Caret + composition.Length)));
        KeepInView(caret.CaretRectangle, room, size.Y);
        var (x, y) = Start(size);
        if (Focused && edit.SelectionLength > 0 && composition.Length == 0)
            Layout.Block.Paint(canvas, new SKPoint(x, y), new TextPaintOptions
            {
                Selection = new TextRange(ToLayout(edit.From), ToLayout(edit.To)),
                SelectionColor = Palette.AccentTint2.ToSkia(),
                Edging = SKFontEdging.Antialias,
                Hinting = SKFontHinting.None,
                SubpixelPositioning = true
            });
        else Layout.Draw(canvas, x, y);
        if (Focused) DrawCaret(painter, x, y, caret.CaretRectangle);
        canvas.Restore();
    }

    void DrawFrame(Painter painter, Vector2 size)
    {
        painter.Rectangle(0, 0, size.X, size.Y, 8, Interactable ? Palette.Surface : Palette.InputOff);
        if (wrong) painter.Outline(0, 0, size.X, size.Y, 8, Palette.Danger, Focused ? 2 : 1.5f);
        else if (Focused) painter.Outline(0, 0, size.X, size.Y, 8, Palette.Accent, 2);
        else painter.Outline(0, 0, size.X, size.Y, 8, !Interactable ? Palette.Line2 : Hovered ? Palette.Ink3 : Palette.Edge);
    }

    void KeepInView(SKRect caret, float room, float height)
    {
        var (from, to, view) = lines ? (caret.Top, caret.Bottom, height - 16) : (caret.Left, caret.Left + 2, room);
        if (!Focused) scroll = 0;
        else if (from - scroll < 0) scroll = from;
        else if (to - scroll > view) scroll = to - view;
    }

    void DrawCaret(Painter painter, float x, float y, SKRect caret)
    {
        var world = Object.World!;
        var blink = (painter.Now - caretMoved) % 1.06 < 0.53;
        if (blink) painter.Rectangle(x + caret.Left, y + caret.Top + 1, 1.5f, style.Line - 2, 0, Palette.Ink);
        world.Interface.CaretAt(Object, new Vector2(x + caret.Left, y + caret.Bottom));
        world.Interface.DrawAt(caretMoved + (Math.Floor((painter.Now - caretMoved) / 0.53) + 1) * 0.53);
    }
}

sealed class OwnClipboard : IClipboard
{
    public string Text { get; set; } = "";
}
