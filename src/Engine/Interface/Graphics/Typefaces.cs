/*
 * Loads typefaces from embedded resources and keeps them, and the fonts made from them, for reuse.
 * Creating Instance registers it as RichTextKit's fallback matcher, so it must be touched before
 * text that relies on that fallback is shaped. Styles resolve through Face, single characters
 * through MatchCharacter, which tests for glyphs with a cached Font.
 */
using SkiaSharp;
using Topten.RichTextKit;

namespace Engine;

/// <summary>
/// The interface's typeface, Inter, and Noto Sans Arabic for what it cannot write. The program brings both along: hardly any machine has
/// them. All other scripts are taken from the typefaces of the system.
/// </summary>
sealed class Typefaces : FontMapper, ICharacterMatcher
{
    public static readonly Typefaces Instance = new();

    /// <summary>
    /// Its lock guards both dictionaries.
    /// </summary>
    readonly Dictionary<(int Weight, bool Italic), SKTypeface> known = [];
    readonly Dictionary<(SKTypeface Face, float Size), SKFont> fonts = [];

    readonly Lazy<SKTypeface> arabic = new(() => Own("NotoSansArabic-Regular.ttf")),
        strongArabic = new(() => Own("NotoSansArabic-Bold.ttf"));

    Typefaces() => FontFallback.CharacterMatcher = this;

    /// <summary>
    /// The embedded Arabic face is tried first, bold from weight 600; the system is asked only if
    /// that lacks the glyph. Size 14 does not affect which glyphs exist.
    /// </summary>
    SKTypeface ICharacterMatcher.MatchCharacter(
        string familyName,
        int weight,
        int width,
        SKFontStyleSlant slant,
        string[] bcp47,
        int character
    ) =>
        (weight >= 600 ? strongArabic : arabic).Value is var own && Font(own, 14).ContainsGlyph(character)
            ? own
            : SKFontManager.Default.MatchCharacter(familyName, weight, width, slant, bcp47, character);

    public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) => Face(style.FontWeight, style.FontItalic);

    public SKTypeface Face(int weight, bool italic = false)
    {
        lock (known)
        {
            if (known.TryGetValue((weight, italic), out var face))
                return face;
            // Italic overrides weight: 400 and 700 italic load the same file under separate keys.
            // Upright 650 gives SemiBold.
            return known[(weight, italic)] = Own(
                $"Inter-{(italic ? "Italic" : weight switch { >= 700 => "Bold", >= 600 => "SemiBold", >= 500 => "Medium", _ => "Regular" })}.otf"
            );
        }
    }

    static SKTypeface Own(string name) => SKTypeface.FromStream(typeof(Typefaces).Assembly.GetManifestResourceStream(name)!);

    /// <summary>
    /// Callers share the cached font, so changing or disposing it would affect later users.
    /// </summary>
    public SKFont Font(SKTypeface face, float size)
    {
        lock (known)
        {
            if (fonts.TryGetValue((face, size), out var font))
                return font;
            return fonts[(face, size)] = new SKFont(face, size)
            {
                Edging = SKFontEdging.Antialias,
                Hinting = SKFontHinting.None,
                Subpixel = true,
            };
        }
    }
}
