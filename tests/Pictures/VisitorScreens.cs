using System.Collections;
using Engine;
using LocalServer.Http;
using Venmora;
using Venmora.Browsing;
using Venmora.Shell;
using Venmora.Showroom;
using Venmora.SignInKit;

namespace Pictures;

/// <summary>What visitors come to from the catalogue's home.</summary>
static class VisitorScreens
{
    public static readonly Screen[] All =
    [
        new("news", app => News(app, Texts.Language)),
        new("news-arabic", app => News(app, "AR")),
        new("web-page", WebPage),
        new("site-sign-in", app => SiteAccount(app, KVLStates.LoginChallenge)),
        new("site-register", app => SiteAccount(app, KVLStates.RegisterAccount)),
        new("site-details", SiteDetails),
        new("showrooms", app => Showrooms(app)),
        new("showrooms-arabic", app => Showrooms(app, "AR")),
        new("loading", app => Load(app, "mutfak_adacayi")),
        .. new[] { "mutfak_adacayi", "salon_kiyi", "yatak_ruya" }.Select(room => new Screen($"showroom-{room}", app => Enter(app, room))),
        new("touched-sofa", app => Touch(app, "kanepe", showroom => app.World.Find<TextInput>("searchIF")!.Text = "kadife")),
        new("touched-floor", app =>
            Touch(app, "zemin", showroom => app.World.Find<Toggle>("FilterButton")!.On = true, "mert@venmora.example", "mavi-kanepe")
        ),
        new("touched-floor-arabic", app => Touch(app, "zemin", showroom => { }, language: "AR")),
        new("in-room-others", app => Touch(app, "salon_kiyi", 202, showroom => showroom.OpenSceneList())),
        new("in-room-others-arabic", app => Touch(app, "salon_kiyi", 202, showroom => showroom.OpenSceneList(), "AR")),
        new("touched-rug-arabic", app => Touch(app, "salon_kiyi", 202, _ => { }, "AR")),
        new("in-room-menu", app => Touch(app, "salon_kiyi", 202, showroom => showroom.OpenGameMenu())),
        new("in-room-settings", app =>
            Touch(app, "zemin", showroom => showroom.OpenSettingsPanelLandscape(), "mert@venmora.example", "mavi-kanepe")
        ),
        new("touched-lamp", app => Touch(app, "yatak_ruya", 301, showroom => showroom.Things.ToggleLight())),
        new("touched-pendant", app => Touch(app, "mutfak_adacayi", 101, showroom => showroom.Things.ToggleLight())),
        new("touched-rug", app => Touch(app, "salon_kiyi", 202, showroom => showroom.Things.currentTextureChanger!.Step(1))),
        new("touched-pouf", app => Touch(app, "salon_kiyi", 203, showroom => showroom.Things.currentMaterialChanger!.Step(1))),
        new("touched-vase", app => Touch(app, "salon_kiyi", 205, showroom => showroom.Things.currentColorChanger!.Step(1))),
    ];

    /// <summary>The home further down.</summary>
    static IEnumerator News(App app, string language)
    {
        yield return Arrive(app);
        Translation.Choose(language ?? Texts.Language);
        for (var i = 0; i < 60; i++)
            yield return null;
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
        while (window.LoginState != KVLStates.Dummy)
            yield return null;
        KVLoginGUI.Show();
        window.FetchPersonalInfo();
        while (window.LoginState != KVLStates.AccountInfo)
            yield return null;
    }

    static IEnumerator Showrooms(App app, string? language = null)
    {
        yield return Arrive(app);
        Translation.Choose(language ?? Texts.Language);
        MainScript.mainScriptInstance!.OpenImgMapSceneList();
        while (app.World.Find("Showroom") is null)
            yield return null;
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
        app.World.OpenScene(SceneNames.Catalogue);
        yield return null;
        yield return null;
        MainScript.mainScriptInstance!.GuestEntry();
    }

    static IEnumerator Touch(App app, string room, int thing, Action<SceneUserInterface> then, string? language = null)
    {
        yield return Enter(app, room, language: language);
        yield return null;
        yield return null;
        ((ITouched)app.World.All<Thing>().Single(item => item.ObjectID == thing)).OnTouch();
        then(SceneUserInterface.Instance());
    }

    static IEnumerator Touch(
        App app,
        string surface,
        Action<SceneUserInterface> then,
        string user = "",
        string password = "",
        string? language = null
    )
    {
        yield return Enter(app, "salon_kiyi", user, password, language);
        yield return null;
        yield return null;
        app.World.All<MaterialChangerScript>().Single(item => item.materialChangerID == surface).ListMaterials_NG();
        yield return null;
        then(SceneUserInterface.Instance());
    }

    static IEnumerator Enter(App app, string room, string user = "", string password = "", string? language = null)
    {
        yield return Arrive(app);
        Translation.Choose(language ?? Texts.Language);
        if (user.Length > 0)
        {
            var form = MainScript.mainScriptInstance!.SignInPanel.SignIn;
            (form.UserName.Text, form.Password.Text) = (user, password);
            MainScript.mainScriptInstance.Login();
            while (ProductManagement.FavoriteList is null)
                yield return null;
        }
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
