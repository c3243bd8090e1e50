using SkiaSharp;
using Topten.RichTextKit;

namespace Engine;

/// <summary>
/// Text that has been ordered, shaped and broken into lines, for any script. "&lt;b&gt;" and "&lt;i&gt;" mark what is bold and italic where
/// markup is asked for.
/// </summary>
sealed partial class TextLayout
{
    static readonly Dictionary<(TextStyle, bool Bold, bool Italic), Style> styles = [];

    readonly TextBlock block = new() { FontMapper = Typefaces.Instance, BaseDirection = TextDirection.Auto };
    readonly TextStyle style;
    readonly string text;
    ShapedText? shaped;

    /// <param name="mirrored">The interface's direction, which lines with letters of both directions follow. Absent for what is being
    /// typed: its first letter decides.</param>
    public TextLayout(
        string text,
        TextStyle style,
        float? width = null,
        int? lines = null,
        float shareLeft = 0,
        bool markup = false,
        bool? mirrored = null
    )
    {
        this.style = style;
        if (mirrored is { } leftwards && Directions.Mixed(text))
        {
            block.BaseDirection = leftwards ? TextDirection.RTL : TextDirection.LTR;
            text = Directions.Isolated(text, leftwards);
        }
        block.MaxWidth = width;
        block.MaxLines = lines;
        block.EllipsisEnabled = lines is not null;
        block.Alignment = shareLeft switch
        {
            0 => TextAlignment.Left,
            1 => TextAlignment.Right,
            _ => TextAlignment.Center,
        };
        this.text = text = text.Replace('\t', ' ');
        if (!markup || text.IndexOf('<') < 0)
            block.AddText(text, Styled(style, false, false));
        else
            AddMarked(text, style);
        block.Layout();
    }

    public float Width => block.MeasuredWidth;

    /// <summary>Every line is as high as the style says, also one with letters of another typeface.</summary>
    public float Height => Math.Max(1, block.Lines.Count) * style.Line;

    // Lines that do not begin at the left have their places in the whole width.
    public ShapedText Shaped =>
        shaped ??= new ShapedText(Build(), block.Alignment == TextAlignment.Left ? Width : Math.Max(Width, block.MaxWidth ?? 0), Height);

    SKTextBlob? Build()
    {
        using var builder = new SKTextBlobBuilder();
        var any = false;
        for (var i = 0; i < block.Lines.Count; i++)
        {
            var line = block.Lines[i];
            var down = i * style.Line + style.Baseline - line.YCoord - line.BaseLine;
            foreach (var run in line.Runs)
            {
                if (run.Glyphs.Length == 0 || run.RunKind == FontRunKind.TrailingWhitespace)
                    continue;
                var places = run.GlyphPositions.ToArray();
                for (var n = 0; n < places.Length; n++)
                    places[n].Y += down;
                builder.AddPositionedRun(run.Glyphs.AsSpan(), Typefaces.Instance.Font(run.Typeface, run.Style.FontSize), places);
                any = true;
            }
        }
        return any ? builder.Build() : null;
    }

    void AddMarked(string text, TextStyle style)
    {
        var (bold, italic) = (0, 0);
        var from = 0;
        while (from < text.Length)
        {
            var open = text.IndexOf('<', from);
            var close = open < 0 ? -1 : text.IndexOf('>', open);
            var tag = close < 0 ? "" : text[(open + 1)..close].ToLowerInvariant();
            if (tag is not ("b" or "/b" or "i" or "/i"))
            {
                // No markup of ours: it is text.
                var end = open < 0 ? text.Length : open + 1;
                block.AddText(text[from..end], Styled(style, bold > 0, italic > 0));
                from = end;
                continue;
            }
            if (open > from)
                block.AddText(text[from..open], Styled(style, bold > 0, italic > 0));
            switch (tag)
            {
                case "b":
                    bold++;
                    break;
                case "/b":
                    bold = Math.Max(0, bold - 1);
                    break;
                case "i":
                    italic++;
                    break;
                case "/i":
                    italic = Math.Max(0, italic - 1);
                    break;
            }
            from = close + 1;
        }
    }

    static Style Styled(TextStyle style, bool bold, bool italic)
    {
        if (styles.TryGetValue((style, bold, italic), out var known))
            return known;
        return styles[(style, bold, italic)] = new Style
        {
            FontFamily = "Inter",
            FontSize = style.Size,
            FontWeight = bold ? Math.Max(600, style.Weight) : style.Weight,
            FontItalic = italic,
            LetterSpacing = style.Spacing,
        };
    }
}
