using SkiaSharp;

namespace LocalServer.Packing;

/// <summary>Brushes take the soft wood out from between the hard: what is dark in the picture of a wood lies deeper.</summary>
static class BrushedWood
{
    /// <summary>How steep the sides of the grain are on average.</summary>
    const float Slope = 0.28f;

    /// <summary>The slopes in the colours of a normal picture, which repeats like the wood's own.</summary>
    public static SKBitmap Relief(SKBitmap wood)
    {
        var (width, height) = (wood.Width, wood.Height);
        var heights = new float[width * height];
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
            {
                var colour = wood.GetPixel(x, y);
                heights[y * width + x] = colour.Red + colour.Green + colour.Blue;
            }
        // Finer grain would be lost in smaller versions of the picture, and with it all that is seen from across a room.
        heights = Softened(heights, width, 6);
        float At(int x, int y) => heights[(y + height) % height * width + (x + width) % width];

        var slopes = new (float Across, float Along)[heights.Length];
        var squares = 0.0;
        for (var i = 0; i < slopes.Length; i++)
        {
            var (x, y) = (i % width, i / width);
            slopes[i] = (At(x - 1, y) - At(x + 1, y), At(x, y + 1) - At(x, y - 1));
            squares += slopes[i].Across * slopes[i].Across;
        }
        var scale = Slope * 127 / (float)Math.Sqrt(Math.Max(squares / slopes.Length, 1e-3));
        var relief = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        static byte Shown(float slope) => (byte)Math.Clamp(128 + slope, 0, 255);
        for (var i = 0; i < slopes.Length; i++)
            relief.SetPixel(i % width, i / width, new SKColor(Shown(slopes[i].Across * scale), Shown(slopes[i].Along * scale), 255));
        return relief;
    }

    /// <summary>Blurs across the grain.</summary>
    static float[] Softened(float[] heights, int width, int rounds)
    {
        for (; rounds > 0; rounds--)
        {
            var softened = new float[heights.Length];
            for (var i = 0; i < heights.Length; i++)
            {
                var (row, x) = (i / width * width, i % width);
                softened[i] = (heights[row + (x + width - 1) % width] + 2 * heights[i] + heights[row + (x + 1) % width]) / 4;
            }
            heights = softened;
        }
        return heights;
    }
}
