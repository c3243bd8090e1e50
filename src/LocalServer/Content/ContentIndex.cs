using System.Text.Json;

namespace LocalServer.Content;

/// <summary>
/// Which file answers which address. Only what stands here can be asked for, so no address leads out of the folder;
/// letter case doesn't matter.
/// </summary>
sealed class ContentIndex
{
    readonly Dictionary<string, string> files = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, string> surfaces = new(StringComparer.OrdinalIgnoreCase);

    public ContentIndex(string folder)
    {
        var made = Path.Combine(folder, "server", "files");
        foreach (var part in (string[])["Bundles", "news"])
        foreach (var file in Directory.EnumerateFiles(Path.Combine(made, part), "*", SearchOption.AllDirectories))
            files["/" + Path.GetRelativePath(made, file).Replace('\\', '/')] = file;

        var pictures = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(Path.Combine(made, "pictures.json")))!;
        foreach (var (address, picture) in pictures)
            files[address] = files[$"/Bundles/onizleme/{Path.GetFileName(picture)}"] = Path.Combine(folder, picture);

        var articles = new Articles(folder);
        foreach (var picture in Directory.EnumerateFiles(Path.Combine(folder, "materials"), "albedo.jpg", SearchOption.AllDirectories))
        {
            var material = Path.GetFileName(Path.GetDirectoryName(picture))!;
            surfaces[articles.NumberOf(material)] = picture;
            // Mails show textures under an address of their own.
            files[$"/furnitureapptextures/{articles.NumberOf(material)}.jpg"] = Path.Combine(folder, "previews", material + ".jpg");
        }
    }

    public string? Find(string address)
    {
        if (files.TryGetValue(address, out var file))
            return file;
        // Showrooms ask for a surface's picture by scene, surface and product; every surface shows the material itself.
        const string pictures = "/Bundles/Android/";
        return
            address.StartsWith(pictures, StringComparison.OrdinalIgnoreCase) && address.EndsWith(".png", StringComparison.OrdinalIgnoreCase)
            ? surfaces.GetValueOrDefault(address[(address.LastIndexOf('/') + 1)..^4])
            : null;
    }
}
