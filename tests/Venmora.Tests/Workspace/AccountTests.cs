/*
 * Takes a Visitor through registration, the request for a new password and the lists of places,
 * all against one DemoServer shared by the class. Faults added to that server make chosen answers
 * late or failing, so that a test can act while an answer is still out. Fill and Choose enter the
 * form's data; complaints and results are then read from the texts on the screen.
 */
using Engine;
using LocalServer.Http;
using Venmora.Shell;
using Venmora.Workspace;

namespace Venmora.Tests.Workspace;

/// <summary>What the sign-in screen does for those who cannot sign in yet.</summary>
public sealed class AccountTests(DemoServer demo) : IClassFixture<DemoServer>
{
    static void Fill(Visitor visitor, string email, string password, string again)
    {
        // The address field is named with its RegisterScreen path because the sign-in form has a
        // UserNameField/UserName as well.
        foreach (
            var (field, text) in new[] { ("UserAd", "Deniz"), ("UserSoyad", "Kaya"), ("RegisterScreen/UserNameField/UserName", email) }
        )
            visitor.Find<TextInput>(field).Text = text;
        // Only the part after the slash is compared, so "Password 1Field/Password 1" finds the
        // input named "Password 1" within the register screen.
        foreach (var (field, text) in new[] { ("PasswordField/Password", password), ("Password 1Field/Password 1", again) })
            visitor.World.Find("RegisterScreen")!.All<TextInput>().First(input => input.Object.Name == field.Split('/')[1]).Text = text;
    }

    /// <summary>Opens a list of places, waits for it and takes one.</summary>
    static void Choose(Visitor visitor, string list, int number)
    {
        var menu = visitor.Find<Dropdown>(list);
        // Opening the list is what has its places fetched, so a value can be taken only after
        // options have arrived.
        menu.Open();
        visitor.Until(() => menu.Options.Count > 0);
        menu.Close();
        menu.Value = number;
    }

    [Fact]
    public void A_new_user_is_told_what_is_missing_then_registered_and_signs_in()
    {
        using var visitor = new Visitor(demo);
        // The translation is held back, so the form is filled in and refused before the texts have
        // arrived.
        demo.Server.Faults.Add(new Fault("Translation.txt", FaultKind.Late));
        visitor.OpenWorkspace();
        visitor.UntilHeld();
        visitor.Click("Kayıt olun");
        // Wrong in three ways at once: no e-mail address, five characters where six are needed,
        // and no city. All three complaints must show together.
        Fill(visitor, "ayse", "12345", "12345");
        visitor.Click("Kayıt ol");
        // Texts that arrive only now are in the same language.
        visitor.LetAnswersCome();
        visitor.Until(() => !Translation.TranslationInstance!.Loading);
        Assert.All(["Bu bir e-posta adresi değil", "minimum 6 haneli", "Şehir seçmeniz"], complaint =>
            Assert.True(visitor.Sees(complaint), complaint)
        );
        // Each row gets one step further: too short, then long enough but unequal, then equal with
        // only the city missing.
        foreach (
            var (password, again, complaint) in new[]
            {
                ("12345", "54321", "minimum 6 haneli"),
                ("123456", "654321", "onayınız uyuşmuyor"),
                ("123456", "123456", "Şehir seçmeniz"),
            }
        )
        {
            Fill(visitor, "yeni@venmora.example", password, again);
            visitor.Click("Kayıt ol");
            Assert.True(visitor.Sees(complaint), complaint);
        }
        Choose(visitor, "City", 33);
        visitor.Click("Kayıt ol");
        visitor.Until(() => visitor.Sees("Kayıt işlemi başarılı"));
        // The sign-in form already holds the new address, and the click below signs in without
        // anything being typed.
        Assert.Equal("yeni@venmora.example", visitor.Find<TextInput>("SignInForm/UserNameField/UserName").Text);

        visitor.Click("Giriş yap");
        visitor.Until(() => visitor.Sees("Merhaba Deniz"));
        Assert.True(Repository.Current.User);
    }

    [Fact]
    public void Who_has_an_account_already_is_led_to_a_new_password()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenWorkspace();
        visitor.Click("Kayıt olun");
        Fill(visitor, "elif@venmora.example", "123456", "123456");
        Choose(visitor, "City", 5);
        // Added only after the city is chosen, so that registering is what fails.
        demo.Server.Faults.Add(new Fault("createuser", FaultKind.Fails));
        visitor.Click("Kayıt ol");
        visitor.Until(() => visitor.Sees("Kayıt işleminde hata oluştu"));
        // The form survives the failure, so the next click can send it again without filling it
        // in.
        Assert.Equal("Deniz", visitor.Find<TextInput>("UserAd").Text);

        demo.Server.Faults.Clear();
        visitor.Click("Kayıt ol");
        visitor.Until(() => visitor.Sees("zaten kayıtlı"));
        Assert.Equal("elif@venmora.example", visitor.Find<TextInput>("EmailField").Text);
        visitor.Find<TextInput>("EmailField").Text = "";
        visitor.Click("Bağlantı gönder");
        // Checked without waiting, as this complaint needs no answer from the server.
        Assert.True(visitor.Sees("Lütfen e-mail adresinizi giriniz"));

        visitor.Find<TextInput>("EmailField").Text = "elif@venmora.example";
        demo.Server.Faults.Add(new Fault("ForgotPassword", FaultKind.Fails));
        visitor.Click("Bağlantı gönder");
        visitor.Until(() => visitor.Sees("Bağlantı gönderilemedi"));
        demo.Server.Faults.Clear();
        visitor.Click("Bağlantı gönder");
        visitor.Until(() => visitor.Sees("yeni şifre bağlantısı gönderildi"));
        Assert.Contains(demo.Server.Outbox, letter => letter.To.Contains("elif@venmora.example"));
    }

    [Fact]
    public void Late_places_never_fill_a_list_that_belongs_to_another_choice_by_now()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenWorkspace();
        visitor.Click("Kayıt olun");
        Choose(visitor, "City", 33);
        var (cities, counties) = (visitor.Find<Dropdown>("City"), visitor.Find<Dropdown>("County"));
        // The counties of the first city are held back while the city changes to 5. When they
        // arrive they belong to the old choice and must be dropped.
        demo.Server.Faults.Add(new Fault("/api/common/Counties", FaultKind.Late));
        counties.Open();
        visitor.UntilHeld();
        cities.Value = 5;
        visitor.LetAnswersCome();
        Assert.Empty(counties.Options);

        // Opened twice before the places arrive, the list must still hold each of them once.
        counties.Open();
        counties.Open();
        visitor.Until(() => counties.Options.Count > 0);
        counties.Close();
        Assert.Equal(counties.Options.Count, counties.Options.Distinct().Count());

        // Hidden before the places arrive, it keeps what was chosen.
        var list = cities.Need<PlaceList>();
        list.Clear();
        // Sets a choice without fetching the list, as 34 has to survive all that follows.
        list.Show(34, "İstanbul");
        demo.Server.Faults.Add(new Fault("/api/common/Cities", FaultKind.Late));
        cities.Open();
        visitor.UntilHeld();
        // Hidden and shown again while the cities are still on their way, which must not touch the
        // chosen id.
        cities.Object.Shown = false;
        cities.Object.Shown = true;
        Assert.Equal(34, list.Id);
        demo.Server.Faults.Clear();
        cities.Open();
        // Waits for more than one option, since the entry given to Show may already be in the
        // list.
        visitor.Until(() => cities.Options.Count > 1);
        Assert.Equal(34, list.Id);
    }
}
