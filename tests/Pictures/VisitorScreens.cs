using System.Collections;
using Engine;
using LocalServer.Http;
using Venmora;
using Venmora.Shell;
using Venmora.SignInKit;

namespace Pictures;

/// <summary>What visitors come to from the catalogue's home.</summary>
static class VisitorScreens
{
    public static readonly Screen[] All =
    [
        new("news", app => News(app, "TR")),
        new("news-arabic", app => News(app, "AR")),
        new("web-page", WebPage),
        new("site-sign-in", app => SiteAccount(app, KVLStates.LoginChallenge)),
        new("site-register", app => SiteAccount(app, KVLStates.RegisterAccount)),
        new("site-details", SiteDetails),
        new("showrooms", app => Showrooms(app)),
        new("showrooms-arabic", app => Showrooms(app, "AR")),
        new("loading", app => Load(app, "mutfak_adacayi")),
        .. new[] { "mutfak_adacayi", "salon_kiyi", "yatak_ruya" }.Select(room => new Screen($"showroom-{room}", app => Enter(app, room)))
    ];

    /// <summary>The home further down.</summary>
    static IEnumerator News(App app, string language)
    {
        yield return Arrive(app);
        Translation.Choose(language);
        for (var i = 0; i < 60; i++) yield return null;
        app.World.Find<ScrollView>("Canvas/HomePanel/Pages/Home")!.Offset = 500;
    }

    static IEnumerator WebPage(App app)
    {
        yield return Arrive(app);
        Device.Current.WebPages = new NoBrowser();
        WebView.Open(app.World, "https://venmora.example");
    }

    sealed class NoBrowser : IWebPages
    {
        public bool Open(string address) => true;
    }

    static IEnumerator SiteAccount(App app, KVLStates state)
    {
        yield return Arrive(app);
        KVLoginGUI.Show();
        yield return null;
        KVLoginGUI.Instance.LoginState = state;
    }

    static IEnumerator SiteDetails(App app)
    {
        yield return SiteAccount(app, KVLStates.LoginChallenge);
        var window = KVLoginGUI.Instance;
        (window.login_challenge.Entries[0].value, window.login_challenge.Entries[1].value) = KVLoginGUI.DemoAccount!.Value;
        window.LoginButtonResponse("", "Giriş Yap");
        while (window.LoginState != KVLStates.Dummy) yield return null;
        KVLoginGUI.Show();
        window.FetchPersonalInfo();
        while (window.LoginState != KVLStates.AccountInfo) yield return null;
    }

    static IEnumerator Showrooms(App app, string language = "TR")
    {
        yield return Arrive(app);
        Translation.Choose(language);
        MainScript.mainScriptInstance!.OpenImgMapSceneList();
        while (app.World.Find("Showroom") is null) yield return null;
    }

    static IEnumerator Load(App app, string room)
    {
        yield return Showrooms(app);
        // Late, so that the way there can be seen.
        app.LocalServer!.Faults.Add(new Fault(room + ".VN", FaultKind.Late, Delay: TimeSpan.FromSeconds(20)));
        ProjectManagement.projectInstance!.OpenLoadingScene(room, 2);
        yield return null;
        yield return null;
        app.LocalServer.Faults.Clear();
    }

    static IEnumerator Arrive(App app)
    {
        Translation.Choose("TR");
        app.World.OpenScene(SceneNames.Catalogue);
        yield return null;
        yield return null;
        MainScript.mainScriptInstance!.GuestEntry();
    }

    static IEnumerator Enter(App app, string room)
    {
        yield return Arrive(app);
        var manager = ProjectManagement.projectInstance!;
        manager.OpenLoadingScene(room, 1);
        while (!manager.IsInShowroom)
        {
            // The first one to come waits until the package is made.
            Thread.Sleep(20);
            yield return null;
        }
    }
}
