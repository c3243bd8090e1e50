using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>How far the selected wall product is from the floor, the ceiling and whatever is beside it, written in between.</summary>
public sealed class WallDistances : Component, ILateUpdate
{
    /// <summary>Shorter ones would lie on the product.</summary>
    const int Shortest = 12;

    readonly TouchControl touch;
    readonly SceneObject[] labels;

    public WallDistances(TouchControl touch)
    {
        this.touch = touch;
        labels = [.. Enumerable.Range(0, 4).Select(i => new SceneObject("Distance" + i, new Image { Colour = Palette.Surface, Radius = 6, Elevation = 1 }, new Row { Padding = (8, 3) })
        {
            Rect = { Free = true },
            Children = { Ui.Label("Text", "", TextStyle.Micro.Amount) }
        }.Hidden())];
        _ = new SceneObject("WallDistances", this).With(labels).Filling().Hidden();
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

    void Follow() => Object.Shown = !Rests && touch.selectedObject.OrNone()?.Get<OnWall>() is not null;

    /// <summary>Whether something of this place and size would lie on one of the lengths.</summary>
    public bool Hides(Vector2 corner, Vector2 size)
    {
        if (!Object.ShownInTree) return false;
        foreach (var label in labels)
        {
            var (own, length) = (Object.World!.Interface.PlaceOf(label).Corner - Object.World.Interface.PlaceOf(Object).Corner, label.Rect.Size);
            if (label.Shown && corner.X < own.X + length.X && own.X < corner.X + size.X && corner.Y < own.Y + length.Y && own.Y < corner.Y + size.Y) return true;
        }
        return false;
    }

    void ILateUpdate.LateUpdate()
    {
        if (Camera.Main is not { } camera || touch.selectedObject.OrNone()?.Get<OnWall>() is not { app: { } room } item || room.PlaceOf(item) is not { } place) return;
        var (half, (from, to)) = (item.Extent / 2, room.StretchAround(item, place));
        Tell(0, item.GetDistenceToLeft(), place with { X = (from + place.X - half.X) / 2 }, camera);
        Tell(1, item.GetDistenceToRight(), place with { X = (to + place.X + half.X) / 2 }, camera);
        // Seen from above, heights lie over each other.
        var above = Math.Abs(camera.Object.Forward.Y) > 0.9f;
        Tell(2, above ? 0 : item.GetDistenceToDown(), place with { Y = (place.Y - half.Y) / 2 }, camera);
        Tell(3, above ? 0 : item.GetDistenceToUp(), place with { Y = (place.Wall.Height + place.Y + half.Y) / 2 }, camera);
    }

    void Tell(int number, int distance, WallPlace at, Camera camera)
    {
        var label = labels[number];
        var seen = camera.WorldToScreen(at.Point);
        label.Shown = distance >= Shortest && seen.Z > 0;
        if (!label.Shown) return;
        label.FirstBelow<Text>()!.Content = $"{distance} cm";
        var ui = Object.World!.Interface;
        var place = ui.ToElement(Object, new Vector2(seen.X, seen.Y)) - label.Rect.Size / 2;
        label.Rect.Pin(0, 1, MathF.Round(ui.Mirrored ? Object.Rect.Size.X - place.X - label.Rect.Size.X : place.X), -MathF.Round(place.Y));
    }
}
