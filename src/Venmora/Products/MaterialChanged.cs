using System.Globalization;
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Catalog;

namespace Venmora.Products;

/// <summary>
/// Remembers what has been applied to a surface: to a part of a product, a wall or the floor. A saved design is put back from it, so it
/// holds all that a surface knows beyond its package.
/// </summary>
public sealed class MaterialChanged : Component
{
    /// <summary>The texture's code or address, or "WallTexture" for a picture; absent when only the colour was changed.</summary>
    public string? materialURL { get; set; }

    /// <summary>The code of the texture's finish.</summary>
    public string? normalMapName { get; set; }

    /// <summary>The texture that the surface came with.</summary>
    public string? CameWith { get; private set; }

    /// <summary>A surface's record, made before anything is applied to it.</summary>
    public static MaterialChanged Of(SceneObject surface) =>
        surface.Get<MaterialChanged>()
        ?? surface.Add(
            new MaterialChanged { CameWith = surface.Get<MeshRenderer>()?.SharedMaterials.FirstOrDefault()?.Name.Split(' ')[0] }
        );

    /// <summary>The library's texture that was put on the surface; absent for the one that it came with.</summary>
    public Node? PutOn =>
        Changed
        && materialURL is not null
        && !IsFromPackage(materialURL)
        && Repository.CurrentOrNone?.VenmoraTextureLibraryTree.findTextureNodeURL(materialURL)?.Node is { } texture
        && !IsFromPackage(texture.ObjectURL)
            ? texture
            : null;

    bool IsFromPackage(string? texture) => CameWith is not null && VenmoraTreeNode.IsSame(CameWith, texture);

    /// <summary>Something has been applied.</summary>
    public bool Changed { get; set; }

    /// <summary>What was applied is still on its way, and not seen yet.</summary>
    public bool Awaited { get; set; }

    /// <summary>
    /// The texture and colour with which a part was saved, until it shows them. Meanwhile they go out again as they came in.
    /// </summary>
    public string? Stored { get; set; }

    /// <summary>The colour painted on the surface, each part from 0 to 255 as text; all three are there or none.</summary>
    public string? colorStringRed { get; set; }
    public string? colorStringGreen { get; set; }
    public string? colorStringBlue { get; set; }

    /// <summary>The file of a picture on a wall.</summary>
    public byte[]? WallImageCode { get; set; }

    /// <summary>Where that file is kept: on this device, or on the backend.</summary>
    public string? WallImagePath { get; set; }

    /// <summary>
    /// How often the texture is repeated where its true size would show it once, and by which share of itself it is shifted.
    /// </summary>
    public float Tiling { get; set; } = 1;
    public Vector2 Offset { get; set; }

    /// <summary>By how many quarters the texture is turned, from 0 to 3.</summary>
    public int QuarterTurns { get; set; }

    /// <summary>It was applied while the surface showed a photo of the room: it is seen in that photo.</summary>
    public bool BeforePhoto { get; set; }

    /// <summary>The colour texts as a colour.</summary>
    public Colour? Paint
    {
        get =>
            byte.TryParse(colorStringRed, CultureInfo.InvariantCulture, out var red)
            && byte.TryParse(colorStringGreen, CultureInfo.InvariantCulture, out var green)
            && byte.TryParse(colorStringBlue, CultureInfo.InvariantCulture, out var blue)
                ? new Colour(red / 255f, green / 255f, blue / 255f)
                : null;
        set
        {
            string? Text(float? part) =>
                part is { } share ? ((int)MathF.Round(Math.Clamp(share, 0, 1) * 255)).ToString(CultureInfo.InvariantCulture) : null;
            (colorStringRed, colorStringGreen, colorStringBlue) = (Text(value?.R), Text(value?.G), Text(value?.B));
        }
    }

    /// <summary>Takes over all of another record.</summary>
    public void TakeFrom(MaterialChanged other)
    {
        (materialURL, normalMapName, Changed) = (other.materialURL, other.normalMapName, other.Changed);
        (colorStringRed, colorStringGreen, colorStringBlue) = (other.colorStringRed, other.colorStringGreen, other.colorStringBlue);
        (WallImageCode, WallImagePath, BeforePhoto) = (other.WallImageCode, other.WallImagePath, other.BeforePhoto);
        (Tiling, Offset, QuarterTurns) = (other.Tiling, other.Offset, other.QuarterTurns);
        (Awaited, Stored) = (other.Awaited, other.Stored);
    }

    /// <summary>Whether the same has been applied.</summary>
    public bool IsLike(MaterialChanged other) =>
        (materialURL, normalMapName, Changed) == (other.materialURL, other.normalMapName, other.Changed)
        && (colorStringRed, colorStringGreen, colorStringBlue) == (other.colorStringRed, other.colorStringGreen, other.colorStringBlue)
        && (WallImageCode, WallImagePath, BeforePhoto) == (other.WallImageCode, other.WallImagePath, other.BeforePhoto)
        && (Tiling, Offset, QuarterTurns) == (other.Tiling, other.Offset, other.QuarterTurns);

    /// <summary>A texture takes the place of everything that was applied.</summary>
    public void TakeTexture(string code, string? finish, float tiling, Vector2 offset, bool beforePhoto) =>
        TakeFrom(
            new MaterialChanged
            {
                materialURL = code,
                normalMapName = finish,
                Changed = true,
                Tiling = tiling,
                Offset = offset,
                BeforePhoto = beforePhoto,
            }
        );
}
