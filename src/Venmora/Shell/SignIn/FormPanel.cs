/*
 * Builds a form as a centred panel on a scrim that covers what lies behind. Make returns it hidden
 * and the caller shows it, at which point FocusFirst moves the focus into it. Escape only runs the
 * given close action, so hiding the form is up to that action.
 */
using Engine;

namespace Venmora.Shell;

/// <summary>A form over the workspace. Escape closes it and keeps what was typed.</summary>
static class FormPanel
{
    public static SceneObject Make(string name, float width, Action close, params ReadOnlySpan<SceneObject> children)
    {
        var panel = new SceneObject(
            "Panel",
            new Image
            {
                Colour = Palette.Surface,
                Radius = 16,
                Elevation = 3,
                Catches = true,
            },
            new Column { Padding = 24, Spacing = 14 }
        )
        {
            Rect = { Width = width },
        }.With(children);
        // Pins the panel at half the width and half the height, the middle of the scrim.
        panel.Rect.Pin(0.5f, 0.5f);
        return new SceneObject(
            name,
            new Image { Colour = Palette.Scrim, Catches = true },
            new ClosesOnEscape { Close = close },
            new FocusFirst()
        )
        {
            Children = { panel },
        }.Hidden();
    }

    public static SceneObject Buttons(params ReadOnlySpan<SceneObject> buttons) =>
        new SceneObject("Buttons", new Row { Spacing = 8, Justify = Align.End }).With(buttons);

    /// <summary>Whoever opens a form wants to fill it in.</summary>
    sealed class FocusFirst : Component
    {
        /// <summary>
        /// Takes the first text input or dropdown and passes over other controls such as buttons. A
        /// form with neither sets the focus to null.
        /// </summary>
        protected override void OnEnabled() =>
            Object.World!.Interface.Focus = Object.All<Control>().FirstOrDefault(control => control is TextInput or Dropdown)?.Object;
    }
}
