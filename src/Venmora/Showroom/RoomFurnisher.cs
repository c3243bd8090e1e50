/*
 * Builds the walls of a room on the first frame and then runs Furnish, which requests the
 * packages, waits for them, covers the surfaces, places the products and turns the sun. Everything
 * after the waiting reads from the one table of requests that Load fills beforehand. Packages that
 * fail leave gaps but do not stop the rest.
 */
using System.Collections;
using System.Numerics;
using Engine;
using Venmora.Designer;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Showroom;

/// <summary>Builds a room at once and furnishes it as soon as all its packages are there.</summary>
public sealed class RoomFurnisher : Component, ILateUpdate
{
    /// <summary>
    /// Keyed by the path without the Packages prefix, so products that share a code or a material
    /// share one request. They are held until the component is destroyed.
    /// </summary>
    readonly Dictionary<string, PackageRequest> requests = [];

    public required FurnishedRoom Room { get; init; }
    public required string Packages { get; init; }
    public required Appartment Inside { get; init; }
    public required SceneObject Sun { get; init; }
    public required Camera Camera { get; init; }

    /// <summary>From 0 to 1.</summary>
    public float Progress { get; private set; }

    /// <summary>Everything that could be loaded stands in its place.</summary>
    public bool Finished { get; private set; }

    protected override void OnFirstFrame()
    {
        Inside.height = Room.Height;
        Inside.wallSet = [.. Room.Corners.Select(corner => new Vector3(corner[0], 0, corner[1]))];
        Run(Furnish());
    }

    // Trees belong behind the windows, not around a room that is looked at from outside.
    void ILateUpdate.LateUpdate() => Camera.ShowsOutside = Inside.Contains(Camera.Object.Position);

    protected override void OnDestroyed()
    {
        foreach (var request in requests.Values) request.Release();
    }

    IEnumerator Furnish()
    {
        foreach (var product in Room.Products)
        {
            Load(ProductPath(product.Code));
            foreach (var material in product.Materials?.Values ?? Enumerable.Empty<string>()) Load(MaterialPath(material));
        }
        foreach (var material in Room.Walls.Select(wall => wall.Material).Append(Room.Floor).Append(Room.Ceiling)) Load(MaterialPath(material));
        // Floor and ceiling are requested for each room, so the table is not empty when the
        // average is taken. A failed request has to count as done, or the waiting would not end.
        while (requests.Values.Any(request => !request.Done))
        {
            Progress = requests.Values.Average(request => request.Progress);
            yield return null;
        }
        foreach (var (path, request) in requests)
            if (request.Failed) Log.Warning($"The room {Room.Code} does without \"{path}\": {request.Error}");

        // Walls and materials are paired by index. Cover passes over a wall that does not exist.
        for (var i = 0; i < Room.Walls.Length; i++) Cover(Inside.GetWallByIndex(i), Room.Walls[i].Material);
        Cover(Inside.floor, Room.Floor);
        Cover(Inside.ceiling, Room.Ceiling);
        foreach (var product in Room.Products) Place(product);
        // This has to follow the products, since the window is looked for among those that Place
        // has added.
        LetTheSunIn();
        (Progress, Finished) = (1, true);
    }

    static string ProductPath(string code) => $"ZAV/nesne/{code}.VN";
    static string MaterialPath(string code) => $"ZAV/doku/{code}.VN";

    void Load(string path)
    {
        if (!requests.ContainsKey(path)) requests[path] = PackageLoader.Current.Load($"{Packages}/{path}");
    }

    /// <summary>
    /// Throws for a material that Furnish has not requested. One that was requested but brought no
    /// material gives null, and the surface keeps what it has.
    /// </summary>
    Material? Find(string material) => requests[MaterialPath(material)].Materials.FirstOrDefault();

    void Cover(SceneObject? surface, string material)
    {
        if (surface.Exists() && Find(material) is { } found) surface.Need<MeshRenderer>().SharedMaterials = [found];
    }

    void Place(FurnishedRoom.Product product)
    {
        // Products with the same code share this template, so each one gets a copy. Without a
        // template the product is left out.
        if (requests[ProductPath(product.Code)].Main is not SceneObject template) return;
        var item = template.Copy();
        item.Name = product.Code;
        // Its size turns the plan's lower edge into a middle: an edge at 0.9 and a height of 1.2
        // give 1.5. Standing products have no such part and keep their Y.
        var hanging = item.Get<OnWall>();
        // Products on walls look along -z and hang by their middle.
        item.LocalPosition = Room.Place(product.X, product.Y + (hanging?.size.Y ?? 0) / 2, product.Z);
        item.LocalAngles = new Vector3(0, hanging is null ? product.Yaw : product.Yaw + 180, 0);
        item.LocalScale = Vector3.One;
        // The material goes to each renderer whose object bears the part's name, hidden ones
        // included.
        foreach (var (part, material) in product.Materials ?? [])
            foreach (var renderer in item.All<MeshRenderer>(hiddenToo: true))
                if (renderer.Object.Name == part && Find(material) is { } found) renderer.SharedMaterials = [found];
        if (hanging is not null) hanging.ObjectRepeatingMode = true;
        Inside.Object.Parent!.Children.Add(item);
    }

    /// <summary>The sun comes in through the largest window.</summary>
    void LetTheSunIn()
    {
        // Only holes whose lower edge is more than 0.1 above the floor count, which tells windows
        // from doors: 1.2 high with its middle at 1.5 passes, 2.1 high with its middle at 1.05
        // does not.
        var window = Inside.Object.Parent!.All<OnWall>().Where(item => item.needHole && item.Object.LocalPosition.Y > item.size.Y / 2 + 0.1f)
            .MaxBy(item => item.size.X * item.size.Y);
        // The half turn undoes the one that Place gives to hanging products, and so points into
        // the room. With no window the value is null, and the sun goes by the camera alone.
        Daylight.LetIn(Sun, window?.Object.WorldAngles.Y + 180, Camera.Object);
    }
}
