using System.Globalization;
using Engine;
using Venmora.Shell;

namespace Venmora.Backend;

/// <summary>
/// The kinds of request that both backends answer. Paths come from their address books; the values in <c>rest</c> are
/// escaped, the text around them is not: <c>Get(QVS_URL.GET_PROJECT_BY_ID, $"?Id={id}")</c>.
/// </summary>
public sealed class BackendClient(Func<string> server, Func<string?> token)
{
    /// <summary>Gives another "Authorization" for one that the backend no longer accepts; nothing when there is none.</summary>
    public Func<string, Task<string?>>? Renew { get; set; }

    /// <param name="path">Some callers hold the whole address already.</param>
    public string Address(string path, FormattableString? rest = null) =>
        (path.StartsWith(server() + "/", StringComparison.Ordinal) ? "" : server()) + path + Escape(rest);

    public HttpRequest Get(string path, FormattableString? rest = null) => HttpRequest.Get(Address(path, rest), SignedIn(), renew: Renew);

    /// <summary>For what changes something there although it is a GET.</summary>
    public HttpRequest Do(string path, FormattableString? rest = null) =>
        HttpRequest.Get(Address(path, rest), SignedIn(), renew: Renew, once: true);

    /// <summary>Needs nobody signed in.</summary>
    public HttpRequest GetPublic(string path, FormattableString? rest = null) =>
        HttpRequest.Get(
            Address(path, rest),
            new Form().Headers.With("Method", "GET").With("Accept-Language", Texts.Language.ToLowerInvariant())
        );

    /// <param name="method">One call, the list of a room's designs, announces a GET although it has a body.</param>
    public HttpRequest PostJson(string path, string json, string method = "POST") =>
        HttpRequest.Post(
            Address(path),
            json,
            SignedIn().With("Content-Type", "application/json").With("Method", method),
            Renew,
            once: method != "GET"
        );

    public HttpRequest PostEmpty(string path, FormattableString? rest = null) =>
        HttpRequest.Post(Address(path, rest), "", SignedIn(), Renew);

    public HttpRequest PostForm(string path, Form form, bool once = true) =>
        HttpRequest.Post(Address(path), form, form.Headers.With("Method", "POST"), once);

    public HttpRequest Upload(string path, FormattableString rest, byte[] picture) =>
        HttpRequest.Post(Address(path, rest), picture, SignedIn().With("Method", "POST"), Renew);

    /// <summary>A file by the server path that a record holds.</summary>
    public HttpRequest Download(string storedPath, int mostBytes = HttpRequest.MostBytes) =>
        HttpRequest.Get(server() + "/" + storedPath.TrimStart('/'), mostBytes: mostBytes);

    /// <summary>The reply's <see cref="Replies.AccessToken"/> opens the other calls.</summary>
    public HttpRequest SignIn(string username, string password) =>
        PostForm(
            "/token",
            new Form
            {
                { "Content-Type", "application/x-www-form-urlencoded" },
                { "grant_type", "password" },
                { "username", username },
                { "password", password },
            },
            once: false
        );

    /// <summary>Some answers hold texts for people, and their calls have no other place for the language.</summary>
    Dictionary<string, string> SignedIn() =>
        new Form().Headers.With("Authorization", "Bearer " + token()).With("Accept-Language", Texts.Language.ToLowerInvariant());

    static string Escape(FormattableString? address) =>
        address is null
            ? ""
            : string.Format(
                CultureInfo.InvariantCulture,
                address.Format,
                [
                    .. address
                        .GetArguments()
                        .Select(value => Uri.EscapeDataString(Convert.ToString(value, CultureInfo.InvariantCulture) ?? "")),
                ]
            );
}

static class HeaderExtensions
{
    public static Dictionary<string, string> With(this Dictionary<string, string> headers, string name, string value)
    {
        headers[name] = value;
        return headers;
    }
}
