/*
 * Builds a bare button with an accent-coloured label that starts empty; Make passes the Turkish
 * and English wording to Says and the action to Clicked.
 */
using Engine;

namespace Venmora.Shell;

/// <summary>A button inside text.</summary>
static class Link
{
    public static SceneObject Make(string name, string turkish, string english, Action clicked)
    {
        var button = new Button { Kind = ButtonKind.Bare, Radius = 4 };
        button.Clicked += clicked;
        return new SceneObject(name, button, new Row()) { Children = { Ui.Label("Text", "", TextStyle.Body.Medium, Palette.Accent) } }.Says(
            turkish,
            english
        );
    }
}
