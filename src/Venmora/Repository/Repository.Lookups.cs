using System.Collections;
using Venmora.Backend;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora;

public sealed partial class Repository
{
    /// <summary>The library's item with this package, from the products or else from the other objects.</summary>
    public VenmoraTreeNode? GetSceneObject(string? SceneObjUrl) => VenmoraObjectLibraryTree.findNodeURL(SceneObjUrl) ?? GetSceneOtherObject(SceneObjUrl);

    public VenmoraTreeNode? GetSceneOtherObject(string? SceneObjUrl) => VenmoraOtherObjectLibraryTree.findNodeURL(SceneObjUrl);

    /// <summary>What the library knows of a product; several can have the same package, but each has its own code.</summary>
    public static VenmoraTreeNode? ProductOf(string? code) =>
        CurrentOrNone is { } session && !string.IsNullOrEmpty(code) ? session.VenmoraObjectLibraryTree.findNode(code) ?? session.VenmoraOtherObjectLibraryTree.findNode(code) : null;

    /// <summary>As the library calls a product in the user's language; what it does not know keeps its name.</summary>
    public static string NameOf(string? code, string? known) =>
        ProductOf(code)?.NameIn(Texts.Language) is { Length: > 0 } name ? name : string.IsNullOrEmpty(known) ? code ?? "" : known;

    /// <summary>Takes name, price and id of a configurable product from the backend.</summary>
    public IEnumerator getactivatecatalogus(ObjectProperties thisOP)
    {
        var request = QVSConnectionPool.Client.Get(QVS_URL.PRODUCT_RETRIEVE, $"?Id={thisOP.kodu}&lang=TR");
        yield return request;
        if (request.Result<List<Backend.Sales.Product>>() is not [var product, ..]) yield break;
        if (product.IsConfigurable()) (thisOP.objeninIsmi, thisOP.birimFiyat, thisOP.ProductId) = (product.Title, product.Price, product.Id);
    }
}
