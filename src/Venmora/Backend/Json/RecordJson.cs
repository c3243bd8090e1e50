using System.Globalization;
using System.Text;
using Newtonsoft.Json;

namespace Venmora.Backend;

/// <summary>The two forms in which records are written, and the one way in which they are read.</summary>
public static class RecordJson
{
    // Half a character that somebody typed costs nobody his file.
    static readonly UTF8Encoding utf8 = new(encoderShouldEmitUTF8Identifier: false);

    static readonly JsonSerializer compact = JsonSerializer.Create(
        new JsonSerializerSettings
        {
            NullValueHandling = NullValueHandling.Ignore,
            DefaultValueHandling = DefaultValueHandling.Ignore,
            ReferenceLoopHandling = ReferenceLoopHandling.Ignore,
            // Placed objects of one product are equal records; only the very same record makes a loop.
            EqualityComparer = ReferenceEqualityComparer.Instance,
        }
    );

    static readonly JsonSerializer plain = JsonSerializer.Create(
        new JsonSerializerSettings { EqualityComparer = ReferenceEqualityComparer.Instance }
    );

    static readonly JsonSerializerSettings tolerance = new()
    {
        // Texts that look like dates must come back as they were.
        DateParseHandling = DateParseHandling.None,
        FloatParseHandling = FloatParseHandling.Decimal,
        NullValueHandling = NullValueHandling.Ignore,
        ContractResolver = new TolerantContracts(),
    };

    static readonly JsonSerializer tolerant = JsonSerializer.Create(tolerance);

    /// <summary>Leaves out null members, members that hold their type's default value, and loops.</summary>
    public static string WriteCompact(object record) => Write(compact, record);

    /// <summary>Writes every member.</summary>
    public static string WritePlain(object record) => Write(plain, record);

    /// <summary>The same in a file, which stays open.</summary>
    public static void WritePlain(object record, Stream file)
    {
        using var writer = new JsonTextWriter(new StreamWriter(file, utf8, leaveOpen: true));
        plain.Serialize(writer, record);
    }

    /// <summary>Absent members keep the constructor's values; null when the text holds no record.</summary>
    public static T? Read<T>(string text) => Read<T>(new StringReader(text));

    /// <summary>The same for a text that need not be in memory as a whole.</summary>
    public static T? Read<T>(TextReader text)
    {
        using var reader = new Reader(text);
        return tolerant.Deserialize<T>(reader);
    }

    /// <summary>Reads what somebody else has written. One record that cannot be read does not cost the others.</summary>
    public static T? ReadAnswer<T>(string text)
    {
        using var reader = new Reader(new StringReader(text));
        return ReadAnswer<T>(reader);
    }

    static T? ReadAnswer<T>(Reader reader)
    {
        var (serializer, gaps) = (JsonSerializer.Create(tolerance), new AnswerGaps());
        serializer.Error += gaps.Forgive;
        var answer = serializer.Deserialize<T>(reader);
        gaps.Check(answer);
        return answer;
    }

    /// <summary>Reads one member of an answer and passes over the others; null when it is not there.</summary>
    public static T? ReadMember<T>(string text, string name)
    {
        using var reader = new Reader(new StringReader(text)) { DateParseHandling = DateParseHandling.None };
        if (!reader.Read())
            throw new JsonReaderException("There is no text to read.");
        if (reader.TokenType != JsonToken.StartObject)
            return default;
        while (reader.Read() && reader.TokenType == JsonToken.PropertyName)
        {
            var found = name.Equals((string?)reader.Value, StringComparison.OrdinalIgnoreCase);
            reader.Read();
            if (found)
                return ReadAnswer<T>(reader);
            reader.Skip();
        }
        return default;
    }

    static string Write(JsonSerializer serializer, object record)
    {
        var text = new StringWriter(CultureInfo.InvariantCulture);
        using (var writer = new JsonTextWriter(text))
            serializer.Serialize(writer, record);
        return text.ToString();
    }

    /// <summary>A record takes far more memory than the two characters that make one.</summary>
    sealed class Reader(TextReader text) : JsonTextReader(text)
    {
        const int MostRecords = 500_000;

        int records;

        public override bool Read()
        {
            var (more, isMember) = (true, CurrentState == State.Property);
            try
            {
                more = base.Read();
            }
            // Only the number is too large for any member; the reader stands behind it.
            catch (JsonReaderException) when (isMember && CurrentState == State.PostValue)
            {
                SetToken(JsonToken.String, "∞", updateIndex: false);
            }
            if (TokenType is JsonToken.StartObject or JsonToken.StartArray && ++records > MostRecords)
                throw new JsonReaderException("There are too many records.", Path, LineNumber, LinePosition, null);
            return more;
        }
    }
}
