/*
 * Finds the parent of a folder or file without throwing for malformed or unreachable paths;
 * FileBrowser reads the empty result for a root as the way to the top.
 */
namespace Venmora.Designer;

/// <summary>Parents of paths; empty where there is none, or no path.</summary>
public static class PathUtil
{
    public static string GetDirectoryParentPath(string path) => Try(() => new DirectoryInfo(path).Parent?.FullName);

    public static string GetFileParentPath(string path) => Try(() => new FileInfo(path).DirectoryName);

    /// <summary>
    /// The path is parsed inside the delegate, so that errors from the constructors are caught here
    /// too.
    /// </summary>
    static string Try(Func<string?> find)
    {
        try
        {
            return find() ?? "";
        }
        catch (Exception error)
            when (error
                    is ArgumentException
                        or IOException
                        or NotSupportedException
                        or UnauthorizedAccessException
                        or System.Security.SecurityException
            )
        {
            return "";
        }
    }
}
