using System.Numerics;
using Engine;
using Venmora.Products;

namespace Venmora.RoomPlan;

public sealed partial class Appartment
{
    /// <summary>An object is hidden when the camera looks at its back: its front turns from the camera by more than this.</summary>
    const float SeenUpTo = 120;

    static readonly Ray nowhere = new(Vector3.Zero, Vector3.Normalize(Vector3.One));

    public IReadOnlyList<OnWall> OnWalls => onWalls;

    /// <summary>A product stays known for as long as it is in the world, hidden or not.</summary>
    public void AddOnWall(OnWall item)
    {
        if (!onWalls.Contains(item))
            onWalls.Add(item);
    }

    void IUpdate.Update()
    {
        if (!cam.Exists())
        {
            cam = Camera.Main;
            return;
        }
        onWalls.RemoveAll(gone);
        if (GridMode)
            return;
        foreach (var item in onWalls)
            item.rendering = FacesCamera(item);
    }

    /// <summary>From above, where the camera looks straight down, all do.</summary>
    public bool FacesCamera(OnWall item)
    {
        var ahead = Eye is { } eye ? Level(eye.Forward) : Vector3.Zero;
        return ahead == Vector3.Zero || Vector3.Dot(ahead, item.Object.Forward) >= MathF.Cos(float.DegreesToRadians(SeenUpTo)) - 1e-5f;
    }

    static readonly Predicate<OnWall> gone = item => !item.Exists() || item.Object.World is null;

    static Vector3 Level(Vector3 direction)
    {
        var level = direction with { Y = 0 };
        return level.Length() < 1e-4f ? Vector3.Zero : Vector3.Normalize(level);
    }

    /// <summary>The ray on which a new object finds the wall in front of the camera.</summary>
    public Ray findPlace()
    {
        if (Eye is not { } eye)
            return nowhere;
        var ahead = Level(eye.Forward);
        return new Ray(eye.PointToWorld(new Vector3(0, -eye.Position.Y, 0)), ahead == Vector3.Zero ? Level(eye.Up) : ahead);
    }

    /// <summary>The ray on which an upper kitchen unit finds its wall above a lower one.</summary>
    public Ray findPlace_KitchenUpperObjects(SceneObject lastUnderObject, ObjectProperties me)
    {
        if (Eye is null)
            return nowhere;
        var lift = UpperHeight(me, me.Get<BoxCollider>()?.Size.Y ?? 0);
        return new Ray(lastUnderObject.Position + new Vector3(0, lift, 0), -lastUnderObject.Forward);
    }

    /// <summary>
    /// World units from the floor to where the middle of an upper kitchen unit belongs: as high as its kind hangs. Without such a height, or
    /// where the room is too low for it, that is at the ceiling, and its wall keeps it below.
    /// </summary>
    /// <param name="size">How high the unit is, in metres.</param>
    public float UpperHeight(ObjectProperties unit, float size)
    {
        var low = unit.UpperKitchenObject_DefaultFloorHeight / 100;
        return low > 0 && low + size < height ? (low + size / 2) * RoomSpace.Metre : height * RoomSpace.Metre - size;
    }

    SceneObject? Eye => (cam.OrNone() ?? Camera.Main)?.Object;
}
