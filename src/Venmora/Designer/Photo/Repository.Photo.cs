using System.Collections;
using Engine;
using Venmora.Designer;
using Venmora.RoomPlan;

namespace Venmora;

public sealed partial class Repository
{
    /// <summary>The picture of the design's cards can be put on its surfaces, as long as there is no other one.</summary>
    public IEnumerator LoadPicture()
    {
        if (
            SelectedDesign?.ImageUrl is not { Length: > 0 } path
            || World.Current.Find<GUIScript>("SCRIPTS")?.Library.Textures.Picture is not { File: null } own
        )
            yield break;
        var fetching = Run(FetchPicture(path, name: null));
        yield return fetching;
        if (own.File is null && fetching.Result is { } file && Pictures.TryKeep(file, SurfacePicture.Code) is { } picture)
            own.File = new PictureFile(picture, file);
    }
}
