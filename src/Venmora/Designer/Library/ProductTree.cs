using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>A library of products to furnish with.</summary>
/// <param name="other">The library of other objects: the backend has no details of them.</param>
public sealed class ProductTree(Func<Repository, VenmoraTreeNode> root, bool other = false) : LibraryTree
{
    static readonly VenmoraTreeNode nothing = new("");

    /// <summary>Raised when a product was chosen. While nobody takes it, it is explained.</summary>
    public event Action<ObjectProperties>? Chosen;

    /// <summary>Raised when the pointer takes a product along, out of the list; told with the element that shows its picture.</summary>
    public event Action<ObjectProperties, SceneObject>? Dragged;

    /// <summary>Raised when the user wants to know more about a product.</summary>
    public event Action<ObjectProperties>? Explained;

    public override VenmoraTreeNode Root => Repository.CurrentOrNone is { } session ? root(session) : nothing;

    /// <summary>Stands above lists with kitchen units.</summary>
    public SceneObject KitchenTools { get; } = new("KitchenTools", new Row());

    public override SceneObject? Filters => KitchenTools;
    public override bool ShowsFilters => KitchenTools.Children.Count > 0 && hasUnits;

    bool hasUnits;

    public override IReadOnlyCollection<VenmoraTreeNode> Contents(VenmoraTreeNode open, string search)
    {
        var contents = base.Contents(open, search);
        hasUnits = contents.Any(node => node.NodeObject?.IsKitchenUnit() == true);
        return contents;
    }

    public override LibraryNotice? Missing =>
        Root.Count > 0 || Repository.CurrentOrNone is { KatalogDownloadIsFinished: true }
            ? null
            : new("download", Texts.Of("Kitaplık yükleniyor", "The library is loading"));

    public override LibraryCard CardOf(VenmoraTreeNode item, string name) => CardOf(item, name, () => ProductOf(item));

    /// <summary>The same for a tree that has records of its own.</summary>
    public LibraryCard CardOf(VenmoraTreeNode item, string name, Func<ObjectProperties> product) =>
        new()
        {
            Title = name,
            Code = item.ID,
            Preview = item.PreviewURL,
            OnThisDevice = () => Products.OnThisDevice.Has(item.ID),
            Chosen = () => (Chosen ?? Explained)?.Invoke(product()),
            Dragged = picture => Dragged?.Invoke(product(), picture),
            Explain = other ? null : () => Explained?.Invoke(product()),
        };

    ObjectProperties ProductOf(VenmoraTreeNode item)
    {
        var product = new ObjectProperties { onizlemesi = Previews.Of(World.Current).Known(item.PreviewURL) };
        product.Fill(item, other);
        return product;
    }
}
