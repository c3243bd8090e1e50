using System.Numerics;
using Engine;

namespace Venmora.Showroom;

/// <summary>The light of furnished rooms: a soft sky, and a sun that comes in through a window.</summary>
static class Daylight
{
    public static SceneObject Sky() => new("Sky", new SkyLight());

    public static SceneObject Sun() => new("Sun", new Sun()) { LocalAngles = new Vector3(36, 0, 0) };

    /// <summary>Lets the sun slant towards what the camera sees.</summary>
    /// <param name="inwards">Where the window leads into the room; absent where there is none.</param>
    public static void LetIn(SceneObject sun, float? inwards, SceneObject camera)
    {
        var ahead = camera.WorldAngles.Y;
        var way = inwards ?? ahead;
        sun.WorldAngles = sun.WorldAngles with { Y = way + MathF.CopySign(24, Angles.Difference(way, ahead)) };
    }
}
