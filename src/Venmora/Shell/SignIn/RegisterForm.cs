/*
 * Builds the registration form, checks its two passwords and can empty it again. Make hands the
 * Register button to the action in SignInWays, so that action has to call PasswordFits itself
 * before it uses what was typed. Complaints about one field stand beside that field, other
 * messages go to Notice. SignInScreen holds the form, which starts hidden, and calls Clear and
 * Accept on it.
 */
using Engine;

namespace Venmora.Shell;

/// <summary>"RegisterScreen": asks for what a new account needs.</summary>
public sealed class RegisterForm : Component
{
    /// <summary>
    /// Compared with the text's Length, so five characters are refused and six pass. The messages
    /// in PasswordFits spell the number out and have to change with it.
    /// </summary>
    const int ShortestPassword = 6;

    public required TextInput FirstName { get; init; }
    public required TextInput LastName { get; init; }
    public required TextInput Email { get; init; }

    /// <summary>Absent where an account needs an e-mail address.</summary>
    public TextInput? Phone { get; init; }
    public required TextInput Password { get; init; }
    public required TextInput PasswordAgain { get; init; }
    public required FormNotice Notice { get; init; }

    internal static SceneObject Make(SignInWays ways, Action back)
    {
        var notice = FormNotice.Make(out var said);
        var form = new RegisterForm
        {
            FirstName = Input("UserAd"),
            LastName = Input("UserSoyad"),
            Email = Input("UserName"),
            Phone = ways.ByPhone ? Input("Phone") : null,
            Password = Input("Password", secret: true),
            PasswordAgain = Input("Password 1", secret: true),
            Notice = said,
        };
        // Refuse looks for the Field on the input's parent, so an input outside such a Field could
        // show no complaint.
        static SceneObject Field(TextInput input, string turkish, string english) => Ui.Field("", input.Object).Says(turkish, english);
        var mail = Field(form.Email, "E-posta", "E-mail");
        return new SceneObject("RegisterScreen", form, new Column { Spacing = 14 }, new TakesFocus(), new ClosesOnEscape { Close = back })
        {
            Children =
            {
                Back.Make(back),
                Ui.Label("Headline", "", TextStyle.Headline).Says("Hesap oluşturun", "Create an account"),
                notice,
                Beside(Field(form.FirstName, "Ad", "First name"), Field(form.LastName, "Soyad", "Last name")),
                form.Phone is { } phone ? Beside(mail, Field(phone, "ya da telefon", "or phone")) : mail,
                Beside(Field(form.Password, "Şifre", "Password"), Field(form.PasswordAgain, "Şifre tekrar", "Password again")),
            },
        }
            .With(ways.RegistrationFields)
            .With(Ui.Button("Register", "", ButtonKind.Primary, clicked: ways.Register, height: Ui.Large).Says("Kayıt ol", "Register"))
            .Hidden();
    }

    /// <summary>
    /// Both branches give an object that carries the TextInput itself, so secret and plain inputs
    /// are made mendable in the same way.
    /// </summary>
    static TextInput Input(string name, bool secret = false) =>
        (secret ? PasswordField.Make(name) : Ui.Input(name, height: Ui.Large)).Need<TextInput>().Mendable();

    /// <summary>
    /// As many columns as fields, so the fields passed in share one row.
    /// </summary>
    static SceneObject Beside(params ReadOnlySpan<SceneObject> fields) =>
        new SceneObject("Fields", new Grid { Columns = fields.Length, Spacing = 12 }).With(fields);

    /// <summary>Whether the password can be taken; otherwise its fields say why not.</summary>
    /// <param name="differ">What is said of two different passwords.</param>
    public bool PasswordFits(string differ)
    {
        // Length comes first: "abc" is refused as too short whatever the second field holds. Only
        // with "abcdef" against "abcdeg" does the second field get the complaint, in the caller's
        // words.
        if (Password.Text.Length < ShortestPassword)
            Password.Refuse(Texts.Of("Şifreniz minimum 6 haneli olmalıdır.", "Your password needs at least 6 characters."));
        else if (Password.Text != PasswordAgain.Text)
            PasswordAgain.Refuse(differ);
        else
            return true;
        return false;
    }

    /// <summary>
    /// Phone is null unless the ways allow it; OfType drops the null, so the loops below need no
    /// check.
    /// </summary>
    IEnumerable<TextInput> Inputs => ((TextInput?[])[FirstName, LastName, Email, Phone, Password, PasswordAgain]).OfType<TextInput>();

    public void Clear()
    {
        foreach (var input in Inputs)
            input.Text = "";
        // Emptying the fields does not close the notice; Accept does, and it takes the complaints
        // away too.
        Accept();
    }

    /// <summary>Nothing is said any more of what was typed.</summary>
    public void Accept()
    {
        Notice.Close();
        foreach (var input in Inputs)
            input.Accept();
    }
}
