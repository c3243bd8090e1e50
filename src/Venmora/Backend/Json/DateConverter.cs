using Newtonsoft.Json;

namespace Venmora.Backend;

/// <summary>Reads a moment in any form that says which one it is. Any other costs the date and not its record.</summary>
sealed class DateConverter : JsonConverter
{
    public override bool CanWrite => false;

    public override bool CanConvert(Type type) => (Nullable.GetUnderlyingType(type) ?? type) == typeof(DateTime);

    public override object? ReadJson(JsonReader reader, Type type, object? existing, JsonSerializer serializer)
    {
        if (reader.TokenType is JsonToken.StartObject or JsonToken.StartArray)
            reader.Skip();
        return WrittenDate.Moment(reader.Value) ?? existing;
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();
}
