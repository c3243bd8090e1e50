namespace Engine;

public sealed record PushMessage(string Title, string Text);

/// <summary>Messages that a push service sends to this device.</summary>
public interface IPushMessages
{
    /// <summary>The user has opened a message.</summary>
    event Action<PushMessage>? Opened;

    /// <summary>Signs the device on with the program's id at the service.</summary>
    void Start(string applicationId);
}

/// <summary>Messages come from inside the program, and a panel of it shows them.</summary>
public sealed class PanelPushMessages : IPushMessages
{
    public event Action<PushMessage>? Opened;

    /// <summary>Tells the panel that there is a message to show.</summary>
    public event Action<PushMessage>? Arrived;

    public string ApplicationId { get; private set; } = "";

    public void Start(string applicationId) => ApplicationId = applicationId;

    /// <summary>Without having been started, the device gets no messages.</summary>
    public void Deliver(PushMessage message)
    {
        if (ApplicationId.Length > 0)
            Arrived?.Invoke(message);
    }

    public void Open(PushMessage message) => Opened?.Invoke(message);
}
