namespace Venmora.Browsing;

/// <summary>An option of a filter group as a list uses it.</summary>
public sealed class FilterProperties(FilterGroup group, Filter definition)
{
    public FilterGroup Group => group;
    public string Name { get; } = definition.FilterName is { Length: > 0 } name ? name : definition.FilterKey ?? "";

    /// <summary>What it looks for; also the name of its picture.</summary>
    public string Key { get; } = definition.FilterKey ?? "";

    /// <summary>Empty: it has no picture.</summary>
    public string PreviewURL { get; } = definition.PreviewURL ?? "";

    /// <summary>It has been chosen.</summary>
    public bool Filtered { get; internal set; }

    /// <summary>Choosing it finds something.</summary>
    public bool Offered { get; internal set; }
}
