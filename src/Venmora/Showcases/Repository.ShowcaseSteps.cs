using System.Collections;
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Backend.Showcases;
using Venmora.Designer;
using Venmora.Showcases;

namespace Venmora;

/// <remarks>The steps in which the open designer puts the chosen showcase up, for others who need one of them.</remarks>
public sealed partial class Repository
{
    public void LoadShowCaseRoom() => LoadShowCaseRoom(SelectedScene?.WallsToVector() ?? []);
    public void LoadShowCaseRoom(List<Vector3> walls) => Need<RoomRepository>().LoadRoom(walls);

    /// <summary>Gives a wall the look that the showcase's record tells of.</summary>
    public IEnumerator DownloadShowCaseRoomWallTexturesAndCache(SceneWall roomDto, SceneObject RoomWall) => WallRecords.Restore(RoomWall, ShowcaseRecords.WallOf(roomDto));

    /// <summary>Shows the photo that the showcase has behind its room, from where it was taken.</summary>
    public IEnumerator DownloadBackgroundImage()
    {
        if (SelectedScene is { } scene && PhotoOf(ShowcaseRecords.Of(scene).Design) is { } photo) yield return LoadBackgroundImage(photo);
    }

    public IEnumerator LoadShowCaseObjects() => Rebuild.Objects(SelectedScene is { } scene ? ShowcaseRecords.Of(scene).Design : new RoomDesignDTO());
}
