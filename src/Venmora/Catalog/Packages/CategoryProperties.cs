using Engine;

namespace Venmora.Catalog;

/// <summary>The card of a category that a catalogue brings along.</summary>
public sealed class CategoryProperties : Component
{
    public string? KategorininIsmi { get; set; }
    public string? KategorininIsmiEN { get; set; }
    public string? PreviewURL { get; set; }
    public bool altKategorisiVarMi { get; set; }
}

/// <summary>The card of a category inside another one.</summary>
public sealed class SubCategoryProperties : Component
{
    public string? AltKategorininIsmi { get; set; }
    public string? AltKategorininIsmiEN { get; set; }

    /// <summary>The category around it.</summary>
    public string? hangiKategoriyeAit { get; set; }

    public string? PreviewURL { get; set; }
    public bool altKategorisiVarMi { get; set; }
}

/// <summary>The English words of a product's card.</summary>
public sealed class ObjectPropertiesEN : Component
{
    public string? kodu { get; set; }
    public string? objeninIsmi { get; set; }
}
