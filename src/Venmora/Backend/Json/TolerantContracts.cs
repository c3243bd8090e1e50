using System.Collections;
using System.Globalization;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Venmora.Backend;

/// <summary>
/// Lets members read numbers and yes/no values that a backend sends as text, with either decimal mark, and dates in other forms. A record
/// that is missing in a list costs its row and not the list, and a name stays on its line.
/// </summary>
sealed class TolerantContracts : DefaultContractResolver
{
    static readonly TolerantConverter converter = new();
    static readonly DateConverter dates = new();

    protected override JsonConverter? ResolveContractConverter(Type type) =>
        converter.CanConvert(type) ? converter
        : dates.CanConvert(type) ? dates
        : base.ResolveContractConverter(type);

    protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization serialization)
    {
        var property = base.CreateProperty(member, serialization);
        if (property.PropertyType != typeof(string) || property.ValueProvider is not { } values)
            return property;
        var isName =
            member.Name.EndsWith("Name", StringComparison.Ordinal)
            || member.Name is "Name_EN"
            || member.Name.EndsWith("Title", StringComparison.OrdinalIgnoreCase);
        var isMarked = (isName || member.Name is "Description" or "ShortDescription" or "Class") && IsOfMaker(member.DeclaringType!);
        if (isName || isMarked)
            property.ValueProvider = new TextProvider(values, isName, isMarked);
        return property;
    }

    /// <summary>What the maker tells of his products is written for web pages. People's own texts mean what they say.</summary>
    internal static bool IsOfMaker(Type type) =>
        type.Namespace == typeof(Catalogue.Product).Namespace
        || type.Namespace == typeof(Sales.Product).Namespace
        || type == typeof(Node)
        || type == typeof(NodeObject);

    sealed class TextProvider(IValueProvider inner, bool isName, bool isMarked) : IValueProvider
    {
        public object? GetValue(object target) => inner.GetValue(target);

        public void SetValue(object target, object? value)
        {
            if (isMarked && value is string marked)
                value = MarkedText.Plain(marked);
            inner.SetValue(target, isName && value is string name ? OnOneLine(name) : value);
        }

        /// <summary>
        /// Names that were copied out of sheets and other programs bring line breaks along, and cards and rows have one line for them.
        /// </summary>
        static string OnOneLine(string name) =>
            name.Any(char.IsControl)
                ? string.Join(
                    ' ',
                    name.Split(
                        [.. name.Where(char.IsControl).Distinct()],
                        StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries
                    )
                )
                : name;
    }

    protected override JsonArrayContract CreateArrayContract(Type type)
    {
        var contract = base.CreateArrayContract(type);
        if (contract.CollectionItemType is { IsClass: true } item && item != typeof(string))
            contract.OnDeserializedCallbacks.Add((list, _) => RemoveGaps(list));
        if (type == typeof(List<RoomWallDTO>))
            contract.OnDeserializedCallbacks.Add((walls, _) => Arrange((List<RoomWallDTO>)walls));
        if (type == typeof(List<DesignObjectDTO>))
            contract.OnDeserializedCallbacks.Add((products, _) => KeepOnce((List<DesignObjectDTO>)products));
        return contract;
    }

    /// <summary>
    /// Some servers answer in another order than that of the outline, or name a wall twice: the room would fold in on itself.
    /// </summary>
    static void Arrange(List<RoomWallDTO> walls)
    {
        var known = new HashSet<(int, int, int, int)>();
        walls.RemoveAll(wall => !known.Add((wall.DisplayOrder, wall.PositionX, wall.PositionY, wall.PositionZ)));
        // Where some have no number of their own, the list is all that tells.
        if (walls.DistinctBy(wall => wall.DisplayOrder).Count() == walls.Count)
            walls.Sort((one, other) => one.DisplayOrder.CompareTo(other.DisplayOrder));
    }

    /// <summary>Nobody sees that a product stands in its own place twice, but he would pay for both.</summary>
    static void KeepOnce(List<DesignObjectDTO> products)
    {
        var known = new HashSet<(int, string?)>();
        products.RemoveAll(product => product.Id > 0 && !known.Add((product.Id, product.ClientObjectId)));
    }

    static void RemoveGaps(object list)
    {
        if (list is not IList { IsFixedSize: false } items)
            return;
        var kept = 0;
        for (var i = 0; i < items.Count; i++)
            if (items[i] is { } item)
                items[kept++] = item;
        for (var i = items.Count - 1; i >= kept; i--)
            items.RemoveAt(i);
    }

    sealed class TolerantConverter : JsonConverter
    {
        public override bool CanWrite => false;

        public override bool CanConvert(Type type) =>
            Type.GetTypeCode(Nullable.GetUnderlyingType(type) ?? type)
                is TypeCode.Int32
                    or TypeCode.Int64
                    or TypeCode.Single
                    or TypeCode.Double
                    or TypeCode.Decimal
                    or TypeCode.Boolean
                    or TypeCode.String
            && !(Nullable.GetUnderlyingType(type) ?? type).IsEnum;

        public override object? ReadJson(JsonReader reader, Type type, object? existing, JsonSerializer serializer)
        {
            var target = Nullable.GetUnderlyingType(type);
            var value = reader.Value;
            if (reader.TokenType is JsonToken.StartObject or JsonToken.StartArray)
                throw new UnfitValueException(reader.Path, type, null);
            if (type == typeof(string))
                return value is null ? null
                    : value is bool flag
                        ? flag ? JsonConvert.True
                            : JsonConvert.False
                    : Convert.ToString(value, CultureInfo.InvariantCulture);
            if (value is null || value is string text && string.IsNullOrWhiteSpace(text))
                return target is null ? existing ?? Activator.CreateInstance(type) : null;
            target ??= type;
            try
            {
                return target == typeof(bool) ? ToBool(value) : ToNumber(value, target);
            }
            catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException)
            {
                throw new UnfitValueException(reader.Path, target, e);
            }
        }

        public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();

        static object ToBool(object value) =>
            value switch
            {
                bool flag => flag,
                string text when bool.TryParse(text, out var flag) => flag,
                string text => Numbers.TryRead(text, out decimal number) ? number != 0 : throw new FormatException(),
                _ => Convert.ToBoolean(value, CultureInfo.InvariantCulture),
            };

        static object ToNumber(object value, Type target)
        {
            if (value is string text)
                value = Numbers.TryRead(text, out decimal number) ? number : throw new FormatException();
            if (target == typeof(int) && value is decimal fraction)
                value = decimal.Truncate(fraction);
            return Convert.ChangeType(value, target, CultureInfo.InvariantCulture);
        }
    }
}
