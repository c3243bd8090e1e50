namespace Venmora.Shell;

/// <summary>All texts of one language, as "Translation.txt" holds them.</summary>
public sealed class LanguagePack
{
    /// <summary>The code that the preference "Language" stores.</summary>
    public string? LanguageId { get; set; }
    public string? LanguageName { get; set; }

    /// <summary>There is a product catalogue in this language.</summary>
    public bool CatalogExists { get; set; }

    /// <summary>The language is written from right to left.</summary>
    public bool AlignToRight { get; set; }
    public bool StripFiltration { get; set; }

    /// <summary>The picture on the language's button.</summary>
    public string? PreviewURL { get; set; }

    /// <summary>The text with the id n is element n.</summary>
    public List<string?> LanguageFields { get; set; } = [];
}
