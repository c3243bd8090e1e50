/*
 * Runs whole visits against a demo server, from the choice of language over sign-in and catalogue
 * to the workspace and back. The tests drive a Visitor, which clicks and types by the words on the
 * screen and runs frames until a condition holds; Arrive, Field and SignIn take the common steps.
 * Where a restart matters, visitors follow one another on the same data folder. Sign-in,
 * preferences, network state and shop mode are static, so it matters in which order they are set,
 * and some tests must put them back.
 */
using System.Numerics;
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Browsing;
using Venmora.Designer;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using Venmora.Workspace;

namespace Venmora.Tests.Shell;

/// <summary>People who come to the catalogue, and go from there to the workspace and back.</summary>
public sealed class VisitTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Two accounts that the demo server lets in with these passwords. Elif is also the one whom
    /// the catalogue shows after OpenHome.
    /// </summary>
    const string Elif = "elif@venmora.example",
        ElifsPassword = "parke-ve-ceviz",
        Mert = "mert@venmora.example",
        MertsPassword = "mavi-kanepe";

    /// <summary>Somebody who has chosen language and country before.</summary>
    static Visitor Arrive(DemoServer demo, string? folder = null, bool leaves = false, bool offline = false)
    {
        var visitor = new Visitor(demo, folder, leaves);
        // Network state and language are set after the visitor exists, so that they apply to its
        // run, and before the scene opens, so that the first frame already meets them.
        Reachability.Offline = offline;
        PreferenceStore.SetString("Language", "TR");
        visitor.Open(SceneNames.Catalogue);
        // The tests click by Turkish words, so the texts must have arrived. The instance may still
        // be missing in the first frames, which the pattern counts as not ready.
        visitor.Until(() => Translation.TranslationInstance is { Loading: false });
        return visitor;
    }

    /// <summary>
    /// Looks only inside the given form, because names such as UserName and Password occur in more
    /// than one. The form must be there already; otherwise this throws.
    /// </summary>
    static TextInput Field(Visitor visitor, string form, string name) =>
        visitor.World.Find(form)!.All<TextInput>().First(input => input.Object.Name == name);

    /// <summary>
    /// Fills both fields and presses the button without waiting for the server. The caller has to
    /// wait for the outcome that it expects, be it home or a refusal.
    /// </summary>
    static void SignIn(Visitor visitor, string user, string password)
    {
        (Field(visitor, "SignInForm", "UserName").Text, Field(visitor, "SignInForm", "Password").Text) = (user, password);
        visitor.Click("Giriş yap");
    }

    /// <summary>
    /// Tells home by its panel, not by the sign-in, so it holds for guests and signed-in users
    /// alike.
    /// </summary>
    static bool AtHome(Visitor visitor) => visitor.World.Find("HomePanel") is not null;

    /// <summary>
    /// Language, country and going on as a guest are the three presses. The rest shows that a guest
    /// is refused the studio by a panel and not led there.
    /// </summary>
    [Fact]
    public void The_third_press_of_a_new_visitor_leads_home()
    {
        using var visitor = new Visitor(demo);
        visitor.Open(LanguageOptions.SceneName);
        visitor.Until(() => visitor.Sees("TÜRKÇE"));
        visitor.Click("TÜRKÇE");
        visitor.Until(() => visitor.Sees("Yurt dışı"));
        visitor.Click("Türkiye");
        visitor.Until(() => visitor.Sees("Misafir olarak devam et"));
        visitor.Click("Misafir olarak devam et");
        Assert.True(AtHome(visitor));
        Assert.True(visitor.Sees("Türkçe, Türkiye"));
        Assert.Equal(1, visitor.World.SceneNumber);
        visitor.Click("Tasarım stüdyosu");
        Assert.True(visitor.Sees("hesabınız gerekiyor"));
        // One panel closes and the other opens with no frame between them; two frames later only
        // the second may be seen.
        MainScript.mainScriptInstance!.CloseRestrictionPanel();
        MainScript.mainScriptInstance.OpenLogoutPanel();
        visitor.Frames(2);
        Assert.True(!visitor.Sees("hesabınız gerekiyor") && visitor.Sees("Oturum kapatılsın mı?"));
        visitor.Click("Vazgeç");
        visitor.Frames(2);
        Assert.False(visitor.Sees("Oturum kapatılsın mı?"));
    }

    /// <summary>
    /// Three starts share one folder: the first registers, the second is known without signing in
    /// and signs out in the workspace, and the third must find nobody signed in, in the catalogue
    /// or the workspace.
    /// </summary>
    [Fact]
    public void Who_registers_with_a_phone_number_is_known_until_he_signs_out_anywhere()
    {
        var folder = Directory.CreateTempSubdirectory("venmora-").FullName;
        using (var first = Arrive(demo, folder, leaves: true))
        {
            first.Click("Kayıt olun");
            Field(first, "RegisterScreen", "UserAd").Text = "Deniz";
            Field(first, "RegisterScreen", "Phone").Text = "0532 000 14 27";
            Field(first, "RegisterScreen", "Password").Text = "çiğdem&7";
            Field(first, "RegisterScreen", "Password 1").Text = "çiğdem&8";
            first.Click("Kayıt ol");
            Assert.True(Field(first, "RegisterScreen", "Password 1").Wrong);
            Assert.True(first.Sees("İki şifre aynı değil"));
            // He stands in the wrong one and types it anew.
            first.Type("çiğdem&7");
            // The field holds only the new entry, so typing has replaced the wrong one and not
            // been added to it.
            Assert.Equal("çiğdem&7", Field(first, "RegisterScreen", "Password 1").Text);
            Assert.False(first.Sees("İki şifre aynı değil"));
            first.Click("Kayıt ol");
            first.Until(() => first.Sees("Deniz"));
            Assert.True(AtHome(first));
            // Writes the values to disk first. Otherwise the search for the password could pass
            // merely because it was still in memory.
            DataFolder.Current.Values.Flush();
            foreach (var file in Directory.GetFiles(folder))
                Assert.DoesNotContain("çiğdem", File.ReadAllText(file), StringComparison.Ordinal);
        }
        using (var second = Arrive(demo, folder, leaves: true))
        {
            second.Until(() => second.Sees("Deniz"));
            second.Click("Tasarım stüdyosu");
            second.Until(() => second.Sees("Merhaba Deniz"));
            // Signs out in the workspace, not in the catalogue. The catalogue must then ask for a
            // sign-in as well.
            PanelHandler.Current!.LogOut();
            second.Until(() => second.Sees("Stüdyoya giriş"));
            second.Click("Ürün kataloğuna geç");
            second.Until(() => second.Sees("Hoş geldiniz"));
            Assert.False(LoginConfiguration.LoggedIn);
        }
        using var third = Arrive(demo, folder);
        // Sixty frames leave time for a remembered sign-in to show itself, if one had survived.
        third.Frames(60);
        Assert.True(third.Sees("Hoş geldiniz"));
        third.World.OpenScene(SceneNames.Workspace);
        third.Until(() => third.Sees("Stüdyoya giriş"));
        var form = PanelHandler.Current!.Need<LoginScript>();
        // The number comes back without its spaces: "0532 000 14 27" is kept as "05320001427".
        // Typed with spaces again, it still leads to the same account.
        Assert.Equal("05320001427", form.UserName.Text);
        (form.UserName.Text, form.Password.Text) = ("0532 000 14 27", "çiğdem&7");
        form.Login();
        third.Until(() => third.Sees("Merhaba Deniz"));
    }

    [Fact]
    public void The_next_one_at_a_terminal_in_a_shop_finds_nobody_signed_in_and_no_name()
    {
        var folder = Directory.CreateTempSubdirectory("venmora-").FullName;
        // The shop mode is static and outlasts the visitor, so the finally block must switch it
        // off even when an assertion fails; later tests would otherwise run in it.
        ModuleConfiguration.KIOSK_Mod = true;
        try
        {
            using (var first = Arrive(demo, folder, leaves: true))
            {
                SignIn(first, Mert, MertsPassword);
                first.Until(() => AtHome(first) && LoginConfiguration.LoggedIn);
                MainScript.mainScriptInstance!.BackToLogin();
                first.Until(() => first.Sees("Hoş geldiniz"));
                // In a shop the name is cleared on signing out. Elsewhere it stays in the field,
                // as the seller's test shows.
                Assert.Equal("", Field(first, "SignInForm", "UserName").Text);
                SignIn(first, Mert, MertsPassword);
                // Signs in again and leaves without signing out, so that the next start has to
                // forget him by itself.
                first.Until(() => AtHome(first) && LoginConfiguration.LoggedIn);
            }
            using var next = Arrive(demo, folder);
            next.Frames(60);
            Assert.True(next.Sees("Hoş geldiniz") && !LoginConfiguration.LoggedIn);
        }
        finally
        {
            ModuleConfiguration.KIOSK_Mod = false;
        }
    }

    [Fact]
    public void Who_decorates_at_a_terminal_in_a_shop_begins_with_the_library()
    {
        ModuleConfiguration.KIOSK_Mod = true;
        try
        {
            using var visitor = new Visitor(demo);
            visitor.OpenWorkspace();
            PanelHandler.Current!.OpenARandNormalModePanel();
            visitor.Frames(2);
            visitor.Click("Hızlı dekorasyona başla");
            // The scene's objects appear only after some frames. Until then Find gives null, the
            // pattern does not match and the wait goes on.
            visitor.Until(() => visitor.World.Find<GUIScript>("SCRIPTS") is { Library.IsOpen: true });
        }
        finally
        {
            ModuleConfiguration.KIOSK_Mod = false;
        }
    }

    [Fact]
    public void A_field_stays_where_it_is_while_what_was_wrong_there_is_mended()
    {
        using var visitor = Arrive(demo);
        visitor.Click("Kayıt olun");
        visitor.Frames(2);
        var mail = Field(visitor, "RegisterScreen", "UserName");
        // Measures anew at each call. The heights are compared exactly, so neither the appearing
        // nor the vanishing of the message may move the field at all.
        float Place() => visitor.Ui.PlaceOf(mail.Object).Corner.Y;
        var before = Place();
        visitor.Click("Kayıt ol");
        Assert.True(mail.Wrong);
        Assert.Equal(before, Place());
        // No field is chosen here: the refused press must have put the focus on the address, or
        // the typing would not mend it.
        visitor.Type("can@ornek.example");
        Assert.False(mail.Wrong);
        Assert.Equal(before, Place());
    }

    [Fact]
    public void Who_has_given_no_name_is_greeted_all_the_same()
    {
        using var visitor = Arrive(demo);
        visitor.Click("Kayıt olun");
        Field(visitor, "RegisterScreen", "UserName").Text = "can@ornek.example";
        Field(visitor, "RegisterScreen", "Password").Text = Field(visitor, "RegisterScreen", "Password 1").Text = "123456";
        visitor.Click("Kayıt ol");
        visitor.Until(() => AtHome(visitor) && LoginConfiguration.LoggedIn);
        visitor.Click("Tasarım stüdyosu");
        visitor.Until(() => visitor.Sees("can@ornek.example"));
        string Words(string name) => visitor.World.Find(name)!.Need<Text>().Content;
        Assert.Equal(("Hoş geldiniz", "C"), (Words("Greeting"), Words("Initials")));
    }

    /// <summary>
    /// Goes from an open project to the catalogue and back without a new sign-in in either
    /// direction, then signs out from the catalogue.
    /// </summary>
    [Fact]
    public void A_seller_shows_the_catalogue_and_is_back_in_the_project()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        PanelHandler.Current!.OpenProjectPanel();
        visitor.Until(() => visitor.Sees("Demirtaş Evi"));
        visitor.Click("Ürün kataloğu");
        visitor.Until(() => AtHome(visitor));
        visitor.Until(() => visitor.Sees("Elif Karaca"));
        Assert.False(LoginConfiguration.Customer);
        visitor.Until(() => ProductManagement.IsCurrent);
        visitor.Click("Tasarım stüdyosu");
        visitor.Until(() => visitor.World.SceneName == SceneNames.Workspace);
        Assert.True(visitor.Sees("Demirtaş Evi"));
        // Seen once is not enough: the project must still be there when the work that follows the
        // change of scene has had time to run.
        visitor.Frames(30);
        Assert.True(visitor.Sees("Demirtaş Evi"));

        // In the catalogue, too, signing out ends everything.
        visitor.Click("Ürün kataloğu");
        visitor.Until(() => visitor.Sees("Elif Karaca"));
        MainScript.mainScriptInstance!.BackToLogin();
        visitor.Frames(3);
        Assert.True(visitor.Sees("Hoş geldiniz"));
        Assert.Equal(Elif, Field(visitor, "SignInForm", "UserName").Text);
        // Signing out in the catalogue also empties the connection pool's token and leaves no
        // current repository, so nothing of the project's session remains.
        Assert.Equal("", QVSConnectionPool.AccessToken);
        Assert.Null(Repository.CurrentOrNone);
    }

    /// <summary>
    /// Arabic mirrors the layout, which must not turn round the order in which Enter goes through
    /// the fields.
    /// </summary>
    [Theory, InlineData("TR"), InlineData("AR")]
    public void Enter_leads_from_the_name_to_the_password(string language)
    {
        using var visitor = Arrive(demo);
        Translation.Choose(language);
        // The change of language reaches the layout with the next frames, so mirroring is checked
        // only after them.
        visitor.Frames(2);
        Assert.Equal(language == "AR", visitor.Ui.Mirrored);
        visitor.Ui.Focus = Field(visitor, "SignInForm", "UserName").Object;
        visitor.Type(Mert);
        visitor.Press(Key.Enter);
        Assert.Equal("Password", visitor.Ui.Focus?.Name);
    }

    /// <summary>
    /// Each name selects one branch: a refused sign-in, a refused registration or a refused request
    /// for a new password. What was typed must remain for correction.
    /// </summary>
    [Theory]
    [InlineData("no mail address")]
    [InlineData("address taken")]
    [InlineData("wrong password")]
    public void A_refused_input_is_explained_beside_its_field_and_stays(string trouble)
    {
        using var visitor = Arrive(demo);
        if (trouble == "wrong password")
        {
            SignIn(visitor, Elif, "yanlış");
            visitor.Until(() => visitor.Sees("Kullanıcı adınızı ve şifrenizi kontrol edin"));
            Assert.Equal((Elif, "yanlış"), (Field(visitor, "SignInForm", "UserName").Text, Field(visitor, "SignInForm", "Password").Text));
            Assert.True(Field(visitor, "SignInForm", "Password").Wrong);
        }
        else if (trouble == "address taken")
        {
            visitor.Click("Kayıt olun");
            // Elif already has an account, so only the server can refuse this one, and the test
            // has to wait for its answer.
            Field(visitor, "RegisterScreen", "UserName").Text = Elif;
            Field(visitor, "RegisterScreen", "Password").Text = Field(visitor, "RegisterScreen", "Password 1").Text = "123456";
            visitor.Click("Kayıt ol");
            visitor.Until(() => visitor.Sees("Bu e-posta adresiyle bir hesap var"));
            Assert.Equal(
                (true, "123456"),
                (Field(visitor, "RegisterScreen", "UserName").Wrong, Field(visitor, "RegisterScreen", "Password").Text)
            );
        }
        else
        {
            visitor.Click("Şifremi unuttum");
            // Three entries in turn: no address at all, a phone number, to which no mail can go,
            // and a real account. The first two are refused without waiting; only the third waits
            // for the server.
            Field(visitor, "ForgetPasswordPanel", "EmailField").Text = "mert";
            visitor.Click("Bağlantı gönder");
            Assert.True(visitor.Sees("E-posta adresi eksik ya da hatalı"));
            Field(visitor, "ForgetPasswordPanel", "EmailField").Text = "0532 000 14 27";
            visitor.Click("Bağlantı gönder");
            Assert.True(visitor.Sees("telefon numarasıyla açılmış"));
            Field(visitor, "ForgetPasswordPanel", "EmailField").Text = Mert;
            visitor.Click("Bağlantı gönder");
            visitor.Until(() => visitor.Sees("şifre yenileme bağlantısı gönderildi"));
            // Searches the outbox instead of counting it, because the tests of this class share
            // one server and its letters.
            Assert.Contains(demo.Server.Outbox, letter => letter.To.Contains(Mert));
        }
    }

    /// <summary>
    /// Four visitors use one folder. Mert signs in online and may then enter offline, while Elif
    /// may not, although her password is right.
    /// </summary>
    [Fact]
    public void Without_the_server_only_the_catalogues_last_user_gets_in()
    {
        var folder = Directory.CreateTempSubdirectory("venmora-").FullName;
        using (var first = Arrive(demo, folder, leaves: true))
        {
            // Switched off before signing in, so that this sign-in already leaves no token behind
            // in the preferences.
            Field(first, "SignInForm", "UserName").Object.World!.Find("RememberMe")!.Need<Toggle>().On = false;
            SignIn(first, Mert, MertsPassword);
            first.Until(() => AtHome(first));
            first.Click("Tasarım stüdyosu");
            first.Until(() => first.Sees("Merhaba Mert"));
        }
        // Who did not want to be remembered is asked again, in the workspace as well.
        Assert.DoesNotContain("AccessToken", File.ReadAllText(Path.Combine(folder, "preferences.txt")));
        using (var away = Arrive(demo, folder, leaves: true, offline: true))
        {
            Assert.True(away.Sees("Hoş geldiniz"));
            // Elif tries first, so her refusal cannot come from Mert's offline sign-in having gone
            // before.
            SignIn(away, Elif, ElifsPassword);
            away.Until(() => away.Sees("Sunucuya ulaşılamadı"));
            SignIn(away, Mert, MertsPassword);
            away.Until(() => AtHome(away));
            // An offline sign-in counts as signed in but is marked as such, and the first name
            // must come from what was kept, since no server can be asked.
            Assert.Equal(
                (true, true, "Mert"),
                (LoginConfiguration.LoggedIn, LoginConfiguration.LoggedInOffline, LoginConfiguration.FirstName)
            );
        }
        // Elif now works in the workspace from the same folder. That does not make her the
        // catalogue's last user, so offline she is still turned away there.
        using (var seller = new Visitor(demo, folder, leaves: true))
            seller.OpenHome();
        using var last = Arrive(demo, folder, offline: true);
        SignIn(last, Elif, ElifsPassword);
        last.Until(() => last.Sees("Sunucuya ulaşılamadı"));
        Assert.False(LoginConfiguration.LoggedIn);
    }

    [Fact]
    public void An_account_that_cannot_be_read_makes_a_guest_who_can_try_again()
    {
        using var visitor = Arrive(demo);
        // Only reading the account fails; the sign-in before it succeeds. The fault stays until it
        // is cleared, so the retry below works only after that.
        demo.Server.Faults.Add(new Fault("/api/account/current", FaultKind.Fails));
        SignIn(visitor, Mert, MertsPassword);
        visitor.Until(() => visitor.Sees("Hesabınız okunamadı"));
        Assert.True(AtHome(visitor) && visitor.Sees("Misafir"));
        demo.Server.Faults.Clear();
        visitor.Click("Yeniden dene");
        visitor.Until(() => visitor.Sees("Mert"));
        // The retry has to bring the favourites too, not only the name.
        visitor.Until(() => ProductManagement.FavoriteList is not null);
    }

    [Fact]
    public void The_catalogues_places_are_read_whole_in_every_window_and_language()
    {
        using var visitor = Arrive(demo);
        visitor.Until(() => ProductManagement.IsCurrent);
        visitor.Click("Misafir olarak devam et");
        foreach (var language in (string[])["TR", "EN", "AR"])
        {
            Translation.Choose(language);
            // Five sizes in three languages make fifteen layouts, each given two frames to settle
            // before it is measured.
            foreach (var size in (Vector2[])[new(1440, 900), new(1024, 700), new(960, 700), new(800, 600), new(640, 480)])
            {
                visitor.World.WindowSize = size;
                visitor.Frames(2);
                // Favourites that another test has left are counted beside their name.
                var names = visitor.World.Find("Places")!.All<Text>().Where(text => text.Object.Parent!.Name != "Counter").ToArray();
                // Counted first, because Assert.All passes on an empty list and would hide that
                // the names were not found.
                Assert.Equal(4, names.Length);
                // Rounding down forgives a fraction of a pixel: a text 82.6 wide needs a label of
                // at least 82.
                Assert.All(names, name =>
                    Assert.True(
                        name.Object.Rect.Size.X >= MathF.Floor(visitor.Ui.SizeOf(name.Content, name.Style).X),
                        $"{name.Content} in {size}"
                    )
                );
            }
        }
    }

    [Fact]
    public void Looking_at_the_languages_without_choosing_changes_nothing()
    {
        using var visitor = Arrive(demo);
        visitor.Until(() => ProductManagement.IsCurrent);
        visitor.Click("Misafir olarak devam et");
        visitor.Click("Ürünler");
        visitor.Until(() => visitor.Sees("Kapılar"));
        // Opens the category that holds the walnut panel and searches in it, so that the place to
        // be restored differs from the one at the start.
        ProjectManagement.projectInstance!.productSceneScript!.OpenMaterialPanel(
            $"{ProductManagement.FindParentCategory(ProductManagement.ProductList.First(product => product.Code == Article.WalnutPanel))!.Id}"
        );
        ProjectManagement.projectInstance!.productSceneScript!.Page.Find("ceviz");
        var place = ProjectManagement.projectInstance!.productSceneScript!.Place;
        MainScript.mainScriptInstance!.BackToLanguage();
        visitor.Until(() => visitor.Sees("العربية"));
        visitor.Click("العربية");
        visitor.Until(() => visitor.Sees("اختر الكتالوج"));
        Assert.True(visitor.Ui.Mirrored);
        // Two steps led here, to the languages and on to the question after them, so two Escapes
        // lead back.
        visitor.Press(Key.Escape);
        visitor.Press(Key.Escape);
        // The product scene is built anew on the way back. Its place is complete only when the
        // search has found something again.
        visitor.Until(() => ProjectManagement.projectInstance!.productSceneScript is { Page.Finder.Found.Count: > 0 });
        var back = ProjectManagement.projectInstance!.productSceneScript!.Place;
        // The filters are compared on their own. Putting the same ones on both sides then lets the
        // rest be compared as a whole, whatever equality the filters have.
        Assert.Equal(place.Filters, back.Filters);
        Assert.Equal(place, back with { Filters = place.Filters });
        // Arabic was shown but not chosen to the end, so neither the stored language nor the
        // direction may keep it.
        Assert.Equal(("TR", false), (PreferenceStore.GetString("Language"), visitor.Ui.Mirrored));
        Assert.True(PreferenceStore.GetBool("LanguageSelected"));
    }

    /// <summary>
    /// Does not use Arrive, since that would store a language. Here the workspace itself has to ask
    /// for one, as the catalogue could not.
    /// </summary>
    [Fact]
    public void A_first_start_without_a_network_leads_to_the_workspace()
    {
        using var visitor = new Visitor(demo);
        Reachability.Offline = true;
        visitor.Open(LanguageOptions.SceneName);
        visitor.Until(() => visitor.Sees("Tasarım stüdyosu"));
        visitor.Click("Tasarım stüdyosu");
        visitor.Until(() => visitor.Sees("Hangi dilde çalışmak istersiniz?"));
        // Enter alone answers the question, so an answer must already be in place when it appears.
        visitor.Press(Key.Enter);
        visitor.Until(() => visitor.Sees("Giriş yapmadan dekore et"));
    }

    [Fact]
    public void A_sign_in_of_an_earlier_version_is_read_with_its_own_keys()
    {
        using var visitor = new Visitor(demo);
        // The keys are static, so the finally block sets them back to null for the tests that
        // follow.
        Cryptography.Configure("abcdefghi", "abcdefgh12345678", "8765432112345678");
        try
        {
            // The first "&" parts name and password. The password here contains one itself, and
            // must come back whole as "mavi&kanepe".
            File.WriteAllText(DataFolder.Current.File("6b617276656c6f6e"), Cryptography.Encrypt($"{Mert}&mavi&kanepe", "abcdefghi"));
            Assert.Equal((Mert, "mavi&kanepe"), RememberedLogin.Read());
            // Content that was not encrypted gives null, as if nothing were remembered, and no
            // exception.
            File.WriteAllText(DataFolder.Current.File("6b617276656c6f6e"), "kein Geheimnis");
            Assert.Null(RememberedLogin.Read());
        }
        finally
        {
            Cryptography.Configure(null, null, null);
        }
    }

    [Fact]
    public void What_needs_an_account_follows_the_sign_in()
    {
        using var visitor = new Visitor(demo);
        var (inside, outside, button) = (new SceneObject("In"), new SceneObject("Out"), new Button());
        visitor.World.Add(
            new SceneObject(
                "All",
                new LoggedInOutObjects
                {
                    loggedInObjects = [inside],
                    loggedOutObjects = [outside],
                    loggedInButtons = [button],
                }
            )
        );
        // Out, in and out again, so that the change is seen in both directions. Objects are shown
        // or hidden, while the button is only switched on or off.
        foreach (var signedIn in new[] { false, true, false })
        {
            LoginConfiguration.LoggedIn = signedIn;
            visitor.Frames(1);
            Assert.Equal((signedIn, !signedIn, signedIn), (inside.Shown, outside.Shown, button.Interactable));
        }
    }

    [Fact]
    public void A_guest_who_wanted_more_comes_back_to_the_form_that_he_asked_for_once()
    {
        using var visitor = Arrive(demo);
        visitor.Click("Misafir olarak devam et");
        var manager = ProjectManagement.projectInstance!;
        // The guest asks for registration from within the catalogue, and the sign-in scene must
        // open with that form and not with its usual one.
        manager.ProductInfoSceneLoginRestriction("Register");
        visitor.Until(() => visitor.Sees("Hesap oluşturun"));
        visitor.Press(Key.Escape);
        visitor.Click("Misafir olarak devam et");
        // Opens the scene once more after the form was left. The wish has been used up, so he
        // lands at home and not in the form again.
        visitor.World.OpenScene(SceneNames.Catalogue);
        visitor.Frames(3);
        Assert.True(AtHome(visitor));

        // With the designer switched off, the same press gives a notice instead of the panel about
        // accounts.
        manager.isDesignerSceneActive = false;
        visitor.Click("Tasarım stüdyosu");
        Assert.True(visitor.Sees("Oda tasarımı şu anda kapalı"));
    }

    [Fact]
    public void Who_signs_out_before_the_catalogue_knows_him_stays_out()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        // The account's answer is held back, so that the sign-out below comes before it.
        demo.Server.Faults.Add(new Fault("/api/account/current", FaultKind.Late));
        visitor.Click("Ürün kataloğu");
        visitor.Until(() => AtHome(visitor));
        MainScript.mainScriptInstance!.BackToLogin();
        // Now the late answer arrives. It must not sign in again somebody who has left meanwhile.
        visitor.LetAnswersCome();
        Assert.Equal((false, ""), (LoginConfiguration.LoggedIn, LoginConfiguration.AccessToken));
        Assert.True(visitor.Sees("Hoş geldiniz"));
    }

    [Fact]
    public void Who_goes_to_his_work_before_the_catalogue_knows_him_is_not_its_last_user()
    {
        using var visitor = new Visitor(demo);
        // Puts Mert in as the catalogue's last user, while OpenHome signs in Elif. Her late answer
        // comes when she is already back in the workspace, where the account's name must be hers
        // and not his.
        LoginConfiguration.Email = Mert;
        visitor.OpenHome();
        demo.Server.Faults.Add(new Fault("/api/account/current", FaultKind.Late));
        visitor.Click("Ürün kataloğu");
        visitor.Until(() => AtHome(visitor));
        visitor.Click("Tasarım stüdyosu");
        visitor.Until(() => visitor.World.SceneName == SceneNames.Workspace);
        visitor.LetAnswersCome();
        Assert.Equal(Elif, SalesAccount.Name);
    }

    [Fact]
    public void Whose_account_the_catalogue_cannot_read_is_not_its_last_user()
    {
        using var visitor = Arrive(demo);
        // The other way round: Elif's address is left from before, and Mert signs in but his
        // account cannot be read. The workspace must go by his sign-in and not by the address left
        // behind.
        LoginConfiguration.Email = Elif;
        // Fails a single time, so that the workspace can greet Mert afterwards.
        demo.Server.Faults.Add(new Fault("/api/account/current", FaultKind.Fails, Once: true));
        SignIn(visitor, Mert, MertsPassword);
        visitor.Until(() => visitor.Sees("Hesabınız okunamadı"));
        visitor.World.OpenScene(SceneNames.Workspace);
        visitor.Until(() => visitor.Sees("Merhaba Mert"));
        Assert.Equal(Mert, SalesAccount.Name);
    }
}
