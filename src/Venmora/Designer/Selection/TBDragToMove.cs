using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>
/// Lets a product follow the pointer across the floor, or up and down. Across the floor only the place counts, not the way there: it stands
/// where the pointer is or, where that is taken, at the nearest place that is free. Up and down it stops at what is in its way.
/// </summary>
public sealed partial class TBDragToMove : Component, IDragged, IPhysicsStep
{
    /// <summary>At this speed the point that was grabbed stays under the pointer.</summary>
    const float UsualSpeed = 60;

    /// <summary>Flatter looks along the floor move things too far with every pixel.</summary>
    const float Steep = 0.12f;

    /// <summary>The share of the way left that is gone in each step.</summary>
    const float Pace = 0.5f;

    Finger? draggingFinger;

    /// <summary>
    /// The point that was grabbed, where the product's origin was then, where it should be and where it has room, all in the world.
    /// </summary>
    Vector3 grabbed,
        startedAt,
        wanted,
        stands;
    Quaternion turnedTo,
        grabbedAs,
        standsAs;
    Appartment? room;
    bool alongFloor,
        isBorne;

    /// <summary>For small things, which go from the floor onto a table and back: from the pointer to their foot, on the screen.</summary>
    Vector2? foot;
    Pose before;
    Borne? borne;
    BackToWall? wall;

    /// <summary>Belongs to the current group, which is dragged as one.</summary>
    public bool grouped { get; set; }

    public bool selected { get; set; }

    /// <summary>Moves up and down only.</summary>
    public bool Y_Axis_Move { get; set; }

    bool GoesUpright => Y_Axis_Move || objectConfigurationActive;

    public bool X_Axis { get; set; } = true;
    public bool Y_Axis { get; set; }
    public bool Z_Axis { get; set; } = true;

    public float MovementSpeed { get; set; } = UsualSpeed;

    public bool dragging { get; private set; }

    public bool Dragging
    {
        get => dragging;
        set
        {
            if (dragging == value)
                return;
            dragging = value;
            if (value)
            {
                before = Pose.Of(Object);
                startedAt = wanted = stands = Object.Position;
                room = objectConfigurationActive ? null : Object.World!.Find("SceneObjects")?.FirstBelow<Appartment>();
                if (Get<ObjectProperties>() is { } record)
                    record.positioned = true;
                borne = objectConfigurationActive ? null : new Borne(Object, before);
                wall = GoesUpright || !room.Exists() ? null : BackToWall.Of(Object, room);
                grabbedAs = standsAs = Object.Rotation;
                return;
            }
            Follow(1);
            if (isBorne && before != Pose.Of(Object))
                Standing.StepDown(Object);
            // They are moved once more with the step that this drag becomes.
            borne?.PutBack();
            // A group tells of its members itself.
            if (Get<ObjectProperties>() is null || PlacedProducts.Current is not { } products)
                return;
            if (before != Pose.Of(Object))
                products.Landing?.Invoke(Object);
            products.TellMoved(Object, before);
        }
    }

    protected override void OnDisabled() => Dragging = false;

    /// <summary>The product goes back to where the drag began. False when there is none.</summary>
    public bool GiveUp()
    {
        if (!dragging)
            return false;
        dragging = false;
        before.Give(Object);
        borne?.PutBack();
        return true;
    }

    public void OnDrag(DragGesture drag)
    {
        if (Object.Get<OnWall>() is not null)
            return;
        if (grouped)
            Object.World!.Find<ProductGroup>("GroupedObjects")?.Drag(drag);
        else
            HandleDrag(drag);
    }

    public void HandleDrag(DragGesture drag)
    {
        if (!Enabled || !selected || KeepsItsPlace || Camera.Main is not { } camera)
            return;
        var finger = drag.Fingers[0];
        if (drag.State == GestureState.Started)
        {
            draggingFinger = finger;
            var ray = camera.ScreenRay(finger.StartPosition);
            grabbed = GrabbedPoint(ray);
            alongFloor = !GoesUpright && ray.Direction.Y < -Steep;
            isBorne = !GoesUpright && Standing.IsBorne(Object);
            // Of what stands above his eyes nobody sees the foot.
            foot =
                isBorne
                && Standing.IsSmall(Object)
                && !Standing.IsRug(Object)
                && camera.Object.Position.Y > Object.Position.Y
                && camera.WorldToScreen(Object.Position - Vector3.UnitY * Lift) is var seen
                    ? new Vector2(seen.X, seen.Y) - finger.StartPosition
                    : null;
            Dragging = true;
        }
        if (!dragging || finger != draggingFinger)
            return;
        if (drag.State == GestureState.Ended)
            Dragging = false;
        else if (
            foot is { } below
            && room.Exists()
            && camera.ScreenRay(finger.Position + below) is var look
            && Sight.Meet(Object.World!, look, except: Object) is { } seen
        )
            wanted = Putting.OnSurface(Object, look, seen, room) + Vector3.UnitY * Lift;
        else if ((foot is null || alongFloor) && Project(camera, finger.Position) is { } to)
        {
            var hand = grabbed + (to - grabbed) * (MovementSpeed / UsualSpeed);
            wanted = wall?.Follow(hand, startedAt - grabbed, grabbedAs) ?? hand + startedAt - grabbed;
        }
    }

