/*
 * Builds the sign-up form as one object tree that starts hidden, and hands its inputs to a
 * RegistrationScript that does the checking and sending. The three place lists form a chain: the
 * country's Id goes into the request for cities and the city's Id into the one for counties, while
 * a choice higher up clears what hangs below it. The Register button runs the script's
 * CreateNewUser; the back control and Escape both go through CloseRegisterPanel. The login script
 * is read from the parts while building, so it has to be set before Make is called.
 */
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>"RegisterScreen": the form for a new account, in the place of the sign-in form.</summary>
static class RegisterPanel
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        var panels = parts.Panels;
        var country = Places("Country", ("Ülkeler", "Countries"), () => QVSConnectionPool.Client.GetPublic(QVS_URL.GET_COUNTRLIST), ("Türkiye", "Türkiye"));
        // The Id is read when the request is asked for, not when the form is built, so it follows
        // the latest choice. A country Id of 0 is sent as 1, so cities can be asked for before a
        // country is picked; an Id of 7 goes as 7.
        var city = Places("City", ("Şehirler", "Cities"), () => QVSConnectionPool.Client.GetPublic(QVS_URL.GET_CITYLIST, $"{country.Need<PlaceList>().Id switch { 0 => 1, var id => id }}"), ("Seçin", "Choose"));
        var county = Places("County", ("İlçeler", "Counties"), () => QVSConnectionPool.Client.GetPublic(QVS_URL.GET_COUNTYLIST, $"{city.Need<PlaceList>().Id}"), ("Seçin", "Choose"));
        // Cities and counties both belong to the former country, so both lists are cleared here; a
        // new city clears only the counties.
        country.Need<PlaceList>().Chosen += () =>
        {
            city.Need<PlaceList>().Clear();
            county.Need<PlaceList>().Clear();
        };
        city.Need<PlaceList>().Chosen += county.Need<PlaceList>().Clear;

        var register = new RegistrationScript
        {
            Login = parts.Login,
            FirstName = Input("UserAd"), LastName = Input("UserSoyad"), Email = Input("UserName"),
            Password = Input("Password", secret: true), PasswordAgain = Input("Password 1", secret: true),
            City = city.Need<PlaceList>(), ErrorMessages = new Text("", TextStyle.Body, Palette.Danger) { Lines = 0 }
        };
        // The script holds the TextInput, the layout needs the object around it, hence
        // input.Object.
        SceneObject Field(TextInput input, string turkish, string english) => Ui.Field("", input.Object).Says(turkish, english);
        // The panel is stored for the handler and returned to the caller in one go, so both hold
        // the same object.
        return panels.RegisterPanel = new SceneObject("RegisterScreen", register, new Column { Spacing = 14 }, new TakesFocus(), new ClosesOnEscape { Close = panels.CloseRegisterPanel })
        {
            Children =
            {
                Back.Make(panels.CloseRegisterPanel), Ui.Label("Headline", "", TextStyle.Headline).Says("Hesap oluşturun", "Create an account"),
                Beside(Field(register.FirstName, "Ad", "First name"), Field(register.LastName, "Soyad", "Last name")),
                Field(register.Email, "E-posta", "E-mail"),
                Beside(Field(register.Password, "Şifre", "Password"), Field(register.PasswordAgain, "Şifre tekrar", "Password again")),
                Beside(Ui.Field("", country).Says("Ülke", "Country"), Ui.Field("", city).Says("Şehir", "City"), Ui.Field("", county).Says("İlçe", "County")),
                new SceneObject("ErrorMessages", register.ErrorMessages).Hidden(),
                Ui.Button("Register", "", ButtonKind.Primary, clicked: register.CreateNewUser, height: Ui.Large).Says("Kayıt ol", "Register")
            }
        }.Hidden();
    }

    static TextInput Input(string name, bool secret = false) =>
        (secret ? PasswordField.Make(name) : Ui.Input(name, height: Ui.Large)).Need<TextInput>();

    static SceneObject Places(string name, (string, string) places, Func<HttpRequest> ask, (string, string) hint) =>
        new(name, new Dropdown(), new PlaceList { Places = places, Ask = ask, Hint = hint }) { Rect = { Height = Ui.Large } };

    /// <summary>
    /// One column for each field given: two names share a row of two, the three places a row of
    /// three.
    /// </summary>
    static SceneObject Beside(params ReadOnlySpan<SceneObject> fields) => new SceneObject("Fields", new Grid { Columns = fields.Length, Spacing = 12 }).With(fields);
}
