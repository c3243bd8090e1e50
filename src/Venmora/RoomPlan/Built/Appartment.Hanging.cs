using System.Numerics;
using Engine;
using Venmora.Products;

namespace Venmora.RoomPlan;

// Where products can hang.
public sealed partial class Appartment
{
    /// <summary>Metres by which rounding may part a product from its wall.</summary>
    const float Close = 0.02f;

    /// <summary>What reaches farther into the room than this many metres is in the way of furniture.</summary>
    public const float Deep = 0.2f;

    /// <summary>Rays that run along a wall, as those from straight above do, tell no place on it.</summary>
    public const float Grazing = 0.05f;

    /// <summary>Who looks down as steeply as this points at things, not at what lies behind them.</summary>
    const float FromAbove = -0.9f;

    static readonly Layers wallsAlone = Layers.Of(RoomObjects.WallLayer);

    public IEnumerable<BuiltWall> Walls => BuiltWalls;

    IEnumerable<BuiltWall> BuiltWalls => wallsGO.Exists() ? wallsGO.Children.Select(wall => wall.Get<BuiltWall>()).OfType<BuiltWall>() : [];

    /// <summary>
    /// Where a ray meets the first wall that it comes to from inside the room. Walls seen from behind are looked through.
    /// </summary>
    public WallPlace? WallOn(Ray ray)
    {
        var hits = Object.World!.Space.CastAll(ray, wallsAlone);
        for (var i = hits.Count - 1; i >= 0; i--)
            if (hits[i].Object.Get<BuiltWall>() is { } wall && Vector3.Dot(ray.Direction, wall.Object.Forward) > Grazing)
                return WallPlace.Of(wall, hits[i].Point);
        return null;
    }

    /// <summary>
    /// Where somebody means to hang something who points at the foot of a wall that he looks through: that is all he sees of it.
    /// </summary>
    public WallPlace? WallAtFoot(Ray ray, float height)
    {
        if (ray.Direction.Y is > -Grazing or < FromAbove)
            return null;
        var point = ray.At((Object.Position.Y - ray.Origin.Y) / ray.Direction.Y);
        return
            NearestWall(point, wall => Vector3.Dot(ray.Direction, wall.Object.Forward) < 0) is { } near
            && Vector3.Distance(near.Point, point) < BuiltWall.Thickness * RoomSpace.Metre
            && Vector3.Dot(point - near.Point, near.Wall.Object.Forward) > 0
            ? WallPlace.Of(near.Wall, point with { Y = height })
            : null;
    }

    /// <summary>
    /// Where somebody means to hang something who points at the floor: at the same height on the nearest wall whose face he sees.
    /// </summary>
    public WallPlace? WallBehind(Ray ray, float height)
    {
        if (ray.Direction.Y > -Grazing)
            return null;
        // From above he sees no face, and points at the thing itself.
        var above = ray.Direction.Y < FromAbove;
        var point = ray.At(((above ? height : Object.Position.Y) - ray.Origin.Y) / ray.Direction.Y);
        return NearestWall(point, wall => above || Vector3.Dot(ray.Direction, wall.Object.Forward) > Grazing) is { } near
            ? near with
            {
                Y = WallPlace.Of(near.Wall, point with { Y = height }).Y,
            }
            : null;
    }

    /// <summary>The place on any wall that is nearest to a point.</summary>
    public WallPlace? NearestWall(Vector3 point, Predicate<BuiltWall>? counts = null)
    {
        WallPlace? nearest = null;
        foreach (var wall in BuiltWalls)
        {
            if (counts?.Invoke(wall) == false)
                continue;
            var place = WallPlace.Of(wall, point);
            place = place with { X = Math.Clamp(place.X, 0, wall.Length) };
            if (nearest is not { } best || Vector3.DistanceSquared(place.Point, point) < Vector3.DistanceSquared(best.Point, point))
                nearest = place;
        }
        return nearest;
    }

