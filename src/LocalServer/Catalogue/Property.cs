using Newtonsoft.Json;

namespace LocalServer.Catalogue;

/// <summary>Something that can be configured. Independent ones are constrained by property 0, which is more than by none.</summary>
sealed record Property(
    int Id,
    int? CatalogId,
    string Name,
    int? PropertyType,
    int? PriceCalculation,
    int? ChangePhysical,
    string DefaultValue,
    int? ConstraintProperty
);

sealed record PropertyValue(
    int PropertyId,
    string SelectionId,
    string SelectionValue,
    string SelectionText,
    int? PriceCalculationType,
    double? PriceCalcualtionValue
)
{
    /// <summary>The values of the constraining property that allow this one.</summary>
    [JsonProperty]
    internal List<string?>? For { get; init; }

    public bool ShouldSerializeFor() => false;
}
