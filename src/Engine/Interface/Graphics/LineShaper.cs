/*
 * Turns a line of text into a positioned run of glyphs with HarfBuzz, or returns null so that the
 * caller can lay it out another way. Shape checks the characters, then shapes them with a font
 * kept per weight and writes the result into two shared arrays. Cut shortens what is in those
 * arrays, and Build makes the drawable text from them. Both therefore run only while Shape holds
 * the lock.
 */
using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Engine;

/// <summary>
/// Shapes single lines of plain text, which most of the interface consists of, many times as fast as <see cref="TextLayout"/> can.
/// Where a line needs more, as other scripts do, it returns nothing.
/// </summary>
static class LineShaper
{
    /// <summary>
    /// Guards the faces, the buffer and both arrays, which every call uses again.
    /// </summary>
    static readonly Lock gate = new();
    static readonly Dictionary<int, Face> faces = [];
    static readonly HarfBuzzSharp.Buffer buffer = new();
    static readonly Feature[] plain = [],
        equalDigits = [new(Tag.Parse("tnum"), 1)];
    static ushort[] glyphs = new ushort[64];
    static float[] places = new float[64];

    sealed class Face
    {
        public readonly SKTypeface Typeface;
        public readonly HarfBuzzSharp.Font Shaper;
        /// <summary>
        /// Turns font units into shares of the text size: with 1000 units to the em, an advance of
        /// 500 at size 14 is 7 pixels.
        /// </summary>
        public readonly float Unit;
        public readonly ushort Ellipsis,
            Blank;

        public Face(int weight)
        {
            Typeface = Typefaces.Instance.Face(weight);
            using var blob = Typeface.OpenStream(out var index).ToHarfBuzzBlob();
            using var face = new HarfBuzzSharp.Face(blob, index) { UnitsPerEm = Typeface.UnitsPerEm };
            Shaper = new HarfBuzzSharp.Font(face);
            // With this scale HarfBuzz answers in font units, so one face per weight serves all
            // text sizes.
            Shaper.SetScale(Typeface.UnitsPerEm, Typeface.UnitsPerEm);
            Shaper.SetFunctionsOpenType();
            Unit = 1f / Typeface.UnitsPerEm;
            var font = Typefaces.Instance.Font(Typeface, 14);
            (Ellipsis, Blank) = (font.GetGlyph('…'), font.GetGlyph(' '));
        }
    }

    /// <summary>Opening the typefaces takes long, and nothing hinders that it happens beside the start of the program.</summary>
    internal static void Prepare()
    {
        // The results are dropped; what stays is the face that Shape keeps for each weight.
        foreach (var weight in (int[])[400, 500, 600])
            Shape("Venmora", new TextStyle(14, 20, weight));
    }

    /// <param name="width">The room there is; a longer line is cut and ends with "…".</param>
    public static ShapedText? Shape(string text, TextStyle style, float width = float.PositiveInfinity)
    {
        if (!IsPlain(text))
            return null;
        lock (gate)
        {
            if (!faces.TryGetValue(style.Weight, out var face))
                faces[style.Weight] = face = new Face(style.Weight);
            buffer.ClearContents();
            buffer.AddUtf16(text);
            buffer.Direction = Direction.LeftToRight;
            // Fills in only what is still unset, so the direction has to be given before.
            buffer.GuessSegmentProperties();
            face.Shaper.Shape(buffer, style.EqualDigits ? equalDigits : plain);
            var found = buffer.GetGlyphInfoSpan();
            var steps = buffer.GetGlyphPositionSpan();
            // One entry more than there are glyphs is needed, for the end of the line: 64 glyphs
            // already make arrays of 64 grow to 128.
            if (glyphs.Length <= found.Length)
                (glyphs, places) = (new ushort[found.Length * 2], new float[found.Length * 2]);
            var x = 0f;
            var unit = face.Unit * style.Size;
            for (var i = 0; i < found.Length; i++)
            {
                // After shaping, this holds a glyph's number, and 0 means that the typeface lacks
                // the character. The whole line is then given up.
                if (found[i].Codepoint == 0)
                    return null;
                glyphs[i] = (ushort)found[i].Codepoint;
                places[i] = x + steps[i].XOffset * unit;
                x += steps[i].XAdvance * unit + style.Spacing;
            }
            // With the end stored too, places[count] tells where the line stops if only its first
            // count glyphs are kept; Cut relies on it.
            places[found.Length] = x;
            var count = found.Length;
            if (x > width + 0.5f && face.Ellipsis != 0)
                (count, x) = Cut(face, style, found, width, count);
            return new ShapedText(Build(face, style, count), x, style.Line);
        }
    }

    /// <summary>
    /// With places 0, 10, 20, 30, dots 8 wide and room for 25, three glyphs would need 38 and two
    /// 28, but one needs 18: the dots go to 10 and the width is 18. If nothing fits, the dots stand
    /// alone, even where they are wider than the room.
    /// </summary>
    static (int Count, float Width) Cut(Face face, TextStyle style, ReadOnlySpan<GlyphInfo> found, float width, int count)
    {
        var dots = Typefaces.Instance.Font(face.Typeface, style.Size).MeasureText([face.Ellipsis]);
        // Marks belong to the letter before them, and no blank stands before the dots.
        while (
            count > 0
            && (
                places[count] + dots > width
                || count < found.Length && found[count].Cluster == found[count - 1].Cluster
                || glyphs[count - 1] == face.Blank
            )
        )
            count--;
        var x = places[count];
        (glyphs[count], places[count]) = (face.Ellipsis, x);
        return (count + 1, x + dots);
    }

    static SKTextBlob? Build(Face face, TextStyle style, int count)
    {
        if (count == 0)
            return null;
        using var builder = new SKTextBlobBuilder();
        builder.AddHorizontalRun(
            glyphs.AsSpan(0, count),
            Typefaces.Instance.Font(face.Typeface, style.Size),
            places.AsSpan(0, count),
            style.Baseline
        );
        return builder.Build();
    }

    /// <summary>
    /// Control characters, line breaks among them, refuse the line, and so do surrogates, which lie
    /// above the last range. An empty text passes and gives a result of width 0 without a blob.
    /// </summary>
    static bool IsPlain(string text)
    {
        foreach (var letter in text)
            if (
                letter
                is < ' '
                    or (> '\u052F' and < '\u1E00')
                    or (> '\u200A' and < '\u2010')
                    or (>= '\u2028' and < '\u202F')
                    or (> '\u205E' and < '\u20A0')
                    or > '\u25FF'
            )
                return false;
        return true;
    }
}
