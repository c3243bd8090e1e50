using System.Text.Json;

namespace LocalServer.Packing;

/// <summary>The lists of products and materials in a content folder.</summary>
sealed class ContentLists
{
    static readonly JsonSerializerOptions reading = new(JsonSerializerDefaults.Web);

    readonly Dictionary<string, Configuration> configurations;

    public ContentLists(string folder)
    {
        Folder = folder;
        Articles = new Articles(folder);
        Products = Read<List<Product>>("products.json").ToDictionary(p => p.Code);
        // The consumer catalogue shows doors as surfaces: one picture of the whole front.
        Surfaces = Read<List<Surface>>("materials.json")
            .Concat(
                Products
                    .Values.Where(p => p.Kind == "door")
                    .Select(p => new Surface
                    {
                        Code = p.Code,
                        Kind = p.Kind,
                        SizeCm = p.SizeCm[..2],
                        Detailed = false,
                    })
            )
            .ToDictionary(s => s.Code);
        Rooms = Read<List<Room>>("rooms/rooms.json");
        Finishes = Read<List<Finish>>("finishes.json");
        configurations = Read<Dictionary<string, Configuration>>("server/files/sales/parts.json");
    }

    public string Folder { get; }
    public Articles Articles { get; }
    public IReadOnlyDictionary<string, Product> Products { get; }
    public IReadOnlyDictionary<string, Surface> Surfaces { get; }
    public IReadOnlyList<Finish> Finishes { get; }
    public IReadOnlyList<Room> Rooms { get; }

    /// <summary>
    /// The packages with ready-made cards, as "folder/name". The standard catalogue and each numbered one has a folder with a list: a line
    /// of "name-version-megabytes" joined by commas.
    /// </summary>
    public IEnumerable<string> CardPackages()
    {
        foreach (var folder in Directory.EnumerateDirectories(Path.Combine(Folder, "server/files/Bundles/Android")))
        foreach (var list in Directory.EnumerateFiles(folder, "*.txt"))
        foreach (var entry in File.ReadAllText(list).Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            yield return $"{Path.GetFileName(folder)}/{entry.Split('-')[0]}";
    }

    /// <summary>Empty for the standard catalogue: its library is built from lists.</summary>
    public IEnumerable<CardPackage.Card> Cards(string package)
    {
        var file = $"server/files/cards/{package}.json";
        return File.Exists(Path.Combine(Folder, file)) ? Read<List<CardPackage.Card>>(file) : [];
    }

    public Product Product(string code) => Products.GetValueOrDefault(code) ?? throw new PackingException($"There is no product {code}.");

    public Surface Surface(string code) => Surfaces.GetValueOrDefault(code) ?? throw new PackingException($"There is no material {code}.");

    public Configuration Configuration(string product) => configurations.GetValueOrDefault(product, Packing.Configuration.None);

    /// <summary>The materials that are on sale for a showroom.</summary>
    public IReadOnlyList<string> ShowroomMaterials(string room) =>
        Read<List<ShowroomEntry>>("server/files/Bundles/Android/NewImgMapSceneList.txt")
            .Where(s => s.SceneURL == room)
            .SelectMany(s => s.ApplicableMaterials)
            .SelectMany(m => m.IncludedMaterials)
            .Select(Articles.FileOf)
            .Distinct()
            .ToList();

    public string Model(string code) => Path.Combine(Folder, "models", code + ".glb");

    public string Picture(string code, string map) => Path.Combine(Folder, "materials", code, map + ".jpg");

    public T Read<T>(string file)
    {
        try
        {
            using var stream = File.OpenRead(Path.Combine(Folder, file));
            return JsonSerializer.Deserialize<T>(stream, reading) ?? throw new JsonException("it is empty");
        }
        catch (Exception e) when (e is IOException or JsonException)
        {
            throw new PackingException($"{file} can't be read: {e.Message}", e);
        }
    }

    sealed record ShowroomEntry(string SceneURL, ShowroomSlot[] ApplicableMaterials);

    sealed record ShowroomSlot(string[] IncludedMaterials);
}
