/*
 * Tests hearts from the click to the server's store, under late, failing and outdated answers,
 * changes of user, and when products are sent to customers. A test signs in through Open, changes
 * hearts through Favourites.Current, waits until that is no longer Busy, and compares with Stored,
 * which asks the server itself. The demo server and its accounts are shared by the tests of the
 * class, so a test that changes Mert's six favourites has to put them back. Faults added to the
 * server decide which request goes wrong, by a part of its address.
 */
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;
using Venmora.Shell;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Browsing;

public sealed class FavouritesTests(DemoServer demo) : IClassFixture<DemoServer>
{
    const string Elif = "elif@venmora.example",
        ElifsPassword = "parke-ve-ceviz",
        Mert = "mert@venmora.example",
        MertsPassword = "mavi-kanepe";

    /// <summary>
    /// Signs in and waits for the list of favourites as well. Until it has come it is null, and a
    /// heart could not be compared with anything.
    /// </summary>
    static ProductScene Open(Visitor visitor, string user, string password)
    {
        var scene = ProductSceneTests.Open(visitor, "TR", user, password);
        visitor.Until(() => ProductManagement.FavoriteList is not null);
        return scene;
    }

    /// <summary>
    /// Reads the catalogue loaded last, so it works only after Open, and throws for a code that is
    /// not in it.
    /// </summary>
    static Product Product(string code) => ProductManagement.ProductList.First(product => product.Code == code);

    /// <summary>What the server has.</summary>
    static int[] Stored(Visitor visitor, string? user = null)
    {
        // Goes past Favourites and its local list, so it shows what was really saved. The ids are
        // sorted, which lets tests compare them with Assert.Equal whatever order the server
        // answers in. Without a user it asks for the one signed in.
        var request = LoginConfiguration.Client.Get(LoginConfiguration.GET_FAVORITES, $"{user ?? LoginConfiguration.UserID}");
        visitor.Until(() => request.Done);
        return [.. request.Result<List<ProductShortDetails>>()!.Select(row => row.Id).Order()];
    }

    [Fact]
    public void The_last_touch_counts_and_what_is_refused_is_taken_back()
    {
        using var visitor = new Visitor(demo);
        Open(visitor, Mert, MertsPassword);
        var before = Stored(visitor);
        Assert.Equal(6, before.Length);
        var (walnut, oak) = (Product(Article.WalnutPanel), Product(Article.NaturalOakPanel));
        demo.Server.Faults.Add(new Fault("AddFavorite", FaultKind.Late));
        Favourites.Current.Toggle(oak);
        // The second touch has to fall while the first is under way; otherwise it would be a plain
        // add followed by a plain removal.
        visitor.UntilHeld();
        Favourites.Current.Toggle(oak);
        Favourites.Current.Toggle(walnut);
        Assert.True(!ProductManagement.IsFavorite(oak) && !ProductManagement.IsFavorite(walnut));
        demo.Server.Faults.Clear();
        visitor.Until(() => !Favourites.Current.Busy);
        // Oak was touched twice and ends as it began; walnut, one of the six, was touched once and
        // is gone. Five ids remain.
        Assert.Equal(before.Except([walnut.Id]), Stored(visitor));

        demo.Server.Faults.Add(new Fault("AddFavorite", FaultKind.Fails));
        var said = false;
        // The heart shows at once, before the server has answered. When the add fails it is taken
        // back, the visitor is told, and the callback is not called.
        Favourites.Current.Set(walnut, true, () => said = true);
        Assert.True(ProductManagement.IsFavorite(walnut));
        visitor.Until(() => visitor.Sees("Favorilere eklenemedi"));
        visitor.Frames(3);
        Assert.False(said || ProductManagement.IsFavorite(walnut));
        demo.Server.Faults.Clear();
        Favourites.Current.Set(walnut, true, () => said = true);
        visitor.Until(() => said);
        // Without a network the touch is refused on the spot: the heart does not even change for a
        // moment, and the server still has walnut from the Set before.
        Reachability.Offline = true;
        Favourites.Current.Toggle(walnut);
        Assert.True(ProductManagement.IsFavorite(walnut));
        Reachability.Offline = false;
        Assert.Equal(before, Stored(visitor));
    }

