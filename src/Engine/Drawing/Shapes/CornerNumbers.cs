using System.Buffers;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// An index buffer: the corners (vertices) of a mesh's triangles as the graphics read them, in as few bytes as its corners need.
/// </summary>
sealed class CornerNumbers(int corners, int room)
{
    readonly ArrayBufferWriter<byte> bytes = new(Math.Max(1, room * SizeFor(corners)));

    public ReadOnlySpan<byte> Bytes => bytes.WrittenSpan;

    public static int SizeFor(int corners) => corners <= ushort.MaxValue ? 2 : 4;

    /// <summary>Adds a part after the others, and tells where it stands.</summary>
    public (int Start, int Count) Add(ReadOnlySpan<int> part)
    {
        var size = SizeFor(corners);
        var start = bytes.WrittenCount / size;
        var free = bytes.GetSpan(Math.Max(1, part.Length * size));
        var small = MemoryMarshal.Cast<byte, ushort>(free);
        var large = MemoryMarshal.Cast<byte, int>(free);
        for (var i = 0; i < part.Length; i++)
        {
            // A number that points outside would let the graphics read foreign memory.
            var number = (uint)part[i] < (uint)corners ? part[i] : 0;
            if (size == 2)
                small[i] = (ushort)number;
            else
                large[i] = number;
        }
        bytes.Advance(part.Length * size);
        return (start, part.Length);
    }
}
