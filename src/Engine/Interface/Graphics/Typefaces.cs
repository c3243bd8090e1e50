using SkiaSharp;
using Topten.RichTextKit;

namespace Engine;

/// <summary>The interface's typeface, Inter, or DejaVu Sans on machines that lack it. What neither can write is taken from the typefaces of the system.</summary>
sealed class Typefaces : FontMapper
{
    public static readonly Typefaces Instance = new();

    readonly Dictionary<(int Weight, bool Italic), SKTypeface> known = [];
    readonly Dictionary<(SKTypeface Face, float Size), SKFont> fonts = [];

    public static bool HasInter { get; } = SKFontManager.Default.FontFamilies.Contains("Inter");

    public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) => Face(style.FontWeight, style.FontItalic);

    public SKTypeface Face(int weight, bool italic = false)
    {
        // DejaVu Sans has two weights.
        if (!HasInter) weight = weight >= 600 ? 700 : 400;
        lock (known)
        {
            if (known.TryGetValue((weight, italic), out var face)) return face;
            var slant = italic ? SKFontStyleSlant.Italic : SKFontStyleSlant.Upright;
            return known[(weight, italic)] = SKTypeface.FromFamilyName(HasInter ? "Inter" : "DejaVu Sans", weight, 5, slant);
        }
    }

    public SKFont Font(SKTypeface face, float size)
    {
        lock (known)
        {
            if (fonts.TryGetValue((face, size), out var font)) return font;
            return fonts[(face, size)] = new SKFont(face, size) { Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None, Subpixel = true };
        }
    }
}
