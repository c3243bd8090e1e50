using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Products;

namespace Venmora;

/// <remarks>The steps in which the open designer puts a design up, for others who need one of them.</remarks>
public sealed partial class Repository
{
    static DesignRebuild Rebuild => World.Current.Find<DesignRebuild>("SCRIPTS") ?? throw new InvalidOperationException("The designer is not open.");

    public IEnumerator LoadObjects() => Rebuild.Objects(SelectedDesign ?? new RoomDesignDTO());

    /// <summary>Fetches and places an object; one without a package is passed over.</summary>
    public IEnumerator DownloadAndCache(DesignObjectDTO roomObj) => Rebuild.One(roomObj);

    /// <summary>The same for a part inside another product.</summary>
    public IEnumerator DownloadAndCacheInnerObj(DesignObjectDTO roomObj, string url, string parentName)
    {
        roomObj.ProductUrl = $"{BaseRoomObject.InnerPart}/{parentName}/{url}/{roomObj.ClientObjectId}";
        return Rebuild.One(roomObj);
    }

    /// <summary>Puts a part that the library knows into a product of this name, where the record says.</summary>
    public IEnumerator downloadandcacheInnerObj(string url, ObjectProperties objProperty, string parentName, DesignObjectDTO configObj)
    {
        var request = PackageLoader.Current.Load(PreProcessor.AddressOf(url, DownloadType.Object), objProperty.Version);
        yield return request;
        if (request.Main is SceneObject template && Object.World!.Find(parentName) is { } product) Rebuild.PutInside(product, template, objProperty).Position = configObj.PositionToVector();
        request.Release();
    }

    /// <summary>Gives a wall the look that its record tells of.</summary>
    public IEnumerator DownloadRoomWallTexturesAndCache(RoomWallDTO record, SceneObject wall) => WallRecords.Restore(wall, record);

    /// <param name="download">Has arrived.</param>
    public void InstantiateRoomObj(DesignObjectDTO record, PackageRequest download) => Rebuild.Place(record, download, SelectedDesign?.CustomerRoomProducts ?? []);
    public void InstantiateRoomInnerObj(DesignObjectDTO record, PackageRequest download) => Rebuild.Place(record, download, []);

    /// <summary>Gives the members of all sets in the room back what their records say.</summary>
    public void ArrangeGroupedObjects(List<DesignObjectDTO> members)
    {
        foreach (var set in Object.World!.Tagged(PlacedProducts.Tag))
            if (set.Get<ObjectProperties>() is { GroupedObject: true }) Rebuild.TakeMembers(set, members);
    }

    /// <summary>Fetches and places parts inside other products, one after the other.</summary>
    public IEnumerator ArrangeGroupedConfigObjects(List<DesignObjectDTO> parts)
    {
        foreach (var part in parts) yield return Rebuild.One(part);
    }

    /// <summary>Takes a member out of its set.</summary>
    public void DestroyObject(SceneObject member)
    {
        if (member.Parent?.Get<ObjectProperties>() is not { GroupedObject: true } set) return;
        set.GroupedObjectsConfigurator.Remove(member);
        var code = member.Get<ObjectProperties>()?.kodu;
        member.Destroy();
        RemoveFromGroupedObject(set.Object, code);
    }

    /// <summary>A set that has lost its last member leaves the set that it is in.</summary>
    public void RemoveFromGroupedObject(SceneObject group, string? code)
    {
        if (group.Get<ObjectProperties>() is not { } set || code is null) return;
        set.GroupedObjects.Remove(code);
        if (set.GroupedObjects.Count == 0) DestroyObject(group);
    }

    /// <summary>Goes on with what has arrived of a design.</summary>
    public void CloseUploadPanel() => Rebuild.GoOn();
}
