using Engine;
using Venmora.Backend.Sales;

namespace Venmora.Catalog;

/// <summary>On a property's row, and on a card or line for one of its values: what it stands for.</summary>
public sealed class ProductSelectionButtonScript : Component
{
    public required int pId { get; init; }

    /// <summary>Absent on a property's row.</summary>
    public GetProductPropertySelectionList? Value { get; init; }
}
