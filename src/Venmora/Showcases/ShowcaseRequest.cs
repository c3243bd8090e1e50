using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Backend.Showcases;
using Venmora.Shell;

namespace Venmora.Showcases;

/// <summary>
/// A showcase on its way, with the packages of all that it consists of: nobody gives up a room for one that does not arrive.
/// </summary>
public sealed class ShowcaseRequest(int id)
{
    readonly HttpRequest request = QVSConnectionPool.Client.GetPublic(QVS_URL.GET_SCENE, $"{id}");
    readonly List<PackageRequest> packages = [];
    bool isCutOff;

    /// <summary>Absent until everything is here, and after a failure.</summary>
    public Scene? Scene { get; private set; }

    /// <summary>The user did not want to wait any longer.</summary>
    public bool Cancelled { get; private set; }

    /// <summary>Why it is absent.</summary>
    public string Reason => isCutOff ? FailedRequest.Advice(reached: false) : request.Reason();

    internal CustomerRoomDTO Room { get; private set; } = new();
    internal RoomDesignDTO Design { get; private set; } = new();

    /// <param name="tell">Is told again and again what is being waited for, in both languages.</param>
    public IEnumerator Fetch(Action<string, string> tell)
    {
        while (!request.Done)
        {
            tell("Sahne Yükleniyor.", "Loading Scene.");
            yield return null;
        }
        var reading = Task.Run(request.Result<Scene>);
        yield return reading;
        if (Cancelled || reading.Result is not { SceneWalls.Count: > 2 } scene)
            yield break;
        (Room, Design) = ShowcaseRecords.Of(scene);
        foreach (var (address, version) in PreProcessor.PackagesOf(Room, Design))
            packages.Add(PackageLoader.Current.Load(address, version));
        while (packages.Count(package => package.Done) is var done && done < packages.Count)
        {
            tell($"Sahne Yükleniyor. {done} / {packages.Count}", $"Loading Scene. {done} / {packages.Count}");
            yield return null;
        }
        // What the server does not have any more, or nobody can read, is missing from the room; without a server all of it would be.
        isCutOff = packages.Exists(package => package.NotReached);
        if (Cancelled || isCutOff)
            Release();
        else
            Scene = scene;
    }

    public void Cancel()
    {
        Cancelled = true;
        request.Cancel();
        foreach (var package in packages)
            package.Release();
    }

    /// <summary>The packages are not needed any more, or the designer has taken them.</summary>
    public void Release()
    {
        foreach (var package in packages)
            package.Release();
        packages.Clear();
    }
}
