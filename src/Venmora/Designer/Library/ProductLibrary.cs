using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// The library in the designer: open beside the room until the arrow at the view's corner closes it. On a terminal in a shop it lies over
/// the whole window, and a room that was chosen is seen first.
/// </summary>
public sealed class ProductLibrary : Component
{
    readonly Place place;
    readonly SceneObject page;
    readonly Icon arrow;
    bool wanted = !ModuleConfiguration.KIOSK_Mod;

    public ProductLibrary(Place drawer)
    {
        Panel = new LibraryPanel(Objects, OtherObjects, Textures);
        Objects.Explained += ShowDetails;
        OtherObjects.Explained += ShowDetails;
        (place, page) = ModuleConfiguration.KIOSK_Mod ? (FullScreen, MakePage()) : (drawer, Panel.Object);
        // The arrow floats over the room, so this component hears when the room is shown and when it is left.
        _ = new SceneObject(
            "LibraryArrow",
            this,
            new Image
            {
                Colour = Palette.Surface,
                Radius = 12,
                Elevation = 2,
                Catches = true,
            },
            new Row { Padding = 4 }
        )
        {
            Children =
            {
                // Nobody learns from a finger what an arrow means.
                (
                    ModuleConfiguration.KIOSK_Mod
                        ? Ui.Button("ToggleLibrary", "", ButtonKind.Quiet, "chevron-right", Toggle)
                        : Ui.IconButton("ToggleLibrary", "chevron-right", "", Toggle)
                ).Says("Kitaplık", "Library"),
            },
        };
        arrow = Object.FirstBelow<Icon>()!;
        Object.Rect.Pin(1, 1, -16, -16);
    }

    public ProductTree Objects { get; } =
        new(session => session.VenmoraObjectLibraryTree)
        {
            Name = "Objects",
            Icon = "cabinet",
            Turkish = "Objeler",
            English = "Objects",
            SearchesBelow = true,
        };
    public ProductTree OtherObjects { get; } =
        new(session => session.VenmoraOtherObjectLibraryTree, other: true)
        {
            Name = "OtherObjects",
            Icon = "lamp",
            Turkish = "Dekor",
            English = "Decor",
        };
    public TextureTree Textures { get; } =
        new()
        {
            Picture = new OwnPicture(),
            Name = "Textures",
            Icon = "swatches",
            Turkish = "Dokular",
            English = "Textures",
        };
    public LibraryPanel Panel { get; }

    /// <summary>Lies over the whole window.</summary>
    public Place FullScreen { get; } = new("FullScreenLibrary", new Image { Colour = Palette.Page, Catches = true });

    public bool IsOpen => place.Has(page);

    SceneObject MakePage()
    {
        Panel.SmallestCard = 200;
        // What was chosen goes into the room behind the page.
        Panel.Wanted += _ => Close();
        foreach (var tree in (ProductTree[])[Objects, OtherObjects])
        {
            tree.Chosen += _ => Close();
            tree.Dragged += (_, _) => Close();
        }
        FullScreen.Object.Filling();
        return new SceneObject("Page", new Column(), new ClosesOnEscape { Close = Close })
        {
            Children = { DrawerHead.Make("Kitaplık", "Library", Close), Panel.Object.Sized(grow: 1) },
        }.Filling();
    }

    public void Open()
    {
        wanted = true;
        place.Open(page);
    }

    /// <summary>Opens it as soon as there is something in it.</summary>
    public void Offer()
    {
        wanted = true;
        OpenWhenFilled();
    }

    public void Close()
    {
        wanted = false;
        place.Close(page);
    }

    /// <summary>Closes it for somebody who needs the whole view. What is given back opens it again.</summary>
    public Action Rest()
    {
        if (!IsOpen)
            return () => { };
        Close();
        return Open;
    }

    /// <summary>Tells of a product in the library's place; the way back leads to the library.</summary>
    public void ShowDetails(ObjectProperties product)
    {
        Open();
        Panel.ShowDetails(product);
    }

    void Toggle()
    {
        if (IsOpen)
            Close();
        else
            Open();
    }

    protected override void OnEnabled()
    {
        place.Changed += ShowArrow;
        Object.World!.Interface.ShapeChanged += ShowArrow;
        if (Repository.CurrentOrNone is { } session)
            session.LibraryChanged += OpenWhenFilled;
        OpenWhenFilled();
        ShowArrow();
    }

    protected override void OnDisabled()
    {
        place.Changed -= ShowArrow;
        if (Object.World is { } world)
            world.Interface.ShapeChanged -= ShowArrow;
        if (Repository.CurrentOrNone is { } session)
            session.LibraryChanged -= OpenWhenFilled;
        place.Close(page);
    }

    /// <summary>An empty library would only take room from the view.</summary>
    void OpenWhenFilled()
    {
        if (wanted && Objects.Root.Count > 0)
            Open();
    }

    void ShowArrow()
    {
        var tall = Object.World!.Interface.Shape == WindowShape.Tall;
        arrow.Name = (IsOpen, tall) switch
        {
            (true, true) => "chevron-down",
            (false, true) => "chevron-up",
            (true, false) => "chevron-right",
            _ => "chevron-left",
        };
    }
}
