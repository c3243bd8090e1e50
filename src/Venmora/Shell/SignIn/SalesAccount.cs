using Engine;
using Venmora.Backend;

namespace Venmora.Shell;

/// <summary>What this device keeps of the sales backend's user.</summary>
static class SalesAccount
{
    static readonly string[] accountKeys = ["UserID", "UserType", "Email", "FirstName", "LastName", "PhoneNumber"];

    /// <summary>The server has said who the user is, and with that what he may do.</summary>
    internal static event Action? Known;

    /// <summary>Who signed in last on this device, until signing out.</summary>
    internal static (string User, string Password)? Stored =>
        PreferenceStore.GetString("LastLoginUser") is { } user && PreferenceStore.GetString("LastLoginUserPassword") is { } password
            ? (user, password)
            : null;

    /// <summary>Nobody is signed in, and nobody would be if the server could be reached.</summary>
    internal static bool IsGuest =>
        QVSConnectionPool.AccessToken.Length == 0
        && (!PreferenceStore.HasKey("AccessToken") || Repository.CurrentOrNone is { SkipScene: true });

    /// <summary>
    /// He sells. What the server has said of him last holds without a connection too; until it has said anything he may do what a customer
    /// may.
    /// </summary>
    internal static bool IsStaff =>
        !IsGuest && PreferenceStore.GetString("UserID") is { Length: > 0 } && PreferenceStore.GetString("UserType") != "User";

    /// <summary>
    /// He has to sign in for what the server tells. Who has begun without a connection is known all the same, and cannot before there is one.
    /// </summary>
    internal static bool MustSignIn => QVSConnectionPool.AccessToken.Length == 0 && (IsGuest || Reachability.IsReachable);

    /// <summary>The name with which somebody signed in last.</summary>
    internal static string User => PreferenceStore.GetString("LastLoginUser") ?? "";

    /// <summary>The account that works here; empty for guests.</summary>
    internal static string Name => IsGuest ? "" : AccountName.Of(User).ToLowerInvariant();

    /// <param name="password">Absent: the stored one stays.</param>
    /// <param name="token">Absent: the next start asks for the password.</param>
    internal static void StoreSignIn(string username, string? password, string? token)
    {
        if (username != User)
            ForgetAccount();
        if (token is null)
            PreferenceStore.DeleteKey("AccessToken");
        else
            PreferenceStore.SetString("AccessToken", token);
        PreferenceStore.SetString("LastLoginUser", username);
        if (password is not null)
            PreferenceStore.SetString("LastLoginUserPassword", password);
        PreferenceStore.SetString("LoginTime", DateTime.Now.ToString());
        PreferenceStore.Flush();
    }

    internal static void Forget()
    {
        EndSession();
        ForgetAccount();
    }

    /// <summary>What the server has said of the user holds when he signs in again, until it says something else.</summary>
    internal static void EndSession()
    {
        QVSConnectionPool.UserID = QVSConnectionPool.UserType = QVSConnectionPool.Email = "";
        QVSConnectionPool.FirstName = QVSConnectionPool.LastName = QVSConnectionPool.PhoneNumber = "";
        QVSConnectionPool.Roles = [];
    }

    static void ForgetAccount()
    {
        foreach (var key in accountKeys)
            PreferenceStore.DeleteKey(key);
    }

    /// <summary>From now on this is the user.</summary>
    internal static void Take(CurrentUser account)
    {
        QVSConnectionPool.Roles = account.Roles ?? [];
        (QVSConnectionPool.UserID, QVSConnectionPool.UserType) = (account.Id ?? "", QVSConnectionPool.Roles.FirstOrDefault() ?? "");
        (QVSConnectionPool.Email, QVSConnectionPool.PhoneNumber) = (account.Email ?? "", account.PhoneNumber ?? "");
        (QVSConnectionPool.FirstName, QVSConnectionPool.LastName) = (account.FirstName ?? "", account.LastName ?? "");
        Repository.Current.User = QVSConnectionPool.UserType == "User";
        Repository.Current.TakeUnkept();
        StoreAccount();
        Known?.Invoke();
    }

    static void StoreAccount()
    {
        string?[] values =
        [
            QVSConnectionPool.UserID,
            QVSConnectionPool.UserType,
            QVSConnectionPool.Email,
            QVSConnectionPool.FirstName,
            QVSConnectionPool.LastName,
            QVSConnectionPool.PhoneNumber,
        ];
        foreach (var (key, value) in accountKeys.Zip(values))
            PreferenceStore.SetString(key, value ?? "");
        PreferenceStore.Flush();
    }
}
