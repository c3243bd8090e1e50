using Engine;

namespace Venmora.Catalog;

/// <summary>
/// What shiny products mirror on the stage: the soft lights of a photographer's studio, all around. In an even light gloss would look like
/// matt.
/// </summary>
static class StudioLights
{
    const int Width = 1024,
        Height = 512;

    /// <summary>A lamp is many times as bright as the room around it; a picture alone cannot tell.</summary>
    public const float Strength = 8;

    /// <summary>Shares of green and blue, as lamps at home have them: beside a warm ground, steel in a white light looks blue.</summary>
    const float Green = 0.985f,
        Blue = 0.92f;

    /// <summary>How far the lights lean.</summary>
    const float Slant = 0.12f;

    /// <summary>
    /// Those that are mirrored from the usual side leave the middle free, where one looks for the colour. Where each light begins and ends,
    /// as shares of the whole turn and of the height from below.
    /// </summary>
    static readonly (float Left, float Right, float Low, float High)[] lights =
    [
        (0.075f, 0.081f, 0.2f, 0.9f),
        (0.0835f, 0.0855f, 0.2f, 0.9f),
        (0.1f, 0.14f, 0.2f, 0.9f),
        (0.4f, 0.46f, 0.3f, 0.9f),
        (0.55f, 0.62f, 0.2f, 0.9f),
        (0.8f, 0.86f, 0.3f, 0.9f),
        (0.915f, 0.935f, 0.2f, 0.9f),
    ];

    public static Texture Make()
    {
        var pixels = new byte[Width * Height * 4];
        for (var y = 0; y < Height; y++)
        {
            var height = 1 - (y + 0.5f) / Height;
            var row = pixels.AsSpan(y * Width * 4, Width * 4);
            var (dark, lean) = (60 + 30 * height, Slant * (height - 0.5f));
            row.Fill((byte)dark);
            foreach (var light in lights)
                for (var x = (int)((light.Left + lean) * Width); x <= (int)((light.Right + lean) * Width); x++)
                    row.Slice(x * 4, 3)
                        .Fill(
                            (byte)
                                float.Lerp(
                                    dark,
                                    255,
                                    Inside((x + 0.5f) / Width - lean, light.Left, light.Right) * Inside(height, light.Low, light.High)
                                )
                        );
            for (var x = 0; x < row.Length; x += 4)
                (row[x + 1], row[x + 2], row[x + 3]) = ((byte)(row[x + 1] * Green), (byte)(row[x + 2] * Blue), 255);
        }
        return new Texture(Width, Height, pixels, "studio");
    }

    /// <summary>1 within the limits, with soft edges.</summary>
    static float Inside(float value, float from, float to)
    {
        const float soft = 0.001f;
        return Math.Clamp((value - from) / soft, 0, 1) * Math.Clamp((to - value) / soft, 0, 1);
    }
}