    /// <summary>What leans stands on its lowest edge.</summary>
    float Lift => Object.Up.Y < 0.999f && Get<BoxCollider>() is { Bounds.Min.Y: var low } ? Math.Max(0, Object.Position.Y - low) : 0;

    Vector3 GrabbedPoint(Ray ray)
    {
        foreach (var hit in Object.World!.Space.CastAll(ray, TouchControl.Parts).AsEnumerable().Reverse())
            if (hit.Object.IsIn(Object))
                return hit.Point;
        return Object.Position;
    }

    Vector3? Project(Camera camera, Vector2 pointer)
    {
        if (!alongFloor)
            return ProjectScreenPointOnDragPlane(grabbed, pointer, out var point) ? point : null;
        var ray = camera.ScreenRay(pointer);
        // Above the horizon there is no floor.
        return ray.Direction.Y < -Steep / 4 ? ray.At((grabbed.Y - ray.Origin.Y) / ray.Direction.Y) : null;
    }

    /// <summary>For level looks and upright moves: a plane that leans towards the camera, between the floor and the picture.</summary>
    public bool ProjectScreenPointOnDragPlane(Vector3 reference, Vector2 pointer, out Vector3 point)
    {
        point = reference;
        if (Camera.Main is not { } camera)
            return false;
        var (ray, ahead) = (camera.ScreenRay(pointer), camera.Object.Forward);
        var normal = new Vector3(-ahead.X, 1, -ahead.Z);
        var towards = Vector3.Dot(normal, ray.Direction);
        if (Math.Abs(towards) < 1e-4f || Vector3.Dot(normal, reference - ray.Origin) / towards is not (> 0 and var distance))
            return false;
        point = ray.At(distance);
        return true;
    }

    void IPhysicsStep.PhysicsStep()
    {
        if (dragging)
            Follow(Pace);
    }

    void Follow(float share)
    {
        var left = wanted - Object.Position;
        left *= GoesUpright ? Vector3.UnitY : new Vector3(X_Axis ? 1 : 0, Y_Axis || foot is not null ? 1 : 0, Z_Axis ? 1 : 0);
        // A kitchen unit that has turned to its wall needs another place, although the pointer rests.
        if ((left.LengthSquared() > 1e-8f || turnedTo != Object.Rotation) && Object.World is { } world)
        {
            if (!GoesUpright && room.Exists())
            {
                var found = FindRoom(world.Space, left with { Y = 0 });
                // Without any room near the pointer it stays at the last place that was free, turned as it was there.
                if (found is null)
                    Object.Rotation = standsAs;
                var way = (found ?? stands - Object.Position) with { Y = left.Y };
                (stands, standsAs) = (Object.Position + way, Object.Rotation);
                Object.Position += way * share;
            }
            else
                world.Space.Push(Object, left * share);
        }
        turnedTo = Object.Rotation;
        KeepInCompartment();
        borne?.Follow();
    }

    /// <summary>The way to the free place nearest to the wished one, inside the room.</summary>
    Vector3? FindRoom(Space space, Vector3 wish)
    {
        // Of a group, each member stays in the room.
        var middles = Standing.MiddlesOf(Get<ObjectProperties>() is null ? Object.Children : [Object], room!);
        foreach (var middle in middles)
            if (!room!.Contains(middle + wish) && room.NearestWall(middle + wish) is { } wall)
                wish += (wall.Point - wall.Wall.Object.Forward * Standing.Gap - middle - wish) with { Y = 0 };
        return space.FindRoom(Object, wish, stands - Object.Position, way =>
            Array.TrueForAll(middles, middle => room!.Contains(middle + way))
        );
    }
}
