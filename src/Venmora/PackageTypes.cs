using Engine;
using Venmora.Catalog;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Showroom;

namespace Venmora;

/// <summary>The program's components that packages may bring.</summary>
static class PackageTypes
{
    public static ComponentTypes Make() => new ComponentTypes().Add<ObjectProperties>().Add<OnWall>().Add<CatalogSelection>().Add<CatologProperties>().Add<TBDragToMove>()
        .Add<LocationPoint>().Add<MaterialChangerScript>().Add<RendererPropertiesScene>().Add<AutoHideButtons>()
        .Add<ColorChanger>().Add<TextureChanger>().Add<MaterialChanger>().Add<LightChanger>()
        .Add<CategoryProperties>().Add<SubCategoryProperties>().Add<ObjectPropertiesEN>().Add<TextureProperties>().Add<TexturePropertiesEN>();
}
