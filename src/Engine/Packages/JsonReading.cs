/*
 * Reads JSON members without making callers check for them first. Get answers with an undefined
 * element where there is nothing to find, so calls can be chained through missing objects, and the
 * typed readers turn that into their default. Whole, and Index through it, is stricter: a number
 * that is there but is no usable count throws a PackageException.
 */
using System.Text.Json;

namespace Engine;

/// <summary>Reads members that may be missing or of the wrong kind.</summary>
static class JsonReading
{
    /// <summary>
    /// TryGetProperty throws on anything but an object, so the kind is checked first.
    /// </summary>
    public static JsonElement Get(this JsonElement from, string name) =>
        from.ValueKind == JsonValueKind.Object && from.TryGetProperty(name, out var found) ? found : default;

    public static bool Has(this JsonElement from, string name) =>
        from.Get(name).ValueKind is not (JsonValueKind.Undefined or JsonValueKind.Null);

    /// <summary>
    /// A number in quotes counts as absent, and so does one too large for a double.
    /// </summary>
    public static double Number(this JsonElement from, string name, double absent = 0) =>
        from.Get(name) is { ValueKind: JsonValueKind.Number } found && found.TryGetDouble(out var value) && double.IsFinite(value)
            ? value
            : absent;

    public static float Float(this JsonElement from, string name, float absent = 0) => (float)from.Number(name, absent);

    /// <summary>Counts, places and sizes; −1 where there is none.</summary>
    public static long Whole(this JsonElement from, string name, long absent = -1)
    {
        var value = from.Number(name, absent);
        // Comes before the range check, so that a default of −1 is not refused. A −1 written in
        // the file therefore reads as absent too.
        if (value == absent)
            return absent;
        // 3.0 passes as 3, while 2.5 throws. The upper bound keeps the cast below within range.
        if (value < 0 || value > long.MaxValue / 2 || value != Math.Floor(value))
            throw new PackageException($"The package is damaged: \"{name}\" is {value}.");
        return (long)value;
    }

    /// <summary>
    /// Cut off at the largest int instead of wrapping: 4294967296 would otherwise become 0, a valid
    /// index.
    /// </summary>
    public static int Index(this JsonElement from, string name) => (int)Math.Min(int.MaxValue, from.Whole(name));

    public static string Text(this JsonElement from, string name, string absent = "") =>
        from.Get(name) is { ValueKind: JsonValueKind.String } found ? found.GetString()! : absent;

    public static bool Flag(this JsonElement from, string name) => from.Get(name).ValueKind == JsonValueKind.True;

    public static JsonElement[] Items(this JsonElement list) => list.ValueKind == JsonValueKind.Array ? [.. list.EnumerateArray()] : [];

    /// <summary>Exactly as many numbers as are asked for, or nothing.</summary>
    public static float[]? Floats(this JsonElement from, string name, int count) =>
        from.Get(name) is { ValueKind: JsonValueKind.Array } list && list.GetArrayLength() == count ? Floats(list) : null;

    /// <summary>
    /// One unusable item makes the whole list null, so callers never see half of it. An empty list
    /// gives an empty array.
    /// </summary>
    public static float[]? Floats(this JsonElement list)
    {
        if (list.ValueKind != JsonValueKind.Array)
            return null;
        var values = new float[list.GetArrayLength()];
        var at = 0;
        foreach (var item in list.EnumerateArray())
        {
            if (item.ValueKind != JsonValueKind.Number || !item.TryGetSingle(out var value) || !float.IsFinite(value))
                return null;
            values[at++] = value;
        }
        return values;
    }
}
