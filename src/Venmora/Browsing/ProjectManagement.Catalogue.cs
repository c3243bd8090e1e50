using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>What the catalogue's scenes hand to each other.</summary>
public sealed partial class ProjectManagement
{
    /// <summary>The catalogue's canvas, kept across scenes; absent until somebody has been there.</summary>
    public SceneObject? Canvas => mainScript?.Object;
    public MainScript? mainScript => MainScript.mainScriptInstance;

    /// <summary>The code of the language in use.</summary>
    public string Lang => PreferenceStore.GetString("Language") ?? "";

    /// <summary>Whether the menus lead to the designer.</summary>
    public bool isDesignerSceneActive { get; set; } = true;

    /// <summary>Whether frame times are shown where a scene has a place for them.</summary>
    public bool FPSDisplayActive { get; set; }

    /// <summary>The home takes its loading panel away when it is opened next.</summary>
    public bool CloseLoading { get; set; }

    /// <summary>"Login" or "Register": what the home opens for somebody who wanted something that needs an account.</summary>
    public string loginOrRegister { get; set; } = "";
    public bool isFromProductInfoSceneLoginRestriction { get; set; }

    /// <summary>Where a visitor goes on after he has been asked for something.</summary>
    sealed record Stop(string Scene, PlaceInCollection Place);

    Stop? beforeLanguages,
        beforeSignIn;

    Stop Here => new(IsInShowroom ? SceneNames.Loading : Object.World!.SceneName, productSceneScript?.Place ?? PlaceInCollection.Start);

    /// <summary>Leads a guest to signing in, or to a new account.</summary>
    public void ProductInfoSceneLoginRestriction(string loginOrRegister)
    {
        beforeSignIn = Here;
        (this.loginOrRegister, isFromProductInfoSceneLoginRestriction) = (loginOrRegister, true);
        Object.World!.OpenScene(SceneNames.Catalogue);
    }

    /// <summary>Back to where the visitor was asked for his account; on the home's own pages he is there.</summary>
    internal void LeaveSignIn()
    {
        var stop = beforeSignIn;
        beforeSignIn = null;
        if (stop is not null)
            Return(stop);
    }

    /// <summary>Goes to the languages from any place of the catalogue. Whatever is chosen there, the visitor comes back.</summary>
    internal void OpenLanguages()
    {
        beforeLanguages = Here;
        Object.World!.OpenScene(LanguageOptions.SceneName);
    }

    /// <summary>The visitor has come to the languages from a place of the catalogue.</summary>
    internal bool CameForLanguages => beforeLanguages is not null;

    /// <param name="changed">What was searched for, and said of a form, was in another language.</param>
    internal void LeaveLanguages(bool changed)
    {
        var stop = beforeLanguages ?? new Stop(SceneNames.Catalogue, PlaceInCollection.Start);
        beforeLanguages = null;
        if (changed)
        {
            (stop, PlaceOfProduct) = (stop with { Place = stop.Place with { Words = "" } }, PlaceOfProduct with { Words = "" });
            mainScript?.SignInPanel.Accept();
        }
        Return(stop);
    }

    void Return(Stop stop)
    {
        NextPlace = stop.Place;
        // The showroom that he was in is still the one to load, and leads back to where he had come from.
        Object.World!.OpenScene(stop.Scene);
    }

    /// <summary>Whether the scene is one of those for visitors. Showrooms are too; they come with packages.</summary>
    public static bool BelongsToCatalogue(string scene) =>
        World.Current.SceneNumber < 0
        || scene is LanguageOptions.SceneName or SceneNames.Catalogue or SceneNames.Loading or SceneNames.Products or SceneNames.CodeScan;

    void PrepareCatalogue(string scene)
    {
        var home = scene == SceneNames.Catalogue;
        if (Canvas is { } canvas)
            canvas.Shown = home;
        if (!home || mainScript is not { } main)
            return;
        main.Arrive();
        if (isFromProductInfoSceneLoginRestriction)
        {
            if (loginOrRegister == "Register")
                main.GoToRegisterPanel();
            else
                main.GoToLoginPanel();
            isFromProductInfoSceneLoginRestriction = false;
        }
        if (CloseLoading)
            main.Overlay.DeActiveAll();
        CloseLoading = false;
        // Who comes from the workspace has not been asked for a catalogue.
        if (!ProductManagement.IsCurrent)
            Run(FindCatalogue());
    }

    IEnumerator FindCatalogue()
    {
        yield return ProductManagement.Load();
        if (KnownCatalogs.NameOf(Lang, ProductManagement.Country).Length == 0)
        {
            var request = KnownCatalogs.Ask(Lang);
            yield return request;
            KnownCatalogs.Take(request, Lang);
        }
        MainScript.TellChange();
    }
}
