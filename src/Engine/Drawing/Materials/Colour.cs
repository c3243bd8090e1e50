using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Red, green, blue and opacity, each from 0 to 1 as they are shown (sRGB). Parts above 1 are kept and drawn as full.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct Colour(float R, float G, float B, float A = 1)
{
    public static readonly Colour White = new(1, 1, 1);
    public static readonly Colour Black = new(0, 0, 0);
    public static readonly Colour Clear = new(0, 0, 0, 0);

    /// <summary>From 0xRRGGBB.</summary>
    public static Colour Hex(uint rgb, float opacity = 1) =>
        new((rgb >> 16 & 255) / 255f, (rgb >> 8 & 255) / 255f, (rgb & 255) / 255f, opacity);

    public Colour WithOpacity(float opacity) => this with { A = opacity };

    public static Colour Blend(Colour from, Colour to, float share) =>
        new(
            from.R + (to.R - from.R) * share,
            from.G + (to.G - from.G) * share,
            from.B + (to.B - from.B) * share,
            from.A + (to.A - from.A) * share
        );

    public static Colour operator *(Colour a, Colour b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    internal SkiaSharp.SKColor ToSkia() => new(Byte(R), Byte(G), Byte(B), Byte(A));

    static byte Byte(float part) => (byte)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
}
