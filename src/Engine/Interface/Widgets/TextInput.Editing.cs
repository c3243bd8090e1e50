/*
 * Turns typed text, keys and pointer events into calls on edit. Typed and pasted text goes through
 * Insert, which cleans it and cuts it to the room left. A change of the text has to end in
 * TextChanged, which drops the layout and raises Changed; a mere move of the caret ends in
 * ShowCaret, which restarts the blinking. Text still being composed stays in composition, outside
 * edit, until OnText delivers the result.
 */
using System.Numerics;

namespace Engine;

public sealed partial class TextInput
{
    /// <summary>Copies and pastes; the window puts the system's in place of this one.</summary>
    public static IClipboard Clipboard { get; set; } = new OwnClipboard();

    public void SelectAll()
    {
        edit.SelectAll();
        ShowCaret();
    }

    void ITextTarget.OnText(string text)
    {
        // The composition goes before the result comes, or both would be shown. The layout is
        // dropped here as well because Insert may refuse the text and leave it untouched.
        composition = "";
        layout = null;
        Insert(text);
    }

    void ITextTarget.OnComposition(string text)
    {
        if (readOnly || composition == text)
            return;
        composition = text;
        layout = null;
        ShowCaret();
    }

    void Insert(string text)
    {
        if (readOnly)
            return;
        text = Cleaned(text);
        // The selection will be replaced, so its length counts as room: of 500, with 498 used and
        // 3 selected, 5 are free.
        var room = MostCharacters - edit.Text.Length + edit.SelectionLength;
        // Never cuts a surrogate pair in half: with room for 2, a letter followed by an emoji
        // keeps only the letter. Room is negative when code has set a longer text, and then
        // nothing is left.
        if (text.Length > room)
            text = text[..(room > 0 && char.IsHighSurrogate(text[room - 1]) ? room - 1 : Math.Max(0, room))];
        if (text.Length == 0)
            return;
        edit.Insert(text);
        TextChanged();
    }

    /// <summary>What is pasted may hold line ends and signs that cannot be seen.</summary>
    string Cleaned(string text)
    {
        if (text.AsSpan().IndexOfAnyInRange('\0', '\x1F') < 0)
            return text;
        // Line ends come first, so that "\r\n" becomes one sign and not two. The filter below then
        // drops the remaining control characters.
        text = text.ReplaceLineEndings(lines ? "\n" : " ").Replace('\t', ' ');
        return string.Concat(text.Where(letter => letter is '\n' or >= ' '));
    }

    protected override bool OnKey(Key key, Input input)
    {
        var (select, word) = (input.Shift, input.Control);
        var changed = false;
        switch (key)
        {
            case Key.Left:
                // The arrows follow the eye: in right-to-left text, left goes forward in the
                // string.
                edit.Step(Editing.IsRightToLeft ? 1 : -1, word, select);
                break;
            case Key.Right:
                edit.Step(Editing.IsRightToLeft ? -1 : 1, word, select);
                break;
            case Key.Up when lines:
                MoveLine(-1, select);
                break;
            case Key.Down when lines:
                MoveLine(1, select);
                break;
            // Up and Down get here only in a field of one line, since the cases above take them
            // otherwise. These keys are left to others.
            case Key.Up or Key.Down or Key.PageUp or Key.PageDown:
            case Key.Backspace when edit.Text.Length == 0:
                return false;
            case Key.Home:
                edit.MoveTo(lines && !word ? Editing.LineStart(edit.Caret) : 0, select);
                break;
            case Key.End:
                edit.MoveTo(lines && !word ? Editing.LineEnd(edit.Caret) : edit.Text.Length, select);
                break;
            case Key.Backspace when !readOnly:
                changed = edit.Delete(-1, word);
                break;
            case Key.Delete when !readOnly:
                changed = edit.Delete(1, word);
                break;
            // With Control, Enter falls through to the next case and submits even where there are
            // several lines.
            case Key.Enter when lines && !word:
                Insert("\n");
                break;
            case Key.Enter:
                // Edited is raised before Submitted, so its handlers have the new text by then.
                EndEdit();
                if (Whole)
                {
                    edit.SelectAll();
                    entered = true;
                }
                if (Submitted is null)
                    return false;
                Submitted();
                break;
            case Key.A when word:
                edit.SelectAll();
                break;
            case Key.C when word:
                Copy();
                break;
            case Key.X when word && !readOnly:
                Copy();
                // Without the check of the length, Delete would take the character after the caret
                // when nothing is selected.
                changed = !hidden && edit.SelectionLength > 0 && edit.Delete(1, false);
                break;
            case Key.V when word:
                Insert(Clipboard.Text);
                break;
            case Key.Z when word && !readOnly:
                changed = select ? edit.Redo() : edit.Undo();
                break;
            case Key.Y when word && !readOnly:
                changed = edit.Redo();
                break;
            // Setting Text also sets before, so leaving the field afterwards raises no Edited.
            case Key.Escape:
                // What would be taken over when the field is left is dropped, and so is what was refused.
                if (Edited is not null)
                    Text = accepted;
                return false;
            default:
                // Letters count as used here although their text arrives through OnText; Tab and
                // the function keys stay free for others.
                return key is not (Key.Tab or >= Key.F1 and <= Key.F12);
        }
        // Insert has already called TextChanged and leaves changed false, so Changed is not raised
        // twice.
        if (changed)
            TextChanged();
        else
            ShowCaret();
        return true;
    }

