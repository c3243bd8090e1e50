using LocalServer.Storage;

namespace LocalServer.Outbox;

public enum MessageKind
{
    Mail,
    Sms,
}

/// <summary>What the system would have sent to somebody.</summary>
public sealed class Message : IRecord
{
    public int Id { get; set; }
    public MessageKind Kind { get; set; }
    public DateTime Received { get; set; }
    public string From { get; set; } = "";
    public string To { get; set; } = "";
    public string Subject { get; set; } = "";
    public string Text { get; set; } = "";

    /// <summary>The whole mail as it arrived; none for an SMS.</summary>
    public string? File { get; set; }

    object IRecord.Key => Id;
    object? IRecord.Owner => null;
}
