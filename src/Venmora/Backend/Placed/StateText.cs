using Engine;
using Newtonsoft.Json;

namespace Venmora.Backend;

/// <summary>States that records carry as text of their own.</summary>
static class StateText
{
    /// <summary>Nothing when there is none, or none that can be read.</summary>
    public static T? Read<T>(string? text)
        where T : class
    {
        if (string.IsNullOrWhiteSpace(text))
            return null;
        try
        {
            return RecordJson.Read<T>(text);
        }
        catch (JsonException error)
        {
            Log.Warning($"The state of a record cannot be read: {error.Message}");
            return null;
        }
    }
}
