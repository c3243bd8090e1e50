using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Backend.Sales;
using Venmora.Products;

namespace Venmora;

/// <summary>The products that the backend sells, filled on request.</summary>
public sealed class VenmoraObjectRepository : RepositoryFacet
{
    public List<Product>? allProducts { get; internal set; }

    // The backend alone changes what it sells, and nobody needs all of it.
    public void SaveObjects() { }
    public void GetAllProducts() { }

    public void RetrieveProductById(ObjectProperties properties) => Run(SceneObjectWebIntegration.RetrieveProductById(properties));
}

/// <summary>Asks the backend for products. What goes wrong is written down, and nothing changes.</summary>
public static class SceneObjectWebIntegration
{
    public static IEnumerator RetrieveAllProducts()
    {
        var request = QVSConnectionPool.Client.Get(QVS_URL.ALL_PRODUCTS);
        yield return request;
        var reading = Task.Run(request.Result<List<Product>>);
        yield return reading;
        if (reading.Result is { } products) Repository.Current.Need<VenmoraObjectRepository>().allProducts = products;
    }

    /// <summary>The last value is the product, nothing when there is none of this code.</summary>
    public static IEnumerator RetrieveProductByProductCode(string ProductCode)
    {
        var request = QVSConnectionPool.Client.Get(QVS_URL.PRODUCT_RETRIEVE, $"?Id={ProductCode}");
        yield return request;
        yield return request.Result<List<Product>>()?.FirstOrDefault();
    }

    /// <summary>Brings a product's record up to date.</summary>
    public static IEnumerator RetrieveProductById(ObjectProperties properties) => properties.AskDetails("TR");
}
