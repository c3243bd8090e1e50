/*
 * Builds a temporary content folder for tests and deletes it on Dispose. The constructor copies
 * the JSON files and three subfolders under their relative paths, then writes one small generated
 * JPEG under three names for each material folder.
 */
using LocalServer.Content;
using SkiaSharp;

namespace LocalServer.Tests.Content;

/// <summary>The demo content in a folder of its own, with tiny pictures in place of the materials' large ones.</summary>
public sealed class ContentCopy : IDisposable
{
    public string Root { get; } = Directory.CreateTempSubdirectory("content").FullName;
    /// <summary>
    /// Lies one level below Root, so a test can put folders of its own beside it and have them
    /// deleted too.
    /// </summary>
    public string Folder => Path.Combine(Root, "content");

    public ContentCopy()
    {
        var from = ContentFolder.Find();
        foreach (
            var file in Directory
                .EnumerateFiles(from, "*.json")
                .Select(f => Path.GetFileName(f))
                .Concat(
                    ((string[])["models", "server/files", "rooms"]).SelectMany(f =>
                        Directory
                            .EnumerateFiles(Path.Combine(from, f), "*", SearchOption.AllDirectories)
                            .Select(p => Path.GetRelativePath(from, p))
                    )
                )
        )
        {
            // File.Copy does not create folders, so the parent is made first; an existing one does
            // no harm.
            Directory.CreateDirectory(Path.GetDirectoryName(At(file))!);
            File.Copy(Path.Combine(from, file), At(file));
        }

        using var picture = new SKBitmap(8, 8);
        // Pixel 10, for example, lands in column 2 of row 1 and is brown, since 10 % 3 is 1.
        for (var i = 0; i < 64; i++)
            picture.SetPixel(i % 8, i / 8, i % 3 == 0 ? SKColors.Beige : SKColors.Brown);
        var bytes = picture.Encode(SKEncodedImageFormat.Jpeg, 90).ToArray();
        foreach (var material in Directory.EnumerateDirectories(Path.Combine(from, "materials")).Select(Path.GetFileName))
        {
            Directory.CreateDirectory(At("materials", material!));
            foreach (var map in (string[])["albedo", "normal", "rough"])
                File.WriteAllBytes(At("materials", material!, map + ".jpg"), bytes);
        }
    }

    public string At(params string[] path) => Path.Combine([Folder, .. path]);

    public void Dispose() => Directory.Delete(Root, true);
}
