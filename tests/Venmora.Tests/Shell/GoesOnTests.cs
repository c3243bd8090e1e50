/*
 * Plays visits that are interrupted by a change of language, signing in or out, another room or a
 * lost network, and checks what is kept and where the visitor ends up. Choose, SignIn and Enter
 * are the common steps; each returns only when its change has taken effect, so the next step can
 * rely on it. Much of the state is static, such as the login, the favourites and the current
 * instances, and the demo server is shared by the class. Faults hold answers back where their
 * lateness matters.
 */
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Browsing;
using Venmora.Shell;
using Venmora.Showroom;
using Venmora.Tests.Browsing;
using Venmora.Tests.Showroom;
using Venmora.Tests.Workspace;
using Venmora.Workspace;

namespace Venmora.Tests.Shell;

/// <summary>Visitors who change the language, sign in or look elsewhere, and go on where they were.</summary>
public sealed class GoesOnTests(DemoServer demo) : IClassFixture<DemoServer>
{
    const string Mert = "mert@venmora.example",
        MertsPassword = "mavi-kanepe";

    /// <summary>
    /// Looked up at each use and not kept, so that a test gets the current instance after scenes
    /// have changed.
    /// </summary>
    static ProjectManagement Manager => ProjectManagement.projectInstance!;
    static MainScript Main => MainScript.mainScriptInstance!;

    /// <summary>
    /// Goes through the language page, first the language and then the country, and waits until
    /// that scene is left. What opens next depends on where the visitor was.
    /// </summary>
    static void Choose(Visitor visitor, string language, string country)
    {
        Main.BackToLanguage();
        visitor.Until(() => visitor.Sees(language));
        visitor.Click(language);
        visitor.Until(() => visitor.Sees(country));
        visitor.Click(country);
        visitor.Until(() => visitor.World.SceneName != LanguageOptions.SceneName);
        visitor.Frames(2);
    }

    /// <summary>
    /// Needs the sign-in panel to be on its way and the Turkish caption on its button. It also
    /// waits for the favourites, which may come after the login itself.
    /// </summary>
    static void SignIn(Visitor visitor)
    {
        visitor.Until(() => Main.SignInPanel.SignIn.Object.ShownInTree);
        (Main.SignInPanel.SignIn.UserName.Text, Main.SignInPanel.SignIn.Password.Text) = (Mert, MertsPassword);
        visitor.Click("Giriş yap");
        visitor.Until(() => LoginConfiguration.LoggedIn && ProductManagement.FavoriteList is not null);
    }

    static void Enter(Visitor visitor, string room)
    {
        Manager.OpenLoadingScene(room, 1);
        // Being in a showroom is not enough when one goes from one room to another: the old room
        // would satisfy that at once. So the wanted room and the open scene are compared too.
        visitor.Until(() => Manager.IsInShowroom && Manager.SceneToLoad == room && visitor.World.SceneName == room, 120);
        // Surfaces are still being dressed after the scene has opened; read earlier, they could
        // show the wrong product.
        visitor.Until(() => !SceneUserInterface.Instance().Dressing.Busy);
    }

