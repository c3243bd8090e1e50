using System.Collections;
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Products;

/// <summary>What came of asking the backend for a product.</summary>
public enum DetailsAnswer
{
    NotAsked,
    SignedOut,
    Failed,
    NotFound,
    Known,
}

public partial class ObjectProperties
{
    public DetailsAnswer Answer { get; private set; }

    /// <summary>Where asking has failed: nobody has answered.</summary>
    public bool NotReached { get; private set; }

    /// <summary>What the backend said of the product, for other records of the same one.</summary>
    public Backend.Sales.Product? Details { get; private set; }

    /// <summary>Asks the backend for what it sells the product as. Without an answer all stays as the library has it.</summary>
    public IEnumerator AskDetails()
    {
        if (SalesAccount.MustSignIn)
        {
            Answer = DetailsAnswer.SignedOut;
            yield break;
        }
        // Whatever a backend answers to no code is another product.
        if (string.IsNullOrEmpty(kodu))
        {
            Answer = DetailsAnswer.NotFound;
            yield break;
        }
        HttpRequest request;
        string language;
        do
        {
            language = Texts.Language;
            request = QVSConnectionPool.Client.Get(QVS_URL.PRODUCT_RETRIEVE, $"?Id={kodu}&lang={language}");
            yield return request;
        }
        // Who has chosen another language meanwhile would read this product in the last one.
        while (language != Texts.Language);
        var found = request.Result<List<Backend.Sales.Product>>();
        NotReached = request.NotReached();
        Answer =
            found is null ? DetailsAnswer.Failed
            : found.Count == 0 ? DetailsAnswer.NotFound
            : DetailsAnswer.Known;
        if (found is [var product, ..])
            Take(product);
    }

    /// <summary>Its list price as it came; 0 while nobody has told it.</summary>
    public decimal OwnPrice { get; set; }

    /// <summary>Without anything that was chosen for it. The first price is the sales price, 0 where there is none.</summary>
    public ProductPrice PlainPrice => ProductPrice.Of(birimFiyat, OwnPrice, fiyat1);

    /// <summary>
    /// The dearest part says what it costs: one as it came, or in a texture without a dearer group, leaves the own price.
    /// </summary>
    public void TakePriceOfParts()
    {
        if (OwnPrice == 0)
            return;
        birimFiyat = OwnPrice;
        // What can be configured has a price for each choice.
        if (ActivateCatalogBus || !HasObject)
            return;
        TakePriceOfGroups(OwnParts.Select(part => part.Get<MaterialChanged>()?.PutOn?.Category ?? 0));
    }

    /// <param name="groups">Those of the textures that its parts wear. None makes it cheaper than it came.</param>
    public void TakePriceOfGroups(IEnumerable<int> groups) => birimFiyat = groups.Select(PriceOfGroup).Append(birimFiyat).Max();

    IEnumerable<MeshRenderer> OwnParts =>
        Object.All<MeshRenderer>(hiddenToo: true).Where(part => part.Object.Nearest<ObjectProperties>() == this);

    /// <summary>The textures that were put on it, each once, in the order of its parts.</summary>
    public IEnumerable<Node> PutOn =>
        OwnParts.Select(part => part.Get<MaterialChanged>()?.PutOn).OfType<Node>().DistinctBy(texture => texture.ID);

    decimal PriceOfGroup(int group) => group is >= 2 and <= 5 && GroupPrices[group - 2] is > 0 and var price ? price : OwnPrice;

    /// <summary>What it costs in the dearer groups of fabrics, the second to the fifth.</summary>
    decimal[] GroupPrices => [fiyat2, fiyat3, fiyat4, fiyat5];

    /// <summary>Records of others may tell the price of a dearer group and not the fabric; 0 for all else.</summary>
    int GroupByPrice =>
        birimFiyat > 0 && birimFiyat != OwnPrice && birimFiyat != fiyat1 && Array.IndexOf(GroupPrices, birimFiyat) is >= 0 and var at
            ? at + 2
            : 0;

    /// <summary>
    /// Takes over what the backend said. What it leaves out stays as it is, but for the price of the first group: that is the sales price.
    /// </summary>
    public void Take(Backend.Sales.Product product)
    {
        (Details, ProductId, CategoryID) = (product, product.Id, product.CategoryId);
        // A design from another server has that one's numbers.
        if (HasObject)
            foreach (var choice in CatalogSelection.HolderOf(Object)?.ChoicesOf(Object) ?? [])
                choice.CustomerRoomProductId = product.Id;
        (aciklamasi, kisaAciklama, URL2) = (product.Description, product.ShortDescription, product.url2);
        if (!KeepsIdInLink)
            URL1 = product.url1;
        SalesType = product.SalesType ?? "";
        var group = GroupByPrice;
        if (product.ListPrice > 0 || birimFiyat == 0)
        {
            var before = currencyCode;
            birimFiyat = OwnPrice = product.ListPrice;
            (fiyat1, currencyCode) = (product.SalesPrice ?? 0, Money.CurrencyOf(product.CurrencyCode));
            if (!string.IsNullOrEmpty(before) && before != currencyCode)
                ForgetOtherPrices();
        }
        // Where the catalogue tells no price, the one with which it was saved holds.
        else if (string.IsNullOrEmpty(currencyCode))
            currencyCode = product.CurrencyCode;
        fiyat2 = product.PriceOfGroup(2) ?? fiyat2;
        fiyat3 = product.PriceOfGroup(3) ?? fiyat3;
        fiyat4 = product.PriceOfGroup(4) ?? fiyat4;
        fiyat5 = product.PriceOfGroup(5) ?? fiyat5;
        TakePriceOfParts();
        if (!ActivateCatalogBus)
            TakePriceOfGroups([group]);
        // What stands in the room is as large as it was measured there.
        if (!HasObject || Dimensions == Vector3.Zero)
            Dimensions = product.Sizes(Dimensions);
    }

    /// <summary>It is sold in another currency now. The backend tells what fabrics and choices cost in that one.</summary>
    void ForgetOtherPrices()
    {
        fiyat2 = fiyat3 = fiyat4 = fiyat5 = 0;
        if (HasObject)
            foreach (var choice in CatalogSelection.HolderOf(Object)?.ChoicesOf(Object) ?? [])
                choice.price = null;
    }

    /// <summary>Takes over what was asked for another record of the same product.</summary>
    public void TakeDetailsOf(ObjectProperties alike)
    {
        Answer = alike.Answer;
        if (alike.Details is { } told)
            Take(told);
    }

    /// <summary>Fetches the product's picture; without one it keeps the picture that it has.</summary>
    public IEnumerator GetPreviewImage(string? url)
    {
        if (string.IsNullOrEmpty(url))
            yield break;
        var request = HttpRequest.GetPicture(url);
        yield return request;
        onizlemesi = FetchedPicture.Of(request) ?? onizlemesi;
    }

    /// <summary>Its page on the web.</summary>
    public string? Link => KeepsIdInLink ? Details?.url1 : URL1;

    public void GoToURL() => Device.Current.WebPages.Open(Link ?? "");

    public void GoToURL2() => Device.Current.WebPages.Open(URL2 ?? "");
}
