/*
 * Gathers component classes of the program, by type, into one ComponentTypes object that Make
 * hands to its caller.
 */
using Engine;
using Venmora.Catalog;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Shell;
using Venmora.Showroom;

namespace Venmora;

/// <summary>The program's components that packages may bring.</summary>
static class PackageTypes
{
    /// <summary>
    /// Each call builds a new ComponentTypes and keeps nothing here, and the chained Add calls pass
    /// it on until the last one returns it. Components that the code attaches itself, such as
    /// AwayFromRoom in Leave or MaterialChanged in Of, are not in the chain, while
    /// CatologProperties, which comes with a product's package, is.
    /// </summary>
    public static ComponentTypes Make() =>
        new ComponentTypes()
            .Add<ObjectProperties>()
            .Add<OnWall>()
            .Add<CatalogSelection>()
            .Add<CatologProperties>()
            .Add<TBDragToMove>()
            .Add<LocationPoint>()
            .Add<MaterialChangerScript>()
            .Add<RendererPropertiesScene>()
            .Add<AutoHideButtons>()
            .Add<ColorChanger>()
            .Add<TextureChanger>()
            .Add<MaterialChanger>()
            .Add<LightChanger>()
            .Add<CategoryProperties>()
            .Add<SubCategoryProperties>()
            .Add<ObjectPropertiesEN>()
            .Add<TextureProperties>()
            .Add<TexturePropertiesEN>()
            .Add<TexturePropertiesDE>()
            .Add<TexturePropertiesRU>()
            .Add<GlassEffectScript>()
            .Add<LookAtCamera>()
            .Add<LookAtMe>()
            .Add<Billboard>()
            .Add<FixRotation>()
            .Add<SetCursorScript>()
            .Add<ObjectMovement>()
            .Add<ObjectSelection>()
            .Add<ObjectRotation>()
            .Add<CameraMove>()
            .Add<SmoothMouseLook>()
            .Add<AutoStretchSprite>()
            .Add<MasterSkinManager>()
            .Add<SceneBackgroundScript>();
}
