using System.Collections.Concurrent;
using System.Text.Json;

namespace Engine;

/// <summary>
/// The components that packages may name. Packages are data: they set values of types listed here and nothing else. Unknown types and
/// fields are skipped and logged once.
/// </summary>
public sealed class ComponentTypes
{
    const int MostReports = 200,
        LongestReport = 1000;

    readonly Dictionary<string, Entry> entries = [];
    readonly ConcurrentDictionary<string, bool> reported = new();

    sealed record Entry(Func<Component> Make, Dictionary<string, Action<Component, float[]>> Special);

    /// <summary>The engine's own components are listed from the start.</summary>
    public ComponentTypes()
    {
        Add<BoxCollider>();
        Add<Lamp>();
        Add<Body>("RigidBody", ("constraints", (body, values) => body.Freeze = (Freeze)(int)values[0] & Freeze.All));
        // The height of a line is a fifth more than that of its letters.
        Add<WorldText>(null, ("height", (text, values) => text.FontSize = values[0] / 1.2f * 100));
        Add<ShadowProjector>(
            null,
            ("size", (shadow, values) => (shadow.Size, shadow.AspectRatio) = (values[^1], values[0] / Math.Max(values[^1], 1e-4f)))
        );
    }

    /// <param name="name">As packages write it; the type's own name if left out.</param>
    /// <param name="special">Fields of the file that are no fields of the component, with what they do to it.</param>
    public ComponentTypes Add<T>(string? name = null, params ReadOnlySpan<(string Field, Action<T, float[]> Set)> special)
        where T : Component, new()
    {
        var setters = new Dictionary<string, Action<Component, float[]>>(StringComparer.OrdinalIgnoreCase);
        foreach (var (field, set) in special)
            setters[field] = (component, values) => set((T)component, values);
        entries[name ?? typeof(T).Name] = new Entry(() => new T(), setters);
        return this;
    }

    /// <summary>
    /// Makes a component. Its fields may name other objects, so <paramref name="later"/> sets them when the tree is whole.
    /// </summary>
    internal Component? Make(JsonElement source, List<Action<ReferenceTargets>> later)
    {
        var type = source.Text("type");
        if (!entries.TryGetValue(type, out var entry))
        {
            ReportOnce($"Packages name the component \"{type}\", which is not known.");
            return null;
        }
        var component = entry.Make();
        List<string>? unknown = null;
        foreach (var field in source.EnumerateObject())
        {
            if (field.NameEquals("type"))
                continue;
            if (entry.Special.TryGetValue(field.Name, out var set))
            {
                var values = field.Value.ValueKind == JsonValueKind.Number ? [field.Value.GetSingle()] : field.Value.Floats();
                if (values is { Length: > 0 })
                    set(component, values);
                continue;
            }
            if (ComponentField.Find(component.GetType(), field.Name) is not { } known)
            {
                (unknown ??= []).Add(field.Name);
                continue;
            }
            later.Add(targets =>
            {
                if (known.Read(field.Value, targets) is { } value)
                    known.Set(component, value);
                else
                    ReportOnce($"Packages give \"{field.Name}\" of {type} a value that does not fit.");
            });
        }
        if (unknown is not null)
            ReportOnce($"Packages set what {type} does not have: {string.Join(", ", unknown)}");
        return component;
    }

    // No warning: a package may be made for more than this program does.
    void ReportOnce(string message)
    {
        if (reported.Count < MostReports && message.Length < LongestReport && reported.TryAdd(message, true))
            Log.Info(message);
    }
}
