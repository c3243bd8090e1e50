using System.Numerics;

namespace Engine;

/// <summary>Angles in degrees from 0 to below 360, applied about z, then x, then y.</summary>
public static class Angles
{
    public static Quaternion Rotation(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(
            float.DegreesToRadians(degrees.Y),
            float.DegreesToRadians(degrees.X),
            float.DegreesToRadians(degrees.Z)
        );

    public static Quaternion Rotation(float x, float y, float z) => Rotation(new Vector3(x, y, z));

    public static Vector3 Of(Quaternion rotation)
    {
        double x = rotation.X,
            y = rotation.Y,
            z = rotation.Z,
            w = rotation.W;
        var downwards = 2 * (w * x - y * z);
        double pitch,
            yaw,
            roll;
        if (Math.Abs(downwards) > 0.999999)
        {
            // Looking straight up or down, yaw and roll turn about the same axis: all of it counts as yaw.
            pitch = Math.CopySign(Math.PI / 2, downwards);
            yaw = Math.Atan2(2 * (w * y - x * z), 1 - 2 * (y * y + z * z));
            roll = 0;
        }
        else
        {
            var across = 2 * (x * z + w * y);
            var along = 1 - 2 * (x * x + y * y);
            pitch = Math.Atan2(downwards, Math.Sqrt(across * across + along * along));
            yaw = Math.Atan2(across, along);
            roll = Math.Atan2(2 * (x * y + w * z), 1 - 2 * (x * x + z * z));
        }
        return new Vector3(Clean(pitch), Clean(yaw), Clean(roll));
    }

    /// <summary>From 0 to below 360.</summary>
    public static float Wrap(float degrees)
    {
        var wrapped = degrees % 360;
        if (wrapped < 0)
            wrapped += 360;
        return wrapped >= 360 ? 0 : wrapped;
    }

    /// <summary>The shorter way from one angle to another, from −180 to 180.</summary>
    public static float Difference(float from, float to)
    {
        var difference = Wrap(to - from);
        return difference > 180 ? difference - 360 : difference;
    }

    // A turn of 90° must not read back as 89.99999: callers cut angles to whole degrees.
    static float Clean(double radians)
    {
        var degrees = radians * 180 / Math.PI;
        var whole = Math.Round(degrees);
        return Wrap((float)(Math.Abs(degrees - whole) < 0.01 ? whole : degrees));
    }
}
