using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>The page on which a design or an offer was chosen.</summary>
public enum WayBack
{
    Home,
    Offers,
    Device,
    Showcases,
}

/// <summary>The ways out of the workspace, and back.</summary>
public sealed partial class PanelHandler
{
    public const string Designer = SceneNames.Designer,
        ARDesigner = "FR_Venmora",
        Offer = SceneNames.Offer,
        Catalogue = "MainScene";

    /// <summary>Whoever closes a design or an offer finds the page again on which it was chosen.</summary>
    public WayBack WayBack { get; set; }

    /// <summary>What a guest wanted when he was asked to sign in.</summary>
    Action? wanted;

    public void GoBackToPage()
    {
        if (WayBack is WayBack.Offers or WayBack.Device)
            OpenProjectPanel();
        if (WayBack == WayBack.Offers && Login.Projects)
            Login.SwitchProjectProposal();
        if (WayBack == WayBack.Showcases)
            OpenSceneShowCasePanel();
    }

    /// <summary>A new design on a plan that is drawn freely.</summary>
    public void OpenDesignSceneDirectly() => OpenNewDesign(pro: true);

    /// <summary>A new design in a rectangular room.</summary>
    public void OpenDesignSceneDirectly_Basic() => OpenNewDesign(pro: false);

    void OpenNewDesign(bool pro)
    {
        BeginAnew().isPro = pro;
        Leave(Designer);
    }

    public void OpenOfferSceneDirectly()
    {
        if (!Reachability.IsReachable)
        {
            NoInternetConnection();
            return;
        }
        if (SalesAccount.IsGuest)
        {
            AccountQuestion.Ask(
                Ui,
                "OfferQuestion",
                Texts.Of("Teklif için giriş yapın", "Sign in for your offer"),
                Texts.Of("Hesabınız yoksa hemen oluşturabilirsiniz.", "If you have no account, you can make one now."),
                () => SignInFor(OpenOfferSceneDirectly, register: true),
                () => SignInFor(OpenOfferSceneDirectly)
            );
            return;
        }
        BeginAnew();
        Leave(Offer);
    }

    void SignInFor(Action act, bool register = false)
    {
        BackToSignIn();
        if (register)
            Login.Screen.OpenRegister();
        wanted = act;
    }

    /// <summary>Leads on whoever has signed in for something, unless he has gone elsewhere by now.</summary>
    internal void GoOn()
    {
        var act = wanted;
        var isHome = VNHomePanel.Shown && Object.World!.SceneName == QVSLoginScene.Name && !Repository.Current.Need<PreProcessor>().loading;
        wanted = null;
        if (isHome)
            act?.Invoke();
    }

    /// <summary>Opens a saved offer in the editor.</summary>
    public void OpenProposal(int id)
    {
        var session = BeginAnew();
        WayBack = WayBack.Offers;
        (session.Proposal, session.ProposalID) = (true, id);
        Leave(Offer);
    }

    public void OpenARSceneDirectly()
    {
        VenmoraConfiguration.ARMode = true;
        Leave(ARDesigner);
    }

    /// <summary>Nothing is selected, and no earlier visit has left its mark.</summary>
    Repository BeginAnew()
    {
        WayBack = WayBack.Home;
        var session = Repository.Current;
        session.Select(new ProjectVM(), new CustomerRoomDTO { CustomerRoomWalls = [] }, new RoomDesignDTO());
        session.Project = false;
        return session;
    }

    static void Leave(string scene) => Repository.Current.Need<PreProcessor>().LoadLevelAsync(scene);

    public void BackToCorvanApp()
    {
        wanted = null;
        Object.World!.OpenScene(Catalogue);
    }

    public void OpenLanguageScreen()
    {
        LanguageSettings.ChoosesAgain = true;
        Object.World!.OpenScene(LanguageSettings.SceneName);
    }

    public void AskLogOut() =>
        Ui.Ask(
            Texts.Of("Oturum kapatılsın mı?", "Sign out?"),
            Texts.Of("Yeniden girmek için şifreniz gerekir.", "You will need your password to come back."),
            Texts.Of("Vazgeç", "Cancel"),
            Texts.Of("Oturumu kapat", "Sign out"),
            LogOut
        );

    /// <summary>Ends the session: the workspace begins anew, and nobody is signed in by itself.</summary>
    public void LogOut()
    {
        var world = Object.World!;
        SignOut.WhenKept(world, () => world.OpenScene(QVSLoginScene.Name));
    }
}
