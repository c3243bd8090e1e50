namespace LocalServer.Content;

/// <summary>Finds the folder with the demo content: beside a published program, else in the source tree above it.</summary>
public static class ContentFolder
{
    public static string Find() => Find(AppContext.BaseDirectory);

    internal static string Find(string start)
    {
        for (var folder = new DirectoryInfo(start); folder is not null; folder = folder.Parent)
        {
            foreach (var place in (string[])["content", "src/LocalServer/content"])
            {
                var candidate = Path.Combine(folder.FullName, place);
                if (File.Exists(Path.Combine(candidate, "products.json")))
                    return candidate;
            }
        }
        throw new DirectoryNotFoundException($"There is no folder \"content\" with the demo catalogue beside or above {start}.");
    }
}
