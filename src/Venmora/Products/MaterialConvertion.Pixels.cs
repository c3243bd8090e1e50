using System.Runtime.InteropServices;
using Engine;

namespace Venmora.Products;

// Turned pictures. Pixels are counted from the lower left; what lies outside a picture is clear.
public static partial class MaterialConvertion
{
    static uint[] PixelsOf(Texture picture)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(picture.Pixels).ToArray();
        TurnOver(pixels, picture.Width);
        return pixels;
    }

    static Texture PictureOf(uint[] pixels, int width, int height, string name)
    {
        var rows = pixels.ToArray();
        TurnOver(rows, width);
        return new Texture(width, height, MemoryMarshal.AsBytes<uint>(rows).ToArray(), name);
    }

    static void TurnOver(uint[] pixels, int width)
    {
        Array.Reverse(pixels);
        for (var row = 0; row < pixels.Length; row += width)
            Array.Reverse(pixels, row, width);
    }

    /// <summary>Turned about its middle; the size stays, corners are cut off.</summary>
    public static Texture RotateImage(Texture picture, float degrees) =>
        PictureOf(rotateSquare(PixelsOf(picture), degrees * (Math.PI / 180), picture), picture.Width, picture.Height, picture.Name);

    public static uint[] rotateSquare(uint[] pixels, double radians, Texture picture)
    {
        var (width, height) = (picture.Width, picture.Height);
        var (middleX, middleY) = (width / 2, height / 2);
        var (sin, cos) = Math.SinCos(radians);
        var turned = new uint[pixels.Length];
        for (var y = 0; y < height; y++)
        for (var x = 0; x < width; x++)
        {
            var fromY = (int)(cos * (y - middleY) - sin * (x - middleX) + middleY);
            var fromX = (int)(sin * (y - middleY) + cos * (x - middleX) + middleX);
            if (fromX >= 0 && fromX < width && fromY >= 0 && fromY < height)
                turned[x + y * width] = pixels[fromX + fromY * width];
        }
        return turned;
    }

    /// <summary>A quarter turn of pixels in rows: they become as wide as they were high.</summary>
    public static uint[] rotateTextureGrid(uint[] pixels, int width, int height)
    {
        var turned = new uint[width * height];
        for (var row = 0; row < height; row++)
        for (var column = 0; column < width; column++)
            turned[height - 1 - row + column * height] = pixels[row * width + column];
        return turned;
    }

    /// <summary>A quarter turn: the picture becomes as wide as it was high.</summary>
    public static Texture rotate(Texture picture)
    {
        var (pixels, width, height) = (PixelsOf(picture), picture.Width, picture.Height);
        var turned = new uint[pixels.Length];
        for (var i = 0; i < width; i++)
        for (var j = 0; j < height; j++)
            turned[j + i * height] = pixels[width - 1 - i + j * width];
        return PictureOf(turned, height, width, picture.Name);
    }
}
