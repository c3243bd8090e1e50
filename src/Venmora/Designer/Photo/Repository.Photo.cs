using System.Collections;
using Engine;
using Venmora.Designer;
using Venmora.RoomPlan;

namespace Venmora;

/// <remarks>The steps in which the open designer gets its pictures back, for others who need one of them.</remarks>
public sealed partial class Repository
{
    /// <summary>Offers the picture of the design's cards for its surfaces.</summary>
    public IEnumerator LoadPicture()
    {
        if (SelectedDesign?.ImageUrl is not { Length: > 0 } path || World.Current.Find<GUIScript>("SCRIPTS")?.Library.Textures.Picture is not { } own) yield break;
        var fetching = Run(FetchPicture(path));
        yield return fetching;
        if (fetching.Last is byte[] file && Pictures.TryKeep(file, SurfacePicture.Code) is { } picture) own.File = new PictureFile(picture, file);
    }
}
