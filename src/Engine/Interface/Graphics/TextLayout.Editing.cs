using Topten.RichTextKit;

namespace Engine;

/// <remarks>
/// Positions in a text lie between its characters. The layout counts characters beyond U+FFFF as one, texts count them as two.
/// </remarks>
sealed partial class TextLayout
{
    public int Lines => block.Lines.Count;

    public bool IsRightToLeft => block.FontRuns.Count > 0 && block.FontRuns[0].Direction == TextDirection.RTL;

    int ToLayout(int position)
    {
        var count = 0;
        for (var i = 0; i < position && i < text.Length; i++)
            if (!char.IsLowSurrogate(text[i]))
                count++;
        return count;
    }

    int FromLayout(int codePoint)
    {
        var at = 0;
        for (; codePoint > 0 && at < text.Length; codePoint--)
            at += char.IsHighSurrogate(text[at]) && at + 1 < text.Length ? 2 : 1;
        return at;
    }

    /// <summary>The line, and how far from its left edge.</summary>
    public (int Line, float X) PlaceOf(int position)
    {
        if (text.Length == 0)
            return (0, 0);
        var caret = block.GetCaretInfo(new CaretPosition(ToLayout(position)));
        return (Math.Max(0, caret.LineIndex), caret.CaretXCoord);
    }

    public int PositionAt(int line, float x) =>
        text.Length == 0 ? 0 : FromLayout(block.HitTestLine(Math.Clamp(line, 0, block.Lines.Count - 1), x).ClosestCodePointIndex);

    public int LineStart(int position) => text.Length == 0 ? 0 : FromLayout(block.Lines[PlaceOf(position).Line].Start);

    public int LineEnd(int position)
    {
        if (text.Length == 0)
            return 0;
        var line = PlaceOf(position).Line;
        // The sign that ends a line belongs to it; the caret stands before it.
        return line == block.Lines.Count - 1 ? text.Length : Math.Max(0, FromLayout(block.Lines[line].End) - 1);
    }

    /// <summary>The stretches of a selection, line by line; in mixed text one line may have several.</summary>
    public IEnumerable<(float From, float To, int Line)> Between(int from, int to)
    {
        if (from >= to)
            yield break;
        var (first, last) = (ToLayout(from), ToLayout(to));
        for (var i = 0; i < block.Lines.Count; i++)
            foreach (var run in block.Lines[i].Runs)
            {
                var (start, end) = (Math.Max(first, run.Start), Math.Min(last, run.End));
                if (start >= end)
                    continue;
                var (one, other) = (run.GetXCoordOfCodePointIndex(start), run.GetXCoordOfCodePointIndex(end));
                yield return (Math.Min(one, other), Math.Max(one, other), i);
            }
    }
}
