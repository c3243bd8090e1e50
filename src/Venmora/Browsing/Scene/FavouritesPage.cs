/*
 * Fills a collection page with the favourites, one titled list for each series, or with a message
 * when there are none to show. Show builds the content and adds it to what the page holds, without
 * clearing anything first. Follow answers later changes while IsOpen is set: it either has the
 * page refreshed or corrects only the count.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>What the visitor has kept, by series, and what he can do with all of it.</summary>
public sealed class FavouritesPage
{
    const int None = 85;

    readonly ProductScene scene;
    readonly CollectionPage page;

    public FavouritesPage(ProductScene scene, CollectionPage page)
    {
        (this.scene, this.page) = (scene, page);
        Tools = FavouriteTools.Make(scene.OpenCreateUserPanel, height: 40).Sized(grow: 1);
    }

    public SceneObject Tools { get; }
    public bool IsOpen { get; set; }

    /// <summary>Whose heart is taken away here stays in sight, so that it can be given back.</summary>
    internal void Follow()
    {
        if (!IsOpen)
            return;
        // The tiles stay as they are while favourites remain: of three, taking one away only
        // changes the count to 2. At zero, or when nothing has been built yet, the page is
        // refreshed.
        if (page.Content.Object.Children.Count == 0 || ProductManagement.FavoriteProducts().Count == 0)
            page.Refresh();
        else
            page.ShowCount(ProductManagement.FavoriteProducts().Count);
    }

    public void Show()
    {
        var products = ProductManagement.FavoriteProducts();
        page.ShowCount(products.Count);
        if (products.Count == 0)
        {
            SayNone();
            return;
        }
        // Passed on as the place where small lists share columns. There each section is only as
        // wide as its products: two cells of 200 with a space of 20 make 420.
        var lists = new SceneObject(
            "Lists",
            new SharedColumns { SmallestColumn = page.Content.CellSize.X, Spacing = page.Content.CellSpace.X }
        );
        page.Content.Object.Children.Add(lists);
        // Products whose parent is not found are gathered under the whole collection, so none is
        // dropped. The series come in the order in which their first product appears.
        foreach (var series in products.GroupBy(product => ProductManagement.FindParentCategory(product) ?? ProductManagement.Collection))
            new MaterialDetailProperties(scene) { productList = [.. series], isFavorite = true }.Show(
                page.Content,
                StoredText.Of(series.Key.Title),
                lists
            );
    }

    void SayNone()
    {
        // An empty result proves that there are no favourites only once the list is there and the
        // scene awaits no products. Until then it means a failed load, which offers another try,
        // or one still under way.
        if (ProductManagement.FavoriteList is not null && !scene.AwaitsProducts)
            page.Say(
                "heart",
                Texts.Of("Henüz favoriniz yok", "No favourites yet"),
                Texts.Of(None),
                Ui.Button(
                    "Browse",
                    Texts.Of("Ürünlere göz at", "Browse the products"),
                    clicked: scene.CloseFavoritesPanel,
                    height: Ui.Large
                )
            );
        else if (Favourites.Current.Failed)
            page.Say(
                "cloud-off",
                Texts.Of("Favoriler yüklenemedi", "Your favourites could not be loaded"),
                Texts.Of("Bağlantınızı kontrol edip yeniden deneyin.", "Check your connection and try again."),
                Ui.Button(
                    "Again",
                    Texts.Of("Yeniden dene", "Try again"),
                    icon: "refresh",
                    clicked: () => Favourites.Current.Load(),
                    height: Ui.Large
                )
            );
        else
            page.Say("heart", Texts.Of("Favoriler yükleniyor", "Your favourites are loading"), "");
    }
}
