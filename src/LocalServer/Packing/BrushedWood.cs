using SkiaSharp;

namespace LocalServer.Packing;

/// <summary>Brushes take the soft wood out from between the hard: what is dark in the picture of a wood lies deeper.</summary>
static class BrushedWood
{
    /// <summary>How steep the sides of the grain are on average.</summary>
    const float Slope = 0.24f;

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
        heights = Softened(heights, 1, width, 6);
        // Grooves are long: pores would make a rough plaster of them.
        heights = Softened(heights, width, heights.Length, 60);

        // Along the grain there is nothing to be felt.
        var slopes = new float[heights.Length];
        var squares = 0.0;
        for (var i = 0; i < slopes.Length; i++)
        {
            var (row, x) = (i / width * width, i % width);
            slopes[i] = heights[row + (x + width - 1) % width] - heights[row + (x + 1) % width];
            squares += slopes[i] * slopes[i];
        }
        var scale = Slope * 127 / (float)Math.Sqrt(Math.Max(squares / slopes.Length, 1e-3));
        var relief = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        for (var i = 0; i < slopes.Length; i++)
            relief.SetPixel(i % width, i / width, new SKColor((byte)Math.Clamp(128 + slopes[i] * scale, 0, 255), 128, 255));
        return relief;
    }

    /// <param name="step">From one place to the next in the direction that is blurred.</param>
    /// <param name="round">After so many places it begins anew.</param>
    static float[] Softened(float[] heights, int step, int round, int times)
    {
        for (; times > 0; times--)
        {
            var softened = new float[heights.Length];
            for (var i = 0; i < heights.Length; i++)
            {
                var (first, at) = (i / round * round, i % round);
                softened[i] = (heights[first + (at + round - step) % round] + 2 * heights[i] + heights[first + (at + step) % round]) / 4;
            }
            heights = softened;
        }
        return heights;
    }
}
