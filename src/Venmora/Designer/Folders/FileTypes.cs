namespace Venmora.Designer;

/// <summary>Kinds of files as patterns: "*." for folders alone, "*.*" for all, "*.txt" for those with this ending.</summary>
static class FileTypes
{
    public const string Folders = "*.",
        All = "*.*";

    public sealed record Offer(string Pattern, string Turkish, string English);

    public static readonly Offer[] Offered =
    [
        new(Folders, "Klasörler", "Folders"),
        new("*.txt", "Proje dosyaları", "Project files"),
        new(All, "Tüm dosyalar", "All files"),
    ];

    /// <summary>
    /// 0 for a pattern; else what is wrong: it is too short (−1), begins otherwise (1) or has other signs in its ending (2).
    /// </summary>
    public static int GetSupportTypeErrotID(string pattern) =>
        pattern.Length < 2 ? -1
        : !pattern.StartsWith(Folders, StringComparison.Ordinal) ? 1
        : pattern == All || pattern.AsSpan(2).IndexOfAnyExcept(letters) < 0 ? 0
        : 2;

    static readonly System.Buffers.SearchValues<char> letters = System.Buffers.SearchValues.Create(
        "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789"
    );
}
