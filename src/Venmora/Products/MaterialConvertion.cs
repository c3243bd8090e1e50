using System.Numerics;
using Engine;
using Venmora.Browsing;

namespace Venmora.Products;

/// <summary>Puts materials that came out of packages on surfaces.</summary>
public static partial class MaterialConvertion
{
    /// <summary>Surfaces with this shader take a material as it is and share it; others get a copy of their own.</summary>
    const string Shared = "Custom/Lusor";

    public static void ChangeMaterial(SceneObject target, Material? material)
    {
        if (material is null || target.Get<MeshRenderer>() is not { } renderer)
            return;
        renderer.Material = renderer.SharedMaterials.FirstOrDefault()?.Shader == Shared ? material : material.Copy();
    }

    /// <summary>Relief and gloss of a material, for a surface that keeps its colours.</summary>
    public static void ChangeNormal(Material target, Material source)
    {
        target.Shader = source.Shader;
        target.Set("_NormalMap", source.HasTexture("_NormalMap") ? source.GetTexture("_NormalMap") : TextureSlot.Empty);
        var glossy = source.HasTexture("_GlossMap");
        target.Set("_GlossMap", glossy ? source.GetTexture("_GlossMap") : TextureSlot.Empty);
        target.Set("_GlossMapColor", glossy ? source.GetColour("_GlossMapColor", Colour.White) : Colour.White);
        foreach (var strength in (string[])["_GlossMapStrength", "_MetallicStrength", "_SmoothnessStrength"])
            target.Set(strength, source.GetNumber(strength));
    }

    public static void ChangeNormalScene(MeshRenderer target, Material source)
    {
        if (target.Material is { } own)
            ChangeNormal(own, source);
    }

    /// <summary>The same in the scene of a single product, whose information would hide what has changed.</summary>
    public static void ChangeNormal(MeshRenderer target, Material source)
    {
        ChangeNormalScene(target, source);
        if (World.Current.Find<ProductScene>("Canvas")?.Closeup is { ShowsInformation: true } shown)
            shown.Fold();
    }

    /// <summary>Dresses a surface of the showroom. Nothing of what it wore before is left.</summary>
    public static void ChangeMaterialScene(MeshRenderer target, Material material) => target.Material = material;

    /// <summary>Shows a picture that was made for the surface, all of it and once.</summary>
    public static void ChangeTextureScene(MeshRenderer target, Texture texture)
    {
        var picture = new Material(texture.Name, "Standard") { Picture = texture, Colour = Colour.White };
        if (target.Mesh is { Uvs: [_, ..] uvs })
        {
            var (least, most) = (uvs.Aggregate(Vector2.Min), uvs.Aggregate(Vector2.Max));
            var scale = Vector2.One / Vector2.Max(most - least, new Vector2(1e-4f));
            (picture.PictureScale, picture.PictureOffset) = (scale, -least * scale);
        }
        ChangeMaterialScene(target, picture);
    }

    /// <summary>How often a picture is repeated on a surface of this size. The first call fixes what later ones start from.</summary>
    public static Vector2 CalculateTiling(SceneObject target, float sizeX, float sizeY)
    {
        var first = target.Get<MaterialTilingVector>()
            ?? target.Add(
                new MaterialTilingVector
                {
                    TilingVector = target.Get<MeshRenderer>()?.SharedMaterials.FirstOrDefault()?.GetTexture("_DetailAlbedoMap").Scale
                        ?? Vector2.One,
                }
            );
        return 10 * first.TilingVector / new Vector2(sizeX, sizeY);
    }
}

/// <summary>How often a surface repeated its picture before its size was changed.</summary>
public sealed class MaterialTilingVector : Component
{
    public Vector2 TilingVector { get; set; }
}
