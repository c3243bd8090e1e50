using LocalServer.Http;

namespace LocalServer.Catalogue;

static class ProductCalls
{
    record WantedValues(int Id, int PropertyId, int? ConstraintPropertyId, string? Selection);

    public static void Map(Api api)
    {
        api.Get("/api/catalog/products", call => call.Products.In(call.Text("lang")).Select(call.Reachable));
        api.Get("/api/catalog/search", call => call.Products.Search(call.Text("SearchTerm"), call.Text("lang")).Select(call.Reachable));
        api.Get("/api/catalog/ProductWCodeDetailOnly", call =>
            call.Products.Find(call.Text("Id"), call.Text("lang")) is { } product ? new[] { call.Reachable(product) } : []
        );
        api.Get("/api/catalog/CatalogPropertyByProduct/{id}", call => call.Products.PropertiesOf(call.Number("id"), call.Language));
        api.Get("/api/catalog/ProductPropertyList/{id}", call => call.Products.PropertiesOf(call.Number("id"), call.Language));
        api.Post<WantedValues>("/api/catalog/CatalogPropertyDetailByProduct", (call, wanted) =>
            call.Products.ValuesOf(wanted.Id, wanted.PropertyId, wanted.ConstraintPropertyId ?? 0, wanted.Selection, call.Language)
        );
        api.Post("/ErpSalesPrices/GetSalesPriceList", call => new Bare(
            int.TryParse(call.Text("StokNoList"), out var number) && call.Products.Find(number) is { } product
                ? new[]
                {
                    new
                    {
                        ID = product.Id,
                        StokNo = product.Id,
                        SatisFiyati = Prices.Plain(product.SalesPrice ?? product.Price),
                        GecerliFlg = true,
                    },
                }
                : []
        ));
    }
}
