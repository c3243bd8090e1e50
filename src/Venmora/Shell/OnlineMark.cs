/*
 * Builds a dot and label whose nested Follower sets colour and words from Reachability every
 * frame.
 */
using Engine;

namespace Venmora.Shell;

/// <summary>Says whether there is a connection.</summary>
static class OnlineMark
{
    public static SceneObject Make()
    {
        var dot = new SceneObject("Dot", new Image { Radius = 4 }) { Rect = { Width = 8, Height = 8 } };
        var text = Ui.Label("Text", "", TextStyle.Small, Palette.Ink3);
        return new SceneObject("Online", new Row { Spacing = 6 }, new Follower { Dot = dot.Need<Image>(), Line = text.Need<Text>() }) { Children = { dot, text } };
    }

    sealed class Follower : Component, IUpdate
    {
        public required Image Dot { get; init; }
        public required Text Line { get; init; }

        public void Update()
        {
            // Asked anew each frame, so a lost connection shows at the next update. A change of
            // language is picked up the same way, without a handler for it.
            var online = Reachability.IsReachable;
            Dot.Colour = online ? Palette.AccentLine : Palette.Danger;
            Line.Content = online ? Texts.Of("Çevrimiçi", "Online") : Texts.Of("Çevrimdışı", "Offline");
        }
    }
}
