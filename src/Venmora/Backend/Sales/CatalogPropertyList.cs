namespace Venmora.Backend.Sales;

/// <summary>A property of a product that the configurator can set. Known ids: 22 door side, 35 door, 38 height, 39 body type.</summary>
public class CatalogPropertyList
{
    public int Id { get; set; }
    public int? CatalogId { get; set; }
    public string? Name { get; set; }
    public int? PropertyType { get; set; }
    public int? PriceCalculation { get; set; }

    /// <summary>1 when a value changes the material of the product's part.</summary>
    public int? ChangePhysical { get; set; }

    public string? DefaultValue { get; set; }

    /// <summary>The property whose choice limits this one's values; 0 for none.</summary>
    public int? ConstraintProperty { get; set; }
}

/// <summary>Asks for a property's values.</summary>
public class GetProductPropertySelection
{
    public int Id { get; set; }
    public int PropertyId { get; set; }
    public int? ConstraintPropertyId { get; set; }
    public string? Selection { get; set; }
}
