using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Venmora.Products;

namespace Venmora.Designer;

/// <summary>
/// A material whose pictures lie on the surface turned by quarters. Made beside the main loop: large pictures take their time.
/// </summary>
static class TurnedMaterial
{
    public static Material Of(Material material, int quarters)
    {
        var turned = material.Copy();
        foreach (var (name, slot) in material.Textures)
        {
            if (slot.Texture is not { } picture || name == "_Cubemap")
                continue;
            var sideways = quarters % 2 != 0;
            turned.Set(
                name,
                slot with
                {
                    Texture = Turn(picture, quarters, isRelief: name == "_NormalMap"),
                    Scale = sideways ? new Vector2(slot.Scale.Y, slot.Scale.X) : slot.Scale,
                    Offset = sideways ? new Vector2(slot.Offset.Y, slot.Offset.X) : slot.Offset,
                }
            );
        }
        return turned;
    }

    static Texture Turn(Texture picture, int quarters, bool isRelief)
    {
        // The packed one stays packed.
        var source = picture.FileBytes is { } file ? Texture.FromFile(file) : picture;
        var (pixels, width, height) = (MemoryMarshal.Cast<byte, uint>(source.Pixels).ToArray(), source.Width, source.Height);
        for (var i = 0; i < quarters; i++)
        {
            pixels = MaterialConvertion.rotateTextureGrid(pixels, width, height);
            (width, height) = (height, width);
            if (isRelief)
                TurnSlopes(pixels);
        }
        return new Texture(width, height, MemoryMarshal.AsBytes<uint>(pixels).ToArray(), picture.Name);
    }

    /// <summary>
    /// Red says how a place leans to the right, green how it leans up. Rows count from above here, so the picture turns to the right.
    /// </summary>
    static void TurnSlopes(uint[] pixels)
    {
        for (var i = 0; i < pixels.Length; i++)
        {
            var (right, up) = (pixels[i] & 255, pixels[i] >> 8 & 255);
            pixels[i] = pixels[i] & 0xFFFF0000 | up | 255 - right << 8;
        }
    }
}
