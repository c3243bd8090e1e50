using LocalServer.Http;
using LocalServer.Storage;
using Newtonsoft.Json.Linq;

namespace LocalServer.Common;

/// <summary>What somebody did in the program, as one report of the program tells it.</summary>
class LogEntry : IRecord
{
    public int Id { get; set; }
    public string Subject { get; set; } = "";
    public string? SentBy { get; set; }

    /// <summary>A list, as it was sent.</summary>
    public JRaw? Entries { get; set; }

    object IRecord.Key => Id;
    object? IRecord.Owner => SentBy;

    public static object Keep(Call call, string subject, JRaw entries)
    {
        if (entries.Value is not string list || !list.StartsWith('['))
            throw Failure.BadRequest("A list of entries belongs here.");
        call.Store.Put(
            new LogEntry
            {
                Id = call.Store.NextId<LogEntry>(),
                Subject = subject,
                SentBy = call.CallerId,
                Entries = entries,
            }
        );
        return "True";
    }
}
