/*
 * Builds the tree of the company's products over the library's objects and textures, adds it to
 * the library's panel, and opens the customer form when the tree's Favourites raise Sending.
 */
using Engine;
using Venmora.Designer;

namespace Venmora.Browsing;

/// <summary>The company's own products in the designer's library.</summary>
public sealed partial class DesignerScene : Component
{
    public DesignerScene(ProductLibrary library)
    {
        Tree = new CompanyTree(library.Objects, library.Textures)
        {
            Name = "Company",
            Icon = "parquet",
            Turkish = "Ürünler",
            English = "Products",
            SearchesBelow = true,
            KeepsPlace = true,
        };
        Tree.Favourites.Sending += OpenCreateUserPanel;
        library.Panel.Add(Tree);
    }

    public CompanyTree Tree { get; }
}
