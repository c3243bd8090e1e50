/*
 * Builds the hidden overlay with its loading and error panels and gives both to the
 * LoadingAndError component, which shows them and fills in their texts.
 */
using Engine;

namespace Venmora.Workspace;

/// <summary>The overlay that <see cref="LoadingAndError"/> drives.</summary>
static class LoadingOverlay
{
    public static SceneObject Make(WorkspaceParts parts)
    {
        var overlay = parts.Login.LoadingAndError = new LoadingAndError();
        var loading = overlay.Loading = Ui.Column("Loading", 12, new SceneObject("Ring", new Spinner()), Ui.Label("LoadingMessage", "", align: TextAlign.Centre, lines: 0)).Hidden();
        // ErrorPanelActive writes to the first Text below this panel, so Message must precede
        // ErrorHeader, which is found by name.
        var error = overlay.Error = Ui.Column("Error", 8, Ui.Label("Message", "", lines: 0), Ui.Label("ErrorHeader", "", TextStyle.Heading)).Hidden();
        foreach (var panel in new[] { loading, error }) panel.Rect.Pin(0.5f, 0.5f);
        return new SceneObject("LoadingAndError", overlay, new Image { Colour = Palette.Ground.WithOpacity(0.8f), Catches = true }) { Children = { loading, error } }.Hidden();
    }
}
