using Engine;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>The company's own products in the designer's library, by the names under which other tools know what the tab does.</summary>
public sealed partial class DesignerScene : Component
{
    readonly LibraryPanel panel;
    readonly RoutineQueue queue;

    public DesignerScene(ProductLibrary library)
    {
        (panel, queue) = (library.Panel, new RoutineQueue(this));
        Tree = new CompanyTree(library.Objects, library.Textures) { Name = "Company", Icon = "parquet", Turkish = "Ürünler", English = "Products", SearchesBelow = true, KeepsPlace = true };
        Tree.Favourites.Sending += OpenCreateUserPanel;
        panel.Add(Tree);
    }

    public CompanyTree Tree { get; }

    /// <summary>The id of the open series; empty while all of them are shown.</summary>
    public string CurrentCategoryID => panel.Tree == Tree ? panel.Node.ID ?? "" : "";

    /// <summary>Opens a series by its id.</summary>
    public void OpenMaterialPanel(string categoryId)
    {
        panel.Open(Tree);
        if (Tree.Root.FirstOrDefault(node => node.ID == categoryId) is { } series) panel.Open(series);
    }

    /// <summary>Back to all series.</summary>
    public void CloseMaterialPanel()
    {
        if (panel.Tree == Tree) panel.Open(Tree.Root);
    }

    public void SearchSelectedCategory(TextInput field)
    {
        panel.Open(Tree);
        panel.Find(field.Text);
    }

    /// <summary>Leaves the open series, and what was still to be done for it.</summary>
    public void ClearMaterialContent()
    {
        queue.Clear();
        CloseMaterialPanel();
    }
}
