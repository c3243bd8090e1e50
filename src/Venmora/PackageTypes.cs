using Engine;
using Venmora.Catalog;
using Venmora.Designer;

namespace Venmora;

/// <summary>The program's components that packages may bring.</summary>
static class PackageTypes
{
    public static ComponentTypes Make()
    {
        var types = new ComponentTypes();
        types.Add<ObjectProperties>();
        types.Add<OnWall>();
        types.Add<CatalogSelection>();
        return types;
    }
}
