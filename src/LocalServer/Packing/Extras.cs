using System.Numerics;
using System.Text.Json.Nodes;

namespace LocalServer.Packing;

/// <summary>What a node says beyond glTF: its tag, layer and components. FORMAT.md has the whole list.</summary>
sealed class Extras
{
    readonly JsonArray components = [];

    public string? Tag { get; init; }
    public int Layer { get; init; }
    public float Scale { get; init; } = 1;
    public bool Hidden { get; init; }

    /// <summary>Adds a component; fields without a value are left out.</summary>
    public Extras Add(string type, params ReadOnlySpan<(string Name, JsonNode? Value)> fields)
    {
        var component = new JsonObject { ["type"] = type };
        foreach (var (name, value) in fields)
            if (value is not null)
                component[name] = value;
        components.Add(component);
        return this;
    }

    public JsonObject ToJson()
    {
        var json = new JsonObject();
        if (Tag is not null)
            json["tag"] = Tag;
        if (Layer != 0)
            json["layer"] = Layer;
        if (Scale != 1)
            json["scale"] = Scale;
        if (Hidden)
            json["hidden"] = true;
        if (components.Count > 0)
            json["components"] = components;
        return json;
    }

    public static JsonNode Vector(Vector3 v) => new JsonArray(Round(v.X), Round(v.Y), Round(v.Z));

    public static JsonNode Node(string name) => new JsonObject { ["node"] = name };

    /// <summary>A material of the file.</summary>
    public static JsonNode Material(string name) => new JsonObject { ["material"] = name };

    /// <summary>The colour picture of a material of the file.</summary>
    public static JsonNode Picture(string name) => new JsonObject { ["picture"] = name };

    /// <param name="hex">Like "#9fb29a".</param>
    public static JsonNode Colour(string hex) =>
        new JsonArray([.. Convert.FromHexString(hex.AsSpan(1)).Select(part => JsonValue.Create(Math.Round(part / 255m, 3)))]);

    public static JsonNode Texts(IEnumerable<string> texts) => new JsonArray([.. texts.Select(t => JsonValue.Create(t))]);

    // Tenths of a millimetre; as decimals, so that 0.1 is not written as 0.10000000149.
    static JsonNode Round(float value) => JsonValue.Create((decimal)Math.Round(value, 4));
}
