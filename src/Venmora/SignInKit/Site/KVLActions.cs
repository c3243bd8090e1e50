namespace Venmora.SignInKit;

/// <summary>What the site can be asked for; the names travel.</summary>
public enum KVLActions
{
    DoLogin,
    SubmitRegistration,
    VerifyLogin,
    Logout,
    PasswordReset,
    PasswordChange,
    FetchAccountDetails,
    UpdateAccountDetails,
    FetchUserEmail,
}

public enum KVLServerState
{
    None,
    Contacting,
}
