using Engine;

namespace Venmora;

/// <summary>What the backend has answered.</summary>
/// <param name="Request">Tells why there is no record.</param>
/// <param name="Record">What was asked for, or is stored now; absent where the backend has refused, or nobody could reach it.</param>
public sealed record Answer<T>(HttpRequest Request, T? Record)
    where T : class
{
    /// <summary>Somebody else has saved since the state that was sent.</summary>
    public bool IsConflict => Request.Status == 409;
}
