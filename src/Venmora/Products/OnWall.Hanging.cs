using System.Globalization;
using System.Numerics;
using Engine;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Products;

// How a product keeps to its wall. The wall opens behind it by itself: see Appartment.
public partial class OnWall
{
    /// <summary>The room that it belongs to.</summary>
    public Appartment? app { get; private set; }

    /// <summary>It has a place already and does not look for one when it first appears.</summary>
    public bool ObjectRepeatingMode { get; set; }

    /// <summary>Degrees by which it is turned on the wall.</summary>
    public float zAngle => Object.WorldAngles.Z;

    // Its own labels, which are read while it is selected.
    public WorldText? distanceToLeft { get; set; }
    public WorldText? distanceToRight { get; set; }
    public WorldText? distanceToDown { get; set; }
    public WorldText? distanceToUp { get; set; }

    /// <summary>The width and height that it takes up on the wall, in metres, turned as it is.</summary>
    public Vector2 Extent
    {
        get
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(zAngle));
            return new Vector2(size.X * Math.Abs(cos) + size.Y * Math.Abs(sin), size.X * Math.Abs(sin) + size.Y * Math.Abs(cos));
        }
    }

    protected override void OnEnabled()
    {
        app = (Object.World!.Find("SceneObjects") ?? Object.Parent)?.FirstBelow<Appartment>();
        app?.AddOnWall(this);
        StandInTheWay();
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        if (app is null)
            return;
        if (!ObjectRepeatingMode && Repository.CurrentOrNone is not { IsLoadProject: true })
            HangItself();
        if (Get<BoxCollider>() is { } box)
            size = size with { Z = MathF.Round(box.Size.Z * Math.Abs(Object.LocalScale.Z), 3) };
    }

    /// <summary>
    /// Finds its first place: on the wall before the camera, at the height that its kind hangs at. False when no wall has room.
    /// </summary>
    public bool HangItself()
    {
        ObjectRepeatingMode = true;
        if (app is not { } room)
            return false;
        var ray = room.findPlace();
        var wish = room.WallOn(ray)?.Point ?? ray.Origin;
        if (room.NearestWall(wish) is { } near && HeightOn(near) is { } high)
            wish.Y = (near with { Y = high }).Point.Y;
        return HangAt(
            room.NearestPlace(this, wish, clear: true, inSight: true)
                ?? room.NearestPlace(this, wish, clear: true)
                ?? room.NearestPlace(this, wish)
        );
    }

    /// <summary>Where its middle is when it hangs as high as its kind does, in the world.</summary>
    public float UsualHeight =>
        ActivateKitchenSystem && app is { } room
            ? room.Object.Position.Y + Math.Min(room.UpperHeight(this, Extent.Y), (room.height - Extent.Y / 2) * RoomSpace.Metre)
            : (app?.Object ?? Object).PointToWorld(new Vector3(0, UpperKitchenObject_DefaultFloorHeight / 100 + Extent.Y / 2, 0)).Y;

    /// <summary>Something new goes to the wall that a ray meets; it stays where it is when there is none, or no room on it.</summary>
    public void Move(Ray ray)
    {
        if (Met(ray, hidden: true) is not { } met)
            return;
        height = HeightOn(met);
        Move(met, SteadyElsewhere);
    }

    /// <summary>On a new wall, who points at it where it would hang means that height. Cabinets have no other.</summary>
    float SteadyElsewhere => ActivateKitchenSystem ? float.MaxValue : Extent.Y / 2 + Steady;

    /// <summary>In metres: that of its neighbours on this wall, else that of its kind.</summary>
    float? HeightOn(WallPlace place) =>
        app!.HeightBeside(this, place)
        ?? (UpperKitchenObject_DefaultFloorHeight > 0 ? UpperKitchenObject_DefaultFloorHeight / 100 + Extent.Y / 2 : null);

    /// <summary>Hangs beside it on equal terms: cabinets beside cabinets, windows beside windows, pictures beside pictures.</summary>
    internal bool IsLike(OnWall other) =>
        (needHole, fromBot, IsInTheWay) == (other.needHole, other.fromBot, other.IsInTheWay)
        && !IsCurtain
        && !other.IsCurtain
        && objectType == other.objectType;

    /// <param name="steady">Metres by which the wish may lie above or below its height before another one is meant.</param>
    void Move(WallPlace wish, float steady)
    {
        if (height is { } own && Math.Abs(wish.Y - own) < steady)
            wish = wish with { Y = own };
        else
            height = null;
        HangAt(app!.FreePlace(this, app.InLine(this, wish, heightToo: height is null)));
    }

    /// <summary>So far the hand may go up or down by itself.</summary>
    const float Steady = 0.15f;

    /// <summary>The height that it keeps while it is moved along, until the hand clearly wants another one.</summary>
    float? height;

    /// <summary>
    /// Where a ray leads it: to the wall that it meets, on along its own wall, or to the wall that is nearest to a place on the floor.
    /// </summary>
    /// <param name="hidden">Also to a wall on which it cannot be seen from there.</param>
    WallPlace? Met(Ray ray, bool hidden = false) =>
        app?.WallOn(ray)
        ?? (hidden ? app?.WallAtFoot(ray, Object.Position.Y) : null)
        ?? OnOwnWall(ray)
        ?? app?.WallBehind(ray, Object.Position.Y);

    WallPlace? OnOwnWall(Ray ray)
    {
        if (app?.PlaceOf(this) is not { } place)
            return null;
        var (face, ahead) = (place.Wall.Object, Vector3.Dot(ray.Direction, place.Wall.Object.Forward));
        if (ahead < Appartment.Grazing)
            return null;
        return WallPlace.Of(place.Wall, ray.At(Vector3.Dot(face.Position - ray.Origin, face.Forward) / ahead));
    }

    /// <summary>Takes a place that has been found; false when there is none.</summary>
    internal bool HangAt(WallPlace? place)
    {
        if (place is not { } found)
            return false;
        var roll = zAngle;
        Object.Position = found.Point;
        Object.Rotation = found.Wall.Object.Rotation * Engine.Angles.Rotation(new Vector3(0, 0, roll));
        TellDistances();
        return true;
    }

    /// <summary>Takes the place nearest to where it is now, after it was turned or resized. False when there is none on its wall.</summary>
    public bool Settle() => app?.PlaceOf(this) is { } place && HangAt(app.FreePlace(this, place));

    /// <summary>The room was built anew. False when no wall has a place for it any more.</summary>
    internal bool HangAgain() => app is { } room && HangAt(room.NearestPlace(this, Object.Position));

    /// <summary>Finds its place on the walls as they stand now.</summary>
    public void wallChanged() => HangAgain();

    Pose before;

    /// <summary>It is picked up.</summary>
    public void Taken()
    {
        ObjectRepeatingMode = true;
        before = Pose.Of(Object);
    }

    public static void SayNoRoom(World world) =>
        world.Interface.Toast(
            Texts.Of(
                624,
                "Ürün buraya sığmıyor. Duvarda boş bir yer seçin.",
                "The product does not fit here. Choose a free place on the wall."
            ),
            "warning",
            error: true
        );

    /// <summary>It is put down. Where it does not fit it goes to the nearest place where it does, or back to where it was.</summary>
    public void Placed()
    {
        if (app is not null && !HangAgain())
        {
            if (before != default)
                before.Give(Object);
            SayNoRoom(Object.World!);
        }
        PlacedProducts.Current?.TellMoved(Object, before);
    }

    public void SetWidth(float metres) => Resize(size with { X = metres == 0 ? size.X : metres });

    public void SetHeight(float metres) => Resize(size with { Y = metres == 0 ? size.Y : metres });

    void Resize(Vector3 to)
    {
        if (size == to)
            return;
        (var was, size) = (size, to);
        Taken();
        // The wall would be open wider than it is.
        if (HangAgain())
            Placed();
        else
        {
            size = was;
            SayNoRoom(Object.World!);
        }
    }

    // Distances from its edges in centimetres. Along the wall they end at the next opening.
    public int GetDistenceToLeft() => Measure(place => place.X - Extent.X / 2 - app!.StretchAround(this, place).From);

    public int GetDistenceToRight() => Measure(place => app!.StretchAround(this, place).To - place.X - Extent.X / 2);

    public int GetDistenceToDown() => Measure(place => place.Y - Extent.Y / 2);

    public int GetDistenceToUp() => Measure(place => place.Wall.Height - place.Y - Extent.Y / 2);

    int Measure(Func<WallPlace, float> distance) => app?.PlaceOf(this) is { } place ? (int)MathF.Round(distance(place) * 100) : 0;

    /// <summary>Goes along its wall and up, in metres, as far as there is room.</summary>
    internal void Shift(float aside, float up)
    {
        if (app?.PlaceOf(this) is { } place)
            HangAt(app.FreePlace(this, place with { X = place.X + aside, Y = place.Y + up }));
    }

    /// <summary>Hangs so many metres above the floor. False when that is too high or something is in the way.</summary>
    internal bool HangAbove(float height) => app?.PlaceOf(this) is { } place && HangExactly(place with { Y = height + Extent.Y / 2 });

    /// <summary>Takes a place if there is room, and no other one.</summary>
    /// <param name="tolerance">Metres by which it may give way.</param>
    internal bool HangExactly(WallPlace wish, bool clear = false, float tolerance = 1e-3f) =>
        ExactPlace(wish, clear, tolerance) is { } found && HangAt(found);

    WallPlace? ExactPlace(WallPlace wish, bool clear, float tolerance) =>
        app?.FreePlace(this, wish, clear) is { } found && Math.Abs(found.Y - wish.Y) < tolerance && Math.Abs(found.X - wish.X) < tolerance
            ? found
            : null;

    /// <summary>
    /// Whether it has room there, beside its neighbours and clear of doors and windows, to the millimetres that stored places are off by.
    /// </summary>
    internal bool Fits(WallPlace wish) => ExactPlace(wish, clear: true, tolerance: 0.005f) is not null;

    /// <summary>
    /// Takes another size about its middle, its lower edge stays at its height. False when the wall has no room: it gives way to its
    /// neighbours by no more than it grows.
    /// </summary>
    /// <param name="held">The way to an edge that stays too.</param>
    internal bool KeepLowerEdge(Action resize, Vector3? held = null)
    {
        if (app?.PlaceOf(this) is not { } place)
            return false;
        var (was, low) = (Extent, place.Y - Extent.Y / 2);
        resize();
        var grown = (Extent.X - was.X) / 2;
        var wish = new WallPlace(place.Wall, place.X - grown * Vector3.Dot(held ?? default, place.Wall.Object.Right), low + Extent.Y / 2);
        return app.FreePlace(this, wish) is { } found && Math.Abs(found.X - wish.X) < Math.Max(0, grown) + 1e-3f && HangAt(found);
    }

    /// <summary>Writes the distances on the labels.</summary>
    public void TellDistances()
    {
        Tell(distanceToLeft, GetDistenceToLeft);
        Tell(distanceToRight, GetDistenceToRight);
        Tell(distanceToDown, GetDistenceToDown);
        Tell(distanceToUp, GetDistenceToUp);
    }

    static void Tell(WorldText? label, Func<int> distance)
    {
        if (label.Exists())
            label.Text = (distance() * 0.01m).ToString("0.##", CultureInfo.CurrentCulture) + "m";
    }
}
