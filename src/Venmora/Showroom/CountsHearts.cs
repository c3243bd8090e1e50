/*
 * Keeps a favourites button up to date: while enabled it listens for changes of the favourites and
 * of the language, and each of them rewrites tooltip, icon and number together.
 */
using Engine;
using Venmora.Browsing;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <summary>Writes on its button how many favourites there are.</summary>
sealed class CountsHearts : Component
{
    protected override void OnEnabled()
    {
        ProductManagement.FavoritesChanged += Write;
        Translation.Changed += Write;
        // Changes made while this was disabled were not heard, so everything is written afresh.
        Write();
    }

    protected override void OnDisabled()
    {
        ProductManagement.FavoritesChanged -= Write;
        Translation.Changed -= Write;
    }

    void Write()
    {
        // Without a login the count is 0, which empties the heart and hides the number.
        var count = LoginConfiguration.LoggedIn ? ProductManagement.FavoriteProducts().Count : 0;
        Need<Tooltip>().Text = Texts.Of("Favoriler", "Favourites");
        var icon = Object.FirstBelow<Icon>(hiddenToo: true)!;
        (icon.Filled, icon.Colour) = (count > 0, count > 0 ? Palette.Accent : null);
        var text = Object.FirstBelow<Text>(hiddenToo: true)!;
        (text.Content, text.Object.Shown) = ($"{count}", count > 0);
    }
}
