using System.Numerics;
using Engine;
using Venmora.Designer.Measure;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>Views that show the whole room, whatever shape the window has.</summary>
public sealed class RoomViews
{
    readonly TBOrbit orbit;
    readonly Appartment room;

    public RoomViews(TBOrbit orbit, Appartment room)
    {
        (this.orbit, this.room) = (orbit, room);
        room.Recentring += by => Follow(by * RoomSpace.Metre);
    }

    /// <summary>The room has a new middle. Seen from the camera, all that nobody has moved stands where it did.</summary>
    void Follow(Vector3 by)
    {
        var stays = Standpoint == standpointThen;
        orbit.Follow(by);
        if (stays)
            standpointThen = Standpoint;
        if (own is { } view)
            own = view with { Pan = view.Pan + by };
    }

    /// <summary>Room left around what is shown whole.</summary>
    const float Margin = 1.08f;

    /// <summary>Pixels that the bars take from the view's lower and left edge.</summary>
    const float LowerEdge = 76,
        LeftEdge = 72;

    Action? last;
    (float, float, float, float, Vector3, float?) standpointThen;

    (float, float, float, float, Vector3, float?) Standpoint =>
        (orbit.IdealDistance, orbit.OrthographicDistance, orbit.IdealYaw, orbit.IdealPitch, orbit.IdealPanOffset, orbit.zoomSlider?.Value);

    /// <summary>What the view was framed for, in the same space as <see cref="Furniture"/>.</summary>
    Vector3[]? framed;

    /// <summary>What is higher than one's eyes, from its nearer left to its farther right corner, in the same space.</summary>
    readonly List<(Vector2 Near, Vector2 Far)> tall = [];
    bool again;

    /// <summary>
    /// The window has another shape: whoever has not moved since sees the same again, whatever he has put into the room meanwhile.
    /// </summary>
    public void FitAgain()
    {
        if (Standpoint != standpointThen)
            return;
        again = true;
        last?.Invoke();
        again = false;
    }

    /// <summary>The room has other walls: they may stand before whoever has not moved since.</summary>
    public void FitRoom()
    {
        if (Standpoint == standpointThen)
            last?.Invoke();
    }

    /// <summary>From now on the view is the user's own, wherever it came from.</summary>
    public void Stay() => last = null;

    void Remember(Action view) => (last, standpointThen) = (view, Standpoint);

    /// <summary>
    /// How the user has looked at the room before he went above it or walked in it; absent where that was the usual view.
    /// </summary>
    (float Distance, float Yaw, float Pitch, Vector3 Pan, float Lens)? own;

    /// <summary>To be called before the camera goes elsewhere for a while.</summary>
    public void Leave()
    {
        if (orbit is { isTopView: false, backgroundActive: false, Locked: false })
            own =
                Standpoint == standpointThen && last == ShowUsual
                    ? null
                    : (orbit.IdealDistance, orbit.IdealYaw, orbit.IdealPitch, orbit.IdealPanOffset, orbit.Need<Camera>().FieldOfView);
    }

    /// <summary>The user finds the view again that he has left.</summary>
    public void Return()
    {
        if (own is not { } view || orbit.Locked || orbit.backgroundActive)
        {
            ShowUsual();
            return;
        }
        orbit.ResetView();
        (orbit.IdealDistance, orbit.IdealYaw, orbit.IdealPitch, orbit.IdealPanOffset) = (view.Distance, view.Yaw, view.Pitch, view.Pan);
        orbit.Need<Camera>().FieldOfView = view.Lens;
        if (orbit.zoomSlider.Exists())
            orbit.zoomSlider.Value = view.Lens;
        last = null;
    }

    /// <summary>As one sees a room on entering it: it fills the picture.</summary>
    public void ShowUsual() => Show(whole: false);

    /// <summary>From a little above, with all of the room in sight. Before a photo that is where fitting it begins.</summary>
    public void ShowWhole()
    {
        if (orbit is { backgroundActive: true, isTopView: false, Locked: false })
            orbit.BackgroundView();
        else
            Show(whole: true);
    }

