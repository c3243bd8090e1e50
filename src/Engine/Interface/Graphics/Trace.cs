using System.Numerics;

namespace Engine;

/// <summary>
/// What an element has drawn, as one number, and where, in pixels. When either changes, that part of the picture is drawn anew.
/// </summary>
struct Trace
{
    Stamp stamp;
    public Box Bounds;

    public Trace(ulong start) => stamp = new Stamp(start);

    public readonly ulong Stamp => stamp.Value;

    public void Add(ulong part) => stamp.Add(part);

    public void Add(float one, float other) =>
        Add((ulong)BitConverter.SingleToUInt32Bits(one) << 32 | BitConverter.SingleToUInt32Bits(other));

    public void Add(Colour colour)
    {
        Add(colour.R, colour.G);
        Add(colour.B, colour.A);
    }

    public void Add(in Matrix3x2 matrix)
    {
        Add(matrix.M11, matrix.M12);
        Add(matrix.M21, matrix.M22);
        Add(matrix.M31, matrix.M32);
    }
}
