/*
 * Lays out one chip per filter group of the finder, followed by a button that clears the filters.
 * Both finder changes and language changes end in Refresh, which rebuilds the chips only when the
 * group list is another one and otherwise updates them in place.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>The filters of a list of products, in a line of chips.</summary>
/// <param name="chip">Makes a group's chip.</param>
/// <param name="first">Stands before the chips.</param>
public sealed class FilterBar(ProductFinder finder, float height, Func<FilterGroup, FiltrationProperties> chip, SceneObject? first = null)
    : Component
{
    IReadOnlyList<FilterGroup>? shown;
    SceneObject? clear;

    /// <summary>Whether the groups are of use for what is shown.</summary>
    public bool ShowsGroups
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            // Before the first Refresh there are no chips and no clear button to update.
            if (shown is not null)
                Refresh();
        }
    } = true;

    public SceneObject Make(string name)
    {
        var bar = new SceneObject(name, this, new Flow { Spacing = 6 });
        if (first is not null)
            bar.Children.Add(first);
        return bar;
    }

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
        // Forgetting the list forces a rebuild, since the button's text is fixed when it is made.
        shown = null;
        Refresh();
    }

    void Refresh()
    {
        if (shown != finder.Groups)
        {
            shown = finder.Groups;
            // Iterates over a copy because destroying may alter the children; first is kept and
            // stays in front.
            foreach (var old in Object.Children.ToArray())
                if (old != first)
                    old.Destroy();
            foreach (var group in shown)
                Object.Children.Add(chip(group).Make(height));
            Object.Children.Add(
                clear = Ui.Button("Clear", Texts.Of("Temizle", "Clear"), ButtonKind.Quiet, clicked: finder.ResetFilters, height: height)
            );
        }
        else
            foreach (var group in Object.Children)
                group.Get<FiltrationProperties>()?.Refresh();
        // Comes after both branches, so chips just made are hidden too.
        if (!ShowsGroups)
            foreach (var group in Object.Children)
                if (group.Get<FiltrationProperties>() is not null)
                    group.Shown = false;
        // Needs at least two chosen: with one, Skip(1) leaves nothing and the button stays hidden.
        clear!.Shown = ShowsGroups && finder.Chosen.Skip(1).Any();
    }
}
