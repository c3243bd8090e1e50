/*
 * Puts together the objects of a scene that shows one furnished room: the stage with the room in
 * it, sky, sun, a veil and a camera that orbits the room's target. Make only builds and connects
 * them; the design goes to ShownRoom, which gets the same rebuild, sun and camera that are
 * returned here.
 */
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Designer.Measure;
using Venmora.RoomPlan;

namespace Venmora.Showroom;

/// <summary>One furnished room to look around in.</summary>
public static class FurnishedRoomScene
{
    public static IEnumerable<SceneObject> Make(FurnishedRoom room, RoomDesignDTO design)
    {
        var inside = RoomObjects.Make();
        var stage = new SceneObject("StartScene")
        {
            Tag = "Scene",
            LocalPosition = new Vector3(0, RoomSpace.Floor, 0),
            LocalScale = new Vector3(RoomSpace.Metre),
            Children = { inside },
        };
        var sun = Daylight.Sun();
        var camera = new Camera { FieldOfView = room.Camera.FieldOfView, Bloom = true };
        var veil = new Veil("Preparing");
        var rebuild = new DesignRebuild(inside.Need<Appartment>()) { Veil = veil };
        var shown = new ShownRoom
        {
            Room = room,
            Design = design,
            Inside = inside.Need<Appartment>(),
            Rebuild = rebuild,
            Sun = sun,
            Camera = camera,
        };

        // Place moves a plan position by the room's middle, and the stage then scales it to world
        // units and lifts it to the floor. Eye and target therefore need the finished stage, and
        // three numbers each.
        Vector3 InWorld(float[] place) => stage.PointToWorld(room.Place(place[0], place[1], place[2]));
        var (eye, target) = (InWorld(room.Camera.Position), InWorld(room.Camera.Target));
        var focus = new SceneObject("FocusCameraHere") { LocalPosition = target };
        var orbit = new TBOrbit
        {
            target = focus,
            initialDistance = Vector3.Distance(eye, target),
            maxDistance = 30,
            minPitch = 0,
            allowPanning = true,
            smoothOrbitSpeed = 10,
            smoothZoomSpeed = 10,
        };
        return
        [
            new SceneObject("Canvas", new Canvas()) { Children = { veil.Object } },
            new SceneObject("SceneObjects", rebuild, shown) { Children = { stage } },
            focus,
            Daylight.Sky(),
            sun,
            new SceneObject("Main Camera", camera, orbit) { LocalPosition = eye, LocalAngles = Towards(target - eye) },
        ];
    }

    /// <summary>
    /// Gives pitch and yaw in degrees. Looking down is a positive pitch: (0, -1, 1) gives 45 and 0,
    /// while (1, 0, 1) gives 0 and 45. The direction must not be zero, or the division yields no
    /// number.
    /// </summary>
    static Vector3 Towards(Vector3 direction) =>
        new(
            -float.RadiansToDegrees(MathF.Asin(direction.Y / direction.Length())),
            float.RadiansToDegrees(MathF.Atan2(direction.X, direction.Z)),
            0
        );
}