    [Fact]
    public void A_heart_that_is_given_while_the_favourites_are_asked_for_once_more_stays()
    {
        using var visitor = new Visitor(demo);
        var scene = Open(visitor, Mert, MertsPassword);
        var (before, oak) = (Stored(visitor), Product(Article.NaturalOakPanel));
        var away = new Fault(LoginConfiguration.GET_FAVORITES, FaultKind.Fails);
        // The first load has to fail, so that opening the list below asks the server once more.
        demo.Server.Faults.Add(away);
        Favourites.Current.Load();
        visitor.Until(() => Favourites.Current.Failed);
        demo.Server.Faults.Remove(away);
        // Once matters here: the list's own request uses the fault up, and Stored, which asks the
        // same address later, gets a true answer.
        demo.Server.Faults.Add(new Fault(LoginConfiguration.GET_FAVORITES, FaultKind.Old, Once: true));
        scene.OpenFavoriteListNew();
        visitor.UntilHeld();
        Favourites.Current.Toggle(oak);
        visitor.Stay(0.2);
        visitor.LetAnswersCome();
        visitor.UntilAnswered();
        // The answer to the earlier question does not know the new heart. It must neither remove
        // it from the screen nor stop it from being saved.
        Assert.Equal((true, true), (ProductManagement.IsFavorite(oak), Stored(visitor).Contains(oak.Id)));
        Favourites.Current.Set(oak, false);
        visitor.Until(() => !Favourites.Current.Busy);
        Assert.Equal(before, Stored(visitor));
    }

    [Fact]
    public void Hearts_that_were_given_last_are_kept_when_their_user_signs_out_at_once()
    {
        using var visitor = new Visitor(demo);
        Open(visitor, Mert, MertsPassword);
        var before = Stored(visitor);
        // Neither product may be among his favourites already: the expected list below would then
        // hold an id twice and the comparison would fail.
        Product[] given = [Product(Article.NaturalOakPanel), Product(Article.PetrolPanel)];
        void SetAll(bool wanted) => Array.ForEach(given, product => Favourites.Current.Set(product, wanted));
        // No frame runs between the hearts and the signing out, so both are still to be saved when
        // he leaves.
        SetAll(true);
        MainScript.mainScriptInstance!.BackToLogin();
        // Signing out waits for some seconds, and they must be as long as the server's.
        for (; Favourites.Current.Busy; Thread.Sleep(17))
            visitor.Frames(1);
        visitor.Until(() => visitor.Sees("Hoş geldiniz"));
        var form = MainScript.mainScriptInstance.SignInPanel.SignIn;
        (form.UserName.Text, form.Password.Text) = (Mert, MertsPassword);
        MainScript.mainScriptInstance.Login();
        visitor.Until(() => ProductManagement.FavoriteList is not null);
        // The new ids are appended and then sorted, to match the order of Stored.
        Assert.Equal([.. before.Concat(given.Select(product => product.Id)).Order()], Stored(visitor));

        // The other tests know his favourites.
        SetAll(false);
        visitor.Until(() => !Favourites.Current.Busy);
        Assert.Equal(before, Stored(visitor));
    }

    [Fact]
    public void What_the_last_user_still_waits_for_holds_up_nobody_else()
    {
        using var visitor = new Visitor(demo);
        Open(visitor, Mert, MertsPassword);
        var (his, hers) = (Product(Article.NaturalOakPanel), Product(Article.PetrolPanel));
        // Kept before Elif signs in, because her sign-in replaces both, and the cleaning up at the
        // end has to be done in his name.
        var (mert, token) = (LoginConfiguration.UserID, LoginConfiguration.AccessToken);
        // Only his add hangs. Once lets hers, which goes to the same address, pass.
        demo.Server.Faults.Add(new Fault("AddFavorite", FaultKind.Late, Once: true));
        Favourites.Current.Set(his, true);
        visitor.UntilHeld();
        MainScript.mainScriptInstance!.BackToLogin();
        // Signing out has to come to an end although the server still holds his request.
        visitor.Until(() => visitor.Sees("Hoş geldiniz"));
        var form = MainScript.mainScriptInstance.SignInPanel.SignIn;
        (form.UserName.Text, form.Password.Text) = (Elif, ElifsPassword);
        MainScript.mainScriptInstance.Login();
        visitor.Until(() => ProductManagement.FavoriteList is not null);
        Favourites.Current.Set(hers, true);
        visitor.Until(() => !Favourites.Current.Busy);
        Assert.Contains(hers.Id, Stored(visitor));
        Favourites.Current.Set(hers, false);
        visitor.Until(() => !Favourites.Current.Busy);

        // The other tests know his favourites.
        visitor.LetAnswersCome();
        // His add was let through just before, so that the removal comes after it. Favourites now
        // belongs to Elif, hence the request made by hand with his token.
        LoginConfiguration.AccessToken = token;
        var removal = LoginConfiguration.Client.PostJson(
            $"{LoginConfiguration.REMOVE_FAVORITE}?userId={mert}",
            RecordJson.WritePlain(new ProductFavorite { UserId = mert, ProductId = his.Id })
        );
        visitor.Until(() => removal.Done);
        Assert.DoesNotContain(his.Id, Stored(visitor, mert));
    }