    [Fact]
    public void What_was_put_on_stays_through_rooms_products_and_languages_until_signing_out()
    {
        using var inside = new InShowroom(demo, "salon_kiyi", user: (Mert, MertsPassword));
        var visitor = inside.Visitor;
        // A function, because the surfaces must be read anew after each return to the room.
        string[] Worn() => [.. new[] { "zemin", "kanepe" }.Select(id => inside.Surface(id).activeProduct!.Code!)];
        // How the room looks untouched, to compare with after signing out.
        var built = Worn();
        foreach (var (id, code) in new[] { ("zemin", Article.Calacatta), ("kanepe", Article.EmeraldVelvet) })
            inside.Showroom.Put(inside.Surface(id), ProductManagement.WithCode(code)!, "");
        visitor.Until(() => !inside.Showroom.Dressing.Busy);
        var vase = inside.World.All<ColorChanger>().First();
        vase.Step(1);
        // The id is kept and not the object, since the room is loaded again before the vase is
        // looked for.
        var thing = vase.ObjectID;

        // The way leads through another room, the products, and two changes of language, one from
        // the products and one from the room itself.
        Enter(visitor, "yatak_ruya");
        Main.OpenProductInfoScene();
        visitor.Until(() => Manager.productSceneScript is { Page.Finder.Found.Count: > 0 });
        Choose(visitor, "ENGLISH", "International");
        visitor.Until(() => Manager.productSceneScript is { Page.Finder.Found.Count: > 0 });
        Enter(visitor, "salon_kiyi");
        Choose(visitor, "العربية", "تركيا");
        visitor.Until(() => Manager.IsInShowroom, 120);
        visitor.Until(() => !inside.Showroom.Dressing.Busy);
        Assert.Equal([Article.Calacatta, Article.EmeraldVelvet], Worn());

        // After this the room must be as it was built: both surfaces, and the vase back at 0 after
        // its one step.
        Main.BackToLogin();
        visitor.Until(() => visitor.World.SceneName == SceneNames.Catalogue);
        Enter(visitor, "salon_kiyi");
        Assert.Equal(built, Worn());
        Assert.Equal(0, inside.World.All<ColorChanger>().Single(changer => changer.ObjectID == thing).Shown);
    }

    [Fact]
    public void An_open_product_is_the_same_in_the_next_language_and_no_showroom_puts_it_on_unasked()
    {
        using var visitor = new Visitor(demo);
        CloseupTests.Show(visitor, Article.NaturalOakPlanks, waits: false);
        visitor.Until(() => Manager.productSceneScript!.Page.Finder.Groups.Count > 0);
        // The finder of the first page is held on to, as its choices are compared below with those
        // of the page in the new language.
        var finder = Manager.productSceneScript!.Page.Finder;
        // Takes an option that is offered, so that there is a choice to carry over.
        finder.Toggle(finder.Groups[0].Options.First(option => option.Offered));
        Choose(visitor, "ENGLISH", "Türkiye");
        visitor.Until(() => Manager.productSceneScript is { Closeup.ShowsInformation: true });
        visitor.Until(() => Manager.productSceneScript!.Page.Finder.Choices.SequenceEqual(finder.Choices));
        Assert.True(visitor.Sees(Article.NaturalOakPlanks) && visitor.Sees("Natural Oak"));
        // Waits until no Turkish letter is left on the screen, which would betray a text that has
        // not changed its language.
        visitor.Until(() => !visitor.Words.Any(words => words.Any("ğışĞİŞ".Contains)));

        visitor.Click("Showroom");
        visitor.Until(() => Main.ShowsShowrooms);
        Enter(visitor, "salon_kiyi");
        // The product was only looked at, so each surface must still wear its default.
        Assert.All(visitor.World.All<MaterialChangerScript>(), surface =>
            Assert.Equal(surface.defaultAppliedProductCode, surface.activeProduct?.Code)
        );
    }

    [Fact]
    public void What_was_brought_along_gives_way_to_a_later_choice_and_stays_behind_at_home()
    {
        using var inside = new InShowroom(demo, "yatak_ruya");
        var visitor = inside.Visitor;
        string Floor() => inside.Surface("zemin").activeProduct!.Code!;
        // Only makes the product the current one; no surface changes until a showroom is entered.
        void Bring() => Manager.Show(ProductManagement.WithCode(Article.NaturalOakPlanks));

        Bring();
        Enter(visitor, "salon_kiyi");
        Assert.Equal(Article.NaturalOakPlanks, Floor());
        // The later choice by hand must win over the oak that was brought, also after a visit to
        // another room.
        inside.Showroom.Put(inside.Surface("zemin"), ProductManagement.WithCode(Article.Calacatta)!, "");
        visitor.Until(() => !inside.Showroom.Dressing.Busy);
        Enter(visitor, "yatak_ruya");
        Enter(visitor, "salon_kiyi");
        Assert.Equal(Article.Calacatta, Floor());

        // Oak is brought once more, but going home drops it: the room then opens with the marble
        // chosen before.
        Bring();
        Main.ShowHome();
        visitor.Until(() => Main.Home.ShownInTree);
        Main.OpenShowroom("salon_kiyi");
        visitor.Until(() => Manager.IsInShowroom && visitor.World.SceneName == "salon_kiyi", 120);
        visitor.Until(() => !inside.Showroom.Dressing.Busy);
        Assert.Equal(Article.Calacatta, Floor());
    }

