using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>Which surface takes what.</summary>
static class SurfaceRules
{
    /// <summary>Parts that take only the textures that their product names for them: handles first.</summary>
    const int FirstListed = 17;

    /// <summary>Does not take just any texture for furniture.</summary>
    public static bool IsParticular(SceneObject part) => part.Layer is >= FirstListed and <= 20 && part.Get<MeshRenderer>() is not null;

    public static bool Takes(SceneObject surface, TextureProperties texture)
    {
        var kind = texture.Dokular;
        if (surface.Get<MeshRenderer>() is null)
            return false;
        return surface.Layer switch
        {
            RoomObjects.WallLayer => kind is DokuEnum.Hepsi or DokuEnum.Duvar or DokuEnum.Zemin,
            RoomObjects.FloorLayer => kind is DokuEnum.Hepsi or DokuEnum.Zemin,
            9 or (>= 11 and <= 16) => kind is DokuEnum.Hepsi or DokuEnum.Nesne || kind == DokuEnum.Kapi && IsDoor(surface),
            >= FirstListed and <= 20 => IsListed(surface, texture),
            _ => false,
        };
    }

    /// <summary>A picture goes where every texture does.</summary>
    public static bool TakesPicture(SceneObject surface) =>
        Takes(surface, new TextureProperties { Dokular = DokuEnum.Hepsi, MaterialAddress = SurfacePicture.Code });

    static bool IsListed(SceneObject part, TextureProperties texture)
    {
        if (part.Nearest<ObjectProperties>() is not { } owner)
            return false;
        string?[] lists =
        [
            owner.kumasAtilabilir6_KumasIsımleri,
            owner.kumasAtilabilir7_KumasIsımleri,
            owner.kumasAtilabilir8_KumasIsımleri,
            owner.kumasAtilabilir9_KumasIsımleri,
        ];
        // The company's tiles are named in the user's language, these lists as the library is.
        var name = Repository.CurrentOrNone?.VenmoraTextureLibraryTree.findTextureNodeURL(texture.MaterialAddress)?.Node?.Name
            ?? texture.dokuAdi;
        return !string.IsNullOrEmpty(name) && (lists[part.Layer - FirstListed]?.Contains(name, StringComparison.Ordinal) ?? false);
    }

    public static bool IsDoor(SceneObject part) =>
        part.Nearest<OnWall>() is { kodu: { } code } && code.Contains("kapi", StringComparison.OrdinalIgnoreCase);

    /// <summary>Paint goes on walls and doors.</summary>
    public static bool TakesPaint(SceneObject surface) =>
        surface.Get<MeshRenderer>() is not null && (surface.Tag == "Wall" || IsDoor(surface));
}
