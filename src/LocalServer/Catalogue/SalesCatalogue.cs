using LocalServer.Http;

namespace LocalServer.Catalogue;

/// <summary>The products that can be sold, with what can be chosen for them. Nothing is read before it is asked for.</summary>
sealed class SalesCatalogue(string contentFolder)
{
    readonly Lazy<List<Product>> turkish = Later<List<Product>>(contentFolder, "products.TR.json");
    readonly Lazy<List<Product>> english = Later<List<Product>>(contentFolder, "products.EN.json");
    readonly Lazy<Dictionary<string, List<Property>>> properties = Later<Dictionary<string, List<Property>>>(
        contentFolder,
        "properties.json"
    );
    readonly Lazy<Dictionary<string, List<PropertyValue>>> values = Later<Dictionary<string, List<PropertyValue>>>(
        contentFolder,
        "values.json"
    );

    readonly Lazy<Dictionary<string, string>> choicesInEnglish = Later<Dictionary<string, string>>(contentFolder, "choices.EN.json");

    readonly Lazy<Articles> articles = new(() => new Articles(contentFolder));

    static Lazy<T> Later<T>(string contentFolder, string file) =>
        new(() => Json.Read<T>(File.ReadAllText(Path.Combine(contentFolder, "server", "files", "sales", file))));

    public IReadOnlyList<Product> In(string language) => IsTurkish(language) ? turkish.Value : english.Value;

    public Product? Find(int id, string language = "TR") => In(language).FirstOrDefault(product => product.Id == id);

    public Product? Find(string? code, string language = "TR") =>
        In(language)
            .FirstOrDefault(product => product.Code.Equals(articles.Value.NumberOf(code ?? ""), StringComparison.OrdinalIgnoreCase));

    public string PictureOf(Product product) => Path.Combine(contentFolder, "previews", articles.Value.FileOf(product.Code) + ".jpg");

    /// <summary>Every word must be in the code or the texts. What is called so comes before what only tells of it.</summary>
    public IEnumerable<Product> Search(string text, string language)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        bool Holds(string text) => words.All(word => Words.Contain(text, word));
        return In(language)
            .Where(product => words.Length > 0 && Holds($"{product.Code} {product.Title} {product.Description}"))
            .OrderBy(product => !Holds($"{product.Code} {product.Title}"));
    }

    public IReadOnlyList<Property> PropertiesOf(int productId, string language = "TR") =>
        [
            .. properties
                .Value.GetValueOrDefault($"{productId}", [])
                .Select(property => property with { Name = Say(property.Name, language) }),
        ];

    /// <summary>A choice or a material by the name that readers of a language know.</summary>
    public string Say(string text, string language) => IsTurkish(language) ? text : choicesInEnglish.Value.GetValueOrDefault(text, text);

    /// <summary>
    /// A property that depends on another one is asked for in two ways: with the other one's value, for what it allows,
    /// or with its own, to show what is chosen.
    /// </summary>
    public IEnumerable<PropertyValue> ValuesOf(int productId, int propertyId, int constrainedBy, string? selection, string language = "TR")
    {
        var code = constrainedBy == 0 ? null : FindValue(productId, constrainedBy, selection)?.SelectionId ?? selection;
        return values
            .Value.GetValueOrDefault($"{productId}/{propertyId}", [])
            .Where(value => constrainedBy == 0 || value.SelectionValue == selection || value.For?.Contains(code) == true)
            .Select(value => value with { SelectionText = Say(value.SelectionText, language) });
    }

    /// <summary>What somebody has chosen, by its value or by its code.</summary>
    public PropertyValue? FindValue(int productId, int propertyId, string? chosen, string language = "TR")
    {
        var offered = ValuesOf(productId, propertyId, 0, null, language).ToList();
        return offered.Find(value => value.SelectionValue == chosen) ?? offered.Find(value => value.SelectionId == chosen);
    }

    static bool IsTurkish(string language) => language.Length == 0 || language.Equals("TR", StringComparison.OrdinalIgnoreCase);
}
