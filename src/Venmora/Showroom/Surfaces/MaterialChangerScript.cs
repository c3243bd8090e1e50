using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;
using Venmora.Products;

namespace Venmora.Showroom;

/// <summary>A surface of a showroom that the visitor can change: a floor, the fronts of a kitchen, a door.</summary>
public sealed class MaterialChangerScript : Component, ITouched
{
    /// <summary>Products that the surface takes: those of a category, or some named by their codes.</summary>
    public sealed class MaterialList
    {
        public string CategoryID { get; set; } = "";
        public List<string> IncludedMaterials { get; set; } = [];
        public List<string> ExcludedMaterials { get; set; } = [];
    }

    public List<MaterialList> Materials { get; set; } = [];

    /// <summary>What takes the chosen material.</summary>
    public List<MeshRenderer> TargetRenderers { get; set; } = [];

    /// <summary>Panes before a picture, one for each finish, which is part of their name.</summary>
    public List<MeshRenderer> surfacePlanes { get; set; } = [];

    /// <summary>Holds the door's model.</summary>
    public SceneObject? doorParentTransform { get; set; }

    /// <summary>The product that the visitor brought along is put on when he arrives.</summary>
    public bool ChangeOnStartup { get; set; }

    /// <summary>The surface takes pictures made for it, no materials.</summary>
    public bool isNewImageSystem { get; set; }

    /// <summary>The folders of these pictures.</summary>
    public string sceneName { get; set; } = "";
    public string materialChangerID { get; set; } = "";

    /// <summary>What the surface wears as built.</summary>
    public string defaultAppliedProductCode { get; set; } = "";
    public string? defaultNormalMapName { get; set; }

    public string SurfaceName { get; set; } = "";
    public string SurfaceNameEN { get; set; } = "";

    public SceneUserInterface? SceneUI { get; private set; }

    /// <summary>What the surface shows; absent when the catalogue does not know it.</summary>
    public Product? activeProduct { get; private set; }

    /// <summary>The finish in which it shows it.</summary>
    public string Finish { get; private set; } = "";

    /// <summary>What is seen of it.</summary>
    internal IEnumerable<MeshRenderer> Parts =>
        doorParentTransform.OrNone()?.All<MeshRenderer>() ?? TargetRenderers.Where(renderer => renderer.Exists());

    public string ShownName => LocationPoint.NameOf(SurfaceName, SurfaceNameEN);

    /// <summary>What its parts wore when the visitor came.</summary>
    readonly Dictionary<MeshRenderer, Material> built = [];
    (string? Product, string Finish) builtAs;

    /// <summary>The point at which the surface can be touched, with the texts about its product.</summary>
    public SceneObject? Label => Object.Children.Count > 0 ? Object.Children[0] : null;

    WorldText? TextAt(int line) =>
        Label is { Children: [var texts, ..] } && line < texts.Children.Count ? texts.Children[line].Get<WorldText>() : null;

    /// <summary>Brand and size of the product.</summary>
    public string ProductInfo => string.Join(" · ", new[] { TextAt(0)?.Text, TextAt(1)?.Text }.Where(text => !string.IsNullOrEmpty(text)));

    protected override void OnFirstFrame()
    {
        SceneUI = SceneUserInterface.Exists() ? SceneUserInterface.Instance() : null;
        if (ProductManagement.WithCode(defaultAppliedProductCode) is { } product)
        {
            Wear(product, defaultNormalMapName is { Length: > 0 } finish ? finish : NormalMapOf(product));
            builtAs = (product.Code, Finish);
            foreach (var part in TargetRenderers)
                if (part.Exists() && part.SharedMaterials is [var worn, ..])
                    built[part] = worn;
        }
        // The texts are shown beside the point, where they can be read from everywhere.
        if (Label is { Children: [var texts, ..] })
            texts.Shown = false;
        SceneUI?.Join(this);
    }

    /// <summary>The finish that a product's codes name when nobody has chosen one.</summary>
    internal static string NormalMapOf(Product product) =>
        product.UStr3 is { } codes && codes.Split('|') is [var only, ""] ? only : product.UStr3 ?? "";

    /// <summary>Whoever goes back to what the surface came with sees it as it was then. False: it came with something else.</summary>
    internal bool TryGiveBack(MeshRenderer part, Product product, string finish)
    {
        if ((product.Code, finish) != builtAs || !built.TryGetValue(part, out var worn))
            return false;
        MaterialConvertion.ChangeMaterialScene(part, worn);
        return true;
    }

    /// <summary>Notes what the surface shows from now on.</summary>
    internal void Wear(Product product, string finish)
    {
        (activeProduct, Finish) = (product, finish);
        UpdateProductInfoPanel();
    }

    public void UpdateProductInfoPanel()
    {
        if (activeProduct is not { } product)
            return;
        if (TextAt(0) is { } brand)
            brand.Text = product.USrt2 ?? "";
        if (TextAt(1) is { } size)
            size.Text = product.Department?.Split('x') is [var width, var height, ..]
                ? $"{width}x{height} (cm) {product.Class}"
                : product.Class ?? "";
    }

    void ITouched.OnTouch() => ListMaterials_NG();

    /// <summary>Shows what the surface takes.</summary>
    public void ListMaterials_NG() => SceneUI?.Open(this);
}
