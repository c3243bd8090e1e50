using System.Globalization;
using Engine;
using Newtonsoft.Json;
using Venmora.Products;

namespace Venmora.Backend;

/// <summary>A placed object. Objects of one product are equal records.</summary>
public abstract class BaseRoomObject : BasePositionDTO, IPlaced
{
    protected BaseRoomObject() { }

    /// <summary>Takes the record from an object in the room and from what was chosen for it in the configurator.</summary>
    protected BaseRoomObject(SceneObject? placed, CatalogSelection? choices)
    {
        if (placed is null)
            return;
        SceneObject = placed;
        ProductCode = placed.Name;
        this.MapTransform(placed);

        var product = placed.Get<ObjectProperties>();
        if (product is not null)
        {
            ProductId = product.ProductId;
            Price = product.birimFiyat;
            ProductTitle = product.objeninIsmi;
            ProductUrl = product.urunSayfaURL;
        }

        CustomerRoomProductSelections =
        [
            .. (choices?.SelectionList ?? [])
                .Where(part => part.selectionObject == placed)
                .SelectMany(part => part.Selections)
                .Where(choice => choice.GOName == placed.Name)
                .Select(choice => choice.Copy()),
        ];
        CustomerRoomProductTextures = [.. MarksOn(placed).Select(mark => TextureOf(mark, product?.turu))];
    }

    public string? ProductCode { get; set; }

    /// <summary>The scene object's name, by which a reply is matched to the object it came from.</summary>
    public string? ClientObjectId { get; set; }

    public string? ProductUrl { get; set; }
    public int ObjectType { get; set; }
    public decimal SalesPrice { get; set; }
    public string? SalesType { get; set; }
    public string? ProductTitle { get; set; }
    public decimal Price { get; set; }
    public int Id { get; set; }
    public int RotationX { get; set; }
    public int RotationY { get; set; }
    public int RotationZ { get; set; }
    public int RotationW { get; set; }
    public int ScaleX { get; set; }
    public int ScaleY { get; set; }
    public int ScaleZ { get; set; }
    public List<CustomerRoomProductTexture>? CustomerRoomProductTextures { get; set; }
    public List<CustomerRoomProductSelection>? CustomerRoomProductSelections { get; set; }
    public bool IsDirty { get; set; }

    /// <summary>The object's <see cref="tovakDTO"/> as JSON.</summary>
    public string? ObjectText { get; set; }

    /// <summary>It had a price, or a set's members had: whatever has become of its article, it is offered.</summary>
    /// <param name="design">All records of its design.</param>
    public bool WasForSale(IEnumerable<BaseRoomObject> design) =>
        Price > 0 || SalesPrice > 0 || design.Any(part => part.Owner == ClientObjectId && (part.Price > 0 || part.SalesPrice > 0));

    /// <summary>Stands for the code of what has none.</summary>
    internal const string NoCode = "BOŞ";

    /// <summary>
    /// Addresses of what has no package to be fetched by itself: members of sets, and parts that the configurator put into a product.
    /// </summary>
    internal const string Member = "NotDownloadable",
        InnerPart = "ConfigObject";

    /// <summary>The name of the product that a member or an inner part belongs to.</summary>
    [JsonIgnore]
    public string? Owner => ProductUrl?.Split('/') is [Member or InnerPart, var owner, ..] ? owner : null;

    /// <summary>The product's package; nothing for a member of a set, which comes with the set.</summary>
    [JsonIgnore]
    public string? Package
    {
        get
        {
            if (string.IsNullOrEmpty(ProductUrl) || ProductUrl.StartsWith(Member, StringComparison.Ordinal))
                return null;
            // An inner part: this mark, the product's name, the part's package, the part's name. Earlier versions wrote it into itself.
            var package = ProductUrl;
            while (package.Split('/') is [InnerPart, _, .. var own, _])
                package = string.Join('/', own);
            return package;
        }
    }

    public override bool Equals(object? other) => other is BaseRoomObject o && o.ProductCode == ProductCode;

    public override int GetHashCode() => (ProductCode ?? "").GetHashCode();

    /// <summary>The marks of an object's parts, in the order of its texture records.</summary>
    internal static IEnumerable<MaterialChanged> MarksOn(SceneObject placed) =>
        ShownParts(placed).Select(part => part.Get<MaterialChanged>()).OfType<MaterialChanged>();

    /// <summary>The object itself counts even while a layer filter hides it: its textures must survive the save.</summary>
    static IEnumerable<SceneObject> ShownParts(SceneObject part) =>
        part.Children.Where(child => child.Shown).SelectMany(ShownParts).Prepend(part);

    static CustomerRoomProductTexture TextureOf(MaterialChanged mark, string? backendId)
    {
        var textured = !string.IsNullOrEmpty(mark.materialURL);
        return new()
        {
            ElementName = $"{mark.Object.Name}|{mark.Object.Parent?.Name}|{mark.normalMapName}",
            MaterialAddress = mark.Get<MeshRenderer>() is { } renderer
                ? (textured ? mark.materialURL : "00")
                    + "|"
                    + ColourText.Write(renderer.SharedMaterials.FirstOrDefault()?.Colour ?? Colour.White)
                : mark.materialURL,
            ProductId =
                string.IsNullOrEmpty(backendId) ? null
                : int.TryParse(backendId, NumberStyles.Integer, CultureInfo.InvariantCulture, out var id) ? id
                : 0,
        };
    }
}
