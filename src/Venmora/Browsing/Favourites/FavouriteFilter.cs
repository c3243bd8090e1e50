using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>A chip that leaves only the favourites in a list, and beside it what can be done with all of them.</summary>
public sealed class FavouriteFilter(ProductFinder finder) : Component
{
    const int None = 85;

    SceneObject? chip,
        more;

    /// <summary>Guests have no favourites.</summary>
    public bool IsOffered => LoginConfiguration.LoggedIn;

    /// <summary>The list holds every favourite there can be. Where it does not, emptying it would take away what nobody sees.</summary>
    public bool ShowsAll { get; init; } = true;

    /// <summary>Raised when the favourites are to go to a customer.</summary>
    public event Action? Sending;

    public SceneObject Make(float height)
    {
        chip = Ui.Toggle("FavouritesChip", ToggleKind.Chip, " ", Choose, icon: "heart")
            .Says("Favoriler", "Favourites")
            .Sized(height: height);
        more = Ui.IconButton("FavouritesMenu", "more", " ", OpenMenu, height)
            .Says("Favorilerle ne yapılabilir", "What to do with the favourites");
        return new SceneObject("Favourites", this, new Row { Spacing = 2 }) { Children = { chip, more } };
    }

    protected override void OnEnabled()
    {
        ProductManagement.FavoritesChanged += Follow;
        finder.Changed += Refresh;
        Refresh();
    }

    protected override void OnDisabled()
    {
        ProductManagement.FavoritesChanged -= Follow;
        finder.Changed -= Refresh;
    }

    /// <summary>Shows the favourites, or everything again.</summary>
    public void Choose(bool wanted)
    {
        if (wanted && ProductManagement.FavoriteProducts().Count == 0)
        {
            Object.World!.Interface.Toast(Texts.Of(None), "heart");
            Refresh();
        }
        else
            finder.OnlyFavourites = wanted;
    }

    void Follow()
    {
        if (!finder.OnlyFavourites)
            Refresh();
        else if (ProductManagement.FavoriteProducts().Count == 0)
            finder.OnlyFavourites = false;
        else
            finder.Refresh();
    }

    void Refresh()
    {
        chip!.Need<Toggle>().SetQuietly(finder.OnlyFavourites);
        (chip.Shown, more!.Shown) = (IsOffered, finder.OnlyFavourites);
    }

    void OpenMenu()
    {
        List<MenuItem> items = [new(Texts.Of("Bağlantıyı paylaş", "Share the link"), Favourites.ShareLink) { Icon = "share" }];
        // Customers have nobody to serve.
        if (!LoginConfiguration.Customer)
            items.Add(new(Texts.Of("Müşteriye gönder", "Send to a customer"), () => Sending?.Invoke()) { Icon = "mail" });
        if (ShowsAll)
            items.Add(new(Texts.Of("Listeyi boşalt", "Empty the list"), Favourites.Current.AskToEmpty) { Icon = "trash", Danger = true });
        Object.World!.Interface.OpenMenu(more!, items);
    }
}
