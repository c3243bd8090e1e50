using System.Collections;
using Engine;

namespace Venmora.Shell;

/// <summary>
/// Lies over the workspace while something loads, and tells what went wrong. Waiting is shown only when it takes a moment; an error stays
/// until the user closes it.
/// </summary>
public sealed class LoadingAndError : Component, IUpdate
{
    const double Quick = 0.3,
        Slow = 6;

    double since,
        seenAt,
        hiddenAt = double.MinValue;
    Action? giveUp;
    long renewed = -2;
    bool isOld;

    public required SceneObject Loading { get; init; }
    public required SceneObject Error { get; init; }
    public required Text LoadingText { get; init; }
    public required Text ErrorText { get; init; }
    public required Text ErrorHeader { get; init; }

    /// <summary>Appears when the wait has become long, with a button to end it.</summary>
    public required SceneObject Patience { get; init; }

    public string LoadingMessage { get; set; } = "";
    public string ErrorMessage { get; set; } = "";

    /// <summary>The user did not want to wait for the last request any longer.</summary>
    public bool GivenUp { get; private set; }

    double Now => World.Current.Clock.RealNow;

    public void LoadingPanelActive()
    {
        // Whoever waits shows the panel again when it was closed in between: for the user it is one wait.
        if (!Loading.ShownInTree && Now - hiddenAt > 0.1)
            since = Now;
        Loading.Shown = true;
        LoadingText.Content = LoadingMessage;
        ShowAge();
    }

    public void ErrorPanelActive()
    {
        Loading.Shown = false;
        Error.Shown = true;
        ErrorText.Content = string.Join('\n', ErrorMessage.Split('\n', StringSplitOptions.TrimEntries));
        Need<Image>().Colour = Palette.Scrim;
        // Enter means the message now, not the form behind it.
        if (Object.World is { } world)
            world.Interface.Focus = null;
    }

    public void DeActiveAll()
    {
        // What stood there when the user left for another scene is over.
        if (Loading.ShownInTree && Now - seenAt < 0.5)
            hiddenAt = Now;
        Loading.Shown = Error.Shown = Object.Shown = false;
        ErrorMessage = "";
    }

    /// <summary>Says what is being waited for, unless the overlay says something already.</summary>
    /// <param name="atOnce">Nothing can be drawn while it lasts, so it cannot appear later.</param>
    public void ShowLoading(string turkish, string english, bool atOnce = false)
    {
        renewed = World.Current.Clock.Frame;
        if (Object.Shown && !(isOld && Loading.Shown))
            return;
        isOld = false;
        Object.Shown = true;
        LoadingMessage = Texts.Of(turkish, english);
        LoadingPanelActive();
        if (!atOnce)
            return;
        since = Now - 2 * Quick;
        ShowAge();
    }

    /// <summary>
    /// The message has stood there for long enough. Whoever still waits says the next one, but the panel stays: a second press would reach
    /// what lies behind it.
    /// </summary>
    public void Expire()
    {
        if (World.Current.Clock.Frame - renewed <= 1)
            isOld = true;
        else
            DeActiveAll();
    }

    public void ShowError(string turkish, string english) => ShowError(Texts.Of(turkish, english));

    public void ShowError(string message)
    {
        DeActiveAll();
        World.Current.Stay();
        Object.Shown = true;
        ErrorMessage = message;
        ErrorHeader.Content = Texts.Of("Uyarı", "Error");
        ErrorPanelActive();
    }

    /// <summary>Waits for a reply, which the user may give up when it takes long.</summary>
    public IEnumerator WaitFor(HttpRequest request, string turkish, string english) => WaitFor(request, request.Cancel, turkish, english);

    /// <summary>The same for several requests in turn, which nobody gives up half-way.</summary>
    public IEnumerator WaitFor(Routine work, string turkish, string english) => WaitFor(work, null, turkish, english);

    IEnumerator WaitFor(IWait work, Action? cancel, string turkish, string english)
    {
        GivenUp = false;
        giveUp = cancel;
        while (!work.Done)
        {
            ShowLoading(turkish, english);
            yield return null;
        }
        giveUp = null;
    }

    /// <summary>The same for something that tells itself what is being waited for.</summary>
    public IEnumerator WaitFor(Func<Action<string, string>, IEnumerator> work, Action cancel)
    {
        GivenUp = false;
        giveUp = cancel;
        yield return work(
            (turkish, english) =>
            {
                ShowLoading(turkish, english);
                LoadingText.Content = LoadingMessage = Texts.Of(turkish, english);
            }
        );
        giveUp = null;
    }

    /// <summary>What the user can do here: put an error away, or end a long wait.</summary>
    public void Close()
    {
        if (Error.Shown)
            DeActiveAll();
        else if (Patience.Shown)
        {
            GivenUp = true;
            giveUp!.Invoke();
        }
    }

    void IUpdate.Update()
    {
        if (Loading.Shown)
            ShowAge();
    }

    void ShowAge()
    {
        seenAt = Now;
        var age = seenAt - since;
        Loading.Rect.Opacity = age < Quick ? 0 : 1;
        Need<Image>().Colour = age < Quick ? Colour.Clear : Palette.Ground.WithOpacity(0.8f);
        Patience.Shown = age > Slow && giveUp is not null;
    }
}