    /// <summary>
    /// "Favoriler" asks for something that needs a login, while the other two go through the
    /// account button. "Guest" then declines to sign in.
    /// </summary>
    [Theory, InlineData("Favoriler"), InlineData("Menu"), InlineData("Guest")]
    public void From_a_product_signing_in_leads_to_what_was_wanted_or_back(string way)
    {
        using var visitor = new Visitor(demo);
        CloseupTests.Show(visitor, Article.NaturalOakPlanks, waits: false);
        if (way == "Favoriler")
            visitor.Click("Favoriler");
        else
            visitor.Ui.Click(visitor.World.Find("Account")!);
        visitor.Frames(2);
        visitor.Click("Giriş yap");
        if (way == "Guest")
        {
            visitor.Until(() => visitor.Sees("Misafir olarak devam et"));
            visitor.Click("Misafir olarak devam et");
        }
        else
            SignIn(visitor);
        // Who wanted his favourites gets them, with one of Mert's among them; the others return to
        // the product they had open.
        if (way == "Favoriler")
            visitor.Until(() => Manager.productSceneScript is { Page.ShowsFavourites: true } && visitor.Sees("Zümrüt Kadife"));
        else
            visitor.Until(() => Manager.productSceneScript is { Closeup.ShowsInformation: true } && visitor.Sees(Article.NaturalOakPlanks));
    }

    [Fact]
    public void Who_registers_in_a_showroom_is_back_in_it()
    {
        using var inside = new InShowroom(demo, "salon_kiyi");
        var visitor = inside.Visitor;
        inside.World.Interface.Click(inside.World.Find("FavoriteListButton")!);
        visitor.Frames(2);
        // The same caption is pressed twice: here it leads to the form, below it sends it. The
        // wait between them keeps the second press from coming before the form is shown.
        visitor.Click("Kayıt ol");
        var form = Main.SignInPanel.Registration;
        visitor.Until(() => form.Object.ShownInTree);
        form.FirstName.Text = "Ece";
        form.Email.Text = "ece@yeni.example";
        form.Password.Text = "kiraz-agaci";
        form.PasswordAgain.Text = "kiraz-agaci";
        visitor.Click("Kayıt ol");
        visitor.Until(() => LoginConfiguration.LoggedIn && Manager.IsInShowroom, 120);
    }

