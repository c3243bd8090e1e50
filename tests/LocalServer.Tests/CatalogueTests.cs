/*
 * Checks what the catalogue routes answer: search, product details, properties and their choices,
 * prices, catalogues and favourites. Requests go through the fixture's callers, and the caller is
 * part of the check: Nobody stands for guests, Customer and Staff for accounts with different
 * rights. Most expectations name products of the demo content by code or number, so a change to
 * that content can break them. Favourites are the one thing written and read back here, for a
 * target user created within the test.
 */
using Newtonsoft.Json.Linq;

namespace LocalServer.Tests;

[Collection(RunningServer.Name)]
public class CatalogueTests(ServerFixture fixture)
{
    Caller Staff => fixture.Staff;

    [Theory]
    [InlineData("KANEPE üç", "TR", Article.Sofa)]
    [InlineData("uclu kanepe", "TR", Article.Sofa)]
    [InlineData("ISLAND", "EN", Article.KitchenIsland)]
    [InlineData("vn-1032", "TR", Article.LarderCabinet)]
    public void Products_are_found_by_words_and_code(string text, string language, string code)
    {
        // Escaping is needed for the space and the Turkish letters. The cases show that capitals,
        // "uclu" for "üçlü" and a product code in small letters all find their product.
        var found = Staff.Get($"/api/catalog/search/?SearchTerm={Uri.EscapeDataString(text)}&lang={language}").Result;
        Assert.Contains(code, found.Select(product => (string?)product["Code"]));
        Assert.True(found.Count() < 10, "too much is found");
        Assert.All(found, product => Assert.StartsWith(fixture.Server.Address, (string)product["PreviewUrl"]!));
    }

    [Fact]
    public void What_is_called_like_the_search_comes_before_what_tells_of_it()
    {
        // Each title becomes true if it contains the word and false if not, in the order of the
        // results.
        var titles = Staff
            .Get("/api/catalog/search/?SearchTerm=masa&lang=TR")
            .Result.Select(product => ((string)product["Title"]!).Contains("masa", StringComparison.OrdinalIgnoreCase))
            .ToArray();
        // A match at the start and none at the end prove that both kinds were found; otherwise the
        // check of the order would show nothing.
        Assert.Equal((true, false), (titles[0], titles[^1]));
        // True sorts before false in descending order, so true, true, false passes and true,
        // false, true fails.
        Assert.Equal(titles.OrderDescending(), titles);
    }

    [Fact]
    public void A_product_comes_in_the_language_asked_for_and_an_unknown_one_not_at_all()
    {
        // Assert.Single also makes sure that one code gives exactly one product.
        string? Title(string language) =>
            (string?)Assert.Single(Staff.Get($"/api/catalog/ProductWCodeDetailOnly/?Id={Article.Sofa}&lang={language}").Result)["Title"];
        Assert.NotEqual(Title("TR"), Title("EN"));
        // Arabic gets the English title.
        Assert.Equal(Title("EN"), Title("AR"));
        Assert.Empty(Staff.Get("/api/catalog/ProductWCodeDetailOnly/?Id=yok&lang=TR").Result);
    }

    [Fact]
    public async Task A_shared_product_has_the_name_that_its_reader_knows()
    {
        // A plain client is used because the language header differs from request to request,
        // which Caller does not offer.
        using var browser = new HttpClient { BaseAddress = new Uri(fixture.Server.Address) };
        foreach (var (language, title) in new[] { ("tr-TR", "Ceviz"), ("en-GB", "Walnut"), ("ar", "Walnut") })
        {
            using var question = new HttpRequestMessage(HttpMethod.Get, $"/WebGL/Panel/?Texture={Article.WalnutPanel}&Bump=mat")
            {
                Headers = { { "Accept-Language", language } },
            };
            using var page = await browser.SendAsync(question);
            Assert.Contains($"<title>{title} · Venmora</title>", await page.Content.ReadAsStringAsync());
        }
    }

