using System.Collections;
using Venmora.Backend.Catalogue;

namespace Venmora.Shell;

/// <summary>The showrooms that can be visited. Two lists of the content server name them; what stands in the first is open to everybody.</summary>
public sealed class ShowroomList
{
    readonly ContentList<SceneManagement.Scene> open = new("NewImgMapSceneList.txt", "NewImgMapSceneList"), closed = new("NewSceneList.txt", "NewSceneList");

    /// <summary>Neither list could ever be fetched.</summary>
    public bool IsMissing => open.Items is null && closed.Items is null;

    /// <summary>The showrooms in the visitor's language, each once.</summary>
    public IEnumerable<SceneProperties> Rooms => InLanguage(open.Items, false).Concat(InLanguage(closed.Items, true)).DistinctBy(room => room.SceneURL);

    public static IEnumerable<SceneProperties> InLanguage(IEnumerable<SceneManagement.Scene>? scenes, bool needsAccount) =>
        (scenes ?? []).Where(scene => scene.Language == Texts.Language && !string.IsNullOrEmpty(scene.SceneURL)).Select(scene => new SceneProperties(scene) { NeedsAccount = needsAccount });

    /// <summary>Whether a surface of some showroom takes the product.</summary>
    public bool Take(Product product) => Rooms.Any(room => room.Takes(product));

    /// <summary>Absent when no list names it.</summary>
    public SceneProperties? Find(string package) => Rooms.FirstOrDefault(room => room.SceneURL == package);

    public IEnumerator Fetch()
    {
        yield return open.Load();
        yield return closed.Load();
    }
}
