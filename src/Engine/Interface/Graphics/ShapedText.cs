using SkiaSharp;

namespace Engine;

/// <summary>Text as glyphs in their places, ready to be drawn in any colour.</summary>
sealed class ShapedText(SKTextBlob? glyphs, float width, float height)
{
    static int lastId;

    /// <summary>Tells texts apart when the interface looks for what has changed.</summary>
    public readonly int Id = Interlocked.Increment(ref lastId);

    public float Width => width;
    public float Height => height;

    /// <summary>How far letters may stand out of their lines, as the dots below large Arabic ones do.</summary>
    public float Reach => Math.Clamp(height / 4, 4, 16);

    public SKTextBlob? Glyphs => glyphs;

    /// <summary>The text as it was drawn last; <see cref="TextPictures"/> looks after it.</summary>
    public SKImage? Picture;
    public (SKColor Colour, float Scale) PictureOf;
    public long PictureUsed;
}
