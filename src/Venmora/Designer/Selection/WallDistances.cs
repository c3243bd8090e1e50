/*
 * Draws up to four lengths, from the product's edges along the wall and up and down it. A changed
 * selection or Rests leads to Follow, which shows or hides the picture; LateUpdate refills the
 * list only when the picture is stale. What is typed at a length goes to ProductSteps.SetDistance.
 */
using System.Numerics;
using Engine;
using Venmora.Designer.Measure;
using Venmora.Products;

namespace Venmora.Designer;

/// <summary>How far the selected wall product is from the floor, the ceiling and whatever is beside it.</summary>
public sealed class WallDistances : Component, ILateUpdate
{
    readonly TouchControl touch;
    readonly LengthPicture picture;
    readonly List<Dimension> lengths = [];

    public WallDistances(TouchControl touch, ProductSteps steps)
    {
        (this.touch, picture) = (touch, new LengthPicture { Typed = steps.SetDistance });
        _ = new SceneObject("WallDistances", picture, this).Filling().Hidden();
        touch.Changed += Follow;
    }

    /// <summary>Other lengths stand where these would.</summary>
    public bool Rests
    {
        get;
        set
        {
            field = value;
            Follow();
        }
    }

    /// <summary>
    /// The live list, not a copy: LateUpdate clears and refills it, and it keeps its last content
    /// while hidden.
    /// </summary>
    public IReadOnlyList<Dimension> Lengths => lengths;

    void Follow() => Object.Shown = !Rests && touch.selectedObject.OrNone()?.Get<OnWall>() is not null;

    void ILateUpdate.LateUpdate()
    {
        if (
            Camera.Main is not { } camera
            || touch.selectedObject.OrNone()?.Get<OnWall>() is not { app: { } room } item
            || room.PlaceOf(item) is not { } place
        )
            return;
        var (half, (from, to)) = (item.Extent / 2, room.StretchAround(item, place));
        // Lengths are rebuilt only when this reports a change, so a new value that they depend on
        // must go into the hash.
        if (!picture.IsStale(camera, HashCode.Combine(place, half, from, to, place.Wall.Height)))
            return;
        lengths.Clear();
        // With the place at X 2, half a width of 0.5 and from at 0, the line runs from 1.5 to 0;
        // the number comes from the item.
        Add(item.GetDistenceToLeft(), place with { X = place.X - half.X }, place with { X = from });
        Add(item.GetDistenceToRight(), place with { X = place.X + half.X }, place with { X = to });
        // Seen from above, heights lie over each other.
        if (Math.Abs(camera.Object.Forward.Y) <= 0.9f)
        {
            Add(item.GetDistenceToDown(), place with { Y = place.Y - half.Y }, place with { Y = 0 });
            Add(item.GetDistenceToUp(), place with { Y = place.Y + half.Y }, place with { Y = place.Wall.Height });
        }
        picture.Show(camera, lengths);
    }

    /// <param name="edge">The product's own.</param>
    void Add(int distance, WallPlace edge, WallPlace to)
    {
        // A gap of 0 cm gets no line: its ends would meet, and normalizing a zero vector gives
        // NaN.
        if (distance > 0)
            lengths.Add(
                new Dimension(edge.Point, to.Point, $"{distance} cm", Own: false, Towards: Vector3.Normalize(to.Point - edge.Point))
            );
    }
}
