using Engine;

namespace Venmora.Products;

/// <summary>Remembers what has been applied to a surface: to a part of a product, a wall or the floor. Saving and undo read it.</summary>
public sealed class MaterialChanged : Component
{
    /// <summary>The texture's code or address, or "WallTexture" for a picture; absent when only the colour was changed.</summary>
    public string? materialURL { get; set; }

    public string? normalMapName { get; set; }

    /// <summary>Something has been applied.</summary>
    public bool Changed { get; set; }

    /// <summary>The colour painted on the surface, each part from 0 to 255 as text; all three are there or none.</summary>
    public string? colorStringRed { get; set; }
    public string? colorStringGreen { get; set; }
    public string? colorStringBlue { get; set; }

    /// <summary>The file of a picture on a wall.</summary>
    public byte[]? WallImageCode { get; set; }

    /// <summary>A wall that takes another one's place goes on with its look.</summary>
    public void TakeFrom(MaterialChanged other)
    {
        (materialURL, normalMapName, WallImageCode) = (other.materialURL, other.normalMapName, other.WallImageCode);
        (colorStringRed, colorStringGreen, colorStringBlue) = (other.colorStringRed, other.colorStringGreen, other.colorStringBlue);
    }
}
