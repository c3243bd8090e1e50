/*
 * Gives a copied component its own references after a memberwise clone has left it sharing them
 * with the original. Redirect goes through the fields that FieldsToMind picked for the component's
 * type, a choice made by reflection and cached per type. Mine then decides what each value
 * becomes, with the copies table leading from originals to their twins. Whatever has no twin and
 * is no delegate, array or List stays shared.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Keeps a delegate when its component is copied: for fixed rules, not for handlers.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class CopiedAttribute : Attribute;

/// <summary>
/// Makes the fields of a copied component its own: lists are copied, references into the copied tree follow it, handlers are dropped.
/// </summary>
static class FieldCopier
{
    static readonly ConcurrentDictionary<Type, FieldInfo[]> fields = new();

    public static void Redirect(Component copy, Dictionary<object, object> copies)
    {
        foreach (var field in fields.GetOrAdd(copy.GetType(), FieldsToMind))
        {
            var value = field.GetValue(copy);
            if (value is null)
                continue;
            var mine = Mine(value, copies);
            if (!ReferenceEquals(mine, value))
                field.SetValue(copy, mine);
        }
    }

    static object? Mine(object value, Dictionary<object, object> copies)
    {
        // Asked first, so a reference to something that was copied along leads to its twin
        // whatever its type.
        if (copies.TryGetValue(value, out var twin))
            return twin;
        switch (value)
        {
            case Delegate:
                // Null differs from the old value, so Redirect clears the field and the copy does
                // not call the original's handlers.
                return null;
            case Array array:
                var own = (Array)array.Clone();
                // Elements are followed one level deep and in one-dimensional arrays; a list
                // inside an array stays shared, and arrays of more dimensions are cloned with
                // their elements as they are.
                if (!array.GetType().GetElementType()!.IsValueType && array.Rank == 1)
                    for (var i = 0; i < own.Length; i++)
                        if (own.GetValue(i) is { } item && copies.TryGetValue(item, out var other))
                            own.SetValue(other, i);
                return own;
            case IList list when value.GetType().IsGenericType && value.GetType().GetGenericTypeDefinition() == typeof(List<>):
                var copy = (IList)Activator.CreateInstance(value.GetType())!;
                foreach (var item in list)
                    copy.Add(item is not null && copies.TryGetValue(item, out var other) ? other : item);
                return copy;
            default:
                return value;
        }
    }

    static FieldInfo[] FieldsToMind(Type type)
    {
        var found = new List<FieldInfo>();
        // Reflection leaves out private fields of base classes, so each level is asked for its
        // own. Stopping at Component leaves its owner and routines to Component.Clone.
        for (var t = type; t is not null && t != typeof(Component); t = t.BaseType)
            foreach (
                var field in t.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            )
                if (MayPointInside(field.FieldType) && !IsCopied(t, field))
                    found.Add(field);
        return [.. found];
    }

    /// <summary>
    /// Goes by the declared type: a field declared as a Dictionary is left out and stays shared,
    /// while one declared as object or an interface is judged by its value in Mine.
    /// </summary>
    static bool MayPointInside(Type type) =>
        !type.IsValueType
        && type != typeof(string)
        && (
            type.IsInterface
            || type == typeof(object)
            || type.IsArray
            || typeof(Delegate).IsAssignableFrom(type)
            || type == typeof(SceneObject)
            || typeof(Component).IsAssignableFrom(type)
            || type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>)
        );

    /// <summary>
    /// An attribute on an auto-property is not on its backing field, whose name holds the
    /// property's name between angle brackets; that name is cut out to look the property up. A
    /// marked field is skipped whole, so a marked list stays shared too.
    /// </summary>
    static bool IsCopied(Type type, FieldInfo field) =>
        field.IsDefined(typeof(CopiedAttribute))
        || field.Name.StartsWith('<')
            && type.GetProperty(
                    field.Name[1..field.Name.IndexOf('>')],
                    BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic
                )
                ?.IsDefined(typeof(CopiedAttribute)) == true;
}
