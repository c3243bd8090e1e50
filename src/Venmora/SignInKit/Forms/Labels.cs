using Venmora.Shell;

namespace Venmora.SignInKit;

/// <summary>The window knows its buttons and fields by their labels. This is what people read in their place.</summary>
static class Labels
{
    static readonly Dictionary<string, (string Turkish, string English)> words = new()
    {
        ["Giriş Yap"] = ("Giriş yap", "Sign in"),
        ["Kayıt Ol"] = ("Kayıt ol", "Register"),
        ["Geri"] = ("Geri", "Back"),
        ["Reset"] = ("Bağlantı gönder", "Send the link"),
        ["Continue"] = ("Şifreyi değiştir", "Change password"),
        ["Update"] = ("Kaydet", "Save"),
        ["Cancel"] = ("Vazgeç", "Cancel"),
        ["Resume..."] = ("Kataloğa dön", "Back to the catalogue"),
        ["My Account"] = ("Bilgilerim", "My details"),
        ["Change password"] = ("Şifre değiştir", "Change password"),
        ["Log out"] = ("Oturumu kapat", "Sign out"),
        [" Beni Hatırla"] = ("Beni hatırla", "Remember me"),
        ["Kullanıcı adı"] = ("Kullanıcı adı", "User name"),
        ["Şifre"] = ("Şifre", "Password"),
        ["Şifre tekrar"] = ("Şifre tekrar", "Password again"),
        ["Şimdiki şifre"] = ("Şimdiki şifre", "Current password"),
        ["Yeni şifre"] = ("Yeni şifre", "New password"),
        ["Yeni şifre tekrar"] = ("Yeni şifre tekrar", "New password again"),
        ["E-posta"] = ("E-posta", "E-mail"),
        ["Ad"] = ("Ad", "First name"),
        ["Soyad"] = ("Soyad", "Last name"),
        ["Takma ad"] = ("Takma ad", "Nickname"),
        ["Görünen ad"] = ("Görünen ad", "Name shown to others"),
        ["Web sitesi"] = ("Web sitesi", "Website"),
        ["Adım"] = ("Adım", "My name"),
        ["İletişim"] = ("İletişim", "Contact"),
    };

    /// <summary>A label without other words is shown as it is.</summary>
    public static string Shown(string label) => words.TryGetValue(label, out var known) ? Texts.Of(known.Turkish, known.English) : label;
}
