/*
 * Names the states that KVLoginGUI moves through in LoginState; Count stays last, so its value,
 * 12, is the number of states before it.
 */
namespace Venmora.SignInKit;

/// <summary>What the window shows.</summary>
public enum KVLStates
{
    Dummy,
    LoginChallenge,
    AccountMenu,
    RegisterAccount,
    ValidateLoginStatus,
    LoginMenu,
    Logout,
    PasswordReset,
    PasswordChange,
    FetchAccountDetails,
    UpdateAccountDetails,
    AccountInfo,
    Count,
}
