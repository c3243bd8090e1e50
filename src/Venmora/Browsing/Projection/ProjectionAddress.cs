using Engine;

namespace Venmora.Browsing;

/// <summary>
/// Where the showroom's PC is. A lost connection makes it unknown again; the last one is offered when somebody is asked for it.
/// </summary>
static class ProjectionAddress
{
    const string KnownKey = "ParquetProjectionServerIP",
        LastKey = "LastProjectionServerIP";

    static KeyValues Values => DataFolder.Current.Values;

    /// <summary>Empty when it is unknown.</summary>
    public static string Known
    {
        get => Values.GetText(KnownKey);
        set
        {
            Values.Set(KnownKey, value);
            if (value.Length > 0)
                Values.Set(LastKey, value);
        }
    }

    public static string Last => Values.GetText(LastKey);
}
