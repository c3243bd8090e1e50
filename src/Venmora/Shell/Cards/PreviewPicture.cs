using System.Collections;
using Engine;

namespace Venmora.Shell;

/// <summary>Shows a preview on the image beside it.</summary>
public sealed class PreviewPicture : ArrivingPicture
{
    protected override Colour Ground => Palette.Sunken;

    protected override IEnumerator Fetch(string wanted) => Previews.Of(Object.World!).Load(wanted, Show);

    /// <summary>The element that shows a preview; where there is none, a mark takes its place.</summary>
    /// <param name="id">Empty for what should have a picture and has none; absent for what needs none.</param>
    public static SceneObject Make(string name, string? id)
    {
        var (preview, none) = (new PreviewPicture { Path = id }, Ui.Icon("image", 24, Palette.IconOff));
        none.Shown = id is "";
        none.Rect.Pin(0.5f, 0.5f);
        preview.Missing += () => none.Shown = true;
        return new SceneObject(name, new Image { Colour = Palette.Sunken }, preview) { Children = { none } };
    }
}
