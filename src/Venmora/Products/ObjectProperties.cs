using System.Numerics;
using Engine;
using Venmora.Backend;

namespace Venmora.Products;

/// <summary>The product that an object stands for: on library items, on product templates and on everything placed in the room.</summary>
public partial class ObjectProperties : Component
{
    const float NoLimit = .08f;

    // What the library knows.

    /// <summary>The product's code.</summary>
    public string? kodu { get; set; }

    public string? objeninIsmi { get; set; }
    public string? markaAdi { get; set; }
    public string? model { get; set; }
    public string? enAltKategorisi { get; set; }

    /// <summary>Name or full address of the product's package.</summary>
    public string? urunSayfaURL { get; set; }

    /// <summary>The version of that package.</summary>
    public int Version { get; set; }

    public string? PreviewURL { get; set; }
    public Texture? onizlemesi { get; set; }

    /// <summary>What the filters that hide and show compare; "resim" marks a picture that turns with the camera.</summary>
    public string? Layer { get; set; }

    public bool teklifeDahilEdilecekMi { get; set; }
    public bool ResizableObject { get; set; }

    /// <summary>It stands at the height of the touched point and not on the floor.</summary>
    public bool PlaceToPoint { get; set; }

    /// <summary>A set of products, and their codes.</summary>
    public bool GroupedObject { get; set; }
    public List<string> GroupedObjects { get; set; } = [];
    public int GroupedObjectIndex { get; set; }
    public List<SceneObject> GroupedObjectsConfigurator { get; set; } = [];

    /// <summary>Choosing it begins a new group.</summary>
    public bool Gruplanabilir { get; set; }

    // The textures that it may take: all, or the listed ones, which are kept as one text or as a list.
    public bool objeyeAitKumaslarFiltresi { get; set; }
    public bool objeyeAitKumaslarYeniSistemAktif { get; set; }
    public string? objeyeAitKumaslarVirgul
    {
        get;
        set => field = value?.Replace(';', ',');
    }
    public List<string> objeyeAitKumaslar { get; set; } = [];

    // What its parts may take. The last four also hold direction, kind, height above the floor and the kitchen's code.
    public string? kumasAtilabilir_KumasIsımleri { get; set; }
    public string? kumasAtilabilir1_KumasIsımleri { get; set; }
    public string? kumasAtilabilir2_KumasIsımleri { get; set; }
    public string? kumasAtilabilir3_KumasIsımleri { get; set; }
    public string? kumasAtilabilir4_KumasIsımleri { get; set; }
    public string? kumasAtilabilir5_KumasIsımleri { get; set; }
    public string? kumasAtilabilir6_KumasIsımleri { get; set; }
    public string? kumasAtilabilir7_KumasIsımleri { get; set; }
    public string? kumasAtilabilir8_KumasIsımleri { get; set; }
    public string? kumasAtilabilir9_KumasIsımleri { get; set; }

    // What the backend adds.

    public int ProductId { get; set; }
    public int CategoryID { get; set; }
    public string? aciklamasi { get; set; }
    public string? kisaAciklama { get; set; }
    public string? URL1 { get; set; }
    public string? URL2 { get; set; }

    /// <summary>The unit price, and the prices of the five groups of textures.</summary>
    public decimal birimFiyat { get; set; }
    public decimal fiyat1 { get; set; }
    public decimal fiyat2 { get; set; }
    public decimal fiyat3 { get; set; }
    public decimal fiyat4 { get; set; }
    public decimal fiyat5 { get; set; }

    /// <summary>Absent while nobody has told it.</summary>
    public string? currencyCode
    {
        get;
        set => field = string.IsNullOrWhiteSpace(value) ? null : Money.CurrencyOf(value);
    }

    /// <summary>The unit in which it is sold.</summary>
    public string? SalesType { get; set; }

    /// <summary>Width, height and depth in centimetres: as measured in the room, before that as the backend tells them.</summary>
    public Vector3 Dimensions { get; set; }

    // The object in the room.

    /// <summary>The backend's id of the placed object; empty until it is stored.</summary>
    public string? turu { get; set; }

    /// <summary>Tells it from others of the same product.</summary>
    public int ObjectID { get; set; }

    /// <summary>The code of its texture; walls carry one too.</summary>
    public string? rengi { get; set; }

    /// <summary>Placed without asking the backend, as nobody was signed in.</summary>
    public bool GuestUser { get; set; }

    public bool selectable { get; set; } = true;

    /// <summary>A child throws the product's shadow on the floor, and which one it is.</summary>
    public bool ShadowedObject { get; set; }
    public int ChildIndex { get; set; }

    /// <summary>Its place is final.</summary>
    public bool positioned { get; set; }

    // Kitchens and what can be configured.

    /// <summary>The configurator can change it.</summary>
    public bool ActivateCatalogBus { get; set; }

    public bool ActivateKitchenSystem { get; set; }
    public ObjectType objectType { get; set; }
    public ObjectDirection objectDirection { get; set; }

    /// <summary>Centimetres from the floor to the lower edge of an upper kitchen unit; 0 when none is given.</summary>
    public float UpperKitchenObject_DefaultFloorHeight { get; set; }

    public string? doorName { get; set; }
    public bool isDoorOpen { get; set; }

    /// <summary>The part of a cabinet in which an accessory sits, and how far it may go up and down there.</summary>
    public string? aksesuarinBulunduguCollider { get; set; }
    public bool aksesuarYukariAsagiKisitlamaVarMi { get; set; }
    public float aksesuarMinY
    {
        get;
        set => field = value == 0 ? NoLimit : value;
    } = NoLimit;

    /// <summary>A negative one is kept without its sign.</summary>
    public float aksesuarMaxY
    {
        get;
        set
        {
            if (value < 0)
                aksesuarMaxYNegatifMi = true;
            field = value == 0 ? NoLimit : Math.Abs(value);
        }
    } = NoLimit;
    public bool aksesuarMaxYNegatifMi { get; set; }
    public string? aksesuarDefaultGovdeTipiSelectionValue { get; set; }

    /// <summary>It was put into a cabinet since the design was opened, and may have to learn yet how wide it is there.</summary>
    public bool IsAdded { get; set; }
}
