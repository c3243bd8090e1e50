/*
 * Builds the workspace's sign-in screen by handing SignInScreen its texts, actions and extra
 * fields. Make creates the place lists first, because the registration needs the city list, then
 * the screen, and last ties registration, login and panels to what was made. Places chains three
 * lists: the cities are asked for by the chosen country and the districts by the chosen city, and
 * a new choice clears what stands below it.
 */
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>The workspace's sign-in screen.</summary>
static class SignInPanel
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        var (login, panels) = (parts.Login, parts.Panels);
        var places = Places(out var city);
        // Made before the screen, which takes its CreateNewUser as an action; it gets an object
        // only further down.
        var registration = new RegistrationScript { Login = login, City = city };
        var made = SignInScreen.Make(
            new SignInWays
            {
                Headline = ("Stüdyoya giriş", "Sign in to the studio"),
                Line = ("Projeleriniz ve teklifleriniz sizi bekliyor.", "Your projects and offers are waiting for you."),
                Name = ("E-posta ya da telefon", "E-mail or phone"),
                Language = SalesLanguages.Menu(),
                AskServer = () => QVSConnectionPool.Client.GetPublic(QVS_URL.GET_COUNTRLIST),
                SignIn = login.Login,
                Register = registration.CreateNewUser,
                RecoverPassword = login.ForgetPassword,
                Others =
                [
                    Way(
                        "Catalogue",
                        "swatches",
                        panels.BackToCorvanApp,
                        "Ürün kataloğuna geç",
                        "Go to the product catalogue",
                        PanelHandler.Catalogue
                    ),
                    Way(
                        "Decorate",
                        "sofa",
                        panels.OpenARandNormalModePanel,
                        "Giriş yapmadan dekore et",
                        "Decorate without signing in",
                        PanelHandler.Designer
                    ),
                ],
                OthersOffline =
                [
                    Way(
                        "LocalProjects",
                        "device",
                        panels.OpenProjectPanel,
                        "Bu cihazdaki projeler",
                        "Projects on this device",
                        QVSLoginScene.Name
                    ),
                ],
                RegistrationFields = [places],
            },
            out var screen
        );
        // The registration finds its RegisterForm with Need, so it has to sit on the registration
        // form's own object.
        screen.Registration.Object.Add(registration);
        // LoginScript reads UserName and Password through Screen, and its OnCreated may already
        // write the user's name there, so this must be set while the canvas is still being built.
        login.Screen = screen;
        return panels.LoginScreen = made;
    }

    /// <summary>Only what exists is offered.</summary>
    static SceneObject Way(string name, string icon, Action clicked, string turkish, string english, string scene)
    {
        var way = Ui.Button(name, "", icon: icon, clicked: clicked, height: Ui.Large).Says(turkish, english);
        // Decided once, when the button is made: the button exists either way and is merely hidden
        // when the world lacks the scene. "LocalProjects" passes the workspace's own name, as its
        // projects open there.
        way.Shown = World.Current.HasScene(scene);
        return way;
    }

    /// <summary>
    /// Hands out only the city list, because the city's Id is the one that goes into the new
    /// account.
    /// </summary>
    static SceneObject Places(out PlaceList chosen)
    {
        var country = List(
            "Country",
            ("Ülkeler", "Countries"),
            () => QVSConnectionPool.Client.GetPublic(QVS_URL.GET_COUNTRLIST),
            ("Türkiye", "Türkiye")
        );
        // The address is put together when the list asks, so it uses the country chosen at that
        // moment. Without a choice the Id is 0 and country 1 is asked for; an Id of 7 asks for 7.
        var city = List(
            "City",
            ("Şehirler", "Cities"),
            () =>
                QVSConnectionPool.Client.GetPublic(QVS_URL.GET_CITYLIST, $"{country.Need<PlaceList>().Id switch { 0 => 1, var id => id }}"),
            ("Seçin", "Choose")
        );
        // Takes the city's Id as it is, with no replacement for 0 as the cities have for their
        // country.
        var county = List(
            "County",
            ("İlçeler", "Districts"),
            () => QVSConnectionPool.Client.GetPublic(QVS_URL.GET_COUNTYLIST, $"{city.Need<PlaceList>().Id}"),
            ("Seçin", "Choose")
        );
        // Districts belong to a city and cities to a country, so a new country empties both lists.
        // Otherwise a city of the former country could stay chosen and be sent with the
        // registration.
        country.Need<PlaceList>().Chosen += () =>
        {
            city.Need<PlaceList>().Clear();
            county.Need<PlaceList>().Clear();
        };
        // A new city leaves the country alone and empties only the districts.
        city.Need<PlaceList>().Chosen += county.Need<PlaceList>().Clear;
        chosen = city.Need<PlaceList>();
        return new SceneObject("Places", new Grid { Columns = 3, Spacing = 12 })
        {
            Children =
            {
                Ui.Field("", country).Says("Ülke", "Country"),
                Ui.Field("", city).Says("Şehir", "City"),
                Ui.Field("", county).Says("İlçe", "District"),
            },
        };
    }

    /// <summary>
    /// The request comes as a function and not ready made, since for cities and districts it
    /// depends on a choice that the user has yet to make.
    /// </summary>
    static SceneObject List(string name, (string, string) places, Func<HttpRequest> ask, (string, string) hint) =>
        new(
            name,
            new Dropdown(),
            new PlaceList
            {
                Places = places,
                Ask = ask,
                Hint = hint,
            }
        )
        {
            Rect = { Height = Ui.Large },
        };
}
