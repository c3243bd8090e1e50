using Engine;

namespace Venmora.Catalog;

/// <summary>What shiny products mirror on the stage: the soft lights of a photographer's studio, all around. In an even light gloss would look like matt.</summary>
static class StudioLights
{
    const int Width = 256, Height = 128;

    /// <summary>A lamp is many times as bright as the room around it; a picture alone cannot tell.</summary>
    public const float Strength = 3;

    /// <summary>How far the lights lean.</summary>
    const float Slant = 0.12f;

    /// <summary>Where each light begins and ends, as shares of the whole turn and of the height from below.</summary>
    static readonly (float Left, float Right, float Low, float High)[] lights = [(0.056f, 0.069f, 0.2f, 0.9f), (0.1f, 0.14f, 0.2f, 0.9f), (0.3f, 0.36f, 0.3f, 0.9f), (0.55f, 0.62f, 0.2f, 0.9f), (0.8f, 0.86f, 0.3f, 0.9f)];

    public static Texture Make()
    {
        var pixels = new byte[Width * Height * 4];
        for (var y = 0; y < Height; y++)
            for (var x = 0; x < Width; x++)
            {
                var height = 1 - (y + 0.5f) / Height;
                var turn = (x + 0.5f) / Width - Slant * (height - 0.5f);
                var bright = 0f;
                foreach (var light in lights) bright = Math.Max(bright, Inside(turn, light.Left, light.Right) * Inside(height, light.Low, light.High));
                var grey = (byte)float.Lerp(60 + 30 * height, 255, bright);
                (pixels[(y * Width + x) * 4], pixels[(y * Width + x) * 4 + 1], pixels[(y * Width + x) * 4 + 2], pixels[(y * Width + x) * 4 + 3]) = (grey, grey, grey, 255);
            }
        return new Texture(Width, Height, pixels, "studio");
    }

    /// <summary>1 within the limits, with soft edges.</summary>
    static float Inside(float value, float from, float to)
    {
        const float soft = 0.004f;
        return Math.Clamp((value - from) / soft, 0, 1) * Math.Clamp((to - value) / soft, 0, 1);
    }
}
