using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>
/// What a new plan does to the furniture: what still fits stays, the rest goes to the nearest free place, and the user is asked about what
/// has none. Walls and furniture come back together.
/// </summary>
public sealed class NewWalls(Workbench bench, LostProducts lost, RoomViews views) : Component
{
    Outline? before,
        built;
    IReadOnlyList<Command> takenDown = [];
    bool goesBack;

    /// <summary>What hung on the old walls, while there are no new ones. It is still in the design.</summary>
    public IReadOnlyList<SceneObject> Waiting { get; private set; } = [];

    Appartment Room => bench.Room;

    protected override void OnEnabled()
    {
        Room.Keeper = TakeDown;
        Room.Rebuilding += Remember;
        Room.Recentring += Follow;
        Room.Rebuilt += Refit;
        Room.onWallsRebuilded += lost.Ask;
        bench.Plan.Opened += lost.Ask;
    }

    protected override void OnDisabled()
    {
        Room.Keeper = null;
        Room.Rebuilding -= Remember;
        Room.Recentring -= Follow;
        Room.Rebuilt -= Refit;
        Room.onWallsRebuilded -= lost.Ask;
        bench.Plan.Opened -= lost.Ask;
    }

    /// <summary>Empty paper has no walls to remember: those before it are meant.</summary>
    void Remember()
    {
        if (built is not null && Room.walls3D is not null)
            before = built with { Looks = Outline.Of(Room).Looks };
    }

    void TakeDown(IReadOnlyList<OnWall> hanging)
    {
        Waiting = [.. Waiting, .. hanging.Select(item => item.Object)];
        takenDown =
        [
            .. takenDown,
            .. bench.History.Collect(() =>
            {
                foreach (var item in hanging)
                    bench.Products.Delete(item.Object);
            }),
        ];
    }

    /// <summary>What was taken down is in no step of the history yet, which would move it along.</summary>
    void Follow(Vector3 by)
    {
        foreach (var step in takenDown)
            step.RoomMoved(by);
    }

    IEnumerable<SceneObject> Furniture => PlacedProducts.In(Room);

    void Refit()
    {
        var (old, now) = (before, Outline.Of(Room));
        (before, built) = (null, now);
        if (!goesBack)
            Refit(old, now);
        foreach (var wall in Room.walls3D ?? [])
            Surfaces.GoOnWaiting(wall);
        (takenDown, Waiting) = ([], []);
    }

    void Refit(Outline? old, Outline now)
    {
        // While a design is being put together, its walls are not complete.
        if (old is null || old.IsLike(now) || Repository.CurrentOrNone is { IsLoadProject: true })
        {
            if (old is not null && Repository.CurrentOrNone is not { IsLoadProject: true })
                Dress(old.Looks);
            // It has never been away, so that is no step.
            bench.History.Collect(
                () =>
                {
                    foreach (var step in takenDown.Reverse())
                        step.Undo();
                },
                exactly: true
            );
            foreach (var item in Room.OnWalls)
                if (!Room.StillHangs(item))
                    item.HangAgain();
            return;
        }
        var known = bench.History.Done.TakeWhile(step => step is WallsCommand).Cast<WallsCommand>().ToList();
        var back = known.FindIndex(step => step.Before.IsLike(now));
        var there = Furniture.ToList();
        if (back >= 0)
            Room.TakeProductsBack(known[..(back + 1)].Aggregate(Vector3.Zero, (way, step) => way + step.Way));
        // When the plan is what it was, and nothing was moved since, all stands as it did.
        var steps =
            back >= 0
                ? bench.History.Collect(() => known[..(back + 1)].ForEach(step => step.TakeBackFurniture()), exactly: true)
                : bench.History.Collect(() => Rearrange(old));
        var command = new WallsCommand(this, old, now, Room.Recentred, [.. takenDown, .. steps]);
        bench.History.Record(command);
        lost.Take(there.Where(product => product.World is null), command);
    }

    /// <summary>What has no place any more leaves the room.</summary>
    void Rearrange(Outline old)
    {
        // Sets that were taken apart go as a whole.
        var apart = Furniture.Select(set => set.Get<BoxCollider>()).OfType<BoxCollider>().Where(box => !box.Enabled).ToArray();
        foreach (var box in apart)
            box.Enabled = true;
        FollowCeiling(old.Height);
        var corners = old.Corners.Select(corner => Room.wallsGO!.PointToWorld(corner)).ToArray();
        var crowded = FollowWalls([.. corners]);
        FollowFaces();
        bool Stays(SceneObject product) => product.Get<OnWall>() is { } item ? Room.StillHangs(item) : Standing.IsInside(product, Room);
        var displaced = Furniture
            .Where(product => !Standing.IsSmall(product) && (crowded.Contains(product) || !Stays(product)))
            .OrderBy(product => Vector3.Distance(product.LocalPosition, Vector3.Zero))
            .Select(product => (Product: product, Before: Pose.Of(product), Wall: WallBehind(product, corners)))
            .ToList();
        // Nobody is in the way of others while he has no place himself.
        foreach (var (product, _, _) in displaced)
            product.Shown = false;
        foreach (var (product, stood, wall) in displaced)
        {
            product.Shown = true;
            if (NearestPlace.Take(product, Room, wall))
                bench.Products.TellMoved(product, stood);
            else
                bench.Products.Delete(product);
        }
        // Small things have gone with what they stand on. The others find a place beside, and stand on what is there.
        foreach (var product in Furniture.Where(product => Standing.IsSmall(product) && !Standing.IsInside(product, Room)).ToArray())
        {
            var stood = Pose.Of(product);
            if ((!Standing.KeepOffWalls(product) || !Standing.IsInside(product, Room)) && !NearestPlace.Take(product, Room))
            {
                bench.Products.Delete(product);
                continue;
            }
            Standing.Drop(product);
            bench.Products.TellMoved(product, stood);
        }
        foreach (var box in apart)
            box.Enabled = false;
        // Their members may stand elsewhere than in the set.
        foreach (var member in apart.SelectMany(box => box.Object.Children).Where(part => part.Tag == PlacedProducts.Tag).ToArray())
        {
            if (member.World is null || Standing.IsInside(member, Room))
                continue;
            var stood = Pose.Of(member);
            if ((!Standing.KeepOffWalls(member) || !Standing.IsInside(member, Room)) && !NearestPlace.Take(member, Room))
                stood.Give(member);
            bench.Products.TellMoved(member, stood);
        }
    }

