using System.Text;
using SkiaSharp;
using Topten.RichTextKit;

namespace LocalServer.Documents;

/// <summary>A line of text in the order in which it is read, whatever its scripts are. Each letter is in a typeface that has it.</summary>
sealed class TextRow
{
    const int Strong = 600;

    sealed class Typefaces : FontMapper
    {
        public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) =>
            style.FontFamily == nameof(Ink.Arabic) ? Ink.Arabic : Ink.Usual(strong: style.FontWeight == Strong);
    }

    static readonly Typefaces typefaces = new();

    readonly TextBlock block = new()
    {
        FontMapper = typefaces,
        BaseDirection = TextDirection.Auto,
        Alignment = TextAlignment.Left,
    };

    public TextRow(string text, float size, bool strong)
    {
        using SKFont usual = new(Ink.Usual(strong)),
            arabic = new(Ink.Arabic);
        var (part, family) = (new StringBuilder(), "");
        foreach (var letter in text.EnumerateRunes())
        {
            var own = !usual.ContainsGlyph(letter.Value) && arabic.ContainsGlyph(letter.Value) ? nameof(Ink.Arabic) : "";
            if (own != family)
                Add();
            family = own;
            // A line break would begin another row.
            part.Append(Rune.IsWhiteSpace(letter) ? " " : $"{letter}");
        }
        Add();
        block.Layout();

        void Add()
        {
            var style = new Style
            {
                FontFamily = family,
                FontSize = size,
                FontWeight = strong ? Strong : 400,
            };
            if (part.Length > 0)
                block.AddText($"{part}", style);
            part.Clear();
        }
    }

    public float Width => block.MeasuredWidth;

    public IEnumerable<GlyphRun> Runs =>
        from line in block.Lines
        from run in line.Runs
        where run.Glyphs.Length > 0
        let letters = Array.ConvertAll(run.CodePoints.ToArray(), code => new Rune(code))
        select new GlyphRun(
            string.Concat(letters),
            run.Typeface,
            run.Glyphs.ToArray(),
            [.. run.GlyphPositions.ToArray().Select(place => new SKPoint(place.X, place.Y - line.YCoord - line.BaseLine))],
            [.. run.Clusters.ToArray().Select(letter => (uint)letters.Take(letter - run.Start).Sum(before => before.Utf8SequenceLength))]
        );
}

/// <param name="Clusters">For each glyph the byte of the text at which its letter begins.</param>
sealed record GlyphRun(string Text, SKTypeface Typeface, ushort[] Glyphs, SKPoint[] Places, uint[] Clusters);
