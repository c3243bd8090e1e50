using Engine;
using Venmora.Backend.Catalogue;

namespace Venmora.Browsing;

/// <summary>What the tiles of all lists know of their product.</summary>
public class Properties : Component
{
    /// <summary>The catalogue's own record.</summary>
    public Product? productProperties { get; set; }

    public int ProductID { get; set; }
    public string? Code { get; set; }
    public string? Name { get; set; }
    public string? Description { get; set; }

    /// <summary>The product line.</summary>
    public string? Product { get; set; }

    public string? Brand { get; set; }
    public string? Category { get; set; }
    public string? Class { get; set; }
    public string? ColorTone { get; set; }

    public string? Usage { get; set; }
    public string? Thickness { get; set; }

    /// <summary>The size, such as "60x120".</summary>
    public string? Department { get; set; }

    public string? PreviewURL { get; set; }

    /// <summary>The name of the material's package.</summary>
    public string? MaterialURL { get; set; }

    /// <summary>The version of the package.</summary>
    public int Version { get; set; }

    /// <summary>2: only horizontal, 3: a floor, 4: a model of its own; −1: unknown.</summary>
    public int ProductType { get; set; }

    public int ParquetType { get; set; }
    public float PointLightIntensity { get; set; }
}

/// <summary>The tile of a product in the designer's library.</summary>
public sealed class MaterialPropertiesDesigner : Properties;