    static Vector3? WallBehind(SceneObject product, Vector3[] corners)
    {
        for (var i = 0; i < corners.Length; i++)
            if (NearestPlace.IsAt(product, corners[i], corners[(i + 1) % corners.Length]))
                return corners[i];
        return null;
    }

    /// <summary>
    /// What belongs to walls that have moved across themselves goes with them. What has no room there stays, and is returned.
    /// </summary>
    /// <param name="corners">Where the old ones are now, in the world.</param>
    HashSet<SceneObject> FollowWalls(Vector3[] corners)
    {
        var crowded = new HashSet<SceneObject>();
        if (corners.Length != Room.Corners.Count || !Room.IsSameRoom)
            return crowded;
        for (var i = 0; i < corners.Length; i++)
        {
            ref var from = ref corners[i];
            ref var to = ref corners[(i + 1) % corners.Length];
            var face = Room.GetWallByIndex(i);
            var by = face.Forward * Vector3.Dot(face.Position - from, face.Forward);
            if (by.Length() < 1e-3f || Math.Abs(Vector3.Dot(Vector3.Normalize(to - from), face.Forward)) > 1e-3f)
                continue;
            var company = new WallCompany(Furniture, from, to);
            // A chair does not hold a kitchen up: it steps aside.
            var light = Furniture.Where(product => StandsFree(product, corners)).ToArray();
            foreach (var product in light)
                product.Shown = false;
            company.Go(by);
            if (company.Crowded(Room).Any())
            {
                // The rest of the kitchen stays where it is.
                company.PutBack();
                company = new WallCompany(Furniture, from, to, wholeKitchen: false);
                company.Go(by);
            }
            var stay = company.Crowded(Room).ToHashSet();
            foreach (var (product, stood) in company.Members)
                if (stay.Contains(product))
                    stood.Give(product);
                else
                    bench.Products.TellMoved(product, stood);
            crowded.UnionWith(stay);
            foreach (var product in light)
                product.Shown = true;
            crowded.UnionWith(light.Where(product => Standing.Met(product) is not null));
            (from, to) = (from + by, to + by);
        }
        return crowded;
    }

    static bool StandsFree(SceneObject product, Vector3[] corners) =>
        product.Get<OnWall>() is null
        && !WallCompany.IsUnit(product)
        && !Standing.IsSmall(product)
        && !Standing.IsRug(product)
        && WallBehind(product, corners) is null
        && Standing.Met(product) is null;

    /// <summary>What hangs on a wall that has turned by a hair's breadth goes with it.</summary>
    void FollowFaces()
    {
        foreach (var item in Room.OnWalls.Where(Room.StillHangs).ToArray())
        {
            var stood = Pose.Of(item.Object);
            if (Room.PlaceOf(item) is not { } place || Vector3.Distance(place.Point, item.Object.Position) < 1e-3f)
                continue;
            item.HangAt(place);
            bench.Products.TellMoved(item.Object, stood);
        }
    }

    /// <summary>What hung from the ceiling does so again, and nothing hangs above it.</summary>
    void FollowCeiling(float height)
    {
        var by = (Room.height - height) * RoomSpace.Metre;
        if (Math.Abs(by) < 1e-3f)
            return;
        var ceiling = Room.Object.Position.Y + Room.height * RoomSpace.Metre;
        foreach (var product in Furniture.ToArray())
        {
            var way =
                Standing.HangsFromCeiling(product, Room, height) ? by
                : Standing.MeetsCeiling(product, Room) && !Standing.IsBorne(product) && product.Get<OnWall>() is null
                    ? ceiling - product.Need<BoxCollider>().Bounds.Max.Y
                : 0;
            if (way == 0)
                continue;
            var stood = Pose.Of(product);
            product.Position += Vector3.UnitY * way;
            bench.Products.TellMoved(product, stood);
        }
    }

    /// <summary>The room stands again as it did, with all that is in it.</summary>
    internal void Show() => views.FitRoom();

    /// <summary>Puts walls back as they were.</summary>
    /// <param name="way">Which way everything had come along when these walls went.</param>
    internal void Build(Outline outline, Vector3 way)
    {
        lost.Forget();
        Room.height = outline.Height;
        goesBack = true;
        bench.Plan.Rebuild([.. outline.Corners]);
        Room.TakeProductsBack(way);
        goesBack = false;
        Dress(outline.Looks);
    }

    void Dress(SurfaceState[] looks)
    {
        for (var i = 0; i < looks.Length; i++)
            looks[i].Give(Room.GetWallByIndex(i));
    }
}
