/*
 * Shows the PreProcessor's download message beside a spinner, and nothing while that message is
 * empty. It listens to DownloadsChanged only while enabled.
 */
using Engine;

namespace Venmora.Workspace;

/// <summary>Says how many of the chosen room's packages are still on their way. It holds nobody back.</summary>
public sealed class DownloadNote : Component
{
    /// <summary>
    /// Kept so that OnDisabled leaves the same object that OnEnabled joined, whatever
    /// Repository.Current is by then.
    /// </summary>
    PreProcessor? source;

    public static SceneObject Make() =>
        new("Downloads", new DownloadNote(), new Row { Spacing = 8 })
        {
            Children = { new SceneObject("Ring", new Spinner { Size = 14 }), Ui.Label("Text", "", TextStyle.Compact, Palette.Ink3) },
        };

    protected override void OnEnabled()
    {
        source = Repository.Current.Need<PreProcessor>();
        source.DownloadsChanged += Refresh;
        // Catches up with changes that came while nobody listened.
        Refresh();
    }

    protected override void OnDisabled()
    {
        if (source is not null)
            source.DownloadsChanged -= Refresh;
    }

    void Refresh()
    {
        var message = source!.DownloadMessage;
        // The children are hidden and not this object, so the component stays on to hear the next
        // change.
        foreach (var part in Object.Children)
            part.Shown = message.Length > 0;
        Object.Child("Text")!.Need<Text>().Content = message;
    }
}
