using System.Collections;
using Venmora.Backend;
using Venmora.Backend.Sales;

namespace Venmora;

/// <summary>The products that the backend sells, filled on request.</summary>
public sealed class VenmoraObjectRepository : RepositoryFacet
{
    public List<Product>? allProducts { get; internal set; }

    /// <summary>The code of the product with this number; nothing before all have been asked for.</summary>
    public string? CodeOf(int id) => id > 0 ? allProducts?.Find(product => product.Id == id)?.Code : null;
}

/// <summary>Asks the backend for all products. What goes wrong is written down, and nothing changes.</summary>
public static class SceneObjectWebIntegration
{
    public static IEnumerator RetrieveAllProducts()
    {
        var request = QVSConnectionPool.Client.Get(QVS_URL.ALL_PRODUCTS);
        yield return request;
        var reading = Task.Run(request.Result<List<Product>>);
        yield return reading;
        if (reading.Result is { } products)
            Repository.Current.Need<VenmoraObjectRepository>().allProducts = products;
    }
}
