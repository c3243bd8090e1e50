using Venmora.Backend;

namespace Venmora.Products;

/// <summary>Which products and textures have been used or fetched here. Their cards say so.</summary>
static class OnThisDevice
{
    const string Mark = "cached";

    public static bool Has(string? code) => code is { Length: > 0 } && PreferenceStore.GetString(code) == Mark;

    /// <summary>Returns whether it is new.</summary>
    public static bool Note(string? code)
    {
        if (code is not { Length: > 0 } || Has(code))
            return false;
        PreferenceStore.SetString(code, Mark);
        return true;
    }
}
