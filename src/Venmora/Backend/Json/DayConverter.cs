using System.Globalization;
using Newtonsoft.Json;

namespace Venmora.Backend;

/// <summary>Reads a date that stands for a day: it is the day that was written, wherever it is read.</summary>
sealed class DayConverter : JsonConverter
{
    public override bool CanWrite => false;
    public override bool CanConvert(Type type) => (Nullable.GetUnderlyingType(type) ?? type) == typeof(DateTime);

    public override object? ReadJson(JsonReader reader, Type type, object? existing, JsonSerializer serializer)
    {
        if (reader.Value is not string { Length: > 0 } text) return existing;
        return DateTimeOffset.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var written) ? written.Date
            : throw new JsonSerializationException($"What stands at {reader.Path} is no date.", reader.Path, 0, 0, null);
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();
}