    void Show(bool whole)
    {
        orbit.ResetView();
        if (orbit.Locked || orbit.backgroundActive)
            return;
        own = null;
        if (!again)
            framed = Furniture(RoomInView().Middle);
        if (whole || !Enter())
            LookInto(whole);
        Remember(whole ? ShowWhole : ShowUsual);
    }

    /// <summary>From a little above, or into a doll's house where the room turns corners.</summary>
    void LookInto(bool whole)
    {
        var floor = Floor;
        if (!floor.IsStraightInFront || floor.TurnsCorners || floor.HiddenFrom(orbit.IdealYaw, orbit.IdealPitch) > Behind)
            (orbit.IdealYaw, orbit.IdealPitch) = (floor.ClearestYaw(DollsHouse), DollsHouse);
        var (middle, size, reach) = RoomInView();
        var turn = Matrix4x4.CreateRotationY(float.DegreesToRadians(orbit.IdealYaw));
        var (free, bars) = FreeOf(reach);
        // Of a furnished room the walls' upper edges and empty corners may lie outside the picture.
        const float lived = 0.85f;
        var points =
            !whole && framed is { } furniture
                ? furniture.Concat(OuterCorners(size).Select(corner => new Vector3(corner.X * lived, -size.Y / 2, corner.Y * lived)))
                : Edges(OuterCorners(size), size.Y);
        var (aside, distance) = Framed(
            [.. points.Select(point => Vector3.TransformNormal(point, Matrix4x4.Transpose(turn)))],
            free / Margin,
            orbit.IdealPitch,
            whole: true
        );
        aside -= Tilted(bars * reach * distance, orbit.IdealPitch);
        LookAt(middle + Vector3.TransformNormal(aside, turn), distance);
    }

    /// <summary>
    /// Whoever enters stands a little inside. Not done where the room turns a corner and some of it would stay out of sight.
    /// </summary>
    bool Enter()
    {
        var floor = Floor;
        if (!floor.IsStraightInFront)
            return false;
        var (middle, size, reach) = RoomInView();
        var pitch = 10f;
        var (aside, distance) = Framed(
            Edges([new(-size.X / 2, -0.35f * size.Z), new(size.X / 2, -0.35f * size.Z)], size.Y),
            reach,
            pitch,
            whole: false
        );
        if (framed is { } furniture)
        {
            // Standing before the furniture, not before the room: as a photographer would.
            const float level = 7;
            var (free, bars) = FreeOf(reach);
            // Before the middle of the view hangs what is put on a wall.
            bars.X = 0;
            var (nearer, closer) = Framed(furniture, free / Close, level, whole: true);
            nearer -= Tilted(bars * reach * closer, level);
            if (floor.TurnsCorners && !(closer < distance && floor.IsInSight(furniture, nearer.X, nearer.Z - closer)))
                return false;
            // A step back is fine where the view is narrow; the whole depth of the room is not.
            if (closer < distance * 1.25f)
                (pitch, aside, distance) = (level, nearer, closer);
        }
        else if (floor.TurnsCorners)
            return false;
        if (StepPast(new(aside.X, aside.Z), MathF.Cos(float.DegreesToRadians(pitch)) * distance, reach.X) is not { } step)
            return false;
        distance *= step;
        orbit.IdealPitch = pitch;
        LookAt(middle + aside, distance);
        return true;
    }

    /// <summary>Whoever would look at the back of a wardrobe stands before it.</summary>
    /// <returns>The share of the distance that is left; nothing when he would leave most of the room behind or beside him.</returns>
    float? StepPast(Vector2 aim, float distance, float reach)
    {
        const float much = 0.25f,
            least = 0.35f,
            before = 0.1f * RoomSpace.Metre;
        var left = distance;
        while (tall.FindIndex(Covers) is >= 0 and var found)
            left = aim.Y - tall[found].Far.Y - before;
        return left > least * distance ? left / distance : null;

        // As a share of the picture's width.
        bool Covers((Vector2 Near, Vector2 Far) piece)
        {
            var eye = aim.Y - left;
            if (left <= 0 || piece.Far.Y <= eye || piece.Far.Y > 0)
                return false;
            var away = Math.Max(piece.Near.Y - eye, before);
            float Seen(float x) => Math.Clamp((x - aim.X) / away, -reach, reach);
            return Seen(piece.Far.X) - Seen(piece.Near.X) > much * 2 * reach;
        }
    }