    [Fact]
    public void Who_signs_in_for_his_favourites_sees_them_in_the_showroom()
    {
        using var inside = new InShowroom(demo, "salon_kiyi");
        inside.World.Interface.Click(inside.World.Find("FavoriteListButton")!);
        inside.Visitor.Frames(2);
        inside.Visitor.Click("Giriş yap");
        SignIn(inside.Visitor);
        // The velvet is among Mert's favourites, so seeing it shows that the list is open and
        // filled, not just that he is back in the room.
        inside.Visitor.Until(() => Manager.IsInShowroom && inside.Visitor.Sees("Zümrüt Kadife"), 120);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Products_reach_the_customer_although_the_seller_has_gone_on_unless_he_has_signed_out(bool signsOut)
    {
        using var visitor = new Visitor(demo);
        var scene = ProductSceneTests.Open(visitor, "TR", "elif@venmora.example", "parke-ve-ceviz");
        visitor.Until(() => ProductManagement.FavoriteList is not null);
        // The seller needs a favourite to send, and the wait below lets it be stored first.
        Favourites.Current.Set(ProductManagement.WithCode(Article.TeakPanel)!, true);
        visitor.Until(() => !Favourites.Current.Busy);
        scene.OpenCreateUserPanel();
        var form = scene.CustomerForm;
        // The values set next are positions in these lists, which mean something only when the
        // lists are filled.
        visitor.Until(() => form.City.Need<Dropdown>().Options.Count > 0 && form.WorkGroup.Need<Dropdown>().Options.Count > 0);
        (form.FirstName.Text, form.Email.Text) = ("Selin", "selin@aksoy.example");
        (form.City.Need<Dropdown>().Value, form.WorkGroup.Need<Dropdown>().Value) = (33, 1);
        // Holding back this answer leaves the sending unfinished while the seller goes on or signs
        // out.
        demo.Server.Faults.Add(new Fault(LoginConfiguration.GET_CUSTOMER, FaultKind.Late));
        visitor.Click("Gönder");
        visitor.UntilHeld();
        if (signsOut)
            SignOut.Everywhere(visitor.World);
        Enter(visitor, "salon_kiyi");
        visitor.LetAnswersCome();
        // In both cases the errand must come to its end, or the missing message after signing out
        // would prove nothing.
        visitor.Until(() => !visitor.World.Find<Errands>("Errands")!.Any);
        // Text 89 appears just when the seller is still signed in, and text 88 in neither case.
        Assert.Equal(!signsOut, visitor.Sees(Texts.Of(89)));
        Assert.False(visitor.Sees(Texts.Of(88)));
    }

    [Fact]
    public void A_late_answer_about_a_seller_makes_no_seller_of_a_customer_who_has_signed_in_since()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenWorkspace();
        // The seller's login stops halfway, with the answer about who he is still to come.
        demo.Server.Faults.Add(new Fault(QVS_URL.CURRENT_USER, FaultKind.Late));
        var login = PanelHandler.Current!.Need<LoginScript>();
        login.Run(login.LoginToQVSSystem("elif@venmora.example", "parke-ve-ceviz"));
        visitor.UntilHeld();
        visitor.World.OpenScene(SceneNames.Catalogue);
        visitor.Until(() => visitor.World.SceneName == SceneNames.Catalogue);
        Main.LoginControl();
        // The steps of SignIn stand here by themselves because it would wait for LoggedIn, which
        // is awaited here only after the held answers are released.
        visitor.Until(() => Main.SignInPanel.SignIn.Object.ShownInTree);
        (Main.SignInPanel.SignIn.UserName.Text, Main.SignInPanel.SignIn.Password.Text) = (Mert, MertsPassword);
        visitor.Click("Giriş yap");
        visitor.Until(() => SalesAccount.User == Mert);
        visitor.LetAnswersCome();
        visitor.Until(() => LoginConfiguration.LoggedIn);
        // The late answer belongs to the seller; taken for the present user, it would make Mert
        // staff.
        Assert.False(SalesAccount.IsStaff);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Who_signs_in_in_a_showroom_still_leaves_it_to_where_he_came_from(bool withProduct)
    {
        using var visitor = new Visitor(demo);
        ProductSceneTests.Open(visitor, "TR");
        // With a product, the room is entered to see that product; the way back must lead to the
        // products either way.
        if (withProduct)
            Manager.Show(ProductManagement.WithCode(Article.NaturalOakPlanks));
        Manager.OpenLoadingScene("salon_kiyi", 1);
        visitor.Until(() => Manager.IsInShowroom, 120);
        visitor.Frames(2);
        visitor.Ui.Click(visitor.World.Find("FavoriteListButton")!);
        visitor.Frames(2);
        visitor.Click("Giriş yap");
        SignIn(visitor);
        visitor.Until(() => LoginConfiguration.LoggedIn && Manager.IsInShowroom, 120);
        // Signing in has led through other pages since, and these must not count as the place he
        // came from.
        Manager.LeaveShowroom();
        visitor.Until(() => visitor.World.SceneName == SceneNames.Products);
    }

    [Fact]
    public void From_an_open_product_every_place_of_the_header_is_reached_at_once()
    {
        using var visitor = new Visitor(demo);
        ProductSceneTests.Open(visitor, "TR", Mert, MertsPassword);
        visitor.Until(() => ProductManagement.FavoriteList is not null);
        // Each place comes with the condition that tells it is reached. The conditions are
        // functions because they must look at the state after the click.
        foreach (
            var (place, arrived) in new (string, Func<bool>)[]
            {
                ("Ürünler", () => Manager.productSceneScript is { Page.Object.ShownInTree: true, Page.ShowsFavourites: false }),
                ("Favoriler", () => Manager.productSceneScript is { Page.Object.ShownInTree: true, Page.ShowsFavourites: true }),
                ("Showroom", () => Main.ShowsShowrooms && visitor.World.SceneName == SceneNames.Catalogue),
                ("Keşfet", () => visitor.Sees("Malzemeyi odanızda görün")),
            }
        )
        {
            // Some places leave the product scene, so it is opened again before the next one.
            if (Manager.productSceneScript is null)
                Main.OpenProductInfoScene();
            visitor.Until(() => Manager.productSceneScript is { Page.Finder.Found.Count: > 0 });
            // Opens the product up close in each round, so that every place is reached from there
            // and not from the one before.
            Manager.productSceneScript!.ShowUpClose(MaterialProperties.Of(ProductManagement.WithCode(Article.NaturalOakPlanks)!));
            visitor.Frames(2);
            visitor.Click(place);
            visitor.Until(arrived);
        }
    }

    [Fact]
    public void Without_a_network_favourites_and_showrooms_of_the_last_time_are_there()
    {
        // Asks for a picture of the first category that is already known.
        static bool HasPicture(Visitor visitor) =>
            Previews.Of(visitor.World).Known(SeriesCard.PicturesOf(ProductManagement.ProductCategories[0])[0]) is not null;
        var folder = Directory.CreateTempSubdirectory("venmora-").FullName;
        // The first visit fills the folder and must be over before the second visitor starts from
        // the same one.
        using (var first = new Visitor(demo, folder, leaves: true))
        {
            ProductSceneTests.Open(first, "TR", Mert, MertsPassword);
            first.Until(() => ProductManagement.FavoriteList is not null && HasPicture(first));
            // A favourite added by hand, so that the second visit shows the user's latest list and
            // not just the one the demo began with.
            Favourites.Current.Toggle(ProductManagement.WithCode(Article.ClayVelvet)!);
            first.Until(() => !Favourites.Current.Busy);
            first.Click("Favoriler");
            first.Until(() => first.Sees("Kil Kadife"));
            Main.OpenImgMapSceneList();
            first.Until(() => first.Sees("Kıyı Salon"));
            Enter(first, "salon_kiyi");
            // Writes out what is still waiting to be saved, before the file is changed below.
            PreferenceStore.Flush();
            // The server moves, and the kept catalogue knows it by its old address only.
            var catalogue = Path.Combine(folder, "LastProducts");
            File.WriteAllText(catalogue, File.ReadAllText(catalogue).Replace(demo.Server.Address, "http://127.0.0.1:9"));
        }
        using var away = new Visitor(demo, folder);
        // The network is missing in two ways: the program is told that it is offline, and the
        // server is given a failure as well.
        Reachability.Offline = true;
        demo.Server.Faults.Add(new LocalServer.Http.Fault("/", LocalServer.Http.FaultKind.Fails));
        away.Open(SceneNames.Catalogue);
        away.Until(() => LoginConfiguration.LoggedIn);
        away.Click("Favoriler");
        // One favourite is from the demo and one from the first visit; both must come from what
        // was kept in the folder.
        away.Until(() => away.Sees("Zümrüt Kadife") && away.Sees("Kil Kadife"));
        away.Click("Ürünler");
        away.Until(() => HasPicture(away));
        away.Click("Showroom");
        away.Until(() => away.Sees("Kıyı Salon"));
        Enter(away, "salon_kiyi");
    }
}
