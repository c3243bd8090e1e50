namespace Engine;

/// <summary>
/// Of the toggles of a group at most one is on. Put it on the object around them, so that copies get a group of their own.
/// </summary>
public sealed class ToggleGroup : Component
{
    internal List<Toggle> Members { get; } = [];

    /// <summary>Whether the user may switch off the one that is on.</summary>
    public bool MayBeEmpty { get; set; }

    public Toggle? Chosen => Members.Find(member => member.On);

    internal void Join(Toggle member)
    {
        if (!Members.Contains(member))
            Members.Add(member);
    }

    /// <summary>The next one that can be chosen, for the arrow keys.</summary>
    internal Toggle? Beside(Toggle member, int direction)
    {
        var at = Members.IndexOf(member);
        for (var i = 1; i < Members.Count; i++)
        {
            var other = Members[(at + i * direction + Members.Count * i) % Members.Count];
            if (other is { Interactable: true } && other.HasObject && other.Object.ShownInTree)
                return other;
        }
        return null;
    }
}
