using System.Text.RegularExpressions;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Offers;

/// <summary>
/// What the notes of a stored line say of its product, as people read it: a size that differs from the catalogue's, and the fabrics that
/// were put on it. "120 × 87 × 60 cm · Doğal Keten, Taba Deri".
/// </summary>
/// <param name="Fabrics">By their Turkish names, like all that is stored of an offer.</param>
sealed partial record LineNotes(string? Sizes, string Fabrics)
{
    const string Unit = " cm",
        Between = " · ",
        Comma = ", ";

    public static string Join(IEnumerable<string> fabrics) => string.Join(Comma, fabrics);

    /// <summary>Absent where there is nothing to say.</summary>
    public string? Write() =>
        string.Join(Between, new[] { Sizes is null ? "" : Sizes + Unit, Fabrics }.Where(text => text.Length > 0)) is { Length: > 0 } notes
            ? notes
            : null;

    /// <summary>Whatever else somebody has noted is kept with the fabrics.</summary>
    public static LineNotes Read(string? notes)
    {
        if (string.IsNullOrWhiteSpace(notes))
            return new(null, "");
        var size = Size().Match(notes);
        return size.Success ? new(size.Groups[1].Value, notes[size.Length..]) : new(null, notes);
    }

    /// <summary>The fabrics in the user's language.</summary>
    public string ShownFabrics =>
        Texts.InTurkish || Fabrics.Length == 0 || Repository.CurrentOrNone?.VenmoraTextureLibraryTree is not { } library
            ? Fabrics
            : Join(
                Fabrics
                    .Split(Comma)
                    .Select(name => library.getAllItems().Find(texture => texture.Node?.Name == name)?.NameIn(Texts.Language) ?? name)
            );

    [GeneratedRegex(@"^(\d+([.,]\d+)?( × \d+([.,]\d+)?){2}) cm( · |$)")]
    private static partial Regex Size();
}
