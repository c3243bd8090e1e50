using System.Collections;
using Engine;

namespace Venmora.SignInKit;

/// <summary>Short messages at the window's lower edge, the newest on top. They go together, some seconds after the last one.</summary>
public sealed class StatusMessage : Component
{
    const double News = 3,
        Warning = 6;

    static StatusMessage? _instance;

    SceneObject? shown;
    Routine? clearing;

    /// <summary>A line for each message.</summary>
    public static string statusMessage { get; private set; } = "";

    public static StatusMessage Instance
    {
        get
        {
            if (_instance.OrNone() is { } there)
                return there;
            var all = World.Current.All<StatusMessage>().ToList();
            foreach (var other in all.Skip(1))
                other.Enabled = false;
            return _instance = all.FirstOrDefault()
                ?? World.Current.Add(new SceneObject("StatusMessage", new StatusMessage())).Need<StatusMessage>();
        }
    }

    public static string Message
    {
        get => statusMessage;
        set => Instance.Say(value, error: false);
    }

    /// <summary>Says what went wrong, and leaves more time to read it.</summary>
    public static void Warn(string text) => Instance.Say(text, error: true);

    protected override void OnCreated()
    {
        if (Object.World!.KeepOnly(this, ref _instance))
            statusMessage = "";
    }

    void Say(string text, bool error)
    {
        statusMessage = $"{text}\n{statusMessage}";
        var seconds = error ? Warning : News;
        shown = Object.World!.Interface.Toast(statusMessage.TrimEnd('\n'), error ? "warning" : "check", error, seconds: seconds);
        clearing?.Stop();
        clearing = Run(ClearAfter(seconds));
    }

    IEnumerator ClearAfter(double seconds)
    {
        yield return Wait.Seconds(seconds);
        Clear();
    }

    public static void ClearStatusMessage()
    {
        Instance.clearing?.Stop();
        Instance.Clear();
    }

    void Clear()
    {
        statusMessage = "";
        shown?.Destroy();
    }
}
