using LocalServer.Catalogue;
using LocalServer.Http;
using LocalServer.Records;
using Microsoft.AspNetCore.Builder;
using SkiaSharp;

namespace LocalServer.Documents;

/// <summary>Somebody's favourites as a document. Its address is handed on, so it tells nothing about the person.</summary>
static class FavouritesDocument
{
    const int Columns = 3;
    const float Gap = 16;
    const float CardWidth = (Sheet.Right - Sheet.Margin - (Columns - 1) * Gap) / Columns;
    const float PictureHeight = CardWidth * 3 / 4;
    const float CardHeight = PictureHeight + 62;

    public static void Map(Api api) => api.Routes.MapGet("/favorites/downloadpdf/{userId}", context =>
        {
            var userId = (string)context.Request.RouteValues["userId"]!;
            var (person, products) = api.Database.Run(store =>
            {
                var person = store.Find<Person>(userId) ?? throw Failure.NotFound("list");
                var language = person.SpeaksTurkish ? "TR" : "EN";
                var favourites = store.Of<Favourite>(userId).Select(favourite => api.Products.Find(favourite.ProductId, language));
                return (person, favourites.OfType<Product>().ToList());
            });
            return Answers.WriteBytes(context, "application/pdf", Draw(api.Products, products, person.SpeaksTurkish));
        });

    static byte[] Draw(SalesCatalogue catalogue, List<Product> products, bool turkish)
    {
        var title = turkish ? "Favoriler" : "Favourites";
        using var sheet = new Sheet(title, turkish ? "Fiyatlar bilgi amaçlıdır." : "Prices are for information.");
        sheet.Text(Sheet.Margin, sheet.Y + 24, title, 26, strong: true);
        sheet.Text(Sheet.Margin, sheet.Y + 42, turkish ? $"{products.Count} ürün" : $"{products.Count} products", 10, Ink.Second);
        sheet.Y += 72;

        foreach (var row in products.Chunk(Columns))
        {
            sheet.Need(CardHeight);
            foreach (var (column, product) in row.Index())
                Card(sheet, Sheet.Margin + column * (CardWidth + Gap), catalogue.PictureOf(product), product);
            sheet.Y += CardHeight;
        }
        return sheet.Finish();
    }

    static void Card(Sheet sheet, float x, string picture, Product product)
    {
        sheet.Picture(SKRect.Create(x, sheet.Y, CardWidth, PictureHeight), 8, picture);
        var y = sheet.Y + PictureHeight;
        sheet.Text(x, y + 16, product.Title, 10, strong: true, room: CardWidth);
        sheet.Text(x, y + 29, product.ShortDescription, 8, Ink.Caption, room: CardWidth);
        var paid = product.SalesPrice is > 0 and var sale ? sale : product.Price;
        sheet.Text(x, y + 43, $"{Prices.Shown(paid)} {product.CurrencyCode}", 9, Ink.Second, room: CardWidth);
        if (paid < product.Price)
            sheet.Amount(x + CardWidth, y + 43, Prices.Shown(product.Price), 8, Ink.Caption, struck: true);
    }
}
