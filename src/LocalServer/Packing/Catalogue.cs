using System.Text.Json;

namespace LocalServer.Packing;

/// <summary>The lists of products and materials in a content folder.</summary>
sealed class Catalogue
{
    static readonly JsonSerializerOptions Reading = new(JsonSerializerDefaults.Web);

    readonly Dictionary<string, Configuration> configurations;

    public Catalogue(string folder)
    {
        Folder = folder;
        Products = Read<List<Product>>("products.json").ToDictionary(p => p.Code);
        Surfaces = Read<List<Surface>>("materials.json").ToDictionary(s => s.Code);
        configurations = Read<Dictionary<string, Configuration>>("server/files/sales/parts.json");
    }

    public string Folder { get; }
    public IReadOnlyDictionary<string, Product> Products { get; }
    public IReadOnlyDictionary<string, Surface> Surfaces { get; }

    public Product Product(string code) => Products.GetValueOrDefault(code) ?? throw new PackingException($"There is no product {code}.");

    public Surface Surface(string code) => Surfaces.GetValueOrDefault(code) ?? throw new PackingException($"There is no material {code}.");

    public Configuration Configuration(string product) => configurations.GetValueOrDefault(product, Packing.Configuration.None);

    public string Model(string code) => Path.Combine(Folder, "models", code + ".glb");

    public string Picture(string code, string map) => Path.Combine(Folder, "materials", code, map + ".jpg");

    public T Read<T>(string file)
    {
        try
        {
            using var stream = File.OpenRead(Path.Combine(Folder, file));
            return JsonSerializer.Deserialize<T>(stream, Reading) ?? throw new JsonException("it is empty");
        }
        catch (Exception e) when (e is IOException or JsonException)
        {
            throw new PackingException($"{file} can't be read: {e.Message}", e);
        }
    }
}
