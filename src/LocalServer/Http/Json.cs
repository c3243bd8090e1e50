using Newtonsoft.Json;

namespace LocalServer.Http;

static class Json
{
    /// Absent and zero mean the same to the program; a missing text or list is left out.
    static readonly JsonSerializer Serializer = JsonSerializer.Create(new JsonSerializerSettings
    {
        NullValueHandling = NullValueHandling.Ignore,
        DateParseHandling = DateParseHandling.None,
    });

    public static T Read<T>(string text)
    {
        using var reader = new JsonTextReader(new StringReader(text));
        return Serializer.Deserialize<T>(reader) ?? throw new JsonSerializationException("The text holds nothing.");
    }

    public static string Write(object value)
    {
        using var writer = new StringWriter();
        Serializer.Serialize(writer, value);
        return writer.ToString();
    }
}
