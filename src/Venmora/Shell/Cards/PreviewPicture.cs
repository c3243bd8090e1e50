using System.Collections;
using Engine;

namespace Venmora.Shell;

/// <summary>Shows a preview on the image beside it.</summary>
public sealed class PreviewPicture : ArrivingPicture
{
    protected override Colour Ground => Palette.Sunken;

    /// <summary>While the server does not answer, it is asked again after so many seconds.</summary>
    const float Pause = 15;

    protected override IEnumerator Fetch(string wanted)
    {
        var previews = Previews.Of(Object.World!);
        yield return previews.Load(wanted, Show);
        while (Need<Image>().Picture is null && previews.IsUnanswered(wanted))
        {
            yield return Wait.Seconds(Pause);
            yield return previews.Load(wanted, Show);
        }
    }

    /// <summary>The element that shows a preview; where there is none, a mark takes its place.</summary>
    /// <param name="id">Empty for what should have a picture and has none; absent for what needs none.</param>
    public static SceneObject Make(string name, string? id)
    {
        var (preview, none) = (new PreviewPicture { Path = id }, Ui.Icon("image", 24, Palette.IconOff));
        none.Shown = id is "";
        none.Rect.Pin(0.5f, 0.5f);
        preview.Missing += () => none.Shown = true;
        preview.Arrived += () => none.Shown = false;
        return new SceneObject(name, new Image { Colour = Palette.Sunken }, preview) { Children = { none } };
    }
}
