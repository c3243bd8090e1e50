namespace LocalServer.Http;

/// <summary>Ends a call with a status and a text for the caller; nothing that the call has changed is kept.</summary>
sealed class Failure(int status, string message) : Exception(message)
{
    public int Status => status;

    public static Failure BadRequest(string message) => new(400, message);

    public static Failure NotSignedIn() => new(401, "Sign in first: the request carries no valid token.");

    public static Failure Overtaken() => new(409, "Somebody else has saved it since.");

    public static Failure Forbidden() => new(403, "This belongs to somebody else.");

    public static Failure NotFound(string what) => new(404, $"There is no such {what}.");
}
