/*
 * Stores the session's user as JSON in one file, which each Keep replaces. Keep copies
 * LoginConfiguration as it stands, so it has to run before ResetLogin empties the ID, the names
 * and the user type. The access token is not among the stored values.
 */
using Newtonsoft.Json;
using Venmora.Backend;
using Venmora.Backend.Catalogue;

namespace Venmora.Shell;

/// <summary>The catalogue's last user, who gets in without a connection.</summary>
static class LoggedUser
{
    const string FileName = "LoggedUserInfo.txt";

    /// <summary>Keeps the user of the session.</summary>
    public static void Keep() =>
        KeptFile.Write(
            FileName,
            RecordJson.WriteCompact(
                new LoggedUserInfo
                {
                    UserID = LoginConfiguration.UserID,
                    UserType = LoginConfiguration.UserType,
                    Customer = LoginConfiguration.Customer,
                    Email = LoginConfiguration.Email,
                    FirstName = LoginConfiguration.FirstName,
                    LastName = LoginConfiguration.LastName,
                    PhoneNumber = LoginConfiguration.PhoneNumber,
                }
            )
        );

    public static void Forget() => KeptFile.Delete(FileName);

    /// <summary>
    /// Absent when the file gives no text or its text is not valid JSON, so callers handle a
    /// damaged file like a missing one. Errors other than JsonException reach the caller.
    /// </summary>
    public static LoggedUserInfo? Read()
    {
        try
        {
            return KeptFile.Read(FileName) is { Length: > 0 } text ? RecordJson.Read<LoggedUserInfo>(text) : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
