using System.Collections;
using Venmora.Backend.Catalogue;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>
/// The showrooms that can be visited. Two lists of the content server name them; what stands in the first is open to everybody.
/// </summary>
public sealed class ShowroomList
{
    readonly ContentList<SceneManagement.Scene> open = new("NewImgMapSceneList.txt", "NewImgMapSceneList"),
        closed = new("NewSceneList.txt", "NewSceneList");

    /// <summary>Neither list could ever be fetched.</summary>
    public bool IsMissing => open.Items is null && closed.Items is null;

    /// <summary>The showrooms in the visitor's language, or in English where it has none, each once.</summary>
    public IEnumerable<SceneProperties> Rooms => In(All.Any(room => room.Language == Texts.Language) ? Texts.Language : "EN");

    IEnumerable<SceneProperties> In(string language) => All.Where(room => room.Language == language).DistinctBy(room => room.SceneURL);

    IEnumerable<SceneProperties> All => Of(open.Items, false).Concat(Of(closed.Items, true));

    static IEnumerable<SceneProperties> Of(IEnumerable<SceneManagement.Scene>? scenes, bool needsAccount) =>
        (scenes ?? [])
            .Where(scene => !string.IsNullOrEmpty(scene.SceneURL))
            .Select(scene => new SceneProperties(scene) { NeedsAccount = needsAccount });

    /// <summary>Whether a surface of some showroom takes the product.</summary>
    public bool Take(Product product) => Rooms.Any(room => room.Takes(product));

    /// <summary>In the visitor's language, or else in whatever language it is listed; absent when no list names it.</summary>
    public SceneProperties? Find(string package) => Rooms.Concat(All).FirstOrDefault(room => room.SceneURL == package);

    public IEnumerator Fetch()
    {
        yield return open.Load();
        yield return closed.Load();
    }
}
