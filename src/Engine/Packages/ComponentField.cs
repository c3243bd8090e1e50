/*
 * Turns JSON values from a package into typed .NET values and writes them to members of components
 * by reflection. ComponentTypes.Make calls Find while it reads a component, then Read and Set
 * later, when references to other objects can be resolved. Read picks a conversion from the kind
 * of JSON value and the member's type, and calls itself through List and Record for nested values.
 * Null means "does not fit" all the way up, so the caller leaves the member as it was.
 */
using System.Collections.Concurrent;
using System.Numerics;
using System.Reflection;
using System.Text.Json;

namespace Engine;

/// <summary>A public field or property of a component, or of a record in one, as packages set it.</summary>
sealed class ComponentField(MemberInfo member)
{
    /// <summary>
    /// Reflection over a type is done once and kept. Two threads may both run FieldsOf for a new
    /// type, which does no harm: one result is kept, and the tables are only read afterwards.
    /// </summary>
    static readonly ConcurrentDictionary<
        Type,
        (Dictionary<string, ComponentField> Exact, Dictionary<string, ComponentField> AnyCase)
    > known = new();

    public Type Type { get; } = member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;

    // Points lie in the file's right-handed space; sizes are the same in both.
    readonly bool isPoint = member.Name.Equals("centre", StringComparison.OrdinalIgnoreCase);

    /// <summary>The exact name comes first, then one that differs in case alone.</summary>
    public static ComponentField? Find(Type type, string name)
    {
        var (exact, anyCase) = known.GetOrAdd(type, FieldsOf);
        return exact.GetValueOrDefault(name) ?? anyCase.GetValueOrDefault(name);
    }

    /// <summary>
    /// Where names differ in case alone, the case-blind table keeps the first that reflection
    /// returns, while the exact table still tells them apart.
    /// </summary>
    static (Dictionary<string, ComponentField>, Dictionary<string, ComponentField>) FieldsOf(Type type)
    {
        var exact = new Dictionary<string, ComponentField>();
        var anyCase = new Dictionary<string, ComponentField>(StringComparer.OrdinalIgnoreCase);
        foreach (var member in type.GetMembers(BindingFlags.Instance | BindingFlags.Public))
        {
            // Readonly fields and properties without a public setter are left out, so Find treats
            // them like unknown names.
            if (member is not (FieldInfo { IsInitOnly: false } or PropertyInfo { SetMethod.IsPublic: true }))
                continue;
            var field = new ComponentField(member);
            exact.TryAdd(member.Name, field);
            anyCase.TryAdd(member.Name, field);
        }
        return (exact, anyCase);
    }

    /// <summary>
    /// The value has to come from Read of this same field, as reflection throws when the types do
    /// not match.
    /// </summary>
    public void Set(object owner, object value)
    {
        if (member is FieldInfo field)
            field.SetValue(owner, value);
        else
            ((PropertyInfo)member).SetValue(owner, value);
    }

    /// <summary>Nothing when the value does not fit.</summary>
    public object? Read(JsonElement value, ReferenceTargets? targets) => Read(value, Nullable.GetUnderlyingType(Type) ?? Type, targets);

    /// <summary>
    /// The type is passed along because items of a list have another one than the member. JSON null
    /// reaches the default case, so a package cannot clear a member with it.
    /// </summary>
    object? Read(JsonElement value, Type type, ReferenceTargets? targets)
    {
        switch (value.ValueKind)
        {
            case JsonValueKind.String when type == typeof(string):
                return value.GetString();
            case JsonValueKind.True or JsonValueKind.False when type == typeof(bool):
                return value.GetBoolean();
            case JsonValueKind.Number when type.IsEnum:
                // A number with a fraction, such as 2.5, or one beyond the range of int does not
                // fit.
                return value.TryGetInt32(out var choice) ? Enum.ToObject(type, choice) : null;
            case JsonValueKind.Number when type == typeof(int):
                return value.TryGetInt32(out var whole) ? whole : null;
            case JsonValueKind.Number when type == typeof(long):
                return value.TryGetInt64(out var large) ? large : null;
            case JsonValueKind.Number when type == typeof(float):
                // A number too large for a float, such as 1e39, may parse as infinity, hence the
                // second test.
                return value.TryGetSingle(out var number) && float.IsFinite(number) ? number : null;
            case JsonValueKind.Number when type == typeof(double):
                return value.TryGetDouble(out var precise) && double.IsFinite(precise) ? precise : null;
            case JsonValueKind.Number when type == typeof(decimal):
                return value.TryGetDecimal(out var exact) ? exact : null;
            case JsonValueKind.Array when type == typeof(Vector3):
                // With [1, 2, 3] a member named "centre" gets (-1, 2, 3), another one (1, 2, 3).
                // Any other count of numbers does not fit.
                return value.Floats() is [var x, var y, var z] ? new Vector3(isPoint ? -x : x, y, z) : null;
            case JsonValueKind.Array when type == typeof(Vector2):
                return value.Floats() is [var u, var v] ? new Vector2(u, v) : null;
            case JsonValueKind.Array when type == typeof(Colour):
                // Alpha is 1 when left out: [1, 0, 0] is opaque red. Numbers after the fourth are
                // ignored.
                return value.Floats() is [var r, var g, var b, .. var a] ? new Colour(r, g, b, a.Length > 0 ? a[0] : 1) : null;
            case JsonValueKind.Array when type.IsArray:
                return List(value, type.GetElementType()!, targets);
            case JsonValueKind.Array when type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>):
                // Typed as Array, the items reach the list's constructor as one argument; as
                // object[] they would be spread over its parameters.
                return List(value, type.GetGenericArguments()[0], targets) is { } items ? Activator.CreateInstance(type, items) : null;
            case JsonValueKind.Object when type == typeof(SceneObject) || typeof(Component).IsAssignableFrom(type):
                return targets?.Find(value.Text("node"), type);
            case JsonValueKind.Object when type == typeof(Material):
                return targets?.Material(value.Text("material"));
            case JsonValueKind.Object when type == typeof(Texture):
                return targets?.Material(value.Text("picture"))?.Picture;
            // Only records that were written for such a component: a package must not choose what else is made.
            case JsonValueKind.Object when type.Assembly == member.Module.Assembly && type.GetConstructor([]) is { } make:
                return Record(value, make.Invoke(null));
            default:
                return null;
        }
    }

    /// <summary>Records hold values only, as copies of a component share them.</summary>
    static object? Record(JsonElement value, object record)
    {
        foreach (var item in value.EnumerateObject())
        {
            // Unknown names are skipped without a report, but a known one with a bad value rejects
            // the whole record.
            if (Find(record.GetType(), item.Name) is not { } field)
                continue;
            // Without targets a reference reads as null, so a record that names an object,
            // material or picture is rejected too.
            if (field.Read(item.Value, null) is not { } read)
                return null;
            field.Set(record, read);
        }
        return record;
    }

    /// <summary>
    /// One item that does not fit rejects the whole list, so positions never shift. An empty JSON
    /// array gives an empty array, not null.
    /// </summary>
    Array? List(JsonElement value, Type type, ReferenceTargets? targets)
    {
        var items = Array.CreateInstance(type, value.GetArrayLength());
        var at = 0;
        foreach (var item in value.EnumerateArray())
        {
            if (Read(item, type, targets) is not { } read)
                return null;
            items.SetValue(read, at++);
        }
        return items;
    }
}
