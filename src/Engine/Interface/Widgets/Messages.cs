using System.Collections;
using System.Numerics;

namespace Engine;

/// <summary>Short messages at the lower edge, and questions that must be answered.</summary>
public static class Messages
{
    /// <summary>Read by somebody who was looking elsewhere.</summary>
    const double LettersASecond = 8;

    static readonly Colour bright = Colour.Hex(0x9BD3B4);

    /// <summary>
    /// Says that something has happened. It goes by itself: after 2 seconds, later when it is long, and after 6 with an action or when it
    /// is an error. An error also keeps a window that was about to close.
    /// </summary>
    /// <param name="seconds">Another time to stay.</param>
    /// <param name="owner">What the action needs: when that goes, the message does.</param>
    public static SceneObject Toast(
        this Interface ui,
        string text,
        string icon = "check",
        bool error = false,
        string action = "",
        Action? act = null,
        double? seconds = null,
        SceneObject? owner = null
    )
    {
        if (error)
            ui.Overlay.World!.Stay();
        var toast = ToastOf(text, icon, error, action, act);
        toast.Rect.Pin(0.5f, 0, ui.MessagePlace.X, ui.MessagePlace.Y);
        toast.Rect.MaxWidth = ui.MessageWidth;
        ui.EndToast();
        ui.Overlay.Children.Add(toast.FadingIn(up: 8));
        var timer = toast.Add(new Leaving { Owner = owner, Place = ui.MessagePlace });
        timer.Run(timer.After(seconds ?? (error || action.Length > 0 ? 6 : Math.Clamp(text.Length / LettersASecond, 2, 6))));
        return toast;
    }

    /// <summary>Takes the message away before its time.</summary>
    public static void EndToast(this Interface ui)
    {
        foreach (var old in ui.Overlay.Children)
            if (old.Name == "Toast")
                old.Destroy();
    }

    /// <summary>The message itself, to be put anywhere.</summary>
    public static SceneObject ToastOf(string text, string icon = "check", bool error = false, string action = "", Action? act = null)
    {
        var toast = new SceneObject(
            "Toast",
            new Image
            {
                Colour = error ? Palette.Danger : Palette.Ink,
                Radius = 8,
                Elevation = 2,
                Catches = true,
            },
            new Row { Padding = (16, 0), Spacing = 12 }
        )
        {
            Children =
            {
                Ui.Icon(icon, 18, error || action.Length > 0 ? Colour.White : bright),
                new SceneObject("Words", new Column { Padding = (0, 12) })
                {
                    Rect = { Grow = 1 },
                    Children = { Ui.Label("Text", text, colour: Colour.White, lines: 0) },
                },
            },
        };
        if (action.Length == 0)
            return toast;
        var button = new Button { Kind = ButtonKind.Bare };
        button.Clicked += () =>
        {
            toast.Destroy();
            act?.Invoke();
        };
        toast.Children.Add(
            new SceneObject("Action", button, new Row())
            {
                Rect = { Height = 44 },
                Children = { Ui.Label("Text", action, TextStyle.Body.Medium, error ? Colour.White : bright) },
            }
        );
        return toast;
    }

    sealed class Leaving : Component, IUpdate
    {
        public SceneObject? Owner { get; init; }
        public Vector2 Place { get; set; }

        protected override void OnEnabled() => Object.World!.Interface.TellMessages();

        protected override void OnDisabled() => Object.World?.Interface.TellMessages();

        void IUpdate.Update()
        {
            if (Owner is not null && !Owner.Exists())
                Object.Destroy();
            // A bar may have opened where it stands.
            if (Object.World is not { Interface.MessagePlace: var free } || free == Place)
                return;
            Place = free;
            Object.Rect.MaxWidth = Object.World.Interface.MessageWidth;
            Object.Get<PanelAnimation>()?.Destroy();
            (Object.Rect.Position, Object.Rect.Opacity) = (free, 1);
        }

        public IEnumerator After(double seconds)
        {
            yield return Wait.Seconds(seconds);
            Object.Destroy();
        }
    }

    /// <summary>
    /// Asks before something that cannot be taken back, or lets the user choose. The title is a question; the safe answer comes first and
    /// is what Escape means. Enter means the other one, unless that is dangerous.
    /// </summary>
    public static SceneObject Ask(
        this Interface ui,
        string title,
        string text,
        string safe,
        string yes,
        Action act,
        bool danger = false,
        Action? refused = null
    )
    {
        SceneObject? dialog = null;
        void Refuse()
        {
            dialog!.Destroy();
            refused?.Invoke();
        }
        var content = QuestionOf(
            title,
            text,
            safe,
            yes,
            Refuse,
            () =>
            {
                dialog!.Destroy();
                act();
            },
            danger
        );
        dialog = ui.Dialog("Question", 420, Refuse, [.. content]);
        if (danger)
            ui.Focus = content[^1].Children[0];
        return dialog;
    }

    /// <summary>What stands in a question's panel, to be put anywhere.</summary>
    public static SceneObject[] QuestionOf(string title, string text, string safe, string yes, Action refuse, Action act, bool danger) =>
        [
            Ui.Label("Title", title, new TextStyle(18, 26, 600), lines: 0),
            Ui.Label("Text", text, colour: Palette.Ink2, lines: 0),
            Ui.Gap(8),
            new SceneObject("Buttons", new Row { Spacing = 8, Justify = Align.End })
            {
                Children =
                {
                    Ui.Button("Safe", safe, clicked: refuse),
                    Ui.Button("Yes", yes, danger ? ButtonKind.Danger : ButtonKind.Primary, clicked: act),
                },
            },
        ];

    /// <summary>A panel in the middle of the window; what lies behind cannot be reached until it is closed.</summary>
    public static SceneObject Dialog(this Interface ui, string name, float width, Action close, params ReadOnlySpan<SceneObject> children)
    {
        // What does not fit into a low window is scrolled, but for the row of buttons at the end.
        var foot = children is [.., var last] && last.Get<Row>() is not null ? last : null;
        var content = new SceneObject("Content", new Column { Padding = new Insets(24, 12, 24, foot is null ? 12 : 4), Spacing = 8 }).With(
            foot is null ? children : children[..^1]
        );
        // The scroll bar keeps clear of the round corners.
        var panel = new SceneObject(
            "Panel",
            new Image
            {
                Colour = Palette.Surface,
                Radius = 16,
                Elevation = 3,
                Catches = true,
            },
            new Column { Padding = (0, 12) }
        )
        {
            Children =
            {
                new SceneObject("View", new ScrollView { KeepsBarShown = true }) { Rect = { Yields = true }, Children = { content } },
            },
        };
        if (foot is not null)
            panel.Children.Add(new SceneObject("Foot", new Column { Padding = new Insets(24, 4, 24, 12) }).With(foot));
        panel.Rect.Width = width;
        var dialog = new SceneObject(
            name,
            new Image { Colour = Palette.Scrim, Catches = true },
            new Middle { Padding = 16 },
            new ClosesOnEscape { Close = close },
            new Dialog()
        )
        {
            Children = { panel },
        };
        dialog.Rect.Fill();
        ui.Overlay.Children.Add(dialog.FadingIn());
        ui.Focus = null;
        return dialog;
    }
}

/// <summary>Goes with the scene that has asked, as its answers would reach nobody any more.</summary>
public sealed class Dialog : Component
{
    /// <summary>Whoever asks is there in every scene.</summary>
    public bool OutlivesScene { get; set; }
}