    /// <summary>The wall that a product hangs on, and where.</summary>
    public WallPlace? PlaceOf(OnWall item)
    {
        var at = item.Object.Position;
        foreach (var wall in BuiltWalls)
        {
            if (Vector3.Dot(wall.Object.Forward, item.Object.Forward) < 0.999f)
                continue;
            if (Math.Abs(Vector3.Dot(at - wall.Object.Position, wall.Object.Forward)) > Close * RoomSpace.Metre)
                continue;
            if (
                WallPlace.Of(wall, at) is { X: var x, Y: var y } place
                && x > -Close
                && x < wall.Length + Close
                && y > -Close
                && y < wall.Height + Close
            )
                return place;
        }
        return null;
    }

    /// <summary>
    /// The free stretch of wall in which a product hangs, in metres from the wall's left end: it reaches from one opening, or end, to the
    /// next.
    /// </summary>
    public (float From, float To) StretchAround(OnWall item, WallPlace place)
    {
        var (from, to) = (0f, place.Wall.Length);
        var half = item.Extent.X / 2;
        foreach (var (other, there) in Neighbours(item, place.Wall))
        {
            if (!other.needHole)
                continue;
            var (left, right) = (there.X - other.Extent.X / 2, there.X + other.Extent.X / 2);
            // What hangs before an opening belongs to all of the wall.
            if (right <= place.X - half + Close)
                from = Math.Max(from, right);
            else if (left >= place.X + half - Close)
                to = Math.Min(to, left);
        }
        return (from, to);
    }

    /// <summary>
    /// The place on the same wall that is nearest to the wished one and where the product fits; nothing when the wall is full.
    /// </summary>
    /// <param name="clear">It does not hang before doors and windows either.</param>
    /// <param name="inSight">Nor behind what stands at the wall, but for curtains: they belong to their window.</param>
    public WallPlace? FreePlace(OnWall item, WallPlace wish, bool clear = false, bool inSight = false)
    {
        var (wall, size) = (wish.Wall, item.Extent);
        if (size.X > wall.Length + 1e-3f || size.Y > wall.Height + Close)
            return null;
        var y = item.fromBot
            ? size.Y / 2
            : Math.Clamp(wish.Y, Math.Min(size.Y, wall.Height) / 2, wall.Height - Math.Min(size.Y, wall.Height) / 2);
        var (first, last) = (size.X / 2, Math.Max(size.X / 2, wall.Length - size.X / 2));

        var taken = new List<(float From, float To)>();
        // A wall cannot open twice in one place, whatever the user lets products do.
        var loose = !clear && Designer.ContactRules.Rest(Object.World!.Space);
        foreach (var (other, there) in Neighbours(item, wall))
        {
            var apart = (other.Extent + size) / 2;
            var stopped =
                other.needHole && item.needHole || !loose && !MayShare(item, other, clear) && Math.Abs(there.Y - y) < apart.Y - 1e-3f;
            if (stopped)
                taken.Add((there.X - apart.X + 1e-4f, there.X + apart.X - 1e-4f));
        }
        if (item.IsInTheWay && !loose)
            taken.AddRange(StandBefore(wall, item, y, item.size.Z, 1e-3f));
        else if (inSight && !item.IsCurtain)
            taken.AddRange(StandBefore(wall, item, y, Passage, Frame));
        bool IsFree(float x) => x >= first - 1e-4f && x <= last + 1e-4f && !taken.Exists(stretch => x > stretch.From && x < stretch.To);

        var wished = Math.Clamp(wish.X, first, last);
        if (IsFree(wished))
            return new WallPlace(wall, wished, y);
        float? nearest = null;
        foreach (var x in taken.SelectMany(stretch => (float[])[stretch.From, stretch.To]))
            if (IsFree(x) && !(Math.Abs(x - wished) >= Math.Abs((nearest ?? float.MaxValue) - wished)))
                nearest = x;
        return nearest is { } found ? new WallPlace(wall, found, y) : null;
    }

