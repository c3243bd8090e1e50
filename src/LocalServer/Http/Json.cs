using Newtonsoft.Json;

namespace LocalServer.Http;

static class Json
{
    /// <summary>Absent and zero mean the same to the program; a missing text or list is left out.</summary>
    static readonly JsonSerializer serializer = JsonSerializer.Create(
        new JsonSerializerSettings { NullValueHandling = NullValueHandling.Ignore, DateParseHandling = DateParseHandling.None }
    );

    public static T Read<T>(string text) => Read<T>(new StringReader(text));

    public static T Read<T>(byte[] text) => Read<T>(new StreamReader(new MemoryStream(text)));

    static T Read<T>(TextReader text)
    {
        using var reader = new Reader(text);
        return serializer.Deserialize<T>(reader) ?? throw new JsonSerializationException("The text holds nothing.");
    }

    public static string Write(object value)
    {
        using var writer = new StringWriter();
        serializer.Serialize(writer, value);
        return writer.ToString();
    }

    public static byte[] WriteBytes(object value)
    {
        var bytes = new MemoryStream();
        using (var writer = new StreamWriter(bytes))
            serializer.Serialize(writer, value);
        return bytes.ToArray();
    }

    /// <summary>Lists hold records, never nothing, and not so many that a small text takes all memory.</summary>
    sealed class Reader(TextReader text) : JsonTextReader(text)
    {
        const int MostRecords = 500_000;

        int records;

        public override bool Read()
        {
            var more = base.Read();
            if (TokenType == JsonToken.Null && Path.EndsWith(']'))
                throw new JsonReaderException("A list has a gap.", Path, 0, 0, null);
            if (TokenType is JsonToken.StartObject or JsonToken.StartArray && ++records > MostRecords)
                throw new JsonReaderException("There are too many records.", Path, 0, 0, null);
            return more;
        }
    }
}