    [Fact]
    public void Guests_are_asked_to_sign_in_and_nobody_sees_the_hearts_of_the_last_visitor()
    {
        using var visitor = new Visitor(demo);
        var scene = Open(visitor, Mert, MertsPassword);
        visitor.Click("Favoriler");
        Assert.True(scene.Page.ShowsFavourites && visitor.Sees("Kumaş ve Deri") && visitor.Sees("Zümrüt Kadife"));
        visitor.Click("Bağlantıyı paylaş");
        // Fetches the shared address by a plain request, outside the client that carries the
        // sign-in, and expects a PDF behind it.
        var document = HttpRequest.Get(((PanelSharing)Device.Current.Sharing).Item!.Text);
        visitor.Until(() => document.Done);
        Assert.StartsWith("%PDF", document.Text);
        visitor.Click("Kapat");
        var home = MainScript.mainScriptInstance!.Home.Need<ScrollView>();
        visitor.Click("Keşfet");
        // Waits until the home can be scrolled at all. With nothing to scroll, the offset would be
        // 0 anyway and the check for the guest would prove nothing.
        visitor.Until(() => home.Object.ShownInTree && home.Farthest > 0);
        home.Offset = home.Farthest;
        MainScript.mainScriptInstance.BackToLogin();
        visitor.Until(() => visitor.Sees("Hoş geldiniz"));
        visitor.Click("Misafir olarak devam et");
        Assert.Equal(0, home.Offset);
        visitor.Click("Ürünler");
        visitor.Until(() => visitor.Sees("136 ürün"));
        // Heart objects may exist for a guest, but none may have an icon below it.
        Assert.DoesNotContain(visitor.World.All<Heart>(), heart => heart.Object.FirstBelow<Icon>() is not null);
        visitor.Click("Favoriler");
        Assert.True(visitor.Sees("hesabınız gerekiyor"));
        visitor.Click("Giriş yap");
        visitor.Until(() => visitor.World.SceneName == SceneNames.Catalogue && visitor.Sees("Hoş geldiniz"));

        visitor.Click("Misafir olarak devam et");
        visitor.Click("Ürünler");
        visitor.Until(() => ProjectManagement.projectInstance!.productSceneScript is not null);
        // With "Register" the way back to the catalogue ends at the form for a new account, not at
        // the sign-in that the click before led to.
        ProjectManagement.projectInstance!.ProductInfoSceneLoginRestriction("Register");
        visitor.Until(() => visitor.World.SceneName == SceneNames.Catalogue && visitor.Sees("Hesap oluşturun"));
    }

    [Fact]
    public void Favourites_that_do_not_arrive_are_not_taken_for_none_and_an_emptied_list_is_empty()
    {
        using var visitor = new Visitor(demo);
        // The list fails from the very start, so the page must offer another try and not claim
        // that there are no favourites.
        demo.Server.Faults.Add(new Fault("/api/customer/favorites/", FaultKind.Fails));
        var scene = ProductSceneTests.Open(visitor, "TR", Mert, MertsPassword);
        visitor.Until(() => Favourites.Current.Failed);
        visitor.Click("Favoriler");
        visitor.Until(() => visitor.Sees("Favoriler yüklenemedi"));
        demo.Server.Faults.Clear();
        visitor.Click("Yeniden dene");
        visitor.Until(() => visitor.Sees("Zümrüt Kadife"));
        // Taken while the six are still there; they are given back at the end.
        var kept = ProductManagement.FavoriteProducts();

        visitor.Click("Listeyi boşalt");
        // The first click only asks. Until "Boşalt" confirms it, the list keeps its six products.
        Assert.Equal(6, ProductManagement.FavoriteList!.Count);
        visitor.Click("Boşalt");
        visitor.Until(() => !Favourites.Current.Busy);
        Assert.Empty(Stored(visitor));
        visitor.Click("Ürünlere göz at");
        Assert.False(scene.Page.ShowsFavourites);
        visitor.Click("Favoriler");
        // With an empty list the button does not lead to the page of favourites.
        Assert.False(scene.Page.ShowsFavourites);
        foreach (var product in kept)
            Favourites.Current.Set(product, true);
        visitor.Until(() => !Favourites.Current.Busy);
    }

