using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Backend.Showcases;

namespace Venmora.Showcases;

/// <summary>A showcase on its way, with the packages of all that it consists of: nobody gives up a room for one that does not arrive.</summary>
public sealed class ShowcaseRequest(int id)
{
    readonly List<PackageRequest> packages = [];

    /// <summary>Absent until everything is here, and after a failure.</summary>
    public Scene? Scene { get; private set; }

    internal CustomerRoomDTO Room { get; private set; } = new();
    internal RoomDesignDTO Design { get; private set; } = new();

    /// <param name="tell">Is told again and again what is being waited for, in both languages.</param>
    public IEnumerator Fetch(Action<string, string> tell)
    {
        var request = QVSConnectionPool.Client.GetPublic(QVS_URL.GET_SCENE, $"{id}");
        while (!request.Done)
        {
            tell("Sahne yükleniyor.", "Loading scene.");
            yield return null;
        }
        var reading = Task.Run(request.Result<Scene>);
        yield return reading;
        if (reading.Result is not { SceneWalls.Count: > 2 } scene) yield break;
        (Room, Design) = ShowcaseRecords.Of(scene);
        foreach (var (address, version) in PreProcessor.PackagesOf(Room, Design)) packages.Add(PackageLoader.Current.Load(address, version));
        while (packages.Count(package => package.Done) is var done && done < packages.Count)
        {
            tell($"Sahne yükleniyor. {done} / {packages.Count}", $"Loading scene. {done} / {packages.Count}");
            yield return null;
        }
        // What the server does not have any more is missing from the room; without a server all of it would be.
        if (packages.Exists(package => package.Failed && !char.IsAsciiDigit(package.Error[0]))) Release();
        else Scene = scene;
    }

    public void Release()
    {
        foreach (var package in packages) package.Release();
        packages.Clear();
    }
}