    void Copy()
    {
        if (!hidden && edit.SelectionLength > 0)
            Clipboard.Text = edit.Selected;
    }

    void MoveLine(int direction, bool select)
    {
        // Keeps the caret's x on the way to the next line; beyond the first or last line it goes
        // to the text's start or end.
        var (line, x) = Editing.PlaceOf(edit.Caret);
        if (line + direction < 0)
            edit.MoveTo(0, select);
        else if (line + direction >= Editing.Lines)
            edit.MoveTo(edit.Text.Length, select);
        else
            edit.MoveTo(Editing.PositionAt(line + direction, x), select);
    }

    protected override void OnPointer(PointerEvent happened)
    {
        switch (happened.Kind)
        {
            case PointerKind.Press when happened.Button == MouseButton.Left:
                var at = PositionAt(happened.Position);
                if (happened.Times >= 3)
                    edit.SelectAll();
                else if (happened.Times == 2)
                    edit.SelectWordAt(at);
                else
                    edit.MoveTo(at, Object.World!.Input.Shift);
                break;
            // The press before has already moved the caret, so the whole text is taken on release.
            // A drag clears entered, and its selection stays.
            case PointerKind.Click when Whole && entered:
                entered = false;
                edit.SelectAll();
                break;
            case PointerKind.Drag:
                entered = false;
                edit.MoveTo(PositionAt(happened.Position), select: true);
                break;
            case PointerKind.Click when !Focused:
                Object.World!.Interface.Focus = Object;
                break;
            case PointerKind.Wheel when lines && happened.Wheel.Y != 0:
                var to = Math.Clamp(scroll - happened.Wheel.Y * 3 * style.Line, 0, Math.Max(0, Editing.Height + 16 - Object.Rect.Size.Y));
                // At either end the wheel is left unhandled, so that something else, such as a
                // view around the field, may use it.
                if (to == scroll)
                    return;
                (scroll, keepsCaretInView) = (to, false);
                Redraw();
                happened.Handled = true;
                return;
            case PointerKind.BeginDrag or PointerKind.Click or PointerKind.DoubleClick:
                break;
            default:
                return;
        }
        happened.Handled = true;
        ShowCaret();
    }

    int PositionAt(Vector2 position)
    {
        // The layout may then hold only a composition, which has no positions in edit.
        if (edit.Text.Length == 0)
            return 0;
        var point = Object.World!.Interface.ToElement(Object, position);
        var (x, y) = Start(Object.Rect.Size, Object.World.Interface.IsMirrored(Object));
        // Floor gives -1 above the first line where a plain cast would give 0. The layout may
        // include a composition, so the result is held to the text's length.
        return Math.Min(edit.Text.Length, Editing.PositionAt((int)MathF.Floor((point.Y - y) / style.Line), point.X - x));
    }
}

/// <summary>
/// Keeps the copied text in memory only, for as long as no other clipboard is set.
/// </summary>
sealed class OwnClipboard : IClipboard
{
    public string Text { get; set; } = "";
}
