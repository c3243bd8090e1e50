using System.Collections;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Venmora.Shell;

namespace Venmora.Backend;

/// <summary>
/// Reads a finished request's reply. Nothing comes back when the request failed, when the reply is not what it should be
/// (both are logged) or when the backend had nothing to say; the caller tells the user.
/// </summary>
public static class Replies
{
    /// <summary>The record in the member "Result".</summary>
    public static T? Result<T>(this HttpRequest request) =>
        Read(request, reply => RecordJson.ReadMember<T>(reply, "Result") ?? None<T>(request, reply));

    /// <summary>Some backends say null where they mean a list without anything, and others when something went wrong.</summary>
    static T? None<T>(HttpRequest request, string reply) =>
        typeof(T).IsAssignableTo(typeof(IList))
        && RecordJson.ReadMember<JToken>(reply, "Result") is { Type: JTokenType.Null }
        && request.RefusalText().Length == 0
        && (RecordJson.ReadMember<int?>(reply, "StatusCode") ?? 0) < 400
            ? Activator.CreateInstance<T>()
            : default;

    /// <summary>A record that is the whole reply.</summary>
    public static T? BareResult<T>(this HttpRequest request) => Read(request, RecordJson.ReadAnswer<T>);

    public static string? AccessToken(this HttpRequest request) =>
        Read(request, reply => RecordJson.ReadMember<string>(reply, "access_token"));

    /// <summary>Nobody has answered to the end, or only somebody on the way to the backend.</summary>
    public static bool NotReached(this HttpRequest request) =>
        request.IsPage || request.Status is 0 or 502 or 503 or 504 || request.Failed && request.Status < 400;

    /// <summary>The backend may have done what was asked, although nothing of use has come back: it has not refused.</summary>
    public static bool IsUnheard(this HttpRequest request) =>
        request.NotReached() || request.Status < 400 && request.RefusalText().Length == 0;

    /// <summary>Whether the backend refuses with this status, in the answer's head or only in its text.</summary>
    public static bool Refuses(this HttpRequest request, int status)
    {
        if (request.Status == status)
            return true;
        try
        {
            return RecordJson.ReadMember<string>(request.Text, "StatusCode") is { } said
                && said.Contains($"{status}", StringComparison.Ordinal);
        }
        catch (JsonException)
        {
            return false;
        }
    }

    /// <summary>The backend can keep nothing more.</summary>
    public static bool IsFull(this HttpRequest request) => request.Status == 507;

    /// <summary>What a refusing backend says, without the code before the first colon.</summary>
    public static string RefusalText(this HttpRequest request)
    {
        if (request.IsFull())
            return Texts.Of("Sunucunun diski dolu.", "The server's disk is full.");
        try
        {
            var message = RecordJson.ReadMember<string>(request.Text, "ErrorMessage") ?? "";
            return message[(message.IndexOf(':') + 1)..].Trim();
        }
        catch (JsonException)
        {
            return "";
        }
    }

    // Neither the reply nor the address's query may reach the log: they hold tokens and people's data.
    static T? Read<T>(HttpRequest request, Func<string, T?> read)
    {
        var path = request.Address.Split('?')[0];
        if (request.Failed)
        {
            Log.Warning($"request error: {request.Error} ({path})");
            return default;
        }
        try
        {
            return read(request.Text);
        }
        catch (JsonException error)
        {
            var place = error is JsonSerializationException { Path: var member } ? member : (error as JsonReaderException)?.Path;
            Log.Warning($"request error: the reply cannot be read at \"{place}\" ({path})");
            return default;
        }
    }
}
