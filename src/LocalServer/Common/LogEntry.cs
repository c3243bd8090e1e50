using LocalServer.Http;
using LocalServer.Storage;
using Newtonsoft.Json.Linq;

namespace LocalServer.Common;

/// <summary>What somebody did in the program, as the program reports it.</summary>
class LogEntry : IRecord
{
    public int Id { get; set; }
    public string Subject { get; set; } = "";
    public string? SentBy { get; set; }
    public JToken? Entry { get; set; }

    object IRecord.Key => Id;
    object? IRecord.Owner => SentBy;

    public static object Keep(Call call, string subject, JArray entries)
    {
        foreach (var entry in entries)
            call.Store.Put(new LogEntry { Id = call.Store.NextId<LogEntry>(), Subject = subject, SentBy = call.CallerId, Entry = entry });
        return "True";
    }
}
