using LocalServer.Accounts;
using LocalServer.Http;
using LocalServer.Records;

namespace LocalServer.Catalogue;

static class FavouriteCalls
{
    record OneFavourite(string? UserId, int ProductId);

    record ManyFavourites(string? UserId, List<int>? ProductIds);

    record Visitor(string? FirstName, string? LastName, string? Email, string? PhoneNumber, string? Lang);

    public static void Map(Api api)
    {
        api.Get("/api/customer/favorites/{userId}", call =>
        {
            call.Caller.MustServe(call.Text("userId"));
            return Of(call, call.Text("userId")).Select(call.Reachable);
        });
        api.Get("/api/customer/AddFavorite", call =>
        {
            call.Caller.MustServe(call.Text("userId"));
            return Add(call, call.Text("userId"), [call.Number("productID")]);
        });
        api.Post<OneFavourite>("/api/customer/DeleteFavorite", (call, sent) =>
        {
            var favourite = new Favourite { UserId = sent.UserId ?? call.Text("userId"), ProductId = sent.ProductId };
            call.Caller.MustServe(favourite.UserId);
            call.Store.Remove(favourite);
            return "True";
        });

        // Anybody may hand his favourites to somebody else: the address of the list is what he gets for it.
        api.Post<Visitor>("/api/Customer/ShareFavorites", (call, sent) => new
            {
                TargetUserId = (
                    People.ByEmail(call.Store, sent.Email)
                    ?? People.Add(
                        call.Store,
                        new Person
                        {
                            FirstName = sent.FirstName,
                            LastName = sent.LastName,
                            Email = sent.Email,
                            Phone = sent.PhoneNumber,
                            Lang = sent.Lang,
                        }
                    )
                ).Id,
            });
        api.Post<ManyFavourites>("/api/customer/AddMultipleFavorites", (call, sent) => Add(call, sent.UserId ?? "", sent.ProductIds ?? []));
    }

    public static IEnumerable<Product> Of(Call call, string userId) =>
        call.Store.Of<Favourite>(userId).Select(favourite => call.Products.Find(favourite.ProductId)).OfType<Product>();

    static object Add(Call call, string userId, List<int> productIds)
    {
        if (call.Store.Find<Person>(userId) is null)
            throw Failure.NotFound("customer");
        foreach (var productId in productIds)
        {
            if (call.Products.Find(productId) is null)
                throw Failure.NotFound("product");
            call.Store.Put(new Favourite { UserId = userId, ProductId = productId });
        }
        return "True";
    }
}
