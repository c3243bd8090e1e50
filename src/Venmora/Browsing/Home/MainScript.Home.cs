using Engine;
using Venmora.Backend;
using Venmora.Shell;
using Venmora.SignInKit;

namespace Venmora.Browsing;

/// <summary>Where the home leads.</summary>
public sealed partial class MainScript
{
    const int DesignerIsOff = 597;

    static ProjectManagement Manager => ProjectManagement.projectInstance!;

    SceneObject? menu;

    /// <summary>Opens what has to do with the visitor himself, beside the button that was pressed for it.</summary>
    /// <param name="first">Stands above it.</param>
    public void OpenGameMenu(SceneObject beside, params IEnumerable<MenuItem> first)
    {
        CloseGameMenu();
        var items = first.ToList();
        if (LoginConfiguration.LoggedIn)
            items.Add(new MenuItem(Texts.Of("Oturumu kapat", "Sign out"), LoginControl) { Icon = "logout" });
        else
        {
            items.Add(new MenuItem(Texts.Of("Giriş yap", "Sign in"), () => LeaveFor("Login")) { Icon = "user" });
            items.Add(new MenuItem(Texts.Of("Kayıt ol", "Register"), () => LeaveFor("Register")) { Icon = "plus" });
        }
        // A showroom has settings of its own.
        if (!Manager.IsInShowroom)
            items.Add(new MenuItem(Texts.Of("Görünüm ayarları", "Display settings"), OpenSettingsPanel) { Icon = "sliders" });
        if (SiteAccount.Entry is { } site)
            items.Add(site);
        if (WebView.CompanyPage is { } page)
            items.Add(new MenuItem(Texts.Of("Web sitesi", "Web site"), () => WebView.Open(Object.World!, page)) { Icon = "external" });
        items.Add(new MenuItem(Texts.Of("Venmora'yı kapat", "Close Venmora"), () => ExitQuestion.Ask(Ui)) { Icon = "close" });
        menu = Ui.OpenMenu(beside, items);
    }

    public void CloseGameMenu()
    {
        menu?.Destroy();
        menu = null;
    }

    /// <summary>What a guest wanted when he was asked for his account.</summary>
    Action? wanted;

    /// <summary>Signing in stands on the home's scene, wherever it is asked for. Afterwards the visitor goes on where he was.</summary>
    /// <param name="wanted">What he has signed in for.</param>
    void LeaveFor(string loginOrRegister, Action? wanted = null)
    {
        this.wanted = wanted;
        if (Object.World!.SceneName != SceneNames.Catalogue)
            Manager.ProductInfoSceneLoginRestriction(loginOrRegister);
        else if (loginOrRegister == "Register")
            GoToRegisterPanel();
        else
            GoToLoginPanel();
    }

    /// <summary>Signed in, or a guest after all.</summary>
    void GoOn()
    {
        OpenHomePanel();
        var go = LoginConfiguration.LoggedIn ? wanted : null;
        wanted = null;
        Manager.LeaveSignIn();
        go?.Invoke();
    }

    /// <summary>Leads home from any place of the catalogue.</summary>
    public void ShowHome() => ShowPage(showrooms: false);

    public void OpenProductInfoScene()
    {
        Overlay.ShowLoading("Ürünler açılıyor…", "Opening the products…", atOnce: true);
        Manager.CloseLoading = true;
        Object.World!.OpenScene(SceneNames.Products);
    }

    /// <summary>Leads to the workspace. It asks nobody in who is not signed in, but who has been there goes back to his work.</summary>
    public void OpenDesignerScene()
    {
        if (!Manager.isDesignerSceneActive)
            Ui.Toast(Texts.Of(DesignerIsOff), "info");
        else if (!string.IsNullOrEmpty(LoginConfiguration.UserType) || Repository.CurrentOrNone is { RepoCanvas: not null })
            Object.World!.OpenScene(SceneNames.Workspace);
        else
            OpenRestrictionPanel(OpenDesignerScene);
    }

    /// <summary>Into a showroom that a code opens, nobody brings a product along.</summary>
    public void OpenQRScene()
    {
        Manager.Show(null);
        Object.World!.OpenScene(SceneNames.CodeScan);
    }

    SceneObject? restriction;

    public void CloseRestrictionPanel() => restriction.OrNone()?.Destroy();

    /// <summary>Tells a guest that something needs an account.</summary>
    /// <param name="wanted">Done once he has signed in.</param>
    public void OpenRestrictionPanel(Action? wanted = null) =>
        restriction = AccountQuestion.Ask(
            Ui,
            "RestrictionPanel",
            Texts.Of("Bunun için hesabınız gerekiyor", "This needs your account"),
            Texts.Of("Giriş yapın ya da bir dakikada hesap açın.", "Sign in, or create an account in a minute."),
            () => LeaveFor("Register", wanted),
            () => LeaveFor("Login", wanted)
        );

    public void GoToLoginPanel()
    {
        Manager.loginOrRegister = "";
        OpenLoginPanel();
    }

    public void GoToRegisterPanel()
    {
        GoToLoginPanel();
        OpenRegisterPanel();
    }

    public void BackToLanguage()
    {
        PreferenceStore.SetBool("LanguageSelected", false);
        PreferenceStore.Flush();
        Manager.OpenLanguages();
    }
}
