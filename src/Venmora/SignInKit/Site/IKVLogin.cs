namespace Venmora.SignInKit;

/// <summary>What can be done with an account on the maker's website.</summary>
public interface IKVLogin
{
    void RegisterAccount(cmlData fields);
    void ResetPassword(cmlData fields);
    void ChangePassword(cmlData fields);
    void AttemptAutoLogin();
    void LogOut();
    void AttemptToLogin(cmlData fields);
    void FetchPersonalInfo();
    void UpdatePersonalInfo(cmlData fields);
}
