using Engine;

namespace Venmora.Shell;

/// <summary>A field for a password, which can be made readable.</summary>
static class PasswordField
{
    public static SceneObject Make(string name)
    {
        var field = Ui.Input(name, icon: "lock", height: Ui.Large, password: true).Keep(out TextInput input);
        input.RoomAtEnd = 36;
        Icon? eye = null;
        var show = Ui.IconButton("Show", "eye", " ", () =>
            {
                input.Password = !input.Password;
                eye!.Name = input.Password ? "eye" : "eye-off";
            })
            .Says("Şifreyi göster ya da gizle", "Show or hide the password");
        eye = show.Child("Icon")!.Need<Icon>();
        // The keyboard goes from field to field.
        show.Need<Button>().TakesFocus = false;
        show.Rect.Pin(1, 0.5f, -4);
        field.Children.Add(show);
        return field;
    }
}
