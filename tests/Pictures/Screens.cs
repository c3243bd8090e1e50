using System.Collections;
using Venmora;
using Venmora.Browsing;
using Venmora.Offers;
using Venmora.Shell;
using Venmora.Workspace;

namespace Pictures;

/// <summary>A screen and how a user gets there. The steps may wait like every routine.</summary>
sealed record Screen(string Name, Func<App, IEnumerator> Open);

static class Screens
{
    public static readonly Screen[] All =
    [
        new("language-catalogue", Scene(LanguageOptions.SceneName)),
        new("catalogue-sign-in", Visitor(_ => { })),
        new("catalogue-register", Visitor(main => main.OpenRegisterPanel())),
        new("catalogue", Visitor(main => main.GuestEntry())),
        new(
            "catalogue-settings",
            Visitor(main =>
            {
                main.GuestEntry();
                main.OpenSettingsPanel();
            })
        ),
        new(
            "catalogue-register-error",
            Visitor(main =>
            {
                main.OpenRegisterPanel();
                var form = main.SignInPanel.Registration;
                (form.Email.Text, form.Password.Text, form.PasswordAgain.Text) = ("ayse@", "123", "124");
                main.Register();
                form.PasswordFits("");
            })
        ),
        new(
            "customer-form",
            Visitor(main =>
            {
                main.GuestEntry();
                var form = CustomerForm.Make();
                main.Object.Children.Add(form);
                form.Need<CustomerForm>().OpenCreateUserPanel(_ => { });
            })
        ),
        new("language-sales", app =>
        {
            // Who has chosen before passes by.
            LanguageSettings.ChoosesAgain = true;
            return OpenScene(app, LanguageSettings.SceneName);
        }),
        new("sign-in", SignIn),
        new("register", app => After(SignIn(app), panels => panels.Need<LoginScript>().Screen.OpenRegister())),
        new("new-password", app => After(SignIn(app), panels => panels.Need<LoginScript>().Screen.OpenPasswordRecoveryPanel(""))),
        new("sign-in-error", WrongPassword),
        new("home", Home),
        new("code-project", app =>
        {
            var folder = Directory.CreateDirectory(Path.Combine(app.Data.Path, "camera")).FullName;
            File.Copy(
                Path.Combine(LocalServer.Content.ContentFolder.Find(), "previews", "panel_ceviz.jpg"),
                Path.Combine(folder, "camera.jpg"),
                overwrite: true
            );
            return After(Home(app), panels => panels.OpenQrCodePanel());
        }),
        new("projects", app => After(Home(app), panels => panels.OpenProjectPanel())),
        new("project", app => InProject(app, "Demirtaş Evi", _ => { })),
        new("project-overview", app => InProject(app, "Demirtaş Evi", panels =>
            {
                foreach (var card in app.World.All<RoomCard>())
                    card.Selector.IsCardSelected = true;
                panels.OpenOfferPanel();
            })),
        new("project-empty-room", app => InProject(app, "Şahin Yazlık", _ => { })),
        new("all-projects", app => After(Home(app), panels => panels.OpenAllProjectsPanel())),
        new("tasks", app => After(Home(app), panels => panels.OpenTaskPanel())),
        new("new-task", app => After(Home(app), panels =>
            {
                panels.OpenTaskPanel();
                panels.Need<TaskOperations>().OpenCreateTaskPanel(true);
            })),
        new("offer-mail", app => After(Home(app), _ => OutgoingMail.Current.WriteOffer(
                    [
                        new Offer
                        {
                            objeninIsmi = "VN-204",
                            aciklamasi = "Alt dolap, 80 cm",
                            adet = 3,
                            birimFiyat = 1234.5m,
                            tutar = 3703.5m,
                            currency = "TRY",
                        },
                    ],
                    "3.703,50 TRY"
                ))),
        new("new-project", app => After(Home(app), panels => panels.OpenCreateProjectPanel())),
        new("new-room", app => InProject(app, "Demirtaş Evi", panels => panels.OpenRoomCreatePanel())),
        .. ShowcaseScreens.All,
        .. DesignerScreens.All,
        .. LibraryScreens.All,
        .. PlacedProductScreens.All,
        .. FurnishingScreens.All,
        .. KitchenScreens.All,
        .. PhotoScreens.All,
        .. CompanyScreens.All,
        .. ConfiguratorScreens.All,
        .. ProductScreens.All,
        .. OfferScreens.All,
        .. SavingScreens.All,
        .. VisitorScreens.All,
        new("components", Scene(ComponentSheet.SceneName)),
    ];

    static Func<App, IEnumerator> Scene(string name) => app => OpenScene(app, name);

    static Func<App, IEnumerator> Visitor(Action<MainScript> act) => app => Visit(app, act);

    static IEnumerator Visit(App app, Action<MainScript> act)
    {
        yield return OpenScene(app, SceneNames.Catalogue);
        yield return null;
        act(MainScript.mainScriptInstance!);
    }

    static IEnumerator OpenScene(App app, string name)
    {
        app.World.OpenScene(name);
        yield return null;
    }

    static IEnumerator SignIn(App app)
    {
        yield return OpenScene(app, QVSLoginScene.Name);
    }

    static IEnumerator WrongPassword(App app)
    {
        yield return SignIn(app);
        var login = PanelHandler.Current!.Need<LoginScript>();
        (login.UserName.Text, login.Password.Text) = ("elif@venmora.example", "yanlış");
        login.Login();
        while (!login.Password.Wrong)
            yield return null;
    }

    static IEnumerator After(IEnumerator way, Action<PanelHandler> act)
    {
        yield return way;
        yield return null;
        act(PanelHandler.Current!);
    }

    static IEnumerator InProject(App app, string name, Action<PanelHandler> act)
    {
        yield return After(Home(app), panels => panels.OpenProjectPanel());
        var login = PanelHandler.Current!.Need<LoginScript>();
        while (login.ProjectList.Count == 0)
            yield return null;
        PanelHandler.Current.ShowProject(
            login.ProjectList.Select(card => card.Need<ProjectCard>().Project).First(project => project.ProjectName == name)
        );
        while (PanelHandler.Current.RoomCards.rootTransformForDetach.Children.Count == 0)
            yield return null;
        act(PanelHandler.Current);
    }

    public static IEnumerator Home(App app)
    {
        yield return SignIn(app);
        yield return null;
        var login = PanelHandler.Current!.Need<LoginScript>();
        if (login.LoadingAndError.Object.Shown)
            login.LoadingAndError.DeActiveAll();
        var account = LocalServer.Server.DemoAccounts[0];
        yield return login.LoginToQVSSystem(account.User, account.Password);
        while (string.IsNullOrEmpty(Venmora.Backend.QVSConnectionPool.FirstName))
            yield return null;
    }
}
