using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>The filters of a list of products, in a line of chips.</summary>
/// <param name="chip">Makes a group's chip.</param>
public sealed class FilterBar(ProductFinder finder, float height, Func<FilterGroup, FiltrationProperties> chip) : Component
{
    IReadOnlyList<FilterGroup>? shown;
    SceneObject? clear;

    public SceneObject Make(string name) => new(name, this, new Flow { Spacing = 6 });

    protected override void OnEnabled()
    {
        finder.Changed += Refresh;
        Translation.Changed += ShowAnew;
        ShowAnew();
    }

    protected override void OnDisabled()
    {
        finder.Changed -= Refresh;
        Translation.Changed -= ShowAnew;
    }

    void ShowAnew()
    {
        shown = null;
        Refresh();
    }

    void Refresh()
    {
        if (shown != finder.Groups)
        {
            shown = finder.Groups;
            foreach (var old in Object.Children.ToArray()) old.Destroy();
            foreach (var group in shown) Object.Children.Add(chip(group).Make(height));
            Object.Children.Add(clear = Ui.Button("Clear", Texts.Of("Temizle", "Clear"), ButtonKind.Quiet, clicked: finder.Clear, height: height));
        }
        else
            foreach (var group in Object.Children)
                group.Get<FiltrationProperties>()?.Refresh();
        clear!.Shown = finder.Chosen.Skip(1).Any();
    }
}
