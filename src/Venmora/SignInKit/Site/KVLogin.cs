using Engine;

namespace Venmora.SignInKit;

/// <summary>
/// The account on the maker's website: what can be asked for, who has signed in, and what became of it. The session and the events belong
/// to the whole program. Who listens takes his handlers back himself.
/// </summary>
public partial class KVLogin : Component, IKVLogin
{
    public const string login_filepath = "tazo_login/ormun_functions.php",
        LOGINConstant = "LOGIN";

    static KVLogin? keeper;

    public bool fetch_account_id { get; set; }
    public bool fetch_username { get; set; }
    public bool fetch_display_name { get; set; }
    public bool fetch_email { get; set; }
    public bool fetch_url { get; set; }
    public bool fetch_registration { get; set; }
    public bool fetch_roles { get; set; }

    /// <summary>What else the site is to tell of its users.</summary>
    public string[] fetch_meta_info { get; set; } = ["nickname"];

    public static event Action<CML>? onRegistered,
        onReset,
        onLoggedIn,
        onLoggedOut,
        onAccountInfoReceived,
        onInfoUpdated,
        onPasswordChanged;
    public static event Action<cmlData>? onLoginFailed,
        onLogoutFailed,
        onRegistrationFailed,
        onResetFailed,
        onAccountInfoFetchFailed,
        onInfoUpdateFail,
        onPasswordChangeFail;

    /// <summary>The list of what a sign-in is to bring along.</summary>
    public string FieldsToFetch =>
        string.Join(
            ',',
            fetch_meta_info
                .Where(name => name.Trim().Length > 0)
                .Concat(
                    new[]
                    {
                        (fetch_account_id, "user_id"),
                        (fetch_username, "user_login"),
                        (fetch_display_name, "display_name"),
                        (fetch_email, "user_email"),
                        (fetch_url, "user_url"),
                        (fetch_registration, "user_registered"),
                        (fetch_roles, "roles"),
                    }
                        .Where(wish => wish.Item1)
                        .Select(wish => wish.Item2)
                )
        );

    public virtual void AttemptToLogin(cmlData fields)
    {
        fields["kvl_fields"] = FieldsToFetch;
        KVCookie.ClearCookie();
        KVCookie.StoreCookie();
        Contact(KVLActions.DoLogin, fields, onLoggedIn, onLoginFailed);
    }

    /// <summary>Signs in with the cookie of an earlier time; nobody hears of it when that is over.</summary>
    public virtual void AttemptAutoLogin() =>
        Contact(KVLActions.VerifyLogin, new cmlData { ["kvl_fields"] = FieldsToFetch }, onLoggedIn, null);

    public virtual void RegisterAccount(cmlData fields) =>
        Contact(KVLActions.SubmitRegistration, fields, onRegistered, onRegistrationFailed);

    public virtual void ResetPassword(cmlData fields) => Contact(KVLActions.PasswordReset, fields, onReset, onResetFailed);

    public virtual void ChangePassword(cmlData fields) =>
        Contact(KVLActions.PasswordChange, fields, onPasswordChanged, onPasswordChangeFail);

    public virtual void FetchPersonalInfo() =>
        Contact(KVLActions.FetchAccountDetails, null, onAccountInfoReceived, onAccountInfoFetchFailed);

    public virtual void UpdatePersonalInfo(cmlData fields) =>
        Contact(KVLActions.UpdateAccountDetails, fields, onInfoUpdated, onInfoUpdateFail);

    public virtual void LogOut()
    {
        EndSession();
        onLoggedOut?.Invoke(new CML());
    }

    /// <summary>
    /// Ends the session on this device at once, and on the site as soon as it hears of it. Nothing that could sign in again stays.
    /// </summary>
    public static void EndSession()
    {
        if (KVCookie.CookieVal.Length == 0)
            KVCookie.LoadStoredCookie();
        if (KVCookie.CookieVal.Length > 0)
            Contact(KVLActions.Logout, null, null, onLogoutFailed);
        KVCookie.ClearCookie();
        KVCookie.StoreCookie();
        PreferenceStoreSecrets.Delete(Password);
        LastUser = display_name;
        Forget();
    }

    static void Contact(KVLActions action, cmlData? fields, Action<CML>? success, Action<cmlData>? failure) =>
        WPServer.ContactServer($"{action}", login_filepath, LOGINConstant, fields, success, failure);
}
