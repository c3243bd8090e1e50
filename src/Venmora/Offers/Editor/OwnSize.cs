using System.Text.RegularExpressions;

namespace Venmora.Offers;

/// <summary>A size that differs from the catalogue's stands in the notes of a stored line, as people read it: "120 × 87 × 60 cm".</summary>
static partial class OwnSize
{
    const string Unit = " cm";

    public static string Write(string sizes) => sizes + Unit;

    /// <summary>Absent where the notes say something else.</summary>
    public static string? Read(string? notes) => notes is not null && Pattern().IsMatch(notes) ? notes[..^Unit.Length] : null;

    [GeneratedRegex(@"^\d+([.,]\d+)?( × \d+([.,]\d+)?){2} cm$")]
    private static partial Regex Pattern();
}
