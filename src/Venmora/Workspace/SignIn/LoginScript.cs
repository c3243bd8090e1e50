using Engine;
using Venmora.Backend;
using Venmora.Browsing;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Signs the sales staff in and leads to the workspace's home.</summary>
public sealed partial class LoginScript : Component, IUpdate
{
    /// <summary>A loading message that nobody renews goes after so many seconds.</summary>
    const float MessageTime = 5;

    bool arrived,
        inCatalogue;
    string language = "";
    float timeLeft = 3;

    public LoadingAndError LoadingAndError { get; set; } = null!;

    public SignInScreen Screen { get; set; } = null!;
    public TextInput UserName => Screen.SignIn.UserName;
    public TextInput Password => Screen.SignIn.Password;

    /// <summary>The customer's details for a new project.</summary>
    public TextInput CustomerNameInputField { get; set; } = null!;
    public TextInput CustomerPhoneInputField { get; set; } = null!;
    public TextInput CustomerMailInputField { get; set; } = null!;
    public TextInput CustomerAddressField { get; set; } = null!;

    PanelHandler Panels => Need<PanelHandler>();

    protected override void OnCreated()
    {
        InitiateRepository();
        if (AccountName.Shown(SalesAccount.User) is { Length: > 0 } user)
            UserName.Text = UserName.Placeholder = user;
        Object.World!.SceneLoaded += OnSceneLoaded;
    }

    protected override void OnDestroyed()
    {
        if (Object.World is { } world)
            world.SceneLoaded -= OnSceneLoaded;
    }

    /// <summary>Begins the session's repository unless there is one.</summary>
    public void InitiateRepository()
    {
        var loader = Repository.Begin(Object.World!).Need<PreProcessor>();
        loader.Opening -= TellOfOpening;
        loader.Opening += TellOfOpening;
    }

    void TellOfOpening() =>
        LoadingAndError.ShowLoading("Sahne Yükleniyor. Lütfen bekleyiniz.", "Loading Scene. Please Wait.", atOnce: true);

    protected override void OnFirstFrame()
    {
        arrived = true;
        Device.Current.Screen.KeepAwake = true;
        Enter();
    }

    // The controller outlives its scene, so each return begins here.
    void OnSceneLoaded(string scene)
    {
        if (!arrived)
            return;
        // What the lists say was written in the language before.
        if (scene == QVSLoginScene.Name && inCatalogue && language != Texts.Language)
        {
            inCatalogue = false;
            Panels.ForgetLists();
        }
        if (scene == QVSLoginScene.Name)
            Enter();
        // Who only looks something up in the catalogue finds his page as he left it.
        else if (!ProjectManagement.BelongsToCatalogue(scene))
            Panels.ForgetLists();
        if (!inCatalogue)
            language = Texts.Language;
        inCatalogue = ProjectManagement.BelongsToCatalogue(scene);
    }

    /// <summary>Goes straight home where it is known who the user is; otherwise the user signs in.</summary>
    void Enter()
    {
        LoadingAndError.DeActiveAll();
        if (CatalogueKnowsMore)
            SyncDesignerLogin();
        else if (Panels.TopMask.Shown)
        {
            if (inCatalogue)
                return;
            Panels.EnterWorkspace();
            // Who comes out of a design finds the project that it belongs to.
            var session = Repository.Current;
            if (session is { BackToProject: true, SelectedProject: { } project })
                Panels.ShowProject(project);
            else
                Panels.GoBackToPage();
            (session.BackToProject, Panels.WayBack) = (false, WayBack.Home);
        }
        else if (SalesAccount.Stored is { } stored && PreferenceStore.GetString("AccessToken") is { Length: > 0 })
            Run(LoginToQVSSystem(stored.User, stored.Password));
        else
            Panels.OpenLoginScreenPanel();
    }

    void IUpdate.Update()
    {
        timeLeft -= Object.World!.Clock.Delta;
        if (timeLeft >= 0 || !LoadingAndError.Loading.ShownInTree || Repository.Current.Need<PreProcessor>().loading)
            return;
        LoadingAndError.Expire();
        timeLeft = MessageTime;
    }
}
