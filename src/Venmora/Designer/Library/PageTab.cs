using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>A tab of the library with a page of its own in place of lists.</summary>
public sealed class PageTab(SceneObject page) : LibraryTree
{
    static readonly VenmoraTreeNode nothing = new("");

    public override VenmoraTreeNode Root => nothing;
    public override SceneObject Page => page;

    public override LibraryCard CardOf(VenmoraTreeNode item, string name) => new() { Title = name };
}
