using Engine;

namespace Venmora.Designer;

/// <summary>The product that an object stands for: on library items, on product templates and on everything placed in the room.</summary>
public partial class ObjectProperties : Component
{
    public string? objeninIsmi { get; set; }

    /// <summary>The backend's id of the placed object; empty until it is stored.</summary>
    public string? turu { get; set; }

    /// <summary>Name or full address of the product's package.</summary>
    public string? urunSayfaURL { get; set; }

    /// <summary>The unit price.</summary>
    public float birimFiyat { get; set; }

    public int ProductId { get; set; }
}
