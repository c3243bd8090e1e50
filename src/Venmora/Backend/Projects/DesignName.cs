using System.Globalization;
using Venmora.Shell;

namespace Venmora.Backend;

/// <summary>How people know a design. Texts that only fill a field of its record are never shown.</summary>
public static class DesignName
{
    /// <summary>The title of the design that a customer's new room begins with.</summary>
    public const string First = "DefaultDesign";

    /// <summary>The description of a design that nobody has described.</summary>
    public const string Undescribed = "Tasarim";

    static string Own(string? text) => text is null or First or Undescribed ? "" : text.Trim();

    /// <summary>What the user reads for a design, whether or not somebody has named it.</summary>
    public static string Shown(RoomDesignDTO? design) => Of(design).Name is { Length: > 0 } name ? name : Texts.Of("Tasarım", "Design");

    /// <summary>What stands for the design, and what follows it: whoever described a numbered design knows it by that.</summary>
    public static (string Name, string Line) Of(RoomDesignDTO? design)
    {
        var (title, description) = (Own(design?.Title), Own(design?.Description));
        return description.Length > 0 && (title.Length == 0 || int.TryParse(title, NumberStyles.None, CultureInfo.InvariantCulture, out _))
            ? (description, title)
            : (title, description);
    }
}
