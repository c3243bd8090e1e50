using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>A tree of things to choose from, as a tab of the library shows it.</summary>
public abstract class LibraryTree
{
    public required string Name { get; init; }
    public required string Icon { get; init; }

    /// <summary>The tab's words.</summary>
    public required string Turkish { get; init; }
    public required string English { get; init; }

    /// <summary>A search goes through the open category only.</summary>
    public bool SearchesBelow { get; init; }

    /// <summary>A search that is emptied leads back to the open category, not to the first ones.</summary>
    public bool KeepsPlace { get; init; }

    /// <summary>Raised when something else is to be shown: the tree has arrived, or what narrows it has changed.</summary>
    public event Action? Changed;

    public abstract VenmoraTreeNode Root { get; }

    /// <summary>Stands below the way to the open category and narrows what is shown there.</summary>
    public virtual SceneObject? Filters => null;

    /// <summary>Whether they are of use for what is shown now.</summary>
    public virtual bool ShowsFilters => Filters is not null;

    /// <summary>What the tab shows in place of lists, where it is no matter of choosing from many.</summary>
    public virtual SceneObject? Page => null;

    /// <summary>What a category shows, or what is found from there by typed letters.</summary>
    public virtual IReadOnlyCollection<VenmoraTreeNode> Contents(VenmoraTreeNode open, string search) =>
        search.Length == 0 ? open : (SearchesBelow ? open : Root).Find(search);

    /// <summary>How much the whole tree has for typed letters; other tabs offer it.</summary>
    public virtual int CountOf(string search) => Root.Find(search).Count;

    /// <summary>Why there is nothing at all; absent while the tree has something.</summary>
    public virtual LibraryNotice? Missing => null;

    /// <summary>The card of a product or a texture; categories have cards of their own.</summary>
    public abstract LibraryCard CardOf(VenmoraTreeNode item, string name);

    protected void TellChange() => Changed?.Invoke();
}