    void LookAt(Vector3 place, float distance)
    {
        orbit.IdealPanOffset = place + FromTarget;
        orbit.IdealDistance = distance;
    }

    /// <summary>Room left around furniture.</summary>
    const float Close = 1.03f;

    /// <summary>The bar of the left edge stands at the right one where people read from there.</summary>
    Vector2 Outwards => new(orbit.Object.World!.Interface.Mirrored ? -1 : 1, 1);

    /// <summary>The share of the view that the bars take from its left and its lower edge.</summary>
    Vector2 Covered(float most)
    {
        var view = orbit.Need<Camera>().PixelRect;
        return Vector2.Min(new Vector2(LeftEdge / view.Z, LowerEdge / view.W) * orbit.Object.World!.Interface.Scale, new Vector2(most));
    }

    /// <summary>What the bars leave of the view, and where its middle lies, from −1 to 1.</summary>
    (Vector2 Reach, Vector2 Middle) FreeOf(Vector2 reach)
    {
        var taken = Covered(most: 0.2f);
        return (reach * (Vector2.One - taken), taken * Outwards);
    }

    /// <summary>A step in the picture, as one in the world.</summary>
    static Vector3 Tilted(Vector2 step, float pitch)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(pitch));
        return new Vector3(step.X, cos * step.Y, sin * step.Y);
    }

    /// <summary>The corners of all that stands in the room, beside its middle; nothing while the room is nearly empty.</summary>
    Vector3[]? Furniture(Vector3 middle)
    {
        const int few = 3;
        // What stands low still wants a wall behind it.
        const float height = 2.2f * RoomSpace.Metre,
            eyes = 1.5f * RoomSpace.Metre;
        tall.Clear();
        var centre = room.Object.Position + middle + new Vector3(0, room.height * RoomSpace.Metre / 2, 0);
        var (products, corners) = (0, new List<Vector3>());
        foreach (var product in room.Object.World!.Tagged(PlacedProducts.Tag))
        {
            if (product.Get<ObjectProperties>() is null or OnWall || product.Get<BoxCollider>() is not { } shape)
                continue;
            // One wardrobe furnishes no room, whatever it holds.
            if (product.Parent?.Nearest<ObjectProperties>() is null or { GroupedObject: true })
                products++;
            var (back, box) = (product.PointToWorld(shape.Centre).Z - centre.Z, shape.Bounds);
            if (box.Max.Y - room.Object.Position.Y > eyes && box.Min.Y - room.Object.Position.Y < eyes)
                tall.Add((new(box.Min.X - centre.X, box.Min.Z - centre.Z), new(box.Max.X - centre.X, box.Max.Z - centre.Z)));
            for (var corner = 0; corner < 8; corner++)
            {
                var at =
                    product.PointToWorld(
                        shape.Centre + shape.Size * new Vector3((corner & 1) - 0.5f, (corner >> 1 & 1) - 0.5f, (corner >> 2) - 0.5f)
                    ) - centre;
                corners.Add(at);
                if (at.Z > back)
                    corners.Add(at with { Y = Math.Max(at.Y, height - room.height * RoomSpace.Metre / 2) });
            }
        }
        return products < few ? null : [.. corners];
    }

    /// <summary>How far down one looks into a room that turns corners: over its walls, as into a doll's house.</summary>
    const float DollsHouse = 38;

    /// <summary>The share of the floor that a wardrobe may hide before the room is looked at from elsewhere.</summary>
    const float Behind = 0.2f;

    FloorInSight Floor =>
        new(room.Corners, room.height, [.. tall.Select(piece => (piece.Near / RoomSpace.Metre, piece.Far / RoomSpace.Metre))]);

    /// <summary>Where the walls meet outside, beside the room's middle.</summary>
    List<Vector2> OuterCorners(Vector3 size)
    {
        if (room.Corners.Count == 0)
            return [new(-size.X / 2, -size.Z / 2), new(size.X / 2, size.Z / 2)];
        var middle = (room.Corners.Aggregate(Vector3.Min) + room.Corners.Aggregate(Vector3.Max)) / 2;
        static float Outside(float inside) => (inside + MathF.CopySign(BuiltWall.Thickness, inside)) * RoomSpace.Metre;
        return [.. room.Corners.Select(corner => corner - middle).Select(corner => new Vector2(Outside(corner.X), Outside(corner.Z)))];
    }

    static Vector3[] Edges(List<Vector2> corners, float height) =>
        [.. corners.SelectMany(corner => (Vector3[])[new(corner.X, -height / 2, corner.Y), new(corner.X, height / 2, corner.Y)])];

    /// <summary>
    /// Where beside the middle a camera that looks down must aim, and from how far away, to have all points in the middle of the picture,
    /// or to have what lies between them fill the picture without losing much of it.
    /// </summary>
    static (Vector3 Aside, float Distance) Framed(Vector3[] points, Vector2 reach, float pitch, bool whole)
    {
        const float leastWidth = 0.4f,
            leastHeight = 0.8f;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(pitch));
        var (shift, distance) = (Vector2.Zero, 2 * points.Max(point => point.Length()));
        // What is near looks larger, so that every step changes a little for the next one.
        for (var step = 0; step < 8; step++)
        {
            var (low, high, nearest) = (new Vector2(float.MaxValue), new Vector2(float.MinValue), float.MaxValue);
            foreach (var point in points)
            {
                var depth = distance - point.Y * sin + point.Z * cos;
                var seen = (new Vector2(point.X, point.Y * cos + point.Z * sin) - shift) / depth;
                (low, high, nearest) = (Vector2.Min(low, seen), Vector2.Max(high, seen), Math.Min(nearest, depth));
            }
            shift += (low + high) / 2 * nearest;
            var share = (high - low) / 2 / reach;
            distance +=
                nearest
                * (
                    (
                        whole
                            ? Math.Max(share.X, share.Y)
                            : Math.Max(Math.Min(share.X, share.Y), Math.Max(share.X * leastWidth, share.Y * leastHeight))
                    ) - 1
                );
        }
        return (new Vector3(shift.X, cos * shift.Y, sin * shift.Y), distance);
    }

    /// <summary>The room from above, all of it.</summary>
    public void ShowFromAbove()
    {
        Leave();
        orbit.TopView();
        if (orbit.Locked)
            return;
        var (middle, size, reach) = RoomInView();
        // What hangs on the near wall must not lie under the bars at the lower edge.
        var covered = Covered(most: 0.3f);
        orbit.OrthographicDistance = Math.Max(size.Z / 2 / (1 - covered.Y), size.X / 2 * reach.Y / reach.X / (1 - covered.X)) * Margin;
        var aside = covered * Outwards * new Vector2(reach.X / reach.Y, 1) * orbit.OrthographicDistance;
        orbit.IdealPanOffset = middle with { X = middle.X + FromTarget.X - aside.X, Z = middle.Z + FromTarget.Z - aside.Y };
        Remember(ShowFromAbove);
    }

    /// <summary>From what the camera turns about to the middle of a room that stands at the origin.</summary>
    Vector3 FromTarget =>
        orbit.target.Exists()
            ? room.Object.Position + new Vector3(0, room.height * RoomSpace.Metre / 2, 0) - orbit.target.Position
            : default;

    /// <summary>
    /// The middle of the room beside its origin, its size, and half of what the camera sees at the distance 1, in world units.
    /// </summary>
    (Vector3 Middle, Vector3 Size, Vector2 Reach) RoomInView()
    {
        var camera = orbit.Need<Camera>();
        var half = MathF.Tan(float.DegreesToRadians(camera.FieldOfView) / 2);
        var reach = new Vector2(half * camera.PixelRect.Z / camera.PixelRect.W, half);
        if (room.Corners.Count == 0)
            return (default, new Vector3(20, room.height * RoomSpace.Metre, 20), reach);
        var (least, most) = (room.Corners.Aggregate(Vector3.Min), room.Corners.Aggregate(Vector3.Max));
        var mean = room.Corners.Aggregate(Vector3.Add) / room.Corners.Count;
        return (
            ((least + most) / 2 - mean) * RoomSpace.Metre,
            (most - least + new Vector3(2 * BuiltWall.Thickness, room.height, 2 * BuiltWall.Thickness)) * RoomSpace.Metre,
            reach
        );
    }
}
