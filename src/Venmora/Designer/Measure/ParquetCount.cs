using Engine;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;
using Venmora.Products;

namespace Venmora.Designer.Measure;

/// <summary>How many packs of the parquet on the floor the room needs.</summary>
public static class ParquetCount
{
    /// <summary>
    /// The catalogue's product that lies on the floor; nothing for a floor that is none, or before the catalogue has been loaded.
    /// </summary>
    public static Product? LaidOn(SceneObject? floor)
    {
        if (floor.OrNone()?.Get<MeshRenderer>() is not { } renderer)
            return null;
        var worn = renderer.SharedMaterials.Select(material => material.Name).Append(floor!.Get<MaterialChanged>()?.materialURL ?? "");
        return worn.Select(CodeOf).Select(ProductManagement.WithCode).LastOrDefault(product => product is not null);
    }

    static string CodeOf(string material) => material.Replace(" (Instance)", "").Replace("Designer_", "");

    /// <summary>Nothing when the catalogue does not say how large a board is and how many are in a pack.</summary>
    /// <param name="area">In square metres.</param>
    public static int? Packs(float area, Product parquet)
    {
        if (area <= 0 || parquet.Department?.Split('x') is not [var length, var width, ..])
            return null;
        if (
            !Numbers.TryRead(length, out double a)
            || !Numbers.TryRead(width, out double b)
            || !Numbers.TryRead(parquet.SalesType, out double boards)
        )
            return null;
        var pack = a * b * boards / 1e6;
        // Rounding must not cost a pack that nobody needs.
        return pack > 0 ? (int)Math.Ceiling(Math.Round(area / pack, 4)) : null;
    }
}
