using System.Globalization;

namespace Venmora.Backend;

static class LibraryText
{
    public static string? DisplayName(string? turkish, string? english, string? language) =>
        language == "TR" || string.IsNullOrEmpty(english) ? turkish : english;

    /// <summary>0 for anything but a whole number, so that one bad entry does not stop the library.</summary>
    public static int Number(string? text) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0;
}
