/*
 * Maps the index chosen in the Dropdown beside it to a backend value, and rebuilds the captions
 * whenever the language changes.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>A drop-down whose options stand for values of the backend.</summary>
public sealed class ListBox : Component
{
    public required (string Value, string Turkish, string English)[] Items { get; init; }

    /// <summary>Empty until something is chosen.</summary>
    public string selectedValue
    {
        get => List.Value < 0 ? "" : Items[List.Value].Value;
        // An unknown value gives index -1, which reads back as an empty string.
        set => List.SetQuietly(Array.FindIndex(Items, item => item.Value == value));
    }

    public string selectedText => List.Caption;

    Dropdown List => Need<Dropdown>();

    protected override void OnEnabled()
    {
        Translation.Changed += Refresh;
        Refresh();
    }

    protected override void OnDisabled() => Translation.Changed -= Refresh;

    /// <summary>
    /// Keeps the order of Items, because selectedValue uses the option's index there.
    /// </summary>
    void Refresh() => List.Options = [.. Items.Select(item => Texts.Of(item.Turkish, item.English))];
}
