/*
 * Plays a user's way through the account window against a demo site: registering, signing in and
 * out, changing details and passwords, and what happens when the site refuses, fails or answers
 * late. SiteVisitor presses buttons and fills fields by their visible Turkish labels, and results
 * are read from the window, StatusMessage and the static KVLogin and KVCookie. The server is
 * shared by the tests of this class, while a visitor is made for each of them. Faults put on the
 * server spoil requests to tazo_login until they are cleared.
 */
using System.Text.RegularExpressions;
using Engine;
using LocalServer.Http;
using Venmora.Browsing;
using Venmora.Shell;
using Venmora.SignInKit;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.SignInKit;

public sealed class SiteAccountTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// NextPassword contains an ampersand, an equals sign and a Turkish letter, so it arrives whole
    /// only if the form is encoded properly on its way.
    /// </summary>
    const string FirstPassword = "ilk-sifre",
        NextPassword = "yeni&şifre=2";

    /// <summary>
    /// Sends the form and stops there, without checking the outcome or signing in. The server is
    /// shared, so callers pass a name that no other test registers.
    /// </summary>
    void Register(SiteVisitor visitor, string name)
    {
        visitor.OpenWindow();
        visitor.Press("Kayıt ol");
        visitor.Fill(
            ("Kullanıcı adı", name),
            ("Şifre", FirstPassword),
            ("Şifre tekrar", FirstPassword),
            ("E-posta", $"{name}@yeni.example")
        );
        visitor.Press("Kayıt ol");
    }

    [Fact]
    public void A_new_user_changes_his_name_and_password_and_comes_back_with_them()
    {
        using var visitor = new SiteVisitor(demo);
        Register(visitor, "ada");
        Assert.True(visitor.Sees("Kayıt başarılı"));
        visitor.Press("Giriş yap");
        visitor.UntilClosed();
        // A new account has its user name as its nickname until the user picks another.
        Assert.Equal("ada", KVLogin.nickname);
        visitor.Until(() => KVLProfileImg.ProfileImage is { Width: 128 });

        visitor.OpenWindow();
        visitor.Press("Bilgilerim");
        Assert.Equal("ada", visitor.Field("Takma ad").Text);
        visitor.Fill(("Takma ad", "Ada Kaptan"));
        visitor.Press("Kaydet");
        // The new nickname holds at once, without signing in again.
        Assert.Equal("Ada Kaptan", KVLogin.nickname);

        visitor.Press("Şifre değiştir");
        visitor.Fill(("Şimdiki şifre", FirstPassword), ("Yeni şifre", NextPassword), ("Yeni şifre tekrar", NextPassword));
        visitor.Press("Şifreyi değiştir");
        // Changing the password ends the session: the message says so, and both the flag and the
        // cookie are cleared. The user has to sign in with the new password.
        Assert.True(visitor.Sees("Şifreniz değişti. Yeni şifrenizle giriş yapın.\nada oturumunuz sona erdi."));
        Assert.False(KVLogin.logged_in);
        Assert.Empty(KVCookie.CookieVal);
        visitor.Until(() => visitor.World.SceneName == SceneNames.Catalogue);

        visitor.SignIn("ada", FirstPassword);
        Assert.True(visitor.Sees("Lütfen bilgilerinizi kontrol ediniz"));
        // Just the password is filled in again, since the refused attempt left the user name in
        // its field.
        visitor.Fill(("Şifre", NextPassword));
        visitor.Press("Giriş yap");
        visitor.UntilClosed();
        // The user signs in as "ada" as before: the name changed above is the one displayed, not
        // the one used for signing in.
        Assert.Equal("Ada Kaptan", KVLogin.nickname);
    }

    [Fact]
    public void A_forgotten_password_is_renewed_through_the_mail()
    {
        using var visitor = new SiteVisitor(demo);
        Register(visitor, "bora");
        visitor.Press("Şifremi unuttum");
        // Pressed with both fields empty first, which must give a hint instead of a request for
        // nobody.
        visitor.Press("Bağlantı gönder");
        Assert.True(visitor.Sees("Kullanıcı adınızı ya da e-posta adresinizi yazın"));
        visitor.Fill(("E-posta", "bora@yeni.example"));
        visitor.Press("Bağlantı gönder");
        Assert.True(visitor.Sees("bir bağlantı gönderildi"));

        // Takes the newest mail to this user, because the shared outbox may hold others, and cuts
        // the link out of its text up to the next blank.
        var link = Regex.Match(demo.Server.Outbox.Last(message => message.To.Contains("bora@")).Text, "http\\S+").Value;
        // Stands in for the web page behind the link: the new password goes straight to the site,
        // outside the window.
        var change = HttpRequest.Post(link, new Form { { "password", NextPassword } });
        // The request runs on while frames pass; signing in before it is done could still meet the
        // old password.
        visitor.Until(() => change.Done);
        visitor.Press("Giriş yap");
        visitor.Fill(("Kullanıcı adı", "bora"), ("Şifre", NextPassword));
        visitor.Press("Giriş yap");
        visitor.UntilClosed();
        Assert.True(KVLogin.logged_in);
    }

    /// <summary>
    /// The rows cover a taken name, a taken address, an empty address, a repeated password that
    /// differs in its last letter and one of 4 characters where 6 are needed.
    /// </summary>
    [Theory]
    [InlineData("defne", "uzun-sifre", "uzun-sifre", "x@yeni.example", "Kullanıcı adı kullanımda. Başka bir kullanıcı adı yazın.")]
    [InlineData("cem", "uzun-sifre", "uzun-sifre", "defne@venmora.example", "E-posta adresi kullanımda. Başka bir adres yazın.")]
    [InlineData("cem", "uzun-sifre", "uzun-sifre", "", "E-posta boş bırakılamaz.")]
    [InlineData("cem", "uzun-sifre", "uzun-sifrd", "cem@yeni.example", "\"Şifre tekrar\" ile \"Şifre\" aynı değil. Yeniden yazın.")]
    [InlineData("cem", "kisa", "kisa", "cem@yeni.example", "Şifre çok kısa. En az 6 karakter yazın.")]
    public void A_refused_registration_says_why_and_keeps_what_was_typed(
        string name,
        string password,
        string again,
        string mail,
        string why
    )
    {
        using var visitor = new SiteVisitor(demo);
        visitor.OpenWindow();
        visitor.Press("Kayıt ol");
        visitor.Fill(("Kullanıcı adı", name), ("Şifre", password), ("Şifre tekrar", again), ("E-posta", mail));
        visitor.Press("Kayıt ol");
        // Compares the whole message, so a second complaint beside the expected one would fail the
        // test.
        Assert.Equal(why, StatusMessage.Message.Trim());
        Assert.Equal(
            (name, again, mail),
            (visitor.Field("Kullanıcı adı").Text, visitor.Field("Şifre tekrar").Text, visitor.Field("E-posta").Text)
        );
    }

    [Theory]
    [InlineData("defne", "yanlis-sifre", "Lütfen bilgilerinizi kontrol ediniz.")]
    [InlineData("defne", "", "Şifre boş bırakılamaz.")]
    [InlineData("umut", "ceviz-masa", "Aktivasyon onayı bekleniyor. Onaylanınca giriş yapabilirsiniz.")]
    public void Who_is_not_let_in_reads_why(string name, string password, string why)
    {
        using var visitor = new SiteVisitor(demo);
        visitor.SignIn(name, password);
        Assert.Equal(why, StatusMessage.Message.Trim());
        // Both fields keep what was typed, so the user can correct a slip without starting over.
        Assert.Equal((name, password), (visitor.Field("Kullanıcı adı").Text, visitor.Field("Şifre").Text));
        Assert.False(KVLogin.logged_in);
    }

    /// <summary>
    /// Kind of fault, status code and words expected in the message. The status decides between a
    /// site that cannot be reached, 503, and one with a problem of its own, 500. With 200 the
    /// request succeeds but its answer makes no sense.
    /// </summary>
    public static TheoryData<FaultKind, int, string> Faults =>
        new()
        {
            { FaultKind.Fails, 503, "Siteye ulaşılamadı" },
            { FaultKind.Fails, 500, "Sitede bir sorun var" },
            { FaultKind.Nonsense, 200, "anlaşılmayan bir yanıt" },
        };

    [Theory]
    [MemberData(nameof(Faults))]
    public void A_site_in_trouble_is_told_of_once_at_each_step(FaultKind kind, int status, string words)
    {
        using var visitor = new SiteVisitor(demo);
        // Presses a button while the site is in trouble and expects one line of complaint and an
        // open window. The old message is cleared first, so that it is not counted, and the fault
        // is lifted afterwards, so that the next step meets a working site.
        void Trouble(string button)
        {
            demo.Server.Faults.Add(new Fault("tazo_login", kind, status));
            StatusMessage.ClearStatusMessage();
            visitor.Press(button);
            demo.Server.Faults.Clear();
            Assert.Contains(words, StatusMessage.Message);
            Assert.Single(StatusMessage.Message.Trim().Split('\n'));
            Assert.True(visitor.IsOpen);
        }
        visitor.OpenWindow();
        visitor.Press("Kayıt ol");
        visitor.Fill(("Kullanıcı adı", "ece"), ("Şifre", FirstPassword), ("Şifre tekrar", FirstPassword), ("E-posta", "ece@yeni.example"));
        Trouble("Kayıt ol");
        visitor.Press("Geri");
        visitor.Press("Giriş yap");
        visitor.Fill(("Kullanıcı adı", "defne"), ("Şifre", "ceviz-masa"));
        Trouble("Giriş yap");
        // The same button without the fault: the fields were kept, so the attempt goes through
        // with nothing typed again.
        visitor.Press("Giriş yap");
        visitor.UntilClosed();

        visitor.OpenWindow();
        Trouble("Bilgilerim");
        // No form without details: an empty one would empty the account.
        Assert.Equal(KVLStates.AccountMenu, visitor.Window.LoginState);
        visitor.Press("Bilgilerim");
        Trouble("Kaydet");
        visitor.Press("Vazgeç");
        visitor.Press("Şifre değiştir");
        visitor.Fill(("Şimdiki şifre", "ceviz-masa"), ("Yeni şifre", "ceviz-masa"), ("Yeni şifre tekrar", "ceviz-masa"));
        Trouble("Şifreyi değiştir");
        // Neither the failed save nor the failed password change costs the user his session.
        Assert.True(KVLogin.logged_in);
        visitor.Press("Vazgeç");

        // Signing out does not go through Trouble, because here a failing site must not matter:
        // the session ends on the device, the cookie is emptied and the usual farewell appears
        // instead of a complaint.
        demo.Server.Faults.Add(new Fault("tazo_login", kind, status));
        StatusMessage.ClearStatusMessage();
        visitor.Press("Oturumu kapat");
        Assert.Equal(
            ("Defne Yalın oturumunuz sona erdi.", false, ""),
            (StatusMessage.Message.Trim(), KVLogin.logged_in, KVCookie.CookieVal)
        );
    }

    [Fact]
    public void Whoever_does_not_want_to_wait_closes_the_window()
    {
        using var visitor = new SiteVisitor(demo);
        visitor.OpenWindow();
        visitor.Press("Giriş yap");
        visitor.Fill(("Kullanıcı adı", "defne"), ("Şifre", "ceviz-masa"));
        demo.Server.Faults.Add(new Fault("tazo_login", FaultKind.Late));
        visitor.Key(Key.Enter);
        // The window has to be waiting for the late answer before the typing and Escape below mean
        // anything.
        visitor.Until(() => WPServer.IsContacting);
        visitor.Field("Şifre").Object.World!.Interface.Focus = visitor.Field("Şifre").Object;
        visitor.Type("x");
        visitor.Frames(1);
        // While a request is under way the field takes no typing, even with the focus set on it by
        // hand.
        Assert.Equal("ceviz-masa", visitor.Field("Şifre").Text);
        visitor.Key(Key.Escape);
        visitor.UntilClosed();
        // The answer arrives after the window was closed. It must not sign the user in behind his
        // back.
        visitor.LetAnswersCome();
        Assert.False(KVLogin.logged_in);
        Assert.Empty(visitor.Window.login_challenge.Entries[1].value);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_a_device_that_remembers_the_user_keeps_something_and_nobody_can_read_it(bool remembers)
    {
        // Both visitors use this folder one after the other, which plays a restart of the program
        // on the same device.
        var folder = Directory.CreateTempSubdirectory("venmora-").FullName;
        string cookie;
        using (var first = new SiteVisitor(demo, folder, leaves: true))
        {
            first.OpenWindow();
            first.Press("Giriş yap");
            if (remembers)
                first.Press("Beni hatırla");
            first.Fill(("Kullanıcı adı", "defne"), ("Şifre", "ceviz-masa"));
            first.Press("Giriş yap");
            first.UntilClosed();
            // Keeps the part after the equals sign, the cookie's value without its name, to search
            // for it in the files and in the second visit.
            cookie = KVCookie.CookieVal.Split('=')[1];
            // Writes out what is still in memory; without this the search through the files could
            // miss a value that is stored later.
            DataFolder.Current.Values.Flush();
            foreach (var file in Directory.GetFiles(folder))
            {
                var text = File.ReadAllText(file);
                // Holds for both rows: even a device that remembers the user must not have the
                // password or the cookie in plain text in its files.
                Assert.DoesNotContain("ceviz-masa", text, StringComparison.Ordinal);
                Assert.DoesNotContain(cookie, text, StringComparison.Ordinal);
            }
        }
        using var second = new SiteVisitor(demo, folder);
        second.OpenWindow();
        Assert.Equal(remembers, KVCookie.CookieVal.Contains(cookie));
        second.Press("Giriş yap");
        Assert.Equal(remembers ? ("defne", "ceviz-masa") : ("", ""), (second.Field("Kullanıcı adı").Text, second.Field("Şifre").Text));
        if (!remembers)
            return;

        // Empties the form that was filled from the store, so the automatic sign-in cannot lean on
        // what stands in the fields.
        foreach (var entry in second.Window.login_challenge.Entries)
            entry.value = "";
        second.Window.AttemptAutoLogin();
        second.Until(() => KVLogin.logged_in);
        // Signing in automatically leaves the kept password in place. It takes SignOut.Everywhere
        // to remove it together with the cookie.
        Assert.Equal("ceviz-masa", PreferenceStoreSecrets.Get("passw0rd"));
        SignOut.Everywhere(second.World);
        Assert.False(KVLogin.logged_in);
        Assert.Null(PreferenceStoreSecrets.Get("Cookie"));
        Assert.Null(PreferenceStoreSecrets.Get("passw0rd"));
    }

    [Fact]
    public void Without_a_site_there_is_no_entry()
    {
        using var visitor = new SiteVisitor(demo);
        // Comes before the menu is opened, since the test looks at the entries of the menu opened
        // after it.
        WPServer.Configure("", "");
        MainScript.mainScriptInstance!.OpenGameMenu(visitor.World.Find("Header/Account")!);
        Assert.False(visitor.Sees("Web sitesi hesabım"));
    }

    [Fact]
    public void Who_wants_to_be_forgotten_is_forgotten_at_once()
    {
        using var visitor = new SiteVisitor(demo);
        // Puts the password and the ticked choice into the store directly, as an earlier visit
        // would have left them. This must happen before the window opens and fills its fields.
        PreferenceStoreSecrets.Set("passw0rd", "ceviz-masa");
        DataFolder.Current.Values.Set("Remember Me2", 1);
        visitor.OpenWindow();
        visitor.Press("Giriş yap");
        Assert.Equal("ceviz-masa", visitor.Field("Şifre").Text);
        // The box was ticked, so this press clears it. The password leaves the store at that
        // moment, without a sign-in or a closing of the window.
        visitor.Press("Beni hatırla");
        Assert.Null(PreferenceStoreSecrets.Get("passw0rd"));
    }

    [Fact]
    public void Others_sign_in_and_out_with_the_same_window()
    {
        using var visitor = new SiteVisitor(demo);
        visitor.OpenWindow();
        var glue = visitor.Window.Need<MyLoginSystem>();
        (glue.ifRegisterPwd.value, glue.ifRegisterRePwd.value) = ("a", "b");
        glue.Register();
        Assert.Equal("Parolalar eşleşmiyor.", StatusMessage.Message.Trim());
        // Differing passwords are caught on the device: the message appears and no request is
        // started.
        Assert.False(WPServer.IsContacting);

        (glue.ifLoginKAdi.value, glue.ifLoginPwd.value) = ("defne", "ceviz-masa");
        glue.Login();
        visitor.Until(() => KVLogin.logged_in);
        // Held on to because visitor.Window has to give a new window later, while this one must be
        // seen to go.
        var first = visitor.Window;
        // Builds a separate screen with a sign-out button. Add returns the screen, so Children[0]
        // is the button itself.
        var button = visitor
            .World.Add(
                new SceneObject("Screen", new Canvas()) { Children = { new SceneObject("Out", new Button(), new LogoutRuntimeClick()) } }
            )
            .Children[0];
        // Gives the new button two frames in the world before it is clicked.
        visitor.Frames(2);
        visitor.Ui.Click(button);
        visitor.Frames(2);
        Assert.False(KVLogin.logged_in);
        Assert.False(first.Exists());
        visitor.Until(() => visitor.World.SceneName == SceneNames.Catalogue);
        visitor.OpenWindow();
        // A window opened after signing out begins at the sign-in menu and not where the last one
        // stopped.
        Assert.Equal(KVLStates.LoginMenu, visitor.Window.LoginState);
    }

    [Fact]
    public void A_window_for_a_fixed_size_is_stretched_with_the_screen()
    {
        using var visitor = new SiteVisitor(demo);
        visitor.OpenWindow();
        // Declares a screen half as large as the real one, so a window of fixed size has to be
        // stretched by 2.
        GUIX.SetScreenSize(visitor.Ui.Size.X / 2, visitor.Ui.Size.Y / 2);
        visitor.Window.fix_resolution = true;
        visitor.Frames(2);
        var corners = visitor.World.Find("KVLogin/Ground/Window")!.Rect.Corners();
        // Opposite corners lie 400 to either side of the middle: 800 across on the real screen,
        // which is 400 at the declared size.
        Assert.Equal((visitor.Ui.Size.X / 2 - 400, visitor.Ui.Size.X / 2 + 400), (corners[0].X, corners[2].X));
    }
}
