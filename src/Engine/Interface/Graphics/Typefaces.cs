using SkiaSharp;
using Topten.RichTextKit;

namespace Engine;

/// <summary>The interface's typeface, Inter, or DejaVu Sans on machines that lack it. What neither can write is taken from the typefaces of the system.</summary>
sealed class Typefaces : FontMapper
{
    public static readonly Typefaces Instance = new();

    readonly Dictionary<(int Weight, bool Italic), SKTypeface> known = [];

    public static bool HasInter { get; } = SKFontManager.Default.FontFamilies.Contains("Inter");

    public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants)
    {
        // DejaVu Sans has two weights.
        var weight = HasInter ? style.FontWeight : style.FontWeight >= 600 ? 700 : 400;
        var key = (weight, style.FontItalic);
        lock (known)
        {
            if (known.TryGetValue(key, out var face)) return face;
            var slant = style.FontItalic ? SKFontStyleSlant.Italic : SKFontStyleSlant.Upright;
            return known[key] = SKTypeface.FromFamilyName(HasInter ? "Inter" : "DejaVu Sans", weight, 5, slant);
        }
    }
}
