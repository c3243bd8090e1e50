using System.Collections;
using Venmora.Backend;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora;

public sealed partial class Repository
{
    /// <summary>The library's item with this package, from the products or else from the other objects.</summary>
    public VenmoraTreeNode? GetSceneObject(string? SceneObjUrl, string? name = null) =>
        VenmoraObjectLibraryTree.findNodeURL(SceneObjUrl, name) ?? GetSceneOtherObject(SceneObjUrl, name);

    public VenmoraTreeNode? GetSceneOtherObject(string? SceneObjUrl, string? name = null) =>
        VenmoraOtherObjectLibraryTree.findNodeURL(SceneObjUrl, name);

    /// <summary>What the library knows of a product; several can have the same package, but each has its own code.</summary>
    public static VenmoraTreeNode? ProductOf(string? code, string? name = null) =>
        CurrentOrNone is { } session && !string.IsNullOrEmpty(code)
            ? session.VenmoraObjectLibraryTree.findNode(code, name) ?? session.VenmoraOtherObjectLibraryTree.findNode(code, name)
            : null;

    /// <summary>
    /// The library's article that a stored record means. Its code tells, whatever the article's package is called by now; without a code
    /// the package does. Where several articles have the same, the one with the record's name is meant.
    /// </summary>
    public static VenmoraTreeNode? ArticleOf(BaseRoomObject record)
    {
        var own = StateText.Read<tovakDTO>(record.ObjectText)?.Code;
        var coded = ProductOf(own ?? record.ProductCode, record.ProductTitle);
        var packed = record.Package is { } package ? CurrentOrNone?.GetSceneObject(package, record.ProductTitle) : null;
        // Earlier versions stored the object's name for the code of what hangs on a wall, and the first member's code for a set.
        var isOthers =
            own is null && record.ProductCode == record.ClientObjectId
            || packed?.NodeObject?.GroupedObjects?.Contains(coded?.ID ?? "") == true;
        return isOthers ? packed ?? coded : coded ?? packed;
    }

    /// <summary>As the library calls a product in the user's language; what it does not know keeps its name.</summary>
    public static string NameOf(string? code, string? known) =>
        ProductOf(code)?.NameIn(Texts.Language) is { Length: > 0 } name ? name
        : string.IsNullOrEmpty(known) ? code ?? ""
        : known;

    /// <summary>Takes name, price and id of a configurable product from the backend.</summary>
    public IEnumerator getactivatecatalogus(ObjectProperties thisOP)
    {
        var request = QVSConnectionPool.Client.Get(QVS_URL.PRODUCT_RETRIEVE, $"?Id={thisOP.kodu}&lang=TR");
        yield return request;
        if (request.Result<List<Backend.Sales.Product>>() is not [var product, ..])
            yield break;
        if (product.IsConfigurable())
            (thisOP.objeninIsmi, thisOP.birimFiyat, thisOP.ProductId) = (product.Title, product.ListPrice, product.Id);
    }
}
