using System.Numerics;
using SkiaSharp;
using Topten.RichTextKit;

namespace Engine;

/// <summary>Which point of a text stands at its object's place.</summary>
public enum TextAnchor
{
    UpperLeft,
    UpperCentre,
    UpperRight,
    MiddleLeft,
    Centre,
    MiddleRight,
    LowerLeft,
    LowerCentre,
    LowerRight,
}

/// <summary>Text that stands in the room, readable from the side its object's forward direction points away from.</summary>
public sealed class WorldText : DrawnComponent
{
    // The letters are drawn once at this size; the font size only stretches the picture.
    const float PictureSize = 64;

    string text = "";
    string font = "Inter";
    float fontSize = 14;
    float characterSize = 1;
    Colour colour = Colour.Black;
    TextAnchor anchor = TextAnchor.Centre;
    Texture? picture;

    public string Text
    {
        get => text;
        set
        {
            if (text != value)
                picture = null;
            Change(ref text, value);
        }
    }

    public string Font
    {
        get => font;
        set
        {
            if (font != value)
                picture = null;
            Change(ref font, value);
        }
    }

    /// <summary>Together with <see cref="CharacterSize"/> the size of the letters in hundredths of the object's units.</summary>
    public float FontSize
    {
        get => fontSize;
        set => Change(ref fontSize, value);
    }
    public float CharacterSize
    {
        get => characterSize;
        set => Change(ref characterSize, value);
    }
    public Colour Colour
    {
        get => colour;
        set => Change(ref colour, value);
    }
    public TextAnchor Anchor
    {
        get => anchor;
        set => Change(ref anchor, value);
    }

    /// <summary>Width and height in the object's units.</summary>
    public Vector2 Size =>
        Picture is { } drawn ? new Vector2(drawn.Width, drawn.Height) * (fontSize * characterSize / 100 / PictureSize) : Vector2.Zero;

    /// <summary>The lower left corner in the object's units.</summary>
    internal Vector2 Corner
    {
        get
        {
            var (column, row) = ((int)anchor % 3, (int)anchor / 3);
            return -Size * new Vector2(column / 2f, 1 - row / 2f);
        }
    }

    /// <summary>White letters on nothing.</summary>
    internal Texture? Picture => picture ??= text.Length == 0 ? null : DrawLetters();

    Texture DrawLetters()
    {
        var block = new TextBlock { Alignment = TextAlignment.Center, FontMapper = Typefaces.Instance };
        block.AddText(
            text,
            new Style
            {
                FontFamily = font,
                FontSize = PictureSize,
                FontWeight = 600,
                TextColor = SKColors.White,
            }
        );
        var info = new SKImageInfo(
            (int)MathF.Ceiling(block.MeasuredWidth) + 4,
            (int)MathF.Ceiling(block.MeasuredHeight) + 4,
            SKColorType.Rgba8888,
            SKAlphaType.Unpremul
        );
        using var surface = SKSurface.Create(info.WithAlphaType(SKAlphaType.Premul));
        surface.Canvas.Clear(SKColors.Transparent);
        block.MaxWidth = block.MeasuredWidth;
        block.Paint(surface.Canvas, new SKPoint(2, 2), new TextPaintOptions { Edging = SKFontEdging.Antialias });
        var pixels = new byte[info.BytesSize];
        using var image = surface.Snapshot();
        unsafe
        {
            fixed (byte* to = pixels)
                image.ReadPixels(info, (nint)to, info.RowBytes, 0, 0);
        }
        return new Texture(info.Width, info.Height, pixels, text);
    }
}
