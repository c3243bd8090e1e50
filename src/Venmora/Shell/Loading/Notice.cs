using System.Collections;
using Engine;

namespace Venmora.Shell;

/// <summary>Says in a list's place why there is nothing in it, and offers what helps.</summary>
public sealed class Notice(SceneObject list) : Component
{
    const double Slow = 8;

    public static SceneObject Make(string name, SceneObject list, out Notice notice) =>
        new SceneObject(name, notice = new Notice(list), new Middle()) { Rect = { Grow = 1 } }.Hidden();

    public void Say(string icon, string title, string line, SceneObject? action = null)
    {
        foreach (var old in Object.Children)
            old.Destroy();
        // In a low window it is scrolled.
        Object.Children.Add(new SceneObject("View", new ScrollView()) { Children = { Ui.Empty("Notice", icon, title, line, action) } });
        Show(true);
        // Whoever has just closed a form or pressed a card goes on here with Enter.
        if (action is not null && Object.World is { } world && world.Interface.Focus is not { ShownInTree: true })
            world.Interface.Focus = action;
    }

    /// <summary>The server has not given what belongs here.</summary>
    public void SayFailed(string turkish, string english, string why, Action again) =>
        Say("cloud-off", Texts.Of(turkish, english), why, Again(again));

    static SceneObject Again(Action clicked) =>
        Ui.Button("Again", Texts.Of("Yeniden dene", "Try again"), icon: "refresh", clicked: clicked);

    /// <summary>
    /// Waits for what belongs here. When that takes long, the user may ask again, which ends this routine and the request.
    /// </summary>
    public IEnumerator WaitFor(HttpRequest request, Action again)
    {
        var clock = World.Current.Clock;
        var slowAt = clock.RealNow + Slow;
        try
        {
            while (!request.Done)
            {
                yield return null;
                if (clock.RealNow < slowAt)
                    continue;
                slowAt = double.MaxValue;
                Say(
                    "cloud-off",
                    Texts.Of("Sunucu geç yanıt veriyor", "The server is slow to answer"),
                    Texts.Of("Bekleyebilir ya da yeniden isteyebilirsiniz.", "You can go on waiting or ask again."),
                    Again(again)
                );
            }
            // Whoever has gone on waiting sees what has come.
            if (slowAt == double.MaxValue)
                Close();
        }
        finally
        {
            request.Cancel();
        }
    }

    public void Close() => Show(false);

    void Show(bool instead) => (Object.Shown, list.Shown) = (instead, !instead);
}
