namespace Venmora.Browsing;

/// <summary>The filter groups of one language and of some categories, as "Filtration_Imaged.txt" holds them.</summary>
public sealed class Filtration
{
    public string? LangId { get; set; }

    /// <summary>The categories that offer the groups, whatever the language in use.</summary>
    public List<int>? CategoryID { get; set; }

    public List<FiltrationCategory>? FiltrationCategories { get; set; }
}

/// <summary>A group of options that test the same member of a product.</summary>
public sealed class FiltrationCategory
{
    /// <summary>The title in Turkish; <see cref="StoredText"/> gives it in the language in use.</summary>
    public string? FiltrationName { get; set; }

    /// <summary>The exact name of the product's member.</summary>
    public string? FilterVariable { get; set; }

    public bool SingleChoice { get; set; }
    public bool IncludedInScene { get; set; }
    public bool HasImage { get; set; }
    public List<Filter>? FilterList { get; set; }
}

/// <summary>An option of a group.</summary>
public sealed class Filter
{
    /// <summary>The label in Turkish.</summary>
    public string? FilterName { get; set; }

    /// <summary>A part of the text, or "1" for yes; also the name of the option's kept picture.</summary>
    public string? FilterKey { get; set; }

    /// <summary>Empty: the option has no picture.</summary>
    public string? PreviewURL { get; set; }
}
