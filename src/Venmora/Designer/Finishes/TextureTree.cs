using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// The library of textures. For products that may only be covered with their own, it shows nothing else until the user asks for all.
/// </summary>
public sealed class TextureTree : LibraryTree
{
    static readonly VenmoraTreeNode nothing = new("");

    // What the user has set for a texture holds until the designer is left.
    readonly Dictionary<VenmoraTreeNode, TextureProperties> records = [];
    readonly SceneObject row;
    VenmoraTreeNode? own;

    public TextureTree()
    {
        var chip = new Toggle { Kind = ToggleKind.Chip };
        chip.SetQuietly(true);
        chip.Changed += _ => FreeFilter();
        FilterButton = new SceneObject("FilterButton", chip, new Row { Padding = (10, 0), Spacing = 6 })
        {
            Rect = { Height = 28 },
            Children = { Ui.Label("Text", "", TextStyle.Compact.Medium).Says("Kendi kumaşları", "Its own fabrics"), Ui.Icon("close", 14) },
        }.Hidden();
        row = new SceneObject("TextureFilters", new Flow { Spacing = 6 }) { Children = { FilterButton } };
    }

    /// <summary>What the user brings along; without it there are only the company's textures.</summary>
    public OwnPicture? Picture
    {
        get;
        init
        {
            field = value;
            if (value is not null)
                value.Changed += TellChange;
        }
    }

    /// <summary>There while the filter is on, and takes it off.</summary>
    public SceneObject FilterButton { get; }

    public override VenmoraTreeNode Root => own ?? All;
    public override SceneObject Filters => row;

    static VenmoraTreeNode All => Repository.CurrentOrNone?.VenmoraTextureLibraryTree ?? nothing;

    public override LibraryNotice? Missing =>
        own is { Count: 0 }
            ? new(
                "swatches",
                Texts.Of("Bu ürünün kendi kumaşı yok", "This product has no textures of its own"),
                "",
                Ui.Button("ShowAll", Texts.Of("Tüm dokuları göster", "Show all textures"), clicked: FreeFilter)
            )
        : All.Count > 0 || Repository.CurrentOrNone is { KatalogDownloadIsFinished: true } ? null
        : new("download", Texts.Of("Kitaplık yükleniyor", "The library is loading"));

    // What its cards tell.
    public event Action<TextureProperties>? Pressed;
    public event Action<TextureProperties>? Chosen;
    public event Action<TextureProperties, SceneObject>? Dragged;
    public event Action<TextureProperties>? Explained;

    /// <summary>At the beginning, before the company's own, stands the user's picture.</summary>
    public override IReadOnlyCollection<VenmoraTreeNode> Contents(VenmoraTreeNode open, string search) =>
        base.Contents(open, search) is var found && Picture is not null && search.Length == 0 && open == Root && found.Count > 0
            ? [OwnPicture.Node, .. found]
            : found;

    public override LibraryCard CardOf(VenmoraTreeNode item, string name) =>
        item == OwnPicture.Node
            ? Picture!.CardOf(Texts.Known(name))
            : CardOf(item, name, "", () => TextureProperties.Of(item.Node!), explains: true);

    /// <summary>The same for a tree that has records of its own.</summary>
    public LibraryCard CardOf(VenmoraTreeNode item, string name, string line, Func<TextureProperties> make, bool explains = false)
    {
        TextureProperties Record() => records.TryGetValue(item, out var known) ? known : records[item] = make();
        return new LibraryCard
        {
            Title = name,
            Line = line,
            Preview = item.PreviewURL,
            OnThisDevice = () => Products.OnThisDevice.Has(item.Node?.ObjectURL),
            Pressed = () => Pressed?.Invoke(Record()),
            Chosen = () => Chosen?.Invoke(Record()),
            Dragged = picture => Dragged?.Invoke(Record(), picture),
            Explain = explains ? () => Explained?.Invoke(Record()) : null,
        };
    }

    /// <summary>Shows only what the names find, each under its categories.</summary>
    public void FilterTextures(IEnumerable<string> names)
    {
        var found = new VenmoraTreeNode("Top");
        foreach (var name in names)
        foreach (var texture in All.searchTextureNode(name))
            CreateTree(texture, found);
        Show(found);
    }

    /// <summary>Copies a texture with its categories below another root. What is there already stays.</summary>
    /// <returns>The copy.</returns>
    public static VenmoraTreeNode CreateTree(VenmoraTreeNode node, VenmoraTreeNode root)
    {
        if (node is not { Parent: { } above, Node: { } record })
            return root;
        var parent = CreateTree(above, root);
        if (parent.Children.TryGetValue(node.ID ?? "", out var known))
            return known;
        var copy = new VenmoraTreeNode(node.ID, record);
        parent.Add(copy);
        return copy;
    }

    public void FreeFilter() => Show(null);

    void Show(VenmoraTreeNode? tree)
    {
        own = tree;
        FilterButton.Shown = own is not null;
        FilterButton.Need<Toggle>().SetQuietly(true);
        TellChange();
    }
}
