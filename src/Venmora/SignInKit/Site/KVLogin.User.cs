namespace Venmora.SignInKit;

/// <summary>Who has signed in.</summary>
public partial class KVLogin
{
    /// <summary>Under this name the device keeps the password of who wants to be remembered.</summary>
    protected const string Password = "passw0rd";

    public static bool logged_in { get; private set; }

    /// <summary>What the site has told of him.</summary>
    public static cmlData? fetched_info { get; private set; }

    /// <summary>Who has just signed out, to take leave of him.</summary>
    protected static string LastUser { get; private set; } = "";

    public static int UID
    {
        get => fetched_info?.Int("uid") ?? 0;
        set => fetched_info?.Seti("uid", value);
    }
    public static string display_name
    {
        get => Read("display_name");
        set => Write("display_name", value);
    }
    public static string nickname
    {
        get => Read("nickname");
        set => Write("nickname", value);
    }
    public static string username
    {
        get => Read("user_login");
        set => Write("user_login", value);
    }
    public static string email
    {
        get => Read("user_email");
        set => Write("user_email", value);
    }
    public static string website
    {
        get => Read("user_url");
        set => Write("user_url", value);
    }
    public static string registration_date
    {
        get => Read("user_registered");
        set => Write("user_registered", value);
    }
    public static string roles
    {
        get => Read("roles");
        set => Write("roles", value);
    }

    static string Read(string field) => fetched_info?[field] ?? "";

    static void Write(string field, string value) => fetched_info?.Set(field, value);

    /// <summary>From now on the session follows the events, ahead of everybody who listens later.</summary>
    public void InitLoginSystem()
    {
        if (keeper is null)
        {
            onLoggedIn += document => keeper!.onLoginSuccess(document);
            onLoggedOut += document => keeper!.onLogOutSuccess(document);
        }
        keeper = this;
    }

    public void onLoginSuccess(CML document)
    {
        if (document.GetFirstNodeOfType(LOGINConstant) is not { } user)
            return;
        fetched_info = user.Copy(CMLCopyMode.no_id, "-1");
        fetched_info.Remove("success");
        logged_in = true;
    }

    public virtual void onLogOutSuccess(CML document) => Forget();

    static void Forget() => (logged_in, fetched_info) = (false, null);
}
