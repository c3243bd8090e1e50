/*
 * Drives the website sign-in window against a server, for tests to use. The constructor points the
 * process-wide WPServer and KVLogin at that server, wipes the session, opens the catalogue and
 * gets past the guest prompt. OpenWindow has to come before Field, Fill or Press, which search
 * inside the KVLogin object; SignIn runs the whole sequence. Waiting and input go through the
 * wrapped Visitor, and Dispose empties the WPServer configuration again.
 */
using Engine;
using Venmora.Backend;
using Venmora.Browsing;
using Venmora.Shell;
using Venmora.SignInKit;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.SignInKit;

/// <summary>Somebody in the catalogue who uses his account on the maker's website.</summary>
sealed class SiteVisitor : IDisposable
{
    readonly Visitor visitor;

    public SiteVisitor(DemoServer demo, string? folder = null, bool leaves = false, string site = "")
    {
        visitor = new Visitor(demo, folder, leaves);
        // A given site goes in first with the second address left empty; without one, the demo
        // server's address takes the second place.
        WPServer.Configure(site, site.Length > 0 ? "" : demo.Server.Address);
        KVLogin.AvatarAddress = demo.Server.Address;
        // Sessions belong to the whole process.
        KVCookie.ClearCookie();
        new KVLogin().onLogOutSuccess(new CML());
        // Buttons are found by their Turkish words, so the language is stored before the catalogue
        // opens.
        PreferenceStore.SetString("Language", "TR");
        PreferenceStore.SetInt("CountryId", 90);
        foreach (var key in (string[])["LanguageSelected", "CountrySelected"])
            PreferenceStore.SetBool(key, true);
        visitor.Open(SceneNames.Catalogue);
        // The pattern fails on null too, so this waits for a translation that exists and has
        // finished loading.
        visitor.Until(() => Translation.TranslationInstance is { Loading: false });
        if (visitor.Sees("Misafir olarak"))
            visitor.Click("Misafir olarak devam et");
    }

    public World World => visitor.World;
    public Interface Ui => visitor.Ui;
    public KVLoginGUI Window => World.Find<KVLoginGUI>("KVLogin")!;
    /// <summary>
    /// Looks for the Ground child, so a KVLogin object without one counts as closed.
    /// </summary>
    public bool IsOpen => World.Find("KVLogin/Ground") is not null;

    public void OpenWindow()
    {
        MainScript.mainScriptInstance!.OpenGameMenu(World.Find("Header/Account")!);
        visitor.Click("Web sitesi hesabım");
        visitor.Until(() => World.Find("KVLogin") is not null && Window.displayArea.slideState.CompareState(eSlideState.Opened));
    }

    public TextInput Field(string name) => World.Find("KVLogin")!.All<TextInput>().First(input => input.Object.Name == name);

    public void Fill(params (string Field, string Text)[] fields)
    {
        foreach (var (field, text) in fields)
            Field(field).Text = text;
        visitor.Frames(1);
    }

    /// <summary>Presses a button of the window and waits for what the site says.</summary>
    public void Press(string words)
    {
        var button = World.Find("KVLogin")!.All<Text>().First(text => text.Content == words);
        Ui.Click(button.Object);
        // The click needs some frames to start the contact; checked at once, IsContacting could
        // still be false and the wait would end too early.
        visitor.Frames(3);
        visitor.Until(() => !WPServer.IsContacting);
        visitor.Frames(2);
    }

    public void SignIn(string user, string password)
    {
        OpenWindow();
        // The first press leads to the form with the two fields, the second sends it.
        Press("Giriş yap");
        Fill(("Kullanıcı adı", user), ("Şifre", password));
        Press("Giriş yap");
    }

    public void UntilClosed() => visitor.Until(() => !IsOpen);

    public void Until(Func<bool> condition) => visitor.Until(condition);

    public void LetAnswersCome() => visitor.LetAnswersCome();

    public void Frames(int count) => visitor.Frames(count);

    public void Key(Key key) => visitor.Press(key);

    public void Type(string text) => visitor.Type(text);

    public bool Sees(string words) => visitor.Sees(words);

    public void Dispose()
    {
        visitor.Dispose();
        WPServer.Configure("", "");
    }
}