    [Fact]
    public void What_the_constraining_choice_allows_is_offered_and_a_rows_own_value_is_always_found()
    {
        // The front colours of this wardrobe depend on the model of its doors.
        const int wardrobe = 1050,
            colour = 23,
            doors = 35;
        var property = Staff
            .Get($"/api/catalog/CatalogPropertyByProduct/{wardrobe}")
            .Result.Single(property => (int)property["Id"]! == colour);
        Assert.Equal(doors, (int?)property["ConstraintProperty"]);

        // Asks for the values of the colour property under a selection and returns their
        // SelectionValue. Passing null as constraint asks without the doors' restriction.
        string[] Values(string? selection, int? constraint = doors) =>
            [
                .. Staff
                    .Post(
                        "/api/catalog/CatalogPropertyDetailByProduct/",
                        new JObject
                        {
                            ["Id"] = wardrobe,
                            ["PropertyId"] = colour,
                            ["ConstraintPropertyId"] = constraint,
                            ["Selection"] = selection,
                        }
                    )
                    .Result.Select(value => (string)value["SelectionValue"]!),
            ];

        var own = (string)property["DefaultValue"]!;
        // The selection is itself a value of the property here, and just that value comes back.
        Assert.Equal([own], Values(own));
        // With a door model as selection, the values allowed for it are returned; a model that
        // does not exist allows none.
        Assert.Contains(own, Values("kapak_duz"));
        Assert.Empty(Values("kapak_yok"));
        Assert.True(Values(null, null).Length >= Values("kapak_duz").Length);
    }

    [Fact]
    public void The_price_list_answers_without_an_envelope()
    {
        // The reply is the array itself, so Expect is used instead of Result, which would look for
        // a member of that name.
        Assert.Equal("48900", (string?)Staff.Post("/ErpSalesPrices/GetSalesPriceList/?StokNoList=1002", "").Expect()[0]!["SatisFiyati"]);
        Assert.Empty(Staff.Post("/ErpSalesPrices/GetSalesPriceList/?StokNoList=0", "").Expect());
    }

    /// <summary>
    /// Small letters in LangId work as well as capitals. The last case puts an encoded path into
    /// LangId; it must give an empty result and not the content of the other route.
    /// </summary>
    [Theory]
    [InlineData("CategoriesByCatalogCountryLang/?LangId=en&CountryId=231", true)]
    [InlineData("CategoriesByCatalogCountryLang/?LangId=EN&CountryId=7", false)]
    [InlineData("CatalogsByLangId/?LangId=TR", true)]
    [InlineData("CatalogsByLangId/?LangId=..%2FCategoriesByCatalogCountryLang%2FTR-90", false)]
    public void Catalogues_are_open_to_everybody(string path, bool filled)
    {
        var reply = fixture.Nobody.Get("/api/catalog/" + path);
        Assert.Equal(filled, reply.Result.Any());
        // By the rules of a language the search takes minutes on some systems.
        Assert.DoesNotContain("{host}", reply.Text, StringComparison.Ordinal);
    }

    [Theory]
    [InlineData("/api/Account/LogAccountActivity")]
    [InlineData("/api/Catalog/LogProductDisplay")]
    public void Reports_of_guests_are_taken(string path) =>
        Assert.Equal("True", (string?)fixture.Nobody.Post(path, """[{"ProductId":2001,"EventType":"SHOW"}]""").Result);

    [Fact]
    public void Favourites_are_kept_and_handed_on_as_a_document()
    {
        var target = (string)
            fixture
                .Customer.Post(
                    "/api/Customer/ShareFavorites",
                    new
                    {
                        FirstName = "Ali",
                        Email = "ali@paylas.example",
                        Lang = "TR",
                    }
                )
                .Result["TargetUserId"]!;
        // Number 1002 is sent twice but must be kept once, as the list read below shows.
        fixture
            .Customer.Post("/api/customer/AddMultipleFavorites/", new { UserId = target, ProductIds = new[] { 1002, 2001, 1002 } })
            .Expect();
        // One unknown product refuses the whole request: 2002 exists in the same list but is not
        // among the favourites afterwards.
        fixture
            .Customer.Post("/api/customer/AddMultipleFavorites/", new { UserId = target, ProductIds = new[] { 2002, 99999 } })
            .Refused(404);
        // The customer may add to this user's favourites but not read them, while staff may.
        fixture.Customer.Get($"/api/customer/favorites/{target}").Refused(403);
        Assert.Equal([1002, 2001], Staff.Get($"/api/customer/favorites/{target}").Result.Select(product => (int)product["Id"]!));
        Assert.StartsWith("%PDF", fixture.Nobody.Get($"/favorites/downloadpdf/{target}").Text);

        // Removing one favourite must leave the other in place.
        Staff.Post($"/api/customer/DeleteFavorite/?userId={target}", new { UserId = target, ProductId = 1002 }).Expect();
        Assert.Equal([2001], Staff.Get($"/api/customer/favorites/{target}").Result.Select(product => (int)product["Id"]!));
    }
}
