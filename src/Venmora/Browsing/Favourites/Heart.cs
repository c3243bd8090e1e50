/*
 * Draws a round heart button over a product and keeps it in step with the favourites. A press goes
 * to Favourites.Current, and the icon is not touched here but redrawn by Refresh when
 * ProductManagement.FavoritesChanged is raised.
 */
using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>Says whether a product is a favourite, and changes that. Guests have none.</summary>
public sealed class Heart : Component
{
    const int Add = 703,
        Remove = 704,
        Added = 273,
        Removed = 274;

    public required Product Product { get; init; }

    /// <param name="size">As it is drawn; it reacts in a wider place.</param>
    /// <param name="tells">Says in words too what has changed.</param>
    public static SceneObject Make(Product product, float size = 36, bool tells = false)
    {
        // Tell runs only once the backend has agreed and the choice still stands, so the toast can
        // come well after the press. A size of 36 gives a radius of 18 and a target of 44.
        var button = Ui.IconButton("Favorite", "heart", "", () => Favourites.Current.Toggle(product, tells ? Tell : null), size);
        (button.Need<Button>().Radius, button.Need<Button>().LeastTarget) = (size / 2, size + 8);
        return new SceneObject(
            "Heart",
            new Image { Colour = Palette.Surface.WithOpacity(0.95f), Radius = size / 2 },
            new Row(),
            new Heart { Product = product }
        )
        {
            Children = { button },
        };
    }

    static void Tell(bool added) => World.Current.Interface.Toast(Texts.Of(added ? Added : Removed), "heart");

    protected override void OnCreated() => Refresh();

    protected override void OnEnabled()
    {
        ProductManagement.FavoritesChanged += Refresh;
        // Catches up with changes raised while it was not subscribed.
        Refresh();
    }

    protected override void OnDisabled() => ProductManagement.FavoritesChanged -= Refresh;

    void Refresh()
    {
        var chosen = ProductManagement.IsFavorite(Product);
        // Relies on Make adding the button as first child. Guests lose the button and its backing,
        // while this component stays subscribed.
        var button = Object.Children[0];
        (button.Shown, Need<Image>().Enabled) = (LoginConfiguration.LoggedIn, LoginConfiguration.LoggedIn);
        var icon = button.Child("Icon")!.Need<Icon>();
        (icon.Filled, icon.Colour) = (chosen, chosen ? Palette.Accent : null);
        button.Need<Tooltip>().Text = Texts.Of(chosen ? Remove : Add);
    }
}
