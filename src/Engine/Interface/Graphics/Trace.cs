using System.Numerics;

namespace Engine;

/// <summary>What an element has drawn, as one number, and where, in pixels. When either changes, that part of the picture is drawn anew.</summary>
struct Trace
{
    public ulong Stamp;
    public Box Bounds;

    public void Add(ulong part) => Stamp = BitOperations.RotateLeft((Stamp ^ part) * 0x9E3779B97F4A7C15, 29);

    public void Add(float one, float other) => Add((ulong)BitConverter.SingleToUInt32Bits(one) << 32 | BitConverter.SingleToUInt32Bits(other));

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
