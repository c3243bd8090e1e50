using System.Numerics;
using Engine;
using Venmora.Products;

namespace Venmora.RoomPlan;

// With what things on a wall are in line: edge to edge, middle over middle.
public sealed partial class Appartment
{
    /// <summary>Metres within which something falls in line with what hangs or stands there.</summary>
    const float Catches = 0.05f;

    /// <summary>
    /// Something is in line with a neighbour when its middle is at a certain place along the wall, or at a certain height.
    /// </summary>
    /// <param name="Middle">That place, or height.</param>
    /// <param name="Line">Where the line through both of them lies.</param>
    /// <param name="From">How far the neighbour reaches along that line.</param>
    readonly record struct Alignment(bool Upright, float Middle, float Line, float From, float To);

    IEnumerable<Alignment> AlignmentsOf(OnWall item, WallPlace place)
    {
        var own = item.Extent / 2;
        foreach (var (other, there) in Neighbours(item, place.Wall))
        {
            var (half, at) = (other.Extent / 2, new Vector2(there.X, there.Y));
            var (low, high) = (at - half, at + half);
            // At its side the two touch, above and below it their edges are in line.
            var aside = Math.Abs(there.Y - place.Y) < half.Y + own.Y - Catches;
            foreach (var side in (int[])[-1, 1])
            {
                yield return new(true, at.X + side * (aside ? half.X + own.X : half.X - own.X), at.X + side * half.X, low.Y, high.Y);
                yield return new(false, at.Y + side * (half.Y - own.Y), at.Y + side * half.Y, low.X, high.X);
            }
            // Two of the same size have told it by their edges.
            if (!aside && Math.Abs(half.X - own.X) > 1e-3f)
                yield return new(true, at.X, at.X, low.Y, high.Y);
            if (Math.Abs(half.Y - own.Y) > 1e-3f)
                yield return new(false, at.Y, at.Y, low.X, high.X);
        }
        foreach (var product in Object.World!.Tagged(PlacedProducts.Tag))
        {
            if (
                product.Get<OnWall>() is not null
                || product.Layer == Designer.ContactRules.Loose
                || product.Get<BoxCollider>() is not { Enabled: true } box
            )
                continue;
            var inwards = -place.Wall.Object.Forward;
            if (Vector3.Dot(box.Middle - place.Wall.Object.Position, inwards) - box.Reach(inwards) > Deep * RoomSpace.Metre)
                continue;
            var (middle, up) = (WallPlace.Of(place.Wall, box.Middle), box.Reach(Vector3.UnitY) / RoomSpace.Metre);
            if (middle.Y + up < place.Y)
                yield return new(true, middle.X, middle.X, middle.Y, middle.Y + up);
        }
    }

    /// <summary>
    /// The wished place, or one just beside it that is in line with a neighbour or with the middle of the furniture below.
    /// </summary>
    public WallPlace InLine(OnWall item, WallPlace wish, bool heightToo)
    {
        var (place, nearX, nearY) = (wish, Catches, Catches);
        foreach (var found in AlignmentsOf(item, wish))
        {
            var away = Math.Abs(found.Middle - (found.Upright ? wish.X : wish.Y));
            if (found.Upright && away < nearX)
                (place, nearX) = (place with { X = found.Middle }, away);
            else if (!found.Upright && heightToo && away < nearY)
                (place, nearY) = (place with { Y = found.Middle }, away);
        }
        return place;
    }

    /// <summary>The lines that show with what something is in line where it hangs, in the world.</summary>
    public IEnumerable<(Vector3 From, Vector3 To)> LinesOf(OnWall item)
    {
        if (PlaceOf(item) is not { } place)
            yield break;
        var half = item.Extent / 2;
        var inLine = AlignmentsOf(item, place).Where(found => Math.Abs(found.Middle - (found.Upright ? place.X : place.Y)) < 2e-3f);
        // A row of neighbours has one line.
        foreach (var line in inLine.GroupBy(found => (found.Upright, MathF.Round(found.Line * 200))))
        {
            var (upright, at) = (line.Key.Upright, line.First().Line);
            var (middle, reach) = upright ? (place.Y, half.Y) : (place.X, half.X);
            var from = Math.Min(line.Min(found => found.From), middle - reach);
            var to = Math.Max(line.Max(found => found.To), middle + reach);
            yield return upright
                ? ((place with { X = at, Y = from }).Point, (place with { X = at, Y = to }).Point)
                : ((place with { X = from, Y = at }).Point, (place with { X = to, Y = at }).Point);
        }
    }

    /// <summary>
    /// The height at which something new hangs: its upper edge, or the middle of a picture, is in line with the nearest thing of its kind
    /// on that wall.
    /// </summary>
    public float? HeightBeside(OnWall item, WallPlace wish)
    {
        var near = Neighbours(item, wish.Wall)
            .Where(other => other.Item.IsLike(item))
            .OrderBy(other => Math.Abs(other.Place.X - wish.X))
            .Select(other => ((OnWall, WallPlace)?)other)
            .FirstOrDefault();
        if (near is not var (other, there))
            return null;
        return item.IsInTheWay || item.needHole ? there.Y + (other.Extent.Y - item.Extent.Y) / 2 : there.Y;
    }
}
