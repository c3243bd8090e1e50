using System.Text.Json;

namespace LocalServer.Content;

/// <summary>
/// Which file answers which address. Only what stands here can be asked for, so no address leads out of the folder;
/// letter case doesn't matter.
/// </summary>
sealed class ContentIndex
{
    readonly Dictionary<string, string> files = new(StringComparer.OrdinalIgnoreCase);

    public ContentIndex(string folder)
    {
        var made = Path.Combine(folder, "server", "files");
        foreach (var part in (string[])["Bundles", "news"])
            foreach (var file in Directory.EnumerateFiles(Path.Combine(made, part), "*", SearchOption.AllDirectories))
                files["/" + Path.GetRelativePath(made, file).Replace('\\', '/')] = file;

        var pictures = JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(Path.Combine(made, "pictures.json")))!;
        foreach (var (address, picture) in pictures) files[address] = Path.Combine(folder, picture);

        // Mails show the pictures of textures under an address of their own.
        foreach (var material in Directory.EnumerateDirectories(Path.Combine(folder, "materials")).Select(Path.GetFileName))
            files[$"/furnitureapptextures/{material}.jpg"] = Path.Combine(folder, "previews", material + ".jpg");
    }

    public string? Find(string address) => files.GetValueOrDefault(address);
}
