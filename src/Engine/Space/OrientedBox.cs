using System.Numerics;

namespace Engine;

/// <summary>A box that may stand askew in the world.</summary>
readonly struct OrientedBox
{
    readonly Vector3 x,
        y,
        z;
    public readonly Vector3 Centre,
        Half;

    public OrientedBox(in Matrix4x4 toWorld, Vector3 centre, Vector3 size)
    {
        Centre = Vector3.Transform(centre, toWorld);
        var rowX = new Vector3(toWorld.M11, toWorld.M12, toWorld.M13);
        var rowY = new Vector3(toWorld.M21, toWorld.M22, toWorld.M23);
        var rowZ = new Vector3(toWorld.M31, toWorld.M32, toWorld.M33);
        Half = Vector3.Abs(size) / 2 * new Vector3(rowX.Length(), rowY.Length(), rowZ.Length());
        (x, y, z) = (Unit(rowX), Unit(rowY), Unit(rowZ));
    }

    OrientedBox(in OrientedBox box, Vector3 centre, Vector3 half) => (x, y, z, Centre, Half) = (box.x, box.y, box.z, centre, half);

    /// <summary>The same box somewhere else.</summary>
    public OrientedBox At(Vector3 way) => new(this, Centre + way, Half);

    /// <summary>A column in its middle, as high as the box and this share of it wide and deep.</summary>
    public OrientedBox Inner(float share) => new(this, Centre, Half * new Vector3(share, 1, share));

    static Vector3 Unit(Vector3 row) => row.LengthSquared() < 1e-20f ? Vector3.Zero : Vector3.Normalize(row);

    public Vector3 Axis(int i) =>
        i switch
        {
            0 => x,
            1 => y,
            _ => z,
        };

    public float Reach(Vector3 axis) =>
        Half.X * Math.Abs(Vector3.Dot(x, axis)) + Half.Y * Math.Abs(Vector3.Dot(y, axis)) + Half.Z * Math.Abs(Vector3.Dot(z, axis));

    /// <summary>Whether the boxes share more than a layer of this depth.</summary>
    public bool Overlaps(in OrientedBox other, float depth) => Sweep(other, Vector3.Zero, depth, out _, out _, out _);

    /// <summary>
    /// Whether this box, moving by <paramref name="way"/>, ever reaches deeper than <paramref name="depth"/> into the other one. It does
    /// from <paramref name="enter"/> on and touches it at <paramref name="touch"/>, both in parts of the way; below 0 it is in there from
    /// the start. Two boxes are apart as long as they are apart along one of fifteen directions.
    /// </summary>
    public bool Sweep(in OrientedBox other, Vector3 way, float depth, out float enter, out float touch, out Vector3 normal)
    {
        enter = float.NegativeInfinity;
        touch = 0;
        normal = default;
        var leave = float.PositiveInfinity;
        var apart = other.Centre - Centre;
        for (var i = 0; i < 15; i++)
        {
            Vector3 axis;
            if (i < 3)
                axis = Axis(i);
            else if (i < 6)
                axis = other.Axis(i - 3);
            else
            {
                axis = Vector3.Cross(Axis((i - 6) / 3), other.Axis((i - 6) % 3));
                var length = axis.Length();
                // Parallel edges say nothing that the faces have not said.
                if (length < 1e-3f)
                    continue;
                axis /= length;
            }
            var reach = Reach(axis) + other.Reach(axis);
            var distance = Vector3.Dot(apart, axis);
            var speed = Vector3.Dot(way, axis);
            if (Math.Abs(speed) < 1e-9f)
            {
                if (Math.Abs(distance) >= reach - depth)
                    return false;
                continue;
            }
            var towards = Math.Sign(speed);
            var first = (distance * towards - reach + depth) / Math.Abs(speed);
            var last = (distance * towards + reach - depth) / Math.Abs(speed);
            if (first > enter)
            {
                enter = first;
                touch = first - depth / Math.Abs(speed);
                normal = -axis * towards;
            }
            leave = Math.Min(leave, last);
            if (enter >= leave || leave <= 0)
                return false;
        }
        return true;
    }
}
