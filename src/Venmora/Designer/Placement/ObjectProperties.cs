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

    /// <summary>The code of its texture; walls carry one too.</summary>
    public string? rengi { get; set; }

    /// <summary>Centimetres from the floor to the lower edge of an upper kitchen unit; 0 when none is given.</summary>
    public float UpperKitchenObject_DefaultFloorHeight { get; set; }

    /// <summary>A child throws the product's shadow on the floor, and which one it is.</summary>
    public bool ShadowedObject { get; set; }
    public int ChildIndex { get; set; }
}
