/*
 * Builds the one canvas that holds the sign-in screen, the home with its showrooms page, and the
 * waiting overlay. The buttons lead to MainScript, which is created last, with references to the
 * finished parts, and then decides which of them is seen.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>"MainScene": the catalogue's home, and the sign-in screen that lies under it. Its canvas outlives the scene.</summary>
static class MainScene
{
    public static IEnumerable<SceneObject> Make()
    {
        // The canvas of an earlier visit is still there, so a second one in the same world would
        // double it. In another world a new one is made.
        if (MainScript.mainScriptInstance is { } there && there.Object.World == World.Current)
            yield break;
        // Set only when the canvas is made below. The lambdas read it when pressed, so nothing may
        // call them while the screens are being built.
        MainScript? main = null;
        var signIn = SignInScreen.Make(
            new SignInWays
            {
                Headline = ("Hoş geldiniz", "Welcome"),
                Line = ("Hesabınızla favorileriniz her yerde yanınızda.", "With an account your favourites are with you everywhere."),
                Name = ("E-posta ya da telefon", "E-mail or phone"),
                Language = Header.Language(),
                AskServer = () => LoginConfiguration.Client.GetPublic(LoginConfiguration.GET_COUNTRY_LIST),
                SignIn = () => main!.Login(),
                Register = () => main!.Register(),
                RecoverPassword = () => main!.RecoverPassword(),
                Others =
                [
                    Ui.Button("Guest", "", clicked: () => main!.GuestEntry(), height: Ui.Large)
                        .Says("Misafir olarak devam et", "Continue as a guest"),
                ],
                Remembers = true,
                ByPhone = true,
            },
            out var screen
        );
        var first = HomePage.Make().Filling();
        var showrooms = new ShowroomsPage(() => main!.BackToMainScreen(), () => ProjectManagement.projectInstance!.ReturnToProduct());
        // Both pages fill the same space, so MainScript shows one and hides the other. The whole
        // panel starts hidden, which leaves the sign-in screen in view.
        var home = Header.Above("HomePanel", new SceneObject("Pages") { Children = { first, showrooms.Page.Filling() } }).Hidden();
        var waiting = LoadingOverlay.Make(out var overlay);
        waiting.Rect.Fill();
        yield return new SceneObject(
            "Canvas",
            new Canvas(),
            new Image { Colour = Palette.Page },
            main = new MainScript
            {
                HomePanel = home,
                Home = first,
                Showrooms = showrooms,
                SignInPanel = screen,
                Overlay = overlay,
            }
        )
        {
            // The order is the layering: home covers the sign-in screen, and the overlay covers
            // both.
            Children = { signIn, home, waiting },
        };
    }
}
