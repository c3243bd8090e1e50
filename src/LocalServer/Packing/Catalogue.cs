using System.Text.Json;

namespace LocalServer.Packing;

/// <summary>The lists of products and materials in a content folder.</summary>
sealed class Catalogue
{
    static readonly JsonSerializerOptions Reading = new(JsonSerializerDefaults.Web);

    public string Folder { get; }
    public IReadOnlyDictionary<string, Product> Products { get; }
    public IReadOnlyDictionary<string, Surface> Surfaces { get; }

    public Catalogue(string folder)
    {
        Folder = folder;
        Products = Read<Product>("products.json", p => p.Code);
        Surfaces = Read<Surface>("materials.json", s => s.Code);
    }

    public string Model(string code) => Path.Combine(Folder, "models", code + ".glb");

    public string Picture(string code, string map) => Path.Combine(Folder, "materials", code, map + ".jpg");

    Dictionary<string, T> Read<T>(string file, Func<T, string> code)
    {
        try
        {
            using var stream = File.OpenRead(Path.Combine(Folder, file));
            return JsonSerializer.Deserialize<List<T>>(stream, Reading)!.ToDictionary(code);
        }
        catch (Exception e) when (e is IOException or JsonException or ArgumentException)
        {
            throw new PackingException($"{file} can't be read: {e.Message}", e);
        }
    }
}
