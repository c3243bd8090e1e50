/*
 * Builds a temporary content folder that a test can alter while the demo's own files stay as they
 * are. Folders that are not changed are linked, and the lists are copied.
 */
using LocalServer.Content;
using Newtonsoft.Json.Linq;

namespace Venmora.Tests.Workspace;

/// <summary>The demo's content, whose lists can be changed to those of another company.</summary>
sealed class OwnCatalogue : IDisposable
{
    public OwnCatalogue()
    {
        var demo = ContentFolder.Find();
        // The server folder must not be linked, or Change would write through the link into the
        // demo's lists.
        foreach (var folder in Directory.GetDirectories(demo))
            if (Path.GetFileName(folder) is var name and not "server")
                Directory.CreateSymbolicLink(Path.Combine(Folder, name), folder);
        var lists = Directory.GetFiles(Path.Combine(demo, "server", "files"), "*", SearchOption.AllDirectories);
        foreach (var file in Directory.GetFiles(demo).Concat(lists))
        {
            var copy = Path.Combine(Folder, Path.GetRelativePath(demo, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("venmora-").FullName;

    public void Change(string list, Action<JToken> change)
    {
        var file = Path.Combine(Folder, "server", "files", list);
        var items = JToken.Parse(File.ReadAllText(file));
        change(items);
        File.WriteAllText(file, items.ToString());
    }

    /// <summary>
    /// The recursive deletion removes the links themselves and does not go into the folders they
    /// point to.
    /// </summary>
    public void Dispose() => Directory.Delete(Folder, recursive: true);
}
