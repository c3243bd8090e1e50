using Engine;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Says in a list's place why there is nothing in it, and offers what helps.</summary>
public sealed class Notice(SceneObject list) : Component
{
    public static SceneObject Make(string name, SceneObject list, out Notice notice) =>
        new SceneObject(name, notice = new Notice(list), new Column { Align = Align.Centre, Justify = Align.Centre }) { Rect = { Grow = 1 } }.Hidden();

    public void Say(string icon, string title, string line, SceneObject? action = null)
    {
        foreach (var old in Object.Children) old.Destroy();
        Object.Children.Add(Ui.Empty("Notice", icon, title, line, action));
        Show(true);
        // Whoever has just closed a form or pressed a card goes on here with Enter.
        if (action is not null && Object.World is { } world && world.Interface.Focus is not { ShownInTree: true }) world.Interface.Focus = action;
    }

    /// <summary>The server has not given what belongs here.</summary>
    public void SayFailed(string turkish, string english, Action again) => Say(
        "cloud-off", Texts.Of(turkish, english), Texts.Of("Bağlantıyı denetleyip yeniden deneyin.", "Check the connection and try again."),
        Ui.Button("Again", Texts.Of("Yeniden dene", "Try again"), icon: "refresh", clicked: again));

    public void Close() => Show(false);

    void Show(bool instead) => (Object.Shown, list.Shown) = (instead, !instead);
}
