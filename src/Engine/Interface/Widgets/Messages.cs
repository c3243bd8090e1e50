using System.Collections;

namespace Engine;

/// <summary>Short messages at the lower edge, and questions that must be answered.</summary>
public static class Messages
{
    /// <summary>Says that something has happened. It goes by itself: after 2 seconds, after 6 with an action or when it is an error.</summary>
    public static SceneObject Toast(this Interface ui, string text, string icon = "check", bool error = false, string action = "", Action? act = null)
    {
        var content = new SceneObject("Toast",
            new Image { Colour = error ? Palette.Danger : Palette.Ink, Radius = 8, Elevation = 2, Catches = true },
            new Row { Padding = (16, 0), Spacing = 12 })
        {
            Rect = { Height = 44 },
            Children = { Ui.Icon(icon, 18, error ? Colour.White : Colour.Hex(0x9BD3B4)), Ui.Label("Text", text, colour: Colour.White) }
        };
        content.Rect.Pin(0.5f, 0, 0, 24);
        content.Rect.MaxWidth = Math.Max(200, ui.Size.X - 48);
        if (action.Length > 0)
        {
            var button = new Button { Kind = ButtonKind.Bare };
            button.Clicked += () =>
            {
                content.Destroy();
                act?.Invoke();
            };
            content.Children.Add(new SceneObject("Action", button, new Row()) { Rect = { Height = 44 }, Children = { Ui.Label("Text", action, TextStyle.Body.Medium, Colour.Hex(0x9BD3B4)) } });
        }
        foreach (var old in ui.Overlay.Children)
            if (old.Name == "Toast") old.Destroy();
        ui.Overlay.Children.Add(content);
        var timer = content.Add(new Leaving());
        timer.Run(timer.After(error || action.Length > 0 ? 6 : 2));
        return content;
    }

    sealed class Leaving : Component
    {
        public IEnumerator After(double seconds)
        {
            yield return Wait.Seconds(seconds);
            Object.Destroy();
        }
    }

    /// <summary>Asks before something that cannot be taken back, or lets the user choose. The title is a question; the safe answer comes first and is what Escape means.</summary>
    public static SceneObject Ask(this Interface ui, string title, string text, string safe, string yes, Action act, bool danger = false, Action? refused = null)
    {
        SceneObject? dialog = null;
        void Refuse()
        {
            dialog!.Destroy();
            refused?.Invoke();
        }
        var buttons = new SceneObject("Buttons", new Row { Spacing = 8, Justify = Align.End })
        {
            Children =
            {
                Ui.Button("Safe", safe, clicked: Refuse),
                Ui.Button("Yes", yes, danger ? ButtonKind.Danger : ButtonKind.Primary, clicked: () =>
                {
                    dialog!.Destroy();
                    act();
                })
            }
        };
        return dialog = ui.Dialog("Question", 420, Refuse,
            Ui.Label("Title", title, TextStyle.Title with { Size = 18, Line = 26 }, lines: 0),
            Ui.Label("Text", text, colour: Palette.Ink2, lines: 0), Ui.Gap(8), buttons);
    }

    /// <summary>A panel in the middle of the window; what lies behind cannot be reached until it is closed.</summary>
    public static SceneObject Dialog(this Interface ui, string name, float width, Action close, params ReadOnlySpan<SceneObject> children)
    {
        var panel = new SceneObject("Panel",
            new Image { Colour = Palette.Surface, Radius = 16, Elevation = 3, Catches = true }, new Column { Padding = 24, Spacing = 8 }).With(children);
        panel.Rect.Pin(0.5f, 0.5f);
        panel.Rect.Width = Math.Min(width, ui.Size.X - 32);
        var dialog = new SceneObject(name, new Image { Colour = Palette.Scrim, Catches = true }, new ClosesOnEscape { Close = close }) { Children = { panel } };
        dialog.Rect.Fill();
        ui.Overlay.Children.Add(dialog);
        ui.Focus = null;
        return dialog;
    }
}
