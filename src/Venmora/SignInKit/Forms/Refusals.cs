using Engine;
using Venmora.Shell;

namespace Venmora.SignInKit;

/// <summary>
/// Says why the site has refused something. It answers with texts of its own; those that are known are said in the user's language.
/// </summary>
static class Refusals
{
    public const string NotConfirmed = "wpau confirmation error";

    static readonly Dictionary<string, (string Turkish, string English)> known = new()
    {
        [NotConfirmed] = (
            "Aktivasyon onayı bekleniyor. Onaylanınca giriş yapabilirsiniz.",
            "Your account still waits for its confirmation. You can sign in after that."
        ),
        ["Username already in use"] = (
            "Kullanıcı adı kullanımda. Başka bir kullanıcı adı yazın.",
            "This user name is taken. Choose another one."
        ),
        ["No username provided"] = ("Kullanıcı adı boş bırakılamaz.", "A user name is required."),
        ["Email is required"] = ("E-posta boş bırakılamaz.", "An e-mail address is required."),
        ["Failed to create account: Üzgünüz, bu e-posta adresi zaten kullanılıyor!"] = (
            "E-posta adresi kullanımda. Başka bir adres yazın.",
            "This e-mail address is taken. Type another one."
        ),
        ["Password is too short"] = ("Şifre çok kısa. En az 6 karakter yazın.", "The password is too short. Use at least 6 characters."),
        ["Current password is wrong"] = ("Şimdiki şifre yanlış. Yeniden yazın.", "The current password is wrong. Type it again."),
        ["Invalid email"] = (
            "E-posta adresi geçerli değil. Kontrol edip yeniden yazın.",
            "The e-mail address is not valid. Check it and type it again."
        ),
        ["Not logged in"] = ("Oturumunuz sona ermiş. Çıkıp yeniden giriş yapın.", "Your session has ended. Sign out and in again."),
    };

    public static void Tell(cmlData failure)
    {
        if (WPServer.HasTold(failure))
            return;
        var message = failure["message"].Trim();
        Log.Info($"The site has refused: {message}");
        StatusMessage.Warn(
            known.TryGetValue(message, out var words) ? Texts.Of(words.Turkish, words.English)
            : message.Length > 0 ? message
            : Texts.Of("Site bunu kabul etmedi. Biraz sonra yeniden deneyin.", "The site did not accept this. Try again in a while.")
        );
    }
}
