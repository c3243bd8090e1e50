using System.Collections;
using Engine;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <remarks>From a product into a showroom, where it is put on.</remarks>
public sealed partial class ProductScene
{
    const int NoShowroom = 598;

    /// <summary>Opens the page of showrooms.</summary>
    /// <param name="FilterScenes">Only those that take the product which was opened last; the visitor brings it along.</param>
    public void OpenImgMapSceneList(bool FilterScenes)
    {
        CloseGameMenu();
        if (FilterScenes && DownloadingMaterial?.productProperties is { } product)
            Run(OpenShowroomsFor(product));
        else
            Main.OpenImgMapSceneList();
    }

    /// <summary>The same for the first product of the open series.</summary>
    public void OpenImgMapSceneList_Serie()
    {
        CloseGameMenu();
        if (FirstOfSeries is { } product)
            Run(OpenShowroomsFor(product));
    }

    Product? FirstOfSeries => Page.Content.Object.All<MaterialDetailProperties>().FirstOrDefault()?.First;

    /// <summary>The open series can be seen in a room.</summary>
    internal bool IsInShowrooms => FirstOfSeries is { } product && MainScript.mainScriptInstance?.Showrooms.List.Take(product) == true;

    /// <summary>The page of a series says so as soon as the showrooms are known.</summary>
    IEnumerator AskForShowrooms()
    {
        yield return Main.Showrooms.List.Fetch();
        Page.OfferShowrooms();
    }

    IEnumerator OpenShowroomsFor(Product product)
    {
        (Product?, ProductCategory, bool) Seen() => (ProjectManagement.projectInstance!.ProductToShow, Page.Category, Page.ShowsFavourites);
        var (showrooms, seen) = (Main.Showrooms.List, Seen());
        yield return showrooms.Fetch();
        // Who looks at something else by now has given up.
        if (seen != Seen())
            yield break;
        if (showrooms.IsMissing)
            Ui.Toast(
                Texts.Of(
                    "Showroom listesi yüklenemedi. Bağlantınızı kontrol edip yeniden deneyin.",
                    "The showrooms could not be loaded. Check your connection and try again."
                ),
                "cloud-off",
                error: true
            );
        else if (!showrooms.Take(product))
            Ui.Toast(Texts.Of(NoShowroom), "info");
        else
        {
            ProjectManagement.projectInstance!.PlaceOfProduct = Place;
            Main.OpenImgMapSceneList(product);
        }
    }
}
