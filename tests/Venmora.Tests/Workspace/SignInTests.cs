/*
 * Plays a user's sign-in to the studio from start to finish, with a Visitor that types, presses
 * keys, clicks and lets frames pass against a DemoServer shared by the class. A typical test opens
 * the workspace or home, makes trouble by adding a Fault to the server's list or by going offline,
 * signs in through the form or by running LoginScript's coroutine, and waits with Until for a text
 * or a state. A Late fault holds an answer back: UntilHeld waits until a request is stuck there,
 * LetAnswersCome releases it, and what the test does in between is the race it is about. Results
 * are read from the screen and from static state such as QVSConnectionPool, Repository.Current and
 * PreferenceStore.
 */
using System.Collections;
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Browsing;
using Venmora.Offers;
using Venmora.Products;
using Venmora.Shell;
using Venmora.Workspace;

namespace Venmora.Tests.Workspace;

/// <summary>
/// xUnit makes one DemoServer for the whole class but a new instance of the class for each case, so
/// the list of faults is common to the cases while nothing is carried over in fields.
/// </summary>
public sealed class SignInTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// The demo server has to know this pair and give the first name Elif, which the greetings
    /// contain. AssertNoSecrets also searches files for the password, so it must be a text that
    /// does not turn up there by chance.
    /// </summary>
    const string Elif = "elif@venmora.example",
        ElifsPassword = "parke-ve-ceviz";

    /// <summary>
    /// Signs in as somebody at the keyboard would, and returns right after Enter without waiting
    /// for the answer, so callers wait for the outcome themselves. Only the name is emptied first.
    /// A second call on a form that kept its password therefore counts on typing after Tab to
    /// replace what is there.
    /// </summary>
    static void SignIn(Visitor visitor, string user = Elif, string password = ElifsPassword)
    {
        visitor.Until(() => visitor.World.Find("SignInForm") is not null);
        visitor.Find<TextInput>("SignInForm/UserNameField/UserName").Text = "";
        visitor.Ui.Focus = visitor.World.Find("SignInForm/UserNameField/UserName");
        visitor.Type(user);
        visitor.Press(Key.Tab);
        visitor.Type(password);
        visitor.Press(Key.Enter);
    }

    /// <summary>
    /// The number is how often Down is pressed in the choice of language: 0 takes the entry
    /// selected at the start, 2 goes on to Arabic, the one case whose layout is mirrored. Three
    /// visitors on one folder play three starts of the program on the same device.
    /// </summary>
    [Theory]
    [InlineData(0, "Stüdyoya giriş", "Merhaba Elif", false)]
    [InlineData(1, "Sign in to the studio", "Hello Elif", false)]
    [InlineData(2, "تسجيل الدخول إلى الاستوديو", "مرحباً Elif", true)]
    public void From_the_first_start_to_the_home_by_keyboard_and_straight_there_until_signing_out(
        int language,
        string headline,
        string greeting,
        bool mirrored
    )
    {
        var folder = Directory.CreateTempSubdirectory("venmora-").FullName;
        using (var first = new Visitor(demo, folder, leaves: true))
        {
            first.Open(LanguageSettings.SceneName);
            first.Until(() => Translation.TranslationInstance is { Loading: false });
            for (var i = 0; i < language; i++)
                first.Press(Key.Down);
            first.Press(Key.Enter);
            first.Until(() => first.Sees(headline));
            Assert.Equal(mirrored, first.Ui.Mirrored);
            SignIn(first);
            first.Until(() => first.Sees(greeting));
            // Has to run before signing out, while there is a token to search for.
            AssertNoSecrets(folder);
        }
        using (var next = new Visitor(demo, folder, leaves: true))
        {
            next.Open(LanguageSettings.SceneName);
            next.Until(() => next.Sees(greeting));
            // The greeting alone would not show that the sign-in was skipped; the missing login
            // screen does.
            Assert.Null(next.World.Find("LoginScreen"));
            PanelHandler.Current!.LogOut();
            next.Until(() => next.Sees(headline));
            Assert.Equal("", QVSConnectionPool.AccessToken);
        }
        using var last = new Visitor(demo, folder);
        last.Open(LanguageSettings.SceneName);
        last.Until(() => last.Sees(headline));
        // Leaves time for a sign-in that would wrongly start by itself from what the folder still
        // holds.
        last.Frames(60);
        // Signing out keeps the name for the next start but leaves no token.
        Assert.Equal((Elif, ""), (last.Find<TextInput>("UserName").Text, QVSConnectionPool.AccessToken));
    }

    /// <summary>
    /// Searches the files of the data folder for the password and the current token as plain text.
    /// Call it only while signed in: every text contains the empty string, so with an empty token
    /// the first file would fail the test.
    /// </summary>
    static void AssertNoSecrets(string folder)
    {
        // Values still waiting to be written would otherwise escape the search.
        DataFolder.Current.Values.Flush();
        foreach (var file in Directory.GetFiles(folder))
        {
            var text = File.ReadAllText(file);
            // The path is passed as the message, so a failure names the file that holds the
            // secret.
            Assert.False(text.Contains(ElifsPassword) || text.Contains(QVSConnectionPool.AccessToken), file);
        }
    }

    /// <summary>
    /// The first column is only a key that the body turns into a fault, a lost network or a wrong
    /// password. An unreadable answer and a missing network share one message, since in both cases
    /// no usable answer came.
    /// </summary>
    [Theory]
    [InlineData("wrong password", "Kullanıcı adı ya da şifre hatalı")]
    [InlineData("server fails", "Sunucuda bir sorun var")]
    [InlineData("full disk", "Sunucunun diski dolu")]
    [InlineData("nonsense", "Sunucuya ulaşılamadı")]
    [InlineData("no network", "Sunucuya ulaşılamadı")]
    public void A_failed_sign_in_says_why_until_it_is_read_and_keeps_the_form(string trouble, string message)
    {
        using var visitor = new Visitor(demo);
        visitor.OpenWorkspace();
        visitor.Until(() => visitor.Sees("Çevrimiçi"));
        if (trouble == "server fails")
            demo.Server.Faults.Add(new Fault("/token", FaultKind.Fails));
        // 507 is HTTP's Insufficient Storage. It gets a message of its own, while a failure
        // without a given status gets the general one.
        if (trouble == "full disk")
            demo.Server.Faults.Add(new Fault("/token", FaultKind.Fails, 507));
        if (trouble == "nonsense")
            demo.Server.Faults.Add(new Fault("/token", FaultKind.Nonsense));
        // Assigned in each case, so the other four explicitly set it to online.
        Reachability.Offline = trouble == "no network";
        var password = trouble == "wrong password" ? "yanlış" : ElifsPassword;
        SignIn(visitor, password: password);
        visitor.Until(() => visitor.Sees(message));
        // 1,200 frames are 20 seconds at 60 a second, long enough to catch a message that goes
        // away by itself.
        visitor.Frames(60 * 20);
        Assert.True(visitor.Sees(message));
        // Exactly one of the two texts may be seen. After a refusal, a failure or a full disk the
        // server did answer, so the user still counts as online; after nonsense or without a
        // network he does not.
        Assert.Equal(!visitor.Sees("Sunucuya ulaşılamadı"), visitor.Sees("Çevrimiçi"));
        var field = visitor.Find<TextInput>("SignInForm/PasswordField/Password");
        Assert.Equal((Elif, password), (visitor.Find<TextInput>("UserName").Text, field.Text));
        // Only a wrong password marks the field and puts the focus there, ready for typing it
        // again.
        if (trouble == "wrong password")
            Assert.Equal((true, field.Object), (field.Wrong, visitor.Ui.Focus));
        demo.Server.Faults.Clear();
        // The way back needs no action by the user: once the network returns, the state changes
        // and the message, no longer true, goes away.
        if (trouble == "no network")
        {
            visitor.Until(() => visitor.Sees("Çevrimdışı"));
            Reachability.Offline = false;
            visitor.Until(() => visitor.Sees("Çevrimiçi"));
            Assert.False(visitor.Sees(message));
        }
        SignIn(visitor);
        visitor.Until(() => visitor.Sees("Merhaba Elif"));
    }

    [Fact]
    public void An_empty_form_is_refused_by_the_server_and_shows_what_is_missing()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenWorkspace();
        // The empty form is sent all the same and gets the message for wrong credentials. The mark
        // and the focus go to the name here, unlike after a wrong password, where they go to the
        // password.
        visitor.Click("Giriş yap");
        visitor.Until(() => visitor.Sees("Kullanıcı adı ya da şifre hatalı"));
        var user = visitor.Find<TextInput>("SignInForm/UserNameField/UserName");
        Assert.True(user.Wrong);
        Assert.Equal(user.Object, visitor.Ui.Focus);
        Translation.Choose("EN");
        visitor.Frames(2);
        // A change of language takes the refusal back. The mark is checked too, because the
        // Turkish wording would also be gone if the message were merely translated.
        Assert.False(user.Wrong || visitor.Sees("Kullanıcı adı ya da şifre hatalı"));
    }

    [Fact]
    public void Whoever_mends_the_name_is_no_longer_told_that_name_or_password_are_wrong()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenWorkspace();
        // The last two letters are swapped, so the name is wrong while the password is right.
        visitor.Find<TextInput>("SignInForm/UserNameField/UserName").Text = "elif@venmora.exampel";
        visitor.Find<TextInput>("SignInForm/PasswordField/Password").Text = ElifsPassword;
        visitor.Click("Giriş yap");
        visitor.Until(() => visitor.Sees("Kullanıcı adı ya da şifre hatalı"));
        visitor.Find<TextInput>("SignInForm/UserNameField/UserName").Text = Elif;
        // No frame passes after the name is set, so the message has to go within the assignment
        // itself.
        Assert.False(visitor.Sees("Kullanıcı adı ya da şifre hatalı"));
    }

    [Fact]
    public void A_slow_answer_can_be_waited_for_or_given_up()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenWorkspace();
        demo.Server.Faults.Add(new Fault("/token", FaultKind.Late));
        SignIn(visitor);
        // The hint about a slow answer must not flash up at once; it is expected only after the 20
        // seconds that follow.
        Assert.False(visitor.Sees("geç yanıt veriyor"));
        visitor.Frames(60 * 20);
        Assert.True(visitor.Sees("geç yanıt veriyor"));
        visitor.Press(Key.Escape);
        visitor.Until(() => !visitor.Sees("Giriş yapılıyor"));
        // The answer given up with Escape arrives now. It must not sign anybody in, so the token
        // stays empty and the password stays in the form for another try.
        visitor.LetAnswersCome();
        Assert.Equal(
            (ElifsPassword, ""),
            (visitor.Find<TextInput>("SignInForm/PasswordField/Password").Text, QVSConnectionPool.AccessToken)
        );

        SignIn(visitor);
        visitor.Until(() => visitor.Sees("Merhaba Elif"));
    }

    /// <summary>
    /// Elif signs in over Mert without a signing out in between, and her account request fails. Her
    /// password is accepted but nothing is known about her, which is when Mert's details could be
    /// taken for hers.
    /// </summary>
    [Fact]
    public void Nothing_of_the_former_user_is_left_for_the_next_one()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenWorkspace();
        SignIn(visitor, "mert@venmora.example", "mavi-kanepe");
        visitor.Until(() => Repository.Current.User);
        demo.Server.Faults.Add(new Fault("/api/account/current", FaultKind.Fails));
        // Mert is past the form, so the coroutine is run directly on the LoginScript.
        visitor
            .World.Find<LoginScript>("LoginPanel")!
            .Run(visitor.World.Find<LoginScript>("LoginPanel")!.LoginToQVSSystem(Elif, ElifsPassword));
        visitor.Until(() => visitor.Sees("Hesap bilgileri alınamadı"));
        Assert.False(Repository.Current.User);
        Assert.Equal(("", "", 0), (QVSConnectionPool.UserID, QVSConnectionPool.UserType, QVSConnectionPool.Roles.Count));
        Assert.False(PreferenceStore.HasKey("UserID"));

        demo.Server.Faults.Clear();
        // Trying again fetches only what is missing: no name or password is entered a second time.
        visitor.Click("Yeniden dene");
        visitor.Until(() => visitor.Sees("Merhaba Elif"));
    }

    [Theory]
    [InlineData(SceneNames.Designer)]
    [InlineData(SceneNames.Catalogue)]
    public void Who_goes_on_before_it_is_known_who_he_is_is_known_there(string scene)
    {
        using var visitor = new Visitor(demo);
        visitor.OpenWorkspace();
        demo.Server.Faults.Add(new Fault(QVS_URL.CURRENT_USER, FaultKind.Late, Once: true));
        var login = PanelHandler.Current!.Need<LoginScript>();
        login.Run(login.LoginToQVSSystem("mert@venmora.example", "mavi-kanepe"));
        // The account request must be under way before the scene changes, or the test would not
        // cover an answer that arrives after the login scene has been left.
        visitor.UntilHeld();
        visitor.World.OpenScene(scene);
        visitor.Until(() => visitor.World.SceneName == scene);
        visitor.LetAnswersCome();
        visitor.UntilAnswered();
        Assert.Equal(("Mert", true), (QVSConnectionPool.FirstName, Repository.Current.User));
    }

    /// <summary>
    /// The account arrives while the project form is open. What was typed must stay, the customer's
    /// own address is filled in, and the details of a customer, which he would otherwise have to
    /// give, are not shown.
    /// </summary>
    [Fact]
    public void A_customer_whose_account_arrives_while_he_names_his_project_gets_it_himself()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenWorkspace();
        demo.Server.Faults.Add(new Fault(QVS_URL.CURRENT_USER, FaultKind.Late, Once: true));
        var login = PanelHandler.Current!.Need<LoginScript>();
        login.Run(login.LoginToQVSSystem("mert@venmora.example", "mavi-kanepe"));
        visitor.UntilHeld();
        visitor.Click("Yeni proje oluştur");
        PanelHandler.Current.ProjectName.Text = "Mert'in evi";
        visitor.LetAnswersCome();
        visitor.Until(() => Repository.Current.User);
        visitor.Frames(2);
        var form = PanelHandler.Current.ProjectForm;
        Assert.Equal(
            ("Mert'in evi", "mert@venmora.example", false),
            (form.Project.Text, form.Mail.Text, PanelHandler.Current.CustomerDetails.Shown)
        );
    }

    [Fact]
    public void Who_comes_from_the_studio_and_goes_on_to_the_products_at_once_is_known_there()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        // Added only after OpenHome, so that the one held answer belongs to the catalogue's
        // request and not to one made on the way to the home.
        demo.Server.Faults.Add(new Fault(LoginConfiguration.CURRENT_USER, FaultKind.Late, Once: true));
        visitor.World.OpenScene(SceneNames.Catalogue);
        visitor.UntilHeld();
        MainScript.mainScriptInstance!.OpenProductInfoScene();
        visitor.Until(() => visitor.World.SceneName == SceneNames.Products);
        visitor.LetAnswersCome();
        visitor.UntilAnswered();
        Assert.True(LoginConfiguration.LoggedIn);
    }

    [Fact]
    public void One_failed_answer_leaves_nobody_without_his_name()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenWorkspace();
        demo.Server.Faults.Add(new Fault("/api/account/current", FaultKind.Nonsense, Once: true));
        SignIn(visitor);
        // Waits for either outcome, so a failure shows at the assertion below instead of as a wait
        // that runs out.
        visitor.Until(() => visitor.Sees("Merhaba Elif") || visitor.Sees("Hesap bilgileri alınamadı"));
        Assert.True(visitor.Sees("Merhaba Elif"));
    }

    /// <summary>
    /// With the account request failing, the signed-in user gets the lesser rights: no tasks, no
    /// changing or saving of the offer. Once the server answers again the rights arrive by
    /// themselves, in the offer already open.
    /// </summary>
    [Fact]
    public void Until_it_is_known_who_somebody_is_he_may_do_what_a_customer_may()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenWorkspace();
        demo.Server.Faults.Add(new Fault(QVS_URL.CURRENT_USER, FaultKind.Fails));
        SignIn(visitor);
        visitor.Until(() => visitor.Sees("Hesap bilgileri alınamadı"));
        Assert.False(visitor.Sees("Görevler"));
        visitor.Click("Hızlı teklif");
        visitor.Until(() => OfferSystem.instance is not null);
        OfferSystem.instance!.AddObject(new ObjectProperties { objeninIsmi = "Masa", birimFiyat = 1200 });
        visitor.Until(() => visitor.Sees("Masa"));
        Assert.False(OfferSystem.instance.MayChange || visitor.Sees("Teklifi kaydet"));
        // Nobody has to ask for it.
        demo.Server.Faults.Clear();
        visitor.Until(() => OfferSystem.instance.MayChange);
        visitor.Frames(2);
        Assert.True(visitor.Sees("Teklifi kaydet"));
        // The price of 1200 given above, written the Turkish way with a point for thousands and a
        // comma for decimals.
        Assert.Equal("1.200,00", visitor.Find<TextInput>("OfferPriceText").Text);
    }

    /// <summary>
    /// Three starts on one device: the first learns the role from the server, the second gets no
    /// account answer, the third has no network. The role learnt first must outlast both.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_begins_without_a_connection_may_do_what_he_may_with_one(bool asCustomer)
    {
        var device = Directory.CreateTempSubdirectory("venmora-").FullName;
        using (var before = new Visitor(demo, device, leaves: true))
            before.OpenHome(asCustomer);
        // The next time it is lost before the server has said again who he is.
        using (var between = new Visitor(demo, device, leaves: true))
        {
            demo.Server.Faults.Add(new Fault(QVS_URL.CURRENT_USER, FaultKind.Fails));
            between.OpenWorkspace();
            between.Until(() => PanelHandler.SignedIn);
            // A failed account answer must not overwrite the stored role with that of a customer.
            Assert.Equal(!asCustomer, SalesAccount.IsStaff);
            PreferenceStore.Flush();
        }
        using var visitor = new Visitor(demo, device);
        Reachability.Offline = true;
        visitor.OpenWorkspace();
        visitor.Until(() => visitor.Sees("Bu cihazdaki projeler"));
        visitor.Click("Bu cihazdaki projeler");
        PanelHandler.Current!.OpenDesignSceneDirectly();
        visitor.Until(() => OfferSystem.instance is not null);
        Assert.Equal(!asCustomer, OfferSystem.instance!.MayChange);
    }

    [Fact]
    public void The_catalogues_session_is_taken_over_once_for_each_sign_in_there()
    {
        using var visitor = new Visitor(demo);
        // Gets a valid token straight from the server without signing in to the studio, as if it
        // came from a sign-in in the catalogue.
        string NewToken()
        {
            var request = QVSConnectionPool.Client.SignIn(Elif, ElifsPassword);
            visitor.Until(() => request.Done);
            return request.AccessToken()!;
        }
        (LoginConfiguration.AccessToken, LoginConfiguration.Email) = (NewToken(), Elif);
        visitor.OpenWorkspace();
        visitor.Until(() => visitor.Sees("Merhaba Elif"));
        PanelHandler.Current!.LogOut();
        // The form has to appear here: the session already taken over must not sign the user in
        // again after he has signed out.
        visitor.Until(() => visitor.Sees("Stüdyoya giriş"));

        LoginConfiguration.AccessToken = NewToken();
        visitor.World.OpenScene(QVSLoginScene.Name);
        visitor.Until(() => visitor.Sees("Merhaba Elif"));
    }

    [Fact]
    public void The_token_is_renewed_every_six_hours_while_somebody_is_signed_in()
    {
        using var visitor = new Visitor(demo);
        var now = new DateTime(2026, 1, 1);
        // The clock reads the variable now each time it is asked, so adding to it below makes
        // hours pass at once.
        visitor.World.Add(new SceneObject("Renewal", new KeepLoginAlive { Clock = () => now }));
        visitor.OpenWorkspace();
        SignIn(visitor);
        visitor.Until(() => visitor.Sees("Merhaba Elif"));
        var token = QVSConnectionPool.AccessToken;
        // Six hours are 21,600 seconds, so this is one second short of a renewal.
        now += TimeSpan.FromSeconds(21599);
        visitor.Frames(30);
        // Real time for the server to answer a renewal begun too early. The frames before would
        // start it and those after would take up its answer.
        Thread.Sleep(300);
        visitor.Frames(30);
        Assert.Equal(token, QVSConnectionPool.AccessToken);
        now += TimeSpan.FromSeconds(1);
        visitor.Until(() => QVSConnectionPool.AccessToken != token);
        Assert.Equal(QVSConnectionPool.AccessToken, PreferenceStore.GetString("AccessToken"));

        // A renewal under way does not undo signing out.
        demo.Server.Faults.Add(new Fault("/token", FaultKind.Late));
        now += TimeSpan.FromHours(6);
        // The renewal has to be on its way before signing out, so that its new token arrives when
        // nobody is signed in any more.
        visitor.UntilHeld();
        PanelHandler.Current!.LogOut();
        visitor.Until(() => visitor.Sees("Stüdyoya giriş"));
        visitor.LetAnswersCome();
        Assert.Equal("", QVSConnectionPool.AccessToken);
        Assert.False(PreferenceStore.HasKey("LastLoginUserPassword"));
    }

    /// <summary>
    /// Six requests, three reading and three posting, meet the same ended token. The first refusal
    /// starts a renewal and the others have to wait for it instead of signing in themselves.
    /// </summary>
    [Fact]
    public void An_ended_session_is_renewed_once_for_all_who_wait()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        var held = new Fault("/token", FaultKind.Late);
        demo.Server.Faults.Add(held);
        QVSConnectionPool.AccessToken = "ended";
        var requests = Enumerable
            .Range(0, 6)
            .Select(at =>
                at % 2 == 0
                    ? QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL)
                    : QVSConnectionPool.Client.PostJson(QVS_URL.GET_ROOMDESIGNS, """{"CustomerRoomId":1}""")
            )
            .ToList();
        visitor.UntilHeld();
        // Gives the other refused requests time to start a renewal of their own, which would raise
        // the count of held ones above 1.
        visitor.Stay(0.2);
        Assert.Equal(1, demo.Server.Faults.Held);
        // No further one is needed.
        demo.Server.Faults.Add(new Fault("/token", FaultKind.Fails));
        // Taking the held fault away lets the one renewal finish. The failing fault is added
        // before that, so a second renewal would fail and leave its request with an error.
        demo.Server.Faults.Remove(held);
        visitor.Until(() => requests.TrueForAll(request => request.Done));
        Assert.All(requests, request => Assert.Equal("", request.Error));
        // Nothing that was asked for before goes on in the next user's name.
        QVSConnectionPool.AccessToken = "ended again";
        var late = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        // Up to 300 ms for the server to refuse the request, without asking the visitor for
        // frames, so that the token changes between the refusal and its handling. The request must
        // then end with 401 and not be repeated with the new user's token.
        SpinWait.SpinUntil(() => late.Done, 300);
        QVSConnectionPool.AccessToken = "somebody else's";
        visitor.Until(() => late.Done);
        Assert.Equal(401, late.Status);
    }

    [Fact]
    public void Whose_password_no_longer_fits_is_asked_for_it_and_goes_on()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        // With an outdated password stored, the silent renewal is refused and the user has to be
        // asked.
        SalesAccount.StoreSignIn(Elif, "eski şifre", "ended");
        QVSConnectionPool.AccessToken = "ended";
        var request = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        visitor.Until(() => visitor.Sees("Oturumunuz sona erdi"));
        visitor.Type("yanlış");
        visitor.Press(Key.Enter);
        visitor.Until(() => visitor.Sees("Şifre hatalı."));
        // The dialog lies in the overlay and not in the scene. Setting the text replaces the wrong
        // password, and the request that has been waiting all along then succeeds.
        visitor.Ui.Overlay.Tree().First(item => item.Name == "Password").Need<TextInput>().Text = ElifsPassword;
        visitor.Press(Key.Enter);
        visitor.Until(() => request.Done);
        Assert.Equal("", request.Error);
        Assert.False(visitor.Sees("Oturumunuz sona erdi"));

        // A server that has refused the right password once is asked again the next time.
        demo.Server.Faults.Add(new Fault("/token", FaultKind.Fails, 400));
        QVSConnectionPool.AccessToken = "ended once";
        request = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        visitor.Until(() => visitor.Sees("Oturumunuz sona erdi"));
        demo.Server.Faults.Clear();
        visitor.Type(ElifsPassword);
        visitor.Press(Key.Enter);
        visitor.Until(() => request.Done);
        // The password typed last was accepted, so this refusal has to be settled without a
        // question.
        QVSConnectionPool.AccessToken = "ended twice";
        request = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        visitor.Until(() => request.Done || visitor.Sees("Oturumunuz sona erdi"));
        Assert.Equal("", request.Error);

        // Who does not want to now can do it later.
        SalesAccount.StoreSignIn(Elif, "eski şifre", "ended");
        QVSConnectionPool.AccessToken = "ended";
        request = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        visitor.Until(() => visitor.Sees("Oturumunuz sona erdi"));
        visitor.Click("Sonra");
        visitor.Until(() => request.Done);
        // Putting it off ends the waiting request with its 401 instead of leaving it open.
        Assert.Equal(401, request.Status);
    }

    [Fact]
    public void An_answer_that_comes_with_the_signing_out_brings_nobody_back()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenWorkspace();
        SignIn(visitor);
        visitor.Until(() => visitor.Sees("Merhaba Elif"));
        var login = PanelHandler.Current!.Need<LoginScript>();
        var leaves = false;
        // Started before GetUserInfo, because the test counts on coroutines going on in the order
        // they were started: the signing out then comes just ahead of the answer in the same
        // frame.
        login.Run(Leave());
        login.Run(login.GetUserInfo());
        visitor.Frames(1);
        // The answer arrives during this pause while no frame passes, so it lies ready when leaves
        // is set.
        Thread.Sleep(500);
        leaves = true;
        visitor.Frames(2);
        Assert.Equal("", QVSConnectionPool.Email);

        IEnumerator Leave()
        {
            while (!leaves)
                yield return null;
            PanelHandler.Current!.LogOut();
        }
    }

    [Fact]
    public void The_workspace_outlives_its_scene_and_begins_anew_after_signing_out()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenWorkspace();
        SignIn(visitor);
        visitor.Until(() => visitor.Sees("Merhaba Elif"));
        var (canvas, session) = (visitor.World.Find("RepoCanvas"), Repository.Current);
        // Serves as a mark on this session: it is still the same object after coming back, and the
        // value is false again once signing out has begun a new one.
        session.SkipScene = true;
        visitor.World.OpenScene(StartScene.Name, () => [new SceneObject("Elsewhere")]);
        visitor.Frames(3);
        Assert.False(canvas!.Shown);

        visitor.World.OpenScene(QVSLoginScene.Name);
        visitor.Frames(3);
        // Single also fails if coming back had made a second canvas beside the hidden one.
        Assert.Same(canvas, Assert.Single(visitor.World.KeptRoots, root => root.Name == "RepoCanvas"));
        Assert.True(visitor.Sees("Hızlı dekorasyona başla"));
        Assert.Same(session, Repository.Current);

        PanelHandler.Current!.LogOut();
        visitor.Until(() => visitor.Sees("Stüdyoya giriş"));
        Assert.NotSame(canvas, visitor.World.Find("RepoCanvas"));
        Assert.False(Repository.Current.SkipScene);
    }
}
