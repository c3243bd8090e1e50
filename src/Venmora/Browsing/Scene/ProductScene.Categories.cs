/*
 * Brings a visitor into the collection at a given place and opens its categories. Arrive starts
 * Open, which loads the catalogue if it is not current, fills the tree, opens the series and then
 * restores words, filters, favourites and the product seen up close. Place captures the same state
 * in the form that Arrive takes, so a visit can be resumed later.
 */
using System.Collections;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>Its series, and what is searched for in them.</summary>
public sealed partial class ProductScene
{
    /// <summary>Somebody comes in: shows him the whole collection.</summary>
    internal void Arrive(PlaceInCollection place)
    {
        ProjectManagement.projectInstance!.Show(place.Product);
        Run(Open(place));
        Run(AskForShowrooms());
    }

    internal PlaceInCollection Place =>
        new()
        {
            Series = $"{Page.Category.Id}",
            Words = Page.Finder.Words,
            Filters = Page.Finder.Choices,
            Favourites = Page.ShowsFavourites,
            Product = ProjectManagement.projectInstance!.ProductToShow,
        };

    /// <summary>The catalogue is on its way: what it lacks now may come with it.</summary>
    internal bool AwaitsProducts { get; private set; }

    IEnumerator Open(PlaceInCollection place)
    {
        if (!ProductManagement.IsCurrent)
        {
            Page.Say("swatches", Texts.Of("Ürünler yükleniyor", "The products are loading"), "");
            // While this is set, OpenFavoriteListNew does not take an empty list for a final
            // answer.
            AwaitsProducts = true;
            yield return ProductManagement.Load();
            AwaitsProducts = false;
        }
        // Whoever was faster than the products has said already what he wants to see.
        var (words, favourites) = (Page.Finder.Words, Page.ShowsFavourites);
        CreateLeftPanelCategories();
        OpenMaterialPanel(place.Series);
        // Words typed during loading win over the stored ones: with "oak" typed and "pine" in the
        // place, "oak" is searched.
        Page.Find(words.Length > 0 ? words : place.Words);
        Page.Finder.Choose(place.Filters);
        if (place.Favourites || favourites)
            OpenFavoriteListNew();
        if (ProductManagement.Current(place.Product) is { } product)
            ShowUpClose(MaterialProperties.Of(product));
        // Goes on only if there is an instance whose Filtration is still null; without an
        // instance, or with definitions already there, the routine ends here.
        if (FiltrationManagement.Instance is not { Filtration: null } definitions)
            yield break;
        yield return definitions.Ask();
        CreateAllFiltrations();
        // The first Choose ran before the definitions were asked for, so the choices are applied
        // again to the filters just made.
        Page.Finder.Choose(place.Filters);
    }

    /// <summary>Says why there are no products at all.</summary>
    internal void SayMissing()
    {
        var again = Engine.Ui.Button(
            "Again",
            Texts.Of("Yeniden dene", "Try again"),
            icon: "refresh",
            clicked: () => Arrive(PlaceInCollection.Start),
            height: Engine.Ui.Large
        );
        if (ProductManagement.Answer == CatalogueAnswer.NoProducts)
            Page.Say("swatches", Texts.Of("Şu anda gösterilecek ürün yok", "There are no products to show now"), "", again);
        else
            Page.Say(
                "cloud-off",
                Texts.Of("Ürünler yüklenemedi", "The products could not be loaded"),
                FailedRequest.Advice(ProductManagement.Answer == CatalogueAnswer.ServerTrouble),
                again
            );
    }

    public void CreateLeftPanelCategories()
    {
        queue.Clear();
        Tree.Fill();
    }

    /// <summary>Opens a category by its id.</summary>
    public void OpenMaterialPanel(string category) => Run(CreateCategoryCoroutine(category));

    public IEnumerator CreateCategoryCoroutine(string category)
    {
        queue.Clear();
        // A text that is no number and an id that no category has both lead to Collection, so a
        // stale place still opens something.
        Page.Open((int.TryParse(category, out var id) ? ProductManagement.FindCategory(id) : null) ?? ProductManagement.Collection);
        // Makes this an iterator although it never waits: a bare call does nothing until Run steps
        // through it.
        yield break;
    }
}
