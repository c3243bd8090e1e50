/*
 * Holds the text, the caret and the anchor, and two stacks of states for undo and redo. The
 * selection lies between Caret and Anchor, whichever comes first, and is empty when they are
 * equal. Insert and Delete call Remember before they change the text, and that also empties redo;
 * Swap then carries states from one stack to the other. Nothing is raised or drawn here: the owner
 * has to do that after a call.
 */
using System.Globalization;

namespace Engine;

/// <summary>
/// Text being edited: its caret, its selection, and the way back. Positions lie between whole characters as people see them.
/// </summary>
sealed class TextEdit
{
    /// <summary>
    /// Each entry is the whole text with its caret. The anchor is not kept, so nothing is selected
    /// after a step back.
    /// </summary>
    readonly Stack<(string Text, int Caret)> undo = new(),
        redo = new();
    bool typing;

    public string Text { get; private set; } = "";
    public int Caret { get; private set; }
    public int Anchor { get; private set; }

    public int From => Math.Min(Caret, Anchor);
    public int To => Math.Max(Caret, Anchor);
    public int SelectionLength => To - From;
    public string Selected => Text[From..To];

    public void Set(string text)
    {
        Text = text;
        Caret = Anchor = text.Length;
        undo.Clear();
        redo.Clear();
        typing = false;
    }

    public void MoveTo(int position, bool select)
    {
        Caret = Math.Clamp(position, 0, Text.Length);
        if (!select)
            Anchor = Caret;
        typing = false;
    }

    public void SelectAll() => (Anchor, Caret, typing) = (0, Text.Length, false);

    public void Step(int direction, bool byWord, bool select)
    {
        // An arrow without Shift first closes the selection at its edge: from 2 to 5, left goes to
        // 2 and not to 4.
        if (!select && SelectionLength > 0 && !byWord)
            MoveTo(direction < 0 ? From : To, false);
        else
            MoveTo(byWord ? Word(direction) : Next(direction), select);
    }

    public void Insert(string text)
    {
        // Letters typed one after another are taken back together.
        if (!typing || SelectionLength > 0 || text is " ")
            Remember();
        // A single letter opens a run that later letters join, a longer piece does not. After "ab
        // cd" typed by letters, the first undo leaves "ab", since the space was remembered anew.
        typing = text.Length == 1;
        var from = From;
        Text = Text[..from] + text + Text[To..];
        Caret = Anchor = from + text.Length;
    }

    /// <summary>Removes the selection, or what lies beside the caret.</summary>
    public bool Delete(int direction, bool byWord)
    {
        // With nothing selected, the anchor moves to what shall go, and the rest treats it as a
        // selection.
        if (SelectionLength == 0)
            Anchor = byWord ? Word(direction) : Next(direction);
        // Still empty means the caret is at that end of the text; no undo step is made.
        if (SelectionLength == 0)
            return false;
        Remember();
        typing = false;
        var from = From;
        Text = Text[..from] + Text[To..];
        Caret = Anchor = from;
        return true;
    }

    public bool Undo() => Swap(undo, redo);

    public bool Redo() => Swap(redo, undo);

    void Remember()
    {
        undo.Push((Text, Caret));
        redo.Clear();
    }

    bool Swap(Stack<(string Text, int Caret)> from, Stack<(string Text, int Caret)> to)
    {
        if (!from.TryPop(out var state))
            return false;
        to.Push((Text, Caret));
        (Text, Caret) = state;
        Anchor = Caret;
        typing = false;
        return true;
    }

    public void SelectWordAt(int position)
    {
        // The caret runs to the word's end and the anchor to its start: position 1 in "one two"
        // selects 0 to 3.
        Caret = Math.Clamp(position, 0, Text.Length);
        while (Caret < Text.Length && IsWord(Text[Caret]))
            Caret++;
        Anchor = Caret;
        while (Anchor > 0 && IsWord(Text[Anchor - 1]))
            Anchor--;
    }

    int Next(int direction)
    {
        if (direction > 0)
            return Caret >= Text.Length ? Text.Length : Caret + StringInfo.GetNextTextElementLength(Text, Caret);
        // Character lengths can only be asked forwards, so going back walks from the start to the
        // last character that begins before the caret. A letter with a combining mark is passed in
        // one step.
        var at = 0;
        while (at < Caret && at + StringInfo.GetNextTextElementLength(Text, at) < Caret)
            at += StringInfo.GetNextTextElementLength(Text, at);
        return at;
    }

    /// <summary>
    /// Forwards it stops where the next word begins, backwards where a word begins: in "one two", 0
    /// goes to 4, and 7 goes to 4 and then to 0.
    /// </summary>
    int Word(int direction)
    {
        var at = Caret;
        if (direction > 0)
        {
            while (at < Text.Length && IsWord(Text[at]))
                at++;
            while (at < Text.Length && !IsWord(Text[at]))
                at++;
        }
        else
        {
            while (at > 0 && !IsWord(Text[at - 1]))
                at--;
            while (at > 0 && IsWord(Text[at - 1]))
                at--;
        }
        return at;
    }

    static bool IsWord(char letter) =>
        char.IsLetterOrDigit(letter) || letter is '_' || char.GetUnicodeCategory(letter) == UnicodeCategory.NonSpacingMark;
}
