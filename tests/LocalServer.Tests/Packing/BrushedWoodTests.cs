/*
 * Paints a dark stripe on light wood and checks that the relief made from it slopes at both edges
 * and is flat elsewhere.
 */
using LocalServer.Packing;
using SkiaSharp;

namespace LocalServer.Tests.Packing;

public sealed class BrushedWoodTests
{
    [Fact]
    public void Dark_grain_is_a_groove_that_can_be_seen()
    {
        const int size = 64,
            groove = 32;
        using var wood = new SKBitmap(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Opaque));
        wood.Erase(new SKColor(0xC0, 0xA2, 0x7B));
        for (var y = 0; y < size; y++)
        for (var x = groove - 2; x <= groove + 2; x++)
            wood.SetPixel(x, y, new SKColor(0x90, 0x72, 0x50));
        using var relief = BrushedWood.Relief(wood);
        // A red value of 128 is level, so the result is signed: the stripe covers columns 30 to
        // 34, and 29 and 35 must slope opposite ways.
        int Slope(int x) => relief.GetPixel(x, size / 2).Red - 128;
        // Its sides face each other.
        Assert.InRange(Slope(groove - 3), 20, 127);
        Assert.InRange(Slope(groove + 3), -128, -20);
        Assert.InRange(Slope(4), -2, 2);
    }
}
