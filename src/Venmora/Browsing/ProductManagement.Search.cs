/*
 * Substring test that gives false for null on either side; the caller's comparison decides whether
 * letter case counts.
 */
namespace Venmora.Browsing;

public static partial class ProductManagement
{
    public static bool ContainsCaseInsensitive(string? source, string? toFind, StringComparison comparison) =>
        source is not null && toFind is not null && source.Contains(toFind, comparison);
}