    /// <summary>The nearest free place on any wall. One that faces as the product does now comes before those round the corner.</summary>
    public WallPlace? NearestPlace(OnWall item, Vector3 wish, bool clear = false, bool inSight = false)
    {
        WallPlace? nearest = null;
        var least = float.MaxValue;
        foreach (var wall in BuiltWalls)
        {
            if (FreePlace(item, WallPlace.Of(wall, wish), clear, inSight) is not { } place)
                continue;
            var turn = 1 - Vector3.Dot(wall.Object.Forward, item.Object.Forward);
            var cost = Vector3.Distance(place.Point, wish) + turn * RoomSpace.Metre;
            if (cost < least)
                (nearest, least) = (place, cost);
        }
        return nearest;
    }

    /// <summary>Metres of a frame's lower edge that a worktop may hide: windows come a little lower than kitchens are high.</summary>
    const float Frame = 0.05f;

    /// <summary>What stands within so many metres before a wall hides what hangs there, and keeps a door from opening.</summary>
    const float Passage = 0.8f;

    /// <summary>Something that stands at a wall would hide a part of a door or a window.</summary>
    public bool IsBeforeOpening(SceneObject product)
    {
        if (product.Get<BoxCollider>() is not { Enabled: true } box)
            return false;
        foreach (var item in onWalls)
        {
            if (!item.Exists() || !item.needHole || PlaceOf(item) is not { } place)
                continue;
            var (inwards, aside) = (-place.Wall.Object.Forward, place.Wall.Object.Right);
            if (Vector3.Dot(box.Middle - place.Wall.Object.Position, inwards) - box.Reach(inwards) > Deep * RoomSpace.Metre)
                continue;
            var at = WallPlace.Of(place.Wall, box.Middle);
            if (
                Math.Abs(at.X - place.X) < box.Reach(aside) / RoomSpace.Metre + item.Extent.X / 2 - Close
                && Math.Abs(at.Y - place.Y) < box.Reach(Vector3.UnitY) / RoomSpace.Metre + item.Extent.Y / 2 - Frame
            )
                return true;
        }
        return false;
    }

    /// <summary>The stretches of wall that furniture takes from something that hangs at this height.</summary>
    /// <param name="depth">Metres from the wall within which it stands in the way.</param>
    /// <param name="overlap">Metres by which it may reach up to it.</param>
    IEnumerable<(float From, float To)> StandBefore(BuiltWall wall, OnWall item, float y, float depth, float overlap)
    {
        var (inwards, half) = (-wall.Object.Forward, item.Extent / 2);
        foreach (var product in Object.World!.Tagged(PlacedProducts.Tag))
        {
            if (
                product.Get<OnWall>() is not null
                || product.Layer == Designer.ContactRules.Loose
                || product.Get<BoxCollider>() is not { Enabled: true } box
            )
                continue;
            if (Vector3.Dot(box.Middle - wall.Object.Position, inwards) - box.Reach(inwards) > depth * RoomSpace.Metre)
                continue;
            var place = WallPlace.Of(wall, box.Middle);
            var up = box.Reach(Vector3.UnitY) / RoomSpace.Metre;
            var aside = box.Reach(wall.Object.Right) / RoomSpace.Metre;
            if (Math.Abs(place.Y - y) < up + half.Y - overlap)
                yield return (place.X - aside - half.X, place.X + aside + half.X);
        }
    }

    IEnumerable<(OnWall Item, WallPlace Place)> Neighbours(OnWall item, BuiltWall wall)
    {
        foreach (var other in onWalls)
            if (other != item && other.Exists() && PlaceOf(other) is { } place && place.Wall == wall)
                yield return (other, place);
    }

    /// <summary>What needs no hole may hang before a window, and curtains before everything.</summary>
    static bool MayShare(OnWall one, OnWall other, bool clear) =>
        one.IsCurtain || other.IsCurtain || !clear && one.needHole != other.needHole;

    /// <summary>Whether all of it lies on a wall, also after the walls were built anew.</summary>
    public bool StillHangs(OnWall item)
    {
        if (PlaceOf(item) is not { } place)
            return false;
        var half = item.Extent / 2;
        return place.X - half.X > -Close
            && place.X + half.X < place.Wall.Length + Close
            && place.Y - half.Y > -Close
            && place.Y + half.Y < place.Wall.Height + Close;
    }
}
