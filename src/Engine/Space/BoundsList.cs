using System.Numerics;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>Boxes along the world's axes, each side in a list of its own, so that eight are compared at a time.</summary>
sealed class BoundsList
{
    public const int Lanes = 8;

    /// <summary>A ray that comes this close to a box meets it: thin boxes must not be missed by a rounding error.</summary>
    const float Margin = 1e-4f;

    float[] minX = [],
        minY = [],
        minZ = [],
        maxX = [],
        maxY = [],
        maxZ = [];

    public int Count { get; private set; }

    public void Resize(int count)
    {
        Count = count;
        if (count <= minX.Length)
            return;
        var room = Math.Max(64, minX.Length * 2);
        Array.Resize(ref minX, room);
        Array.Resize(ref minY, room);
        Array.Resize(ref minZ, room);
        Array.Resize(ref maxX, room);
        Array.Resize(ref maxY, room);
        Array.Resize(ref maxZ, room);
    }

    public Bounds this[int index]
    {
        get => new(new Vector3(minX[index], minY[index], minZ[index]), new Vector3(maxX[index], maxY[index], maxZ[index]));
        set
        {
            (minX[index], minY[index], minZ[index]) = (value.Min.X, value.Min.Y, value.Min.Z);
            (maxX[index], maxY[index], maxZ[index]) = (value.Max.X, value.Max.Y, value.Max.Z);
        }
    }

    /// <summary>What eight boxes from <paramref name="first"/> on have in common with others: a bit for each that meets them.</summary>
    public uint Meeting(in Bounds bounds, int first)
    {
        var (min, max) = (bounds.Min, bounds.Max);
        return Bits(
            first,
            Vector256.LessThanOrEqual(Load(minX, first), Vector256.Create(max.X))
                & Vector256.GreaterThanOrEqual(Load(maxX, first), Vector256.Create(min.X))
                & Vector256.LessThanOrEqual(Load(minY, first), Vector256.Create(max.Y))
                & Vector256.GreaterThanOrEqual(Load(maxY, first), Vector256.Create(min.Y))
                & Vector256.LessThanOrEqual(Load(minZ, first), Vector256.Create(max.Z))
                & Vector256.GreaterThanOrEqual(Load(maxZ, first), Vector256.Create(min.Z))
        );
    }

    /// <summary>A bit for each of eight boxes that a ray meets within its reach.</summary>
    public uint Meeting(in RayLanes ray, int first, float reach)
    {
        var (x1, x2) = ((Load(minX, first) - ray.X) * ray.PerX, (Load(maxX, first) - ray.X) * ray.PerX);
        var (y1, y2) = ((Load(minY, first) - ray.Y) * ray.PerY, (Load(maxY, first) - ray.Y) * ray.PerY);
        var (z1, z2) = ((Load(minZ, first) - ray.Z) * ray.PerZ, (Load(maxZ, first) - ray.Z) * ray.PerZ);
        var enter = Vector256.MaxNative(
            Vector256.MaxNative(Vector256.MinNative(x1, x2), Vector256.MinNative(y1, y2)),
            Vector256.MinNative(z1, z2)
        );
        var leave = Vector256.MinNative(
            Vector256.MinNative(Vector256.MaxNative(x1, x2), Vector256.MaxNative(y1, y2)),
            Vector256.MaxNative(z1, z2)
        );
        return Bits(
            first,
            Vector256.LessThanOrEqual(enter, leave + Vector256.Create(Margin))
                & Vector256.GreaterThanOrEqual(leave, Vector256<float>.Zero)
                & Vector256.LessThanOrEqual(enter, Vector256.Create(reach))
        );
    }

    static Vector256<float> Load(float[] list, int first) => Vector256.LoadUnsafe(ref list[first]);

    // Behind the last box the lists hold rubbish.
    uint Bits(int first, Vector256<float> condition)
    {
        var bits = condition.ExtractMostSignificantBits();
        return Count - first is var left and < Lanes ? bits & (1u << left) - 1 : bits;
    }
}

/// <summary>A ray made ready for comparing it with eight boxes.</summary>
readonly struct RayLanes(Ray ray)
{
    public readonly Vector256<float> X = Vector256.Create(ray.Origin.X),
        Y = Vector256.Create(ray.Origin.Y),
        Z = Vector256.Create(ray.Origin.Z);
    public readonly Vector256<float> PerX = Per(ray.Direction.X),
        PerY = Per(ray.Direction.Y),
        PerZ = Per(ray.Direction.Z);

    // A ray along an axis must not multiply zero with infinity.
    static Vector256<float> Per(float direction) => Vector256.Create(1 / (Math.Abs(direction) < 1e-20f ? 1e-20f : direction));
}
