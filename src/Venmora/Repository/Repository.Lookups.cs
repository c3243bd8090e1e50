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
    /// the package does. Where several articles have the same, the one with the record's number is meant, or else with its name.
    /// </summary>
    public static VenmoraTreeNode? ArticleOf(BaseRoomObject record) => ArticleOf(record, out _);

    /// <param name="isCoded">The record has the article's own code.</param>
    static VenmoraTreeNode? ArticleOf(BaseRoomObject record, out bool isCoded)
    {
        var own = StateText.Read<tovakDTO>(record.ObjectText)?.Code;
        var coded = ProductOf(own ?? record.ProductCode, record.ProductTitle);
        var packed = record.Package is { } package ? CurrentOrNone?.GetSceneObject(package, record.ProductTitle) : null;
        // Earlier versions stored the object's name for the code of what hangs on a wall, and the first member's code for a set.
        var isOthers =
            own is null && record.ProductCode == record.ClientObjectId
            || packed?.NodeObject?.GroupedObjects?.Contains(coded?.ID ?? "") == true;
        isCoded = coded is not null && !isOthers;
        if (isCoded)
            return coded;
        if (NumberedAs(record) is { } numbered)
            return numbered;
        // A code that the library does not have belonged to an article that has gone, and to no other one in its package.
        var isGone = coded is null && HasOwnCode(record, own) && !IsCalledLike(packed, record) && IsShared(record.Package);
        return isGone ? null : packed ?? coded;
    }

    static bool HasOwnCode(BaseRoomObject record, string? own) =>
        !string.IsNullOrEmpty(own)
        || record.ProductCode is { Length: > 0 } and not BaseRoomObject.NoCode
            && record.ProductCode != record.ClientObjectId
            && !record.ProductCode.StartsWith("ObjectItem", StringComparison.Ordinal);

    static bool IsCalledLike(VenmoraTreeNode? article, BaseRoomObject record) =>
        !string.IsNullOrEmpty(record.ProductTitle)
        && article?.NodeObject is { } known
        && (known.Name == record.ProductTitle || known.Name_EN == record.ProductTitle);

    static bool IsShared(string? package) => package is not null && CurrentOrNone?.VenmoraObjectLibraryTree.CountWithURL(package) > 1;

    /// <summary>
    /// The article with the number under which the backend sells it. A design from another server has that one's numbers, so the package
    /// or the name has to agree.
    /// </summary>
    static VenmoraTreeNode? NumberedAs(BaseRoomObject record) =>
        CurrentOrNone?.Need<VenmoraObjectRepository>().CodeOf(record.ProductId) is { } code
        && ProductOf(code) is { } found
        && (VenmoraTreeNode.IsSame(found.NodeObject?.ObjectURL, record.Package) || IsCalledLike(found, record))
            ? found
            : null;

    /// <summary>
    /// Asks once for the backend's numbers where a record tells its article by nothing but a package that several have, or that has another
    /// name by now: articles may have been renamed since.
    /// </summary>
    public IEnumerator LearnNumbers(IEnumerable<BaseRoomObject> records)
    {
        bool IsUnclear(BaseRoomObject record) =>
            record is { ProductId: > 0, Package: not null }
            && (ArticleOf(record, out var isCoded) is null || !isCoded && IsShared(record.Package));
        // Without the library no number leads to an article.
        var canLearn = KatalogDownloadIsFinished && QVSConnectionPool.AccessToken.Length > 0;
        if (canLearn && Need<VenmoraObjectRepository>().allProducts is null && records.Any(IsUnclear))
            yield return SceneObjectWebIntegration.RetrieveAllProducts();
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
