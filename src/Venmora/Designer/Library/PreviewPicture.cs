using System.Collections;
using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Shows a preview on the image beside it.</summary>
public sealed class PreviewPicture : ArrivingPicture
{
    protected override Colour Ground => Palette.Sunken;

    protected override IEnumerator Fetch(string wanted) => Previews.Of(Object.World!).Load(wanted, Show);

    /// <summary>The element that shows a preview; one without an id stays an empty place.</summary>
    public static SceneObject Make(string name, string? id) => new(name, new Image { Colour = Palette.Sunken }, new PreviewPicture { Path = id });
}
