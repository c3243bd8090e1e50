/*
 * Reads the resources embedded in this assembly, one by its exact name or the names below a
 * folder.
 */
namespace LocalServer;

/// <summary>Files that are part of the program itself.</summary>
static class Resources
{
    public static string Text(string name)
    {
        using var reader = new StreamReader(
            typeof(Resources).Assembly.GetManifestResourceStream(name)
                ?? throw new FileNotFoundException("The program has no such resource.", name)
        );
        return reader.ReadToEnd();
    }

    /// <summary>
    /// Pass the folder without a slash, which is added here: "a" finds "a/b" but not "ab/c".
    /// </summary>
    public static IEnumerable<string> Names(string folder) =>
        typeof(Resources)
            .Assembly.GetManifestResourceNames()
            .Where(name => name.StartsWith(folder + "/", StringComparison.Ordinal))
            .Order();
}
