using Newtonsoft.Json;

namespace Venmora.Backend;

/// <summary>Reads a date that stands for a day: it is the day that was written, wherever it is read.</summary>
sealed class DayConverter : JsonConverter
{
    public override bool CanWrite => false;

    public override bool CanConvert(Type type) => (Nullable.GetUnderlyingType(type) ?? type) == typeof(DateTime);

    public override object? ReadJson(JsonReader reader, Type type, object? existing, JsonSerializer serializer)
    {
        if (reader.TokenType is JsonToken.StartObject or JsonToken.StartArray)
            reader.Skip();
        return WrittenDate.Day(reader.Value) ?? existing;
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();
}