    [Fact]
    public void A_new_customer_finds_the_products_after_a_message_and_a_mail_however_often_it_broke_off()
    {
        using var visitor = new Visitor(demo);
        var scene = Open(visitor, Elif, ElifsPassword);
        // Another test gives Elif the teak panel too and leaves it with her. Set names the wanted
        // state, whereas Toggle would take the heart away if that test ran first.
        foreach (var code in (string[])[Article.WalnutPanel, Article.TeakPanel, Article.WalnutPlanks, Article.NightPaint])
            Favourites.Current.Set(Product(code), true);
        visitor.Until(() => !Favourites.Current.Busy);
        scene.OpenFavoriteListNew();
        visitor.Frames(2);
        visitor.Click("Müşteriye gönder");
        var form = scene.CustomerForm;
        // The two lists are filled some time after the form opens, and a value can choose an entry
        // only when there are entries.
        visitor.Until(() => form.City.Need<Dropdown>().Options.Count > 0 && form.WorkGroup.Need<Dropdown>().Options.Count > 0);
        (form.FirstName.Text, form.Email.Text, form.PhoneNumber.Text) = ("Nehir", "nehir@ornek.example", "0532 000 99 88");
        (form.City.Need<Dropdown>().Value, form.WorkGroup.Need<Dropdown>().Value) = (33, 1);
        int Letters(string to) => demo.Server.Outbox.Count(letter => letter.To.Contains(to));
        // Lets the sending break off at a different step in each round. After each failure the
        // form must stay open with its entries and show text 88, not the success text 89. The step
        // is passed to the assertion so that a failure names it.
        foreach (var step in (string[])["FindByEmail", "ShareFavorites", "sendsms", "ForgotPassword", "AddMultipleFavorites"])
        {
            demo.Server.Faults.Clear();
            demo.Server.Faults.Add(new Fault(step, FaultKind.Fails));
            visitor.Click("Gönder");
            visitor.Until(() => visitor.Sees(Texts.Of(88)));
            Assert.True(form.Object.Shown && form.FirstName.Text == "Nehir" && !visitor.Sees(Texts.Of(89)), step);
        }
        demo.Server.Faults.Clear();
        visitor.Click("Gönder");
        visitor.Until(() => visitor.Sees(Texts.Of(89)));
        Assert.False(form.Object.Shown);
        // Five attempts broke off and the sixth went through, yet mail and message have gone out
        // once each: a new try must not repeat what was already sent. The phone number counts
        // without its spaces.
        Assert.Equal((1, 1), (Letters("nehir@ornek.example"), Letters("05320009988")));

        // Whom the shop knows gets no letters.
        visitor.Click("Müşteriye gönder");
        (form.FirstName.Text, form.Email.Text) = ("Selin", "selin@aksoy.example");
        visitor.Click("Gönder");
        visitor.Until(() => !form.Object.Shown);
        Assert.Equal(0, Letters("selin@aksoy.example"));
    }

    [Fact]
    public void While_products_go_to_one_customer_another_one_gets_them_too()
    {
        using var visitor = new Visitor(demo);
        var scene = Open(visitor, Elif, ElifsPassword);
        var product = Product(Article.TeakPanel);
        Favourites.Current.Set(product, true);
        visitor.Until(() => !Favourites.Current.Busy);
        var form = scene.CustomerForm;
        string Account(string email)
        {
            // The customer is looked up by mail address, although the parameter is called Id. The
            // Id in the answer is the account that Stored needs.
            var request = LoginConfiguration.Client.Get(LoginConfiguration.GET_CUSTOMER, $"?Id={email}");
            visitor.Until(() => request.Done);
            return request.Result<CustomerFR>()!.Id!;
        }
        var accounts = new[] { "selin@aksoy.example", "baris@gunes.example" }.ToDictionary(email => email, Account);
        // Added after the accounts were looked up. It holds the last step for both customers, so
        // that the second form is sent while the first transfer is still open.
        demo.Server.Faults.Add(new Fault("AddMultipleFavorites", FaultKind.Late));
        foreach (var email in accounts.Keys)
        {
            scene.OpenCreateUserPanel();
            visitor.Until(() => form.City.Need<Dropdown>().Options.Count > 0 && form.WorkGroup.Need<Dropdown>().Options.Count > 0);
            (form.City.Need<Dropdown>().Value, form.WorkGroup.Need<Dropdown>().Value) = (33, 1);
            form.Email.Text = email;
            visitor.Click("Gönder");
            // Closing the form must not end the transfer that is waiting behind it.
            form.CloseCreateUserPanel();
        }
        demo.Server.Faults.Clear();
        // Nothing on the screen is waited for here; the server is asked again and again until the
        // product has arrived in each account.
        foreach (var account in accounts.Values)
            visitor.Until(() => Stored(visitor, account).Contains(product.Id));
    }
}
