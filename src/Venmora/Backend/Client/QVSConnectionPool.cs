using Engine;
using Venmora.Shell;

namespace Venmora.Backend;

/// <summary>The session of the signed-in sales user.</summary>
public static class QVSConnectionPool
{
    /// <summary>Sends requests in the user's name.</summary>
    public static BackendClient Client { get; } = new(() => QVS_URL.baseURL, () => AccessToken);

    public static string AccessToken { get; set; } = "";
    public static string? UserID { get; set; }
    public static string? Email { get; set; }
    public static string? FirstName { get; set; }
    public static string? LastName { get; set; }
    public static string? PhoneNumber { get; set; }

    /// <summary>The first role: "User" marks a customer, anything else one of the staff.</summary>
    public static string? UserType { get; set; }

    public static List<string> Roles { get; set; } = [];

    /// <summary>Sends a record in the user's name.</summary>
    public static HttpRequest GenerateJsonRequest(string url, string jsonString, string Type = "POST") =>
        Client.PostJson(url, jsonString, Type);

    /// <summary>Makes an account. The status 406 says that it exists already.</summary>
    public static HttpRequest Register(User user) =>
        Client.PostForm(
            QVS_URL.REGISTER,
            new Form
            {
                { "grant_type", "password" },
                { "FirstName", user.name },
                { "LastNAME", user.surname },
                { "Email", user.email },
                { "password", user.password },
                { "PhoneNumber", Contacts.NotAsked },
                { "Lang", PreferenceStore.GetString("Language") },
            }
        );
}
