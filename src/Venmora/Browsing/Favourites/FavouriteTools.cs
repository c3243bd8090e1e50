using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>What can be done with all favourites together: hand on their list, send them to a customer, or empty it.</summary>
public sealed class FavouriteTools : Component
{
    /// <param name="send">Asks for the customer who is to get them.</param>
    public static SceneObject Make(Action send, float height)
    {
        static SceneObject Tool(
            string name,
            string icon,
            string turkish,
            string english,
            Action clicked,
            float height,
            ButtonKind kind = ButtonKind.Secondary
        ) => Ui.Button(name, "", kind, icon, clicked, height).Says(turkish, english);
        return new SceneObject("FavouriteTools", new FavouriteTools(), new Flow { Spacing = 8 })
        {
            Children =
            {
                Tool("ShareFavoritesButton", "share", "Bağlantıyı paylaş", "Share the link", Favourites.ShareLink, height),
                Tool("ShareButton", "mail", "Müşteriye gönder", "Send to a customer", send, height),
                Tool(
                    "EmptyFavoritesButton",
                    "trash",
                    "Listeyi boşalt",
                    "Empty the list",
                    () => Favourites.Current.AskToEmpty(),
                    height,
                    ButtonKind.Quiet
                ),
            },
        };
    }

    protected override void OnEnabled()
    {
        ProductManagement.FavoritesChanged += Follow;
        Follow();
    }

    protected override void OnDisabled() => ProductManagement.FavoritesChanged -= Follow;

    void Follow()
    {
        foreach (var tool in Object.Children)
            tool.Shown = ProductManagement.FavoriteProducts().Count > 0;
        // Customers have nobody to serve.
        if (LoginConfiguration.Customer)
            Object.Child("ShareButton")!.Shown = false;
    }
}
