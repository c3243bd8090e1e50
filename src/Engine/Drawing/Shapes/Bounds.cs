using System.Numerics;

namespace Engine;

/// <summary>A box along the axes of the space it is given in.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    /// <summary>Holds nothing; grows with what is added.</summary>
    public static readonly Bounds None = new(new Vector3(float.PositiveInfinity), new Vector3(float.NegativeInfinity));

    public static Bounds Around(Vector3 centre, Vector3 size) => new(centre - size / 2, centre + size / 2);

    public bool IsNone => Min.X > Max.X;
    public Vector3 Centre => (Min + Max) / 2;

    /// <summary>The full size, never half of it.</summary>
    public Vector3 Size => IsNone ? Vector3.Zero : Max - Min;

    public bool Holds(in Bounds other) => Vector3.Min(Min, other.Min) == Min && Vector3.Max(Max, other.Max) == Max;

    public bool Touches(in Bounds other) => Vector3.Min(Min, other.Max) == Min && Vector3.Min(other.Min, Max) == other.Min;

    /// <summary>How far a point is from the box; 0 inside.</summary>
    public float Distance(Vector3 point) => Vector3.Distance(point, Vector3.Clamp(point, Min, Max));

    public Bounds With(Vector3 point) => new(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public Bounds With(Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public Bounds Transformed(in Matrix4x4 matrix)
    {
        if (IsNone)
            return None;
        var centre = Vector3.Transform(Centre, matrix);
        var half = Size / 2;
        var reach =
            Vector3.Abs(new Vector3(matrix.M11, matrix.M12, matrix.M13)) * half.X
            + Vector3.Abs(new Vector3(matrix.M21, matrix.M22, matrix.M23)) * half.Y
            + Vector3.Abs(new Vector3(matrix.M31, matrix.M32, matrix.M33)) * half.Z;
        return new Bounds(centre - reach, centre + reach);
    }
}
