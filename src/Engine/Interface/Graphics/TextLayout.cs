using SkiaSharp;
using Topten.RichTextKit;

namespace Engine;

/// <summary>Text that has been shaped and broken into lines. "&lt;b&gt;" and "&lt;i&gt;" mark what is bold and italic where markup is asked for.</summary>
sealed class TextLayout
{
    static readonly TextPaintOptions options = new() { Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None, SubpixelPositioning = true };
    static readonly Dictionary<(TextStyle, SKColor, bool Bold, bool Italic), Style> styles = [];

    readonly TextBlock block = new() { FontMapper = Typefaces.Instance, BaseDirection = TextDirection.Auto };

    public TextLayout(string text, TextStyle style, Colour colour, float? width, int? lines, Engine.TextAlign align, bool markup)
    {
        block.MaxWidth = width;
        block.MaxLines = lines;
        block.EllipsisEnabled = lines is not null;
        block.Alignment = align switch
        {
            Engine.TextAlign.Centre => TextAlignment.Center,
            Engine.TextAlign.End => TextAlignment.Right,
            Engine.TextAlign.Left => TextAlignment.Left,
            _ => TextAlignment.Auto
        };
        var skia = colour.ToSkia();
        if (!markup || text.IndexOf('<') < 0) block.AddText(text, Styled(style, skia, false, false));
        else AddMarked(text, style, skia);
        block.Layout();
    }

    public TextBlock Block => block;
    public float Width => block.MeasuredWidth;
    public float Height => block.MeasuredHeight;

    public void Draw(SKCanvas canvas, float x, float y) => block.Paint(canvas, new SKPoint(x, y), options);

    void AddMarked(string text, TextStyle style, SKColor colour)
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
                block.AddText(text[from..end], Styled(style, colour, bold > 0, italic > 0));
                from = end;
                continue;
            }
            if (open > from) block.AddText(text[from..open], Styled(style, colour, bold > 0, italic > 0));
            switch (tag)
            {
                case "b": bold++; break;
                case "/b": bold = Math.Max(0, bold - 1); break;
                case "i": italic++; break;
                case "/i": italic = Math.Max(0, italic - 1); break;
            }
            from = close + 1;
        }
    }

    static Style Styled(TextStyle style, SKColor colour, bool bold, bool italic)
    {
        if (styles.TryGetValue((style, colour, bold, italic), out var known)) return known;
        if (styles.Count > 500) styles.Clear();
        var face = Typefaces.Instance.TypefaceFromStyle(new Style { FontFamily = "Inter", FontWeight = style.Weight }, false);
        using var font = new SKFont(face, style.Size);
        var made = new Style
        {
            FontFamily = "Inter",
            FontSize = style.Size,
            FontWeight = bold ? Math.Max(600, style.Weight) : style.Weight,
            FontItalic = italic,
            TextColor = colour,
            LetterSpacing = style.Spacing,
            LineHeight = style.Line / (font.Metrics.Descent - font.Metrics.Ascent + font.Metrics.Leading)
        };
        return styles[(style, colour, bold, italic)] = made;
    }
}
